/*
 * Answers an employee's questions about his own data, job changes and monthly pay. Each reply
 * passes through own, which compares the number sent with the employee who is logged in, and pay
 * also needs the password call first. Details come from the staff record, and the pay amounts are
 * worked out on request instead of being stored. The password state is a single variable per
 * company.
 */
import dayjs from 'dayjs'
import { chance } from '../shared/random'
import { money } from '../shared/rows'
import { type Company, refuse } from '../company'
import { lineOf, unit } from '../shared/departments'
import { residents, staffOf } from '../shared/staff'

/** The password for an employee's pay: the end of his identity number. */
export const payPassword = (employeeNo: string) => staffOf(employeeNo).idNumber.slice(-6)

/** An employee's personal data and pay, which only he can see. */
export function personalData(company: Company) {
  const { main, menu, section, people, employee, actor, now } = company
  for (const [text, url] of [
    ['个人信息', 'my/info'],
    ['岗位变动', 'my/postchange'],
    ['工资查询', 'my/paybillbefore'],
  ] as const)
    menu('service', { id: url, text, url, group: '个人事务' })

  // Yields the person just for his own number. A missing or empty number gives undefined, even
  // when nobody is logged in.
  const own = (empNo?: string) => (empNo && empNo === employee() ? actor() : undefined)

  main('myinfo/getMyDetailInfo', ({ empNo }) => {
    const person = own(empNo)
    if (!person) return refuse('只能查看自己的信息')
    const { male, post, idNumber, education, title } = staffOf(person.employeeNo)
    return {
      object: {
        NAME: person.name,
        SEX: male ? '男' : '女',
        DEPT_NAME: person.deptName,
        WORK_AREA: lineOf(unit(person.unitId))[2]?.name ?? '',
        HES_NOTE: post,
        CARD_NUMBER: idNumber,
        RECORD: education,
        RANK_TITLE: title,
        OFFICE_TEL: person.phone,
      },
    }
  })

  main('myinfo/getMyPostInfo', ({ empNo }) => {
    const person = own(empNo)
    if (!person) return refuse('只能查看自己的信息')
    const { joined, post, title } = staffOf(person.employeeNo)
    // Decided by the job title: one that ends in 工, such as 焊工, or contains 技师 is an operating
    // post, unless it also contains 工程师. Other titles are technical or managerial.
    const kind = /工$|技师/.test(title) && !/工程师/.test(title) ? '操作岗' : '管理技术岗'
    const entry = { DEPT_NAME: person.deptName, POST_KIND: kind }
    // Promotion comes at least three years after joining: a chance of 0.5 adds floor(0.5 * 6) = 3
    // more, so six years.
    const promoted = dayjs(joined).add(3 + Math.floor(chance('promoted', empNo) * 6), 'year')
    const rows = [
      { ...entry, WORK_CLASSES: post, CHANGE_WHY_IN: '竞聘上岗', ALTER_TIME: promoted.format('YYYY-MM-DD') },
      { ...entry, WORK_CLASSES: '见习', CHANGE_WHY_IN: '新员工入职', ALTER_TIME: joined },
    ]
    // Before the promotion date the list is empty, so the entry as a trainee does not show alone
    // either.
    return { beans: promoted.isBefore(now()) ? rows : [] }
  })

  /** The employee who has entered his password. */
  let opened = ''
  main('applogin/paybillBefore', ({ empNo, password }, { method }) => {
    // Cleared before the check, so a wrong password also closes pay that was open.
    opened = ''
    if (method !== 'POST' || !own(empNo) || password !== payPassword(empNo!)) return refuse('工资密码错误')
    opened = empNo!
    return {}
  })

  main('myinfo/getMyMonthSalary', ({ empNo = '', year, month }) => {
    const person = own(empNo)
    if (!person || opened !== empNo) return refuse('请先输入工资密码')
    const payDay = dayjs(`${year}-${month}-25`)
    const { joined } = staffOf(empNo)
    // Pay appears from the 25th of its month: on 24 March, month 03 gives an empty list. The month
    // needs two digits, and months whose pay day lies before the joining date are empty too.
    if (!/^\d\d$/.test(month ?? '') || payDay.isAfter(now()) || payDay.isBefore(joined)) return { beans: [] }

    // Scales a chance to a whole amount: 0.5 between 3200 and 6800 gives 5000. monthly adds year
    // and month to the chance's arguments, while the basic pay in GZ1 is drawn without them.
    const part = (name: string, low: number, high: number, ...of: unknown[]) =>
      Math.round(low + chance(name, empNo, ...of) * (high - low))
    const monthly = (name: string, low: number, high: number) => part(name, low, high, year, month)
    const parts = {
      GZ1: part('岗薪', 3200, 6800),
      GZ4: monthly('绩效', 1200, 3600),
      GZ6: 0,
      GZ7: monthly('奖励', 0, 500),
      GZ8: monthly('加班', 0, 900),
      GZ9: 120,
      GZ10: 0,
      GZ11: monthly('夜班', 0, 200),
      GZ12: 0,
      GZ13: dayjs(payDay).diff(joined, 'year') * 15,
    }
    // Summed before the two bonuses below are drawn, because the percentages among the deductions
    // apply to this sum alone.
    const GZ38 = Object.values(parts).reduce((sum, one) => sum + one, 0)
    const GZ80 = monthly('公司奖励', 0, 600)
    const GZ44 = monthly('部门奖励', 0, 400)
    // The factor 0.82 in GZ33 is what remains after the 8, 8 and 2 percent above it. With GZ38 at
    // 10000 it is (8200 - 5000) * 0.03 = 96, and max keeps low pay from going negative. Rent and
    // utilities apply to residents alone.
    const deductions = {
      GZ25: residents(company).get(empNo)?.rent ?? 0,
      GZ26: residents(company).has(empNo) ? monthly('水电', 20, 70) : 0,
      GZ28: GZ38 * 0.08,
      GZ29: GZ38 * 0.08,
      GZ30: GZ38 * 0.02,
      GZ31: GZ38 * 0.003,
      GZ32: 0,
      GZ33: Math.max(0, GZ38 * 0.82 - 5000) * 0.03,
      GZ34: 0,
      GZ41: 10,
      GZ43: 0,
      GZ15: 5,
    }
    // Each deduction is rounded to whole cents before adding, so the total is a sum of rounded
    // items: 30.003 counts as 3000 cents.
    const cents = Object.values(deductions).map((one) => Math.round(one * 100))
    const GZ39 = cents.reduce((sum, one) => sum + one, 0) / 100
    const amounts = { ...parts, GZ38, GZ80, GZ44, ...deductions, GZ39, GZ40: GZ38 + GZ80 + GZ44 - GZ39 }
    return {
      beans: [
        {
          NAME: person.name,
          DEPT_NAME: person.deptName,
          WAGE_EMPNO: empNo,
          WAGE_YEAR: year,
          WAGE_MONTH: month,
          ...Object.fromEntries(Object.entries(amounts).map(([field, amount]) => [field, money(amount)])),
          // Tax allowances, not deductions.
          GZ3: '0.00',
          GZ23: '0.00',
          GZ19: '0.00',
          GZ37: '0.00',
          GZ48: '0.00',
        },
      ],
    }
  })

  section('工资密码', () => {
    const rows = people.map(({ employeeNo, name }) => `<tr><td>${employeeNo}<td>${name}<td>${payPassword(employeeNo)}`)
    return `<details><summary>每位员工查询工资时输入的密码</summary><table>${rows.join('')}</table></details>`
  })
}
