/*
 * Runs the same two tests over a fault report and an inspection finding, each described by how its
 * form is found, filled and sent. loseAnswer brings the app to the point where the server has the
 * record and the user has already changed the text; the tests then check when the app asks before
 * it sends again.
 */
import { expect, test } from 'vitest'
import { equipment } from '../../sandbox/equipment/records'
import { screen, startApp } from '../app'
import { agree, button, loseNext, refuse, toasted } from '../hands'
import { radio, requests, takePhoto, typeMachine } from './shop'

// The server has saved a record, but its answer was lost. Sent again, perhaps corrected, it would be a second one.

const records = [
  {
    record: 'an order from a fault report',
    path: 'repair/repair-jockey',
    find: (machineId: string) => typeMachine(machineId, '报修开始'),
    fill: () => radio('机械').click(),
    text: '故障描述',
    action: 'saveRepair',
    list: 'repairs',
  },
  {
    record: 'a finding',
    path: 'inspection/inspection',
    find: (machineId: string) => typeMachine(machineId, '点击查询'),
    fill: async () => {
      await radio('良好').click()
      await takePhoto('效果图片')
    },
    text: '反馈项',
    action: 'insertProductInspection',
    list: 'findings',
  },
] as const
/** Sends a record whose answer is lost. Returns how many there are more than before. */
async function loseAnswer({ path, find, fill, text, action, list }: (typeof records)[number]) {
  const company = await startApp({ page: `service/equipment/${path}`, as: list === 'findings' ? '10016' : '10005' })
  const before = equipment(company)[list].length
  await find('ZJ-0407')
  await fill()
  // Giving the company makes the server store the record, so the count is already one higher when
  // the failure is reported.
  await screen().getByLabelText(text).fill('异响')
  const lost = loseNext(action, company)
  await button('提交').click()
  await lost()
  await toasted('网络连接失败')
  await screen().getByLabelText(text).fill('主轴异响')
  // Counts at the time of the call, so the tests can poll it while a second record is on its way.
  return () => equipment(company)[list].length - before
}

test.each(records)('$record is sent again only after a question', async (record) => {
  const count = await loseAnswer(record)
  await button('提交').click()
  await refuse('没有收到答复，可能已经成功')
  // Refusing must send nothing: there is still one request and one record. Agreeing then makes the
  // second record on purpose.
  expect([requests(record.action).length, count()]).toEqual([1, 1])
  await button('提交').click()
  await agree('没有收到答复，可能已经成功')
  await expect.poll(count).toBe(2)
})

test.each(records)('$record for another machine needs no question, for the first one it does', async (record) => {
  const count = await loseAnswer(record)
  // Looking up another machine and coming back must not make the app forget the lost answer for
  // ZJ-0407. For ZJ-0388 nothing was lost, so its record goes out at once and the count becomes 2.
  await record.find('ZJ-0388')
  await record.find('ZJ-0407')
  await button('提交').click()
  await refuse('没有收到答复，可能已经成功')
  await record.find('ZJ-0388')
  await button('提交').click()
  await expect.poll(count).toBe(2)
})
