import { reactive } from 'vue'
import { useWindow } from '@/phone/windows'
import type { Company, PickedEngineer } from '../records'

/** The engineer whom an auditor picks, and the phone that he may correct; `EngineerFields` draws both. */
export function useEngineer(company?: Company) {
  const { on, openNamed } = useWindow()
  const fields = reactive({ afterSalePersonId: '', afterSalePersonTel: '', afterSalePersonName: '' })
  on('choosePerson', ({ infoid, infoName, infoTel }: PickedEngineer) =>
    Object.assign(fields, { afterSalePersonId: infoid, afterSalePersonTel: infoTel, afterSalePersonName: infoName }),
  )
  return {
    fields,
    pick: () => openNamed('service/aftersale/afterSalePersonChoose', { company }),
    setPhone: (phone: string) => void (fields.afterSalePersonTel = phone),
    /** What is still missing. */
    missing() {
      if (!fields.afterSalePersonId) return '请选择售后工程师'
      if (!fields.afterSalePersonTel.trim()) return '请输入工程师电话'
    },
  }
}
export type Engineer = ReturnType<typeof useEngineer>
