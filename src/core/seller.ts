import { setting } from './settings'

/** The selling company, as named in contracts, quotations and letters. Set when the app is built. */
export const seller = {
  name: setting('VITE_SELLER_NAME', 'Korvalon物资供销有限公司'),
  address: setting('VITE_SELLER_ADDRESS', '青川市经济开发区矿机路1号'),
  representative: setting('VITE_SELLER_REPRESENTATIVE', '王志强'),
  phone: setting('VITE_SELLER_PHONE', '0530-65550100'),
  fax: setting('VITE_SELLER_FAX', '0530-65550101'),
  bank: setting('VITE_SELLER_BANK', '青川商行开发区支行'),
  account: setting('VITE_SELLER_ACCOUNT', '00001000200030004000'),
  taxNo: setting('VITE_SELLER_TAX_NO', '91000000MA0000000X'),
  /** The signing place of a new contract, which can be changed. */
  place: setting('VITE_SELLER_PLACE', '青川市经济开发区'),
  /** The signing place of the printed contract. */
  district: setting('VITE_SELLER_DISTRICT', '经开区'),
}
