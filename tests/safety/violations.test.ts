import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { storedPhotos } from '@/phone/camera/pictures'
import { openWindow } from '@/phone/windows'
import type { Company } from '../../sandbox/company'
import { net, nextFiles, screen, startApp } from '../app'
import { photo } from '../camera'
import { placeOf, tap } from '../finger'
import {
  agree,
  answer,
  away,
  button,
  card,
  field,
  leave,
  loseAnswer,
  refuse,
  sent,
  shows,
  tab,
  toasted,
} from '../hands'
import { addPhotos, choose, left, pickField, pictures, tapIn } from './steps'

/** The photos on the page, each as a short fingerprint. */
const prints = () => pictures().map(({ src }) => print(src))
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

test('an exposure with photos becomes a problem', async () => {
  const company = await startApp({ page: 'service/aqhb/bgt', as: '10005' })
  await expect.element(pickField('厂区')).toHaveValue('液压支架厂区')
  await button('提交').click()
  await agree('资产编号不能为空')
  await field('资产编号').fill('ZJ-9001')
  await button('提交').click()
  await agree('问题描述不能为空')
  await field('问题描述').fill('吊具钢丝绳断丝')
  await button('提交').click()
  await agree('请上传照片')
  await addPhotos('red', 'blue')
  const exposed = prints()
  await button('提交').click()
  await toasted('曝光成功')

  await startApp({ page: 'service/aqhb/bgtlist', as: '10006', company })
  await card('ZJ-9001').getByText('液压支架厂区').click()
  await shows('吊具钢丝绳断丝')
  expect(prints()).toEqual(exposed)
  await button('返回').click()
  await tapIn('ZJ-9001', '转为问题')
  await expect.element(card('ZJ-9001')).not.toBeInTheDocument()
})

test('a problem is punished', async () => {
  await startApp({ page: 'service/aqhb/illegal_record', as: '10006' })
  await tapIn('ZJ-0407', '处理')
  await button('问题处理').click()
  await agree('未选择问题相关人员')
  await choose('问题相关人员', '刘大伟')
  await choose('问题级别', '较大')
  await choose('处罚标准', '罚款300元')
  await button('问题处理').click()
  await expect.element(card('DK-0091')).toBeVisible()
  await expect.element(card('ZJ-0407')).not.toBeInTheDocument()
})

test('a punishment is appealed; from that list nobody decides on the appeal', async () => {
  await startApp({ page: 'service/aqhb/illegal_change_list', as: '10007' })
  await tapIn('ZJ-0395', '申诉')
  await shows('罚款100元')
  await field('申诉理由').fill('  ')
  await button('提交').click()
  await toasted('申诉理由不能为空')
  await field('申诉理由').fill('油泵当天已更换')
  await addPhotos('green')
  await button('提交').click()
  await expect.element(card('ZJ-0395')).not.toBeInTheDocument()
  await tab('申诉中')
  await card('ZJ-0395').click()
  await shows('油泵当天已更换')
  await expect.element(button('维持原判')).not.toBeInTheDocument()
})

test('an appeal leads to another punishment', async () => {
  await startApp({ page: 'service/aqhb/illegal_appeal_list', as: '10006' })
  await card('ZJ-0412').click()
  await shows('恢复后即清理')
  expect(pictures()).toHaveLength(2)
  await button('修改处罚').click()
  await choose('修改问题级别', '一般')
  await button('修改处罚').click()
  await agree('未选择处罚标准')
  await choose('修改处罚标准', '通报批评')
  await button('修改处罚').click()
  await left('问题申诉列表', 'ZJ-0412')
  await tab('已处理申诉')
  await card('ZJ-0412').click()
  await shows('通报批评')
  await shows('申诉处理结果')
})

test('a punished problem is rectified, with a photo of the result', async () => {
  await startApp({ page: 'service/aqhb/illegal_change_list', as: '10007' })
  await tapIn('DK-0058', '整改')
  await field('整改描述').fill('已挂警示牌')
  await button('已整改').click()
  await toasted('请上传整改效果图')
  await addPhotos('green')
  await button('已整改').click()
  await expect.element(card('DK-0058')).not.toBeInTheDocument()
  await tab('已整改')
  await card('DK-0058').click()
  await shows('已挂警示牌')
})

test('a manager whose colleague has appealed meanwhile reads why he can no longer answer', async () => {
  let bean: object = { state: 3, punishName: '罚款100元' }
  await startApp({
    page: 'service/aqhb/illegal_change',
    as: '10007',
    params: { infoid: '1009' },
    answer: ({ url }) => (url.includes('getIllegalMsgById') ? Response.json({ returnCode: 0, bean }) : undefined),
  })
  await expect.element(button('已整改')).toBeVisible()
  bean = { state: 5, appealReason: '现场正在施工' }
  away(11)
  await shows('现场正在施工')
  await expect.element(button('已整改')).not.toBeInTheDocument()
})

test('five photos go through on a connection that fails the first time', async () => {
  const company = await startApp({ page: 'service/aqhb/illegal_input', as: '10006' })
  await field('资产编号').fill('DK-9002')
  await field('问题描述').fill('配电箱进水')
  await addPhotos('red', 'lime', 'blue')
  await addPhotos('cyan', 'pink')
  await openGallery()
  await toasted('最多上传5张照片')
  const shown = prints()

  net.answer = (request) => (request.url.includes('wzinsert') ? Response.error() : undefined)
  await button('提交不处理').click()
  await toasted('网络连接失败，请重新尝试一下')
  expect(prints()).toEqual(shown)
  net.answer = undefined
  await button('提交不处理').click()
  await agree('可能已经成功')
  await toasted('录入成功')

  const { object } = await aqhb(company, 'getIllegalMsgByState', { state: '2' })
  const { bean } = await aqhb(company, 'getIllegalMsgById', { id: String(object[0].id) })
  expect(storedPhotos(bean.temppic).map(print)).toEqual(shown)
})

test('a problem whose answer was lost is recorded a second time only when the officer says so', async () => {
  const company = await startApp({ page: 'service/aqhb/illegal_input', as: '10006' })
  const recorded = async () => (await aqhb(company, 'getIllegalMsgByState', { state: '3' })).object.length
  const before = await recorded()
  await field('资产编号').fill('DK-9003')
  await field('问题描述').fill('未戴安全帽')
  await addPhotos('red')
  await choose('问题相关人员', '刘大伟')
  await choose('问题级别', '较大')
  await choose('处罚标准', '罚款300元')
  net.answer = loseAnswer(company, 'wzinsert')
  await button('问题处理').click()
  await toasted('网络连接失败，请重新尝试一下')
  net.answer = undefined
  await button('问题处理').click()
  await refuse('可能已经成功')
  expect(await recorded()).toBe(before + 1)
  await expect.element(field('问题描述')).toHaveValue('未戴安全帽')

  // Typed anew in other words; a problem elsewhere is another one.
  await leave('离开后需要重新添加照片')
  openWindow('service/aqhb/illegal_input')
  await field('资产编号').fill('DK-9003')
  await field('问题描述').fill('没有戴安全帽')
  await addPhotos('red')
  await button('提交不处理').click()
  await refuse('可能已经成功')
  await field('资产编号').fill('DK-9004')
  await button('提交不处理').click()
  await expect.poll(() => sent('aqhb/wzinsert')).toHaveLength(2)
})

test('an exposure that is decided leaves the board at once, also on a slow network', async () => {
  await startApp({ page: 'service/aqhb/bgtlist', as: '10006' })
  const decide = card('GB-1108').getByRole('button', { name: '取消曝光' })
  await expect.element(decide).toBeVisible()
  net.answer = (request) => (request.url.includes('getIllegalMsgByState') ? new Promise(() => {}) : undefined)
  await decide.click()
  await answer('GB-1108', '否')
  await decide.click()
  await answer('GB-1108', '是')
  await expect.element(card('GB-1108')).not.toBeInTheDocument()
  await expect.element(card('ZJ-0421')).toBeVisible()
})

test('a finger on its way to an exposure does not decide on the one that has moved there', async () => {
  await startApp({ page: 'service/aqhb/bgtlist', as: '10006' })
  const convert = (text: string) => card(text).getByRole('button', { name: '转为问题' })
  const centre = ({ x, y, width, height }: DOMRect) => [x + width / 2, y + height / 2] as const
  const [first, second] = [await placeOf(convert('GB-1108')), await placeOf(convert('ZJ-0421'))]
  await tap(...centre(first))
  await expect.element(card('GB-1108')).not.toBeInTheDocument()
  await tap(...centre(second), 450)
  await toasted('内容刚刚显示')
  await tap(...centre(await placeOf(convert('ZJ-0421'))), 800)
  await expect.element(card('ZJ-0421')).not.toBeInTheDocument()
  expect(sent('aqhb/updateIllegalInfo')).toHaveLength(2)
})

test('a photo is removed only when the user says so, and not sent', async () => {
  await startApp({ page: 'service/aqhb/bgt', as: '10005' })
  await addPhotos('red', 'blue')
  const [, kept] = prints()
  await button('删除照片1').click()
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  expect(pictures()).toHaveLength(2)
  await button('删除照片1').click()
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await expect.poll(prints).toEqual([kept])
})

test('photos stay in their order, also if a later one is read faster', async () => {
  await startApp({ page: 'service/aqhb/bgt', as: '10005' })
  nextFiles(await photo('red', 4000, 3000), await photo('lime', 4000, 3000))
  nextFiles(await photo('blue', 480, 480))
  await openGallery()
  await openGallery()
  await expect.poll(() => pictures().length).toBe(3)
  const last = screen().getByRole('img').last().element() as HTMLImageElement
  expect(last.naturalHeight).toBe(480)
})

test('the person concerned is cleared when the factory changes', async () => {
  await startApp({ page: 'service/aqhb/illegal_input', as: '10006' })
  const person = screen().getByRole('combobox', { name: '问题相关人员' })
  await expect.element(field('厂区')).toHaveValue('液压支架厂区')
  await choose('问题相关人员', '刘大伟')
  await choose('厂区', '刮板机厂区')
  await expect.element(person).toHaveValue('')
  net.answer = (request) => (request.url.includes('getPersonByFactory') ? Response.error() : undefined)
  await choose('厂区', '电控厂区')
  await agree('查询人员失败!')
  net.answer = undefined
  await screen().getByPlaceholder('加载失败，点击重试').click()
  await choose('问题相关人员', '李慧敏')
  await choose('厂区', '北区备件库')
  await agree('当前默认厂区未关联员工，请切换厂区')
  await expect.element(person).toHaveValue('')
  await button('问题处理').click()
  await agree('未选择问题相关人员')

  await choose('问题级别', '一般')
  await choose('问题级别', '请选择')
  await expect.element(field('问题级别')).toHaveValue('')
})

test('a record that has failed can be reloaded, and not decided before', async () => {
  await startApp({ page: 'service/aqhb/illegal_appeal_detail', as: '10006' })
  await agree('查询问题详细信息失败!')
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
