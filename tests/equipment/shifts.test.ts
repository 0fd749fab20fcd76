/*
 * Checks the taking over and handing over of machines between a day class from 08:00 to 20:00 and
 * a night class from 20:00 to 08:00. The clock is set by hand, because the time decides which
 * class is meant and whether its form opens at all. Records are made through the pages or by
 * direct requests, and newest reads back the last one stored. The order matters within a test: a
 * class can be handed over only after it was taken over, and the next class sees what was left for
 * it.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { classTimes } from '@/areas/equipment/workshop/shifts/classes'
import { closeWindows, openWindow, windows } from '@/phone/windows'
import type { Company } from '../../sandbox/company'
import { shiftBook } from '../../sandbox/equipment/workshop/shifts'
import { screen, startApp } from '../app'
import { agree, ask, button, card, loseNext, shows, toasted } from '../hands'
import { radio, requests, typeMachine } from './shop'

const at = (path: string) => `service/equipment/${path}`
/**
 * A Map keeps the order of insertion, so the last value is the record added last.
 */
const newest = (company: Company) => [...shiftBook(company).records.values()].at(-1)!
/**
 * Looks inside the named group only, since 良好 is a choice in more than one of them.
 */
const choose = (label: string, choice: string) =>
  radio(choice, screen().getByRole('radiogroup', { name: label })).click()
const own = { machineId: 'ZJ-0407', employeeName: '刘大伟' }
const inOrder = { equipmentStatus: 1, clearStatus: 1, lubricationStatus: 1, exceptionStatus: 2 }
async function allInOrder() {
  await choose('设备状态', '完好')
  await choose('清扫状态', '良好')
  await choose('润滑状态', '良好')
  await choose('故障状态', '无故障')
}
/** Picks the day that the date picker shows, or another one beside it. */
async function pickDay(day?: string) {
  await screen().getByLabelText('日期').first().click()
  if (day) await page.getByRole('dialog').getByText(day, { exact: true }).last().click()
  await button('确认').click()
}

/**
 * One class number is a number and the other a string; classTimes has to cope with both.
 */
const timetable = [
  { classes: 1, officeHours: '08:00', offHours: '20:00' },
  { classes: '2', officeHours: '20:00', offHours: '08:00' },
]
// For kind 1 the date is the day on which the class ends, so the night class of 2024-03-01 began
// on 29 February at 20:00. For kind 2 it is the day on which the class begins, and the hand-over
// of the class before falls at the same moment. The last row crosses the year.
test.each([
  [1, 2, '2024-03-01', '2024-03-01 08:00:00', '2024-02-29 20:00:00'],
  [1, 1, '2024-03-01', '2024-03-01 20:00:00', '2024-03-01 08:00:00'],
  [2, 1, '2024-03-01', '2024-03-01 08:00:00', '2024-03-01 08:00:00'],
  [2, 2, '2024-03-01', '2024-03-01 20:00:00', '2024-03-01 20:00:00'],
  [1, 2, '2024-01-01', '2024-01-01 08:00:00', '2023-12-31 20:00:00'],
] as const)('kind %i of class %i on %s has the hand-over %s and the take-over %s', (kind, n, date, off, on) => {
  expect(classTimes(kind, date, timetable[n - 1]!, timetable)).toEqual({ offDutyDate: off, onDutyDate: on })
})

const setClock = (time: string) => vi.setSystemTime(new Date(time))
async function start(name: string) {
  openWindow(at('shift/shift'))
  await button(name).click()
  await typeMachine('zj-0407', `${name}开始`)
}
async function submit() {
  await button('提交').click()
  // A saved record closes all equipment windows, so the form cannot be sent once more by going
  // back.
  await expect.poll(() => windows.filter(({ path }) => path.startsWith(at('')))).toEqual([])
  await shows('设备管理')
}

test('a night class is taken over in the evening and handed over in the morning', async () => {
  const company = await startApp({ page: 'main', as: '10005', now: '2026-03-14 19:20' })
  shiftBook(company)
  await start('接班')
  await toasted('现在不在正常的交接班时间，如需交接班请使用交接班补录。')
  // Forty minutes before the change at 20:00 was too early; twenty minutes before it the form
  // opens.
  setClock('2026-03-14 19:40')
  await button('接班开始').click()
  await shows('加工到第 12 件')
  await button('提交').click()
  await toasted('请选择设备状态！')
  await allInOrder()
  await submit()
  // The record carries the hour of the class, 20:00, not the time of the press.
  expect(newest(company)).toMatchObject({ ...own, shiftStatus: 2, attendanceTime: '2026-03-14 20:00:00' })

  setClock('2026-03-15 08:20')
  await start('交班')
  await choose('清扫状态', '未清扫')
  await screen().getByLabelText('未清扫原因').fill('工件未卸')
  // Turns 清扫状态 back to 良好, yet the reason typed before is still stored. 未润滑 has to be chosen after
  // this call, which would otherwise reset it.
  await allInOrder()
  await choose('润滑状态', '未润滑')
  await screen().getByLabelText('未润滑原因').fill('油枪坏了')
  await screen().getByLabelText('交班留言').fill('先加导轨油')
  await submit()
  expect(newest(company)).toMatchObject({
    attendanceTime: '2026-03-15 08:00:00',
    clearBadReason: '工件未卸',
    lubBadReason: '油枪坏了',
    remark: '先加导轨油',
  })
})

test('a class that was missed is entered afterwards', async () => {
  const company = await startApp({ page: 'main', as: '10005', now: '2026-03-14 19:40' })
  const record = (fields: object) =>
    ask(company, '10005', 'produce/shift/insertShiftRecord', { machineId: 'ZJ-0407', ...inOrder, ...fields })
  await record({ shiftStatus: 2, attendanceTime: '2026-03-14 20:00:00' })
  setClock('2026-03-15 08:20')
  const fault = { lubricationStatus: 0, lubBadReason: '油枪坏了', remark: '先加导轨油' }
  // The hand-over names the take-over it belongs to by onDutyId, read before the new record
  // becomes the newest.
  await record({ shiftStatus: 1, attendanceTime: '2026-03-15 08:00:00', onDutyId: newest(company).id, ...fault })

  setClock('2026-03-15 19:45')
  await start('交班')
  await agree('本班次未接班，请先补录本班次的接班。')
  closeWindows(({ id }) => !id.includes('shift'))
  openWindow(at('message/my-message-list'))
  await screen().getByText('未交接班消息').click()
  await card('ZJ-0407').filter({ hasText: '未接班' }).click()
  // The class means nothing without a day, so the choice is refused and must not stay marked.
  await radio('1班次 :08:00-20:00').click()
  await agree('请先选择日期！')
  await expect.element(radio('1班次 :08:00-20:00')).not.toBeChecked()
  await pickDay()
  await radio('1班次 :08:00-20:00').click()
  // Whoever takes over sees what the night class left behind: the missing lubrication and its
  // remark.
  await expect.element(screen()).toHaveTextContent(/是否润滑：不良好未润滑原因：油枪坏了.*先加导轨油/)
  // The check was for another day.
  await pickDay('16')
  await expect.element(button('提交')).not.toBeInTheDocument()
  await radio('1班次 :08:00-20:00').click()
  await toasted('本班次还没有开始')
  await pickDay('15')
  await radio('1班次 :08:00-20:00').click()
  await allInOrder()
  await submit()
  expect(newest(company)).toMatchObject({ ...own, shiftStatus: 2, attendanceTime: '2026-03-15 08:00:00' })

  setClock('2026-03-15 21:00')
  openWindow(at('message/message-shift-list'))
  await card('ZJ-0407').filter({ hasText: '2026-03-15 20:00 结束' }).click()
  await pickDay()
  // Here the day is the one on which the class ends. The second class of the 15th ended at 08:00
  // that morning and has been handed over already.
  await radio('2班次 :20:00-08:00').click()
  await agree('本班次已经交过班了。')
  await radio('1班次 :08:00-20:00').click()
  await allInOrder()
  await submit()
  expect(newest(company)).toMatchObject({ ...own, shiftStatus: 1, attendanceTime: '2026-03-15 20:00:00' })
})

test.each([
  ['接班', '2026-03-14 19:40', '本班次已经接班。'],
  ['交班', '2026-03-14 20:10', '本班次已经交过班了。'],
])('after a lost answer the app finds out that the %s is recorded, and asks nothing', async (name, now, says) => {
  const company = await startApp({ page: 'main', as: '10005', now })
  await start(name)
  await allInOrder()
  // The first request never arrives, so the failure is simply reported. The second is stored and
  // only its answer is lost; the app must find the record and say so, without a question before
  // sending again.
  for (const arrives of [undefined, company]) {
    const lost = loseNext('insertShiftRecord', arrives)
    await button('提交').click()
    await lost()
    await toasted(arrives ? says : '网络连接失败')
  }
  expect(newest(company)).toMatchObject({ ...own, attendanceTime: '2026-03-14 20:00:00' })
  await shows('设备管理')
})

test('after a lost look-up, no form mixes two machines', async () => {
  const company = await startApp({ page: at('shift/offduty'), as: '10005', now: '2026-03-14 20:10' })
  await typeMachine('ZJ-0407', '交班开始')
  await allInOrder()
  // The form of ZJ-0407 is already filled. When the look-up of ZJ-0412 fails, that form has to go,
  // or its entries could be saved for either machine.
  const lost = loseNext('eqpt/getByMachineId')
  await typeMachine('ZJ-0412', '交班开始')
  await lost()
  await toasted('网络连接失败')
  await expect.element(button('提交')).not.toBeInTheDocument()
  await button('交班开始').click()
  // The form for ZJ-0412 must start empty, which the prompt proves. The single request counted
  // below shows that this press sent nothing.
  await button('提交').click()
  await toasted('请选择设备状态！')
  await allInOrder()
  await button('提交').click()
  await toasted('添加成功')
  expect([requests('insertShiftRecord').length, newest(company).machineId]).toEqual([1, 'ZJ-0412'])

  const again = { ...newest(company), employeeNo: '10005' }
  const refusal = async (fields: object) =>
    (await ask(company, '10005', 'produce/shift/insertShiftRecord', { ...again, ...fields })).returnMessage
  expect(await refusal({})).toBe('本班次已经交过班了。')
  // The id belongs to a hand-over of ZJ-0412, so it does not prove that ZJ-0407 was taken over.
  expect(await refusal({ machineId: 'ZJ-0407', onDutyId: again.id })).toContain('本班次未接班')
})
