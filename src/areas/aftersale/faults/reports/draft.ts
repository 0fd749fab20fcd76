import { ref } from 'vue'
import { session } from '@/core/session'
import type { Photo } from '@/phone/camera/pictures'
import { store } from '@/phone/store'
import { siteNames } from '../../site'
import type { Item } from './report'

/** What the engineer enters about the fault, apart from its problem items. */
export const entryNames = [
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
] as const
const key = (name: string) => `ls-${name}`
const ofItems = ['problemType', 'description', 'moreItems']
const allNames = ['warrantyBillId', 'restoredFor', ...entryNames, ...ofItems, 'photos', ...siteNames, 'siteOf']
/** Marks site values that belong to whatever repair request is chosen. */
const anyRequest = '-'
const isSiteOf = (request: string) => [anyRequest, request || anyRequest].includes(draft.get('siteOf') ?? '')
/** The photos of each employee's draft: they outlast the page, but not the app. */
const photos = new Map<string, Photo[]>()

/** The half-filled form, kept on the phone for the employee who typed it. */
export const draft = {
  get: (name: string) => store.get(key(name)) ?? undefined,
  set(name: string, value: string) {
    if (!store.set(key(name), value)) draft.refused.value = true
  },
  /** The phone does not store the draft: it ends with the app. */
  refused: ref(false),
  clear() {
    for (const name of allNames) draft.set(name, '')
    photos.delete(session.username)
  },
  /** Switches to the draft of the employee who is signed in; a colleague's is kept until he signs in again. */
  claim() {
    draft.refused.value = false
    const [last, own] = [draft.get('employee'), session.username]
    if (last === own) return
    if (last) store.write(key(`aside-${last}`), Object.fromEntries(allNames.map((name) => [name, draft.get(name)])))
    const texts = Object.entries(store.read<Record<string, string>>(key(`aside-${own}`), Object.values) ?? {})
    store.remove(key(`aside-${own}`), ...allNames.map(key))
    for (const [name, value] of texts) draft.set(name, value)
    draft.set('employee', own)
  },

  /** The problem items; the first one has keys of its own. */
  items: (): Item[] => [
    { description: draft.get('description') ?? '', problemType: draft.get('problemType') || '1' },
    ...(store.read<Item[]>(key('moreItems'), (items) => items.every(({ problemType }) => problemType)) ?? []),
  ],
  setItems([first, ...more]: Item[]) {
    draft.set('description', first!.description)
    draft.set('problemType', first!.problemType)
    draft.set('moreItems', JSON.stringify(more))
  },
  photos: () => photos.get(session.username) ?? [],
  setPhotos(all: Photo[]) {
    photos.set(session.username, all)
    draft.set('photos', String(all.length))
  },

  /** Site values of an earlier visit stay with the request chosen then; those typed from now on follow to another. */
  keepSite: () => void (isSiteOf('') && draft.set('siteOf', draft.get('warrantyBillId') || anyRequest)),
  setSite(request: string, name: string, value: string) {
    if (!isSiteOf(request)) {
      draft.set('siteOf', anyRequest)
      store.remove(...siteNames.map(key))
    }
    draft.set(name, value)
  },
  /** What was typed for this request, emptied fields included. */
  site(request: string) {
    const typed = siteNames.filter((name) => isSiteOf(request) && draft.get(name) !== undefined)
    return Object.fromEntries(typed.map((name) => [name, draft.get(name)!]))
  },
}
