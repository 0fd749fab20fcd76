import { type AST, parse } from '@handlebars/parser'
import type { Row } from './backends'
import * as shared from './helpers'
import { toText } from './values'

type Helper = (...values: any[]) => unknown
type Helpers = Record<string, Helper>

/** What names refer to inside a block. */
interface Scope {
  record: unknown
  /** `@index`, `@key` and their like. */
  loop: Row
  /** Names that a block gives its items: `as |row position|`. */
  names: Row
  above?: Scope
}

/** Helpers that return HTML; the results of all others are escaped. */
const markup = new Set(['adaptDeptName', 'html', 'safeString', 'shrink', 'subStr', 'ternary'])
const withoutElse = new Set(['checkButIs41', 'checkButIs42'])

const escaped = (value: unknown) => toText(value).replace(/[&<>"'`=]/g, (sign) => `&#${sign.charCodeAt(0)};`)
/** Reads a field of the record, but no inherited property such as `constructor`. */
const field = (record: any, name: string) =>
  record !== null && record !== undefined && Object.hasOwn(Object(record), name) ? record[name] : undefined
/** Whether a block shows its else part. `if` does so for 0, too. */
const isNothing = (value: unknown) => (Array.isArray(value) ? !value.length : !value && value !== 0)

class Drawing {
  constructor(private helpers: Helpers) {}

  program = (program: AST.Program | undefined, scope: Scope): string =>
    (program?.body ?? []).map((part) => this.statement(part, scope)).join('')

  private statement(part: AST.Statement, scope: Scope): string {
    if (part.type === 'ContentStatement') return (part as AST.ContentStatement).value
    try {
      if (part.type === 'BlockStatement') return this.block(part as AST.BlockStatement, scope)
      if (part.type === 'MustacheStatement') return this.inserted(part as AST.MustacheStatement, scope)
    } catch (error) {
      // An error in one part must not hide the others.
      console.warn('a part of a template failed', error)
    }
    return ''
  }

  private inserted({ path, params, hash, escaped: asText }: AST.MustacheStatement, scope: Scope) {
    const value = this.call(path, params, hash, scope)
    if (typeof value === 'number' && !Number.isFinite(value)) return ''
    const isMarkup = !asText || (params.length && markup.has((path as AST.PathExpression).original))
    return isMarkup ? toText(value) : escaped(value)
  }

  private block({ path, params, hash, program, inverse }: AST.BlockStatement, scope: Scope): string {
    const name = path.original
    const inside = (record: unknown, loop: Row = {}, values: unknown[] = []) => {
      const names = Object.fromEntries((program?.blockParams ?? []).map((name, at) => [name, values[at]]))
      return this.program(program, {
        record,
        loop: { ...scope.loop, ...loop },
        names: { ...scope.names, ...names },
        above: scope,
      })
    }
    const each = (list: unknown) => {
      const entries = list && typeof list === 'object' ? Object.entries(list) : []
      if (!entries.length) return this.program(inverse, scope)
      const item = ([key, value]: [string, unknown], index: number) => {
        const position = Array.isArray(list) ? index : key
        const loop = { index, key: position, first: index === 0, last: index === entries.length - 1 }
        return inside(value, loop, [value, position])
      }
      return entries.map(item).join('')
    }
    const value = () => params[0] && this.value(params[0], scope)

    if (name === 'each') return each(value())
    if (name === 'with') return isNothing(value()) ? this.program(inverse, scope) : inside(value(), {}, [value()])
    if (name === 'if' || name === 'unless') {
      const withZero = hash?.pairs.some(({ key }) => key === 'includeZero')
      const holds = !isNothing(value()) && (withZero || value() !== 0)
      return this.program(holds === (name === 'if') ? program : inverse, scope)
    }
    const result = this.call(path, params, hash, scope)
    // A block named after a field: repeated for each item of a list, else drawn once with the field as its context.
    if (!params.length && Array.isArray(result)) return each(result)
    if (!params.length && result !== true && !isNothing(result)) return inside(result)
    if (result && !isNothing(result)) return this.program(program, scope)
    return withoutElse.has(name) ? '' : this.program(inverse, scope)
  }

  /** A name without arguments refers to the record's field, if there is one, else to a helper. */
  private call(path: AST.Expression, params: AST.Expression[], hash: AST.Hash | undefined, scope: Scope) {
    const name = String((path as AST.PathExpression).original)
    let own: unknown
    // A quoted name is a field, too: `{{"amount (yuan)"}}`.
    if (!params.length) own = path.type.endsWith('Literal') ? field(scope.record, name) : this.value(path, scope)
    if (own !== undefined || !Object.hasOwn(this.helpers, name)) return own
    const named = hash?.pairs.map((pair) => pair.value) ?? []
    return this.helpers[name]!(...[...params, ...named].map((one) => this.value(one, scope)))
  }

  private value(node: AST.Expression, scope: Scope): unknown {
    if (node.type === 'SubExpression') {
      const { path, params, hash } = node as AST.SubExpression
      return this.call(path, params, hash, scope)
    }
    if (node.type === 'NullLiteral') return null
    if (node.type !== 'PathExpression') return (node as AST.StringLiteral).value
    const { data, depth, parts, original } = node as AST.PathExpression
    let at: Scope | undefined = scope
    for (let up = depth; up > 0; up--) at = at?.above
    const [first, ...rest] = parts as string[]
    if (!at || first === undefined) return at?.record
    const named = !data && !depth && Object.hasOwn(at.names, first) && !/^(this)?[./]/.test(original)
    return rest.reduce(field, field(data ? at.loop : named ? at.names : at.record, first))
  }
}

/**
 * Fills a Handlebars template that a server has sent with a record; the page may add helpers of its own. Show the
 * result with `ServerMarkup`. Undefined if the template cannot be parsed.
 */
export function drawTemplate(template: string, record: unknown, own: Helpers = {}) {
  let program: AST.Program
  try {
    program = parse(template)
  } catch (error) {
    console.warn('unreadable template', error)
    return
  }
  const helpers = { ...(shared as unknown as Helpers), lookup: field, ...own }
  return new Drawing(helpers).program(program, { record, loop: { root: record }, names: {} })
}
