/*
 * Checks in a browser that a reply which does not confirm success is reported as an error and
 * leaves the page as it was. The tests share one helper, which replaces the answer to a single
 * action with three bad bodies in turn, repeats the employee's act, and then checks the message
 * and the page. The decision and the form are afterwards submitted once more with normal answers,
 * to show that the same button does work.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { findWindow, fire } from '@/phone/windows'
import { net, nextFiles, screen, startApp } from '../app'
import { photo } from '../camera'
import { toasted } from '../hands'

// Replies of a gateway or of an expired login must not count as a success.
const odd = [
  [{ success: false, msg: '登录已超时' }, '登录已超时'],
  [{}, '操作没有成功'],
  [null, '操作没有成功'],
] as const

/**
 * Counts the bad replies given so far. It has to start each test at zero, because the helper
 * compares it with the position in the list of replies.
 */
let answered = 0
beforeEach(() => void (answered = 0))
/** Repeats something for each invalid reply to an action, and expects an error message. */
async function withEach(action: string, act: () => unknown, check: () => Promise<unknown>) {
  for (const [at, [body, told]] of odd.entries()) {
    // Requests for other actions get undefined here, so the page's remaining traffic keeps its
    // normal answers.
    net.answer = ({ url }) => (url.includes(action) ? (answered++, Response.json(body)) : undefined)
    await act()
    // The last two replies lead to the same message. Waiting for this round's request first keeps
    // a message left from the round before from passing too early.
    await expect.poll(() => answered).toBe(at + 1)
    await toasted(told)
    await check()
  }
  net.answer = undefined
}
const button = (name: string) => screen().getByRole('button', { name, exact: true })
const inbox = { page: 'approve/approve-list-c', params: { title: '发运单', serviceId: 'FYDSH' } }
const tasks = () => screen().getByRole('button', { name: /^.+ \d{4}-\d\d-\d\d/ })

test('a decision gets no stamp', async () => {
  await startApp(inbox)
  await expect.element(tasks().first()).toBeVisible()
  await tasks().first().click()
  const stamp = screen().getByRole('img', { name: '同意' })
  await withEach(
    'updateAuditType',
    () => button('同意').click(),
    () => expect.element(stamp).not.toBeInTheDocument(),
  )
  // The stamp appears now, which proves that the locator used for its absence above can find it.
  await button('同意').click()
  await expect.element(stamp).toBeVisible()
})

test('a form stays, with its text and photo', async () => {
  await startApp({ page: 'service/aqhb/illegal_input', as: '10006' })
  await screen().getByLabelText('资产编号').fill('DK-9002')
  await screen().getByLabelText('问题描述').fill('配电箱进水')
  // The photo is queued before the taps that ask for one.
  nextFiles(await photo('red'))
  await button('添加照片').click()
  await page.getByText('从相册选择').click()
  const picture = screen().getByRole('img')
  await expect.element(picture).toBeVisible()
  await withEach(
    'wzinsert',
    () => button('提交不处理').click(),
    () => expect.element(picture).toBeVisible(),
  )
  await button('提交不处理').click()
  await expect.element(page.getByText('录入成功')).toBeVisible()
})

test('a list keeps its rows and does not call itself empty', async () => {
  await startApp(inbox)
  // Counting starts at zero, so this waits until ten rows are there before the reloads begin.
  await expect.element(tasks().nth(9)).toBeInTheDocument()
  await withEach(
    'getUnApprovedList',
    () => fire(findWindow(inbox.page), 'restInfoDateEvent'),
    async () => {
      await expect.element(screen().getByText('加载失败，点击重试')).toBeInTheDocument()
      await expect.element(tasks().nth(9)).toBeInTheDocument()
    },
  )
})
