import { toText } from '@/core/values'

/** A person or department with its number: "刘大伟(10005)". */
export const named = (name: unknown, code: unknown) => (name || code ? `${toText(name)}(${toText(code)})` : '')
