import dayjs from 'dayjs'
import type { CoalCustomer, Customer, Device, Face, Mine, Production } from '@/areas/customers/profiles/records'
import { cutPage } from '../../shared/rows'
import { type Company, refuse, type Row } from '../../company'
import { cell, has, taken } from '../common'
import { coalCustomers, customerProfiles, type Kept, type LevelName } from './records'

interface Rules {
  entity: string
  list: 'getAll' | 'getList'
  /** The level above, and the field that names a record of it. */
  under?: [LevelName, string]
  /** The fields that can be typed. */
  fields: string[]
  /** The field that must not be empty, and the refusal otherwise. */
  needs: [field: string, refusal: string]
  /** The refusal of a second record with the same value in that field. */
  twice?: string
  /** The field for the name of the ERP's customer that the record is about. */
  named?: string
  matches: (one: Kept, asked: Row) => boolean
}

const names = <T>(...fields: (keyof T & string)[]) => fields

export default (company: Company) => {
  const { main, employee, now } = company
  const rules: Record<LevelName, Rules> = {
    customers: {
      entity: 'customerRecord',
      list: 'getAll',
      fields: names<Customer>('province', 'foundDate', 'address'),
      needs: ['customerNo', '请选择客户'],
      twice: '该客户已有档案，不能重复添加',
      named: 'customerName',
      matches: ({ fields, owner }, { customerName, empNo }) =>
        has(fields.customerName, customerName) && (empNo === undefined || owner === employee()),
    },
    mines: {
      entity: 'customerRecordSub',
      list: 'getAll',
      under: ['customers', 'recodeId'],
      fields: names<Mine>('shui', 'wasi', 'huo', 'sheji', 'zczc', 'fwnx', 'mkcl', 'kccl', 'sjcl', 'shiji', 'sjcl1'),
      needs: ['customerNo', '请选择煤矿'],
      twice: '该客户下已有此煤矿',
      named: 'coalName',
      matches: ({ fields }, { coalName, name }) => has(fields.coalName, coalName ?? name),
    },
    years: {
      entity: 'customerRecordOutput',
      list: 'getAll',
      under: ['customers', 'reCodeId'],
      fields: names<Production>('year', 'cl', 'cz', 'lr'),
      needs: ['year', '请选择年份'],
      twice: '该年份的生产情况已存在',
      matches: ({ above }, { customerNo }) => has(above!.fields.customerNo, customerNo),
    },
    faces: {
      entity: 'customerRecordSubwf',
      list: 'getList',
      under: ['mines', 'subId'],
      fields: names<Face>('workFaceName', 'workFaceProject', 'dc', 'zxcd', 'cd', 'startDate', 'endDate', 'qj', 'hd'),
      needs: ['workFaceName', '请填写工作面名称'],
      matches: ({ fields }, { workFaceName }) => has(fields.workFaceName, workFaceName),
    },
    devices: {
      entity: 'customerRecordSubwfDe',
      list: 'getList',
      under: ['faces', 'subwfId'],
      fields: names<Device>('sbmc', 'ljgml', 'zzs', 'dz', 'sl', 'xh', 'ysynx', 'ccrq', 'dscs'),
      needs: ['sbmc', '请填写设备名称'],
      matches: ({ fields }, { sbmc }) => has(fields.sbmc, sbmc),
    },
  }

  const levels = () => customerProfiles(company).levels
  const find = (level: LevelName, id?: string) => levels()[level].find((one) => one.id === id)
  const gone = refuse('记录不存在或已被删除')
  const barred = (one?: Kept) => (one ? one.owner !== employee() && refuse('只能维护本人录入的客户档案') : gone)

  function serve(
    level: LevelName,
    { entity, list, under, fields, needs: [key, missing], twice, named, matches }: Rules,
  ) {
    const action = (verb: string) => `${entity}/${verb}C${entity.slice(1)}`
    const typed = (sent: Row) => taken(fields, sent)
    const rowOf = ({ id, above, fields: own }: Kept) => ({ id, ...(under && { [under[1]]: above!.id }), ...own })
    const beneath = (above?: Kept) => levels()[level].filter((one) => one.above === above)
    const aboveOf = (sent: Row) => under && find(under[0], sent[under[1]])
    function fault(values: Row, others: Kept[]) {
      if (!values[key]?.trim()) return refuse(missing)
      if (twice && others.some((other) => other.fields[key] === values[key])) return refuse(twice)
    }

    main(`${entity}/${list}`, (asked) => {
      const found = beneath(aboveOf(asked)).filter((one) => matches(one, asked))
      return { beans: (asked.pageNumber && Number(asked.limit) ? cutPage(found, asked) : found).map(rowOf) }
    })
    if (level !== 'years')
      main(`${entity}/getById`, ({ id }) => {
        const one = find(level, id)
        return one ? { object: rowOf(one) } : gone
      })

    main(action('insert'), (sent) => {
      const above = aboveOf(sent)
      const values: Row = typed(sent)
      const customer = named && coalCustomers.find(({ customerNo }) => customerNo === sent.customerNo)
      if (customer) Object.assign(values, { customerNo: customer.customerNo, [named]: customer.name })
      if (!under) values.inputDate = dayjs(now()).format('YYYY-MM-DD HH:mm:ss')
      const refusal = (under && barred(above)) || fault(values, beneath(above))
      if (refusal) return refusal
      customerProfiles(company).add(level, employee(), values, above)
    })
    main(action('update'), (sent) => {
      const one = find(level, sent.id)
      if (!one) return gone
      const values = { ...one.fields, ...typed(sent) }
      const others = beneath(one.above).filter((other) => other !== one)
      return barred(one) || fault(values, others) || void (one.fields = values)
    })
    main(action('delete'), ({ ids = '' }) => {
      const chosen = ids.split(',').map((id) => find(level, id))
      const refusal = chosen.map(barred).find(Boolean)
      if (refusal) return refusal
      if (Object.values(levels()).some((all) => all.some(({ above }) => chosen.includes(above))))
        return refuse('所选记录下还有明细，请先删除明细')
      levels()[level] = levels()[level].filter((one) => !chosen.includes(one))
    })
  }
  for (const [level, own] of Object.entries(rules)) serve(level as LevelName, own)

  main('customerRecordSub/getCoalInfo', (asked) => {
    const found = coalCustomers
      .filter(({ name }) => has(name, asked.coalName))
      .map((customer, at): CoalCustomer => ({ ORACLESTART: at + 1, ...customer }))
    return { beans: asked.pageNumber ? cutPage(found, asked) : found }
  })

  company.menu(
    'service',
    cell('客户档案录入', 'service/customer-file-entry'),
    cell('客户档案查询', 'service/customer-file-query'),
  )
}
