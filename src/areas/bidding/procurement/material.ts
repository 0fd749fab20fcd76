import { watch } from 'vue'
import { main } from '@/core/backends'
import { alert } from '@/phone/dialogs'
import { useRecord } from '@/ui/records/record'

/** Loads a record's kind of material, as soon as its number is known. */
export function useMaterial(id: () => string | undefined) {
  const material = useRecord<never, { name: string }>(() => {
    const failure = () => alert('查询物料种类失败!')
    return id() ? main.read('cgjh/stgetById', { id: id() }, { failure }) : undefined
  })
  watch(id, material.reload)
  return material
}
