import { computed, reactive, ref } from 'vue'
import { main } from '@/core/backends'
import { confirm, toast } from '@/phone/dialogs'
import { unlessThere, useRecord } from '@/ui/records/record'
import { readPhotos } from '../stored'

/** The stored photos of a report, which can be deleted. */
export function useStoredPhotos(eid: unknown) {
  const list = useRecord(
    () => readPhotos({ eid }),
    ({ beans = [] }) => beans,
    { fixed: true },
  )
  const deleted = ref<string[]>([])
  const stored = computed(() => list.record?.filter(({ fileName }) => !deleted.value.includes(fileName)) ?? [])

  async function discard(at: number) {
    const { pcinfoId: transNo, fileName } = stored.value[at]!
    if (!(await confirm('确认要删除吗~', { title: '删除图片', buttons: ['取消', '确认'] }))) return
    const options = {
      bare: true,
      refusal: () => toast('删除失败~'),
      earlier: unlessThere(list, () => stored.value.some((one) => one.fileName === fileName)),
    }
    if (!(await main.change('app/ExceptionInfo/deleteImg', { transNo, fileName }, options)).ok) return
    deleted.value.push(fileName)
    toast('删除成功~')
  }
  return reactive({ list, stored, deleted, discard })
}
