/*
 * Sets up the transport requests of a sandbox company: their storage, the checks on what is typed,
 * the document sent for approval, the carrier search and some sample requests. The shared record
 * service is given small functions that turn a request into a carrier and priced lines, and a
 * stored record back into rows and an approval document. A check answers with a message instead of
 * an object when the input is unusable. The samples depend on the service being set up first,
 * because it supplies the function that seeds them.
 */
import type { GoodsLine, Transport as TransportRow } from '@/areas/quotations/records'
import { type Document, seedApprovals } from '../approvals/flow'
import { type Company, perCompany, type Row } from '../company'
import { money, sum } from '../shared/rows'
import { only } from '../documents'
import { customers, items } from '../shared/steel'
import { figure, serveRecords, type Stage } from './records'

/**
 * The codes follow the position in the list, from Y3001 to Y3005, so inserting a name in the
 * middle renumbers the carriers after it.
 */
const carriers = ['顺通物流有限公司', '远达运输公司', '鲁北货运有限公司', '安捷物流有限公司', '青川铁路货运站'].map(
  (supplyName, at) => ({ supplyCode: `Y${3001 + at}`, supplyName }),
)

interface Transport {
  no: string
  empNo: string
  date: string
  carrier: (typeof carriers)[number]
  /** As it was typed. */
  fields: Partial<TransportRow>
  /**
   * Quantities, prices and sums live in the fields of each line; the total of a request is not
   * stored but added up when its document is built.
   */
  lines: { lineNo: number; fields: Partial<GoodsLine> }[]
  approval?: Document
}
/** Every transport request of a company, the oldest first. */
export const transports = perCompany((): Transport[] => [])

/** Calculates the costs, instead of taking them from the request. */
function readLine(fields: Row) {
  const [qty, road, rail] = [fields.qty, fields.highwayPrice, fields.railwayPrice].map(figure)
  if (!fields.itemNote?.trim()) return '请填写货物名称'
  if (qty === undefined || road === undefined || rail === undefined) return '数量和价格必须是数字'
  // The two sums are missing from these names on purpose: they are calculated below from the
  // parsed figures. A quantity of 25 at a road price of 35 and a rail price of 92.5 gives 875 and
  // 2312.5.
  const typed = only(['itemNote', 'itemNo', 'qty', 'highwayPrice', 'railwayPrice', 'notes'], fields)
  const line: Partial<GoodsLine> = { ...typed, highwaySum: money(qty * road), railwaySum: money(qty * rail) }
  return { fields: line }
}

function document({ no, carrier, fields: head, lines }: Transport) {
  // The sums were stored as formatted by money, so they are turned back into numbers before
  // adding. Without lines the amount is that of an empty list.
  const amount = sum(lines, ({ fields }) => Number(fields.highwaySum) + Number(fields.railwaySum))
  return {
    processCode: 'TRANSPORT_AUDIT',
    title: `${carrier.supplyName}运输申请单`,
    summary: `${head.startSite}至${head.endSite}，运费 ${money(amount)} 元`,
    amount,
    fields: {
      运输单位: carrier.supplyName,
      运输起点: head.startSite,
      运输终点: head.endSite,
      运费: `${money(amount)} 元`,
      备注: head.notes,
    },
    lines: lines.map(({ lineNo, fields }) => ({
      TRANS_SEQ: no,
      LINE_NO: lineNo,
      ITEM_NOTE: fields.itemNote,
      QTY: fields.qty,
      HIGHWAY_PRICE: fields.highwayPrice,
      HIGHWAY_SUM: fields.highwaySum,
      RAILWAY_PRICE: fields.railwayPrice,
      RAILWAY_SUM: fields.railwaySum,
      DNOTES: fields.notes,
    })),
  }
}

export function answerTransports(company: Company) {
  const { all, seed } = serveRecords<Transport>(company, {
    name: '运输申请单',
    word: 'Transport',
    prefix: 'YS',
    key: 'transSeq',
    lineKeys: 'lineNos',
    search: ['supplyName', 'itemNote'],
    all: () => transports(company),
    headFields: ['startSite', 'endSite', 'notes'] satisfies (keyof TransportRow)[],
    // An unknown or missing code gives the message, a known one the whole carrier object, which
    // later supplies both code and name.
    readHead({ supplyCode }) {
      const carrier = carriers.find((one) => one.supplyCode === supplyCode)
      return carrier ? { carrier } : '请选择运输单位'
    },
    readLine,
    headOf: ({ carrier }) => carrier,
    lineOf: ({ fields }) => fields,
    document,
  })
  company.main('transporthead/getSupplyCode', ({ supplyName = '' }) => ({
    beans: carriers.filter((one) => one.supplyName.includes(supplyName.trim())),
  }))

  // The newest has no lines yet.
  const stages: Stage[] = ['approved', 'approved', 'sent back', 'waiting', 'entered', 'entered']
  seedApprovals(company, () =>
    stages.forEach((stage, at) => {
      const head = {
        ...carriers[at % 5],
        startSite: '青川市钢板库',
        endSite: customers[at]!.address,
        notes: '雨天加盖篷布',
      }
      // Each request takes three neighbouring items starting at its own position; the sixth has
      // equal slice bounds and so gets none. The second line of a request differs from the others
      // by having a rail price and a low road price.
      const goods = items.slice(at, at < 5 ? at + 3 : at).map((item, n): Partial<GoodsLine> => ({
        itemNo: item.no,
        itemNote: `${item.note} ${item.grade}`,
        qty: String(18 + at * 4 + n * 7),
        highwayPrice: n === 1 ? '35' : String(160 + at * 10),
        railwayPrice: n === 1 ? '92.5' : '',
        notes: n === 1 ? '到站后转公路' : '送货到矿',
      }))
      // The list of numbers runs parallel to the stages, so a new stage needs an entry here and a
      // customer at the same position.
      seed([24, 8, 6, 4, 2, 1][at]!, stage, head, goods)
    }),
  )
  return all
}
