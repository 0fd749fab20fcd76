import { main } from '@/core/backends'
import { toast } from '@/phone/dialogs'
import { joined, type RowAction } from '@/ui/lists/actions'
import { customersOf, notLoaded, usePages } from '@/ui/records/sales-documents'

export interface Customer {
  customerCode: string
  customerName?: string
  email?: string
}

/** A line of a delivery note. */
export interface DeliveredLine {
  /** Unique key; `SALE_NO` is the number shown to users. */
  SALE_NO_NEW: string
  SALE_NO?: string
  BILL_DATE?: string
  SALE_TYPE?: string
  CONTRACT_NO?: string
  ITEM_NO?: string
  NOTE?: string
  QTY_DELIVER?: number | string
  UNIT_NOTE?: string
  SALE_PRICE?: number | string
  DEPT_NAME?: string
  SALESMAN?: string
  /** Whether and when its letter was mailed. */
  sendstateNote?: string
  senddate?: string
}

/** The same line in the letter that the customer confirms. */
export interface ReceiptLine {
  SALE_NO_NEW: string
  NOTE?: string
  GRAPH_NO?: string
  GRADE?: string
  QTY_DELIVER?: number | string
  SALE_PRICE?: number | string
  PRICE_SUM?: number | string
  CONTRACT_NO?: string
}
export interface ReceiptTotals {
  sumQty?: number | string
  priceSum?: number | string
}
/** Parameters of the letter's page. */
export interface Receipt {
  cdata?: ReceiptLine[]
  bean?: ReceiptTotals
  /** Keys of the lines, joined by ",". */
  ids?: string
  customerName?: string
  email?: string
}

export const customers = customersOf<Customer>('pack/getCustomer')

export const deliveriesOf = (customer?: Customer) =>
  main.read<DeliveredLine>('pack/getAll', { customerCode: customer?.customerCode ?? '' })

/** The mail state, once a letter was mailed. Both lists show it in the part of a row that is always in view. */
export const mailed = ({ senddate, sendstateNote }: DeliveredLine) => senddate && sendstateNote

/** The fields that both lists show after number and date. */
export const delivered: [label: string, field: keyof DeliveredLine][] = [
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

/** The action that opens the letter for the ticked lines. */
export function usePreview(text: string, customer: () => Customer | undefined): RowAction<DeliveredLine>[] {
  const { show, lookUp } = usePages()
  function run(rows: DeliveredLine[]) {
    const asked = customer()!
    const { customerName, email } = asked
    const ids = joined(rows, 'SALE_NO_NEW')
    return lookUp<ReceiptLine & ReceiptTotals>('pack/getById', { ids }, ({ beans, bean }) => {
      if (customer() !== asked) return
      const receipt: Receipt = { cdata: beans, customerName, bean, ids, email }
      if (beans?.length) show('Pack-Preview', receipt)
      else toast(notLoaded)
    })
  }
  return [{ text, needs: 'some', missing: '请选择信息', run, primary: true }]
}
