import dayjs, { type Dayjs } from 'dayjs'
import { type Company, perCompany, type Row } from '../company'
import { dice } from './random'

// The improvements of the employees, with their reviews and medals. Lean management, its prizes and the reports use the
// same records.

/** The scored items, each with its possible points. */
export const points = {
  cost: [0, 5, 10, 15, 20],
  person: [0, 4, 7, 10],
  hours: [0, 4, 7, 10],
  safe: [0, 5, 10],
  health: [0, 2.5, 5],
  quality: [0, 5, 10, 15],
  area: [0, 2.5, 5],
  use: [0, 3, 6, 10],
  original: [0, 3, 6, 10],
  effort: [1, 3, 5],
}
export type Scores = Record<keyof typeof points, number>
export const scored = Object.keys(points) as (keyof Scores)[]
export const totalOf = (scores: Scores) => scored.reduce((all, item) => all + scores[item], 0)

/** The awards and medals by the total of the scores. */
const awards: [from: number, medals: number, name: string][] = [
  [85, 20, '特等奖'],
  [70, 12, '一等奖'],
  [55, 8, '二等奖'],
  [40, 5, '三等奖'],
  [20, 2, '鼓励奖'],
  [0, 0, '参与奖'],
]
export const awardOf = (total: number) => {
  const [, medals, name] = awards.find(([from]) => total >= from)!
  return { medals, name }
}

/** The reviewers of each improvement. The first reviewer of a topic confirms its effect and gives no scores. */
export const reviewers = [
  { level: 10, empNo: '10007' },
  { level: 20, empNo: '10020' },
  { level: 30, empNo: '10003' },
]
/** Departments without reviewers: their employees can only keep drafts. */
export const unreviewed = ['1030']
export interface Review {
  level: number
  empNo: string
  state: 'waits' | 'agreed' | 'refused'
  date?: string
  note?: string
  scores?: Scores
  effect?: { date: string; note: string; conclusion: string; confirmedBy: string }
}
export const newReviews = (): Review[] => reviewers.map((one) => ({ ...one, state: 'waits' }))

export interface Member {
  id: string
  empNo: string
  weight: number
}

export interface Improvement {
  /** Contains "KT" for a topic, "GX" for a proposal. */
  id: string
  name: string
  typeId: string
  genEmp: string
  genDate: string
  /** The other fields of the form. */
  texts: Row
  /** The paths of its photos on the image server, before and after. */
  photos: [string, string]
  /** Empty for a draft. */
  reviews: Review[]
}
export const isTopic = ({ id }: { id: string }) => id.includes('KT')

export type State = 'draft' | 'waits' | 'agreed' | 'refused'
export function stateOf({ reviews }: { reviews: Pick<Review, 'state'>[] }): State {
  if (!reviews.length) return 'draft'
  return reviews.find(({ state }) => state !== 'agreed')?.state ?? 'agreed'
}
/** The review that is due now. */
export const dueReview = (one: Improvement) => {
  const next = one.reviews.find(({ state }) => state !== 'agreed')
  return next?.state === 'waits' ? next : undefined
}

/** The scores and medals of an approved improvement, from its last review. */
export function resultOf(one: Improvement) {
  const { scores, date = '' } = one.reviews.at(-1) ?? {}
  if (stateOf(one) !== 'agreed' || !scores) return
  const total = totalOf(scores)
  return { date, scores, total, award: awardOf(total).name, medals: awardOf(total).medals }
}

export const leanTypes = {
  topic: { K1: '质量改善', K2: '效率提升', K3: '成本节约', K4: '现场管理' },
  proposal: { T1: '安全', T2: '质量', T3: '效率', T4: '成本', T5: '5S' },
} as Record<'topic' | 'proposal', Record<string, string>>
export const typeName = (one: Improvement) => leanTypes[isTopic(one) ? 'topic' : 'proposal'][one.typeId]

const subjects: [what: string, before: string, after: string][] = [
  ['工装快换', '更换工装平均45分钟，停机等待较多', '改用定位销快换结构，平均12分钟完成'],
  ['焊接飞溅收集', '飞溅散落在通道上，每班清扫两次', '工位加装可移动挡板，清扫减为每天一次'],
  ['立柱清洗节水', '清洗水一次排放，每月用水约260吨', '增加沉淀循环水箱，用水减少六成'],
  ['刀具寿命管理', '凭经验换刀，崩刃报废每月十余件', '按加工件数提示换刀，报废降到两件以内'],
  ['物料配送看板', '缺件时电话催料，停工等待', '设置配送看板，按节拍送料到工位'],
  ['吊具定置存放', '吊索堆放在地面，取用时翻找', '制作挂架并编号，半分钟内取到'],
  ['油管接头防漏', '试压时接头渗油，地面油污', '统一接头扭矩并加接油盘，渗油基本消除'],
  ['照明分区控制', '整跨照明同开同关，夜班浪费', '按工位分区开关，用电减少三成'],
  ['切屑分类回收', '铁屑混装，回收价格低', '按材质分箱存放，回收收入增加'],
  ['图纸目视化', '图纸反复翻找，易拿错版本', '工位配看图屏，扫码调出现行版本'],
]
const places = ['数控工区', '镗铣工区', '焊接工区', '涂装工区', '成品库区', '动力工区', '装配班']
/** The paths of sample photos on the image server. */
const samplePhotos = ['/lean/oil.jpg', '/lean/clean.jpg'] as const

const day = (date: Dayjs) => date.format('YYYY-MM-DD')

/** The improvements of the last year: approved and refused ones, some for each reviewer, and drafts of 10005. */
function history(company: Company) {
  const today = dayjs(company.now())
  const { number, pick } = dice(23)
  const staff = company.people
    .filter(({ isAdmin, deptNo }) => !isAdmin && !unreviewed.includes(deptNo))
    .map(({ employeeNo }) => employeeNo)
  const records: Improvement[] = []
  const members = new Map<string, Member[]>()

  function add(end: Dayjs, decided: number, refused = false, author = pick(staff)) {
    const at = records.length
    const [what, before, after] = subjects[at % subjects.length]!
    const handedIn = end.subtract(decided + 1, 'day')
    const id = `${at % 3 ? 'GX' : 'KT'}${handedIn.format('YYYYMMDD')}${String(at).padStart(3, '0')}`
    const confirmed = { date: day(handedIn), note: after, conclusion: '效果属实', confirmedBy: '周海燕' }
    const scores = () => Object.fromEntries(scored.map((item) => [item, pick(points[item])])) as Scores
    const reviews = (decided < 0 ? [] : newReviews()).map((review, level): Review => {
      if (level >= decided) return review
      const last = refused && level === decided - 1
      const date = day(end.subtract(decided - level - 1, 'day'))
      const done: Review = {
        ...review,
        state: last ? 'refused' : 'agreed',
        date,
        note: last ? '请补充改善后的数据' : '',
      }
      if (id.includes('KT') && !level) return { ...done, effect: confirmed }
      return last ? done : { ...done, scores: scores() }
    })
    const team = [...new Set([author, '10005', pick(staff), pick(staff)])].slice(0, number(1, 4))
    const weights = [[1], [0.6, 0.4], [0.5, 0.3, 0.2], [0.4, 0.2, 0.2, 0.2]][team.length - 1]!
    members.set(
      id,
      team.map((empNo, place) => ({ id: `${id}-${place}`, empNo, weight: weights[place]! })),
    )
    records.push({
      id,
      name: `${places[at % places.length]}${what}`,
      typeId: at % 3 ? `T${(at % 5) + 1}` : `K${(at % 4) + 1}`,
      genEmp: author,
      genDate: day(handedIn),
      texts: at % 3 ? { beforeNote: before, afterNote: after } : reportTexts(handedIn, author, before, after),
      photos: [...samplePhotos],
      reviews,
    })
  }

  const month = today.startOf('month')
  for (let months = 11; months > 1; months--)
    for (let at = 0; at < 5; at++) add(month.subtract(months, 'month').add(at * 5 + 4, 'day'), 3)
  const lastMonth = month.subtract(1, 'month')
  for (let at = 0; at < 26; at++) add(lastMonth.add(at, 'day'), 3)
  for (let at = 0; at < 12; at++) add(lastMonth.add(at * 2, 'day'), Math.floor(at / 4) + 1, true, '10005')
  for (let at = 0; at < 6; at++) add(dayjs(Math.max(+month, +today.subtract(at * 2, 'day'))), 3)
  for (let at = 0; at < 36; at++)
    add(today.subtract(at % 9, 'day'), Math.floor(at / 12), false, at % 2 ? '10005' : undefined)
  for (let at = 11; at >= 0; at--) add(today.subtract(at, 'day'), -1, false, '10005')
  return { records: records.reverse().sort((a, b) => b.genDate.localeCompare(a.genDate)), members }
}
const reportTexts = (founded: Dayjs, author: string, before: string, after: string): Row => ({
  leader: author,
  sender: author,
  foundDate: day(founded.subtract(20, 'day')),
  problemNote: before,
  stepNote: '先安排专人处理，避免影响当班生产',
  reasonNote: '没有统一的做法，各班各自处理',
  foreverNote: after,
  effectNote: '连续跟踪两周，效果稳定',
  dataOut: '作业指导书一份',
  improveExtend: '推广到同类工位',
  standardMaker: author,
  standardAudit: '10007',
  standardTeach: '10016',
})

/** The improvements, the newest first, and their members by the number of the record. */
export const improvements = perCompany(history)

/** Every medal that somebody has earned: the members of an improvement share its medals by their weights. */
export function earnings(company: Company) {
  const { records, members } = improvements(company)
  return records.flatMap((one) => {
    const result = resultOf(one)
    if (!result?.medals) return []
    return (members.get(one.id) ?? []).map(({ empNo, weight }) => ({
      empNo,
      one,
      date: result.date,
      medals: Number((result.medals * weight).toFixed(2)),
    }))
  })
}
