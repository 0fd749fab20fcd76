import type { Company } from '../../company'
import type { Item } from './items'

/** For all visitors: a page inside the app's frame does not send the cookie that tells them apart. */
const documents = new Map<string, Item>()

/** The address of an item in the outside system. */
export function documentAddress(item: Item) {
  documents.set(item.key, item)
  return `/outside/document/${item.key}`
}

const words = { waiting: '待审批', agreed: '已通过', refused: '未通过' }
const style = `body{margin:0;font:16px/1.5 sans-serif;color:#223}header{padding:24px 20px;color:#fff;background:#3d7a6a}
h1{margin:0;font-size:20px}p{margin:0;padding:14px 20px;border-bottom:1px solid #e5e5e5}
nav{display:flex;gap:12px;padding:20px}a{flex:1;padding:12px;border-radius:8px;color:#fff;background:#3d7a6a;text-align:center;text-decoration:none}
a+a{background:#a8483e}`

/** The page of an item in the outside system, where it can also be decided. */
export const documentPages = ({ app }: Company) =>
  app.get('/outside/document/:key', (c) => {
    const item = documents.get(c.req.param('key'))
    if (!item) return c.text('单据不存在', 404)
    const decision = c.req.query('decision')
    if (item.state === 'waiting' && decision) item.state = decision === 'agree' ? 'agreed' : 'refused'
    const { docTitle, docNumber, docTypeName, applyName, applyTime, money, state } = item
    const lines = { 单据号: docNumber, 类型: docTypeName, 申请人: applyName, 申请时间: applyTime, 金额: money }
    return c.html(`<!doctype html><html lang="zh-CN"><meta charset="utf-8"><title>${docTitle}</title>
<meta name="viewport" content="width=device-width, initial-scale=1"><style>${style}</style>
<header><h1>${docTitle}</h1>${words[state]}</header>
${Object.entries(lines)
  .map(([label, value]) => (value ? `<p>${label}：${value}</p>` : ''))
  .join('')}
${state === 'waiting' ? '<nav><a href="?decision=agree">同意</a><a href="?decision=refuse">不同意</a></nav>' : ''}</html>`)
  })
