import { store } from '@/phone/store'

const env = import.meta.env
const address = (setting: string | undefined, path: string) =>
  new URL(setting || path, typeof location === 'undefined' ? 'http://localhost' : location.origin).href

/**
 * Addresses of the back ends, set when the app is built (`docs/deploying.md`); by default they are on the app's own
 * origin. Pages rely on the final slashes.
 */
export const settings = {
  url: address(env.VITE_URL, '/tqeweb/'),
  bidurl: address(env.VITE_BIDURL, '/tqebidadminweb/'),
  qtbidurl: address(env.VITE_QTBIDURL, '/tqebidweb/'),
  ehsurl: address(env.VITE_EHSURL, '/ehs/'),
  oapurl: address(env.VITE_OAPURL, '/oa/static/upload'),
  oaaurl: address(env.VITE_OAAURL, '/oa/static/attachment'),
  jyimgurl: address(env.VITE_JYIMGURL, '/jy/img'),
  invoiceUrl: address(env.VITE_INVOICEURL, '/invoiceFolder/'),
  repairImgUrl: address(env.VITE_REPAIRIMGURL, '/uploadfile/'),
  appVersion: '1.0.3.1',
  key: 'company-phone',
}

/** Services outside the company. Never show or log the key of the bus service. */
export const outside = {
  cityLookup: address(env.VITE_CITY_LOOKUP, '/outside/cityjson?ie=utf-8'),
  weixin: address(env.VITE_WEIXIN, '/outside/weixin'),
  busLines: address(env.VITE_BUS_LINES, '/outside/'),
  busKey: env.VITE_BUS_KEY || 'sandbox',
  busCity: env.VITE_BUS_CITY || '0530',
  quote: address(env.VITE_QUOTE, '/outside/quote/'),
  shareCode: env.VITE_SHARE_CODE || 'sh000000',
}

/** Public key for push messages, which need the service worker of the deployed app. */
export const pushKey: string = (env.MODE === 'deploy' && env.VITE_PUSH_KEY) || ''

/** A made-up value for a setting, used only in the sandbox: no customer of a deployed app must ever read it. */
export const sample = (text: string) => (env.MODE === 'deploy' ? '' : text)

/** The web page where users pay (`phone/outside/payment.ts`). Without it, the app offers no payment. */
export const cashier = (env.VITE_CASHIER || sample('/outside/cashier')) && address(env.VITE_CASHIER, '/outside/cashier')

/** The order that the test pages for payments use. */
export const testBill: string = env.VITE_TEST_BILL || sample('CS000001')

/** Default values for some forms; empty if not set. */
export const home = {
  /** First letter of the local number plates. */
  platePrefix: env.VITE_PLATE_PREFIX || sample('鲁'),
  province: env.VITE_PROVINCE || sample('山东省'),
  /** The dormitory office's landline. */
  dormitoryPhone: env.VITE_DORMITORY_PHONE || sample('0530-65550121'),
}

/** The employee who approves holidays. */
export const holidayApproverEmployeeNo: string = env.VITE_HOLIDAY_APPROVER || sample('10003')

/** Called at every start and logout, so that the stored settings are always those of this build. */
export function writeSettings() {
  for (const [key, value] of Object.entries(settings)) store.set(key, value)
}

const books = {
  JT: { name: '集团公司', dataSource: 'dataSource1', companyCode: '100' },
  YYDK: { name: '液压电控', dataSource: 'dataSource3', companyCode: '105' },
  GXGS: { name: '供销公司', dataSource: 'dataSource4', companyCode: '125' },
}
export type CompanyType = keyof typeof books

/** The user's current account book. */
export function companyType(): CompanyType {
  const type = store.get('companyType')
  return type === 'YYDK' || type === 'GXGS' ? type : 'JT'
}
export const accountBook = (type = companyType()) => books[type]
export const accountBooks = Object.entries(books).map(([value, { name }]) => ({
  text: name,
  value: value as CompanyType,
}))

const company = () => {
  const { dataSource, companyCode } = accountBook()
  const tokenName = encodeURIComponent(store.get('tokenName') ?? 'null')
  return `tokenName=${tokenName}&dataSource=${dataSource}&companyCode=${companyCode}`
}

export const getUrlNoParameter = (action: string) => `${settings.url}${action}?${company()}`
export const getUrl = (actionWithQuery: string) => `${settings.url}${actionWithQuery}&${company()}`
export const getBidUrlNoParameter = (action: string) =>
  `${settings.bidurl}${action}?tokenName=${encodeURIComponent(store.get('tokenName') ?? 'null')}`
export const getEhsUrlNoParameter = (action: string) => settings.ehsurl + action
export const getASUrlNoParam = (action: string) => settings.url + action
export const getRepairImgUrl = (file: string) =>
  settings.repairImgUrl + file.split('/').map(encodeURIComponent).join('/')
