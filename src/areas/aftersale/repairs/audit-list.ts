import { reactive, ref } from 'vue'
import type { Fields, Row } from '@/core/backends'
import { useRecount } from '@/core/service-tab'
import { useWindow } from '@/phone/windows'
import { searchBox, useFilteredList } from '../lists'

/** An auditor's list with two tabs; `waiting` is the `state` of the records that he has not decided yet. */
export function useAuditList<T extends Row>(action: string, placeholder: string, waiting: number, fields: Fields = {}) {
  const { on } = useWindow()
  const state = ref(waiting)
  const list = useFilteredList<T>(action, [searchBox(placeholder)], {
    method: 'POST',
    fields: () => ({ state: state.value, ...fields }),
  })
  on('refreshEvent', list.pages.refresh)
  useRecount('restNoApproveNumEvent')

  const tabBar = reactive({
    tabs: [
      { text: '待审核', value: waiting },
      { text: '已审核', value: -1 },
    ],
    modelValue: state,
    'onUpdate:modelValue'(value: number) {
      state.value = value
      void list.pages.restart()
    },
  })
  return { list, tabBar, showsWaiting: () => state.value === waiting }
}
