import { bare, type Company, type Row } from '../company'
import { liesIn, lineOf, unit, units } from '../shared/departments'
import { nameOf, officerOf } from './common'
import { classes, levels, methods, outsideUnits } from './dictionaries'

// Used by both inspections and hazards: dictionaries, the organisation, officers and employees.
export default ({ safety, actor, person }: Company) => {
  const dictionary = (name: string, rows: (fields: Row) => unknown[]) =>
    safety(`app/ehsDictionaryInterface/${name}`, (fields) => bare(rows(fields)))

  dictionary('getEhsHiddenDangerLevellist', ({ levelType }) => levels.filter(({ type }) => type === Number(levelType)))
  dictionary('getEhsPunishStandardlist', ({ punishStandardType: type }) =>
    methods.filter(({ types }) => !type || types.includes(Number(type))),
  )
  dictionary('getEhsRiskDangerTypelist', () => classes)
  safety('app/highRiskRecord/partyTheThird', () => bare(outsideUnits))

  /** All units of the user's company; his own are marked. */
  function tree() {
    const own = actor()?.unitId
    const company = lineOf(unit(own))[0]
    return units
      .filter(({ id }) => liesIn(id, company?.id))
      .map(({ id, name, level, parent }) => ({
        deptId: Number(id),
        deptName: name,
        deptLevel: level,
        parentId: Number(parent?.id ?? -12),
        delFlag: Number(liesIn(own, id)),
      }))
  }
  dictionary('getNewDeptSelectData/:user', tree)
  dictionary('getDeptSelectData/:user', tree)

  for (const action of ['selectAcceptorName', 'selectAcceptorNames'])
    safety(`app/ehsHiddenTroubleAccount/${action}`, ({ deptId }) => {
      const acceptorId = officerOf(deptId)
      if (!acceptorId) return bare([])
      return bare([{ acceptorId, acceptorName: nameOf(acceptorId), deptName: person(acceptorId)!.deptName }])
    })

  safety('app/ehsHiddenTroubleAccount/setUserIdDeptByEmpNo/:number', (_, { path }) => {
    const found = person(path.number!)
    if (!found) return bare(null)
    return bare({ userId: found.employeeNo, userName: found.name, deptId: found.deptNo, deptName: found.deptName })
  })
}
