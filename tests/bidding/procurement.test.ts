/*
 * Plays purchasing from both sides: the buyer works the app in the browser, while the supplier's
 * deeds go straight to the sandbox company through `supplier`. Both sides must therefore share one
 * company object, which `startApp` returns or takes. The tests find fields, buttons and cards by
 * their labels, wait for what appears, and then compare the requests that `sent` gives.
 * `net.answer` steers the network: a function there may lose, delay or replace an answer, and
 * where it is undefined or returns undefined the sandbox answers.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { goBack } from '@/phone/windows'
import { openCompany } from '../../sandbox/company'
import { procurement } from '../../sandbox/bidding/plans'
import { net, screen, startApp } from '../app'
import { agree, button, card, field, lose, refuse, sent, shows, tab, toasted } from '../hands'
import { supplier } from './suppliers'

/**
 * Counts the rows of the window in front alone, since a window that is covered stays in the
 * document but is inert.
 */
const rows = () => document.querySelectorAll('.window:not([inert]) .list-row').length

test('a supplier registers and is approved', async () => {
  const company = await startApp({ page: 'service/cgjh/suppliercheck', as: '10009' })
  await expect.poll(rows).toBe(10)
  const person = { company: '津海特钢有限公司', supplierType: '1', person: '钱立群', email: 'q@supplier.example' }
  expect(await supplier(company, 'registration', person)).toContain('等待 10009 审核')
  await tab('未审核')
  await card('钱立群').click()
  await shows('审核中')
  await shows('钢材')
  // The first approval gets no answer. The page must keep its buttons then, since the same tap is
  // repeated below and has to succeed.
  net.answer = lose('checkSupplier')
  await button('同意').click()
  await toasted('网络连接失败，请重新尝试一下')
  net.answer = undefined
  await button('同意').click()
  await toasted('审核成功')
  await expect.element(button('驳回')).not.toBeInTheDocument()
  // Takes the last request, as 同意 was tapped twice. The time is expected in the form of
  // `Date.prototype.toString()`, such as "Tue Mar 03 2026 09:05:00 GMT+0800 (…)", and not as ISO.
  expect(sent('cgjh/checkSupplier').at(-1)).toMatchObject({
    state: '2',
    checkTime: expect.stringMatching(/^[A-Z][a-z]{2} [A-Z][a-z]{2} \d\d \d{4} \d\d:\d\d:\d\d GMT[+-]\d{4} \(.+\)$/),
  })
  // The back key reloads the list, too.
  await goBack()
  await expect.element(card('钱立群')).not.toBeInTheDocument()
})

test('a plan is published for the newest supplier', async () => {
  const company = await openCompany()
  // State 2 is the one that an approval sends. The form must fill in the first of these
  // registrations by itself.
  const [newest] = procurement(company).registrations.filter(({ state }) => state === 2)
  let arrive = () => {}
  // The executor runs at once, so `arrive` is the real resolver before the app starts.
  const late = new Promise<void>((done) => (arrive = done))
  // Holds back the list of attachments until `arrive()` is called. In both cases the result is
  // undefined, so the sandbox gives the answer itself, sooner or later.
  const answer = async ({ url }: Request) => (url.includes('filelist') ? void (await late) : undefined)
  await startApp({ page: 'service/cgjh/addplan', as: '10009', company, answer })
  await expect.element(field('供应商')).toHaveValue(newest!.name)
  await shows(newest!.company)
  await expect.element(field('物料种类')).toHaveValue('钢材')
  await button('提交').click()
  await agree('请输入施工号')
  await field('施工号').fill('2026-ZY900')
  await button('提交').click()
  await agree('请输入交付时间')
  await field('交付时间').click()
  await page.getByRole('dialog', { name: '交付时间' }).getByRole('button', { name: '确认' }).click()
  await field('微信').click()
  await button('提交').click()
  // While the attachments are loading, the form sends nothing. The single request expected at the
  // end proves this, as `toMatchObject` also compares the length of an array.
  await toasted('选项正在加载')
  arrive()
  await expect.element(field('附件')).toHaveValue('送货须知')
  await button('提交').click()
  await toasted('新采购计划发布成功')
  // After publishing, the form is ready for another plan: the number is cleared, but the supplier
  // stays.
  await expect.element(field('施工号')).toHaveValue('')
  await expect.element(field('供应商')).toHaveValue(newest!.name)
  expect(sent('cgjh/addBuyPlan')).toMatchObject([
    {
      teamNum: '2026-ZY900',
      supplierType: '1',
      noticeType: '1',
      appendix: '11',
      deliverTime: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    },
  ])
})

test('a plan is not published without its attachment unless the user agrees', async () => {
  await startApp({ page: 'service/cgjh/addplan', as: '10009', answer: lose('filelist') })
  await field('施工号').fill('2026-ZY901')
  await field('交付时间').click()
  await page.getByRole('dialog', { name: '交付时间' }).getByRole('button', { name: '确认' }).click()
  await button('提交').click()
  // The question is declined here, so no plan may go out with an empty attachment. Tapping the
  // field afterwards loads its options again.
  await refuse('没有加载成功的选项会留空')
  net.answer = undefined
  await field('附件').click()
  await expect.element(field('附件')).toHaveValue('送货须知')
  await button('提交').click()
  await toasted('新采购计划发布成功')
  expect(sent('cgjh/addBuyPlan')).toMatchObject([{ appendix: '11' }])
})

test('a plan changes its tab when its supplier confirms it', async () => {
  const company = await startApp({ page: 'service/cgjh/serchplan', as: '10009' })
  const { plans, registrations } = procurement(company)
  const plan = plans.find(({ state }) => !state)!
  const { company: firm, name } = registrations.find(({ id }) => id === plan.supplierId)!
  await card(plan.teamNum).click()
  await shows(`${firm}-${name}`)
  await shows('未确认')
  await button('返回').click()
  expect(await supplier(company, 'confirmation', { plan: plan.id })).toContain('已确认')
  await tab('已确认')
  await expect.element(card(plan.teamNum)).toHaveTextContent('已确认')
})

test('a list ends with its last page, each tab starts over, and a failure is shown', async () => {
  // Builds an answer with `count` plans and the number of pages that the list is told.
  const pageOf = (count: number, totalPages: number) =>
    Response.json({
      returnCode: 0,
      beans: Array.from({ length: count }, (_, id) => ({ id, state: 0, teamNum: `ZY${id}` })),
      bean: { totalPages },
    })
  const answer = ({ url }: Request) => (url.includes('state=0') ? pageOf(10, 1) : pageOf(0, 0))
  await startApp({ page: 'service/cgjh/serchplan', as: '10009', answer })
  await expect.poll(rows).toBe(10)
  await expect.element(screen().getByText('暂无数据')).toBeInTheDocument()
  await tab('已确认')
  await expect.poll(rows).toBe(0)
  // Each text is the state followed by the page: "01" is page 1 of state 0, and "11" is page 1 of
  // state 1. A "02" would mean that the list went on after its last page, and a "12" that the
  // second tab kept the count of the first.
  expect(sent('cgjh/getAllBuyPlan2').map(({ state, pageNumber }) => state! + pageNumber)).toEqual(['01', '11'])
  net.answer = lose('getAllBuyPlan2')
  await tab('未确认')
  await agree('查询列表失败!')
  await expect.element(button('加载失败，点击重试')).toBeVisible()
})

test('a plan without a kind of material loads none; a rejected supplier cannot be decided again', async () => {
  const company = await startApp({ page: 'service/cgjh/plan_detail', params: { planId: '558' }, as: '10009' })
  await shows('物料种类')
  // Something that is not sent can only be checked when no request is open any more.
  await expect.poll(() => net.open).toBe(0)
  expect(sent('cgjh/stgetById')).toEqual([])
  await startApp({ page: 'service/cgjh/suppliercheck', as: '10003', company })
  await tab('驳回')
  await card('驳回').first().click()
  await shows('审核状态')
  await expect.element(button('同意')).not.toBeInTheDocument()
})
