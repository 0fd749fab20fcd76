import dayjs from 'dayjs'
import { chance } from './random'
import { perCompany } from '../company'
import { lineOf, unit } from './departments'
import { people } from './people'

/** Bank types by the code that a record stores. */
export const banks: Record<string, string> = {
  PDB: '平原发展银行',
  KQB: '矿区商业银行',
  NYB: '能源发展银行',
  CXB: '城乡合作银行',
  GMB: '工贸银行',
}
/** Stored by their names. */
export const provinces =
  '北京市 天津市 河北省 山西省 内蒙古自治区 辽宁省 吉林省 黑龙江省 上海市 江苏省 浙江省 安徽省 福建省 江西省 山东省 河南省 湖北省 湖南省 广东省 广西壮族自治区 海南省 重庆市 四川省 贵州省 云南省 西藏自治区 陕西省 甘肃省 青海省 宁夏回族自治区 新疆维吾尔自治区'.split(
    ' ',
  )

interface Employee {
  employeeNo: string
  name: string
  deptNo: string
  deptName: string
}
const colleague = (employeeNo: string, name: string, unitId: string): Employee => {
  const { id: deptNo, name: deptName } = lineOf(unit(unitId))[1]!
  return { employeeNo, name, deptNo, deptName }
}
/** Employees without an account for the app. */
export const colleagues = [
  colleague('12001', '高建民', '104501'),
  colleague('12002', '欧阳文静', '1'),
  colleague('12003', '宋国庆', '104002'),
  colleague('12004', '梁晓燕', '1030'),
  colleague('12005', '田志刚', '104502'),
  colleague('12006', '范伟', '104001'),
  // New in the company.
  colleague('12011', '石磊', '104501'),
  colleague('12012', '方雨晴', '1060'),
  colleague('12013', '邱明远', '104003'),
  colleague('12014', '贺佳', '1070'),
  colleague('12015', '毛俊杰', '104001'),
  colleague('12016', '段晓峰', '104502'),
]
/** Any employee by his number, with an account or without. */
export const employeeOf = (employeeNo: unknown): Employee | undefined =>
  [...people, ...colleagues].find((one) => one.employeeNo === String(employeeNo))

interface BankAccount {
  cardNo: string
  /** Code of the bank's type, one of `banks`. */
  type: string
  /** The branch that keeps the account. */
  branch: string
  province: string
  city: string
}
/** Personal data of an employee. */
interface Staff {
  male: boolean
  /** 18 characters; the 7th to 14th are his birthday. */
  idNumber: string
  education: string
  /** Professional title. */
  title: string
  post: string
  married: boolean
  /** The day he joined the company. */
  joined: string
  /** Emergency contact. */
  relative: { name: string; phone: string }
  bank?: BankAccount
}

type Known = [sex: '男' | '女', birthday: string, education: string, title: string, post: string]
const known: Record<string, Known> = {
  '10001': ['男', '19780512', '本科', '高级经济师', '销售经理'],
  '10002': ['女', '19830921', '本科', '高级会计师', '财务主管'],
  '10003': ['男', '19700318', '研究生', '正高级工程师', '总经理'],
  '10004': ['女', '19960704', '大专', '助理经济师', '仓库保管员'],
  '10005': ['男', '19940226', '大专', '高级工', '数控车工'],
  '10006': ['男', '19871109', '本科', '注册安全工程师', '安全员'],
  '10007': ['女', '19800130', '本科', '高级工程师', '车间主任'],
  '10008': ['男', '19900815', '本科', '工程师', '售后服务工程师'],
  '10009': ['女', '19860623', '本科', '经济师', '采购员'],
  '10010': ['男', '19791227', '本科', '高级工程师', '区域经理'],
  '10011': ['男', '19920406', '本科', '工程师', '售后服务工程师'],
  '10012': ['男', '19810719', '本科', '高级工程师', '液压服务主管'],
  '10013': ['男', '19950211', '本科', '助理工程师', '液压服务工程师'],
  '10014': ['男', '19890303', '中专', '技师', '机床维修工'],
  '10015': ['女', '19770828', '研究生', '高级工程师', '安全环保部部长'],
  '10016': ['男', '19841016', '大专', '高级技师', '工区主管'],
  '10017': ['男', '19820509', '大专', '高级技师', '维修主任'],
  '10018': ['男', '19880112', '本科', '工程师', '设备主管'],
  '10019': ['男', '19760925', '本科', '高级工程师', '设备部部长'],
  '10020': ['女', '19870925', '本科', '工程师', '精益专员'],
  '10021': ['女', '19850614', '大专', '助理经济师', '宿舍管理员'],
  '10022': ['男', '19910807', '本科', '工程师', '卡务管理员'],
}
/** Employees without a bank account. */
const withoutAccount = ['10004']

const digits = (count: number, ...words: unknown[]) =>
  Array.from({ length: count }, (_, at) => Math.floor(10 * chance(...words, at))).join('')

/** An identity number with a valid check digit, but an invalid region. */
function identityNumber(employeeNo: string, birthday: string, male: boolean) {
  const body = `990100${birthday}${digits(2, 'id', employeeNo)}${male ? 1 : 2}`
  const sum = [...body].reduce((all, digit, at) => all + +digit * (2 ** (17 - at) % 11), 0)
  return body + '10X98765432'[sum % 11]
}

/** Also for employees without an account for the app. */
export function staffOf(employeeNo: string): Staff {
  const luck = (what: string) => chance(what, employeeNo)
  const anyBirthday = `${1980 + Math.floor(24 * luck('year'))}0${1 + Math.floor(9 * luck('month'))}1${digits(1, employeeNo)}`
  const [sex, birthday, education, title, post] = known[employeeNo] ?? [
    /[静燕佳晴]$/.test(employeeOf(employeeNo)?.name ?? '') ? '女' : '男',
    anyBirthday,
    '大专',
    '中级工',
    '装配钳工',
  ]
  const family = (employeeOf(employeeNo)?.name ?? '张')[0]!
  const type = Object.keys(banks)[Math.floor(luck('bank') * Object.keys(banks).length)]!
  return {
    male: sex === '男',
    idNumber: identityNumber(employeeNo, birthday, sex === '男'),
    education,
    title,
    post,
    married: Number(birthday.slice(0, 4)) < 1990,
    joined: `${Number(birthday.slice(0, 4)) + 23}-07-${String(1 + Math.floor(28 * luck('joined'))).padStart(2, '0')}`,
    relative: {
      name: `${family}${luck('relative') < 0.5 ? '建平' : '桂芳'}`,
      phone: `139${digits(8, 'relative', employeeNo)}`,
    },
    bank: withoutAccount.includes(employeeNo)
      ? undefined
      : {
          cardNo: `6299${digits(15, 'card', employeeNo)}`,
          type,
          branch: `${banks[type]}开发区支行`,
          province: '山东省',
          city: 'Lunvale市',
        },
  }
}

/** A bed in the dormitory; dates are "yyyy-MM-dd". */
interface Lodging {
  roomNo: string
  bedNo: string
  /** Number of the resident's file. */
  fileNo: string
  /** The day he moved in. */
  since: string
  /** The rent is paid until this day. */
  leaseEnd: string
  /** Yuan a month. */
  rent: number
}

/** The residents of the dormitory, by employee number. */
export const residents = perCompany(({ now }) => {
  const today = dayjs(now()).startOf('day')
  const lodging = (roomNo: string, bedNo: string, years: number, leaseEnd: dayjs.Dayjs, rent = 200): Lodging => ({
    roomNo,
    bedNo,
    fileNo: `SS${roomNo.replace(/\D/g, '')}${bedNo}`,
    since: leaseEnd.subtract(years, 'year').format('YYYY-MM-DD'),
    leaseEnd: leaseEnd.format('YYYY-MM-DD'),
    rent,
  })
  const next31st = [0, 1]
    .map((months) => today.startOf('month').add(months, 'month').endOf('month'))
    .find((day) => day.date() === 31)!
  return new Map<string, Lodging>([
    ['10005', lodging('A305', '2', 3, today.add(9, 'day'))],
    ['10008', lodging('A212', '1', 5, today.add(16, 'day'), 260)],
    ['10011', lodging('A212', '2', 2, today.add(3, 'day'), 260)],
    ['10013', lodging('B-108', '1', 1, today.add(25, 'day'), 180)],
    ['10014', lodging('A305', '1', 4, next31st)],
    ['12001', lodging('A118', '1', 6, today.add(12, 'day'))],
    ['12002', lodging('B-203', '1', 2, today.add(20, 'day'), 180)],
    ['12003', lodging('A118', '2', 3, today.add(6, 'day'))],
    ['12004', lodging('B-203', '2', 1, today.add(14, 'day'), 180)],
    ['12005', lodging('A118', '3', 2, today.add(2, 'day'))],
    ['12006', lodging('A305', '3', 1, today.add(22, 'day'))],
  ])
})
