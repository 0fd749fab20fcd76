import { computed, reactive, ref } from 'vue'
import type { Row } from '@/core/backends'
import { isFigure, toText } from '@/core/values'
import { alert } from '@/phone/dialogs'
import { closeKeyboard } from '@/phone/screen/keyboard'
import type { Choice, Choices } from './choices'
import type { Search } from './search'
import { nameOf } from './text-field'

/** The values of a form by field name, all of them texts. */
export type Values<T = Row> = { [name in keyof T & string]-?: string }

/**
 * `FormField<Contract>` takes only the names that a contract has. For a table written into the call of `useForm`, they are
 * the names in the table.
 */
export interface FormField<T extends Row = Row> {
  name: keyof T & string
  /** A field without a label is hidden, but sent all the same. */
  label?: string
  /**
   * By default a line of text, or what `choices` or `search` ask for. `wrapping` is a line that grows with its text,
   * `buttons` shows a few `choices` side by side, `fixed` cannot be edited, and `slot` is drawn by the page, in the
   * slot with the field's name.
   */
  kind?: 'number' | 'digits' | 'phone' | 'wrapping' | 'long' | 'date' | 'buttons' | 'fixed' | 'slot'
  choices?: Choice[] | Choices
  search?: Search<any>
  /** The fields that a row of `search` fills, each with the row's field. 确定 without a row empties them. */
  fills?: { [name in keyof NoInfer<T> & string]?: string }
  /** Another value that is shown instead, such as the name for a code; it is not sent. */
  shows?: keyof T & string
  /** The value on a new record. A date or search with one has no button ×, which removes what was chosen. */
  start?: string | (() => string)
  /** The message if the field is empty. It makes the field required. */
  missing?: string
  /** Shown after the value. */
  unit?: string
  /** A heading above the field. */
  heading?: string
  /** The field is shown and checked only if this returns something true. */
  when?(values: Values<NoInfer<T>>): unknown
  /**
   * Called when the user has changed the field and left it, or has made a choice; `row` is the one taken from `search`,
   * and `changed` tells whether it has changed what it `fills`.
   */
  after?(values: Values<NoInfer<T>>, row?: any, changed?: boolean): unknown
  /** Further props of the component, such as `placeholder`, `maxlength`, or `take` of a search. */
  props?: Record<string, unknown>
}

interface Loading {
  prefill: (fill: (record: Row) => unknown) => void
}
const isLoading = (record: Row | Loading): record is Loading => typeof record.prefill === 'function'

/**
 * A form defined by a table of its fields. `FormFields` draws it, and `infoOf` turns it into an `InfoList`.
 *
 *     const form = useForm([
 *       { name: 'contractNo' },
 *       { name: 'customerCode', label: '客户：', search: customers, missing: '请先选择客户',
 *         fills: { customerCode: 'customerCode', customerName: 'customerName' } },
 *       { name: 'customerName', label: '客户名称：', kind: 'fixed' },
 *       { name: 'signDate', label: '签约日期：', kind: 'date', start: day },
 *       { name: 'lcNo', label: '客户类别：', choices: choicesOf(['02', '一般客户'], ['01', '重要客户']), start: '02' },
 *     ], params.cdata)
 *     if (form.check()) await main.change('contract/save', form.toSend())
 *
 * `record` is a stored record, or a `useRecord` that fills the form when it has loaded.
 */
export function useForm<T extends Row = Row>(fields: FormField<T>[], record?: Row | Loading) {
  const names = fields.map(({ name }) => name)
  const kept = [...names, ...fields.flatMap(({ shows }) => shows ?? [])]
  const values = reactive({}) as Values<T>
  /** The fields to send: all of them, or those in `order`. */
  const toSend = (order: readonly string[] = names) =>
    Object.fromEntries(order.map((name) => [name, values[name] ?? '']))

  const stored = ref('')
  /** Call this when the server has saved the current values. */
  const saved = () => void (stored.value = JSON.stringify(toSend()))
  /** Fills the form with a stored record; without one, with the start values of a new record. */
  function fill(from?: Row) {
    for (const name of kept) values[name] = toText(from?.[name])
    if (!from) for (const { name, start = '' } of fields) values[name] = typeof start === 'string' ? start : start()
    saved()
  }
  if (record && isLoading(record)) {
    fill()
    record.prefill(fill)
  } else fill(record)

  const shown = computed(() => fields.filter(({ label, when }) => label && (!when || when(values))))
  /** The error message of a field, if any. A stored value that was not edited may be no number. */
  function faultOf({ name, label, missing, kind }: FormField) {
    const value = values[name]?.trim()
    if (!value) return missing
    if (kind !== 'number' && kind !== 'digits') return
    if (values[name] === JSON.parse(stored.value)[name]) return
    if (!isFigure(value)) return `${nameOf(label)}必须是数字`
    if (kind === 'digits' && !/^\d+$/.test(value)) return `${nameOf(label)}必须是整数`
  }
  /** Shows the error of the first invalid field, in the order of the table or in `order`; true if all are valid. */
  function check(tell: (text: string) => unknown = alert, order: readonly string[] = names) {
    // On some phones a tapped button leaves the focus in the field: leaving it here runs its `after`.
    closeKeyboard()
    const place = ({ name }: FormField) => (order.includes(name) ? order.indexOf(name) : order.length)
    const faulty = shown.value.filter(faultOf).sort((a, b) => place(a) - place(b))[0]
    if (faulty) tell(faultOf(faulty)!)
    return !faulty
  }
  const changed = computed(() => JSON.stringify(toSend()) !== stored.value)

  return reactive({ values, shown, changed, toSend, fill, saved, check })
}
export type Form = ReturnType<typeof useForm>

/** Choices from pairs of value and text; for a single text, both are the same. */
export const choicesOf = (...codes: (string | [value: string, text: string])[]): Choice[] =>
  codes.map((code) => (typeof code === 'string' ? { value: code, text: code } : { value: code[0], text: code[1] }))

export const listOf = (choices: FormField['choices'] = []) => (Array.isArray(choices) ? choices : choices.rows)

/** The fields of a form for an `InfoList`, with the texts of codes and the units of figures. */
export const infoOf = (fields: FormField[], record: Row = {}): [label: string, value: (record: Row) => unknown][] =>
  fields
    .filter(({ label, kind, when }) => label && kind !== 'slot' && (!when || when(record)))
    .map(({ name, label, shows, choices, unit = '' }) => [
      label!,
      (row) => {
        const value = toText(row[shows ?? name])
        const choice = listOf(choices).find((one) => one.value === value)
        return choice?.text ?? (value && value + unit)
      },
    ])
