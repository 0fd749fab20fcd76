import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { store } from '@/phone/store'
import { fire, openWindow } from '@/phone/windows'
import { openCompany } from '../../sandbox/company'
import { customerProfiles, type LevelName } from '../../sandbox/customers/profiles/records'
import { net, screen } from '../app'
import {
  agree,
  ask,
  button,
  field,
  lose,
  loseAnswer,
  openPage,
  refuse,
  row,
  sent,
  sheet,
  shows,
  take,
  tick,
  titled,
  toasted,
} from '../hands'
import { follow, pickToday, unfold } from './hands'

const year = String(new Date().getFullYear())
const cell = (name: string) => screen().getByRole('cell', { name, exact: true })

const group = '金沙梁煤电集团'
/** Opens a page with a new coal group in the file, and a record on each of the `levels` below it. */
async function openFile(path: string, as: string, levels: LevelName[]) {
  const company = await openCompany()
  const { add } = customerProfiles(company)
  const fields = {
    customers: { customerName: group, customerNo: 'G1006' },
    years: { year, cl: 1800 },
    mines: { coalName: '榆林东煤矿', customerNo: 'C2010', fwnx: 46 },
    faces: { workFaceName: '3105面' },
    devices: { sbmc: '掩护式支架', ljgml: 920 },
  }
  const customer = add('customers', '10001', fields.customers)
  let above = customer
  for (const level of levels) {
    const record = add(level, '10001', fields[level], level === 'years' ? customer : above)
    if (level !== 'years') above = record
  }
  return openPage({ page: path, as, company })
}

test('a coal group is entered with its production, once for each year', async () => {
  await openPage({ page: 'service/customer-file-entry' })
  await button('添加').click()
  await button('提交').click()
  await toasted('请选择集团名称')
  await pickToday(field('成立时间：'))
  await field('客户名称：').click()
  await take('选择客户', group)
  await expect.element(field('成立时间：')).toHaveValue('')
  await field('单位所在地：').fill('神木市 A&B 路')
  await button('提交').click()
  await expect.element(row(group)).toHaveTextContent('神木市 A&B 路')
  expect(sent('insertCustomerRecord')).toMatchObject([{ customerNo: 'G1006', province: '陕西省', empNo: '10001' }])
  await tick(group)
  await button('编辑').click()
  await expect.element(field('单位所在地：')).toHaveValue('神木市 A&B 路')
  await field('单位所在地：').fill('榆林市')
  await button('提交').click()
  await expect.element(row(group)).toHaveTextContent('榆林市')

  await follow(group, '生产情况')
  await button('添加').click()
  await pickToday(field('年份：'))
  await field('产量：').fill('1800')
  await field('利润：').fill('－５０')
  await button('提交').click()
  await expect.element(row(year)).toHaveTextContent('1800')
  expect(sent('insertCustomerRecordOutput')).toMatchObject([{ lr: '-50' }])
  await button('添加').click()
  await expect.element(field('产量：')).toHaveValue('')
  await pickToday(field('年份：'))
  await button('提交').click()
  await toasted('该年份的生产情况已存在')
})

test('a mine is entered with a face and a device', async () => {
  await openFile('service/customer-file-entry', '10001', [])
  await follow(group, '所辖煤矿')
  await button('添加').click()
  await field('煤矿名称：').click()
  await take('选择煤矿', '双河煤矿')
  // The sheet opens with the rows of the last search, to correct a wrong choice.
  await screen().getByRole('combobox').click()
  await cell('榆林东煤矿').click()
  // Another search numbers the rows anew; the chosen one stays marked.
  await sheet('选择煤矿').getByLabelText('煤矿名称：').fill('榆林')
  await sheet('选择煤矿').getByRole('button', { name: '查询' }).click()
  await expect.poll(() => document.querySelector('.picked')?.textContent).toBe('1榆林东煤矿')
  await button('确定').click()
  await screen().getByRole('radiogroup', { name: '是否存在火' }).getByRole('radio', { name: '否' }).click()
  await field('服务年限：').fill('45')
  await button('提交').click()
  await tick('榆林东煤矿')
  await button('编辑').click()
  await expect.element(field('服务年限：')).toHaveValue('45')
  await field('服务年限：').fill('46')
  await button('提交').click()
  await titled(`${group}所辖煤矿`)
  expect(sent('updateCustomerRecordSub')).toMatchObject([{ shui: '1', huo: '0', fwnx: '46' }])
  expect(sent('updateCustomerRecordSub')[0]).not.toHaveProperty('coalName')

  await follow('榆林东煤矿', '查看工作面')
  await button('添加').click()
  await field('名称：').fill('3105面')
  await button('提交').click()
  await tick('3105面')
  await button('编辑').click()
  await field('工作面长度：').fill('260')
  await button('提交').click()
  await expect.element(row('3105面')).toHaveTextContent('260')
  await follow('3105面', '查看设备')
  await button('删除').click()
  await toasted('请选择信息')
  await button('添加').click()
  await field('设备名称：').fill('掩护式支架')
  await button('提交').click()
  await tick('掩护式支架')
  await button('编辑').click()
  await field('累计过煤量：').fill('920')
  await button('提交').click()
  await expect.element(row('掩护式支架')).toHaveTextContent('920')
})

test('the manager reads the file of a coal group down to a device', async () => {
  await openFile('service/customer-file-query', '10003', ['years', 'mines', 'faces', 'devices'])
  await cell(group).click()
  await titled(`${group}...`)
  await expect.element(row(year)).toHaveTextContent('1800')
  await cell('榆林东煤矿').click()
  await shows('榆林东煤矿简况')
  await expect.element(screen().getByRole('definition').filter({ hasText: '46' })).toBeVisible()
  await cell('3105面').click()
  await expect.element(row('掩护式支架')).toHaveTextContent('920')
})

test('a coal group is deleted from the device up', async () => {
  const company = await openFile('service/customer-file-entry', '10001', ['years', 'mines', 'faces', 'devices'])
  await follow(group, '所辖煤矿')
  await follow('榆林东煤矿', '查看工作面')
  await follow('3105面', '查看设备')
  async function remove(name: string) {
    await tick(name)
    await button('删除').click()
    await agree(name)
    await expect.element(row(name)).not.toBeInTheDocument()
  }
  for (const name of ['掩护式支架', '3105面', '榆林东煤矿']) {
    await remove(name)
    await button('返回').click()
  }
  await follow(group, '生产情况')
  await remove(year)
  await button('返回').click()
  await remove(group)
  const left = Object.values(customerProfiles(company).levels).flat()
  const seeded = Object.values(customerProfiles(await openCompany()).levels).flat()
  expect(left.map(({ fields }) => fields)).toEqual(seeded.map(({ fields }) => fields))
})

test('the manager edits a year; a face whose devices fail to load does not show those of another', async () => {
  await openPage({ page: 'service/customer-file-query' })
  await cell('北塬能源集团').click()
  const last = screen()
    .getByRole('row')
    .filter({ has: page.getByRole('cell', { name: String(+year - 1), exact: true }) })
  await last.getByRole('checkbox').click()
  await button('编辑').click()
  await expect.element(field('年份：')).toHaveValue(String(+year - 1))
  await field('产量：').fill('7777')
  await button('提交').click()
  await expect.element(last).toHaveTextContent('7777')

  await field('煤矿名称：').fill('榆林')
  await button('查询').click()
  await expect.element(cell('红柳滩煤矿')).not.toBeInTheDocument()
  await cell('榆林东煤矿').click()
  const faces = screen().getByRole('cell', { name: '综采面' })
  await faces.first().click()
  await shows('采煤机')
  net.answer = lose('customerRecordSubwfDe')
  await faces.nth(1).click()
  await shows('内容没有加载成功')
  await expect.element(row('采煤机')).not.toBeInTheDocument()
  net.answer = undefined
  await faces.nth(1).click()
  await shows('采煤机')
})

test('an edited device keeps its values when the list fails to reload', async () => {
  await openPage({ page: 'service/workFace-device', params: { subwfId: 103 } })
  await tick('采煤机')
  await button('编辑').click()
  await field('数量：').fill('7')
  net.answer = lose('getList')
  await button('提交').click()
  await shows('页面没有更新')
  await expect.element(row('采煤机').getByRole('checkbox')).not.toBeChecked()
  await tick('采煤机')
  await button('编辑').click()
  await toasted('网络连接失败')
  net.answer = undefined
  await button('编辑').click()
  await agree('内容已有变化')
  await tick('采煤机')
  await button('编辑').click()
  await expect.element(field('数量：')).toHaveValue('7')
})

test('after a lost answer, the panel asks before it repeats a device, not before it sends another one', async () => {
  const company = await openPage({ page: 'service/workFace-device', params: { subwfId: 103 } })
  await button('添加').click()
  await field('设备名称：').fill('转载机')
  net.answer = loseAnswer(company, 'insertCustomerRecordSubwfDe')
  await button('提交').click()
  await agree('列表已更新')
  net.answer = undefined
  await field('设备名称：').fill('转载机2')
  await button('提交').click()
  await refuse('没有收到答复')
  await button('关闭').click()
  await button('添加').click()
  await field('设备名称：').fill('破碎机')
  await button('提交').click()
  await toasted('添加成功')
  expect(sent('insertCustomerRecordSubwfDe')).toHaveLength(2)
})

test('a search for a face is cleared after its answer', async () => {
  await openPage({ page: 'service/customer-file-entry' })
  await follow('北塬能源集团', '所辖煤矿')
  await follow('榆林东煤矿', '查看工作面')
  await titled('榆林东煤矿工作面')
  await unfold()
  await field('名称：').fill('没有的')
  await button('查询').click()
  await shows('暂无数据')
  fire('coal-workFace', 'restInfoDateEvent')
  await shows('综采面')
  await expect.element(screen().getByText('没有的')).not.toBeInTheDocument()
})

test('a reload after a change on another page leaves texts alone that are typed, but not searched', async () => {
  await openPage({ page: 'service/customer-file-query' })
  await cell('北塬能源集团').click()
  await field('煤矿名称：').fill('红柳')
  await row('榆林东煤矿').getByRole('button', { name: '查看工作面' }).click()
  await unfold()
  await field('名称：').fill('没有的')
  await row('综采面').first().getByRole('button', { name: '查看设备' }).click()
  await tick('采煤机')
  await button('删除').click()
  await agree('采煤机')
  await toasted('删除成功')
  await button('返回').click()
  await expect.poll(() => sent('customerRecordSubwf/getList')).toHaveLength(2)
  await expect.element(field('名称：')).toHaveValue('没有的')
  await button('返回').click()
  await expect.poll(() => sent('customerRecordSub/getAll')).toMatchObject([{ name: '' }, { name: '' }])
})

test('the older search page passes its mine to the forms for a new customer and a new mine', async () => {
  await openPage({ page: 'service/add-customer-sub' })
  openWindow('service/customer-info-sub')
  await field('煤矿名称：').fill('双河')
  await button('查询').click()
  await cell('双河煤矿').click()
  await expect.element(field('煤矿名称：')).toHaveValue('')
  await button('确定').click()
  await titled('添加客户信息')
  await expect.element(field('客户名称：')).toHaveValue('双河煤矿')
  expect(store.get('customerNo')).toBe('C2002')
  await button('返回').click()
  await titled('选择煤矿')
  await button('返回').click()
  await expect.element(field('煤矿名称：')).toHaveValue('双河煤矿')
  expect(store.get('coalName')).toBe('')
})

test('the sandbox refuses duplicates, changes by others, and records with details', async () => {
  const company = await openCompany()
  const own = (await ask(company, '10001', 'customerRecord/getAll', { empNo: '10001' })).beans
  expect((await ask(company, '10003', 'customerRecord/getAll')).beans.length).toBeGreaterThan(own.length)
  const [{ id, customerNo }] = own
  for (const [as, action, fields, text] of [
    ['10001', 'customerRecord/insertCustomerRecord', { customerNo }, '已有档案'],
    ['10001', 'customerRecord/deleteCustomerRecord', { ids: id }, '请先删除明细'],
    ['10003', 'customerRecord/updateCustomerRecord', { id, address: 'x' }, '本人'],
    ['10003', 'customerRecordOutput/insertCustomerRecordOutput', { reCodeId: id, year }, '本人'],
  ] as const)
    expect((await ask(company, as, action, fields)).returnMessage).toContain(text)

  const years = async () => (await ask(company, '10001', 'customerRecordOutput/getAll', { reCodeId: id })).beans
  const [first, second, third] = await years()
  await ask(company, '10001', 'customerRecordOutput/deleteCustomerRecordOutput', { ids: `${first.id},${third.id}` })
  expect(await years()).toEqual([second])
})
