/*
 * Generates the sample items of one outside system, a full set for each approver. The tables hold
 * what differs between systems, while number, age, applicant and state follow from the positions
 * of approver, kind and title. Reordering a table therefore changes the items.
 */
import dayjs from 'dayjs'
import type { OutsideItem } from '@/areas/approvals/outside/systems'

/** An item in its outside system. */
export interface Item extends OutsideItem {
  /** Its address in the outside system. */
  key: string
  /** Number of the employee who decides. */
  approver: string
  state: 'waiting' | 'agreed' | 'refused'
}

/**
 * `amounts` runs parallel to `titles`; without it the items have no `money`.
 */
type Kind = [type: string, name: string, titles: string[], amounts?: number[]]
/**
 * The keys must match the `system` passed to `itemsOf`, which fails on an unknown one.
 */
const kinds: Record<string, Kind[]> = {
  oa: [
    ['QSD', '请示', ['机加工车间更换行车钢丝绳的请示', '参加国际煤炭装备展的请示', '新增探伤检测设备的请示']],
    ['YYSQ', '用印申请', ['青岭矿业技术协议用印', '宏达铸锻年度框架合同用印']],
    ['CLSQ', '用车申请', ['赴红石湾煤矿售后服务用车', '接待北岭二矿考察团用车']],
  ],
  travel: [
    [
      'CCSQ',
      '出差申请',
      ['徐州—榆林 液压支架安装指导 5 天', '德州—太原 合同洽谈 2 天', '德州—鄂尔多斯 故障处理 3 天'],
      [4860, 1720, 3290],
    ],
    ['JPGQ', '机票改签', ['济南—西安 早班改签 4 月 18 日'], [320]],
    ['CBSP', '超标审批', ['榆林住宿超标 每晚 80 元'], [240]],
  ],
  funds: [
    [
      'FKD',
      '付款单',
      ['鲁中特钢有限公司 钢板货款', '德恒密封件厂 三月货款', '新源电控技术公司 预付款'],
      [1286000, 92400, 350000],
    ],
    ['DBD', '内部调拨', ['结算中心拨付液压电控公司'], [2000000]],
  ],
}
const applicants = ['何文斌', '徐静', '林晓东', '马振东', '高永强']
const approvers = ['10001', '10002', '10003', '10009', '90001']

/** The items that wait for each approver in an outside system, and two that he has decided. */
export const itemsOf = (system: string, now: Date): Item[] =>
  approvers.flatMap((approver, who) =>
    kinds[system]!.flatMap(([docType, docTypeName, titles, amounts], kind) =>
      titles.map((docTitle, at): Item => {
        // Unique within a system while a kind has at most 10 titles and a system at most 4 kinds:
        // approver 1, kind 2, title 0 gives 40 + 20 + 0 + 101, or "0161". Other systems repeat the
        // numbers, so `taskId` adds the system.
        const number = (who * 40 + kind * 10 + at + 101).toString().padStart(4, '0')
        // Only the second title of the first two kinds is decided: agreed in the first, refused in
        // the second. A kind with a single title has only waiting items.
        return {
          docNumber: `${docType}2026${number}`,
          docType,
          docTypeName,
          docTitle,
          applyName: applicants[(who + kind + at) % applicants.length]!,
          applyTime: dayjs(now)
            .subtract(kind * 9 + at * 4 + 1, 'hour')
            .format('YYYY-MM-DD HH:mm'),
          money: amounts && `${amounts[at]!.toLocaleString('zh-CN')} 元`,
          taskId: `${system}-${number}`,
          key: crypto.randomUUID(),
          approver,
          state: at === 1 && kind < 2 ? (kind ? 'refused' : 'agreed') : 'waiting',
        }
      }),
    ),
  )
