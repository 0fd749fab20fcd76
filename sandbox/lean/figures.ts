/*
 * Turns the improvement records and the medals earned with them into lists, rankings and totals
 * for the app. One path starts from the records, mostly the agreed ones, and the other from the
 * earnings, which have one employee, one improvement and a date per entry. Both are narrowed by
 * period, department or type, then grouped by ranked or cut into a page. Nothing is kept between
 * calls, so replies follow the records and the clock.
 */
import { month } from '@/core/clock'
import { cutPage, like, rate, sum } from '../shared/rows'
import type { Company, Row } from '../company'
import { departments } from '../shared/departments'
import { portrait } from '../files'
import {
  earnings,
  type Improvement,
  improvements,
  isTopic,
  leanTypes,
  resultOf,
  type State,
  stateOf,
  typeName,
} from '../shared/improvements'
import { within } from './rules'
import { nameOf, numbered, placeOf } from './staff'

/**
 * Rounds to two decimals and returns a number, which removes the noise of adding fractions: 0.1 +
 * 0.2 becomes 0.3.
 */
const tidy = (medals: number) => Number(medals.toFixed(2))

/** Sums up the medals by employee or department, in descending order. */
function ranked<T>(earned: T[], of: (one: T) => string, medals: (one: T) => number) {
  // Adds up the raw medals per key and rounds once at the end, so rounding errors do not pile up.
  // Equal sums keep the order in which their keys first occurred, because the sort is stable.
  const sums = new Map<string, number>()
  for (const one of earned) sums.set(of(one), (sums.get(of(one)) ?? 0) + medals(one))
  return [...sums].map(([key, all]) => ({ key, medals: tidy(all) })).sort((a, b) => b.medals - a.medals)
}

/** The statistics of the improvements, by the day of their last review. */
export function figures(company: Company) {
  const { main, people, person, employee, now } = company
  // The number must belong to a known person. The result is used without a check, so authors and
  // earners have to stay among the company's people.
  const place = (empNo: string) => placeOf(person(empNo)!)
  const membersOf = ({ id }: Improvement) => improvements(company).members.get(id) ?? []
  const agreed = () => improvements(company).records.filter((one) => stateOf(one) === 'agreed')
  // resultOf is taken to exist for each agreed improvement, so this filter must start from
  // agreed() and not from all records.
  const between = (fields: Row) => agreed().filter((one) => within(resultOf(one)!.date, fields.parm, fields.parm1))

  main('rawData/getDeptDataList', ({ dept, ...fields }) => {
    const counted = between(fields)
    const medals = earnings(company).filter(({ date }) => within(date, fields.parm, fields.parm1))
    // Here dept is a department's name, while rawData/getList compares it with the department's
    // number.
    const rows = departments
      .filter(({ name }) => !dept || name === dept)
      .map(({ id, name }) => {
        const staff = people.filter((one) => one.deptNo === id && !one.isAdmin)
        // A person counts once, however many improvements he took part in. With 3 of 12 staff
        // taking part, CANYU is 3 and LV is the rate of 3 to 12. Administrators are left out of
        // both.
        const taking = staff.filter(({ employeeNo }) =>
          counted.some((one) => membersOf(one).some(({ empNo }) => empNo === employeeNo)),
        )
        // GSS goes by the department of the author, GOLDMEDAL by that of each earner, so an
        // improvement made across departments counts for one of them but can bring medals to
        // several.
        return {
          DEPT_NAME: name,
          GSS: counted.filter(({ genEmp }) => place(genEmp).deptNo === id).length,
          GOLDMEDAL: tidy(
            sum(
              medals.filter(({ empNo }) => place(empNo).deptNo === id),
              (one) => one.medals,
            ),
          ),
          CANYU: taking.length,
          LV: rate(taking.length, staff.length),
        }
      })
    return { beans: cutPage(rows, fields) }
  })

  main('rawData/getList', ({ dept, type1, type2, ...fields }) => {
    // Two optional type filters: either may match, and with neither sent the types are not
    // restricted.
    const types = [type1, type2].filter(Boolean)
    const rows = between(fields)
      .filter((one) => !dept || place(one.genEmp).deptNo === dept)
      .filter((one) => !types.length || types.includes(one.typeId))
    return {
      beans: cutPage(rows, fields).map((one) => {
        const { date, scores, total, award, medals } = resultOf(one)!
        const { deptName, workName } = place(one.genEmp)
        return {
          id: one.id,
          motionName: one.name,
          DEPT_NAME: deptName,
          WORK_NAME: workName,
          genDate: one.genDate,
          thirdTime: date,
          THIRD_SCORE: total,
          MEDAL: medals,
          TYPE: typeName(one),
          ...Object.fromEntries(Object.entries(scores).map(([item, score]) => [item.toUpperCase(), score])),
          score: total,
          AWARD: award,
        }
      }),
    }
  })

  // The index that the app sends picks from this list, and the labels under auditId must stay in
  // the same order. Drafts are missing here, so no index reaches them.
  const states: State[] = ['waits', 'agreed', 'refused']
  main('myImprove/getList', ({ empNo, index, ...fields }) => ({
    beans: cutPage(
      improvements(company).records.filter(
        (one) =>
          stateOf(one) === states[Number(index)] &&
          (one.genEmp === empNo || membersOf(one).some((member) => member.empNo === empNo)),
      ),
      fields,
    ).map((one) => ({
      id: one.id,
      motionName: one.name,
      genDate: one.genDate,
      EMP_NO: one.genEmp,
      EMP_NAME: nameOf(company, one.genEmp),
      score: resultOf(one)?.total ?? '',
      auditId: ['审批中', '已审批', '已驳回'][Number(index)],
    })),
  }))

  // The score is an empty string as long as there is no result. T2 holds the department and
  // DEPT_NAME the workplace within it.
  const shown = (one: Improvement) => ({
    id: one.id,
    motionName: one.name,
    auditDate: one.genDate,
    TYPES: typeName(one),
    USERNAME: numbered(company, one.genEmp),
    T2: place(one.genEmp).deptName,
    DEPT_NAME: place(one.genEmp).workName,
    score: resultOf(one)?.total ?? '',
  })
  // Sorting in place is fine here because agreed() returns a new array from filter. Sorting the
  // records themselves would reorder them for other calls.
  main('myImprove/getGoodList', () => ({
    beans: agreed()
      .sort((a, b) => resultOf(b)!.total - resultOf(a)!.total)
      .slice(0, 12)
      .map(shown),
  }))
  // Leaves out topics and drafts but keeps waiting and refused proposals, unlike the list above.
  main('myImprove/getNewList', () => ({
    beans: improvements(company)
      .records.filter((one) => !isTopic(one) && stateOf(one) !== 'draft')
      .sort((a, b) => (a.genDate < b.genDate ? 1 : -1))
      .slice(0, 12)
      .map(shown),
  }))

  /** The ranking of this month. */
  const thisMonth = () => earnings(company).filter(({ date }) => within(date, month(now())))
  // Built afresh for each call, with one entry per employee who earned medals this month. Those
  // without any are absent, which the two lookups below have to allow for.
  const ranking = () =>
    ranked(
      thisMonth(),
      ({ empNo }) => empNo,
      ({ medals }) => medals,
    )
  main('rydt/getDept', () => ({
    beans: ranked(
      thisMonth(),
      ({ empNo }) => place(empNo).deptName,
      ({ medals }) => medals,
    ).map(({ key, medals }) => ({ deptName: key, goldmedal: medals })),
  }))
  main('rydt/getRydt', () => ({
    beans: ranking().map(({ key, medals }) => ({
      empNo: key,
      empName: nameOf(company, key),
      deptName: place(key).deptName,
      goldmedal: medals,
    })),
  }))
  // Sends one photo per number that is not empty, and the same portrait for each.
  main('rydt/getPhoto', ({ gjNo, yjNo, jjNo }) => ({
    beans: [gjNo, yjNo, jjNo].filter(Boolean).map(() => ({ photo: portrait })),
  }))
  main('rydt/getByEmpNo', ({ empNo }) => ({
    // A single record, where other replies have a list.
    beans: { goldmedal: ranking().find(({ key }) => key === empNo)?.medals ?? 0 },
  }))
  main('rydt/getCount', () => {
    const at = ranking().findIndex(({ key }) => key === employee())
    // Places count from 1: index 2 gives 3. An employee without medals comes after everyone
    // ranked, so with 8 in the ranking he gets 9.
    return { beans: [{ PAIMING: (at < 0 ? ranking().length : at) + 1 }] }
  })

  // Merges both kinds into one list of types. A code used in both would appear once, with the
  // proposal's name.
  const categories = { ...leanTypes.topic, ...leanTypes.proposal }
  main('myJz/getFL', () => ({ beans: Object.entries(categories).map(([FL, TAGS]) => ({ FL, TAGS })) }))
  main('myJz/getDept', ({ deptName = '' }) => ({
    beans: departments
      .filter(({ name }) => name.includes(deptName))
      .map(({ id, name }) => ({ DEPTNO: id, DEPTNAME: name })),
  }))
  // The filter behind both calls below, so that the list and its totals cover the same earnings
  // for the same fields.
  const counted = ({ deptNo, startDate, endDate, fl }: Row) =>
    earnings(company).filter(
      ({ empNo, one, date }) =>
        like(deptNo, place(empNo).deptNo) && like(fl, one.typeId) && within(date, startDate, endDate),
    )
  // One row per employee, ranked by medals. ROW1 is the place from 1, and EMP_NO holds how many
  // earnings he had, not his number.
  main('myJz/getList', (fields) => {
    const earned = counted(fields)
    return {
      beans: ranked(
        earned,
        ({ empNo }) => empNo,
        ({ medals }) => medals,
      ).map(({ key, medals }, at) => ({
        EMP_NAME: nameOf(company, key),
        ROW1: at + 1,
        DEPT_NAME: place(key).deptName,
        GOLDMEDAL: medals,
        EMP_NO: earned.filter(({ empNo }) => empNo === key).length,
      })),
    }
  })
  // Without earnings the medals are null instead of 0. EMPNO counts distinct improvements: three
  // members who earned from the same one add 1, not 3.
  main('myJz/getCount', (fields) => {
    const earned = counted(fields)
    return {
      object: {
        GOLDMEDAL: earned.length ? tidy(sum(earned, (one) => one.medals)) : null,
        EMPNO: new Set(earned.map(({ one }) => one.id)).size,
      },
    }
  })
}
