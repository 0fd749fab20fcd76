import dayjs from 'dayjs'
import type { Customer, Device, Face, Mine, Production } from '@/areas/customers/profiles/records'
import { perCompany, type Row } from '../../company'
import { dice } from '../../shared/random'
import { mines } from '../../shared/mines'

const places = {
  '01': ['陕西省', '榆林市'],
  '02': ['内蒙古', '鄂尔多斯市'],
  '03': ['山西省', '晋中市'],
  '04': ['山东省', '枣庄市'],
  '05': ['境外', '海外矿区'],
} as const
type Area = keyof typeof places
const known = (customerNo: string, name: string, area: Area) => ({
  customerNo,
  name,
  province: places[area][0],
  address: `${places[area][1]}${name.slice(0, 2)}路${Number(customerNo.slice(-2)) + 7}号`,
  area,
})

const areas = Object.keys(places) as Area[]
const groups = [
  '北塬能源集团',
  '瀚漠煤业集团',
  '太岳岭矿业集团',
  '南屏能源控股集团',
  '东方海外资源集团',
  '金沙梁煤电集团',
  '青川口能源集团',
].map((name, at) => known(`G100${at + 1}`, name, areas[at % 5]!))
const buyers = mines.map(({ code, name, area }) => known(code, name, area))
const others = [...'柳杨松榆槐桦枫杏桃梨枣'].flatMap((tree, at) =>
  [...'沟湾坪梁滩川岭塔峁坡'].map((ground, n) =>
    known(`C${3000 + at * 10 + n}`, `${tree}树${ground}煤矿`, areas[n % 4]!),
  ),
)
/** The ERP's coal customers: groups, the mines that have contracts, and many that have none yet. */
export const coalCustomers = [...groups, ...buyers, ...others]

/** A record of any level; `above` is the one that it belongs to, `owner` the employee who has entered the customer. */
export interface Kept {
  id: string
  owner: string
  above?: Kept
  fields: Row
}
export type LevelName = 'customers' | 'mines' | 'years' | 'faces' | 'devices'

const kinds = [
  ['液压支架', 'ZY12000/28/63D', 42, 150],
  ['采煤机', 'MG750/1940-WD', 135, 1],
  ['刮板输送机', 'SGZ1250/2400', 680, 1],
  ['转载机', 'SZZ1350/525', 120, 1],
] as const

export const customerProfiles = perCompany(({ now }) => {
  const levels: Record<LevelName, Kept[]> = { customers: [], mines: [], years: [], faces: [], devices: [] }
  let last = 100
  function add(level: LevelName, owner: string, fields: Row, above?: Kept) {
    const one = { id: String(++last), owner, above, fields }
    levels[level].push(one)
    return one
  }

  const { number } = dice(12)
  const ago = (days: number) => dayjs(now()).subtract(days, 'day').format('YYYY-MM-DD')
  function seedFace(mine: Kept, at: number) {
    const face = add(
      'faces',
      mine.owner,
      {
        workFaceName: `${number(2, 5)}${at + 1}0${number(1, 9)}综采面`,
        workFaceProject: at ? '大采高成套' : '智能化改造',
        dc: String(at % 2),
        zxcd: number(18, 45) * 100,
        cd: number(20, 35) * 10,
        startDate: ago(200 + at * 400),
        endDate: ago(at * 400 - 180),
        qj: number(1, 12),
        hd: number(25, 63) / 10,
      } satisfies Partial<Face>,
      mine,
    )
    for (const [sbmc, xh, dz, sl] of kinds.slice(0, 4 - at)) {
      const ysynx = number(1, 14)
      const used = { ysynx, ljgml: ysynx * number(200, 500), dscs: Math.floor(ysynx / 4) }
      const zzs = sl > 1 ? 'Korvalon' : '北岭重机'
      const ccrq = `${ago(ysynx * 365)} 00:00:00`
      add('devices', mine.owner, { sbmc, xh, dz, sl, zzs, ...used, ccrq } satisfies Partial<Device>, face)
    }
  }
  function seedMine(customer: Kept, { name, customerNo }: (typeof buyers)[number]) {
    const [sheji, zczc, mkcl] = [number(3, 15) * 100, number(2, 3), number(4, 20)]
    const mine = add(
      'mines',
      customer.owner,
      {
        coalName: name,
        customerNo,
        shui: number(0, 1),
        wasi: number(0, 1),
        huo: number(0, 1),
        sheji,
        zczc,
        fwnx: number(30, 80),
        mkcl,
        kccl: (mkcl * 6) / 10,
        sjcl: sheji,
        shiji: sheji - 50,
        sjcl1: sheji - number(60, 120),
      } satisfies Partial<Mine>,
      customer,
    )
    for (let at = 0; at < zczc; at++) seedFace(mine, at)
  }
  // One group for each area, entered by the salesperson of its first mine.
  groups.slice(0, 5).forEach(({ name, area, ...group }, at) => {
    const owner = mines.find((mine) => mine.area === area)!.seller
    const dates = { foundDate: `${number(1956, 2004)}-0${at + 3}-18`, inputDate: `${ago(40 + at * 55)} 09:30:00` }
    const customer = add('customers', owner, { customerName: name, ...group, ...dates } satisfies Partial<Customer>)
    for (const mine of buyers) if (mine.area === area) seedMine(customer, mine)
    for (const back of [3, 2, 1]) {
      const cl = number(1500, 4000)
      const year = String(now().getFullYear() - back)
      const made = { year, cl, cz: cl * 520, lr: cl * number(60, 110) } satisfies Partial<Production>
      add('years', owner, made, customer)
    }
  })
  return { levels, add }
})
