import { Field, type FieldProps } from 'vant'
import type { SetupContext } from 'vue'
import { narrow } from '@/core/values'

/** A label without star and colon, for use in a sentence. */
export const nameOf = (label: unknown) => String(label ?? '').replace(/^\*|\s*[:：]\s*$/g, '')

/** The class for labels that end with a unit or remark in brackets, such as 货物数量(吨). */
export const labelClass = (label: unknown) => (/.[(（]/.test(String(label)) ? 'bracketed' : undefined)

const invitation = ({ label, readonly, disabled }: FieldProps) =>
  label && !readonly && !disabled ? `请输入${nameOf(label)}` : undefined

/**
 * Vant would remove invalid signs while typing, and turn "5500,5" into 55005. Here they stay, and `useForm` complains.
 */
const figures = {
  number: { type: 'text', inputmode: 'decimal', formatter: narrow },
  digit: { type: 'tel', inputmode: 'numeric', formatter: narrow },
}

/** A text that consists of blanks becomes empty, so that it does not pass as filled in. */
const withoutBlanks = (emit: SetupContext['emit']) => (event: string, value: unknown, more?: unknown) =>
  emit(event, event === 'update:modelValue' && typeof value === 'string' && !value.trim() ? '' : value, more)

/**
 * Every `<van-field>` is this component (`build/vant.ts`): Vant's field with the placeholder 请输入… and our handling of
 * numbers and blanks. Use it only for typing; see `PickField` for choices, and `InfoList` for fixed texts.
 */
export const TextField = {
  ...Field,
  setup: (props: FieldProps, context: SetupContext) =>
    Field.setup!(
      new Proxy(props, {
        get(own, key) {
          const figure = figures[own.type as keyof typeof figures]
          if (figure && key in figure) return (key !== 'type' && own[key as 'inputmode']) || figure[key as 'type']
          if (key === 'placeholder') return own.placeholder ?? invitation(own)
          return key === 'labelClass' ? [own.labelClass, labelClass(own.label)] : Reflect.get(own, key)
        },
      }) as never,
      { ...context, emit: withoutBlanks(context.emit) } as never,
    ),
}
