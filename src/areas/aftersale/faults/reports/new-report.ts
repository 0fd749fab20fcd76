import { computed, reactive, type Ref, ref, watch } from 'vue'
import { main, notRefused } from '@/core/backends'
import { session } from '@/core/session'
import { sameText, toText } from '@/core/values'
import type { Photo } from '@/phone/camera/pictures'
import { confirm, toast } from '@/phone/dialogs'
import { useChoices } from '@/ui/fields/choices'
import type { Values } from '@/ui/fields/form'
import type { RepairRequest } from '../../repairs/records'
import { siteNames, siteValues } from '../../site'
import type { ReportCustomer } from '../records'
import { draft, entryNames } from './draft'
import { type Item, newItem } from './report'
import type { ReportEntries } from './report-form'

interface ReportForm {
  values: Values<ReportEntries>
  saved: () => void
}

/** The parts that only a new report has: the draft, the choice of its repair request, and the data of its mine. */
export function useNewReport(form: ReportForm, items: Ref<Item[]>, photos: Ref<Photo[]>, wId: unknown) {
  const { values } = form
  draft.claim()
  draft.keepSite()
  /** The request to choose once the list has loaded; site values that are typed before belong to it. */
  let awaited = toText(wId || draft.get('warrantyBillId'))

  for (const name of entryNames) values[name] = draft.get(name) || values[name]
  Object.assign(values, draft.site(awaited))
  items.value = draft.items()
  photos.value = draft.photos()
  const lostPhotos = Number(draft.get('photos') ?? 0) - photos.value.length

  let keeping = true
  /** Fills fields without writing them into the draft. */
  function put(more: Partial<Values<ReportEntries>>) {
    const before = keeping
    keeping = false
    Object.assign(values, more)
    keeping = before
  }
  function store<N extends keyof ReportEntries>(names: readonly N[], write: (name: N, text: string) => unknown) {
    for (const name of names)
      watch(
        () => values[name],
        (text) => keeping && write(name, text),
        { flush: 'sync' },
      )
  }
  store(['warrantyBillId', ...entryNames], draft.set)
  store(siteNames, (name, text) => draft.setSite(values.warrantyBillId || awaited, name, text))
  watch(items, (all) => keeping && draft.setItems(all), { deep: true })
  watch(photos, (all) => keeping && draft.setPhotos(all))
  /** The report is saved: the draft is no longer needed. */
  function endDraft() {
    keeping = false
    draft.clear()
  }

  const isBlank =
    !photos.value.length &&
    items.value.every(({ description }) => !description) &&
    entryNames.every((name) => !draft.get(name))
  /** The request for which a restored draft was written; empty once the engineer has decided what becomes of it. */
  const restoredFor = ref(isBlank ? '' : draft.get('restoredFor') || draft.get('warrantyBillId') || '')
  watch(restoredFor, (request) => keeping && draft.set('restoredFor', request), { immediate: true })
  function keep() {
    restoredFor.value = ''
    draft.set('warrantyBillId', values.warrantyBillId)
  }
  async function discard() {
    if (!(await confirm('确定清空填写的内容和照片吗？'))) return
    for (const name of entryNames) values[name] = ''
    items.value = [newItem()]
    photos.value = []
    keep()
  }

  let offered: RepairRequest[] = []
  const offer = (id: unknown) => offered.find((one) => sameText(one.warrantyBillId, id))
  async function askRequests() {
    const reply = await main.read<RepairRequest>(
      'app/warrantyBill/getUnFeedBackOfAll',
      { afterSalePersonId: session.userId },
      { bare: true, waiting: false, failure: false, success: notRefused },
    )
    offered = (reply.beans ?? []).filter((one) => one.bracketType)
    return { ...reply, beans: offered }
  }
  /** The support model, with the mine's name where several requests have the same model. */
  const nameOf = (row: RepairRequest) =>
    offered.some((other) => other !== row && other.bracketType === row.bracketType)
      ? `${row.bracketType}（${row.CUSTOMERNAME ?? row.warrantyBillId}）`
      : row.bracketType
  const requests = useChoices(askRequests, 'warrantyBillId', nameOf)
  watch(
    () => requests.rows,
    () => {
      if (offer(awaited)) values.warrantyBillId = awaited
      else showCustomer()
      awaited = ''
      // If the request no longer waits, the report has probably been saved, and gets its photos there.
      if (lostPhotos > 0 && (!restoredFor.value || offer(restoredFor.value)))
        toast(`上次添加的${lostPhotos}张照片没有保留，请重新添加`, { long: true })
      draft.setPhotos(photos.value)
    },
  )
  const stray = computed(() => {
    if (requests.state !== 'known' || !restoredFor.value || restoredFor.value === values.warrantyBillId) return ''
    const request = offer(restoredFor.value)
    return request ? `上次的内容是为“${nameOf(request)}”填写的` : '上次的内容可能已经保存，请在异常列表中核对'
  })

  const customerState = ref<'loading' | 'failed' | 'known'>('known')
  function showCustomer(customer: Partial<ReportCustomer> = {}) {
    const request = offer(values.warrantyBillId)
    put({
      customerId: toText(customer.cid),
      areaName: toText(customer.areaName),
      areaCode: toText(customer.areaCode),
      customerName: toText(customer.CDEPT_NAME),
      customerNo: toText(request?.customerId),
      cdeptCode: toText(request?.cdeptCode),
      ...siteValues(customer),
    })
    form.saved()
    put(draft.site(values.warrantyBillId))
  }
  async function askCustomer() {
    const { warrantyBillId, customerNo, cdeptCode } = values
    customerState.value = customerNo ? 'loading' : 'known'
    if (!customerNo) return
    const options = { bare: true, waiting: false, failure: false } as const
    const reply = await main.read<ReportCustomer>('app/customer/getAll', { customerNo, cdeptCode }, options)
    if (warrantyBillId !== values.warrantyBillId) return
    if (reply.ok) showCustomer(reply.beans?.[0])
    customerState.value = reply.ok ? 'known' : 'failed'
  }
  watch(
    () => values.warrantyBillId,
    () => {
      // Clears the old mine's data before the new one has loaded.
      showCustomer()
      void askCustomer()
    },
    { flush: 'sync' },
  )

  return reactive({ requests, stray, keep, discard, refused: draft.refused, customerState, askCustomer, put, endDraft })
}
