const CRORE = 10_000_000
const LAKH = 100_000
const THOUSAND = 1_000

/** "1.5 Cr", "12 L", "980": a number where there's room for a few characters only. */
export function shortNumber(n: number) {
  const size = Math.abs(n)
  if (size >= CRORE) return `${inUnits(n, CRORE)} Cr`
  if (size >= LAKH) return `${inUnits(n, LAKH)} L`
  if (size >= THOUSAND) return `${inUnits(n, THOUSAND)}K`
  return String(Math.round(n * 10) / 10)
}

const inUnits = (n: number, unit: number) =>
  (n / unit).toFixed(Math.abs(n) < unit * 10 ? 1 : 0).replace(/\.0$/, '')

/** Numbers added up, or one amount of each. */
export const sumOf = <Each>(list: readonly Each[], amount: (each: Each) => number = Number) =>
  list.reduce((sum, each) => sum + amount(each), 0)

/** When the bounds cross, the upper one wins. */
export const clamp = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most)

/** The value that a share of all numbers doesn't go past, on the way between two where it falls there; nothing of none. */
export function quantile(numbers: readonly number[], share: number) {
  const sorted = Float64Array.from(numbers).sort()
  const place = (sorted.length - 1) * share
  const [below, above] = [sorted[Math.floor(place)], sorted[Math.ceil(place)]]
  return below === undefined || above === undefined ? null : below + (above - below) * (place % 1)
}

export const toTenth = (amount: number) => Number(amount.toFixed(1))

/** "12%", and "<1%" for what is there all the same. Equal shares read alike, so together they may miss 100 by a little. */
export const shareText = (share: number) =>
  share > 0 && share < 0.01 ? '<1%' : `${Math.round(share * 100)}%`

export const percentOf = (part: number, whole: number) => (whole ? Math.round((part / whole) * 100) : 0)

export const trueMinus = (text: string) => text.replace(/^-/, '−')

export type NumberFormat = (value: number) => string

/** For changes: what rises says so. */
export const signedFormat =
  (format: NumberFormat): NumberFormat =>
  value =>
    (value > 0 ? '+' : '') + trueMinus(format(value))
