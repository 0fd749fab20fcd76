/*
 * Takes the approval steps of a bid through one list page and one details page, which `serviceId`
 * switches between kinds of steps such as `jgsp` or `lxsp`. `open` starts the app on the list as
 * employee 10009, a tap on a card leads to the details, and the decision is then read back from
 * the row of the record. Faults come from `net.answer`, and `listen` also takes that place, so a
 * test can use one of them at a time. Changes by other people are written into the sandbox company
 * directly.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { findWindow, openWindow } from '@/phone/windows'
import { waitingFor } from '../../sandbox/approvals/flow'
import { net, screen, startApp } from '../app'
import { away, button, card, loseAnswer, row, shows, titled, toasted } from '../hands'
import { listen } from './suppliers'

const list = 'approve/approve-bid-bidManage-l-z-z-j-list'
const open = (serviceId: string, title: string, options: Parameters<typeof startApp>[0] = {}) =>
  startApp({ page: list, params: { title, serviceId }, as: '10009', ...options })
const comment = () => screen().getByLabelText('审批意见：')

test('a step that cannot be rejected is approved, and goes to the next approver', async () => {
  const company = await open('jgsp', '结果审批')
  await titled('结果审批')
  const heard = listen('approveOperation')
  await card('徐静').click()
  await shows('投标单位')
  // A comment of blanks counts as none and is sent as 不同意, while ' 结果有效 ' is sent without its
  // outer spaces.
  await comment().fill('  ')
  // This step has no earlier one to return to, so the sandbox refuses. The page must stay open for
  // a decision, since the approval follows on it.
  await button('驳回').click()
  await toasted('没有找到上一步的流程环节！')
  await comment().fill(' 结果有效 ')
  await button('同意').click()
  await expect.element(row('郑丽华')).toHaveTextContent('Y结果有效')
  await expect.element(button('驳回')).not.toBeInTheDocument()
  const task = {
    id: findWindow('approve-bid-bidManage-l-z-z-j-details')!.params.targetId,
    empNo: '10009',
    splx: 'jgsp',
  }
  // The address has neither token nor account book.
  expect(heard).toEqual([
    { action: 'approveOperation', ...task, auditId: 'n', auditNote: '不同意' },
    { action: 'approveOperation', ...task, auditId: 'y', auditNote: '结果有效' },
  ])
  await button('返回').click()
  await expect.element(card('徐静')).not.toBeInTheDocument()
  // The task has moved on: both the one who decided and the next approver now have two waiting.
  expect([company.badges.get('jgsp')!('10009'), company.badges.get('jgsp')!('10002')]).toEqual([2, 2])

  // The same window shows the list of another step.
  openWindow(list, { title: '定标审批', serviceId: 'dbsp' })
  await titled('定标审批')
  await card('何文斌').click()
  await shows('中标金额')
  await button('驳回').click()
  await expect.element(row('郑丽华')).toHaveTextContent('F不同意')
  // A single record shows that nothing is left from the step that was decided before in this
  // window.
  expect(document.querySelectorAll('.window:not([inert]) .step-record')).toHaveLength(1)
})

test.each([
  ['no list', { returnCode: 0 }],
  ['an empty one', { returnCode: 1, object: [] }],
])('with %s there is nothing to approve', async (_, answer) => {
  await open('lxsp', '立项审批', { answer: ({ url }) => (url.includes('getList') ? Response.json(answer) : undefined) })
  await shows('暂时没有审批事项。')
})

test('a decision succeeds only with the inner code, and is possible if the record has failed', async () => {
  // Both the outer and the inner code are 0 here, and the message that must appear is the outer
  // one.
  const object = { returnCode: 0, returnMessage: '流程已结束' }
  const answers: Record<string, unknown> = {
    getDetailsById: { returnCode: 1, returnMessage: '数据库忙' },
    approveOperation: { returnCode: 0, returnMessage: '该事项已撤回', object },
  }
  const answer = ({ url }: Request) => {
    // Picks the prepared answer whose key ends the address. Other requests, such as the list, go
    // to the sandbox.
    const found = Object.keys(answers).find((action) => url.endsWith(action))
    return found ? Response.json(answers[found]) : undefined
  }
  await open('zbsp', '招标审批', { answer })
  await card('何文斌').click()
  await toasted('数据库忙')
  // The record has failed to load, yet the button is there and the decision is sent.
  await button('同意').click()
  await toasted('该事项已撤回')
  await expect.element(page.getByRole('img', { name: '同意' })).not.toBeInTheDocument()
  net.answer = undefined
  await button('同意').click()
  await expect.element(row('郑丽华')).toHaveTextContent('Y同意')
})

test('a colleague who has signed during an absence keeps nobody from his decision', async () => {
  const company = await open('lxsp', '立项审批')
  await card('何文斌').click()
  await comment().fill('预算偏高')
  const { targetId } = findWindow('approve-bid-bidManage-l-z-z-j-details')!.params
  // Finds the very steps that the sandbox keeps for the open task, so that the next line changes
  // its data and not a copy in the page.
  const { steps } = waitingFor(company, '10009', 'lxsp').find((one) => one.steps.some(({ aid }) => aid === targetId))!
  Object.assign(steps.at(-1)!, { state: 'Y', note: '已看' })
  away(12)
  await shows('已看')
  // The record has been loaded anew in the meantime, but the comment typed before must survive and
  // be sent.
  await button('同意').click()
  await expect.element(row('郑丽华')).toHaveTextContent('Y预算偏高')
})

test('a step can be decided when its record has loaded, and not again after a lost answer', async () => {
  let come = () => {}
  const late = new Promise<void>((done) => (come = done))
  // Delays the record only. `void` turns the result into undefined, so the sandbox still answers.
  const answer = async ({ url }: Request) => void (url.includes('getDetailsById') && (await late))
  const company = await open('lxsp', '立项审批', { answer })
  await card('何文斌').click()
  await titled('审批')
  await expect.element(button('同意')).not.toBeInTheDocument()
  come()
  // The sandbox carries out the approval, but the app never hears of it. The app has to load the
  // record again to find the decision, and must then take the buttons away.
  net.answer = loseAnswer(company, 'approveOperation')
  await button('同意').click()
  await toasted('刚才的操作可能已生效')
  await expect.element(row('郑丽华')).toHaveTextContent('Y同意')
  await expect.element(button('同意')).not.toBeInTheDocument()
})
