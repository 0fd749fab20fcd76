import dayjs from 'dayjs'
import { type Company, perCompany } from '../company'

interface Mail {
  to: string[]
  subject: string
  /** Number of the paper, which names its file. */
  no: string
  text?: string
}

/** What the company has mailed, the oldest first. */
export const outbox = perCompany((): (Mail & { time: string; fileUrl: string })[] => [])

/** Mails a letter; its `fileUrl` belongs into the `bean` of the reply, and is what `DownFuJianApp` hands out. */
export function sendMail(company: Company, mail: Mail) {
  const all = outbox(company)
  const time = dayjs(company.now()).format('YYYY-MM-DD HH:mm:ss')
  all.push({ ...mail, time, fileUrl: `/mailfile/${all.length + 1}/${mail.no}.pdf` })
  return all.at(-1)!
}
