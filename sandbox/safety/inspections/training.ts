import type { Course, Material } from '@/areas/safety/inspections/training/courses'
import { day } from '@/core/clock'
import { bare, type Company } from '../../company'
import { sampleFile } from '../../files'
import { photos } from '../../shared/photos'
import { pageOf, timeIn } from '../common'
import { film } from './film'

const names = `新员工三级安全教育 机床操作安全 起重吊装安全 高处作业安全 临时用电安全 消防器材的使用 危险化学品管理
  有限空间作业 劳保用品的佩戴 职业病防治 现场急救 叉车驾驶安全 事故案例警示`.split(/\s+/)
const materials: (Material & { id: string; chapterName: string })[] = [
  { id: 'M1', chapterName: '教学视频', sourceMaterialType: 3, uploadFileName: 'profile/train/film.mp4' },
  { id: 'M2', chapterName: '要点图解', sourceMaterialType: 1, uploadFileName: 'profile/train/poster.jpg' },
  { id: 'M3', chapterName: '培训课件', sourceMaterialType: 2, uploadFileName: 'profile/train/培训课件.pdf' },
]
const bytes = (text: string) => Uint8Array.from(atob(text), (sign) => sign.charCodeAt(0))
/** The film, or the requested part: iPhones play videos only from servers that can send parts. */
function filmPart(range = '') {
  const whole = bytes(film)
  const [, from = 0, to = whole.length - 1] =
    /^bytes=(\d+)-(\d+)?$/.exec(range)?.map((part) => part && Number(part)) ?? []
  const headers = { 'Content-Type': 'video/mp4', 'Accept-Ranges': 'bytes' }
  if (!range) return new Response(whole, { headers })
  const part = whole.slice(Number(from), Number(to) + 1)
  const place = `bytes ${from}-${Number(from) + part.length - 1}/${whole.length}`
  return new Response(part, { status: 206, headers: { ...headers, 'Content-Range': place } })
}

export function training(company: Company) {
  const { safety } = company
  const courses = () =>
    names.map((trainName, at): Course & { auditTime: string } => {
      // The last one is still being written.
      const chapters = at === names.length - 1 ? [] : materials
      return {
        id: `K${at + 1}`,
        trainName,
        trainTypeName: at % 2 ? '专项培训' : '基础培训',
        uploadImg: Object.values(photos)[at % 4],
        auditTime: timeIn(company, -7 * at - 1),
        duration: 20 + 5 * (at % 5),
        chaptersNumber: chapters.length,
        trainDescribe: `<p><b>${trainName}</b>面向全体一线员工。</p><ul><li>认识岗位风险</li><li>掌握防范措施</li></ul>`,
        chapters: chapters.map(({ id, chapterName }) => ({ sourceMaterialId: id, chapterName })),
      }
    })

  safety('app/teTrain/canChooseTrainList', (fields) => {
    const { trainName = '', auditTime: from = '', endAuditTime: to } = fields
    const found = courses().filter(
      (course) =>
        course.trainName.includes(trainName) && course.auditTime >= from && (!to || day(course.auditTime) <= to),
    )
    return pageOf(found, fields)
  })
  safety('app/teTrain/getDetailById/:id', (_, { path }) => bare(courses().find(({ id }) => id === path.id) ?? null))
  safety('app/teTrain/getMsgById/:id', (_, { path }) => bare(materials.find(({ id }) => id === path.id) ?? null))
  safety('profile/train/:name', (_, { path: { name = '' }, range }) => {
    if (name.endsWith('.mp4')) return filmPart(range)
    if (!name.endsWith('.jpg')) return sampleFile(name, 'Safety training')
    return new Response(bytes(photos.cabinet), { headers: { 'Content-Type': 'image/jpeg' } })
  })
}
