/*
 * Builds the sample tenders from a short table and answers the requests for their details. Each
 * table row grows into a whole project with its record, purchase items, notice, files and
 * suppliers, so the handlers only find the project by id and return one part of it. Ages are
 * counted back from the company's clock, while the other variation comes from the position in the
 * table.
 */
import dayjs from 'dayjs'
import type {
  BidFile,
  Notice,
  Project as ProjectRecord,
  ProjectSupplier,
  PurchaseItem,
} from '@/areas/bidding/tenders/records'
import { type Company, perCompany, refuse } from '../company'
import { sampleFile } from '../files'
import { items } from '../shared/steel'
import { bidders } from './bidders'

/**
 * Named because two places depend on it: the table row for transport and the test that fills the
 * freight fields.
 */
const transport = '6'
/** [name, code of the type, budget in 10,000 yuan from and to] */
const plans: [string, string, number, number][] = [
  ['中厚钢板年度招标采购', '0', 820, 960],
  ['无缝钢管谈判采购', '12', 190, 215],
  ['支架成品国内运输（榆林方向）', transport, 45, 52],
  ['立柱密封件邀请招标', '1', 140, 175],
  ['千斤顶缸筒邀请招标', '11', 260, 300],
  ['电液控制器单一来源采购', '3', 210, 230],
  ['厂区绿化养护', '', 8, 10],
  ['涂装车间改造工程代理招标', '7', 380, 450],
  ['废钢边角料处置询价', '8', 25, 31],
  ['高压胶管总成询价', '4', 36, 42],
  ['特厚钢板三大主材询价', '5', 610, 690],
  ['零星配件国内运输', '9', 6, 9],
  ['数控镗床公开招标', '10', 520, 580],
  ['大流量安全阀竞争性谈判', '2', 60, 72],
  ['调心滚子轴承询比采购', '13', 48, 55],
  ['矿用工字钢竞价采购', '14', 170, 185],
  ['进口密封圈直接采购', '15', 22, 26],
  ['劳保用品框架协议', '16', 30, 40],
  ['办公楼维修代理招标', '17', 95, 110],
]

/** All tenders, the newest first. */
export const projects = perCompany(({ now }) =>
  plans.map(([projectName, projectType, min, max], at) => {
    // The first row is 3 hours old and each later one 11 hours older, so the table order is also
    // the newest-first order.
    const created = dayjs(now()).subtract(at * 11 + 3, 'hour')
    const transported = projectType === transport
    // Ids and numbers fall as the age rises: position 2 has id 3118 and a number ending in 086.
    // Its files repeat the id in their addresses, so both must change together. Every third
    // supplier is left out, starting at a place that shifts with the position, so neighbouring
    // tenders have different bidders.
    return {
      settingId: String(3120 - at),
      projectName,
      projectNum: `CGZB${created.format('YYYYMM')}-${String(88 - at).padStart(3, '0')}`,
      projectType,
      projectApplyFee: at % 3 ? '0' : '300',
      created: created.toDate(),
      record: {
        projectBudgetmoneyMin: String(min),
        projectBudgetmoneyMax: String(max),
        projectReason: projectType === '3' ? '与在用控制系统配套，仅原厂可以提供' : '库存低于安全线，三季度排产需要',
        projectDelivery: '合同签订后 30 日内送到三号库，分两批交货',
        projectPaymode: '货到验收合格付 90%，质保金 10% 一年后付清',
        projectContent: `${projectName}，明细见采购信息`,
        projectOtherinfo: at % 2 ? '' : '投标单位须提供近三年同类业绩',
        projectRemark: transported ? '运距按实际过磅地点计算，含装车费' : '框架期一年，按月结算',
      } satisfies ProjectRecord,
      items: Array.from({ length: 3 + (at % 5) }, (_, n): PurchaseItem => {
        // Starts at the tender's own position and wraps around the shared items. For position 2
        // the second line asks for 12 + 6 + 7 = 25 units.
        const { no, note, grade, graph, material } = items[(at + n) % items.length]!
        return {
          ORACLESTART: n + 1,
          item_no: no,
          note,
          grade,
          graph_no: graph,
          material,
          NUM: 12 + at * 3 + n * 7,
          dw: note.includes('钢') ? '吨' : '件',
          mirage: transported ? 640 + n * 35 : null,
          singleWeight: transported ? 28.5 + n : null,
          unloadingFee: transported ? 1200 : null,
          ramark: n ? '' : '急用，先到货',
        }
      }),
      notice: {
        title: `${projectName}公告`,
        // Some notices are of a type that nobody has entered in the dictionary.
        type: at % 5 === 4 ? '9' : String((at % 3) + 1),
        content: `<p><b>一、项目内容</b></p><p>${projectName}，预算 ${min}～${max} 万元，详见附件。</p>
<p><b>二、报名</b></p><table border="1"><tr><th>报名截止</th><th>开标时间</th></tr><tr><td>${created.add(10, 'day').format('YYYY-MM-DD')}</td><td>${created.add(15, 'day').format('YYYY-MM-DD')}</td></tr></table>
<p><b>三、联系人</b></p><p><img src="/tqebidadminweb/upload/notice/contact.png" alt="联系人照片"></p>`,
      } satisfies Notice,
      files: (at % 3 === 2 ? [] : ['招标公告.pdf', '技术要求.pdf']).map((filename, n): BidFile => ({
        filename,
        fileurl: `upload/notice/${3120 - at}-${n + 1}.pdf`,
      })),
      suppliers: bidders.filter((_, n) => (n + at) % 3),
    }
  }),
)
/**
 * Derived from the builder, so a part added there is at once available to the handlers below.
 */
export type Project = ReturnType<typeof projects>[number]

/** The details of a tender. */
export function projectRecords(company: Company) {
  const { app, bidding } = company
  // Shares the lookup and the refusal among the detail actions, so an answer function runs only
  // with a project that exists. `key` names the request field with the id; one action sends it as
  // 'id' instead of 'settingId'.
  const about = (action: string, answer: (project: Project) => object, key = 'settingId') =>
    bidding(action, (fields) => {
      const project = projects(company).find((one) => one.settingId === fields[key])
      return project ? answer(project) : refuse('没有找到该项目')
    })
  about('setting/getById', ({ record }) => ({ bean: record }), 'id')
  about('setting/getItemBySettingIdForApp', ({ items }) => ({ beans: items }))
  about('notice/getBySettingId', ({ notice, files }) => ({ object: notice, beans: files }))
  // Copies the listed fields only, which keeps tax and bank numbers out of the answer. Line
  // numbers start at 1.
  about('bidUser/getSupplierForProject', ({ suppliers }) => ({
    beans: suppliers.map(({ supplier, scale, realname, phone, address }, at): ProjectSupplier => ({
      ORACLESTART: at + 1,
      supplier,
      scale,
      realname,
      phone,
      address,
    })),
  }))
  // An unknown group gives an empty list, not a refusal. The codes here are 1 to 3, so a notice of
  // type '9' finds no name.
  bidding('system/dic/queryDicsByGCode', ({ dicGroupCode }) => ({
    beans:
      dicGroupCode === 'GGLX'
        ? ['采购公告', '变更公告', '邀请函'].map((dicName, at) => ({ dicCode: String(at + 1), dicName }))
        : [],
  }))
  app.get('/tqebidadminweb/upload/notice/:file', (c) => sampleFile(c.req.param('file'), c.req.param('file')))
}
