import { main } from '@/core/backends'
import type { Search } from '@/ui/fields/search'
import { quiet } from '../lookups'

// The lecturer lists take their filters as patterns: "%%" finds all.
export const all = '%%'
export const containing = (typed: string) => (typed ? `%${typed}%` : all)

interface Lecturer {
  empNo: string
  empName: string
}
/** `pattern` turns the search text into the pattern that the page's action expects. */
export const lecturerSearch = (
  label: string,
  [number, name]: [string, string],
  pattern: (typed: string) => string,
): Search<Lecturer> => ({
  title: '选择讲师',
  label,
  columns: [
    { title: number, value: 'empNo' },
    { title: name, value: 'empName' },
  ],
  start: true,
  load: (typed) => main.read('leanTeacherHead/getTeacherEmpNo', { empNo: pattern(typed) }, quiet),
})

export const lecturerDepartments: Search<{ DEPT_NO: string; DEPT_NAME: string }> = {
  title: '选择部门',
  label: '部门名称：',
  columns: [
    { title: '部门编号', value: 'DEPT_NO' },
    { title: '部门名称', value: 'DEPT_NAME' },
  ],
  start: true,
  load: (typed) => main.read('leanTeacherHead/selectDept', { deptName: containing(typed) }, quiet),
}
