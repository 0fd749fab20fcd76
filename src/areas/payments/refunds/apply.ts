import { main } from '@/core/backends'
import { session } from '@/core/session'
import { toText } from '@/core/values'
import { alert, confirm } from '@/phone/dialogs'
import { fire, useWindow } from '@/phone/windows'
import { useForm } from '@/ui/fields/form'
import { type Application, creations, valuesOf } from './applications'
import type { Deposit, Refundable } from './records'

/** The form of an application for a refund. `fill` enters the result of a look-up. */
export function useApplication(application: Application) {
  const { type, fields, phone, success, bank, behalf } = application
  const { self, beforeBack, finish } = useWindow()
  if (type !== '3') beforeBack(() => fire(self.opener, 'refresh'))

  const sends = application.sends.split(' ')
  const hidden = sends.filter((name) => !fields.some((one) => one.name === name)).map((name) => ({ name }))
  // The phone number has a star only if it is checked.
  const shown = fields.map((one) => (one.name === 'telephone' ? { ...one, props: { required: !!phone } } : one))
  const form = useForm([...shown, ...hidden])
  Object.assign(form.values, { refundType: type, operation: session.username })

  /** Without a result, it empties the fields. */
  function fill(found: Refundable & Deposit = {}) {
    for (const [name, value] of Object.entries(valuesOf(type, found))) form.values[name] = toText(value)
  }
  const length = (name: string) => toText(form.values[name]).trim().length
  const phoneFits = () => !phone || length('telephone') === 11 || void alert(phone)
  function bankFits() {
    const known = !bank || ['orderNubmer', 'depositBankName', 'depositProvince', 'depositCity'].every(length)
    return known || void alert('请完善银行信息！')
  }

  async function send() {
    const question = behalf?.question ?? `请确认银行卡号${form.values.orderNubmer}`
    if (!(await confirm(question, { title: '确认提交' }))) return
    // After a lost answer, the look-up shows whether the application has arrived.
    const reply = await main.change(creations[type], form.toSend(sends), { method: 'GET', idempotent: true })
    if (reply.ok) void finish(success ?? reply.returnMessage)
  }
  return { form, fill, phoneFits, bankFits, send }
}
