import { expect, onTestFinished, test, vi } from 'vitest'
import { oauth } from '@/phone/outside/oauth'

async function signIn() {
  const popup = document.body.appendChild(document.createElement('iframe'))
  onTestFinished(() => popup.remove())
  const opened = vi.spyOn(window, 'open').mockReturnValue(popup.contentWindow)
  onTestFinished(() => opened.mockRestore())
  const [service] = await oauth.getServices({ weixin: 'https://login.example/weixin' })
  const answer = service!.login().catch((error: Error) => error.message)
  const say = (data: unknown, origin = 'https://login.example', source: Window | null = popup.contentWindow) =>
    dispatchEvent(new MessageEvent('message', { data, origin, source }))
  return { answer, say, popup }
}

test('only the sign-in page itself can say who signed in', async () => {
  const { answer, say } = await signIn()
  say({ openid: 'other origin' }, 'https://evil.example')
  say({ openid: 'other window' }, 'https://login.example', window)
  say({ openid: 'wx-1' })
  expect(await answer).toEqual({ openid: 'wx-1' })
})

test('a refusal and a closed page end the sign-in', async () => {
  const refused = await signIn()
  refused.say({ error: '用户拒绝了授权' })
  expect(await refused.answer).toBe('用户拒绝了授权')
  const closed = await signIn()
  closed.popup.remove()
  expect(await closed.answer).toBe('已取消')
})
