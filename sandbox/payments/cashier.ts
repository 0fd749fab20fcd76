import { webPage } from '../main/entry/web-page'
import { escaped } from '../files'
import type { Company } from '../company'
import { type Bill, channels, today, unpayable } from './bills'

/** The orders of all companies, since a page in the app's frame does not send the cookie of its company. */
const orders = new Map<string, { company: Company; bill: Bill; paymentType: keyof typeof channels; paid?: boolean }>()

/** The order string for a payment channel. */
export function orderString(company: Company, bill: Bill, paymentType: keyof typeof channels) {
  const order = `out_trade_no=${bill.billNo}&total_amount=${bill.paymentMoney}&sign=${crypto.randomUUID()}`
  orders.set(order, { company, bill, paymentType })
  return order
}
export const cashierAddress = (order: string, paymentType: keyof typeof channels) =>
  `/outside/cashier?${new URLSearchParams({ channel: channels[paymentType], order })}`

const names = { wxpay: '微信支付', alipay: '支付宝' }
/** Shows the result of a payment, and sends it to the app, if the page is in its frame. */
const answer = (title: string, text: string, said: object) =>
  webPage(
    title,
    `<h1>${title}</h1><section><p>${escaped(text)}</p></section>
    <script>parent === window ? document.body.insertAdjacentHTML('beforeend', '<a class="row" href="/sandbox#payments">返回试用公司</a>')
      : parent.postMessage(${JSON.stringify(said)}, '*')</script>`,
  )

/** The page that stands for WeChat and Alipay. Orders are paid only here. */
export const cashierPages = ({ app }: Company) =>
  app.get('/outside/cashier', (c) => {
    const { order = '', channel = '', act } = c.req.query()
    const known = orders.get(order)
    if (!known || channels[known.paymentType] !== channel) return answer('无法支付', '订单无效', { error: '订单无效' })
    const { company, bill, paymentType } = known
    const thanks = () => answer('支付成功', `${bill.paymentMoney}元`, { paid: true })
    // The page is loaded again if its answer did not arrive.
    if (known.paid) return thanks()
    const problem = unpayable(company, bill)
    if (act === 'cancel') return answer('已取消', '您取消了支付', { error: '用户取消' })
    if (act === 'fail') return answer('支付失败', '余额不足', { error: '余额不足' })
    if (problem) return answer('无法支付', problem, { error: problem })
    if (act === 'pay') {
      Object.assign(bill, { paid: today(company), paymentType })
      known.paid = true
      return thanks()
    }
    const to = (act: string) => escaped(`?${new URLSearchParams({ channel, order, act })}`)
    return webPage(
      '收银台',
      `<h1>${names[channels[paymentType]]}</h1><section><p>收款方：后勤服务中心<br>订单号：${bill.billNo}</p>
      <p style="font-size:32px;margin:0">￥${escaped(bill.paymentMoney)}</p></section>
      <a class="row" style="color:#fff;background:#17693f;text-align:center" href="${to('pay')}">确认支付</a>
      <a class="row" style="text-align:center" href="${to('cancel')}">取消支付</a>
      <a class="row" style="text-align:center" href="${to('fail')}">余额不足（试用）</a>`,
    )
  })
