import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import DepartmentFields from '@/ui/fields/DepartmentFields.vue'
import { callBackDept, type Cascade, useCascade } from '@/ui/fields/departments'
import { net, screen, startApp } from '../app'

test('the cascade starts at the user’s own team, and a level that changes empties those beneath', async () => {
  let place!: Cascade
  const Piece = defineComponent(() => {
    place = useCascade()
    return () => h(DepartmentFields, { cascade: place })
  })
  await startApp({ page: () => h(Piece), as: '10005', answer: () => Promise.reject(new TypeError('no network')) })
  const field = (name: string) => screen().getByRole('combobox', { name })
  await expect.element(field('公司')).toHaveAttribute('placeholder', '加载失败，点击重试')
  net.answer = undefined
  await field('公司').click()
  await expect.element(field('班组')).toHaveValue('数控一班')
  expect([place.deptId, place.pickedId]).toEqual(['10400101', '104001'])

  await field('班组').click()
  await page.getByRole('option', { name: '数控二班' }).click()
  expect(place.pickedId).toBe('10400102')
  await field('部门').click()
  await page.getByRole('option', { name: '仓储部' }).click()
  await expect.element(field('班组')).toHaveValue('')
  expect(place.ids).toEqual({ companyId: '100', factoryId: '1030', workAreaId: '', groupId: '' })

  expect(await callBackDept('104501')).toEqual(['煤机集团', '结构件车间', '焊接工区'])
  expect(await callBackDept('4711')).toEqual([])
})
