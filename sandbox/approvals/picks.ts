/*
 * Builds the list of rows that an approver picks from and marks those chosen earlier in the same
 * document. The process code selects the list and the row shape, while the flags come from the
 * picks stored with the document in the approvals of the company.
 */
import type { Amoeba, Bidder, Department } from '@/areas/approvals/inbox/records'
import type { Company, Row } from '../company'
import { approvals } from './flow'

const bidders = [
  ['B1001', '鲁中特钢有限公司', '孟祥龙', '0534-5550112'],
  ['B1002', '德恒密封件厂', '潘玉兰', '0534-5550187'],
  ['B1003', '恒力液压元件公司', '邱建军', '0534-5550143'],
  ['B1004', '宏达铸锻有限公司', '范春生', '0534-5550166'],
]
const amoebas = {
  A0401: '机加工一班',
  A0402: '机加工二班',
  A0510: '结构件焊接组',
  A0520: '立柱装配组',
  A0610: '电镀组',
}
/**
 * Integer-like keys are enumerated in ascending order, so 1030 comes out first although it is
 * written third.
 */
const departments = { 1040: '机加工车间', 1045: '焊接车间', 1030: '仓储部', 1070: '采购部', 1080: '质量部' }

/** The rows that an approver can choose from, with the earlier choice; undefined for processes without a choice. */
export function pickRows(company: Company, { processCode, billNo, lineNo }: Row) {
  // A filled bill number decides the match; otherwise the line number does.
  const document = approvals(company).find(
    (one) => one.processCode === processCode && (billNo ? one.billNo === billNo : one.lineNo === lineNo),
  )
  // Splitting at the commas compares whole values, so 'B1001,B1003' flags B1003 but not B100. A
  // missing document or pick gives '0'.
  const flag = (pick: string, value: string) => (document?.picks[pick]?.split(',').includes(value) ? '1' : '0')
  if (processCode === 'TENDER_PSJL')
    return bidders.map(([COMPANY_ID = '', COMPANY_NAME = '', COMPANY_EMP, COMPANY_PHONE]): Bidder => ({
      COMPANY_ID,
      COMPANY_NAME,
      COMPANY_EMP,
      COMPANY_PHONE,
      ID_KEY: document?.lineNo,
      BIDDING_FLAG: flag('companyIds', COMPANY_ID),
    }))
  if (processCode === 'SBDB')
    return Object.entries(amoebas).map(([BODY_NO, BODY_NAME]): Amoeba => ({
      BODY_NO,
      BODY_NAME,
      FLAG: flag('bodyNo', BODY_NO),
    }))
  // Departments are remembered by name, not by number, so renaming one loses its earlier mark.
  if (processCode === 'CEM_QUA' || processCode === 'CEM_QUA1')
    return Object.entries(departments).map(([DEPT_NO, DEPT_NAME]): Department => ({
      DEPT_NO,
      DEPT_NAME,
      FLAG: flag('deptYczlName', DEPT_NAME),
    }))
}
