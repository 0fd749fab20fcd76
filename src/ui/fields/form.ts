import { computed, reactive, ref } from 'vue'
import type { Row } from '@/core/backends'
import { isFigure, toText } from '@/core/values'
import { alert } from '@/phone/dialogs'
import type { Choice, Choices } from './choices'
import type { Search } from './search'
import { nameOf } from './text-field'

/** What a form holds, by the names of its fields. Everything is text, as it travels. */
export type Values = Record<string, string>

/** `FormField<Contract>` takes only the names that a contract has. */
export interface FormField<T extends Row = Row> {
  name: keyof T & string
  /** Without a label the field is not shown; it travels all the same. */
  label?: string
  /**
   * Without a kind a line of text is typed, and `wrapping` keeps all of a long one in sight;
   * a field with `choices` or `search` needs none.
   * `buttons` lays a few `choices` side by side; `fixed` is only read; `slot` is drawn by the page, in the slot of the field's name.
   */
  kind?: 'number' | 'digits' | 'phone' | 'wrapping' | 'long' | 'date' | 'buttons' | 'fixed' | 'slot'
  choices?: Choice[] | Choices
  search?: Search<any>
  /** What a row of `search` writes into the form: field → field of the row. 确定 without a row empties them. */
  fills?: { [name in keyof T & string]?: string }
  /** The value that is shown in place of this one, such as the name to a code. It is kept, and never sent. */
  shows?: keyof T & string
  /** The value on a new record. */
  start?: string | (() => string)
  /** What is said when the field is empty; with it the field is marked as required. */
  missing?: string
  /** Stands after the value. */
  unit?: string
  /** The title of the part of the form that begins here. */
  heading?: string
  /** The field is shown and checked only while this holds. */
  when?: (values: Values) => unknown
  /** What follows once the user has left the typed field or made his pick; `row` is that of a `search`. */
  after?: (values: Values, row?: any) => unknown
  /** Further props of the control: `placeholder`, `maxlength`, `none` of a choice, `kind` of a date, `take` of a search … */
  props?: Record<string, unknown>
}

/**
 * A form from a table of its fields; `FormFields` draws it, `infoOf` gives the same record to read.
 *
 *     const form = useForm([
 *       { name: 'contractNo' },
 *       { name: 'customerCode', label: '客户：', search: customers, missing: '请先选择客户',
 *         fills: { customerCode: 'customerCode', customerName: 'customerName' } },
 *       { name: 'customerName', label: '客户名称：', kind: 'fixed' },
 *       { name: 'signDate', label: '签约日期：', kind: 'date', start: day },
 *       { name: 'lcNo', label: '客户类别：', choices: choicesOf(['02', '一般客户'], ['01', '重要客户']), start: '02' },
 *     ], params.cdata)
 *     if (form.check()) await main.change('contract/save', form.sent())
 */
export function useForm(fields: FormField[], record?: Row) {
  const names = fields.map(({ name }) => name)
  const kept = [...names, ...fields.flatMap(({ shows }) => shows ?? [])]
  const values = reactive<Values>({})
  /** The fields as they travel: all in the order of the table, or those named in theirs. */
  const sent = (order: readonly string[] = names) => Object.fromEntries(order.map((name) => [name, values[name] ?? '']))

  const stored = ref('')
  /** What the form holds now is what the server has. */
  const saved = () => void (stored.value = JSON.stringify(sent()))
  /** Shows a stored record, whose missing fields are empty; without one, a new record. */
  function fill(from?: Row) {
    for (const name of kept) values[name] = toText(from?.[name])
    if (!from) for (const { name, start = '' } of fields) values[name] = typeof start === 'string' ? start : start()
    saved()
  }
  fill(record)

  const shown = computed(() => fields.filter(({ label, when }) => label && (!when || when(values))))
  /** Why a field cannot travel as it stands. A stored text stays as it is, though it may be no figure. */
  function faultOf({ name, label, missing, kind }: FormField) {
    const value = values[name]?.trim()
    if (!value) return missing
    if (kind !== 'number' && kind !== 'digits') return
    if (values[name] === JSON.parse(stored.value)[name]) return
    if (!isFigure(value)) return `${nameOf(label)}必须是数字`
    if (kind === 'digits' && !/^\d+$/.test(value)) return `${nameOf(label)}必须是整数`
  }
  /** Tells what is wrong with the first field that is empty or no figure, in the order of the table or in another. */
  function check(tell: (text: string) => unknown = alert, order: readonly string[] = names) {
    // Not every phone takes the focus from a field when a button is tapped: what follows from it is still to do.
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
    const place = ({ name }: FormField) => (order.includes(name) ? order.indexOf(name) : order.length)
    const faulty = shown.value.filter(faultOf).sort((a, b) => place(a) - place(b))[0]
    if (faulty) tell(faultOf(faulty)!)
    return !faulty
  }
  const changed = computed(() => JSON.stringify(sent()) !== stored.value)

  return reactive({ values, shown, changed, sent, fill, saved, check })
}
export type Form = ReturnType<typeof useForm>

/** Choices from a code table, each as value and text; a text alone is its own value. */
export const choicesOf = (...codes: (string | [value: string, text: string])[]): Choice[] =>
  codes.map((code) => (typeof code === 'string' ? { value: code, text: code } : { value: code[0], text: code[1] }))

export const listOf = (choices: FormField['choices'] = []) => (Array.isArray(choices) ? choices : choices.rows)

/** The fields of a form as lines of an `InfoList`: codes show their texts, figures their units. */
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
