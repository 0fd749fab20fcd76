import { Field, type FieldProps } from 'vant'
import type { SetupContext } from 'vue'
import { narrow } from '@/core/values'

/** What a label is called inside a sentence. */
export const nameOf = (label: unknown) => String(label ?? '').replace(/^\*|\s*[:：]\s*$/g, '')

/** The class of a label that ends in a unit or a remark: 货物数量(吨). */
export const labelClass = (label: unknown) => (/.[(（]/.test(String(label)) ? 'bracketed' : undefined)

const invitation = ({ label, readonly, disabled }: FieldProps) =>
  label && !readonly && !disabled ? `请输入${nameOf(label)}` : undefined

/** Vant would drop the signs that are no part of a figure, and "5500,5" would become 55005: here they stay in sight. */
const figures = {
  number: { type: 'text', inputmode: 'decimal', formatter: narrow },
  digit: { type: 'tel', inputmode: 'numeric', formatter: narrow },
}

/** A text of blanks is none, so that no form takes it for an answer. */
const withoutBlanks = (emit: SetupContext['emit']) => (event: string, value: unknown, more?: unknown) =>
  emit(event, event === 'update:modelValue' && typeof value === 'string' && !value.trim() ? '' : value, more)

/**
 * What `<van-field>` stands for in every page (`build/vant.ts`): Vant's field, which says 请输入… while it is empty,
 * unless the page gives a placeholder. It is for typing: what is picked is a `PickField`, what is read an `InfoList`.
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
