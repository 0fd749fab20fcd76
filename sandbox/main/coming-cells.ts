import type { Cell, Tab } from '../company'

type Row = [text: string, url: string, code?: string, waiting?: number]
const group =
  (name: string, roles?: string[]) =>
  (...rows: Row[]): Cell[] =>
    rows.map(([text, url, id = url, waiting]) => ({ id, text, url, group: name, roles, coming: { waiting } }))

const codes = (name: string, cells: Record<string, string>, waiting: Record<string, number> = {}): Cell[] =>
  Object.entries(cells).map(([id, text]) => ({
    id,
    text,
    group: name,
    roles: ['approver'],
    coming: { waiting: waiting[id] },
  }))

/**
 * Menu cells of areas that are still to be built, with the page paths that the real menus carry. An area that adds
 * a cell of its own with the same id or page takes its place; its line here can then go.
 */
export const coming: Record<Tab, Cell[]> = {
  approve: [
    ...codes('精益管理', { WDDB: '改善待办', BASP: '备案审批' }, { WDDB: 3 }),
    ...codes('外部系统', {
      OAPT: 'OA平台',
      CLPT: '差旅平台',
      YKTPT: '一卡通平台',
      YKTPTFK: '访客审批',
      ZHZJPT: '资金平台',
    }),
  ],
  query: [
    ...group('精益管理')(
      ['备案查询', 'count/jy-ba-datatable'],
      ['部门统计表', 'count/jy-departmental-stas'],
      ['原始数据表', 'count/jy-raw-datatable'],
      ['个人改善', 'count/jy-myImprove'],
      ['优秀改善', 'count/jy-goodImprove'],
      ['荣誉殿堂', 'count/jy-honor-palace'],
      ['个人奖章统计', 'count/jy-personal-medal'],
      ['奖品兑换', 'count/gift'],
    ),
    ...group('精益讲师')(
      ['讲师课程查询', 'count/js-leanTeacher-cx'],
      ['讲师贡献', 'count/js-leanTeacher-jsgx'],
      ['讲师评分查询', 'count/js-leanTeacher-jycx'],
      ['我的课程', 'count/js-leanTeacher-my'],
      ['讲师评分', 'count/js-leanTeacherDetail'],
    ),
  ],
  service: [
    ...group('精益管理')(
      ['课题备案', 'service/jy-addketi'],
      ['课题上报', 'service/jy-addketi-reported'],
      ['提案上报', 'service/jy-addta'],
      ['我的草稿', 'service/jy-my-draft'],
      ['讲师课程维护', 'service/js-teacherList'],
    ),
  ],
}
