import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { useForm } from '@/ui/fields/form'
import FormFields from '@/ui/fields/FormFields.vue'
import Page from '@/ui/page/Page.vue'
import { startApp } from '../app'

test('leaving a long text does not move the choice under the finger', async () => {
  const form = useForm([
    { name: 'text', label: '描述', kind: 'long' },
    { name: 'kind', label: '类型', kind: 'buttons', choices: [{ value: '1', text: '电气' }] },
  ])
  await startApp({ page: () => h(Page, { title: '报修' }, () => h(FormFields, { form })) })
  await page.getByLabelText('描述').fill('异响\n'.repeat(60))
  await page.getByRole('radio', { name: '电气' }).click()
  expect(form.values.kind).toBe('1')
})
