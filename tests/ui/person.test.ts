import { h } from 'vue'
import { expect, test } from 'vitest'
import { main, type Reply, type Row } from '@/core/backends'
import { waits } from '@/phone/waiting'
import { usePerson } from '@/ui/fields/person'
import PersonField from '@/ui/fields/PersonField.vue'
import { net, startApp } from '../app'
import { button, field, toasted } from '../hands'

/** The pending requests, with functions to answer them. */
async function openField(asks?: 'leaving' | [number, number]) {
  const asked: Record<string, (reply: Partial<Reply>) => void> = {}
  let person!: ReturnType<typeof usePerson<Row>>
  const lookUp = (number: string) =>
    new Promise<Reply>(
      (resolve) => (asked[number] = (reply) => resolve({ ok: true, lost: false, returnMessage: '', ...reply })),
    )
  const numberOf = ({ userCode }: Row) => userCode
  await startApp({
    page: () => {
      person ??= usePerson<Row>(lookUp, ({ bean }) => bean, { asks, numberOf })
      return h('main', [h(PersonField, { label: '员工号', person }), h('button', '确认')])
    },
  })
  await expect.element(field('员工号')).toBeVisible()
  return { asked, person: () => person }
}

test('while a number is typed, only the answer to the one on show counts', async () => {
  const { asked, person } = await openField([4, 6])
  const type = (text: string) => field('员工号').fill(text)
  for (const text of ['100', '1000', '1000 4', '10005', '1000567']) await type(text)
  expect(Object.keys(asked)).toEqual(['1000', '10004', '10005'])
  asked['10005']!({ bean: { userCode: '10005' } })
  await type('10005')
  asked['10005']!({ bean: { userCode: '010005', userName: '刘大伟' } })
  await expect.poll(() => person().found?.userName).toBe('刘大伟')
  asked['10004']!({ bean: { userCode: '10004', userName: '赵雪梅' } })
  await expect.element(field('员工号')).toHaveValue('010005')
  expect(person().found).toMatchObject({ userName: '刘大伟' })
  await type('01000')
  expect(person().found).toBeUndefined()

  asked['01000']!({ ok: false, lost: true })
  await button('重试').click()
  asked['01000']!({ ok: false, returnMessage: '没有此人' })
  await toasted('没有此人')
  await expect.element(button('重试')).not.toBeInTheDocument()
})

test('a number can be looked up when the user leaves its field, once', async () => {
  const { asked, person } = await openField('leaving')
  await field('员工号').fill('10005')
  expect(asked).toEqual({})
  await button('确认').click()
  asked['10005']!({ bean: { userCode: '10005' } })
  await expect.poll(() => person().found).toBeTruthy()
  delete asked['10005']
  await field('员工号').click()
  await button('确认').click()
  expect(asked).toEqual({})
})

test('查询 shows the waiting dialog', async () => {
  await startApp({
    page: () => {
      const person = usePerson(
        (userCode) => main.read('test/person', { userCode }),
        ({ bean }) => bean,
      )
      return h('main', h(PersonField, { label: '员工号', person }))
    },
  })
  net.answer = () => new Promise(() => {})
  await field('员工号').fill('10005')
  await button('查询').click()
  await expect.poll(() => waits.length).toBe(1)
})
