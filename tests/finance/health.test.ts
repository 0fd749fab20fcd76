import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { screen, startApp } from '../app'
import { agree, ask, button, field, openPage, sent, shows, titled, toasted } from '../hands'

test('an application for a return to work is sent for the entered number, and approved', async () => {
  const company = await openPage({ page: 'service/yqxg/add-fzsq', as: '10002' })
  await field('员工号').fill('10001')
  await field('入住日期').click()
  await toasted('没有该人员的宿管信息')
  await page.getByRole('button', { name: '确认' }).click()
  await field('员工号').fill('10005')
  await expect.element(button('提交')).not.toBeInTheDocument()
  ;(document.activeElement as HTMLElement).blur()
  await shows('A305')
  // Another number removes the person that was found.
  await field('员工号').fill('10008')
  await expect.element(screen().getByText('A305')).not.toBeInTheDocument()
  await expect.element(button('提交')).not.toBeInTheDocument()
  ;(document.activeElement as HTMLElement).blur()
  await shows('A212')
  await button('提交').click()
  await toasted('信息录入成功')
  await expect.element(field('员工号')).toHaveValue('')
  await expect.element(field('入住日期')).toHaveValue('')

  for (const as of ['10001', '10003']) {
    await startApp({ page: 'approve/approve-list-c', params: { title: '返岗申请', serviceId: 'FZSQ' }, as, company })
    await screen()
      .getByRole('button', { name: /吴国栋返岗/ })
      .click()
    await shows('A212')
    await button('同意').click()
    await agree('请输入需要隔离天数！')
    await field('需要隔离天数：').fill('7')
    await button('同意').click()
    await expect.element(screen().getByRole('img', { name: '同意' })).toBeVisible()
  }
})

test('the daily report starts with the last one, and only a changed address is copied to the place of isolation', async () => {
  const company = await openPage({ page: 'service/yqxg/add-yqqkStatistics', as: '10008' })
  const report = () => ask(company, '10008', 'yqqkStatisticsController/getNewDetail', { user_no: '10008' })
  const { object: before } = await report()
  const place = field('隔离观察地点')
  await expect.element(place).toHaveValue('第二人民医院观察点')
  const address = field('在Lunvale的详细住址')
  await address.click()
  await place.click()
  await expect.element(place).toHaveValue('第二人民医院观察点')
  await address.fill('新城路8号')
  await place.click()
  await expect.element(place).toHaveValue('新城路8号')

  await expect.element(screen().getByRole('radio', { name: '具体日期' })).toBeChecked()
  await expect.element(field('返回日期')).toHaveValue(before.return_z_date.replaceAll('.', '-'))
  await screen().getByRole('radio', { name: '暂不确定' }).click()
  await expect.element(field('返回日期')).not.toBeInTheDocument()
  await field('联系电话').fill('1380000100')
  await button('保存').click()
  await agree('请输入正确的电话号码')
  await field('联系电话').fill('13800001000')
  await button('保存').click()
  await toasted('提交成功!')
  const { object: after } = await report()
  expect(after).toEqual({
    ...before,
    in_z_detail_address: '新城路8号',
    isolated_observation_point: '新城路8号',
    phone: '13800001000',
    return_z_date: '暂不确定',
    touch_date: '',
    touch_latest_time_days: '',
    touch_patient_date: '',
    touch_patient_person_kinsfolk: '',
    symptom: '',
  })
})

test('a first report starts empty; a report that has not loaded cannot be overwritten', async () => {
  await openPage({ page: 'service/yqxg/add-yqqkStatistics', as: '10004' })
  await expect.element(field('姓名')).toHaveValue('')
  await field('联系电话').fill('13800010004')
  await button('保存').click()
  await toasted('提交成功!')
  expect(sent('insertOrUpdate')[0]).toMatchObject({ id: '', user_no: '10004', return_z_date: '' })

  await openPage({ page: 'service/yqxg/add-yqqkStatistics', as: '10004', answer: () => Response.error() })
  await titled('每日健康填报')
  await expect.element(button('保存')).not.toBeInTheDocument()
})
