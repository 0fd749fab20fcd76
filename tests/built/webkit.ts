// Controls WebKit, the engine of Safari, over WebDriver. It uses Debian's package for desktop computers.
import { spawn, type SpawnOptions, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, readdirSync } from 'node:fs'
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises'
import { createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { resolve } from 'node:path'
import { setTimeout as pause } from 'node:timers/promises'

/** Its folder depends on the processor. */
const browserPath = () =>
  readdirSync('/usr/lib')
    .map((folder) => `/usr/lib/${folder}/webkit2gtk-4.1/MiniBrowser`)
    .find(existsSync)

export const hasWebkit = spawnSync('sh', ['-c', 'command -v WebKitWebDriver && command -v Xvfb']).status === 0

/** Runs in the page: returns the centre of the element with this text or label, if it can be tapped. */
async function reach(text: string, field: boolean) {
  const namesOf = (one: Element) =>
    one instanceof HTMLInputElement || one instanceof HTMLTextAreaElement
      ? [one.placeholder, ...[...(one.labels ?? [])].map((label) => label.textContent)]
      : [one.textContent, one.ariaLabel]
  const found = [...document.querySelectorAll(field ? 'input, textarea' : 'body *')]
    .filter((one) => one.getClientRects().length && !one.closest('[inert]'))
    .findLast((one) => namesOf(one).some((name) => name?.trim() === text))
  found?.scrollIntoView({ block: 'nearest' })
  const before = found?.getBoundingClientRect()
  // A sheet that comes up stands still below the screen at first.
  await new Promise((later) => setTimeout(later, 60))
  for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame)
  const box = found?.getBoundingClientRect()
  if (!box || box.x !== before!.x || box.y !== before!.y) return
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2].map(Math.round)
  const hit = document.elementFromPoint(x!, y!)
  const control = found!.closest('button, label, .van-cell') ?? found!
  if (control.contains(hit) || hit?.contains(found!)) return { x, y }
}

export async function openWebkit(address: string) {
  const home = await mkdtemp(`${tmpdir()}/webkit-`)
  const groups: number[] = []
  function start(command: string, args: string[], options: SpawnOptions) {
    const started = spawn(command, args, { ...options, detached: true })
    groups.push(started.pid!)
    return started
  }
  const screen = start('Xvfb', ['-displayfd', '1', '-screen', '0', '1280x1200x24', '-nolisten', 'tcp'], {
    stdio: ['ignore', 'pipe', 'ignore'],
  })
  const display = String(await once(screen.stdout!, 'data')).trim()
  const free = createServer().listen(0, '127.0.0.1')
  await once(free, 'listening')
  const { port } = free.address() as { port: number }
  await once(free.close(), 'close')
  // With its toolbar, the window could not be as narrow as a phone.
  await mkdir(`${home}/gtk-3.0`)
  await writeFile(`${home}/gtk-3.0/gtk.css`, '* { min-width: 0; padding: 0; margin: 0; font-size: 1px }')
  const folders = { HOME: home, XDG_CONFIG_HOME: home, XDG_CACHE_HOME: home, XDG_DATA_HOME: home }
  const env = { ...process.env, ...folders, DISPLAY: `:${display}`, NO_AT_BRIDGE: '1' }
  start('WebKitWebDriver', [`--port=${port}`], { stdio: 'ignore', env })

  let session = ''
  async function send(path: string, body?: object) {
    const answer = await fetch(`http://127.0.0.1:${port}${session}${path}`, {
      method: body ? 'POST' : 'GET',
      body: body && JSON.stringify(body),
      signal: AbortSignal.timeout(60_000),
    })
    const { value } = (await answer.json()) as { value: any }
    if (!answer.ok) throw new Error(`${path}: ${value.error} ${value.message}`)
    return value
  }
  /** Runs a function in the page. */
  const run = <T, Args extends unknown[]>(script: (...args: Args) => T, ...args: Args): Promise<Awaited<T>> =>
    send('/execute/sync', { script: `return (${script})(...arguments)`, args })

  /** Repeats a function until it returns something truthy. */
  async function poll<T>(what: string, attempt: () => Promise<T>): Promise<NonNullable<T>> {
    let cause: unknown
    for (const end = Date.now() + 60_000; Date.now() < end; await pause(50)) {
      const answer = await attempt().catch((error) => void (cause = error))
      if (answer) return answer
    }
    const shown = await run(() => document.body.innerText).catch(() => 'nothing')
    throw new Error(`waited in vain for ${what}; the page shows ${shown}`, { cause })
  }

  async function press(text: string, field = false) {
    const point = await poll(text, () => run(reach, text, field))
    // He looks at the page first: the app ignores taps that are faster.
    await pause(700)
    const touches = ['pointerDown', 'pointerUp'].map((type) => ({ type, button: 0 }))
    await send('/actions', {
      actions: [{ type: 'pointer', id: 'finger', actions: [{ type: 'pointerMove', ...point }, ...touches] }],
    })
  }

  await poll('the driver', () => send('/status'))
  const options = { binary: browserPath(), args: ['--automation'] }
  const { sessionId } = await send('/session', {
    capabilities: { alwaysMatch: { 'webkitgtk:browserOptions': options } },
  })
  session = `/session/${sessionId}`
  await send('/window/rect', { width: 390, height: 844 + (await run(() => outerHeight - innerHeight)) })
  await send('/url', { url: address })
  return {
    run,
    /** Waits until a function in the page returns something. */
    until: <T, Args extends unknown[]>(script: (...args: Args) => T, ...args: Args) =>
      poll(String(script), () => run(script, ...args)),
    /** Waits until this text can be tapped. */
    see: (text: string) => poll(text, () => run(reach, text, false)),
    tap: (text: string) => press(text),
    async fill(field: string, text: string) {
      await press(field, true)
      await run((text) => void document.execCommand('insertText', false, text), text)
    },
    /** Taps a button that opens a file picker, and selects a file. */
    async choose(file: string, text: string) {
      // The driver cancels every picker. The event proves that it has opened, and is hidden from the page.
      await run(() => {
        const keep = (event: Event) => {
          event.stopImmediatePropagation()
          Object.assign(window, { picker: event.target })
        }
        Object.assign(window, { picker: undefined })
        addEventListener('cancel', keep, { capture: true, once: true })
      })
      await press(text)
      const picker = await poll('the file picker', () => run(() => (window as { picker?: object }).picker))
      await send(`/element/${Object.values(picker)[0]}/value`, { text: resolve(file) })
    },
    /** Taps a link in the page that a frame shows, and waits for the next page. */
    async tapInFrame(text: string) {
      await send('/frame', { id: await poll('a frame', () => run(() => document.querySelector('iframe'))) })
      const links = () => send('/elements', { using: 'link text', value: text })
      const link = await poll(text, async () => (await links())[0])
      await send(`/element/${Object.values(link)[0]}/click`, {})
      await poll('the next page', async () => !(await links()).length)
      await send('/frame', { id: null })
    },
    /** Opens an address of the app. */
    open: (path: string) => send('/url', { url: address + path }),
    /** The browser's own back button. */
    back: () => send('/back', {}),
    async close() {
      for (const group of groups) process.kill(-group)
      await rm(home, { recursive: true, force: true, maxRetries: 3 })
    },
  }
}
