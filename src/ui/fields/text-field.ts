import { Field, type FieldProps } from 'vant'
import { computed, type FunctionalComponent, h, proxyRefs, ref, type SetupContext, toRefs } from 'vue'
import { narrow } from '@/core/values'

/** A label without star and colon, for use in a sentence. */
export const nameOf = (label: unknown) => String(label ?? '').replace(/^\*|\s*[:：]\s*$/g, '')

/** The width of a text in Chinese characters. */
const widthOf = (text: string) => Math.ceil([...text].reduce((sum, sign) => sum + (sign > 'ÿ' ? 1 : 0.6), 0))

/** A label and its remark in brackets, such as 中标服务费用(单价). */
const partsOf = (label: unknown) => String(label ?? '').split(/(?<=.)(?=[(（])/)
/** The same as they are drawn: word joiners keep a remark such as (吨/单价) on one line. */
const drawn = (label: unknown) =>
  partsOf(label).map((part) => (/^[(（]/.test(part) ? part.replaceAll('/', '/\u2060') : part))
/** The text of a label, which may break before the remark: Safari would not do it by itself. */
export const LabelText: FunctionalComponent<{ text: unknown }> = ({ text }) =>
  drawn(text).flatMap((part, at) => (at ? [h('wbr'), part] : [part]))
LabelText.props = ['text']

/**
 * The classes of a label. `controls.css` makes the column of labels as wide as the longest one. Labels of more than nine
 * characters take two lines, and break before their remark if they have one.
 */
export function labelClass(label: unknown) {
  const parts = partsOf(label)
  const bracketed = parts.length > 1
  let width = widthOf(parts.join(''))
  if (width > 9) width = bracketed ? Math.min(9, Math.max(...parts.map(widthOf))) : Math.ceil(width / 2)
  return [`letters-${width}`, { bracketed }]
}

/**
 * Vant would remove invalid signs while typing, and turn "5500,5" into 55005. Here they stay, and `useForm` complains.
 */
const figures = {
  number: { type: 'text', inputmode: 'decimal' },
  digit: { type: 'tel', inputmode: 'numeric' },
} as const

/** A text that consists of blanks becomes empty, so that it does not pass as filled in. */
const withoutBlanks = (emit: SetupContext['emit']) => (event: string, value: unknown, more?: unknown) =>
  emit(event, event === 'update:modelValue' && typeof value === 'string' && !value.trim() ? '' : value, more)

/**
 * Whoever taps 0.00 and types 42 means 42, and not 0.0042. So while he is in the field, a zero is only its placeholder.
 * If he types nothing, Vant writes the value back when he leaves. In a text, such as a phone number, a 0 that he has typed
 * himself stays: he may go on after it.
 */
function useZero(props: FieldProps, emit: SetupContext['emit']) {
  const zero = ref('')
  let typed = ''
  function enter(input: HTMLInputElement) {
    const isBegun = !(props.type in figures) && input.value === typed
    if (input.readOnly || isBegun || !/^0(\.0+)?$/.test(input.value)) return
    zero.value = input.value
    input.value = ''
  }
  function emitAbove(event: string, value: any, more?: unknown) {
    if (event === 'focus') enter(value.target)
    if (event === 'update:modelValue') typed = value
    if (event === 'blur' || event === 'update:modelValue') zero.value = ''
    emit(event, value, more)
  }
  return { zero, emit: emitAbove }
}

/**
 * Every `<van-field>` is this component (`build/vant.ts`): Vant's field with the placeholder 请输入… and our handling of
 * numbers and blanks. Use it only for typing; see `PickField` for choices, and `InfoList` for fixed texts.
 *
 * It is no component around Vant's, but Vant's own one, which reads some of its props changed: every slot, event and
 * method works as Vant describes it.
 */
export const TextField = {
  ...Field,
  setup(props: FieldProps, context: SetupContext) {
    const { zero, emit } = useZero(props, context.emit)
    const figure = computed(() => figures[props.type as keyof typeof figures])
    const inputmode = computed(() => props.inputmode ?? figure.value?.inputmode)
    const changed = {
      inputmode,
      type: computed(() => figure.value?.type ?? props.type),
      formatter: computed(
        () => props.formatter ?? (figure.value || /numeric|decimal/.test(inputmode.value ?? '') ? narrow : undefined),
      ),
      placeholder: computed(() => {
        const isTyped = props.label && !props.readonly && !props.disabled
        return zero.value || (props.placeholder ?? (isTyped ? `请输入${nameOf(props.label)}` : undefined))
      }),
      // Vant takes only text here, so a zero-width space allows the line break.
      label: computed(() => props.label && drawn(props.label).join('\u200b')),
      labelClass: computed(() =>
        props.labelAlign === 'top' ? props.labelClass : [props.labelClass, labelClass(props.label)],
      ),
    }
    const given = proxyRefs({ ...toRefs(props), ...changed })
    return Field.setup!(given as never, { ...context, emit: withoutBlanks(emit) } as never)
  },
}
