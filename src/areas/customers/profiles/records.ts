// A customer has mines and years of production, a mine has faces, a face has devices. The names are the server's,
// mostly initials of the Chinese labels, which are in `levels/`. Figures are sent as texts.

type Figure = string | number

export interface Customer {
  id: string
  customerNo: string
  customerName: string
  province?: string
  foundDate?: string
  address?: string
  inputDate?: string
}

export interface Mine {
  id: string
  customerNo: string
  coalName: string
  /** Water, gas and fire as hazards: 1 or 0. */
  shui?: Figure
  wasi?: Figure
  huo?: Figure
  sheji?: Figure
  zczc?: Figure
  fwnx?: Figure
  mkcl?: Figure
  kccl?: Figure
  sjcl?: Figure
  shiji?: Figure
  sjcl1?: Figure
}

/** What a customer produced in a year. */
export interface Production {
  id: string
  year: string
  cl?: Figure
  cz?: Figure
  lr?: Figure
}

/** A working face of a mine. */
export interface Face {
  id: string
  workFaceName: string
  workFaceProject?: string
  /** Whether it has a fault: 1 or 0. */
  dc?: Figure
  zxcd?: Figure
  cd?: Figure
  startDate?: string
  endDate?: string
  /** Dip and thickness, often as a range: "3～8". */
  qj?: Figure
  hd?: Figure
}

export interface Device {
  id: string
  sbmc: string
  ljgml?: Figure
  zzs?: string
  dz?: Figure
  sl?: Figure
  xh?: string
  ysynx?: Figure
  ccrq?: string
  dscs?: Figure
}

/** A group or mine among the ERP's customers. */
export interface CoalCustomer {
  /** Its place in the list. */
  ORACLESTART: number
  customerNo: string
  name: string
  province: string
  address: string
}

/** The parameters of these pages: the record that is edited, or those that the page's records belong to. */
export interface Opened {
  cid?: string
  /** The record itself, where no action reads it. */
  row?: Production | Partial<Customer>
  /** The customer; the server spells this key in two ways. */
  recodeId?: string
  reCodeId?: string
  customerNo?: string
  customerName?: string
  /** The mine. */
  coalId?: string
  coalName?: string
  /** The face. */
  subwfId?: string
  workFaceName?: string
}
