const digits = '零壹贰叁肆伍陆柒捌玖'

function whole(value: number): string {
  const steps = [
    [1e8, '亿'],
    [1e4, '万'],
    [1000, '仟'],
    [100, '佰'],
    [10, '拾'],
  ] as const
  const [size, name] = steps.find(([least]) => value >= least) ?? []
  if (!size) return digits[value]!
  const rest = value % size
  const gap = rest < size / 10 ? '零' : ''
  return whole(Math.floor(value / size)) + name + (rest ? gap + whole(rest) : '')
}

/** An amount in the Chinese numerals for documents. */
export function inCapitals(amount: number) {
  const cents = Math.round(amount * 100)
  const [yuan, jiao, fen] = [Math.floor(cents / 100), Math.floor(cents / 10) % 10, cents % 10]
  const tenths = jiao ? `${digits[jiao]}角` : fen ? '零' : ''
  return `${whole(yuan)}元${tenths}${fen ? `${digits[fen]}分` : '整'}`
}
