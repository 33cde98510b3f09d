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

export const toTenth = (amount: number) => Number(amount.toFixed(1))

export const percentOf = (part: number, whole: number) => (whole ? Math.round((part / whole) * 100) : 0)

/** The shares of a whole, which add up to 100: what rounding down leaves goes to whoever lost most by it. */
export function percentsOf(parts: number[]) {
  const whole = sumOf(parts)
  if (!whole) return parts.map(() => 0)
  const exact = parts.map(part => (part / whole) * 100)
  const left = 100 - sumOf(exact, Math.floor)
  const roundedUp = exact
    .map((share, place) => ({ place, lost: share % 1 }))
    .sort((one, other) => other.lost - one.lost)
    .slice(0, left)
    .map(({ place }) => place)
  return exact.map((share, place) => Math.floor(share) + Number(roundedUp.includes(place)))
}

export const trueMinus = (text: string) => text.replace(/^-/, '−')

export type NumberFormat = (value: number) => string

/** For changes: what rises says so. */
export const signedFormat =
  (format: NumberFormat): NumberFormat =>
  value =>
    (value > 0 ? '+' : '') + trueMinus(format(value))
