import { ref } from 'vue'
import { session } from '@/core/session'
import { store } from '@/phone/store'
import { siteNames } from '../../site'

/** The form fields that the draft keeps; of the problem items it keeps the first. */
export const draftNames = [
  'warrantyBillId',
  'problemLevel',
  'defectGrade',
  'runPhase',
  'isGuaranteePeriod',
  'state',
  'constructionNo',
  'researchSituation',
  'analysisOfCauses',
  'solution',
  'solutionRemark',
  'businessImpact',
  'proposal',
  'problemType',
  'description',
]
const key = (name: string) => `ls-${name}`
const allNames = [...draftNames, ...siteNames, 'siteOf', 'madeFor', 'sent']
/** Marks site values that were typed before a repair request was chosen. */
const noRequest = '-'
const readTexts = (name: string) =>
  store.read<Record<string, string>>(key(name), (texts) =>
    Object.values(texts).every((text) => typeof text === 'string'),
  ) ?? {}

/** The half-filled form, kept on the phone for the employee who typed it. */
export const draft = {
  get: (name: string) => store.get(key(name)) ?? undefined,
  set(name: string, value: string) {
    if (!store.set(key(name), value)) draft.refused.value = true
  },
  /** The phone does not store the draft: it ends with the app. */
  refused: ref(false),
  /** The request for which it was sent without an answer: its report may exist. */
  sent: () => draft.get('sent') || undefined,
  /** Piece of text, or address of a photo → the request that it was made for. */
  madeFor: () => readTexts('madeFor'),
  clear: () => allNames.forEach((name) => draft.set(name, '')),
  /** Switches to the draft of the employee who is signed in; a colleague's is kept until he signs in again. */
  claim() {
    draft.refused.value = false
    const [last, own] = [draft.get('employee'), session.username]
    if (last === own) return
    if (last) store.write(key(`aside-${last}`), Object.fromEntries(allNames.map((name) => [name, draft.get(name)])))
    const aside = readTexts(`aside-${own}`)
    store.remove(key(`aside-${own}`), ...allNames.map(key))
    for (const [name, value] of Object.entries(aside)) draft.set(name, value)
    draft.set('employee', own)
  },

  /** Site values count only for the repair request they were typed for: another request is another mine. */
  setSite(request: string, name: string, value: string) {
    if (draft.get('siteOf') !== (request || noRequest)) {
      draft.set('siteOf', request || noRequest)
      store.remove(...siteNames.map(key))
    }
    draft.set(name, value)
  },
  /** What was typed for this request, emptied fields included. */
  site(request: string) {
    if (draft.get('siteOf') !== (request || noRequest)) return {}
    const typed = siteNames.filter((name) => draft.get(name) !== undefined)
    return Object.fromEntries(typed.map((name) => [name, draft.get(name)!]))
  },
  /** Site values that were typed before a request was chosen now belong to this one. */
  adoptSite: (request: string) => void (request && draft.get('siteOf') === noRequest && draft.set('siteOf', request)),
}
