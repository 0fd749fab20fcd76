/*
 * Runs the five approval steps of a tender on top of the shared approval flow. Setting up adds a
 * menu cell for each step and seeds four documents into it; three actions then list the waiting
 * ones, show one and decide it. The key in `steps` serves as process code and as `splx` in
 * requests. A client refers to a document by the `aid` of the employee's own step, which the list
 * hands out and the other two actions look up.
 */
import dayjs from 'dayjs'
import type { StepRecord, StepTask } from '@/areas/bidding/steps/records'
import {
  approvalCell,
  approvals,
  attachmentLinks,
  decide,
  type Document,
  historyOf,
  seedApprovals,
  startApproval,
  taskOf,
  waitingFor,
  waitingStep,
} from '../approvals/flow'
import { type Company, refuse } from '../company'

/** The five steps of a tender, each with its approvers and its record. */
const steps: Record<string, { text: string; chain: string[]; fields: Record<string, string>; files?: string[] }> = {
  lxsp: {
    text: '立项审批',
    chain: ['10009', '10002', '10003'],
    fields: { 立项原因: '现有设备超期服役，故障停机增多', 资金来源: '自筹', 招标方式: '公开招标' },
  },
  zbsp: {
    text: '招标审批',
    chain: ['10009', '10003'],
    fields: {
      公告媒体: '集团招标网',
      报名截止: '公告后 10 日',
      资格要求: '注册资本 500 万元以上，近三年同类业绩 2 项',
    },
  },
  zbwj: {
    text: '招标文件',
    chain: ['10009', '10003'],
    fields: { 评标办法: '综合评分，价格 60 分，技术 30 分，服务 10 分', 履约保证金: '合同额 5%' },
    files: ['招标文件.pdf', '技术规格书.pdf'],
  },
  jgsp: {
    text: '结果审批',
    chain: ['10009', '10002', '10003'],
    fields: { 投标单位: '4 家', 第一名: '津海特钢有限公司，91.4 分', 第二名: '江北钢铁销售有限公司，88.7 分' },
    files: ['评标报告.pdf'],
  },
  dbsp: {
    text: '定标审批',
    chain: ['10009', '10003'],
    fields: { 拟中标单位: '津海特钢有限公司', 中标金额: '486.20 万元', 供货期: '合同签订后 45 日' },
  },
}
const tenders = ['数控落地镗铣床', '立柱镀层生产线', '二号厂房行车', '喷漆废气处理设备', '激光切割机']
const applicants = ['何文斌', '徐静', '林晓东']

/** The record as HTML, made for a wide screen and with font sizes of its own. */
const markup = (title: string, fields: Record<string, string>, files: string[] = [], billNo: string) =>
  `<font size="5"><b>${title}</b></font><table width="100%" border="1">${Object.entries(fields)
    .map(
      ([label, value]) =>
        `<tr><td width="90"><font size="4">${label}</font></td><td><font size="4">${value}</font></td></tr>`,
    )
    .join(
      '',
    )}</table>${files.length ? `<p><font size="4">附件：<br/>${attachmentLinks(files, billNo)}</font></p>` : ''}`

function seed(company: Company) {
  // The four documents of a step are 2, 11, 20 and 29 hours old.
  for (const [code, { text, chain }] of Object.entries(steps))
    for (let n = 0; n < 4; n++) {
      const date = dayjs(company.now()).subtract(n * 9 + 2, 'hour')
      // The first letter of the code shifts the choice, so steps start with different equipment:
      // 'l' is 108, and 108 % 5 = 3 begins with 喷漆废气处理设备. The two codes with 'z' start alike.
      const name = tenders[(n + code.charCodeAt(0)) % tenders.length]!
      const document = startApproval(company, {
        processCode: code,
        billNo: `ZB${date.format('YYYYMM')}-${code}-${n + 1}`,
        title: `${name}${text}`,
        summary: `${name} ${1 + n} 台，预算 ${180 + n * 65} 万元`,
        from: { name: applicants[n % 3]!, deptName: '设备采购科' },
        chain,
        date: date.toDate(),
        ownList: true,
      })
      // The fourth document already carries one agreement, given 50 minutes after its start and
      // thus still in the past.
      if (n === 3) decide(document, true, '同意', date.add(50, 'minute').toDate())
    }
}
/** The second tender of each step cannot be rejected: there is no earlier step that it could go back to. */
const hasNoStepBefore = ({ billNo }: Document) => billNo.endsWith('-2')

/** Tenders under way on the main back end. */
export function tenderSteps(company: Company) {
  const { main, employee, now } = company
  for (const [code, { text }] of Object.entries(steps)) approvalCell(company, code, text, '招标投标')
  seedApprovals(company, () => seed(company))
  // Finds the employee's step whether or not it has been decided, so a document can still be
  // opened afterwards.
  const aidOf = (document: Document) => document.steps.find(({ empNo }) => empNo === employee())?.aid

  // An unknown step or another person's number gives null, which differs from the empty list for
  // nothing waiting.
  main('bidManage/getList', ({ empNo, splx = '' }) => ({
    object:
      empNo === employee() && steps[splx]
        ? waitingFor(company, empNo, splx).map((one): StepTask => ({
            ID: waitingStep(one)!.aid,
            EMP_NAME: one.from.name,
            DEPT_NAME: one.from.deptName,
            PROCESS_DATE: dayjs(one.date).format('YYYY-MM-DD'),
            PROCESS_DETAI: one.summary,
          }))
        : null,
  }))
  main('bidManage/getDetailsById', ({ id, empNo }) => {
    // The test on `steps` keeps approvals of other processes out, since they share the same store.
    const document = approvals(company).find((one) => steps[one.processCode] && aidOf(one) === id)
    if (!document || empNo !== employee()) return refuse('没有找到该审批事项')
    const { fields, files } = steps[document.processCode]!
    const record = { 项目名称: document.title, 采购内容: document.summary, 申请部门: document.from.deptName, ...fields }
    // Pairs history entries with steps by position, so historyOf must return them in step order
    // and no more of them than there are steps.
    const object: StepRecord = {
      mx: markup(document.title, record, files, document.billNo),
      spl: historyOf(document).map((step, at) => ({ ...step, ID: document.steps[at]!.aid })),
    }
    return { object }
  })
  // The outer code says only that the request was read.
  const answer = (returnMessage: string, inner: string, returnCode = 1) => ({
    returnCode: 0,
    returnMessage,
    object: { returnCode, returnMessage: inner },
  })
  main('bidManage/approveOperation', ({ id, auditId, auditNote = '', splx }) => {
    const document = taskOf(company, (one, { aid }) => one.processCode === splx && aid === id)
    // taskOf gives either a document or a refusal; only a document has `steps`.
    if (!('steps' in document)) return answer(document.returnMessage, 'fail')
    // Has to come before decide, which would otherwise record the rejection.
    if (auditId === 'n' && hasNoStepBefore(document)) return answer('审批失败', '没有找到上一步的流程环节！')
    // Anything but 'y' or 'n' stops here, so a mistyped answer is not taken for a rejection.
    if (auditId !== 'y' && auditId !== 'n') return answer('审批失败', 'fail')
    decide(document, auditId === 'y', auditNote, now())
    return answer('审批成功', 'success', 0)
  })
}
