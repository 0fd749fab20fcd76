import { type Company, refuse } from '../../company'

/** The outside systems: the action that gives an employee his personal address there, and what he finds. */
const platforms: Record<string, [name: string, title: string, ...entries: string[]]> = {
  'krvxOAMessage/getOAPTUrl': ['oa', 'OA协同办公', '待办事宜', '收文登记', '会议通知', '规章制度'],
  'krvxAppTravel/getTravelOnBusinessUrl': ['travel', '差旅平台', '机票预订', '火车票预订', '酒店预订', '我的订单'],
  'krvxYktTerrace/getYktPTUrl': ['card', '一卡通', '余额查询', '消费记录', '挂失解挂'],
  'krvxYktTerrace/getYktPTFKUrl': ['visitors', '访客审批', '待审批访客', '访客记录'],
  'krvxZHZJSystem/getZHZJPTUrl': ['funds', '资金管理平台', '付款审批', '账户余额', '银行流水'],
}

export default ({ app, main, person, employee }: Company) => {
  for (const [action, [system]] of Object.entries(platforms))
    main(action, ({ toUserId, empNo }, { origin }) => {
      const account = toUserId ?? empNo
      if (!account || account !== employee()) return refuse('没有找到该员工的账号')
      return { object: `${origin}/outside/platform/${system}?employee=${account}` }
    })

  app.get('/outside/platform/:system', (c) => {
    const [, title, ...entries] = Object.values(platforms).find(([name]) => name === c.req.param('system')) ?? []
    const visitor = person(c.req.query('employee') ?? '')
    if (!title || !visitor) return c.text('页面不存在', 404)
    return c.html(`<!doctype html><html lang="zh-CN"><meta charset="utf-8"><title>${title}</title>
<meta name="viewport" content="width=device-width, initial-scale=1">
<style>body{margin:0;font:16px/1.5 sans-serif;color:#223}header{padding:28px 20px;color:#fff;background:#3d7a6a}
h1{margin:0;font-size:22px}p{margin:4px 0 0}li{padding:16px 20px;border-bottom:1px solid #e5e5e5}ul{margin:0;padding:0;list-style:none}</style>
<header><h1>${title}</h1><p>${visitor.name}，您好</p></header><ul>${entries.map((entry) => `<li>${entry}</li>`).join('')}</ul></html>`)
  })
}
