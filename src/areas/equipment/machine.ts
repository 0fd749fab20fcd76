import { computed, reactive, ref, shallowRef } from 'vue'
import { main, newest, type Options } from '@/core/backends'
import { startRecord } from '@/core/requests/lost-changes'
import { toast } from '@/phone/dialogs'
import { store } from '@/phone/store'
import { useWindow } from '@/phone/windows'

/** The server sends more fields than these; a check sends all of them back. */
export interface Machine {
  machineId: string
  /** Its name. */
  machineFamily?: string
  /** Its model. */
  equipmentDesc?: string
  workDesc?: string
}
/** The same machine in the replies for repairs and shifts; `STR01` is its location. */
export interface Asset {
  MACHINE_ID: string
  EQUIPMENT_DESC?: string
  MACHINE_FAMILY?: string
  STR01?: string
}

/** The record; 'none' if the server has none, 'unknown' if the request failed. The user has already been told. */
export type Answer<T> = T | 'none' | 'unknown'
type LookUp<T> = (machineId: string) => Promise<Answer<T>>
export const isFound = <T>(answer: Answer<T>): answer is T => answer !== 'none' && answer !== 'unknown'

async function lookUp<T>(
  action: string,
  machineId: string,
  none: string,
  options: Options,
  noWorkArea?: string,
): Promise<Answer<T>> {
  const reply = await main.read<never, T>(action, { machineId }, { ...options, refusal: false })
  if (reply.ok && reply.object) return reply.object
  if (reply.lost) return 'unknown'
  const unplaced = Number(reply.returnCode) === -1
  toast(reply.ok ? none : (unplaced && noWorkArea) || reply.returnMessage || '操作没有成功，请重新尝试一下')
  return reply.ok || unplaced ? 'none' : 'unknown'
}
export const askForMachine = '请输入或扫描资产编号'
export const noSuchMachine = '设备不存在，请联系管理员!'
/** `noWorkArea` replaces the server's message about a machine without a work area. */
export const findMachine = (machineId: string, noWorkArea?: string) =>
  lookUp<Machine>('produce/eqpt/getInfoByMachine', machineId, noSuchMachine, { waiting: false }, noWorkArea)
export const noSuchAsset = '资产编号不存在，请重新输入!'
export const findAsset: LookUp<Asset> = (machineId) =>
  lookUp<Asset>('produce/eqpt/getByMachineId', machineId, noSuchAsset, {})

/**
 * The machine that a page is about, for a `MachineLine` with `v-model="machine.typed" @find="machine.find"`. `record`
 * is undefined while the field holds another number. A look-up that needs several requests returns their answers as one
 * record, or none of them.
 */
export function useMachine<T>(look: LookUp<T>) {
  const typed = ref('')
  const busy = ref(false)
  const found = shallowRef<{ machineId: string; record?: T }>()
  const record = computed(() => (found.value?.machineId === typed.value.trim() ? found.value.record : undefined))
  const latest = newest()
  const { self } = useWindow()

  /** Returns the record, unless the request failed or the number has changed meanwhile. */
  async function find(machineId: string) {
    typed.value = machineId
    busy.value = true
    const answer = await latest(look(machineId))
    if (!answer) return
    busy.value = false
    if (answer === 'unknown') return
    const machine = isFound(answer) ? answer : undefined
    found.value = { machineId, record: machine }
    if (machine) startRecord(self, machine)
    return record.value
  }
  return reactive({ typed, busy, record, find })
}

/**
 * Returns the function that opens the scanner; `take` gets the scanned number. The number is removed from the store at
 * once, so that it cannot be mistaken for a later scan.
 */
export function useScanner(take: (machineId: string) => unknown, { gallery = false } = {}) {
  const { open, on } = useWindow()
  on('refresh1', () => {
    const machineId = store.get('machineId')?.trim()
    store.remove('machineId')
    if (machineId) take(machineId)
  })
  return function scanQR() {
    store.remove('machineId')
    open(`service/equipment/${gallery ? 'inspection/' : ''}erweima`, {}, { id: 'erweima', fresh: true })
  }
}
