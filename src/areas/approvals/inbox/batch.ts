import { made, main } from '@/core/backends'
import { setBadge } from '@/core/push/icon-badge'
import { session } from '@/core/session'
import { alert, confirm, toast } from '@/phone/dialogs'
import { play, prepare } from '@/phone/sound'
import { startWaiting } from '@/phone/waiting'
import { nameOfTask, type Task, taskParams } from './records'

/**
 * Approves tasks one by one and reports the failures. `touch` tells the list which task it is about. Returns true if the
 * list must be reloaded.
 */
export async function agreeToAll(
  tasks: Task[],
  processCode: string,
  period: { year: string; month: string },
  touch: (task: Task) => void,
) {
  if (!tasks.length) return void alert('请选择您要待审批的事项')
  if (!(await confirm(`您勾选了【${tasks.length}】个事项，确定审批通过吗？`))) return
  prepare('js/1.mp3')
  const failures: string[] = []
  /** Tasks whose request got no answer: those that have left the list since, and the others. */
  const perhaps: string[] = []
  const unclear: string[] = []
  let unsent = 0
  let accepted = 0
  let lost = 0
  const wait = startWaiting('', true)
  try {
    for (const [at, task] of tasks.entries()) {
      wait.tell(`正在审批 ${at + 1}/${tasks.length}`)
      touch(task)
      const { sumApply: auditNum, equiPmentNo: _, ...fields } = taskParams(task, processCode, period)
      const reply = await main.change(
        'processinfo/updateAuditType',
        { ...fields, auditNum, auditId: 'Y', auditNote: '同意', empNo: session.username, deptNo: session.deptNo },
        { waiting: false, failure: false, refusal: false },
      )
      const name = nameOfTask(task)
      if (reply.unsent) {
        unsent = tasks.length - at
        break
      }
      if (reply.ok) accepted++
      if (reply === made) perhaps.push(name)
      else if (reply.lost) unclear.push(name)
      else if (reply.ok) toast(reply.returnMessage)
      else failures.push(`${name}：${reply.returnMessage || '操作没有成功'}`)
      lost = reply.lost ? lost + 1 : 0
      // Offline, every further task would block the screen until its time-out.
      if (lost === 2) {
        unsent = tasks.length - at - 1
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
  const listed = (heading: string, tasks: string[]) =>
    tasks.length && [heading, ...tasks.map((task, at) => `${at + 1}、${task}`)].join('\n')
  const messages = [
    listed('以下事项没有审批通过：', failures),
    listed('以下事项可能已生效：', perhaps),
    listed('网络连接失败，以下事项结果未知，请在列表中核对：', unclear),
    unsent && `其余 ${unsent} 项没有提交`,
  ].filter(Boolean)
  if (messages.length) void alert(messages.join('\n\n'), { list: true })
  return true
}
