import dayjs from 'dayjs'
import type { HealthReport, Resident } from '@/areas/finance/health/records'
import { startApproval } from '../approvals/flow'
import { type Company, refuse } from '../company'
import { residents, staffOf } from '../shared/staff'

/** Two forms from an epidemic: the return to work, and the daily health report. */
export function healthDesk(company: Company) {
  const { main, menu, person, employee, now } = company
  /** The last report of each employee. */
  const reports = new Map<string, Partial<HealthReport>>()
  const day = (text: Date | dayjs.Dayjs) => dayjs(text).format('YYYY.MM.DD')

  main('fzsqController/getEmpInfo', ({ empNo = '' }) => {
    const lodging = residents(company).get(empNo)
    const resident = person(empNo)
    if (!lodging || !resident) return { bean: null }
    const { name: empName, deptName, deptNo } = resident
    const bean: Resident = { empName, deptName, deptNo, roomNo: lodging.roomNo }
    return { bean }
  })
  let last = 0
  main('fzsqController/insertkrvxAppFzsq', ({ empNoInput = '', fzsqRzdate = '', fzsqAddempno, ...fields }) => {
    if (!fzsqAddempno || fzsqAddempno !== employee()) return refuse('只能以本人身份录入')
    const resident = person(empNoInput)
    const lodging = residents(company).get(empNoInput)
    const { name = '', deptName = '', deptNo } = resident ?? {}
    if (!lodging || fields.fzsqName !== name || fields.fzsqRoomno !== lodging.roomNo || fields.deptNo !== deptNo)
      return refuse('员工号与姓名、房间不符')
    const entered = person(employee())!
    startApproval(company, {
      processCode: 'FZSQ',
      billNo: `FZ${dayjs(now()).format('YYYYMMDD')}${String(++last).padStart(2, '0')}`,
      title: `${name}返岗申请`,
      summary: `${name}返岗，${lodging.roomNo} 室，${fzsqRzdate || '日期未定'}入住`,
      from: entered,
      chain: ['10001', '10003'],
      fields: { 返岗人员: `${name} ${empNoInput}`, 部门: deptName, 房间号: lodging.roomNo, 入住日期: fzsqRzdate },
    })
    return {}
  })

  /** Yesterday's report of an employee. */
  function earlier(empNo: string): Partial<HealthReport> | undefined {
    const who = person(empNo)
    if (!who || empNo === '10004') return
    const hospital = empNo === '10008'
    return {
      id: `${empNo}1`,
      dept_name: who.deptName,
      dept_no: who.deptNo,
      user_no: empNo,
      user_name: who.name,
      id_number: staffOf(empNo).idNumber,
      phone: who.phone,
      in_z_detail_address: '矿山机械路1号职工宿舍',
      if_renting_a_house: '否',
      if_to_region: hospital ? '是' : '否',
      to_region_date: hospital ? day(dayjs(now()).subtract(20, 'day')) : '',
      if_with_region_person_touch: '否',
      if_have_discomfort: '否',
      current_position: '矿山机械路1号',
      health_condition: '健康',
      take_steps_now: hospital ? '集中观察' : '无',
      return_z_date: hospital ? day(dayjs(now()).subtract(6, 'day')) : '未离开Lunvale',
      return_z_way: hospital ? '火车' : '',
      vehicle_detail: hospital ? 'G1862' : '',
      isolated_observation_point: hospital ? '第二人民医院观察点' : '矿山机械路1号职工宿舍',
      if_present_a_proof: '否',
      remark: '',
    }
  }
  const reportOf = (empNo: string) => reports.get(empNo) ?? earlier(empNo)
  main('yqqkStatisticsController/getNewDetail', ({ user_no = '' }) =>
    user_no === employee() ? { object: reportOf(user_no) ?? null } : refuse('只能查看本人的填报'),
  )
  main('yqqkStatisticsController/insertOrUpdate', (sent) => {
    const { tokenName: _t, dataSource: _d, companyCode: _c, id, ...report } = sent
    const { user_no = '' } = report
    if (!user_no || user_no !== employee()) return refuse('只能填报本人的情况')
    if (id && id !== reportOf(user_no)?.id) return refuse('没有找到要修改的填报')
    reports.set(user_no, { ...report, id: id || `${user_no}1` })
    return {}
  })

  const cell = (url: string, text: string) => menu('service', { id: url, text, group: '个人事务', url })
  cell('service/yqxg/add-fzsq', '返岗申请')
  cell('service/yqxg/add-yqqkStatistics', '健康填报')
}
