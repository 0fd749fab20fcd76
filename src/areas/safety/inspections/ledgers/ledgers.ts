/*
 * Describes the ledgers of equipment, extinguishers, health checks, operators and certificates as
 * data, so that a page needs only a key to know what to load and show. `lists` holds the action,
 * heading and lines of a list, `entries` the action and fields of one row's own page. A key such
 * as `fire` occurs in both and ties them together; `certificates` has an entry only. The row
 * interfaces come in through `satisfies`, which lets the compiler check the field names written
 * beside the labels.
 */
import type { Options } from '@/core/backends'
import { dateOf, equals, toText } from '@/core/values'
import type { InfoField } from '@/ui/records/info'
import { needsCode } from '../requests'

export interface Equipment {
  id: string
  equipmentName?: string
  createTime?: string
  specificationModel?: string
  manufacture?: string
  usePlace?: string
  registrationNumber?: string
  useCertificateName?: string
  useCertificateCode?: string
  headOfEquipment?: string
}

/** Some of the server's field names are Pinyin. */
export interface Extinguisher {
  id: string
  equipmentName?: string
  /** In use since. */
  touyongDate?: string
  /** Expires. */
  guoqiDate?: string | null
  /** The maker. */
  shangchanFactory?: string
  workArea?: string
  /** The person in charge. */
  headOfShebei?: string
}

/** An employee with health checks, or with special equipment. */
export interface Worker {
  id: string
  userId?: string
  userName?: string
  createTime?: string
  /** The address of his report or certificate. */
  uploadImgName?: string
  occupation?: string
  occupationDiseases?: string
  equipmentType?: string
  hiddenDangerInfo?: string
}

/** A licence to work on special equipment or at special work. */
export interface Certificate {
  id: string
  userId?: string
  userName?: string
  /** 1 male, otherwise female. */
  gender?: number | string
  workType?: string
  securityCertificateNo?: string
  approvalDate?: string
  reviewDate?: string
  auditDate?: string
  /** Which date the list shows: 1 the `reviewDate`, 2 the `auditDate`. */
  state?: number | string
  /** 1 waits, 2 is under review, 3 is valid. */
  status?: number | string
  specialEquipmentType?: string
  specialEquipmentSonType?: string
  specialEquipmentSonTypeName?: string
  remarks?: string
}

/** The page of one entry. */
export interface Entry {
  /**
   * Equals the last part of the page's path, so it has to change together with the key in
   * `pages.ts`.
   */
  page: string
  /** The page parameter with the id of the entry. */
  param: string
  /** The title while the entry loads, and afterwards if that differs. */
  titles: [string, string?]
  action: string
  options: Options
  fields: InfoField<any>[]
}

export interface List {
  title: string
  action: string
  options: Options
  /**
   * The row is `any` because the lists hold different row types; the functions below name their
   * own.
   */
  heading: (row: any) => string
  /** Label and field. */
  lines: [string, string][]
  empty?: string
  /** A tap on the row opens the entry, and the list reloads afterwards; otherwise the row has a button. */
  tapped?: boolean
}

/**
 * Limits the second element to fields of `T`: a misspelled name does not compile, although
 * `List.lines` by itself would take any text.
 */
type Lines<T> = [label: string, field: keyof T][]

/**
 * Shared by both equipment lists and both equipment entries, so a change here reaches four
 * requests. The entries of health and operators use the same timeout but set no method.
 */
const slow: Options = { method: 'POST', timeout: 30_000 }
/**
 * Spread first into `equipment` and `fire`, which add title, action and lines; a key repeated
 * after the spread would win.
 */
const equipmentList = {
  options: slow,
  // Serves both lists because either row type has `equipmentName`.
  heading: (row: Equipment | Extinguisher) => `设备名称: ${toText(row.equipmentName)}`,
  empty: '暂时没有设备信息。',
  tapped: true,
}
/**
 * A reply without `code` 0 counts as failed here and shows this text as a toast. There is no
 * `tapped`, so these rows get a button.
 */
const personList = {
  options: needsCode('查询失败,请重新尝试!'),
  heading: (row: Worker) => `人员名称:${toText(row.userId)} - ${toText(row.userName)}`,
}

/**
 * With `satisfies` in place of a type annotation the exact keys stay known: `lists.fire` compiles,
 * an unknown key does not, and each value must still fit `List`.
 */
export const lists = {
  equipment: {
    ...equipmentList,
    title: '特种设备信息列表',
    action: 'app/ehsEquipmentInspection/getSpecialEquipmentList',
    lines: [['投用时间：', 'createTime']] satisfies Lines<Equipment>,
  },
  fire: {
    ...equipmentList,
    title: '消防设备信息列表',
    action: 'app/ehsEquipmentInspection/getFireFightingApparatusList',
    lines: [['投用时间：', 'touyongDate']] satisfies Lines<Extinguisher>,
  },
  health: {
    ...personList,
    title: '职业健康人员信息列表',
    action: 'app/ehsOccuHealth/list',
    lines: [
      ['人员职业：', 'occupation'],
      ['职业病：', 'occupationDiseases'],
      ['添加时间：', 'createTime'],
    ] satisfies Lines<Worker>,
  },
  operators: {
    ...personList,
    title: '特种设备作业人员信息列表',
    action: 'app/ehsSpecialEquipment/list',
    lines: [
      ['设备类型：', 'equipmentType'],
      ['隐患类型：', 'hiddenDangerInfo'],
      ['添加时间：', 'createTime'],
    ] satisfies Lines<Worker>,
  },
} satisfies Record<string, List>

/**
 * The `photos` kind gets an array: one address gives one element, a missing or empty address gives
 * an empty array, not an array with an empty address in it.
 */
const picture = (label: string): InfoField<Worker> => [
  label,
  (row) => (row.uploadImgName ? [row.uploadImgName] : []),
  'photos',
]
/**
 * A status of 1 and one of '1' find the same text, because property keys are strings. An unlisted
 * status, say 4, falls through the `??` in `certificates` and is shown as 4.
 */
const certificateStates: Record<string, string> = { 1: '待审核', 2: '复审中', 3: '正常' }

/**
 * The name in `param` differs between the pages, `equipmentId`, `detailId` or `Id`, and must match
 * what the opening page passes, capital letter included. A field is either a name, shown as it is,
 * or a function that derives its text from the row.
 */
export const entries = {
  equipment: {
    page: 'specialEquipment-details',
    param: 'equipmentId',
    titles: ['特种设备详情'],
    action: 'app/ehsEquipmentInspection/getSpecialEquipmentDetail',
    options: slow,
    fields: [
      ['设备名称：', 'equipmentName'],
      ['投用时间：', 'createTime'],
      ['规格型号：', 'specificationModel'],
      ['生产厂家：', 'manufacture'],
      ['运行场所：', 'usePlace'],
      ['注册号：', 'registrationNumber'],
      ['使用证书名称：', 'useCertificateName'],
      ['使用证书编号：', 'useCertificateCode'],
      ['设备负责人：', 'headOfEquipment'],
    ] satisfies InfoField<Equipment>[],
  },
  fire: {
    page: 'fireFightingApparatus-details',
    param: 'equipmentId',
    titles: ['消防设备详情'],
    action: 'app/ehsEquipmentInspection/getFireFightingApparatusDetail',
    options: slow,
    fields: [
      ['设备名称：', 'equipmentName'],
      ['投用时间：', (row) => dateOf(row.touyongDate)],
      ['过期时间：', (row) => dateOf(row.guoqiDate)],
      ['生产厂家：', 'shangchanFactory'],
      ['运行场所：', 'workArea'],
      ['设备负责人：', 'headOfShebei'],
    ] satisfies InfoField<Extinguisher>[],
  },
  health: {
    page: 'occuHealthPersonDetail',
    param: 'detailId',
    titles: ['职业健康人员信息', '查看职业健康人员信息'],
    action: 'app/ehsOccuHealth/selectById',
    options: { timeout: 30_000 },
    fields: [
      ['人员信息：', 'userName'],
      ['人员职业：', 'occupation'],
      ['职业病：', 'occupationDiseases'],
      picture('健康报告：'),
    ] satisfies InfoField<Worker>[],
  },
  operators: {
    page: 'addSpecialOperations',
    param: 'detailId',
    titles: ['添加特种设备作业人员信息', '查看特种设备作业人员信息'],
    action: 'app/ehsSpecialEquipment/selectById',
    options: { timeout: 30_000 },
    fields: [
      ['人员信息：', 'userName'],
      ['设备类型：', 'equipmentType'],
      ['隐患类型：', 'hiddenDangerInfo'],
      picture('操作证书：'),
    ] satisfies InfoField<Worker>[],
  },
  certificates: {
    page: 'specialDetail',
    param: 'Id',
    titles: ['操作证详情'],
    action: 'app/ehsEquipmentInspection/getquipmentById',
    options: {},
    fields: [
      ['员工名称：', 'userName'],
      ['工作类型：', 'workType'],
      ['性别：', ({ gender }) => (equals(gender, 1) ? '男' : '女')],
      ['安全证书编号：', 'securityCertificateNo'],
      ['批准日期：', 'approvalDate'],
      ['复审日期：', 'reviewDate'],
      ['有效日期：', 'auditDate'],
      ['状态：', ({ status }) => certificateStates[status!] ?? status],
      ['分类：', 'specialEquipmentSonTypeName'],
      ['备注：', 'remarks'],
    ] satisfies InfoField<Certificate>[],
  },
} satisfies Record<string, Entry>
