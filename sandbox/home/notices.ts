/*
 * Publishes a fixed set of notices by topic and tracks which ones an employee has read. The list
 * call gives the ids, the URL call turns an id into a page under a random key, and fetching that
 * page marks the notice as read for the list. Notices and pages are shared by all companies in the
 * process, while the read marks belong to one company.
 */
import dayjs from 'dayjs'
import { columns } from '@/areas/home/columns'
import { day } from '@/core/clock'
import { cutPage } from '../shared/rows'
import { type Company, refuse } from '../company'
import { safe, webPage } from '../main/entry/web-page'

/** A loudspeaker, as a PNG. */
const picture =
  'iVBORw0KGgoAAAANSUhEUgAAAEAAAABACAIAAAAlC+aJAAABR0lEQVR4nOyasQ3CMBBFHYRET8MQrAAVLVswF1vQUFDBCrADTXo6Ip0UIRKHOPl3H8O9DgTSfzlffFYyPd7KkDOTkDkuwMYF2LgAGxdg4wJsXIANU2C2W4fRTAMDSHSBIABMH4wFsNEFIwGN6IKFgF76oC2gGl3QEjCILuAFRkaP/f2xP7d+DxYwu/A1MAH76AJAgBVdGCsATx9b6zGGC3AvfE1U4EvyfST78wBnnO6gu/LNDvETGRvvATSp+8DvVqB5JS7bZesvN4t54PFPPbA6XFuLcLqXwCKkngcwFUjtPCCwu5A42E9Q4B6wL0WR+qQ+di+qOuT1Y89SjBfW2sjMVpTuTmygYbEPqDZGssDbWq+J9YZQOShpmA5zGiuKMEpgS8EZp4GlKIa9sdVzNzAg+2m08HfmyLgAGxdg4wJsXICNC7B5AgAA//+M/zSzAAAABklEQVQDAIVGVTNg7hQSAAAAAElFTkSuQmCC'

/** The department and the titles of each topic, the newest first. */
const published: Record<string, [deptName: string, ...titles: string[]]> = {
  公司通知: [
    '总经理办公室',
    '关于调整作息时间的通知',
    '厂区东门封闭施工，请从南门出入',
    '关于开展安全知识竞赛的通知',
    '第二食堂恢复供应早餐',
    '关于办理新版员工卡的通知',
    '周六上午全厂停水检修',
    '关于规范出差报销凭证的通知',
    '职工体检安排及注意事项',
    '关于加强车间防火工作的通知',
    '班车三号线增加停靠站',
    '关于评选季度优秀班组的通知',
    '图书室开放时间调整',
    '关于清理闲置自行车的通知',
  ],
  最新公文: [
    '总经理办公室',
    '关于成立质量提升工作组的决定',
    '关于机加工车间负责人任职的通知',
    '关于修订合同评审流程的批复',
  ],
  集团通知: ['集团办公室', '关于召开集团季度经营分析会的通知', '关于做好信息系统密码更换的通知'],
  信息化专栏: ['信息部', 'ERP系统周日晚停机维护', '手机扫码领料操作说明', '识别诈骗邮件的五个要点'],
  人才招聘: ['人力资源部', '内部招聘：售后服务工程师五名', '内部招聘：数控编程员两名'],
  会议纪要: ['总经理办公室', '总经理办公会纪要（第六期）', '总经理办公会纪要（第五期）'],
  督办催办: ['总经理办公室'],
  生产会议纪要: ['生产管理部', '周生产调度会纪要：立柱缺件三日内补齐', '月度生产例会纪要'],
  管理看板: ['企业管理部', '上月各部门指标完成情况', '库存周转天数公布'],
  质量管理: ['质量管理部', '上月焊缝返修率通报', '立柱密封件更换供应商的检验要求'],
  精益管理: ['精益办公室', '本季度改善提案评审结果', '现场定置管理示范区参观安排'],
  生产信息: ['生产管理部', '本周总装计划', '下月交付的支架配套情况'],
  安全环保: ['安全环保部', '起重作业警示：吊具用前必查', '危险废物分类投放说明'],
  党群信息: ['党群工作部', '主题党日活动安排', '困难职工帮扶申请开始受理'],
  党群实践: ['党群工作部', '党员突击队完成夜间抢修', '青年志愿者清理河道'],
}

interface Notice {
  id: string
  title: string
  deptName: string
  daysAgo: number
}
/**
 * The id is the topic followed by the position, so the third title of topic 101 is 1013 and is 1 +
 * 2 * 5 = 11 days old. A label without an entry yields no notices.
 */
const noticesOf = ({ label, topicId }: { label: string; topicId: string }) => {
  const [deptName, ...titles] = published[label] ?? ['']
  return titles.map((title, at): Notice => ({ id: `${topicId}${at + 1}`, title, deptName, daysAgo: 1 + at * 5 }))
}
const byTopic = new Map<string, Notice[]>(columns.map((column) => [column.topicId, noticesOf(column)]))
const topics = new Map<string, string>(columns.map(({ topicId, getOAType }) => [topicId, getOAType]))

/** The pages of all companies, since a page in the app's frame does not send the cookie of its company. */
const pages = new Map<string, { notice: Notice; sent: string; read: () => void }>()

/** The newest title of a column of notices. */
export const newestNotice = (topicId: string) => byTopic.get(topicId)?.[0]?.title

export function notices({ app, main, employee, now }: Company) {
  /** The notices that were read, such as "10001 1011" for employee and notice. */
  const seen = new Set<string>()
  // Counted back from the company's clock on each call, so the notices keep their age when the
  // clock moves.
  const sentAt = ({ daysAgo }: Notice) => `${day(dayjs(now()).subtract(daysAgo, 'day'))} 09:20`

  // getOAType may be left out, but if it is sent it must match the topic. The picture goes to the
  // second row of the page and each fourth after it, since the index counts from the start of the
  // cut page.
  main('notice/getListByTopicId', ({ topicId = '', empNo, getOAType, ...page }) => {
    if (empNo !== employee()) return refuse('只能查看自己的通知')
    const topic = byTopic.get(topicId)
    if (!topic || (getOAType && topics.get(topicId) !== getOAType)) return refuse('栏目不存在')
    return {
      beans: cutPage(topic, page).map((notice, at) => ({
        id: notice.id,
        title: notice.title,
        deptName: notice.deptName,
        sendTime: sentAt(notice),
        photo: at % 4 === 1 ? picture : '',
        isRead: seen.has(`${empNo} ${notice.id}`),
      })),
    }
  })

  main('krvxOAMessage/getOpenOAptDocUrl', ({ approverId, id = '' }, { origin }) => {
    // Searches across topics and takes the first match, so the joined ids must stay unique: topics
    // 1 and 11 would clash, as 1 with 13 and 11 with 3 both give 113.
    const notice = [...byTopic.values()].flat().find((one) => one.id === id)
    if (!notice || approverId !== employee()) return refuse('没有找到该通知')
    const key = crypto.randomUUID()
    // The page is opened without a login, so the entry carries what it needs: the date as of now
    // and a callback that marks the notice for this employee in this company's set. Asking for the
    // URL alone marks nothing.
    pages.set(key, { notice, sent: sentAt(notice), read: () => seen.add(`${approverId} ${id}`) })
    return { object: `${origin}/outside/notice/${key}` }
  })
  app.get('/outside/notice/:key', (c) => {
    const page = pages.get(c.req.param('key'))
    if (!page) return webPage('OA平台', '<section>通知不存在</section>')
    // Runs on every load of the page. The set makes a repeat harmless.
    page.read()
    const { notice, sent } = page
    return webPage(
      notice.title,
      `<section><h1>${safe(notice.title)}</h1><small>${safe(notice.deptName)}　${sent}</small></section>
      <section><p>各部门、各车间：</p><p>现将“${safe(notice.title)}”的有关事项告知如下，请传达到每位员工，并按要求执行。</p>
      <p>如有疑问，请联系${safe(notice.deptName)}。</p></section>`,
    )
  })
  // The docId just has to be present. It is not looked up, and the list is empty for each notice.
  main('notice/getAttachmentList', ({ docId, empNo }) =>
    empNo === employee() && docId ? { beans: [] } : refuse('没有找到该通知'),
  )
}
