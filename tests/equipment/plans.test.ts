/*
 * Walks maintenance plans through the phone pages: a worker records an item, confirmers pass, fail
 * or score it, and two machines swap their plan dates. startApp returns the company with its
 * records, and handing the same company to the next startApp lets another employee continue on
 * them. The tests also read and change those records directly, to set up a state or to see what
 * was stored. loseNext with the company lets the request take effect and loses only the answer;
 * without it the request has no effect either. The two tables at the end check mayStart and
 * nextState without the app.
 */
import { expect, test, vi } from 'vitest'
import { nextState } from '@/areas/equipment/maintenance/decisions'
import { mayStart } from '@/areas/equipment/maintenance/plans/plans'
import { openWindow, topWindow } from '@/phone/windows'
import type { Company } from '../../sandbox/company'
import { special } from '../../sandbox/equipment/machines'
import { equipment } from '../../sandbox/equipment/records'
import { screen, startApp } from '../app'
import { agree, ask, button, card, leave, loseNext, shows, toasted } from '../hands'
import { takePhoto, typeMachine } from './shop'

const at = (name: string) => `service/equipment/maintenance/${name}`
/**
 * Hands out the stored record itself, not a snapshot, so a test can change it and later sees what
 * the pages have done to it. Type 1 is used with the precise pages, type 2 with the period pages.
 */
const planOf = (company: Company, machineId: string, type: number) =>
  equipment(company).plans.find((one) => one.machineId === machineId && one.type === type)!
/**
 * The parameter hides the path helper of the same name. It counts the matching cards from 0, so 1
 * means the second one.
 */
const tap = (text: string, at = 0) => card(text).nth(at).getByRole('button').click()

/**
 * Presses 发起确认 twice on purpose: the first press has no 保养图片 yet and must only lead to the prompt,
 * the second one submits. It therefore fails on a form where that photo has already been taken.
 */
async function record(method: string) {
  await screen().getByLabelText('保养方式').fill(method)
  await screen().getByLabelText('保养参与人').fill('马建军')
  await button('发起确认').click()
  await agree('请拍摄图片')
  await takePhoto('保养图片', 'blue')
  await button('发起确认').click()
  await toasted('请等待管理员正在确认！')
}

test('a planned item is failed, done again and passed by both confirmers', async () => {
  const company = await startApp({ page: at('precise-list'), as: '10014' })
  const plan = planOf(company, 'ZJ-0407', 1)
  // A function, because the item gets its result only when the worker submits one, and the later
  // checks need the state of that moment.
  const result = () => plan.items[0]!.result!
  await typeMachine('ZJ-0407')
  // Two cards carry this text. The second belongs to an item outside its planned time and must not
  // open; the first one may be done now.
  await tap('主轴', 1)
  await toasted('该部位保养时间不在计划时间内')
  await tap('主轴')
  await takePhoto('保养前图片')
  await record('打表检查')
  await expect.poll(() => card('主轴').elements().length).toBe(1)
  // Kept for the comparison after the second round, in which no 保养前图片 is taken: the first one has
  // to survive the new submission.
  const { statePic } = result()
  expect(statePic).toMatch(/^\/9j\//)

  await startApp({ page: at('precise-query-plan'), as: '10016', company })
  await screen().getByRole('tab', { name: '保养中' }).click()
  await tap('ZJ-0407')
  await tap('主轴')
  // Without a reason the press only brings the prompt, so the result is still open for the verdict
  // below.
  await button('不合格').click()
  await agree('请输入不合格原因！')
  await screen().getByLabelText('不合格原因').fill('跳动超差')
  // The verdict is stored although its answer is lost. The page has to show it as failed without a
  // further press.
  const lostAnswer = loseNext('updateProductMaintResult', company)
  await button('不合格').click()
  await lostAnswer()
  await shows('不及格')
  await shows('跳动超差')
  await button('返回').click()
  await expect.element(card('主轴')).toHaveTextContent('不及格')

  await startApp({ page: at('precise-list'), as: '10014', company })
  await typeMachine('ZJ-0407')
  await tap('不及格')
  await shows('跳动超差')
  // The failed item opens with the earlier method and the photo from before the work. The 保养图片 is
  // not carried over, as record still expects to be asked for it.
  await expect.element(screen().getByLabelText('保养方式')).toHaveValue('打表检查')
  await expect.element(screen().getByAltText('保养前图片1')).toBeVisible()
  await record('更换轴承')
  expect(result()).toMatchObject({ status: 2, maintenanceAlway: '更换轴承', statePic })

  // The new result is at state 2, which 10016 has to confirm first. A direct request by 10017 for
  // state 5 must be refused by the server, whatever the pages offer.
  const early = await ask(company, '10017', 'product/maintResult/updateProductMaintResult', {
    id: result().id,
    status: 5,
  })
  expect(early.returnMessage).toBe('现在不由您确认')
  // The order of the rows matters: 10016 moves the result on to the next confirmer, and only then
  // can 10017 complete it.
  for (const [as, state] of [
    ['10016', '待下一级确认'],
    ['10017', '已完成'],
  ] as const) {
    await startApp({ page: at('plan-detail-list'), params: { planId: plan.id }, as, company })
    // This request fails altogether, so the page offers 重新加载, and the verdict can be given only
    // after that.
    const lost = loseNext('getEmployee')
    await tap('主轴')
    await lost()
    await button('重新加载').click()
    await button('合格').click()
    await expect.element(card('主轴')).toHaveTextContent(state)
  }
})

/**
 * Leaves the pressing to the test, which has to set up the lost answer first. The photo is taken
 * here, so the first press already submits.
 */
async function fillIn(method: string) {
  await screen().getByLabelText('保养方式').fill(method)
  await screen().getByLabelText('保养参与人').fill('马建军')
  await takePhoto('保养图片')
}

test('a result whose answer was lost is not offered again, and a corrected one is not reported as saved', async () => {
  const company = await startApp({ page: at('precise-list'), as: '10014' })
  await typeMachine('ZJ-0407')
  await tap('主轴')
  await shows('ZJ-0407')
  await fillIn('打表检查')
  // The first result is stored with 打表检查. The corrected one must get the server's refusal 该项目已经提交
  // and not a message of success, since 更换轴承 was never saved.
  const lost = loseNext('insertProductMaintResult', company)
  await button('发起确认').click()
  await lost()
  await screen().getByLabelText('保养方式').fill('更换轴承')
  await button('发起确认').click()
  await agree('没有收到答复')
  await toasted('该项目已经提交')
  await leave('照片')
  await expect.poll(() => card('主轴').elements().length).toBe(1)
})

test('a result that was lost does not count because a colleague has submitted another of its group', async () => {
  const company = await startApp({ page: at('period-list'), as: '10014' })
  const plan = planOf(company, 'ZJ-0407', 2)
  // Set in the record, so that the test can go straight to the items without applying first.
  plan.started = true
  await typeMachine('ZJ-0407')
  await tap('擦洗机身')
  await fillIn('擦洗')
  // No company is given, so the result is not stored and the item is still to be done.
  const lost = loseNext('insertProductMaintResult')
  await button('发起确认').click()
  await lost()
  // A result of 10017 on the second item of the group. An app that only asked whether the group
  // has a result would take it for the lost one and drop 擦洗机身 from the list.
  plan.items[1]!.result = { id: 'other', status: 2, employeeNo: '10017' }
  await leave('照片')
  await expect.element(card('补齐')).not.toBeInTheDocument()
  await tap('擦洗机身')
  await fillIn('擦洗')
  await button('发起确认').click()
  await agree('没有收到答复')
  await toasted('请等待管理员正在确认！')
})

test('a periodic plan is started and scored', async () => {
  const company = await startApp({ page: at('period-list'), as: '10014' })
  const plan = planOf(company, 'ZJ-0407', 2)
  await typeMachine('ZJ-0407')
  await shows(plan.planDate)
  // The start is stored. The app can only say that it may have taken effect, but it has to load
  // the plan again and show its two headings without a second press.
  const lostStart = loseNext('updateProductMaintenancePlan', company)
  await button('申请保养').click()
  await lostStart()
  await toasted('刚才的操作可能已生效')
  await expect.poll(() => screen().getByRole('heading', { name: '项目：' }).elements().length).toBe(2)
  await tap('擦洗机身')
  await record('擦洗')
  await expect.element(card('补齐')).toBeVisible()
  await expect.element(card('擦洗机身')).not.toBeInTheDocument()
  // Gives the second item a finished result with the score 80, which failRemark holds, so that
  // only the first item is left to score.
  plan.items[1]!.result = { ...plan.items[0]!.result!, id: 'scored', status: 5, failRemark: '80' }

  await startApp({ page: at('period-plan-detail-list'), params: { planId: plan.id }, as: '10018', company })
  await shows('ZJ-0407')
  await tap('擦洗机身')
  // A fraction is refused. Full-width digits between spaces are accepted as 95, and with the 80 of
  // the other item the plan shows 80 + 95 = 175.
  await screen().getByLabelText('评分').fill('8.5')
  await button('确认').click()
  await agree('请输入数字！')
  await screen().getByLabelText('评分').fill(' ９５ ')
  const lost = loseNext('updateProductMaintResult', company)
  await button('确认').click()
  await lost()
  await toasted('刚才的操作可能已生效')
  await expect.element(button('确认')).not.toBeInTheDocument()
  await button('返回').click()
  await shows('175')
})

test('a periodic plan whose month has passed does not keep the next from being started', async () => {
  const company = await startApp({ page: at('period-list'), as: '10014' })
  // The plan is moved to a month long past and stays unfinished. It must not stand in the way of
  // 申请保养.
  planOf(company, 'ZJ-0407', 2).planDate = '2020-01-03'
  await typeMachine('ZJ-0407')
  await button('申请保养').click()
  await toasted('请开始保养！')
})

test('the worker sees all items of his machine, and none of the previous one', async () => {
  await startApp({ page: 'main', as: '10014' })
  await shows('业务')
  openWindow(at('plan'))
  await button('定期保养').click()
  await typeMachine('ZJ-0407')
  await expect.element(button('申请保养')).toBeVisible()
  // A machine without plans must also remove the button that was offered for the previous one, or
  // the worker could apply for the wrong machine.
  await typeMachine(special.noWorkArea)
  await toasted('该设备没有保养计划，请联系管理员！')
  await expect.element(button('申请保养')).not.toBeInTheDocument()
  await button('返回').click()
  await expect.poll(() => topWindow()?.id).toBe('main')
  await button('设备保养').click()

  await button('计划保养').click()
  await typeMachine(special.manyItems)
  // Scrolls before each count, since further items load only as the end of the list comes near. A
  // single scroll might not bring all 24.
  await expect
    .poll(() => {
      screen().getByRole('main').element().scrollBy(0, 5000)
      return card('保养部位').elements().length
    })
    .toBe(24)
  // The look-up fails completely. The items of the previous machine must be gone, not left
  // standing under the new number.
  const lost = loseNext('getmaintenance2')
  await typeMachine('ZJ-0407')
  await lost()
  await shows('加载失败')
  expect(screen().getByRole('article').elements()).toEqual([])
})

test('two machines swap their plans after two approvals; a rejected application leaves the list', async () => {
  const company = await startApp({ page: at('apply'), as: '10016' })
  const plans = [planOf(company, 'ZJ-0407', 2), planOf(company, 'ZJ-0376', 2)]
  // Copied before the swap, because the plans are live records whose planDate changes in place.
  const dates = plans.map((plan) => plan.planDate)
  await typeMachine('ZJ-0407')
  await typeMachine('GB-1042', '查询', 1)
  await screen().getByLabelText('申请理由').fill('赶工')
  await button('确认申请').click()
  await agree('请 选择同一个工区的设备')
  // Typing a number is not enough: until 查询 is pressed no machine is chosen, and the machine found
  // before must not be used.
  await screen().getByLabelText('资产编号').nth(1).fill('ZJ-0407')
  await button('确认申请').click()
  await agree('请选择被调换的设备！')
  await button('查询').click()
  await expect.element(card('ZJ-0407').nth(1)).toBeVisible()
  await button('确认申请').click()
  await agree('不能与同一个计划调换')
  await typeMachine('ZJ-0376', '查询', 1)
  await expect.element(card('ZJ-0376')).toBeVisible()
  await button('确认申请').click()
  await agree('申请已提交！')

  const { id } = equipment(company).swaps[0]!
  // 10019 is the second to approve, so the server refuses him while 10007 has not agreed.
  expect((await ask(company, '10019', 'product/apply/updateProductPlanExchange', { id })).returnCode).toBe(1)
  for (const [as, afterwards] of [
    ['10007', '部门主管领导已同意'],
    ['10019', '计划已调整'],
  ] as const) {
    // Checked before each approval. In the second pass this shows that the first approval alone
    // has not moved a date.
    expect(plans.map((plan) => plan.planDate)).toEqual(dates)
    await startApp({ page: at('apply-list'), as, company })
    await tap('ZJ-0407')
    await button('同意').click()
    await tap('ZJ-0407【ZJ-0376】')
    await shows(afterwards)
    await expect.element(button('同意')).not.toBeInTheDocument()
  }
  // The same approval once more, after the swap is done. If it took effect again, the dates would
  // change back.
  await ask(company, '10019', 'product/apply/updateProductPlanExchange', { id })
  expect(plans.map((plan) => plan.planDate)).toEqual(dates.toReversed())

  await startApp({ page: at('apply-list'), as: '10007', company })
  const { createDate } = equipment(company).swaps[1]!
  await tap(createDate)
  const lost = loseNext('deleteProductPlanExchange', company)
  await button('拒绝').click()
  await lost()
  await toasted('刚才的操作可能已生效')
  await shows('申请列表')
  await expect.element(card(createDate)).not.toBeInTheDocument()
})

// This month and the next are allowed, whatever the day: on 2026-11-20 that reaches to the end of
// December, and in December it crosses the year. On 31 January, simply adding one to the month
// gives 31 February, which Date turns into 3 March; the last row makes sure that March does not
// pass as the next month.
test.for<[string, string, boolean]>([
  ['2026-11-20', '2026-11-02 00:00:00', true],
  ['2026-11-20', '2026-12-30', true],
  ['2026-11-20', '2027-01-01', false],
  ['2026-11-20', '2026-10-31', false],
  ['2026-12-20', '2027-01-15', true],
  ['2027-01-31', '2027-03-01', false],
])('on %s a plan of %s may be started: %s', ([today, planDate, may]) => {
  // Only Date is faked, so other timers keep running. Noon in local time keeps the day clear of
  // midnight.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${today}T12:00`) })
  expect(mayStart(planDate)).toBe(may)
  vi.useRealTimers()
})

// The state may be a number or a string: '2' leads to 4 just as a number would. Undefined means
// that this role has nothing to decide at that state, as in the last row, where there is no role
// at all.
test.for<[Parameters<typeof nextState>[0], string | undefined, unknown, number | undefined]>([
  ['result 1', 'wxzr', 2, undefined],
  ['result 2', 'wxzr', '2', 4],
  ['result 2', 'sbzg', 4, 5],
  ['score', 'sbzg', 5, undefined],
  ['reason', 'wxzr', 1, undefined],
  ['reason', 'gqzg', 4, undefined],
  ['swap', 'sbbz', 0, undefined],
  ['swap', undefined, 0, undefined],
])('%s: %s at state %s leads to %s', ([matter, role, state, next]) => {
  expect(nextState(matter, role, state)).toBe(next)
})
