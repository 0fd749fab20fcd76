import { setting } from '@/core/settings'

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
].map((name, at) => ({ name, phone: setting(`VITE_PHONE_${at + 1}`, `0530-6555020${at + 1}`) }))

export const website = setting('VITE_GROUP_WEBSITE', 'www.group.example')

/** The support for the app. */
export const support = {
  name: setting('VITE_SUPPORT_NAME', '矿联软件'),
  phone: setting('VITE_SUPPORT_PHONE', '0530-65550290'),
  /** The address in the WeChat code. */
  weixin: setting('VITE_SUPPORT_WEIXIN', 'https://support.example/weixin'),
  website: setting('VITE_SUPPORT_WEBSITE', 'www.support.example'),
}

/** The app as a package for phones. */
export const installed = {
  /** The page from which iPhones install it. */
  distribution: setting('VITE_DISTRIBUTION', new URL('/outside/distribution', location.origin).href),
  /** Its name in the app markets. */
  packageId: setting('VITE_PACKAGE_ID', 'com.movira.app'),
  /** SHA-256 of the certificates that may sign it, in hex. */
  certificates: setting('VITE_PACKAGE_CERTIFICATES', '5dd9840c2c97d4e24ff1cad8541fbd8249a1262a9db139be0bcb2cc94e0d8f19')
    .toLowerCase()
    .split(',')
    .filter(Boolean),
}
