import { perCompany, refuse, type Row } from './company'

/**
 * What has been entered since its list was last read. Sent again after a lost answer, it counts once; whoever has read
 * the list and enters the same again means a second one. Another content for the same `subject` may be a correction of
 * the first, of which the phone has not heard: it is refused, and the first stands.
 *
 *     main('contract/getAll', () => (entries(company).read('contracts'), { beans }))
 *     main('contract/insert', (fields) => entries(company).enter('contracts', fields.customer, fields, () => add(fields)))
 */
export const entries = perCompany(({ employee }) => {
  const unread = new Map<string, { subject: unknown; text: string; answer: unknown }>()
  const keyOf = (list: string) => `${employee()} ${list}`
  return {
    read: (list: string) => void unread.delete(keyOf(list)),
    enter(list: string, subject: unknown, content: unknown, add: () => unknown) {
      const [last, text] = [unread.get(keyOf(list)), JSON.stringify(content)]
      if (last?.text === text) return last.answer
      if (last && last.subject === subject) return refuse('刚才提交的内容已保存，请返回核对后再修改')
      const answer = add()
      if (!(answer as Row | undefined)?.returnCode) unread.set(keyOf(list), { subject, text, answer })
      return answer
    },
  }
})
