/*
 * Lists the engineers a request can be assigned to, employees with the service role first and then
 * generated ones for both companies.
 */
import type { Engineer } from '@/areas/aftersale/repairs/records'
import { people } from '../../shared/people'

const hydraulicDepartment = '1090'
/** Engineers without a login; the first of each company has no phone number either. */
const inTheField = {
  QX: '贺文军 乔永刚 薛建华 任志明 侯亚东 常海龙 武振国 石磊 康小平 段宏伟',
  YY: '严立峰 尹长江 黎卫东 汤永康 孔祥瑞 毛俊杰 邱明亮 秦少华 江海洋 史建新 顾晓峰',
}

export const engineers: Engineer[] = [
  ...people
    .filter(({ roles }) => roles.includes('service'))
    .map(({ employeeNo, name, phone, deptNo }): Engineer => ({
      userCode: employeeNo,
      userName: name,
      iphone: phone,
      company: deptNo === hydraulicDepartment ? 'YY' : 'QX',
    })),
  ...(['QX', 'YY'] as const).flatMap((company, at) =>
    inTheField[company].split(' ').map((userName, i) => {
      // Codes run from 16101 for QX and from 16201 for YY, so they stay distinct while QX has at
      // most 100 names.
      const userCode = String(16101 + at * 100 + i)
      return { userCode, userName, iphone: i ? `138000${userCode}` : undefined, company }
    }),
  ),
]
/**
 * Undefined for a missing or unknown code.
 */
export const engineer = (userCode?: string) => engineers.find((one) => one.userCode === userCode)
