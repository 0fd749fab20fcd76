import dayjs from 'dayjs'
import { type Company, perCompany } from '../company'

interface Mail {
  to: string[]
  subject: string
  /** Number of the paper, used in the file name. */
  no: string
  text?: string
}

/** All mails that were sent, the oldest first. */
export const outbox = perCompany((): (Mail & { time: string; fileUrl: string })[] => [])

/** Sends a mail. Return its `fileUrl` in the `bean` of the reply: the phone downloads the file from `DownFuJianApp`. */
export function sendMail(company: Company, mail: Mail) {
  const all = outbox(company)
  const time = dayjs(company.now()).format('YYYY-MM-DD HH:mm:ss')
  all.push({ ...mail, time, fileUrl: `/mailfile/${all.length + 1}/${mail.no}.pdf` })
  return all.at(-1)!
}
