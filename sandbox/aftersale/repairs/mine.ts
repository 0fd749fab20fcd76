// The mines do not use this app: a section of `/sandbox` acts for them.
import { states } from '@/areas/aftersale/repairs/states'
import { dayTime } from '@/core/clock'
import type { Company } from '../../company'
import { answerForms, type FormAction, formsAt, input, select } from '../../main/entry/forms'
import { afterSale } from '../cases'
import { erpCustomers, type StoredRequest } from '../records'
import { bindings } from './bindings'
import { engineer } from './engineers'

const form = formsAt('/sandbox/mine')

/**
 * This test and the next serve twice: they choose the requests a form offers, and check the one
 * that is sent. A form from an old page therefore fails once its request has moved on.
 */
const awaitsArrival = ({ state }: StoredRequest) => state === states.passed
/**
 * A request is filed with "0" here and gets "1" when the engineer solves it on site. Scores are 1
 * to 5, so a given one is truthy and blocks a second rating.
 */
const awaitsRating = ({ isSceneOfSolve, score }: StoredRequest) => isSceneOfSolve !== '0' && !score

export default (company: Company) => {
  const { section, now } = company
  const books = () => afterSale(company)
  // Looks up by `cdeptCode`, as the customer code is shared by two pits.
  const pitOf = (cdeptCode?: string) => erpCustomers.find((one) => one.cdeptCode === cdeptCode)

  // Each action checks its input before it writes, so one that returns nothing has changed
  // nothing. The failure text given to `answerForms` covers both causes: missing content, or a
  // request at another step.
  const actions: Record<string, FormAction> = {
    request({ cdeptCode, bracketType, problemDescription, name = '', phone = '', photos }) {
      const pit = pitOf(cdeptCode)
      if (!pit || !bracketType || !problemDescription) return
      const warrantyBillId = books().nextId()
      // Put in front because the request lists page this array without sorting it. Each request
      // starts at QX in the filed state, where it counts in the `bxsh` badge until its auditor
      // decides or hands it to YY.
      books().requests.unshift({
        warrantyBillId,
        customerId: pit.customerCode,
        cdeptCode: pit.cdeptCode,
        CUSTOMERNAME: pit.customerName,
        areaName: pit.areaName,
        bracketType,
        problemDescription,
        attachmentInformation: photos === '1' ? 'sh-oil.jpg,sh-passage.jpg' : undefined,
        ADDUSERNAME: name,
        ADDUSERTEL: phone,
        addTime: dayTime(now()),
        state: states.filed,
        responseCompany: 'QX',
        isSceneOfSolve: '0',
      })
      return `报修单 ${warrantyBillId} 已提交，等待 10010 审核`
    },
    arrival({ code }) {
      const request = books().request(code)
      if (!request || !awaitsArrival(request)) return
      // The engineer can submit his solution only from the arrived state, so this step has to come
      // between the approval and `updateWarrantyBill`.
      Object.assign(request, { state: states.arrived, attendanceTime: dayTime(now()) })
      return `报修单 ${code} 的工程师已到矿`
    },
    rating({ warrantyBillId, score = '', evaluationContent }) {
      const request = books().request(warrantyBillId)
      // A missing score becomes an empty text, which the pattern turns down just as it does 0, 6
      // or 10.
      if (!request || !awaitsRating(request) || !/^[1-5]$/.test(score)) return
      Object.assign(request, { score: Number(score), evaluationContent, evaluationTime: dayTime(now()) })
      return `报修单 ${warrantyBillId} 已评价`
    },
    binding({ cdeptCode, name, job = '', deptName = '', phone = '' }) {
      const pit = pitOf(cdeptCode)
      if (!pit || !name) return
      const { customerName: CUSTOMERNAME, areaName } = pit
      const asked = { id: books().nextId(), createTime: dayTime(now()) }
      // State 0 makes it count in the `BDSH` badge, and the front place keeps the newest first.
      bindings(company).unshift({ ...asked, name, job, deptName, phone, CUSTOMERNAME, areaName, state: 0 })
      return `${name}的绑定申请已提交，等待 10010 审核`
    },
  }
  answerForms(company, 'mine', '煤矿', actions, '没有办成：内容不全，或者该报修单不在这一步')

  section('煤矿（售后服务）', () => {
    // A pit without a customer record is offered too, marked as such. Its requests can be filed,
    // but the request lists show no area for them until the record exists.
    const pits = select(
      'cdeptCode',
      '煤矿',
      erpCustomers.map(({ customerCode: customerId, cdeptCode, customerName }) => [
        cdeptCode,
        books().customerOf({ customerId, cdeptCode }) ? customerName : `${customerName}（没有客户记录）`,
      ]),
    )
    const requests = (name: string, waits: (request: StoredRequest) => boolean) =>
      select(
        name,
        '报修单',
        books()
          .requests.filter(waits)
          .map(({ warrantyBillId: id, CUSTOMERNAME, bracketType, afterSalePersonId }) => [
            id,
            `${id} ${CUSTOMERNAME} ${bracketType} ${engineer(afterSalePersonId)?.userName}`,
          ]),
      )
    const person = (name: string) => input('name', '姓名', name) + input('phone', '电话', '13912340001')
    // The field names have to match what the actions destructure: the arrival form sends the
    // number as `code`, the rating form as `warrantyBillId`.
    const forms = [
      form(
        'request',
        '报修',
        pits,
        input('bracketType', '支架型号', 'ZY12000/28/63D'),
        input('problemDescription', '问题描述', '56号支架立柱漏液'),
        person('张永胜'),
        select('photos', '照片', [
          [1, '附两张照片'],
          [0, '不附照片'],
        ]),
      ),
      form('arrival', '确认到矿', requests('code', awaitsArrival)),
      form(
        'rating',
        '评价',
        requests('warrantyBillId', awaitsRating),
        select(
          'score',
          '评分',
          [5, 4, 3, 2, 1].map((score) => [score, `${score}星`]),
        ),
        input('evaluationContent', '评价内容', '到矿及时，处理到位'),
      ),
      form(
        'binding',
        '申请绑定',
        pits,
        person('刘宝山'),
        input('job', '职务', '技术员'),
        input('deptName', '部门', '机电科'),
      ),
    ]
    return `<div id="mine">${forms.join('')}</div>`
  })
}
