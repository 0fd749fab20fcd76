import { main, type Row } from '@/core/backends'
import { toast } from '@/phone/dialogs'
import { joined, type RowAction } from '@/ui/lists/actions'
import { customersOf, notLoaded, usePages } from '@/ui/records/papers'

export const customers = customersOf('pack/getCustomer')

export const deliveriesOf = (customer?: Row) => main.read('pack/getAll', { customerCode: customer?.customerCode ?? '' })

/** What both lists tell of a delivered line, after its number and date. */
export const delivered: [label: string, field: string][] = [
  ['销售类型', 'SALE_TYPE'],
  ['合同号', 'CONTRACT_NO'],
  ['物料号', 'ITEM_NO'],
  ['出库数量', 'QTY_DELIVER'],
  ['实际销价', 'SALE_PRICE'],
  ['名称', 'NOTE'],
  ['单位', 'UNIT_NOTE'],
  ['主管部门', 'DEPT_NAME'],
  ['主管销售员', 'SALESMAN'],
  ['邮件状态', 'sendstateNote'],
  ['发送时间', 'senddate'],
]

/** Opens the letter for the ticked lines, unless another customer is picked before it comes. */
export function usePreview(text: string, customer: () => Row | undefined): RowAction[] {
  const { show, lookUp } = usePages()
  function run(rows: Row[]) {
    const asked = customer()!
    const { customerName, email } = asked
    const ids = joined(rows, 'SALE_NO_NEW')
    return lookUp('pack/getById', { ids }, ({ beans, bean }) => {
      if (customer() !== asked) return
      if (beans?.length) show('Pack-Preview', { cdata: beans, customerName, bean, ids, email })
      else toast(notLoaded)
    })
  }
  return [{ text, needs: 'some', missing: '请选择信息', run, primary: true }]
}
