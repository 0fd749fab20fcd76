/*
 * Runs short templates in Handlebars syntax against one sample bill and compares the drawn text
 * exactly. The bill holds awkward values on purpose, such as a zero, an empty list, markup and a
 * key with a space. Helpers of a single page are passed as a third argument beside the shared
 * ones.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { drawTemplate } from '@/core/templates'

// Some templates are invalid on purpose, and log warnings.
beforeEach(() => void vi.spyOn(console, 'warn').mockReturnValue())
// Restoring the spy gives each test a fresh one, so the count of warnings below covers a single
// test.
afterEach(() => void vi.restoreAllMocks())

const bill = {
  title: '<b>差旅费</b>',
  amount: 0,
  contractType: '框架',
  person: { name: '陈建国', dept: { name: '销售部' } },
  lines: [
    { city: '兖州', amount: 320.5, ok: '1' },
    { city: '济宁', amount: 80, ok: '0' },
  ],
  none: [],
  html: '<i>',
  remark: '加急',
  '金额 (元)': 5,
  codes: { a: 1, b: 2 },
}

// Pairs of template and expected text. An amount of 0 is false for if, so the else branch compares
// the two lines with 1 and draws b, yet if_eq treats the same 0 as equal to empty text.
// contractType draws the bill's field when it stands alone and acts as a helper once it has an
// argument. An inherited property such as constructor draws nothing, and so does an unknown block.
test.each([
  ['{{title}}|{{{title}}}|{{missing}}', '&#60;b&#62;差旅费&#60;/b&#62;|<b>差旅费</b>|'],
  ['{{person.dept.name}} {{person.constructor.name}}{{person.missing.name}}', '销售部 '],
  [
    '{{#each lines}}{{addOne @index}}.{{city}}/{{../person.name}}{{#unless @last}},{{/unless}}{{/each}}',
    '1.兖州/陈建国,2.济宁/陈建国',
  ],
  ['{{#each codes}}{{@key}}={{this}};{{/each}}{{#each none}}x{{else}}无{{/each}}', 'a=1;b=2;无'],
  ['{{#each lines as |line at|}}{{at}}{{line.city}}{{/each}}', '0兖州1济宁'],
  ['{{#if (eq lines.[1].ok 0)}}违规{{else if amount}}a{{else}}b{{/if}}', '违规'],
  ['{{#if amount}}a{{else if (gt lines.length 1)}}b{{else}}c{{/if}}', 'b'],
  ['{{#if_eq amount ""}}空{{else}}有{{/if_eq}}{{#if_gt lines.0.amount compare=300}}大{{/if_gt}}', '空大'],
  ['{{#checkButIs41 1}}a{{else}}b{{/checkButIs41}}', ''],
  ['{{#person}}{{name}}{{/person}}{{^none}}无{{/none}}{{#lines}}{{city}}{{/lines}}', '陈建国无兖州济宁'],
  ['{{#with person}}{{name}}{{@root.amount}}{{/with}}', '陈建国0'],
  ['{{contractType}} {{contractType 2}} {{num2Str "checkStatus" 3}}', '框架 生效 已点检'],
  ['{{adaptDeptName "销售一部" ""}}', '<div class="text-four">销售<br>一部</div>'],
  ['{{html}}{{"金额 (元)"}}', '&#60;i&#62;5'],
  [
    '{{#remark}}{{this}}{{/remark}}{{#with amount}}{{this}}{{/with}}{{#if amount includeZero=true}}元{{/if}}',
    '加急0元',
  ],
  ['{{#each lines as |thisLine|}}{{thisLine.city}}{{/each}}', '兖州济宁'],
  ['{{remark}}{{broken}}{{subtract remark 1}}{{#if (broken 1)}}a{{/if}}.', '加急.'],
  ['{{{showDstntList}}}{{getStartDate "departDat"}}{{unknown 1}}', '<i>济宁</i>departDat'],
])('%s', (template, text) => {
  // A helper that throws must leave only its own place empty; the text before and after it is
  // still drawn.
  const broken = () => {
    throw new Error('no value')
  }
  // getStartDate returns its argument, which shows that a quoted word reaches a helper as text.
  const own = { broken, showDstntList: () => '<i>济宁</i>', getStartDate: (field: string) => field }
  expect(drawTemplate(template, bill, own)).toBe(text)
})

test('a text that is no template draws nothing', () => {
  // The block is never closed, so the result is undefined rather than empty text, with one
  // warning.
  expect(drawTemplate('{{#if a}}', bill)).toBeUndefined()
  expect(console.warn).toHaveBeenCalledOnce()
})
