import { expect, test } from 'vitest'
import { equipment } from '../../sandbox/equipment/records'
import { screen, startApp } from '../app'
import { agree, button, refuse, toasted } from '../hands'
import { loseNext, radio, requests, takePhoto, typeMachine } from './shop'

// The server has saved a record, but its answer was lost. Sent again, perhaps corrected, it would be a second one.

test.each([
  {
    record: 'an order from a fault report',
    path: 'repair/repair-jockey',
    fill: async () => (await typeMachine('ZJ-0407', '报修开始'), radio('机械').click()),
    text: '故障描述',
    action: 'saveRepair',
    list: 'repairs',
  },
  {
    record: 'a finding',
    path: 'inspection/inspection',
    fill: async () => {
      await typeMachine('ZJ-0407', '点击查询')
      await radio('良好').click()
      await takePhoto('效果图片')
    },
    text: '反馈项',
    action: 'insertProductInspection',
    list: 'findings',
  },
] as const)('$record is sent again only after a question', async ({ path, fill, text, action, list }) => {
  const company = await startApp({ page: `service/equipment/${path}`, as: list === 'findings' ? '10016' : '10005' })
  const before = equipment(company)[list].length
  const count = () => equipment(company)[list].length - before
  await fill()
  await screen().getByLabelText(text).fill('异响')
  const lost = loseNext(action, company)
  await button('提交').click()
  await lost()
  await toasted('网络连接失败')
  await screen().getByLabelText(text).fill('主轴异响')
  await button('提交').click()
  await refuse('没有收到答复，可能已经成功')
  expect([requests(action).length, count()]).toEqual([1, 1])
  await button('提交').click()
  await agree('没有收到答复，可能已经成功')
  await expect.poll(count).toBe(2)
})
