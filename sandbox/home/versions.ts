/*
 * Offers an app version and a matching package to download, and lets a form in the sandbox change
 * both. The form writes to the object newest, which the version call, the download and the section
 * read, so a change takes effect on the next request. The package is put together in memory with a
 * signing block that names a certificate.
 */
import type { Company } from '../company'
import { portrait } from '../files'
import { bytesOf, joined, numbers, zip } from '../zip'

const current = '1.0.3.1'
const certificates = { own: 'the certificate of the sandbox', foreign: 'the certificate of a stranger' }
const packages = { own: '本公司的安装包', foreign: '别人签名的安装包', broken: '出错页面' }

/**
 * Puts the length in four bytes before the bytes, the framing that the signing block uses at each
 * level of nesting.
 */
const sized = (bytes: Uint8Array) => joined(numbers([bytes.length, 4]), bytes)
/** The signing block of a package in the format of Android's scheme 2, with certificates but no signatures. */
function signingBlock(names: string[]) {
  const none = numbers([0, 4])
  const signers = names.map((name) => {
    // Signed data is three sequences in fixed order: digests, certificates, attributes. The first
    // and last are empty, written as a zero length, and must still be there for a reader to find
    // the certificate.
    const signed = joined(none, sized(sized(bytesOf(name))), none)
    // A signer is the signed data, then signatures and public key, both empty here.
    return sized(joined(sized(signed), none, none))
  })
  const scheme = sized(joined(...signers))
  // The length of the pair takes eight bytes and counts the 4-byte id as well as the value, hence
  // the + 4.
  const entry = joined(numbers([scheme.length + 4, 8], [0x7109871a, 4]), scheme)
  // The size leaves out its own first copy but counts the second one and the 16-byte magic: 8 + 16
  // = 24. Both copies must be equal.
  const size = numbers([entry.length + 24, 8])
  return joined(size, entry, size, bytesOf('APK Sig Block 42'))
}
export const packageOf = (...signers: (keyof typeof certificates)[]) =>
  zip(
    { 'AndroidManifest.xml': bytesOf('com.movira.app'), 'classes.dex': new Uint8Array(1 << 21) },
    signingBlock(signers.map((signer) => certificates[signer])),
  )

export function versions({ app, main, section, employee }: Company) {
  const newest = { number: current, brings: '修复已知问题', offered: 'own' as keyof typeof packages }

  main('myinfo/getAppVersionInfo', ({ empNo }) => ({
    object: { appVersionNum: newest.number, appVersionInfo: newest.brings, appVersionData: 2049 },
    bean: empNo && empNo === employee() ? { photo: portrait } : undefined,
  }))
  main('DownLoadApp', () =>
    newest.offered === 'broken'
      ? new Response('<h1>502 Bad Gateway</h1>', { status: 502, headers: { 'Content-Type': 'text/html' } })
      : new Response(packageOf(newest.offered), {
          headers: { 'Content-Type': 'application/vnd.android.package-archive' },
        }),
  )

  app.get('/outside/distribution', (c) => c.html('<!doctype html><title>Movira</title><h1>Movira</h1><p>获取应用</p>'))
  app.post('/sandbox/version', async (c) => {
    const { number, offered } = await c.req.parseBody()
    // An empty number goes back to the current version, which also restores the short description
    // on the next line.
    newest.number = String(number || current)
    newest.brings = newest.number === current ? '修复已知问题' : '1. 首页显示最新通知\n2. 工资查询更快'
    // A value that is not a key of packages becomes own, since the download uses this key to pick
    // the certificate.
    newest.offered = Object.keys(packages).includes(String(offered)) ? (offered as typeof newest.offered) : 'own'
    return c.redirect('/sandbox')
  })
  section('应用版本', () => {
    const choices = Object.entries(packages).map(
      ([value, text]) => `<option value="${value}"${value === newest.offered ? ' selected' : ''}>${text}</option>`,
    )
    // The number comes from a form and lands in HTML, so characters other than word characters and
    // dots are removed. While the current version is the newest, the field suggests a higher one.
    return `<form method="post" action="/sandbox/version">
      <input name="number" value="${newest.number === current ? '1.0.4.0' : newest.number.replace(/[^\w.]/g, '')}" size="8" aria-label="版本号">
      <select name="offered" aria-label="安装包">${choices.join('')}</select><button>发布</button></form>
      <small>最新版本：${newest.number.replace(/[^\w.]/g, '')}。手机上的版本是 ${current}。</small>`
  })
}
