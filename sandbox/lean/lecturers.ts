import dayjs from 'dayjs'
import { day } from '@/core/clock'
import { cutPage, like, rate, sum } from '../shared/rows'
import { type Company, refuse, type Row } from '../company'
import { departments, liesIn, units } from '../shared/departments'
import { portrait } from '../files'
import { about, type Course, directions, lecturers, lessons, monthOf, newestFirst, unitName } from './lessons'
import { keep } from './pictures'
import { within } from './rules'
import { nameOf, placeOf } from './staff'

/** Lecturers plan and report short lessons; their listeners score them once a month. */
export function lecturing(company: Company) {
  const { main, employee, actor, person, now } = company
  const courses = () => lessons(company).courses
  const scores = () => lessons(company).scores
  const find = (id?: string) => courses().find((one) => one.id === id)
  const own = (id?: string) => {
    const course = find(id)
    return course?.empNo === employee() ? course : undefined
  }
  const gone = refuse('没有找到该课程')
  let lastId = 2000

  // Planning.
  main('leanTeacher/getTeacherList', (fields) => ({
    beans: cutPage(
      courses()
        .filter((one) => one.empNo === employee() && !one.given)
        .sort(newestFirst),
      fields,
    ).map((one) => {
      const { name, deptName, month, week, no } = about(company, one)
      return {
        id: one.id,
        TYPE: one.type,
        REMARK: one.remark,
        TEACH_DATE: one.teachDate,
        deptName,
        NAME: name,
        MONTH: month,
        WEEK: week,
        WORK_ID: one.workId,
        TEACH_COUNT: one.teachCount,
        OBJECT: one.object,
        NO: no,
        STATUS: '未授课',
      }
    }),
  }))
  main('leanTeacher/getTeacherId', ({ id }) => {
    const one = own(id)
    if (!one) return gone
    return {
      object: {
        TEACH_DATE: one.teachDate,
        OBJECT: one.object,
        WORK_ID: one.workId,
        DEPTNAME: unitName(one.workId),
        TEACH_COUNT: one.teachCount,
        REMARK: one.remark,
        empNo: one.empNo,
        TYPE: one.type,
      },
    }
  })
  main('leanTeacher/getDeptList', ({ deptName = '' }) => ({
    beans: units
      .filter(({ level, name }) => (level === 2 || level === 3) && name.includes(deptName))
      .map(({ id, name }) => ({ DP_CODE: id, DP_NAME: name })),
  }))
  main('leanTeacher/addTeacher', (fields) => {
    const {
      action,
      id,
      empNo = '',
      teachDate = '',
      workId = '',
      teachCount,
      genEmp,
      object = '',
      remark,
      type,
    } = fields
    const before = action === 'edit' ? own(id) : undefined
    if (genEmp !== employee() || empNo !== genEmp || !lecturers[empNo]) return refuse('只有精益讲师可以维护课程')
    if (action === 'edit' && (!before || before.given)) return gone
    const ahead = dayjs(teachDate).startOf('day').diff(dayjs(now()).startOf('day'), 'day')
    // This refusal has no code.
    if (!(ahead >= 1 && ahead <= 7)) return { object: 0, returnMessage: '教育日期范围明天开始的1-7天' }
    if (!unitName(workId) || !directions.includes(type!) || !remark?.trim() || !(Number(teachCount) > 0))
      return refuse('请填写完整')
    const planned = { empNo, teachDate, workId, teachCount: Number(teachCount), object, type: type!, remark }
    if (courses().some((one) => one.empNo === empNo && one.teachDate === teachDate && one !== before))
      return refuse('该时间已有课程')
    if (before) Object.assign(before, planned)
    else courses().push({ ...planned, id: String(++lastId), given: false, photos: [] })
    return { object: 1 }
  })
  main('leanTeacher/delTeacher', ({ id }) => {
    const one = own(id)
    if (!one || one.given) return gone
    courses().splice(courses().indexOf(one), 1)
    return {}
  })

  // Reports of lessons.
  const isToday = ({ teachDate }: Course) => teachDate.slice(0, 10) === day(now())
  const stateOf = (one: Course) =>
    one.given ? '已授课' : isToday(one) ? '待上报' : one.teachDate < day(now()) ? '已过期' : '未授课'
  main('leanTeacherHead/getByEmpNo', (fields) => ({
    beans: cutPage(
      courses()
        .filter(({ empNo }) => empNo === employee())
        .sort(newestFirst),
      fields,
    ).map((one) => ({
      id: one.id,
      empName: nameOf(company, one.empNo),
      ZT: stateOf(one),
      teachDate: one.teachDate,
      remark: one.remark,
      month: about(company, one).month,
    })),
  }))
  main('leanTeacherHead/getTeacherDeatil', ({ id }) => {
    const one = own(id)
    if (!one) return gone
    const { name, deptNo, deptName, month, week, no } = about(company, one)
    const { teachDate, workId, teachCount, object, type, remark } = one
    const course = { id, teachDate, workId, teachCount, object, type, remark, month, week, no, deptNo, deptName }
    return { object: { ...course, empName: name, workName: unitName(workId), status: one.given ? 1 : 0 } }
  })
  main('leanTeacherHead/updatePhoto', ({ id }, { parts }) => {
    const one = own(id)
    if (!one) return gone
    if (one.given || !isToday(one)) return { object: 0 }
    const photos = [parts.uploadkey_1, parts.uploadkey_2].filter((photo) => photo?.size)
    if (photos.length < 2) return { object: -1 }
    one.photos = photos.map((photo) => keep(company, photo!))
    return { object: 1 }
  })
  main('leanTeacherHead/updateStatus', ({ id }) => {
    const one = own(id)
    if (!one?.photos.length) return gone
    one.given = true
    return {}
  })

  // Scores.
  const givenIn = (teacherId: string, month: string) =>
    courses().filter((one) => one.given && one.empNo === teacherId && one.teachDate.startsWith(month))
  /** The last three months, the newest first. */
  const months = () => [0, 1, 2].map((back) => dayjs(now()).startOf('month').subtract(back, 'month').format('YYYY-MM'))
  const heard = (teacherId: string, month: string) =>
    givenIn(teacherId, month).filter(({ workId }) => liesIn(workId, actor()?.deptNo))
  const number = (month: string) => String(Number(month.slice(5)))

  main('leanTeacherHead/getCountTeacher2', ({ empNo, ...fields }) => {
    const offered = months().flatMap((month) =>
      Object.keys(lecturers)
        .filter((one) => one !== employee() && like(empNo, one) && heard(one, month).length)
        .map((teacherId) => ({ teacherId, month })),
    )
    return {
      beans: cutPage(offered, fields).map(({ teacherId, month }) => ({
        empNo: teacherId,
        empName: nameOf(company, teacherId),
        DEPT_NAME: person(teacherId)!.deptName,
        month: number(month),
        photo: portrait,
      })),
    }
  })
  main('leanTeacherHead/getTeacherEmpNo', ({ empNo = '' }) => {
    const typed = empNo.replaceAll('%', '')
    return {
      beans: Object.keys(lecturers)
        .map((one) => ({ empNo: one, empName: nameOf(company, one) }))
        .filter((one) => one.empNo.includes(typed) || one.empName.includes(typed)),
    }
  })
  main('leanTeacherHead/getbyEmpNo2', ({ empNo = '', month }) => ({
    object: lecturers[empNo]
      ? {
          empNo,
          identity: nameOf(company, empNo),
          month,
          DEPT_NAME: person(empNo)!.deptName,
          workId: actor()?.deptNo,
        }
      : null,
  }))
  main('leanTeacherHead/ckmx', ({ teacherId = '', teachDate = '' }) => ({
    beans: heard(teacherId, teachDate).map((one) => ({
      object: one.object,
      teachDate: one.teachDate,
      remark: one.remark,
      type: one.type,
      no: about(company, one).no,
    })),
  }))
  const scoreBy = (scorer: string, { teacherId, month }: Row) =>
    scores().find((one) => one.teacherId === teacherId && one.month === monthOf(company, month) && one.empNo === scorer)
  main('leanTeacherHead/pdStatus', (fields) => ({
    object: { STATUS: scoreBy(fields.empNo ?? '', fields) ? '1' : '0' },
  }))
  main('leanTeacherHead/insertScore', (fields) => {
    const { teacherId = '', empNo = '', score, remark = '' } = fields
    const month = monthOf(company, fields.month)
    if (empNo !== employee() || !heard(teacherId, month).length) return refuse('您没有听过该讲师的课')
    if (scoreBy(empNo, fields)) return refuse('已为该讲师评过分数了，无需再评！')
    if (!['1', '2', '3', '4', '5'].includes(score!)) return refuse('分数不正确')
    scores().push({ teacherId, month, empNo, score: Number(score), remark })
    return {}
  })
  main('leanTeacherHead/updateScore', () => ({}))
  main('leanTeacherHead/getCount', ({ teacherId, month }) => ({
    beans: scores()
      .filter((one) => one.teacherId === teacherId && one.month === monthOf(company, month))
      .map((one) => ({
        empName: nameOf(company, one.empNo),
        MONTH: month,
        SCORE: one.score,
        REMARK: one.remark,
      })),
  }))

  // Queries for everybody.
  const average = (of: { score: number }[]) => (of.length ? (sum(of, (one) => one.score) / of.length).toFixed(1) : '')
  const between = ({ startMonth, endMonth }: Row) =>
    courses().filter(({ teachDate }) => within(teachDate, startMonth, endMonth))
  main('leanTeacherHead/selectType', () => ({ beans: directions.map((type) => ({ type })) }))
  main('leanTeacherHead/selectDept', ({ deptName }) => ({
    beans: departments
      .filter(({ name }) => like(deptName, name))
      .map(({ id, name }) => ({ DEPT_NO: id, DEPT_NAME: name })),
  }))
  main('leanTeacherHead/selectCx', ({ deptNo, status, type, ...fields }) => ({
    beans: cutPage(
      between(fields)
        .filter((one) => like(deptNo, about(company, one).deptNo) && like(type, one.type))
        .filter((one) => like(status, one.given ? '1' : '0'))
        .sort(newestFirst),
      fields,
    ).map((one) => {
      const { name, deptName, week, no } = about(company, one)
      return {
        id: one.id,
        remark: one.remark,
        REMARK2: one.remark,
        teachDate: one.teachDate,
        NAME: name,
        DEPT_NAME: deptName,
        identity: lecturers[one.empNo],
        week,
        workId: unitName(one.workId),
        teachCount: one.teachCount,
        object: one.object,
        type: one.type,
        no,
        status: one.given ? '已授课' : '未授课',
        photo1: one.photos[0],
        photo2: one.photos[1],
      }
    }),
  }))
  main('leanTeacherHead/getjsxxgx', ({ deptNo, empNo, type, ...fields }) => {
    const taught = between(fields).filter((one) => one.given && like(type, one.type))
    const all = scores().filter(({ month }) => within(month, fields.startMonth, fields.endMonth))
    const rows = Object.keys(lecturers).filter(
      (one) =>
        like(empNo, one) && like(deptNo, placeOf(person(one)!).deptNo) && taught.some((course) => course.empNo === one),
    )
    return {
      beans: cutPage(rows, fields).map((one) => {
        const given = taught.filter((course) => course.empNo === one)
        const own = all.filter(({ teacherId }) => teacherId === one)
        const share = rate(
          sum(own, ({ score }) => score),
          sum(all, ({ score }) => score),
        )
        return {
          empNo: one,
          empName: nameOf(company, one),
          deptName: person(one)!.deptName,
          identity: lecturers[one],
          JYCS: given.length,
          JYRS: sum(given, ({ teachCount }) => teachCount),
          ASCORE: average(own),
          FSZB: `<font color="#c8372d">${share}</font>`,
        }
      }),
    }
  })
  main('leanTeacherHead/selectJy', ({ empNo, startMonth = '', endMonth = '', ...fields }) => {
    const rows = Array.from({ length: 24 }, (_, back) => dayjs(now()).startOf('month').subtract(back, 'month'))
      .map((date) => date.format('YYYY-MM'))
      .filter((month) => within(month, startMonth, endMonth))
      .flatMap((month) =>
        Object.keys(lecturers)
          .filter((one) => like(empNo, one) && givenIn(one, month).length)
          .map((teacherId) => ({ teacherId, month })),
      )
    return {
      beans: cutPage(rows, fields).map(({ teacherId, month }) => ({
        empNo: teacherId,
        empName: nameOf(company, teacherId),
        identity: lecturers[teacherId],
        month: number(month),
        score: average(scores().filter((one) => one.teacherId === teacherId && one.month === month)) || '未打分',
      })),
    }
  })
}
