/*
 * Registers a menu entry, the sign-in route and a section of codes to scan. Event 31 admits known
 * employees, event 30 has ended, and other events are refused.
 */
import { type Company, refuse } from '../company'
import { wallCodes } from '../wall-codes'

const codes: [text: string, caption: string][] = [
  ['http://signin.group.example/event/sign?eventId=31', '年度表彰大会，正在签到'],
  ['http://signin.group.example/event/sign?eventId=30', '安全知识讲座，已经结束'],
  ['http://prizes.example/win?eventId=31', '别人贴的二维码，不是签到地址'],
]

/** The service for sign-ins at events, which is not part of the main server. */
export function events({ app, menu, section, person }: Company) {
  menu('service', { id: 'my/signin', text: '扫码签到', url: 'my/signin', group: '个人事务' })
  const guests = Array.from({ length: 36 }, (_, at) => `guest ${at}`)

  app.post('/outside/event/sign', (c) => {
    const { eventId, empNo = '' } = c.req.query()
    if (eventId === '30') return c.json(refuse('签到已结束'))
    if (eventId !== '31' || !person(empNo)) return c.json(refuse('签到活动不存在'))
    // Tested before the push, so a repeated scan keeps its place: after the 36 guests, the first
    // new employee gets 37, and on a second scan 37 again with isFirstSign 0.
    const first = !guests.includes(empNo)
    if (first) guests.push(empNo)
    return c.json({
      returnCode: '0',
      returnMessage: '签到成功',
      object: { signOrder: guests.indexOf(empNo) + 1 },
      bean: { isFirstSign: first ? 1 : 0 },
    })
  })
  section('活动签到', () => wallCodes('活动现场的签到二维码：点开一个，用应用扫描', codes))
}
