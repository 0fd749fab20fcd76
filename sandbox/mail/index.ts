/*
 * Finds customers by name for contracts and quotations, and makes sent mails visible to the
 * tester. Mails come from the shared `outbox`, which `sendMail` fills: one handler serves their
 * attachment by `fileUrl`, and a section lists them as text.
 */
import type { Company } from '../company'
import { escaped, sampleFile } from '../files'
import { customers } from '../shared/steel'
import { outbox } from './outbox'

// Searching for customers in contracts and quotations, and the mails to them.
export default (company: Company) => {
  const { main } = company
  // A missing or blank name matches all customers, because every string includes the empty one.
  const named = (text = '') => customers.filter(({ name }) => name.includes(text.trim()))

  main('pricehead/getCustomer', ({ customerName }) => ({
    beans: named(customerName).map((one) => ({
      customerCode: one.code,
      customerName: one.name,
      accountBank: one.bank,
      accountNo: one.account,
      postAddress: one.address,
      officeTel: one.phone,
      fax: one.fax,
      email: one.email,
    })),
  }))
  // Customers without a mail address are left out, since `flatMap` drops the empty arrays.
  main('pricehead/getCustomerEmail', ({ customerName }) => ({
    beans: named(customerName).flatMap(({ name, email }) => (email ? [{ customerName: name, email }] : [])),
  }))

  main('DownFuJianApp', ({ fileUrl }) => {
    const mail = outbox(company).find((one) => one.fileUrl === fileUrl)
    if (!mail) return new Response('文件不存在', { status: 404 })
    const file = sampleFile(mail.fileUrl, mail.no)
    // A header value cannot hold Chinese characters, so the subject is percent-encoded.
    file.headers.set('Content-Disposition', `attachment; filename=${encodeURIComponent(mail.subject)}.pdf`)
    return file
  })

  company.section('客户收到的邮件', () => {
    const mails = outbox(company).map(({ time, to, subject, text }) =>
      escaped(`${time} ${to} ${subject} ${text ?? ''}`),
    )
    return mails.map((mail) => `<p>${mail}</p>`).join('') || '<p>还没有邮件</p>'
  })
}
