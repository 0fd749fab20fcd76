import type { Company } from '../company'
import { decisions } from './decisions'
import { figures } from './figures'
import { dueFiling, filing, filingsOf } from './filings'
import { lecturing } from './lecturers'
import { members } from './members'
import { pictures } from './pictures'
import { prizes } from './prizes'
import { staff } from './staff'
import { submissions } from './submissions'

export default (company: Company) => {
  staff(company)
  pictures(company)
  members(company)
  filing(company)
  submissions(company)
  const countWaiting = decisions(company)
  figures(company)
  prizes(company)
  lecturing(company)

  const improving: Record<string, string> = {
    'service/jy-addketi': '课题备案',
    'service/jy-addketi-reported': '课题上报',
    'service/jy-addta': '提案上报',
    'service/jy-my-draft': '我的草稿',
    'service/js-teacherList': '讲师课程维护',
  }
  for (const [url, text] of Object.entries(improving))
    company.menu('service', { id: url, text, group: '精益管理', url })

  const counted: Record<string, string> = {
    'count/jy-ba-datatable': '备案查询',
    'count/jy-departmental-stas': '部门统计表',
    'count/jy-raw-datatable': '原始数据表',
    'count/jy-myImprove': '个人改善',
    'count/jy-goodImprove': '优秀改善',
    'count/jy-honor-palace': '部门排名',
    'count/jy-honor-palace-branch': '荣誉殿堂',
    'count/jy-personal-medal': '个人奖章统计',
    'count/gift': '奖品兑换',
    'count/jy-prize-information': '奖品查询',
    'count/jy-exchange-of': '兑换样例',
  }
  for (const [url, text] of Object.entries(counted)) {
    // The page passes its code to the report that shows an improvement.
    const butCode = url.endsWith('myImprove') ? 'WDGS' : undefined
    company.menu('query', { id: url, text, group: '精益管理', url, butCode, butName: text })
  }

  const heard: Record<string, string> = {
    'count/js-leanTeacher-cx': '讲师课程查询',
    'count/js-leanTeacher-jsgx': '讲师贡献',
    'count/js-leanTeacher-jycx': '讲师评分查询',
    'count/js-leanTeacher-my': '我的课程',
    'count/js-leanTeacherDetail': '讲师评分',
  }
  for (const [url, text] of Object.entries(heard)) company.menu('query', { id: url, text, group: '精益讲师', url })

  const reviewing = { group: '精益管理', roles: ['factory', 'lean', 'manager'] }
  company.menu(
    'approve',
    { id: 'WDDB', text: '改善待办', ...reviewing },
    { id: 'BASP', text: '备案审批', ...reviewing },
  )
  company.badge('WDDB', countWaiting)
  company.badge('BASP', (empNo) => filingsOf(company).filter(dueFiling(empNo)).length)
}
