import type { Company } from '../company'
import { wallCodes } from '../wall-codes'
import { machines, special } from './machines'
import { equipment, progressOf } from './records'

const notes = {
  [special.halfChecked]: '今天点检了一半',
  [special.manyItems]: '项目很多',
  [special.noCheck]: '不需要点检',
  [special.noCarer]: '没有人负责',
  [special.noWorkArea]: '没有工区',
}

/** An existing record for each type of push message, preferably one that waits for someone. */
export function proposals(company: Company) {
  const { checks, findings, repairs, plans, swaps } = equipment(company)
  const waiting = <T extends { id: string }>(records: T[], waits: (one: T) => boolean) =>
    (records.find(waits) ?? records[0])?.id ?? ''
  const plan = (type: number) =>
    waiting(
      plans.filter((one) => one.type === type),
      (one) => progressOf(one) === 4,
    )
  return [
    waiting(checks, (one) => one.checkStatus === 1),
    waiting(findings, (one) => one.status === 4),
    waiting(repairs, (one) => one.repairStatus === '1'),
    plan(1),
    plan(2),
    waiting(swaps, (one) => !one.sbbzEmployeeNo),
    waiting(checks, (one) => one.checkStatus === 3),
    '',
  ]
}

/** The machines' codes on `/sandbox`, and a record for the push message chosen there. */
export function forTesters(company: Company) {
  company.section('设备二维码', () => {
    const codes = machines.map(({ machineId, machineFamily }): [string, string] => [
      machineId,
      `${machineId} ${machineFamily}${notes[machineId] ? `（${notes[machineId]}）` : ''}`,
    ])
    return `${wallCodes('贴在各台设备上的二维码：点开一个，用应用扫描', codes)}<script>
      const type = document.querySelector('[name=type]')
      const propose = () =>
        (document.querySelector('[name=objId]').value = ${JSON.stringify(proposals(company))}[type.value] ?? '')
      type.addEventListener('change', propose)
      // The browser restores the choice when the page is loaded again.
      addEventListener('pageshow', propose)</script>`
  })
}
