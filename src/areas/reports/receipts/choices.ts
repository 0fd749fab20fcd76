import { ref } from 'vue'
import { main } from '@/core/backends'
import { session } from '@/core/session'
import type { Choice } from '@/ui/ChoiceField.vue'

type Source = { ORDER_ID: string; NOTE: string } & { BODY_NO: string; BODY_NAME: string }

function choices(action: string, choice: (row: Source) => Choice) {
  const list = ref<Choice[]>([])
  void main
    .get<Source>(action, { empNo: session.username }, { timeout: 150_000, waiting: false })
    .then(({ beans = [] }) => (list.value = beans.map(choice)))
  return list
}

export const constructionNumbers = () =>
  choices('documenttransfer/getConstructionNumList', (row) => ({
    text: `(${row.ORDER_ID})${row.NOTE}`,
    value: row.ORDER_ID,
  }))
export const amoebas = () =>
  choices('documenttransfer/getReceiveAmbList', (row) => ({ text: row.BODY_NAME, value: row.BODY_NO }))

/** The choice "%" means all, which the lists want as an empty field. */
export const picked = (value: string) => (value === '%' ? '' : value)
