import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { storedPhotos } from '@/phone/camera/pictures'
import type { Company } from '../../sandbox/company'
import { net, nextFiles, screen, startApp } from '../app'
import { photo } from '../camera'
import { agree, loseAnswer, refuse } from '../hands'

const button = (name: string) => screen().getByRole('button', { name })
const dialog = () => page.getByRole('dialog')
/** The photos on the page, each as a short fingerprint. */
const pictures = () => (screen().getByRole('img').elements() as HTMLImageElement[]).map(({ src }) => print(src))
const print = (src: string) => [...src].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) | 0, 0)
async function aqhb(company: Company, action: string, fields: Record<string, string>) {
  const body = new URLSearchParams(fields)
  const answer = await company.fetch(new Request(`http://x/tqeweb/aqhb/${action}`, { method: 'POST', body }))
  return answer.json()
}

async function openGallery() {
  await button('添加照片').click()
  await page.getByText('从相册选择').click()
}
async function addPhotos(...files: File[]) {
  const before = pictures().length
  nextFiles(...files)
  await openGallery()
  await expect.poll(() => pictures().length).toBe(before + files.length)
}
async function choose(label: string, choice: string) {
  await screen().getByLabelText(label).click()
  await page.getByRole('option', { name: choice }).click()
}
async function told(text: string) {
  await expect.element(dialog().getByText(text)).toBeVisible()
  await dialog().getByRole('button', { name: '确定' }).click()
}
const card = (text: string) => screen().getByRole('article').filter({ hasText: text })

test('a violation goes through all hands, photos included', async () => {
  const company = await startApp({ page: 'service/aqhb/bgt', as: '10005' })
  await expect.element(screen().getByLabelText('厂区')).toHaveValue('液压支架厂区')
  await button('提交').click()
  await told('资产编号不能为空')
  await screen().getByLabelText('资产编号').fill('ZJ-9001')
  await button('提交').click()
  await told('问题描述不能为空')
  await screen().getByLabelText('问题描述').fill('吊具钢丝绳断丝')
  await button('提交').click()
  await told('请上传照片')
  await addPhotos(await photo('red'), await photo('blue'))
  const exposed = pictures()
  await button('提交').click()
  await expect.element(page.getByText('曝光成功')).toBeVisible()

  await startApp({ page: 'service/aqhb/bgtlist', as: '10006', company })
  await card('ZJ-9001').getByText('液压支架厂区').click()
  await expect.element(screen().getByText('吊具钢丝绳断丝')).toBeVisible()
  expect(pictures()).toEqual(exposed)
  await button('返回').click()
  await card('ZJ-9001').getByRole('button', { name: '转为问题' }).click()
  await expect.element(card('ZJ-9001')).not.toBeInTheDocument()

  await startApp({ page: 'service/aqhb/illegal_record', as: '10006', company })
  await card('ZJ-9001').getByRole('button', { name: '处理' }).click()
  await button('问题处理').click()
  await told('未选择问题相关人员')
  await choose('问题相关人员', '刘大伟')
  await choose('问题级别', '较大')
  await choose('处罚标准', '罚款300元')
  await button('问题处理').click()
  await expect.element(card('DK-0091')).toBeVisible()
  await expect.element(card('ZJ-9001')).not.toBeInTheDocument()

  await startApp({ page: 'service/aqhb/illegal_change_list', as: '10007', company })
  await card('ZJ-9001').getByRole('button', { name: '申诉' }).click()
  await expect.element(screen().getByText('罚款300元')).toBeVisible()
  await screen().getByLabelText('申诉理由').fill('  ')
  await button('提交').click()
  await expect.element(page.getByText('申诉理由不能为空')).toBeVisible()
  await screen().getByLabelText('申诉理由').fill('钢丝绳当天已更换')
  await addPhotos(await photo('green'))
  await button('提交').click()
  await expect.element(card('ZJ-9001')).not.toBeInTheDocument()
  await screen().getByRole('tab', { name: '申诉中' }).click()
  await card('ZJ-9001').click()
  // Read from here, the same appeal cannot be decided.
  await expect.element(screen().getByText('钢丝绳当天已更换')).toBeVisible()
  await expect.element(button('维持原判')).not.toBeInTheDocument()

  await startApp({ page: 'service/aqhb/illegal_appeal_list', as: '10006', company })
  await card('ZJ-9001').click()
  await expect.element(screen().getByText('钢丝绳当天已更换')).toBeVisible()
  expect(pictures()).toHaveLength(3)
  await button('修改处罚').click()
  await choose('修改问题级别', '一般')
  await button('修改处罚').click()
  await told('未选择处罚标准')
  await choose('修改处罚标准', '通报批评')
  await button('修改处罚').click()
  await expect.element(screen().getByRole('heading')).toHaveTextContent('问题申诉列表')
  await expect.element(card('ZJ-9001')).not.toBeInTheDocument()
  await screen().getByRole('tab', { name: '已处理申诉' }).click()
  await card('ZJ-9001').click()
  await expect.element(screen().getByText('通报批评')).toBeVisible()
  await expect.element(screen().getByText('申诉处理结果')).toBeVisible()
})

test('a punished problem is rectified, with a photo of the result', async () => {
  await startApp({ page: 'service/aqhb/illegal_change_list', as: '10007' })
  await card('DK-0058').getByRole('button', { name: '整改' }).click()
  await screen().getByLabelText('整改描述').fill('已挂警示牌')
  await button('已整改').click()
  await expect.element(page.getByText('请上传整改效果图')).toBeVisible()
  await addPhotos(await photo('green'))
  await button('已整改').click()
  await expect.element(card('DK-0058')).not.toBeInTheDocument()
  await screen().getByRole('tab', { name: '已整改' }).click()
  await card('DK-0058').click()
  await expect.element(screen().getByText('已挂警示牌')).toBeVisible()
})

test('five photos go through on a connection that fails the first time', async () => {
  const company = await startApp({ page: 'service/aqhb/illegal_input', as: '10006' })
  await screen().getByLabelText('资产编号').fill('DK-9002')
  await screen().getByLabelText('问题描述').fill('配电箱进水')
  await addPhotos(await photo('red'), await photo('lime'), await photo('blue'))
  await addPhotos(await photo('cyan'), await photo('pink'))
  await openGallery()
  await expect.element(page.getByText('最多上传5张照片')).toBeVisible()
  const shown = pictures()

  net.answer = (request) => (request.url.includes('wzinsert') ? Response.error() : undefined)
  await button('提交不处理').click()
  await expect.element(page.getByText('网络连接失败，请重新尝试一下')).toBeVisible()
  expect(pictures()).toEqual(shown)
  net.answer = undefined
  await button('提交不处理').click()
  await agree('可能已经成功')
  await expect.element(page.getByText('录入成功')).toBeVisible()

  const { object } = await aqhb(company, 'getIllegalMsgByState', { state: '2' })
  const { bean } = await aqhb(company, 'getIllegalMsgById', { id: String(object[0].id) })
  expect(storedPhotos(bean.temppic).map(print)).toEqual(shown)
})

test('a problem whose answer was lost is recorded a second time only when the officer says so', async () => {
  const company = await startApp({ page: 'service/aqhb/illegal_input', as: '10006' })
  const recorded = async () => (await aqhb(company, 'getIllegalMsgByState', { state: '3' })).object.length
  const before = await recorded()
  await screen().getByLabelText('资产编号').fill('DK-9003')
  await screen().getByLabelText('问题描述').fill('未戴安全帽')
  await addPhotos(await photo('red'))
  await choose('问题相关人员', '刘大伟')
  await choose('问题级别', '较大')
  await choose('处罚标准', '罚款300元')
  net.answer = loseAnswer(company, 'wzinsert')
  await button('问题处理').click()
  await expect.element(page.getByText('网络连接失败，请重新尝试一下')).toBeVisible()
  net.answer = undefined
  await button('问题处理').click()
  await refuse('可能已经成功')
  expect(await recorded()).toBe(before + 1)
  await expect.element(screen().getByLabelText('问题描述')).toHaveValue('未戴安全帽')
})

test('an exposure that is decided leaves the board at once, however slow the line', async () => {
  await startApp({ page: 'service/aqhb/bgtlist', as: '10006' })
  const decide = card('GB-1108').getByRole('button', { name: '取消曝光' })
  await expect.element(decide).toBeVisible()
  net.answer = (request) => (request.url.includes('getIllegalMsgByState') ? new Promise(() => {}) : undefined)
  await decide.click()
  await expect.element(card('GB-1108')).not.toBeInTheDocument()
  await expect.element(card('ZJ-0421')).toBeVisible()
})

test('a photo is removed only when the user says so, and not sent', async () => {
  await startApp({ page: 'service/aqhb/bgt', as: '10005' })
  await addPhotos(await photo('red'), await photo('blue'))
  const [, kept] = pictures()
  await button('删除照片1').click()
  await dialog().getByRole('button', { name: '取消' }).click()
  expect(pictures()).toHaveLength(2)
  await button('删除照片1').click()
  await dialog().getByRole('button', { name: '删除' }).click()
  await expect.poll(() => pictures()).toEqual([kept])
})

test('a photo added while a larger one is still being read stands behind it', async () => {
  await startApp({ page: 'service/aqhb/bgt', as: '10005' })
  nextFiles(await photo('red', 4000, 3000), await photo('lime', 4000, 3000))
  nextFiles(await photo('blue', 480, 480))
  await openGallery()
  await openGallery()
  await expect.poll(() => pictures().length).toBe(3)
  const last = screen().getByRole('img').last().element() as HTMLImageElement
  expect(last.naturalHeight).toBe(480)
})

test('the person concerned is chosen anew with every factory', async () => {
  await startApp({ page: 'service/aqhb/illegal_input', as: '10006' })
  const person = screen().getByRole('combobox', { name: '问题相关人员' })
  await expect.element(screen().getByLabelText('厂区')).toHaveValue('液压支架厂区')
  await choose('问题相关人员', '刘大伟')
  await choose('厂区', '刮板机厂区')
  await expect.element(person).toHaveValue('')
  net.answer = (request) => (request.url.includes('getPersonByFactory') ? Response.error() : undefined)
  await choose('厂区', '电控厂区')
  await told('查询人员失败!')
  net.answer = undefined
  await screen().getByPlaceholder('加载失败，点击重试').click()
  await choose('问题相关人员', '李慧敏')
  await choose('厂区', '北区备件库')
  await told('当前默认厂区未关联员工，请切换厂区')
  await expect.element(person).toHaveValue('')
  await button('问题处理').click()
  await told('未选择问题相关人员')

  await choose('问题级别', '一般')
  await choose('问题级别', '请选择')
  await expect.element(screen().getByLabelText('问题级别')).toHaveValue('')
})

test('a record that did not come can be loaded again, and not decided before', async () => {
  await startApp({ page: 'service/aqhb/illegal_appeal_detail', as: '10006' })
  await told('查询问题详细信息失败!')
  await expect.element(button('重新加载')).toBeVisible()
  await expect.element(button('维持原判')).not.toBeInTheDocument()
})

test.for([
  ['a worker cancels an exposure', '10005', 'updateIllegalInfo', { id: '1025', state: '1' }],
  ['an exposure in the name of another', '10005', 'bginsert', { exposurePersonId: '10006' }],
  ['the officer rectifies', '10006', 'zginsert', { id: '1009', factoryManagerId: '10006' }],
  ['an exposure is punished at once', '10006', 'updateIllegalInfo', { id: '1025', state: '3' }],
  ['a rectified problem is appealed', '10007', 'ssinsert', { id: '1006', factoryManagerId: '10007', temppic: '/9j/' }],
] as const)('the company refuses: %s', async ([, as, action, fields]) => {
  const company = await startApp({ as })
  expect(await aqhb(company, action, fields)).toMatchObject({ returnCode: 1 })
})
