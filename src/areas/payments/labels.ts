import { toText } from '@/core/values'

/** 刘大伟(10005), as all these pages name a person or a department; "" for neither. */
export const named = (name: unknown, code: unknown) => (name || code ? `${toText(name)}(${toText(code)})` : '')
