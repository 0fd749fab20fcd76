import { decide, waitingStep } from '../approvals/flow'
import type { Company } from '../company'
import { answerQuotations } from './quotations'
import { answerTransports } from './transports'

export default (company: Company) => {
  const kinds = [answerQuotations(company), answerTransports(company)]

  // On the phone, approvers can only agree. A refusal is simulated on `/sandbox`.
  const waiting = () =>
    kinds.flatMap((all) => all().flatMap(({ approval }) => (approval && waitingStep(approval) ? [approval] : [])))
  company.app.post('/sandbox/send-back/:no', (c) => {
    const document = waiting().find(({ billNo }) => billNo === c.req.param('no'))
    if (document) decide(document, false, '请重新核价', company.now())
    return c.redirect('/sandbox', 303)
  })
  company.section('报价单与运输申请单：审批人在电脑上退回', () => {
    const forms = waiting().map(
      (one) => `<form method="post" action="/sandbox/send-back/${one.billNo}">
        ${one.billNo} ${one.title} <button>${waitingStep(one)!.empName}退回</button></form>`,
    )
    return forms.join('') || '<p>没有审批中的单据</p>'
  })

  const cell = (text: string, page: string) => ({
    id: `service/${page}`,
    text,
    url: `service/${page}`,
    group: '报价与运输',
    roles: ['sales'],
  })
  company.menu(
    'service',
    cell('报价单', 'price_head-query'),
    cell('报价单列表', 'price_head-query2'),
    cell('运输申请单', 'transport_head-query'),
    cell('运输申请列表', 'transport_head-query2'),
  )
}
