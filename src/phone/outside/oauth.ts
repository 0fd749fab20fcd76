export interface OAuthService {
  id: string
  /** Lets the user sign in there; rejects with the reason when he does not. */
  login: () => Promise<{ openid?: string }>
}

/**
 * Opens the sign-in page in a new browser window, which answers with a message `{ openid }` or `{ error }`.
 * If the user returns to the app without an answer, he has cancelled.
 */
function signInAt(address: string) {
  return new Promise<{ openid?: string }>((resolve, reject) => {
    const popup = window.open(address, '_blank', 'popup,width=420,height=640')
    if (!popup) return reject(new Error('浏览器拦截了登录窗口'))
    const watching = new AbortController()
    const end = () => {
      watching.abort()
      clearInterval(timer)
      popup.close()
    }
    const giveUp = () => {
      end()
      reject(new Error('已取消'))
    }
    const timer = setInterval(() => popup.closed && giveUp(), 500)
    const { signal } = watching
    window.addEventListener('focus', () => setTimeout(() => signal.aborted || giveUp(), 1000), { signal })
    window.addEventListener(
      'message',
      ({ source, origin, data }) => {
        if (source !== popup || origin !== new URL(address).origin) return
        end()
        if (data?.error) reject(new Error(String(data.error)))
        else resolve({ openid: data?.openid && String(data.openid) })
      },
      { signal },
    )
  })
}

export const oauth = {
  /** The available sign-in services: in a browser, a web page for each, at the given address. */
  getServices: async (addresses: Record<string, string>): Promise<OAuthService[]> =>
    Object.entries(addresses).map(([id, address]) => ({ id, login: () => signInAt(address) })),
}
