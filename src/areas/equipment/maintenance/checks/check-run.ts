import { computed, reactive, ref, watch } from 'vue'
import { main, notRefused } from '@/core/backends'
import { sameText } from '@/core/values'
import { type Photo, photoText } from '@/phone/camera/pictures'
import { alert, toast } from '@/phone/dialogs'
import { byPosition } from '../../lists'
import type { Machine } from '../../machine'
import { me } from '../../role'
import type { CheckItem } from './checks'
import { type Answer, type Fault, findFault, storedFault, storeFault } from './faults'

export interface Step extends CheckItem {
  answered: boolean
  /** Its answer is being sent. */
  sending?: boolean
  choice?: '正常' | '异常'
  fault: Fault
  /** The fault was filed in an earlier check, and may have been repaired. */
  carried?: boolean
}

const sending = '正在提交。。。'

/** The check of a machine, position by position. */
export function useCheckRun() {
  const stage = ref<'start' | 'checking' | 'finished'>('start')
  const steps = ref<Step[]>([])
  const photos = ref<Photo[]>([])
  let checked: Machine & ReturnType<typeof me>
  let recordId: string
  /** What one employee has begun is not in the form of the next one on this phone. */
  const keyOf = (item: CheckItem) => `${checked.employeeNo}/${checked.machineId}/${item.id}`
  const note = (item: CheckItem, fault?: Fault) => storeFault(keyOf(item), recordId, fault)

  const positions = computed(() => byPosition(steps.value))
  const current = computed(
    () => positions.value.find(({ items }) => items.some((one) => !one.answered)) ?? positions.value.at(-1),
  )
  const answered = computed(() => steps.value.filter((one) => one.answered).length)
  const complete = computed(() => answered.value === steps.value.length)
  const counter = computed(() => {
    const answeredNow = steps.value.some((one) => one.answered && !one.recordId)
    return `当前点检${answeredNow ? ':' : ''}${Math.min(answered.value + 1, steps.value.length)}/${steps.value.length}`
  })
  // They belong to one position, and have been sent when all is answered.
  watch([() => current.value?.position, complete], () => (photos.value = []))

  function stepOf(item: CheckItem): Step {
    if (item.recordId) note(item)
    const fault = storedFault(keyOf(item), recordId)
    const stored = sameText(item.equipmentStatus, 1) ? '正常' : '异常'
    return {
      ...item,
      answered: !!item.recordId,
      choice: item.recordId ? stored : fault && '异常',
      fault: fault ?? { exceptionContent: '' },
      carried: !!fault && fault.recordId !== recordId,
    }
  }

  async function start(machine: Machine) {
    checked = { ...machine, ...me() }
    // Only opens the check, and resumes one that exists.
    const options = { refusal: false, background: true } as const
    const reply = await main.change<CheckItem, string>('product/checkrecord/insertProductCheckRecord', checked, options)
    if (reply.lost) return
    if (!reply.ok || !reply.object || !reply.beans?.length) {
      const done = sameText(reply.returnCode, -1)
      if (done) stage.value = 'finished'
      const why = sameText(reply.returnCode, -2) ? '设备不需要点检!' : !reply.ok && reply.returnMessage
      return toast(done ? '设备已点检!' : why || '没有取得点检项目，请联系管理员!')
    }
    recordId = reply.object
    steps.value = reply.beans.map(stepOf)
    stage.value = 'checking'
    if (complete.value) await end()
  }

  async function end() {
    const fields = { checkStatus: 3, id: recordId }
    const options = { waiting: sending, success: notRefused }
    const reply = await main.change('product/checkrecord/updateProductCheckRecord', fields, options)
    if (reply.ok) stage.value = 'finished'
  }

  async function answer(step: Step, { equipmentStatus, exceptionId }: Answer) {
    const position = current.value!.position
    const fields = {
      checkPicStr: photoText(photos.value) || undefined,
      first: answered.value ? undefined : 1,
      recordId,
      equipmentStatus,
      checkConfigId: step.id,
      exceptionId,
    }
    const options = { waiting: '正在提交,请稍后', success: notRefused, idempotent: true }
    step.sending = true
    const reply = await main.change('product/checkresult/insertCheckedResult', fields, options)
    step.sending = false
    if (!reply.ok) return false
    step.answered = true
    note(step)
    // Closes the other open forms, which keep what was typed.
    for (const one of steps.value) if (!one.answered && !one.fault.filed) one.choice = undefined
    if (complete.value) await end()
    else if (current.value!.position !== position) toast('点检成功,开始下一个部位！')
    return true
  }

  async function choose(step: Step, choice: Step['choice']) {
    const before = step.choice
    step.choice = choice
    if (choice === '正常' && !(await answer(step, { equipmentStatus: 1 }))) step.choice = before
  }

  /** Saves the fault as a repair order or an exception, and returns the item's answer. */
  async function file(step: Step): Promise<Answer | undefined> {
    const { processMode, exceptionType, exceptionContent } = step.fault
    const entered = { processMode, exceptionType, exceptionContent }
    const order = {
      repairImgStr: photoText(photos.value),
      faultType: exceptionType,
      machineId: checked.machineId,
      repairEmployeeNo: checked.employeeNo,
      repairEmployeeName: checked.employeeName,
      repairDesc: exceptionContent,
    }
    const reply = await main.change<never, string>(
      processMode === 2 ? 'produce/repair/saveRepair' : 'product/excep/insertProductExceptionItem',
      processMode === 2 ? order : { ...checked, ...entered },
      // After a lost answer, `findFault` shows whether it has arrived.
      { waiting: sending, idempotent: true },
    )
    if (reply.lost && !reply.unsent) note(step, Object.assign(step.fault, { sent: entered }))
    if (!reply.ok) return
    return processMode === 2 ? { equipmentStatus: 3 } : { equipmentStatus: 2, exceptionId: reply.object }
  }

  async function submit(step: Step) {
    const { fault } = step
    let done = fault.processMode === 2 ? '报修已提交！' : '点检异常提交成功！'
    if (!fault.filed) {
      const others = steps.value.map((one) => one.fault.filed?.exceptionId)
      const before = fault.sent && (await findFault(fault.sent, checked, others))
      if (fault.sent && before === undefined) return
      const filed = before || (await file(step))
      if (!filed) return
      if (before && fault.exceptionContent !== fault.sent!.exceptionContent)
        done = '上一次提交已经保存，以当时的内容为准'
      note(step, Object.assign(fault, before && fault.sent, { filed }))
    }
    // Shown last, since it would cover the message if the answer fails.
    if (await answer(step, fault.filed!)) void alert(done)
  }

  return reactive({ stage, current, counter, complete, photos, start, choose, submit, end })
}
