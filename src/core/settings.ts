import { store } from '@/phone/store'

/** The settings of the build, which it writes into the page (`build/settings.ts`). */
const values: Record<string, string | undefined> = JSON.parse(
  globalThis.document?.querySelector('#settings')?.textContent || '{}',
)
const deployed = import.meta.env.MODE === 'deploy'

/** A made-up value for the sandbox; empty in the deployed app, where customers would read it. */
export const sample = (text: string) => (deployed ? '' : text)
/** A setting of `.env.example`; the sandbox uses `instead`. */
export const setting = (name: `VITE_${string}`, instead = '') => values[name] || sample(instead)

const own = (path: string) => new URL(path, globalThis.location?.origin ?? 'http://localhost').href

/** Addresses of the back ends: `deploy/nginx.conf` forwards these paths. Pages rely on the final slashes. */
export const settings = {
  url: own('/tqeweb/'),
  bidurl: own('/tqebidadminweb/'),
  qtbidurl: own('/tqebidweb/'),
  ehsurl: own('/ehs/'),
  oapurl: own('/oa/static/upload'),
  oaaurl: own('/oa/static/attachment'),
  jyimgurl: own('/jy/img'),
  invoiceUrl: own('/invoiceFolder/'),
  repairImgUrl: own('/uploadfile/'),
  appVersion: '1.0.3.1',
  key: 'company-phone',
}

/** Services outside the company. Never show or log the key of the bus service. */
export const outside = {
  cityLookup: own('/outside/cityjson?ie=utf-8'),
  /** The page that signs in with WeChat; without it, the app offers no such login. */
  weixin: setting('VITE_WEIXIN', own('/outside/weixin')),
  busLines: own('/outside/'),
  busKey: setting('VITE_BUS_KEY', 'sandbox'),
  busCity: setting('VITE_BUS_CITY', '0530'),
  quote: own('/outside/quote/'),
  shareCode: setting('VITE_SHARE_CODE', 'sh000000'),
}

/** Public key for push messages, which need the service worker of the deployed app. */
export const pushKey = deployed ? setting('VITE_PUSH_KEY') : ''

/** The web page where users pay (`phone/outside/payment.ts`). Without it, the app offers no payment. */
export const cashier = setting('VITE_CASHIER', own('/outside/cashier'))

/** The order that the test pages for payments use. */
export const testBill = setting('VITE_TEST_BILL', 'CS000001')

/** What forms say about the company's place, or propose; all but the city can be empty. */
export const home = {
  /** First letter of the local number plates. */
  platePrefix: setting('VITE_PLATE_PREFIX', '鲁'),
  province: setting('VITE_PROVINCE', '山东省'),
  city: setting('VITE_CITY') || 'Lunvale',
  /** The dormitory office's landline. */
  dormitoryPhone: setting('VITE_DORMITORY_PHONE', '0530-65550121'),
}

/** The employee who approves holidays. */
export const holidayApproverEmployeeNo = setting('VITE_HOLIDAY_APPROVER', '10003')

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
