import { sample } from './settings'

const env = import.meta.env

/** The company that sells, as it stands in contracts, quotations and letters. Set when the app is built. */
export const seller = {
  name: env.VITE_SELLER_NAME || 'Korvalon物资供销有限公司',
  address: env.VITE_SELLER_ADDRESS || sample('青川市经济开发区矿机路1号'),
  representative: env.VITE_SELLER_REPRESENTATIVE || sample('王志强'),
  phone: env.VITE_SELLER_PHONE || sample('0530-65550100'),
  fax: env.VITE_SELLER_FAX || sample('0530-65550101'),
  /** The sender's fax number in a new quotation. */
  senderFax: env.VITE_SELLER_FAX || '',
  bank: env.VITE_SELLER_BANK || sample('青川商行开发区支行'),
  account: env.VITE_SELLER_ACCOUNT || sample('00001000200030004000'),
  taxNo: env.VITE_SELLER_TAX_NO || sample('91000000MA0000000X'),
  /** The signing place of a new contract, which can be changed. */
  place: env.VITE_SELLER_PLACE || sample('青川市经济开发区'),
  /** The signing place of the printed contract. */
  district: env.VITE_SELLER_DISTRICT || sample('经开区'),
}
