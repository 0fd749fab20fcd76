import dayjs from 'dayjs'
import { day } from '@/core/clock'
import { cutPage } from '../shared/rows'
import { type Company, refuse } from '../company'
import { sampleFile } from '../files'

/** The issued documents, the newest first: a word for the badge, the title, and the attachments. */
const issued: [minTitle: string, title: string, ...files: string[]][] = [
  ['安全', '关于印发《起重作业安全管理办法》的通知', '起重作业安全管理办法.pdf', '吊具 检查表.pdf'],
  ['人事', '关于公布年度职称评审结果的通知', '评审结果.pdf'],
  ['质量', '关于发布立柱检验标准的通知', '立柱检验标准.pdf'],
  ['财务', '关于差旅费报销标准调整的通知', '差旅费标准.pdf'],
  ['生产', '关于下达下季度生产计划的通知'],
  ['行政', '关于办公用品集中采购的通知'],
  ['设备', '关于开展设备完好率检查的通知', '检查安排.pdf'],
  ['环保', '关于危险废物转移管理的规定'],
  ['信息', '关于信息系统账号实名管理的通知'],
  ['工会', '关于职工疗养安排的通知', '报名表.pdf'],
  ['培训', '关于组织焊工技能培训的通知'],
  ['安全', '关于事故隐患内部举报奖励的规定'],
  ['采购', '关于供应商分级管理的通知', '分级标准.pdf'],
  ['法务', '关于合同专用章使用的规定'],
  ['技术', '关于图纸变更会签流程的通知'],
  ['后勤', '关于倒班宿舍管理的规定'],
  ['人事', '关于新员工导师制的通知'],
  ['质量', '关于开展质量月活动的通知'],
  ['生产', '关于外协件交付考核的通知'],
  ['行政', '关于会议室预订的规定'],
  ['财务', '关于固定资产盘点的通知'],
  ['安全', '关于劳动防护用品发放标准的通知', '发放标准.pdf'],
]
export const newestDocument = issued[0]![1]

export function documents({ app, main, employee, now }: Company) {
  const all = () =>
    issued.map(([minTitle, title, ...files], at) => ({
      id: String(7000 + issued.length - at),
      minTitle,
      title,
      files,
      cname: '集团办公室',
      issueDate: day(dayjs(now()).subtract(2 + at * 6, 'day')),
    }))
  const find = (id?: string) => all().find((one) => one.id === id)

  main('docout/getList', ({ empNo, ...page }) =>
    empNo === employee()
      ? { beans: cutPage(all(), page).map((row) => ({ ...row, files: undefined })) }
      : refuse('只能查看发给自己的文件'),
  )
  main('docout/getById', ({ id }) => {
    const found = employee() && find(id)
    if (!found) return refuse('文件不存在')
    const { title, issueDate, cname } = found
    return {
      object: {
        title,
        issueDate,
        sendDept: cname,
        content: `<p>各子公司、各部门：</p><p>${title.replace(/^关于|的通知$/g, '')}一事已经集团办公会研究通过，现予发布，自发布之日起执行。</p>
          <p><img src="/ueditorupload/image/stamp.svg" alt="集团办公室印章"></p><p>集团办公室</p>`,
      },
    }
  })
  main('notice/getDocAttachmentList', ({ infoId }, { origin }) => {
    const found = employee() && find(infoId)
    if (!found) return refuse('文件不存在')
    const address = `${origin}/tqeweb/docout/downAttachment?id=${found.id}&fileName=`
    return { beans: found.files.map((fileName) => ({ fileName, filePath: address + fileName })) }
  })
  // The name is encoded twice.
  main('docout/downAttachment', ({ id, fileName = '' }) => {
    const name = decodeURIComponent(fileName)
    return employee() && find(id)?.files.includes(name) ? sampleFile(name) : new Response('附件不存在', { status: 404 })
  })

  app.get('/oa/static/upload/image/stamp.svg', (c) =>
    c.body(
      `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="120" fill="none" stroke="#c0282d" stroke-width="4">
        <circle cx="60" cy="60" r="56"/><path fill="#c0282d" stroke="none" d="m60 36 6 17h18L70 64l5 18-15-11-15 11 5-18-14-11h18z"/></svg>`,
      200,
      { 'Content-Type': 'image/svg+xml' },
    ),
  )
}
