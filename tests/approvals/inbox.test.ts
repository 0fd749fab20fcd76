import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { store } from '@/phone/store'
import { findWindow, openWindow, topWindow } from '@/phone/windows'
import { type Document, waitingFor } from '../../sandbox/approvals/flow'
import { refuse } from '../../sandbox/company'
import { net, screen, signIn, startApp } from '../app'
import { agree, answer, approve, away, button, loaded, loseNext, sent, shows, titled, toasted } from '../hands'

const inbox = (serviceId: string, title = '待办') => ({ page: 'approve/approve-list-c', params: { title, serviceId } })
const tasks = () => screen().getByRole('button', { name: /^.+ \d{4}-\d\d-\d\d/ })

/** Records the fields sent to an action. The `answers` replace the first ones of the server. */
function watch(action: string, ...answers: ('lost' | object)[]) {
  const sent: Record<string, string>[] = []
  net.answer = async (request) => {
    if (!request.url.includes(action)) return
    sent.push(Object.fromEntries(new URLSearchParams(await request.text())))
    const answer = answers.shift()
    if (answer === 'lost') throw new Error('no network')
    return answer && Response.json(answer)
  }
  return sent
}

let sounds: string[] = []
beforeEach(() => {
  sounds = []
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(async function (this: HTMLMediaElement) {
    sounds.push(new URL(this.src).pathname)
  })
})

test('an agreed task leaves the list at its place and waits for the next approver', async () => {
  const company = await startApp(inbox('FYDSH', '发运单'))
  await titled('发运单审批')
  await expect.element(tasks().nth(9)).toBeInTheDocument()
  const list = document.querySelector('[data-window="approve/approve-list-c"] .page')!
  const text = tasks().nth(5).element().textContent!
  const task = tasks().filter({ hasText: text })
  task.element().scrollIntoView({ block: 'center' })
  const place = list.scrollTop
  expect(place).toBeGreaterThan(0)
  await task.click()

  const sent = watch('processinfo/updateAuditType')
  await screen().getByRole('textbox').fill('  数量已核对 ')
  await button('同意').dblClick()
  await expect.element(screen().getByRole('img', { name: '同意' })).toBeVisible()
  await expect.element(screen().getByText('审批意见:数量已核对')).toBeVisible()
  await expect.element(button('同意')).not.toBeInTheDocument()
  expect(sent).toHaveLength(1)
  expect(sent[0]).toMatchObject({
    auditId: 'Y',
    auditNote: '数量已核对',
    processCode: 'FYDSH',
    empNo: '10001',
    lineNo: /\d/,
  })
  expect(sounds).toEqual(['/js/1.mp3'])

  await button('返回').click()
  await expect.element(task).not.toBeInTheDocument()
  expect(list.scrollTop).toBe(place)
  await startApp({ ...inbox('FYDSH'), as: '10002', company })
  await expect
    .element(
      tasks()
        .filter({ hasText: text.slice(-12) })
        .first(),
    )
    .toBeInTheDocument()
})

test('every pending task can be reached, and a search loads further pages', async () => {
  const company = await startApp(inbox('FYDSH'))
  expect(company.badges.get('FYDSH')!('10001')).toBe(34)
  await screen().getByPlaceholder('搜索').fill('大坪')
  await expect.element(screen().getByText('没有更多数据了')).toBeVisible()
  expect(tasks().elements()).toHaveLength(4)
  // What the cards show is found, too.
  const card = tasks().first().element().querySelector('.task-detail')!.textContent!
  await screen().getByPlaceholder('搜索').fill(`${card} `)
  expect(tasks().first().element()).toHaveTextContent(card)
  await screen().getByPlaceholder('搜索').fill('')
  expect(tasks().elements()).toHaveLength(34)
})

test('after a night, the inbox and an open task show what was decided elsewhere', async () => {
  const company = await startApp(inbox('HTSX'))
  await expect.element(tasks().nth(2)).toBeInTheDocument()
  const count = tasks().elements().length
  const decideElsewhere = () => {
    const { billNo } = waitingFor(company, '10001', 'HTSX')[0]!
    approve(company, billNo, '10001')
    return billNo
  }
  decideElsewhere()
  away(600)
  await expect.poll(() => tasks().elements().length).toBe(count - 1)

  await tasks().first().click()
  await expect.element(button('同意')).toBeVisible()
  expect(findWindow('approve-operation-c')!.params.billNo).toBe(decideElsewhere())
  away(600)
  await expect.element(screen().getByText('已审批')).toBeVisible()
  await expect.element(button('同意')).not.toBeInTheDocument()
})

test.each([
  ['a colleague has signed', true, ({ steps }: Document) => Object.assign(steps.at(-1)!, { state: 'Y', note: '已看' })],
  ['a colleague has refused', false, ({ steps }: Document) => Object.assign(steps.at(-1)!, { state: 'F' })],
  ['the document has changed', false, (document: Document) => (document.attachments = ['新报价.pdf'])],
])('after an absence in which %s, the decision is still possible: %s', async (_, possible, change) => {
  const company = await startApp(inbox('CEM_QUA1'))
  await tasks().first().click()
  await expect.element(button('同意')).toBeVisible()
  await screen().getByPlaceholder('同意').fill('先复检')
  const { billNo } = findWindow('approve-operation-c')!.params
  change(waitingFor(company, '10001', 'CEM_QUA1').find((one) => one.billNo === billNo)!)
  away(12)
  await shows(possible ? '审批意见:已看' : '内容已有变化，点击返回列表')
  if (!possible) return
  await button('同意').click()
  await shows('审批意见:先复检')
})

test('a page of the list that arrives late does not bring back a decided task', async () => {
  await startApp(inbox('FYDSH', '发运单'))
  await expect.element(tasks().nth(9)).toBeInTheDocument()
  let release = () => {}
  const late = new Promise<void>((resolve) => (release = resolve))
  net.answer = ({ url }) => (url.includes('pageNumber=2') ? late.then(() => undefined) : undefined)
  const task = tasks().filter({ hasText: tasks().nth(9).element().textContent! })
  task.element().scrollIntoView()
  await expect.poll(() => sent('getUnApprovedList')).toHaveLength(2)
  await task.click()
  await button('同意').click()
  await expect.element(screen().getByRole('img', { name: '同意' })).toBeVisible()

  release()
  await expect.poll(() => sent('getUnApprovedList').length).toBeGreaterThan(2)
  net.answer = ({ url }) => (url.includes('getUnApprovedList') ? new Promise(() => {}) : undefined)
  await button('返回').click()
  await titled('发运单审批')
  expect(task.elements()).toHaveLength(0)
})

test('a decision whose answer was lost is not offered again, nor the next one', async () => {
  const company = await startApp(inbox('CEM_QUA1', '质量会签'))
  await expect.element(tasks().first()).toBeVisible()
  const text = tasks().first().element().textContent!
  await tasks().first().click()
  await expect.element(button('选择执行部门')).toBeVisible()
  let decisions = 0
  net.answer = async (request) => {
    if (!request.url.includes('processinfo/updateAuditType')) return
    decisions++
    await company.fetch(request)
    throw new Error('no network')
  }
  await button('同意').click()
  await expect.element(button('刚才的操作可能已生效，点击返回列表')).toBeVisible()
  expect(document.querySelector('.record-head')).not.toHaveTextContent('待审批')
  await expect.element(button('选择执行部门')).not.toBeInTheDocument()
  await button('刚才的操作可能已生效，点击返回列表').click()
  await titled('质量会签审批')
  await expect.element(tasks().filter({ hasText: text })).not.toBeInTheDocument()
  expect(decisions).toBe(1)
})

test('what was typed stays after a refused and after a lost decision', async () => {
  const company = await startApp(inbox('L_DOOR_WL'))
  await tasks().first().click()
  const refusal = button('不同意')
  await screen().getByRole('textbox').fill('等三号门')
  await expect.element(screen().getByText('“不同意”不会附上审批意见')).toBeVisible()
  const sent = watch('processinfo/updateAuditType', refuse('系统忙'), 'lost')
  for (const failure of ['系统忙', '网络连接失败，请重新尝试一下']) {
    await button('同意').click()
    await toasted(failure)
    await expect.element(screen().getByRole('textbox')).toHaveValue('等三号门')
    await expect.element(refusal).toBeEnabled()
  }
  expect(sent).toHaveLength(2)

  const refused = watch('wx/wlcl/disAgreeWlclInfo')
  await refusal.click()
  await expect.element(screen().getByRole('img', { name: '不同意' })).toBeVisible()
  await expect.element(screen().getByText('审批意见:不同意')).toBeVisible()
  expect(Object.keys(refused[0]!)).toEqual(['billNo', 'lineNo'])
  expect(sounds).toEqual([])

  const { aid } = findWindow('approve-operation-c')!.params
  await button('返回').click()
  net.answer = async (request) => {
    if (!request.url.includes('getApprovedList')) return
    const { beans } = await (await company.fetch(request)).json()
    return Response.json({ returnCode: 0, beans: beans.filter(({ AID }: { AID: string }) => AID === aid) })
  }
  await screen().getByText('我已审批的').click()
  await expect.poll(() => tasks().elements().length).toBe(1)
  await expect.element(screen().getByRole('img', { name: '已同意' })).not.toBeInTheDocument()
  await tasks().click()
  await expect.element(screen().getByRole('img', { name: '已拒绝' })).toBeVisible()
})

test('a batch tells which tasks did not pass', async () => {
  await startApp(inbox('FYDSH'))
  const agreeToFirst = async (count: number) => {
    await loaded()
    await button('批量选择').click()
    const marks = screen().getByRole('checkbox').elements() as HTMLElement[]
    for (const mark of marks.slice(count)) mark.click()
    await button('同意').click()
    await agree(`您勾选了【${count}】个事项，确定审批通过吗？`)
  }
  await agreeToFirst(5)
  await expect.element(page.getByText(/\n1、采购部 .*运费.*：发运单正在修改，请稍后再审批$/)).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect.element(button('批量选择')).toBeVisible()
  expect(sounds).toEqual(['/js/1.mp3'])

  // Only the refused one is left of the five; refused again, it makes no sound.
  await expect.element(tasks().first()).toHaveTextContent('采购部')
  await agreeToFirst(1)
  await expect.element(page.getByText(/：发运单正在修改/)).toBeVisible()
  expect(sounds).toHaveLength(1)
})

test.each(['FZSQ', 'CEM_QUA', 'SBDB'])('%s needs an input and cannot be approved in a batch', async (code) => {
  const beans = ['20', '30'].map((level) => ({ AID: level, LEVEL_NO: level, EMP_NAME: '刘大伟', PROCESS_TITLE: level }))
  await startApp({ ...inbox(code), answer: () => Response.json({ returnCode: 0, beans }) })
  await expect.element(screen().getByText('刘大伟').nth(1)).toBeVisible()
  const select = button('批量选择')
  if (code !== 'SBDB') return expect(select.query()).toBeNull()
  await select.click()
  await screen().getByText('刘大伟').nth(1).click()
  // However fast the taps are, there is one question.
  for (let taps = 2; taps--;) (button('同意').element() as HTMLElement).click()
  await answer('您勾选了【1】个事项', '取消')
  await button('批量取消').click()
  // Only the task that needs an input is left.
  await screen().getByPlaceholder('搜索').fill('30')
  await select.click()
  await toasted('没有可以批量审批的事项')
  expect(button('同意').query()).toBeNull()
})

const detail = { returnCode: 0, bean: { PROCESS_TITLE: '发运' }, object: [{ name: '明细', field: 'LINES' }] }
test.each([{ bean: null }, { bean: {} }])('a task whose record is %j cannot be decided', async (odd) => {
  await startApp({ page: 'approve/approve-operation-c', answer: () => Response.json({ ...detail, ...odd }) })
  await expect.element(button('重新加载')).toBeVisible()
  expect(button('同意').query()).toBeNull()
})

test('a task of a process without a list of fields can be decided', async () => {
  const answer = () => Response.json({ ...detail, object: null })
  await startApp({ page: 'approve/approve-operation-c', answer })
  await titled('发运')
  await button('同意').click()
  await expect.element(screen().getByRole('img', { name: '同意' })).toBeVisible()
})

test('a table in a text and a long comment leave the document readable', async () => {
  const LINES = `见下表\n<table>\n${'<tr>\n<td>立柱</td>\n</tr>\n'.repeat(20)}</table>`
  const answer = () => Response.json({ ...detail, bean: { LINES } })
  await startApp({ page: 'approve/approve-operation-c', answer })
  await screen().getByRole('textbox').fill('请财务再核对一遍。'.repeat(100))
  await button('同意').click()
  await expect.element(screen().getByRole('img', { name: '同意' })).toBeVisible()
  expect(screen().getByRole('table').element().getBoundingClientRect().top).toBeLessThan(300)
  expect(screen().getByRole('main').element().clientHeight).toBeGreaterThan(600)
})

test('a batch without a network stops, and says what was not sent', async () => {
  await startApp(inbox('HTSX'))
  await expect.element(tasks().nth(2)).toBeInTheDocument()
  await button('批量选择').click()
  const sent = watch('processinfo/updateAuditType', 'lost', 'lost')
  await button('同意').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect.element(page.getByText(/^网络连接失败，以下事项结果未知.*\n.+\n.+\n\n其余 1 项没有提交/)).toBeVisible()
  expect(sent).toHaveLength(2)
  expect(sounds).toEqual([])
})

test('a batch sends no task again that may have been approved', async () => {
  const company = await startApp(inbox('HTSX'))
  await expect.element(tasks().nth(2)).toBeInTheDocument()
  const decided: unknown[] = []
  net.answer = async (request) => {
    if (request.url.includes('getUnApprovedList')) return Response.error()
    if (!request.url.includes('updateAuditType')) return
    decided.push(new URLSearchParams(await request.clone().text()).get('aid'))
    const answer = await company.fetch(request)
    return decided.length === 2 ? Response.error() : answer
  }
  const agreeToAll = async () => {
    await button('批量选择').click()
    await button('同意').click()
    await page.getByRole('button', { name: '确定' }).click()
  }
  await agreeToAll()
  await expect.element(page.getByText(/以下事项结果未知/)).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await agreeToAll()
  await agree('其余 3 项没有提交')
  expect(new Set(decided).size).toBe(3)
  expect(decided).toHaveLength(3)
})

test('a batch names a task whose answer was lost, though it has left the list', async () => {
  const company = await startApp(inbox('HTSX'))
  await expect.element(tasks().nth(2)).toBeInTheDocument()
  await button('批量选择').click()
  loseNext('updateAuditType', company)
  await button('同意').click()
  await agree('个事项')
  await shows('暂时没有审批事项。')
  await expect.element(page.getByText(/^以下事项可能已生效：\n1、.+$/)).toBeVisible()
})

test('a batch answers 返回, and its progress does not replace that', async () => {
  await startApp(inbox('HTSX'))
  await expect.element(tasks().nth(2)).toBeInTheDocument()
  const answers: (() => void)[] = []
  net.answer = ({ url }) =>
    url.includes('updateAuditType') && answers.length < 2
      ? new Promise((resolve) => answers.push(() => resolve(undefined)))
      : undefined
  await button('批量选择').click()
  await button('同意').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => answers.length).toBe(1)
  await button('返回').click()
  for (const at of [1, 2]) {
    await expect.element(page.getByText(new RegExp(`正在审批 ${at}/\\d，请稍候`))).toBeVisible()
    answers.at(-1)!()
    if (at === 1) await expect.poll(() => answers.length).toBe(2)
  }
  await expect.element(button('批量选择')).toBeVisible()
})

test('a batch does not go on in another account book', async () => {
  await startApp(inbox('HTSX'))
  await expect.element(tasks().nth(2)).toBeInTheDocument()
  let arrive = () => {}
  const arrived = new Promise<undefined>((resolve) => (arrive = () => resolve(undefined)))
  const decisions = () => net.sent.filter((one) => one.includes('updateAuditType')).length
  net.answer = ({ url }) => (url.includes('updateAuditType') ? arrived : undefined)
  await button('批量选择').click()
  await button('同意').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect.poll(decisions).toBe(1)
  openWindow('my/accountbook-switch', {}, { id: 'accountbook-switch' })
  await screen().getByRole('checkbox', { name: '液压电控' }).click()
  await button('保存').click()
  await expect.poll(() => topWindow()!.id).toBe('main')
  arrive()
  await toasted('登录状态已改变，提交可能没有完成，请核对')
  expect(decisions()).toBe(1)
})

test.each([
  {
    code: 'TENDER_PSJL',
    link: '选择中标厂家',
    missing: '请选择一个中标企业~',
    picks: ['恒力', '鲁中'],
    companyIds: 'B1001,B1003',
  },
  {
    code: 'SBDB',
    link: '选择调入阿米巴',
    missing: '请选择一个阿米巴',
    picks: ['电镀组', '机加工二班'],
    bodyNo: 'A0402',
  },
  { code: 'CEM_QUA', link: '选择执行部门', missing: '请选择一个部门', picks: ['焊接车间'], deptYczlName: '焊接车间' },
])('$code needs a choice before it can be approved', async ({ code, link, missing, picks, ...expected }) => {
  // Left over from a task that was never decided.
  store.set('selectAmb', 'A0401')
  await startApp(inbox(code))
  await tasks().first().click()
  const sent = watch('processinfo/updateAuditType')
  await button('同意').click()
  await agree(missing)
  expect(sent).toEqual([])

  await screen().getByRole('button', { name: link }).click()
  for (const pick of picks)
    await screen()
      .getByRole('cell', { name: new RegExp(pick) })
      .click()
  await button('返回').click()
  await expect.element(screen().getByText(/^已选/)).toHaveTextContent(picks.at(-1)!)
  await button('同意').click()
  await expect.element(screen().getByRole('img', { name: '同意' })).toBeVisible()
  expect(sent[0]).toMatchObject(expected)
  // The choice is still shown, but cannot be changed.
  await expect.element(screen().getByText(/^已选/)).toBeVisible()
  await expect.element(screen().getByRole('button', { name: link })).not.toBeInTheDocument()
})

test('a choice is valid only for the employee who has made it', async () => {
  const company = await startApp(inbox('TENDER_PSJL'))
  await tasks().first().click()
  const { path, params } = topWindow()!
  await button('选择中标厂家').click()
  await screen().getByRole('cell', { name: /恒力/ }).click()
  await button('返回').click()
  await expect.element(screen().getByText('已选企业')).toBeVisible()
  openWindow(path, params, { fresh: true })
  await expect.element(screen().getByText('已选企业')).toBeVisible()

  signIn(company, '10009')
  openWindow(path, params, { fresh: true })
  await button('同意').click()
  await agree('请选择一个中标企业~')
})

test('the days of a quarantine are sent in the field of the amount', async () => {
  await startApp(inbox('FZSQ'))
  await tasks().first().click()
  const sent = watch('processinfo/updateAuditType')
  await button('同意').click()
  await agree('请输入需要隔离天数！')
  await screen().getByLabelText('需要隔离天数：').fill('7')
  await button('同意').click()
  await expect.element(screen().getByRole('img', { name: '同意' })).toBeVisible()
  expect(sent).toMatchObject([{ auditNum: '7' }])
})

test('my tasks open their inbox, and are reloaded afterwards', async () => {
  await startApp({ page: 'count/backlog-list' })
  const contracts = screen().getByRole('button', { name: /^销售合同/ })
  await expect.element(contracts.nth(9)).toBeInTheDocument()
  await contracts.first().click()
  await titled('销售合同审批')
  await loaded()
  await button('批量选择').click()
  await button('同意').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect.element(button('批量选择')).toBeVisible()
  await button('返回').click()
  await expect.poll(() => contracts.elements().length).toBeLessThan(3)
})

test('the winners of a waiting document are read-only, and lead back to it', async () => {
  await startApp({ page: 'count/unapprove-list' })
  await screen().getByText('采购招标').first().click()
  await expect.element(screen().getByRole('term').first()).toHaveTextContent(/^[^：]+：$/)
  await button('查看中标厂家').click()
  await expect.element(screen().getByRole('checkbox').first()).toBeDisabled()
  await button('返回').click()
  await titled('审批详情')
  expect(findWindow('approve-done-c')).toBeUndefined()
})

test('attachments are fetched under their name encoded twice, from the data source of the book', async () => {
  const company = await startApp({ ...inbox('XSHT'), book: 'YYDK' })
  await tasks().first().click()
  await screen().getByText('技术协议 青岭矿业.pdf').click()
  const name = encodeURIComponent(encodeURIComponent('技术协议 青岭矿业.pdf'))
  await expect.poll(() => net.sent.at(-1)).toContain(`fileName=${name}&dataSource=dataSource3`)
  expect(company.actor()?.name).toBe('陈建国')
})

test('the company refuses decisions by others, and a second decision', async () => {
  const company = await startApp(inbox('BB'))
  await tasks().first().click()
  const { aid } = findWindow('approve-operation-c')!.params
  const decide = async (empNo: string) => {
    company.signIn(empNo)
    const body = new URLSearchParams({ aid, processCode: 'BB' })
    const answer = await company.fetch(
      new Request(`${location.origin}/tqeweb/processinfo/updateAuditType`, { method: 'POST', body }),
    )
    return (await answer.json()).returnMessage
  }
  expect(await decide('10002')).toBe('该事项不由您审批')
  expect(await decide('10001')).toBe('审批成功')
  expect(await decide('10001')).toBe('该事项已经审批过，请勿重复审批')
})
