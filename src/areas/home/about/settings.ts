import { sample } from '@/core/settings'

const env = import.meta.env

/** The offices on the contact page; `VITE_PHONE_1` to `VITE_PHONE_9` set their numbers. */
export const offices = [
  '集团公司办公室',
  '人力资源部',
  '销售热线',
  '市场开发部二处',
  '市场开发部三处',
  '市场开发部四处',
  '市场开发部五处',
  '国际市场部热线',
  '信息管理部',
].map((name, at) => ({ name, phone: String(env[`VITE_PHONE_${at + 1}`] || sample(`0530-6555020${at + 1}`)) }))

export const website: string = env.VITE_GROUP_WEBSITE || sample('www.group.example')

/** Who helps with the app itself. */
export const support = {
  name: env.VITE_SUPPORT_NAME || sample('矿联软件'),
  phone: env.VITE_SUPPORT_PHONE || sample('0530-65550290'),
  /** What the provider's WeChat code says. */
  weixin: env.VITE_SUPPORT_WEIXIN || sample('https://support.example/weixin'),
  website: env.VITE_SUPPORT_WEBSITE || sample('www.support.example'),
}

/** The app as a package that a phone installs, beside the one in the browser. */
export const installed = {
  /** The page that hands it to iPhones. */
  distribution: env.VITE_DISTRIBUTION || sample(new URL('/outside/distribution', location.origin).href),
  /** Its name in the app markets. */
  packageId: env.VITE_PACKAGE_ID || sample('com.movira.app'),
  /** SHA-256 of the certificates that may sign it, in hex. */
  certificates: String(
    env.VITE_PACKAGE_CERTIFICATES || sample('5dd9840c2c97d4e24ff1cad8541fbd8249a1262a9db139be0bcb2cc94e0d8f19'),
  )
    .toLowerCase()
    .split(','),
}
