import { changeByGet, main, type Options, type Row } from '@/core/backends'
import { session } from '@/core/session'
import { settings } from '@/core/settings'
import { sameText } from '@/core/values'
import { type Choices, useChoices } from '@/ui/fields/choices'
import type { Search } from '@/ui/fields/search'
import { useRecord } from '@/ui/records/record'
import type { Colleague, Unit } from './records'

/** For requests whose page shows by itself that it waits. */
export const patient = { timeout: 150_000, waiting: false }

/** The lean part of the server takes its changes as GET. */
export const change = (action: string, fields: Row, options: Options = {}) =>
  changeByGet(action, fields, { timeout: 150_000, waiting: '正在提交,请稍后', ...options })

/** The unit of an unknown employee is empty. */
export const useUnit = (empNo = session.username) =>
  useRecord<Unit>(
    () => main.read('leanhead/getUserMes', { empNo }, patient),
    ({ object }) => object ?? ({} as Unit),
    { edited: true },
  )

export const useTopicTypes = () => useChoices(() => main.read('leanketi/getLeanType', {}, patient), 'id', 'type')
export const useProposalTypes = () => useChoices(() => main.read('leanhead/getLeanType', {}, patient), 'id', 'type')

/** The name of a category; none where the list no longer has it. */
export const typeIn = ({ rows }: Choices, id: unknown) => rows.find(({ value }) => sameText(value, id))?.text

/** Those of the user's own department, until a name is typed. */
export const colleagues: Search<Colleague> = {
  title: '选择员工',
  label: '员工姓名：',
  columns: [
    { title: '员工号', value: 'userId' },
    { title: '姓名', value: 'userName' },
    { title: '工区名称', value: 'workName' },
  ],
  start: true,
  load: (typed) =>
    main.read('leandetail/getUserList', typed ? { empName: typed } : { deptNo: session.deptNo }, patient),
}

/** The address of a photo by its path on the image server. */
export const pictureOf = (path: unknown) => (path ? [settings.jyimgurl + String(path)] : [])

export interface Department {
  deptNo: string
  DEPT_NAME: string
}
export const departments: Search<Department> = {
  title: '选择部门',
  label: '部门名称：',
  columns: [
    { title: '部门编号', value: 'deptNo' },
    { title: '部门名称', value: 'DEPT_NAME' },
  ],
  start: true,
  load: (deptName) => main.read('leanhead/getDeptList', { deptName }, patient),
}
