/** The data of a chart: each series has a value for every name. */
export interface Figures {
  names: string[]
  series: { name: string; values: number[] }[]
}
