/*
 * Provides the data behind several unrelated query pages: manager assessments, upcoming tenders,
 * backup jobs, bus routes and a share quote. Most rows are generated from their index and dated
 * relative to the company's clock. Assessments are the part that can be changed, so they are kept
 * in a map after their first use, and a saved score shows up in later queries. The last two
 * sources imitate outside services and answer in their own formats instead of the usual list of
 * beans.
 */
import dayjs from 'dayjs'
import type { Job, Manager, Tender } from '@/areas/reports/queries/records'
import { bare, type Company, refuse } from '../../company'

/** The GB 18030 codes of the characters in the share quote. */
const gb: Record<string, number[]> = { 矿: [0xbf, 0xf3], 机: [0xbb, 0xfa], 股: [0xb9, 0xc9], 份: [0xb7, 0xdd] }
/**
 * Characters missing from the table are written by their character code, which suits the ASCII
 * part of the quote. A further Chinese character needs an entry in the table, because a byte array
 * keeps just the low eight bits of a larger code.
 */
const encode = (text: string) => new Uint8Array([...text].flatMap((letter) => gb[letter] ?? [letter.charCodeAt(0)]))

const items = ['工作业绩', '执行力', '团队建设', '创新改善', '学习成长', '廉洁自律']
/**
 * The weights belong to the items at the same positions and add up to 100.
 */
const rates = [30, 20, 15, 15, 10, 10]

export default ({ app, main, menu, now, employee }: Company) => {
  // Positive numbers lead into the future, as for tenders, and negative ones into the past, as for
  // backups.
  const day = (days: number) => dayjs(now()).add(days, 'day').format('YYYY-MM-DD')

  // Middle managers to assess, by period and scheme.
  const schemes = [
    { code: '301', desc: '部门正职考核' },
    { code: '401', desc: '部门副职考核' },
    { code: '500', desc: '专项考核' },
  ]
  const names = [
    '张宏伟',
    '马晓东',
    '冯建军',
    '韩雪',
    '曹志刚',
    '邓丽',
    '许文斌',
    '沈涛',
    '彭亮',
    '潘虹',
    '袁杰',
    '于洋',
  ]
  // Keyed by period and scheme, so the same person has separate scores in each combination.
  const assessments = new Map<string, Manager[]>()
  function assessed(period = '', scheme = '') {
    const key = `${period}/${scheme}`
    // Scheme 401 leaves out the sixth item. Its fifth weight is raised from 10 to 20 below, so
    // that 30, 20, 15, 15 and 20 still make 100.
    const count = scheme === '401' ? 5 : 6
    // The first three people start with zero scores and a zero total, the others with 85
    // throughout.
    const people = names.slice(0, scheme === '301' ? 12 : 5).map((realdesc, i): Manager => ({
      centerid: `${scheme}-${i}`,
      realid: `${20100 + i}`,
      roleid: scheme,
      realdesc,
      deptname: ['机加工车间', '总装车间', '技术中心', '采购部'][i % 4]!,
      note: '中层管理人员',
      rolename: scheme === '401' ? '副部长' : '部长',
      khrate: '40%',
      gsum: i < 3 ? 0 : 85,
      scores: items.slice(0, count).map((EXPLAIN, at) => ({
        scorename: `g0${at + 1}`,
        EXPLAIN,
        score: i < 3 ? 0 : 85,
        rate: count === 5 && at === 4 ? 20 : rates[at]!,
      })),
    }))
    // A fresh list is stored only when the key is new. Replacing an existing one would lose the
    // scores already entered.
    if (!assessments.has(key)) assessments.set(key, people)
    return assessments.get(key)!
  }
  main('eqmcheck/getPeriod', () => ({
    beans: [0, -1].map((months) => {
      const month = dayjs(now()).add(months, 'month')
      return { code: month.format('YYYYMM'), desc: month.format('YYYY年M月') }
    }),
  }))
  main('eqmcheck/getFangan', () => ({ beans: schemes }))
  main('eqmcheck/getKaohe', ({ period, schemeId, empNo }) =>
    empNo === employee() ? { beans: assessed(period, schemeId) } : refuse('无权限'),
  )
  main('eqmcheck/updateScore', (fields) => {
    // The lookup returns the stored objects themselves, so the assignments below are all it takes
    // to save the scores.
    const person = assessed(fields.period, fields.schemeId).find((one) => one.realid === fields.realId)
    if (!person || fields.empNo !== employee()) return refuse('无权限')
    // The score names, g01 and so on, double as the names of the request fields.
    for (const item of person.scores!) item.score = Number(fields[item.scorename])
    person.gsum = Number(fields.sumScore)
    return {}
  })

  const mines = ['榆林东煤矿', '双河煤矿', '青峰煤矿', '北岭煤矿']
  // Bid dates are three days apart, from 2 to 53 days ahead. Six rows in a row share an employee
  // and three in a row a bidder.
  const tenders = Array.from({ length: 18 }, (_, i): Tender => ({
    EMP_NO: ['陈建国', '钱进', '何平'][Math.floor(i / 6)]!,
    BIDER_NAME: ['中联能源招标公司', '西部矿业物资公司'][Math.floor(i / 3) % 2]!,
    USER_NAME: mines[Math.floor(i / 2) % 4]!,
    BID_DATE: day(2 + i * 3),
    GRADE: i % 4 ? 'ZY12000/28/63D' : 'ZF15000/23/43nextline端头支架',
    QTY: i === 5 ? '' : 20 + i * 7,
    WEIGHT_SUM: 410.5 + i * 33,
    JH_DATE: day(120 + i * 5),
    PAY_TYPE: '3-3-3-1',
    TENDER_IN: '三家以上',
    DESIGN_NAME: '技术中心',
    INPUT_DATE: i % 5 ? '0' : '1',
  }))
  // Both bounds are included. A missing start leaves the beginning open, but a missing end matches
  // nothing, since no date sorts before an empty text.
  main('eqmcheck/getZb', ({ sDate = '', eDate = '' }) => ({
    beans: tenders.filter((row) => row.BID_DATE >= sDate && row.BID_DATE <= eDate),
  }))

  const jobs = ['ERP数据库备份', 'OA附件备份', '图纸库备份', '邮件备份']
  // Four jobs fall on each of the last ten days. The end is compared with the date part alone,
  // because a start time with its hour sorts after the bare date and would drop the jobs of the
  // final day. The start needs no such cut, as a bare date sorts before any time on that day.
  main('krvxapphomework/getAll', ({ startDate = '', endDate = '', name = '' }) => ({
    beans: Array.from({ length: 40 }, (_, i): Job => ({
      name: jobs[i % 4]!,
      stateNote: i % 9 ? '成功' : '失败',
      host: `BAK-0${1 + (i % 3)}`,
      startTime: `${day(-Math.floor(i / 4))} 0${1 + (i % 4)}:00:00`,
      endTime: `${day(-Math.floor(i / 4))} 0${2 + (i % 4)}:12:30`,
      timeConsuming: '1小时12分',
      sourceSize: `${120 + i}GB`,
      backupSetstoragesize: `${40 + i}GB`,
    })).filter((job) => job.name.includes(name) && job.startTime >= startDate && job.startTime.slice(0, 10) <= endDate),
  }))

  // Services outside the company: bus lines and share quotes.
  app.get('/outside/189/bus/busline', (c) => {
    const stops = ['火车站', '人民广场', '第一医院', '矿机厂东门', '矿机厂西门', '职工公寓', '技校', '开发区']
    // A bus number has to begin with a digit from 1 to 9; anything else, or none, gives an empty
    // result.
    const known = /^[1-9]/.test(c.req.query('bus') ?? '')
    const stationdes = stops.map((name, at) => ({ stationNum: at + 1, name }))
    return bare({ result: known ? [{ name: c.req.query('bus'), stationdes }] : [] })
  })
  app.get('/outside/quote/:list', (c) => {
    // The path segment arrives as list=CODE, and the code alone becomes part of the variable name
    // in the answer.
    const code = c.req.param('list').replace('list=', '')
    return c.body(encode(`var hq_str_${code}="矿机股份,12.30,12.18,12.55,12.61,12.22,0,0";`))
  })

  // The id also forms the page address, so changing one changes the other.
  const cell = (id: string, text: string, group: string) => menu('query', { id, text, group, url: `count/${id}` })
  cell('zbap', '待投标安排', '销售与合同')
  cell('zgkh', '中干考核评分', '综合查询')
  cell('homeworkreport', '作业日志', '综合查询')
  cell('gongjiao', '公交路线查询', '综合查询')
  cell('share', '公司股票', '综合查询')
}
