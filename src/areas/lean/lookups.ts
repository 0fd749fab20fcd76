import { changeByGet, main, type Options, type Row } from '@/core/backends'
import { session } from '@/core/session'
import { settings } from '@/core/settings'
import { sameText, words } from '@/core/values'
import { type Choices, useChoices } from '@/ui/fields/choices'
import type { Search } from '@/ui/fields/search'
import { useRecord } from '@/ui/records/record'
import type { Colleague, Unit } from './records'

/** The time-out for the slow requests of lean management. */
export const slow = { timeout: 150_000 }
/** For choices and searches, whose fields show that they are loading. */
export const quiet = { ...slow, waiting: false }

/** The lean server takes changes by GET. */
export const change = (action: string, fields: Row, options: Options = {}) =>
  changeByGet(action, fields, { ...slow, waiting: '正在提交,请稍后', ...options })

/** A deletion for `runAction`, to be completed with `send`. The question has the name of the row. */
export const deletion = (name: unknown) => ({
  question: words`确定要删除所选的信息吗，确认？\n${name}`,
  title: '警告',
  buttons: ['否', '是'],
  success: '删除成功',
})

/** Where an employee works; empty if he is unknown. */
export const useUnit = (empNo = session.username) =>
  useRecord<Unit>(
    () => main.read('leanhead/getUserMes', { empNo }, slow),
    ({ object }) => object ?? ({} as Unit),
    { fixed: true },
  )

export const useTopicTypes = () => useChoices(() => main.read('leanketi/getLeanType', {}, quiet), 'id', 'type')
export const useProposalTypes = () => useChoices(() => main.read('leanhead/getLeanType', {}, quiet), 'id', 'type')

/** The name of a category, if the list still has it. */
export const typeIn = ({ rows }: Choices, id: unknown) => rows.find(({ value }) => sameText(value, id))?.text

/** Without a name, this finds the employees of the user's department. */
export const colleagues: Search<Colleague> = {
  title: '选择员工',
  label: '员工姓名：',
  columns: [
    { title: '员工号', value: 'userId' },
    { title: '姓名', value: 'userName' },
    { title: '工区名称', value: 'workName' },
  ],
  start: true,
  load: (typed) => main.read('leandetail/getUserList', typed ? { empName: typed } : { deptNo: session.deptNo }, quiet),
}

/** The address of a photo by its path on the image server. */
export const pictureOf = (path: unknown) => (path ? [settings.jyimgurl + String(path)] : [])

interface Department {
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
  load: (deptName) => main.read('leanhead/getDeptList', { deptName }, quiet),
}
