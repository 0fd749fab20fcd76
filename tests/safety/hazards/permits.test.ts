import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { day } from '@/core/clock'
import { topWindow } from '@/phone/windows'
import { type Company, openCompany } from '../../../sandbox/company'
import { dangersOf } from '../../../sandbox/safety/dangers'
import { inspections } from '../../../sandbox/safety/inspections/records'
import { type Permit, permitsOf } from '../../../sandbox/safety/permits'
import { photos } from '../../../sandbox/shared/photos'
import { net, nextFiles, screen, startApp } from '../../app'
import { photo } from '../../camera'
import { tap } from '../../finger'
import { agree, button, card, lose, loseAnswer, shows, toasted } from '../../hands'
import { askSafety, changeElsewhere, choose, left, pickDay, pickField, pictures, radio, refused } from '../steps'
import { takePerson, tapIn, textField, visit } from '../steps'

const duties = '危险作业安全职责'
const tick = (name: string) => screen().getByRole('checkbox', { name }).click()
const slot = (key: string) => screen().element().querySelector<HTMLElement>(`[data-slot="${key}"]`)!
const pictureIn = (key: string) => slot(key).querySelector('img')?.src

let shots = 0
/** Takes a photo that differs from all others, and returns its text. */
async function shoot(key: string) {
  const before = pictureIn(key)
  nextFiles(await photo(`hsl(${shots++ * 23} 80% 50%)`))
  await page.elementLocator(slot(key)).getByRole('button', { name: '拍照' }).click()
  await expect.poll(() => pictureIn(key)).not.toBe(before)
  return pictureIn(key)!.split(',')[1]!
}
async function fillBasics(description: string) {
  await textField('作业高度').fill('12')
  await choose('作业类别', 'II级')
  await pickDay('开始时间')
  await pickDay('结束时间')
  await textField('工作描述').fill(description)
}
const isUpload = (request: Request) => request.url.endsWith('addhighRiskImg')
const permitAt = (company: Company, status: number) => permitsOf(company).find((one) => one.status === status)!

test('a permit is applied for with eleven photos', async () => {
  const company = await visit(undefined, '10005', 'highrisk-inter')
  await agree(duties)
  await refused('下一步', '请选择监护人')
  await radio('第三方', '监护人').click()
  await refused('下一步', '请上传身份证图片!')
  const taken: Record<string, string> = { partyTheThirdImg: await shoot('partyTheThird') }
  // A unit is chosen or typed.
  await textField('其他').fill('天工安装队')
  await expect.element(pickField('监护方')).toHaveAttribute('aria-required', 'false')
  await textField('其他').fill('')
  await choose('监护方', '宏达建筑安装公司')
  await textField('姓名').fill('高宏达')
  await radio('第三方', '施工方').click()
  await choose('施工方', '顺通起重工程队')
  await fillBasics('烟囱爬梯加固')
  await button('下一步').click()

  await tick('焊接')
  await refused('下一步', '请上传焊接、火割图片!')
  net.answer = lose('addhighRiskImg')
  taken.weldingImg = await shoot('welding')
  await expect.element(button('重新上传')).toBeVisible()
  net.answer = undefined
  await tick('用电')
  taken.electricityConsumptionImg = await shoot('electricityConsumption')
  await tick('其他')
  await button('下一步').click()
  await tick('高处坠落')
  await button('下一步').click()
  const measures = {
    rangeRadius: '可能坠落半径',
    doubleGrooFull: '安全带',
    laborProtection: '安全帽',
    shelves: '踏板',
    isGuardian: '监护人在场',
    cordon: '警戒线',
    extinguisher: '灭火器',
    workRest: '作息',
  }
  for (const [key, label] of Object.entries(measures)) {
    await tick(label)
    taken[`${key}Img`] = await shoot(key)
  }
  await refused('提交', '照片没有上传成功，请点击重新上传')
  await button('重新上传').click()
  await button('下一步').click()
  await button('下一步').click()
  await button('提交').click()
  await toasted('高危作业申请成功')
  const permit = permitsOf(company)[0]!
  const filed = { ...taken, deptId: '1040', fallingHigh: 1, trip: 2, hazardousWorkOther: '' }
  expect({ ...permit, ...permit.items }).toMatchObject(filed)
})

test('the applicant is told when approvers will read another contractor than he has chosen', async () => {
  await visit(undefined, '10005', 'highrisk-inter')
  await agree(duties)
  const told = async (is: boolean) => {
    const note = screen().getByText('审批人看到的施工方可能与实际不符')
    await (is ? expect.element(note).toBeVisible() : expect.element(note).not.toBeInTheDocument())
  }
  await radio('第三方', '施工方').click()
  await told(false)
  await radio('第三方', '监护人').click()
  await textField('其他').fill('天工安装队')
  await told(true)
  await choose('施工方', '顺通起重工程队')
  await told(true)
  await choose('监护方', '宏达建筑安装公司')
  await told(false)
  await radio('本部门', '施工方').click()
  await button('确定').click()
  await told(true)
  await radio('本部门', '监护人').click()
  await takePerson('董庆生')
  await told(false)
  await radio('第三方', '施工方').click()
  await told(true)
})

/** Lets everybody in turn decide on a permit that the company has at this status. */
function decisionsOn(company: Company, from: number, fields: Partial<Permit> = {}) {
  const jobDescription = '烟囱爬梯加固'
  const permit = Object.assign(permitAt(company, from), { jobDescription }, fields)
  async function decide(as: string, status: number, act: () => Promise<unknown>, opens = '审批', sends = '同意') {
    expect(permit.status).toBe(status)
    await visit(company, as, 'highrisk-trouble-list')
    await tapIn(jobDescription, opens)
    if ([1, 2, 3, 5, 6, 10].includes(status)) await agree(duties)
    await act()
    await button(sends).click()
    await expect.poll(() => permit.status).not.toBe(status)
    if (permit.confirmingPerson === as)
      await expect.element(card(jobDescription)).toHaveTextContent('待安环部关闭许可证')
    else await left('高危作业列表', jobDescription)
  }
  return { permit, decide }
}

test('a permit is approved by everybody concerned before the work begins', async () => {
  const company = await openCompany()
  const { permit, decide } = decisionsOn(company, 1, {
    partyTheThird: 1,
    partyTheThirdDeptName: '顺通起重工程队',
    partyTheThirdImg: photos.oil,
    items: { ...permitAt(company, 1).items, hazardousWorkOther: '' },
  })
  await decide('10014', 1, async () => {
    for (const section of ['基本信息', '危险工作类型', '安全准备及防护措施确认']) await button(section).click()
    await shows('第三方 顺通起重工程队')
    const stored = [photos.oil, photos.cabinet, photos.clean, photos.passage]
    expect(pictures().map(({ src }) => src.split(',')[1])).toEqual(stored)
    await expect.element(screen().getByRole('checkbox', { name: '其他', exact: true })).toBeChecked()
    await textField('监护人意见').fill('措施已到位')
  })
  await decide('10007', 2, async () => {
    await shows('意见：措施已到位')
    await expect.element(pickField('安全员')).toHaveValue('(安全环保部)孙立新')
  })
  await decide('10006', 3, async () => {
    await button('基本信息').click()
    await shows('第三方 顺通起重工程队')
    await expect.element(screen().getByText('施工部门')).not.toBeInTheDocument()
    await expect.element(screen().getByRole('radio', { name: '无' })).not.toBeChecked()
    await radio('有', '其他受影响方').click()
    await shows('施工部门')
    await choose('部门', '仓储部')
    await button('确定').click()
    await expect.element(pickField('影响单位')).toHaveValue('仓储部 赵雪梅')
  })
  await decide('10004', 4, () => refused('作废', '请输入作废原因!'))
  await decide('10007', 5, () => textField('部门负责人意见').fill('同意'))
  await decide('10015', 6, () => expect.element(pickField('指定负责人')).toHaveValue('王志强'))
  await decide('10003', 10, () => textField('安环部意见').fill('准予作业'))
  expect(inspections(company).tasks.some((task) => task.permit === permit)).toBe(true)
})

test('the end of the work is put off once, then the permit is closed', async () => {
  const company = await openCompany()
  const { permit, decide } = decisionsOn(company, 7, { constructionEndTime: day() })
  await decide('10005', 7, () => pickDay('申请延期'), '申请', '申请结束')
  await decide('10015', 8, () => shows(`意见：延期至${day()}`), '审核')
  expect(permit.constructionEndTime).toMatch(/^[\d-]{10} \d\d:00:00$/)
  const clear = () => pickDay('申请延期').then(() => button('清除申请延期').click())
  await decide('10005', 7, clear, '申请', '申请结束')
  await decide('10015', 8, () => shows('操作：申请结束'), '审核')
  await decide('10015', 11, () => shows('意见：同意'), '审批', '关闭许可证')
  expect(permit).toMatchObject({ status: 9, confirmingPerson: '' })
})

test('提交 waits for the upload of the newest photo, which can be stopped', async () => {
  const lost = (request: Request) =>
    request.url.includes('applicationFor') ? Promise.reject(new TypeError()) : undefined
  const company = await startApp({ page: 'service/ehs/highrisk-inter', as: '10005', answer: lost })
  await agree(duties)
  const held: (() => void)[] = []
  net.answer = (request) => (isUpload(request) ? new Promise((go) => held.push(() => go(undefined))) : undefined)
  await pickField('申请人').click()
  await expect.element(pickField('申请人')).toHaveValue('刘大伟')
  await radio('本部门', '监护人').click()
  await choose('部门', '安全环保部')
  await refused('查询', '不能选择安环部!')
  await takePerson('董庆生')
  await radio('第三方', '施工方').click()
  await shows('请在工作描述中写明施工单位')
  await radio('本部门', '施工方').click()
  await choose('工区', '镗铣工区')
  await button('确定').click()
  await fillBasics('  ')
  await refused('下一步', '请输入工作描述!')
  await textField('工作描述').fill('换灯')
  await button('下一步').click()
  await tick('焊接')
  await shoot('welding')
  const weldingImg = await shoot('welding')
  await button('下一步').click()
  await button('下一步').click()
  await button('提交').click()
  await expect.element(page.getByText('正在上传照片')).toBeVisible()
  await page.getByText('停止上传').click()
  await toasted('照片没有上传成功，请点击重新上传')
  await button('重新上传').click()
  await button('下一步').click()
  await button('下一步').click()
  await button('提交').click()
  await expect.element(page.getByText('正在上传照片')).toBeVisible()
  for (const answer of held.toReversed()) answer()
  await toasted('高危作业申请成功')
  expect(permitsOf(company)[0]).toMatchObject({
    items: { weldingImg },
    confirmingPerson: '10016',
    deptId: '104002',
  })
})

test('a double tap on 下一步 skips no step', async () => {
  await visit(undefined, '10005', 'index')
  await button('下一步').click()
  await tick('用电')
  await expect.element(screen().getByRole('group', { name: '现场照片' })).toBeVisible()
  const { x, y } = button('下一步').element().getBoundingClientRect()
  await tap(x + 20, y + 20)
  await tap(x + 20, y + 20, 200)
  await expect.element(screen().getByRole('checkbox', { name: '坍塌' })).toBeVisible()
})

test('the manager voids a permit with a photo; nobody else may', async () => {
  const company = await visit(undefined, '10003', 'highRisk-verify')
  const permit = permitAt(company, 2)
  await tapIn(permit.highRiskCode, '查看')
  await button('作废许可证').click()
  await page.getByPlaceholder('例:特殊情况需要调整').fill('大风停工')
  nextFiles(await photo())
  const confirm = () => page.getByRole('dialog').getByRole('button', { name: '作废' }).click()
  net.answer = loseAnswer(company, 'toVoid')
  await confirm()
  net.answer = undefined
  await shows('意见：大风停工')
  expect(permit.status).toBe(9)

  const other = permitAt(company, 3)
  await visit(company, '10006', 'highrisk-detail', { Id: other.id })
  await shows('操作：待安全员审批')
  await expect.poll(() => net.open).toBe(0)
  await expect.element(button('作废许可证')).not.toBeInTheDocument()
  expect(await askSafety(company, '10006', 'highRiskRecord/toVoid', { id: other.id })).toMatchObject({ code: 1 })
})

test('a decision at the wrong status is refused, and a form that has failed can be reloaded', async () => {
  const company = await openCompany()
  const permit = permitAt(company, 4)
  const answer = (request: Request) => (request.method === 'POST' ? Promise.reject(new TypeError()) : undefined)
  await startApp({ page: 'service/ehs/highrisk-Transfer', as: '10004', params: { Id: permit.id }, company, answer })
  await shows('内容没有加载成功')
  await expect.element(button('同意')).toBeDisabled()
  net.answer = undefined
  await button('重新加载').click()
  await button('基本信息').click()
  await shows('本部门 马建军')

  permit.status = 5
  await refused('同意', '许可证状态已变化，不能进行此操作')
  expect(topWindow()!.path).toContain('highrisk-Transfer')
})

test('what was entered for one step does not go out with the next', async () => {
  const company = await openCompany()
  const permit = permitAt(company, 2)
  const danger = dangersOf(company).find(({ status }) => status === 6)!
  await visit(company, '10007', 'highrisk-Transfer', { Id: permit.id })
  await agree(duties)
  await shows(`${permit.highRiskCode} ${permit.jobDescription}`)
  await textField('部门意见').fill('同意补焊')
  permit.status = 5
  await changeElsewhere()
  await expect.element(textField('部门意见')).not.toBeInTheDocument()
  await shows('内容已有变化')

  await visit(company, '10006', 'dangrectinfor', { Id: danger.id })
  await pickField('整改责任人').click()
  await takePerson('周海燕')
  danger.status = 8
  await changeElsewhere()
  await expect.element(pickField('整改责任人')).toHaveValue('')
})

test('the earlier wizard and approval page work on the same permits', async () => {
  const company = await visit(undefined, '10005', 'index')
  await radio('第三方', '监护人').click()
  await expect.element(pickField('监护人')).toHaveValue('高宏达')
  await radio('第三方', '施工方').click()
  for (let step = 0; step < 3; step++) await button('下一步').click()
  await tick('同跨断电')
  await tick('警戒线')
  await refused('提交', '请输入工作描述!')
  await textField('工作描述').fill('清理天沟')
  for (let step = 0; step < 3; step++) await button('下一步').click()
  await refused('提交', '请上传相关图片!')
  const cordonImg = await shoot('cordon')
  await button('提交').click()
  await toasted('高危作业申请成功')
  expect(net.sent.join()).not.toContain('addhighRiskImg')
  const permit = permitsOf(company)[0]!
  expect(permit).toMatchObject({ deptId: '10400101', partyTheThirdUserName: '高宏达' })
  expect(permit.items).toMatchObject({ cordonImg, powerFailure: 1 })

  await askSafety(company, '10014', 'highRiskRecord/updateHighRisk', { id: permit.id, status: '1' })
  await visit(company, '10007', 'highrisk-Transfer-old', { Id: permit.id })
  await refused('同意', '请填写申请部门意见!')
  await textField('部门意见').fill('注意防滑')
  await button('同意').click()
  await expect.poll(() => permit.status).toBe(3)
  await visit(company, '10006', 'highrisk-Transfer-old', { Id: permit.id })
  await shows('注意防滑')
  await tick('受影响方')
  await choose('影响单位', '仓储部')
  await button('同意').click()
  await expect.poll(() => permit.status).toBe(4)
})

test('earlier high-risk work is applied for, approved outside and checked', async () => {
  const company = await visit(undefined, '10005', 'highRisk-list')
  await button('申请').click()
  await expect.element(pickField('作业类型')).toHaveValue('高处作业')
  await textField('作业位置').fill('三号水塔')
  await button('提交').click()
  await expect.element(card('三号水塔')).toHaveTextContent('待审核')
  const body = new URLSearchParams({ status: '2' })
  await company.fetch(new Request('http://x/sandbox/high-risk/713', { method: 'POST', body }))
  await screen().getByRole('tab', { name: '高处作业' }).click()
  await tapIn('三号水塔', '检查')
  await radio('异常', '下方已设警戒区').click()
  await radio('异常', '安全带高挂低用').click()
  await textField('隐患描述').fill('未挂安全带')
  let sent = {}
  net.answer = async (request) => {
    if (request.method === 'POST') sent = Object.fromEntries(await request.formData())
    return undefined
  }
  await button('提交').click()
  await expect.element(card('三号水塔')).toHaveTextContent('已检查')
  expect(sent).toMatchObject({ result: '2', errorId: '713-1,713-3', hiddenDangerContent: '未挂安全带' })
})
