/*
 * Connects three outside approval systems to the approve tab, each with a cell, a badge and a
 * list, and adds the item pages and the expense bills. The items of a system are made once per
 * company and shared by its handlers. Its list hands the same objects to `documentAddress`, so a
 * decision on an item's page also changes the list and the badge.
 */
import type { OutsideItem } from '@/areas/approvals/outside/systems'
import { type Company, refuse } from '../../company'
import { billApprovals } from './bills'
import { documentAddress, documentPages } from './document-pages'
import { itemsOf } from './items'

/**
 * `name` selects the items, `family` prefixes the request paths, and `address` is the reply field
 * that carries the item's link.
 */
const systems = [
  { id: 'OASPLB', text: 'OA审批', family: 'krvxOAMessage', name: 'oa', page: 'oa', address: 'url' },
  { id: 'CLSPLB', text: '差旅审批', family: 'krvxAppTravel', name: 'travel', page: 'travel', address: 'url' },
  { id: 'ZHZJSPLB', text: '资金审批', family: 'krvxZHZJSystem', name: 'funds', page: 'zhzj', address: 'msgUrl' },
]

export default (company: Company) => {
  const { main, menu, badge, employee, now } = company

  for (const { id, text, family, name, page, address } of systems) {
    const items = itemsOf(name, now())
    const waitingFor = (empNo: string) => items.filter((one) => one.approver === empNo && one.state === 'waiting')
    menu('approve', { id, text, group: '外部系统', url: `service/${page}-approve-list`, roles: ['approver'] })
    badge(id, (empNo) => waitingFor(empNo).length)

    main(`${family}/getList`, ({ approverId, approveStatus }, { origin }) => {
      if (approverId !== employee()) return refuse('只能查看自己的审批')
      // Status '0' asks for waiting items; any other value returns the decided ones, agreed and
      // refused together.
      const own =
        approveStatus === '0'
          ? waitingFor(approverId)
          : items.filter((one) => one.approver === approverId && one.state !== 'waiting')
      return {
        beans: own.map((item): OutsideItem => {
          const { approver: _, key: __, state, ...record } = item
          const approveResult = { waiting: undefined, agreed: '1', refused: '0' }[state]
          // Building the link also registers the item, so its page answers only after a list has
          // contained it. It must be `item` itself, not the copy in `record`, or decisions would
          // not reach the list.
          return { ...record, approveResult, [address]: origin + documentAddress(item) }
        }),
      }
    })

    if (name !== 'funds')
      main(`${family}/batchApprove`, ({ approverId }, { json }) => {
        const wanted: { bpmid: string }[] = json?.djjh ?? []
        // An id that is not among the employee's waiting items becomes undefined, and one such gap
        // refuses the whole batch before any state changes.
        const own = wanted.map(({ bpmid }) => waitingFor(employee()).find((one) => one.taskId === bpmid))
        if (approverId !== employee() || !own.length || own.includes(undefined)) return refuse('事项不存在或已经审批')
        for (const item of own) item!.state = json.spzt === '1' ? 'agreed' : 'refused'
        return { returnMessage: '审批成功' }
      })
  }
  main('krvxOAMessage/getOpenOAptApproverUrl', ({ approverId, urlData }) =>
    approverId === employee() && urlData
      ? { object: `${urlData}${urlData.includes('?') ? '&' : '?'}user=${approverId}` }
      : refuse('没有找到该员工的账号'),
  )
  documentPages(company)
  billApprovals(company)
}
