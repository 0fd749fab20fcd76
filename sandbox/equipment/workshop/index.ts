import type { Company } from '../../company'
import { roleCodes } from '../machines'
import { cell } from '../rules'
import { cards } from './cards'
import { exceptions } from './exceptions'
import { messages } from './messages'
import { notices } from './notices'
import { repairs } from './repairs'
import { shifts } from './shifts'
import { statistics } from './statistics'

export default (company: Company) => {
  for (const answer of [repairs, cards, exceptions, shifts, messages, notices, statistics]) answer(company)
  company.menu(
    'service',
    { ...cell('我的消息', 'message/my-message-list'), id: 'WDXX' },
    cell('报修', 'repair/repair'),
    cell('报修列表', 'repair/repairlist', roleCodes),
    cell('交接班', 'shift/shift'),
    cell('设备信息', 'repair/product-info'),
    cell('设备异常', 'exception/exception-list'),
    cell('看板', 'notice/notice-list'),
    cell('设备统计', 'count/data-list'),
  )
}
