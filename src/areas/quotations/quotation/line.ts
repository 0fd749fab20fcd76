import { ref } from 'vue'
import { main, newest } from '@/core/backends'
import { sameText, toNumber, toText } from '@/core/values'
import { choicesOf, type FormField, useForm, type Values } from '@/ui/fields/form'
import type { Search } from '@/ui/fields/search'
import { find } from '@/ui/records/sales-documents'
import type { Benchmarks, Item, QuotationLine, Warehouse } from '../records'

export const priceTypes = choicesOf(['01', '现款'], ['02', '承兑'])
export const freightTypes = choicesOf(['01', '自提'], ['02', '包运'])
export const resourceTypes = choicesOf(['01', '现货'], ['02', '期货'], ['03', '无货'])

/** An item's number, name, material and size, or some of them, separated by blanks. */
export const itemOf = (...parts: unknown[]) => parts.filter(Boolean).join(' ')

/** Whether a quantity is in stock (01), covered with the goods in transit (02), or not available (03). */
export function resourceOf(qty = '', stock = '', transit = '') {
  if (toNumber(stock) === 0 && toNumber(transit) === 0) return '03'
  const [wanted, there, coming] = [parseFloat(qty), parseFloat(stock), parseFloat(transit)]
  if (wanted <= there) return '01'
  // Rounded, since 0.7 + 0.1 is less than 0.8 in binary.
  return wanted <= Number((there + coming).toFixed(8)) ? '02' : '03'
}

/** When a stored line is edited from the table, the stock is called `kcl`, else `kcs`. */
type Line = QuotationLine & { kcs: string }
type Field = FormField<Line>

/** The form for a line, in the version for the table or for the `cards`. */
export function useLine(cards: boolean, stored?: Partial<QuotationLine>) {
  /** Here, the benchmark is requested again whenever the price type changes. */
  const tableEdit = !cards && !!stored
  const stock = tableEdit ? 'kcl' : 'kcs'
  const [noPrice, noCount] = cards ? ['0', ''] : ['', '0']
  let itemClass = toText(stored?.itemClass)
  /** The warehouse chosen on this page; undefined for a stored line until it is changed. */
  const warehouse = ref<Warehouse>()
  let prices: Benchmarks | undefined
  let pricing: Promise<unknown> | undefined
  const latest = newest()

  const cover = (line: Values<Line>) => (line.resourceType = resourceOf(line.qty, line[stock], line.ztl))
  const showBenchmark = (line: Values<Line>) =>
    (line.jzPrice = toText(prices?.[line.priceType === '02' ? 'cdprice' : 'xkprice']))
  async function askBenchmark(line: Values<Line>) {
    const asked = { itemClass, stockId: line.stockId }
    const reply = await latest(main.read<never, Benchmarks>('pricedetail/getZjprice', asked, { timeout: 150_000 }))
    if (!reply || asked.stockId !== line.stockId) return
    if (reply.ok) prices = reply.object ?? { cdprice: '0', xkprice: '0' }
    showBenchmark(line)
  }
  function changePriceType(line: Values<Line>) {
    if (tableEdit) pricing = askBenchmark(line)
    else if (warehouse.value) showBenchmark(line)
  }

  const collected = (line: Values<Line>) => !!warehouse.value && line.freightType === '01'
  const deliver = (line: Values<Line>) => collected(line) && (line.deliverNote = toText(warehouse.value!.note))

  function takeItem(line: Values<Line>, item?: Item) {
    if (!item || (!cards && toText(item.itemNo) === line.itemNo)) return
    itemClass = toText(item.itemClass)
    // These values belong to the previous item.
    warehouse.value = prices = pricing = undefined
    if (cards || line.freightType === '01') line.deliverNote = ''
    const itemNote = itemOf(item.itemNo, item.note, item.graphNo, item.grade)
    Object.assign(line, { itemNo: toText(item.itemNo), itemNote, stockId: '', resourceType: '03' })
    Object.assign(line, { jzPrice: noPrice, ztl: noCount, [stock]: noCount })
  }
  function takeWarehouse(line: Values<Line>, row?: Warehouse) {
    if (!row) return
    warehouse.value = row
    if (!sameText(row.stockNo, line.stockId)) prices = undefined
    Object.assign(line, { stockId: toText(row.stockNo), ztl: toText(row.ztl), [stock]: toText(row.kcl) })
    cover(line)
    deliver(line)
    pricing = askBenchmark(line)
  }

  const items: Search<Item> = {
    title: '选择物料',
    label: cards && !stored ? '物料信息：' : '物料单号：',
    columns: [
      { title: '物料号', value: 'itemNo' },
      { title: '明细', value: (item) => itemOf(item.note, item.grade, item.graphNo) },
    ],
    load: (itemNo) => find('pricedetail/getItem', { itemNo }),
  }
  const warehouses: Search<Warehouse> = {
    title: '库房信息',
    start: true,
    columns: [
      { title: '库房号', value: 'stockNo' },
      { title: '名称', value: 'note' },
      { title: '库存量', value: 'qty', align: 'right' },
      { title: '单价', value: 'unitPrice', align: 'right' },
    ],
    load: () =>
      main.read('pricedetail/getStockFloor', { itemNo: form.values.itemNo }, { timeout: 150_000, waiting: false }),
  }

  const take = cards ? 'tap' : 'confirm'
  const typed = (name: Field['name'], label: string): Field => ({
    name,
    label,
    props: cards ? { placeholder: '请输入' } : undefined,
  })
  const figure = (name: Field['name'], label: string, start: string): Field => ({
    ...typed(name, label),
    kind: 'number',
    start,
  })
  const fields: Field[] = [
    { name: 'priceType', label: '价格类型', kind: 'buttons', choices: priceTypes, start: '01', after: changePriceType },
    { name: 'transNo', label: '报价单号', kind: 'fixed' },
    {
      name: 'itemNo',
      shows: 'itemNote',
      label: '物料号',
      search: items,
      after: takeItem,
      props: { take, placeholder: '点击选择物料信息', required: true },
    },
    {
      name: 'stockId',
      label: '库房号',
      search: warehouses,
      after: takeWarehouse,
      missing: cards ? '请添加库房信息' : undefined,
      props: { take, placeholder: '点击选择库房', required: true },
    },
    { ...figure('qty', '需求数量', '0'), after: cover },
    { name: 'jzPrice', label: '基准价格', kind: 'fixed', start: noPrice },
    figure('realPrice', '实际价格', noPrice),
    figure('freightPrice', '运费', noPrice),
    { name: 'freightType', label: '运费类型', kind: 'buttons', choices: freightTypes, start: '01', after: deliver },
    { name: 'ztl', label: '在途量', kind: 'fixed', start: noCount },
    { name: stock, label: '库存数', kind: 'fixed', start: noCount },
    { name: 'resourceType', label: '资源情况', kind: 'fixed', choices: resourceTypes, start: '03' },
    ...(cards && !stored ? [] : [{ name: 'lineNo', label: '行号', kind: 'fixed' } as const]),
    typed('steelMill', '钢厂'),
    typed('deliverBz', '交货日期'),
    { name: 'deliverNote', label: '交货地点', kind: 'fixed', when: collected },
    { ...typed('deliverNote', '交货地点'), when: (line) => !collected(line) },
    typed('execStandard', '执行标准'),
    typed('deliverState', '交货状态'),
    typed('detailNote', '备注'),
  ]
  const form = useForm(
    fields,
    stored && {
      ...stored,
      kcs: stored.kcl,
      itemNote: itemOf(stored.itemNo, stored.itemNote, stored.graphNo, stored.grade),
    },
  )

  /** The fields to send. Waits for the benchmark: without it, no price would need an approval. */
  async function toSend() {
    await pricing
    if (pricing && !prices) await askBenchmark(form.values)
    if (pricing && !prices) return
    return { resourceType: form.values.resourceType, ...form.toSend() }
  }
  return { form, toSend }
}
