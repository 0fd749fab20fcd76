import { perCompany, refuse, type Row } from './company'

/**
 * Recognises an entry that is sent again because its answer was lost: until the phone has read the list, the same
 * content counts once, and gets the same answer. Afterwards it is a second entry. A different content for the same
 * `subject` is refused, since the user does not know yet that his first version was saved.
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
