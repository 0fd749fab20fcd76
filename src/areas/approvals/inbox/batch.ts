import { alert, confirm, toast } from '@/phone/dialogs'
import { play, prepare } from '@/phone/sound'
import { startWaiting } from '@/phone/waiting'
import { main } from '@/core/backends'
import { setBadge } from '@/core/icon-badge'
import { session } from '@/core/session'
import { type Task, taskParams } from './records'

/** Agrees to tasks one after the other and tells which did not pass; true when the list has to be read anew. */
export async function agreeToAll(tasks: Task[], processCode: string, period: { year: string; month: string }) {
  if (!tasks.length) return void alert('请选择您要待审批的事项')
  if (!(await confirm(`您勾选了【${tasks.length}】个事项，确定审批通过吗？`))) return
  prepare('js/1.mp3')
  const failures: string[] = []
  let accepted = 0
  let lost = 0
  const wait = startWaiting('', true)
  try {
    for (const [at, task] of tasks.entries()) {
      wait.tell(`正在审批 ${at + 1}/${tasks.length}`)
      const { sumApply: auditNum, equiPmentNo: _, ...fields } = taskParams(task, processCode, period)
      const reply = await main.change(
        'processinfo/updateAuditType',
        { ...fields, auditNum, auditId: 'Y', auditNote: '同意', empNo: session.username, deptNo: session.deptNo },
        { waiting: false, refusal: false },
      )
      if (reply.ok) {
        accepted++
        toast(reply.returnMessage)
      } else
        failures.push(`${task.PROCESS_TITLE || task.EMP_NAME}：${reply.lost ? '网络连接失败' : reply.returnMessage}`)
      lost = reply.lost ? lost + 1 : 0
      // Without a network each further task would lock the phone for the whole time-out.
      if (lost === 2 && at + 1 < tasks.length) {
        failures.push(`其余 ${tasks.length - at - 1} 项没有提交`)
        break
      }
    }
  } finally {
    wait.end()
  }
  if (accepted) {
    play('js/1.mp3')
    void setBadge({ quiet: true })
  }
  if (failures.length) void alert(failures.join('\n'), { title: '以下事项没有审批通过' })
  return true
}
