import { computed, reactive, type Ref, ref, watch } from 'vue'
import { made, main, newest, notRefused } from '@/core/backends'
import { session } from '@/core/session'
import { sameText, toText } from '@/core/values'
import type { Photo } from '@/phone/camera/pictures'
import { toast } from '@/phone/dialogs'
import { useWindow } from '@/phone/windows'
import { useChoices } from '@/ui/fields/choices'
import type { Values } from '@/ui/fields/form'
import type { RepairRequest } from '../../repairs/records'
import { siteNames, siteValues } from '../../site'
import type { ReportCustomer, ReportRow } from '../records'
import { draft, draftNames } from './draft'
import type { Item } from './report'
import type { ReportEntries } from './report-form'

const textNames = ['researchSituation', 'solutionRemark', 'businessImpact', 'proposal'] as const

/** The photos of drafts by their addresses, which the draft stores: they outlast the page, but not the app. */
const taken = new Map<string, Photo>()

/** The parts that only a new report has: the choice of its repair request, the data of its mine, and the draft. */
export function useNewReport(values: Values<ReportEntries>, items: Ref<Item[]>, photos: Ref<Photo[]>, wId: unknown) {
  const { beforeBack } = useWindow()
  const first = items.value[0]!
  draft.claim()
  /** The request to choose once the list has loaded; what is typed before that belongs to it. */
  let awaited = toText(wId || draft.get('warrantyBillId'))
  let keeping = true
  /** Fills fields without writing them into the draft. */
  function put(more: Values) {
    const before = keeping
    keeping = false
    Object.assign(values, more)
    keeping = before
  }
  /** The request of the draft, if its report may exist. */
  const doubtful = draft.sent() === draft.get('warrantyBillId') && draft.sent()
  /** Empty the fields that still contain what the draft has put there. */
  const undo: (() => unknown)[] = []
  for (const name of draftNames) {
    const holder: Values = name in first ? (first as Item & Values) : values
    const [empty, kept] = [holder[name]!, draft.get(name)]
    if (kept && name !== 'warrantyBillId') {
      holder[name] = kept
      undo.push(() => holder[name] === kept && (holder[name] = empty))
    }
    watch(
      () => holder[name]!,
      (value) => keeping && draft.set(name, value),
      { flush: 'sync' },
    )
  }
  for (const name of siteNames)
    watch(
      () => values[name],
      (value) => keeping && draft.setSite(values.warrantyBillId || awaited, name, value),
      { flush: 'sync' },
    )
  draft.adoptSite(awaited)
  put(draft.site(awaited))

  // When another request is chosen, texts and photos stay, as the first choice may have been a mistake. `hasStrays`
  // warns as long as one of them was made for another request than the chosen one.
  const pieces = () =>
    [
      // The page itself fills in the first four characters.
      values.constructionNo.length > 4 && values.constructionNo,
      ...textNames.map((name) => values[name]),
      ...items.value.map(({ description }) => description),
      ...photos.value.map(({ picture }) => picture),
    ].filter((piece) => !!piece)
  /** Piece → the request that it was made for. */
  const madeFor = ref(draft.madeFor())
  const hadPhotos = Object.keys(madeFor.value).some((piece) => piece.startsWith('blob:'))
  photos.value = Object.keys(madeFor.value).flatMap((piece) => taken.get(piece) ?? [])
  watch(photos, (all) => all.forEach((photo) => taken.set(photo.picture, photo)))
  watch([() => pieces().join('\n'), () => values.warrantyBillId], ([, request]) => {
    madeFor.value = Object.fromEntries(
      pieces().map((piece) => [piece, madeFor.value[piece as string] || request || awaited]),
    )
    if (keeping) draft.set('madeFor', JSON.stringify(madeFor.value))
  })
  const hasStrays = computed(
    () =>
      !!values.warrantyBillId &&
      Object.values(madeFor.value).some((request) => request && request !== values.warrantyBillId),
  )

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
      if (doubtful && offered.length && !offer(doubtful)) {
        undo.forEach((empty) => empty())
        photos.value = photos.value.filter(({ picture }) => madeFor.value[picture] !== doubtful)
        // They are uploaded only after the answer that was lost.
        toast(`上一张反馈单已经保存${hadPhotos ? '，但没有照片，请在列表中点击修改补上' : ''}`, { long: true })
      }
      if (offered.length) draft.set('sent', '')
      if (offer(awaited)) values.warrantyBillId = awaited
      else showCustomer()
      awaited = ''
    },
  )

  const latest = newest()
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
      ...draft.site(values.warrantyBillId),
    })
  }
  async function askCustomer() {
    const { warrantyBillId, customerNo, cdeptCode } = values
    customerState.value = customerNo ? 'loading' : 'known'
    if (!customerNo) return
    const options = { bare: true, waiting: false, failure: false } as const
    const request = main.read<ReportCustomer>('app/customer/getAll', { customerNo, cdeptCode }, options)
    const reply = await latest(request)
    if (!reply || warrantyBillId !== values.warrantyBillId) return
    if (reply.ok) showCustomer(reply.beans?.[0])
    customerState.value = reply.ok ? 'known' : 'failed'
  }
  watch(
    () => values.warrantyBillId,
    (request) => {
      draft.adoptSite(request)
      // Clears the old mine's data before the new one has loaded.
      showCustomer()
      void askCustomer()
    },
    { flush: 'sync' },
  )

  // Runs after the question about photos that have not been uploaded: if they would be missing, they are gone.
  beforeBack(() => void (draft.sent() && taken.clear()))

  /** The report is saved: the draft is no longer needed. */
  function endDraft() {
    keeping = false
    draft.clear()
  }
  return reactive({ requests, hasStrays, refused: draft.refused, customerState, askCustomer, put, endDraft })
}

/** Finds a new report whose answer was lost in the engineer's list; `unclear` if it may be on the next page. */
export async function findReport({ warrantyBillId, customerName }: Values<ReportEntries>) {
  const fields = { limit: 10, pageNumber: 1, fuzzyQuery: customerName }
  const { ok, beans = [] } = await main.read<ReportRow>('app/ExceptionInfo/getList', fields)
  const found = beans.find((row) => sameText(row.WARRANTY_BILL_ID, warrantyBillId))
  if (found) return { ...made, bean: { eid: found.EID, transNo: found.transNo } }
  return ok && beans.length < fields.limit ? undefined : 'unclear'
}
