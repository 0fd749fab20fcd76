/*
 * Serves the three menus of the app and the numbers of waiting items on their cells. `cellsOf`
 * decides which cells the signed-in employee may see, and the menu as well as the counts go
 * through it, so a hidden cell never adds to a count. The numbers themselves come from functions
 * in `badges`, found by the id of the cell. The last part returns the addresses of the outside
 * platforms.
 */
import type { ServerCell } from '@/areas/main/tabs/cells'
import type { WaitingMessages, WaitingReports, WaitingSafety, WaitingTasks } from '@/areas/main/tabs/counts'
import { type Cell, type Company, refuse, type Tab } from '../company'

/**
 * The first five characters of a menu code choose the tab.
 */
const tabs: Record<string, Tab> = { APPSP: 'approve', APPCX: 'query', APPYW: 'service' }
/** Actions that return an employee's address in another system. */
const platforms = {
  'krvxOAMessage/getOAPTUrl': 'oa',
  'krvxAppTravel/getTravelOnBusinessUrl': 'travel',
  'krvxYktTerrace/getYktPTUrl': 'card',
  'krvxYktTerrace/getYktPTFKUrl': 'visitors',
  'krvxZHZJSystem/getZHZJPTUrl': 'funds',
}

export default ({ main, menu, cells, badges, actor, employee }: Company) => {
  // A cell without roles is open to everyone, and an administrator passes each test of roles.
  // Without `book`, cells of all books are included, which is what the counts use.
  function cellsOf(tab: Tab, book?: string) {
    const person = actor()
    const allowed = cells[tab].filter(
      ({ roles, books }) =>
        (!roles || person?.isAdmin || roles.some((role) => person?.roles.includes(role))) &&
        (!book || !books || books.some((one) => one === book)),
    )
    // Different roles can have different pages under the same id; the administrator gets the first.
    return allowed.filter((cell, at) => allowed.findIndex(({ id }) => id === cell.id) === at)
  }
  // A cell whose id has no function in `badges` counts as 0.
  const waiting = (cell: Cell) => badges.get(cell.id)?.(employee()) ?? 0
  // Looks in the service menu only, and gives 0 if the employee does not have the cell.
  const waitingUnder = (id: string) => {
    const cell = cellsOf('service').find((one) => one.id === id)
    return cell ? waiting(cell) : 0
  }

  main('app/menu/queryMenusTree', ({ userId, menuCode = '' }) => {
    // 'APPCXGXGS' gives the code 'APPCX' and the book 'GXGS'; 'APPSP' alone gets the book 'JT'. A
    // code of another form leaves `code` undefined, finds no tab and is refused.
    const [, code, book = 'JT'] = /^(APP..)(YYDK|GXGS)?$/.exec(menuCode) ?? []
    const tab = tabs[code ?? '']
    if (!tab || !userId || userId !== employee()) return refuse('您没有此菜单的权限')
    // The fields are copied one by one so that roles, books and other internal settings stay out
    // of the reply.
    const children = cellsOf(tab, book).map(({ id, text, group, url, butCode, butName }): ServerCell => ({
      id,
      text,
      group,
      url,
      butCode,
      butName,
    }))
    return { beans: [{ id: menuCode, text: '菜单', children }] }
  })

  const outside = { OAPT: 'OA平台', CLPT: '差旅平台', YKTPT: '一卡通平台', YKTPTFK: '访客审批', ZHZJPT: '资金平台' }
  for (const [id, text] of Object.entries(outside))
    menu('approve', { id, text, group: '外部系统', roles: ['approver'] })

  // Another employee's number gets an empty list, not a refusal. Cells with nothing waiting are
  // left out, so the badge only adds up real counts.
  main('app/push/getuNNumByEmpAndCode', ({ empNo }) => {
    if (empNo !== employee()) return { beans: [] }
    const tasks = cellsOf('approve').map((cell): WaitingTasks => ({ auditTypeCode: cell.id, NUM: waiting(cell) }))
    return { beans: tasks.filter(({ NUM }) => NUM) }
  })
  main('app/push/getuNNumByEmpAndCodeService', ({ empNo }) => {
    const object: WaitingMessages = { COUNT: empNo === employee() ? waitingUnder('WDXX') : 0 }
    return { object }
  })
  // No number is taken from the request here: the counts are those of the signed-in employee.
  main('app/information/getPushCount', () => {
    const bean: WaitingReports = {
      informationCount: waitingUnder('BDSH'),
      warrantyBillCount: waitingUnder('bxsh'),
      informationYACount: waitingUnder('yybxsh'),
      excepAuditBillCount: waitingUnder('yhfksh'),
    }
    return { bean }
  })
  main('app/push/queryEHSCode', () => {
    const bean: WaitingSafety = {
      myfuze: waitingUnder('WFZYH'),
      mytask: waitingUnder('WDXJRW'),
      myverify: waitingUnder('FXSH'),
      myhigh: waitingUnder('WDGWZF'),
    }
    return { bean }
  })

  for (const [action, system] of Object.entries(platforms))
    main(action, ({ toUserId, empNo }, { origin }) => {
      // The number may come under either name. It has to be that of the signed-in employee, so
      // nobody gets an address for a colleague's account.
      const account = toUserId ?? empNo
      if (!account || account !== employee()) return refuse('没有找到该员工的账号')
      return { object: `${origin}/outside/platform/${system}?employee=${account}` }
    })
}
