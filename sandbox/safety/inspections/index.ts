import type { Company } from '../../company'
import { wallCodes } from '../../wall-codes'
import { risksOf } from '../risks'
import { holidays } from './holidays'
import { ledgers } from './ledgers'
import { register } from './register'
import { statistics } from './statistics'
import { tasks } from './tasks'
import { training } from './training'
import { transfers } from './transfers'

export default (company: Company) => {
  const { menu, section } = company
  for (const part of [tasks, transfers, holidays, register, statistics, training, ledgers]) part(company)

  section('风险点二维码', () => {
    const points = risksOf(company).filter(({ approvalStatus }) => approvalStatus === 1)
    return wallCodes(
      '贴在各风险点的二维码：点开一个，用应用扫描',
      points.map(({ riskId, riskName, assetsNo }) => [riskId, `${riskName} ${assetsNo}`]),
    )
  })

  const cells = (group: string, roles: string[] | undefined, ...rows: [text: string, page: string, id?: string][]) =>
    rows.forEach(([text, page, id]) => {
      const url = `service/ehs/${page}`
      menu('service', { id: id ?? url, text, group, url, roles })
    })
  cells(
    '双重预防',
    undefined,
    ['我的巡检任务', 'inspectionLog-list', 'WDXJRW'],
    ['高危巡检任务', 'inspectionHighRiskLog-list'],
    ['扫码巡检', 'erweima'],
    ['发现隐患统计', 'searchHiddenDangerList-list'],
    ['培训列表', 'my-training-list'],
  )
  cells(
    '安全管理',
    ['safety', 'manager'],
    ['风险审核', 'verify', 'FXSH'],
    ['巡检转移审核', 'transferAudit-list'],
    ['节假日设置', 'holidays'],
    ['节假日记录', 'holiday-record-list'],
    ['节假日审核', 'holiday-record-Audit'],
    ['任务延期设置', 'taskPostponed'],
    ['任务统计表', 'TaskTable'],
    ['风险点统计表', 'taskRiskCoverList'],
    ['风险/隐患统计表', 'statisticalTable'],
    ['风险列表', 'searchRiskList'],
    ['隐患列表', 'searchHiddenDangerList'],
    ['人员台账', 'personnelLedgerTab'],
    ['特种设备', 'specialEquipment-list'],
    ['消防设备', 'fireFightingApparatus-list'],
    ['作业操作证', 'specialOperation'],
  )
}
