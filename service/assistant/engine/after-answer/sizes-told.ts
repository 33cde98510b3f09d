import { sumOf } from '../../../../model/numbers'

/** One figure of each line of a list that was told, all of a kind */
export function sizesTold(told: string, listed: string[], isOfTime: boolean) {
  // of those who were late, it isn't who was absent most
  const isOfLate = !/absent/i.test(told.split(/^- /m)[0] ?? '')
  const lines = isOfLate ? listed.map(line => line.replace(/absent on \d+ days? and /i, '')) : listed
  const kinds = isOfTime ? [timeIn, amountIn, countIn] : [amountIn, timeIn, countIn]
  for (const figureIn of kinds) {
    const figures = lines.flatMap(line => figureIn(line) ?? [])
    if (figures.length === lines.length && new Set(figures.map(({ unit }) => unit)).size === 1)
      return figures.map(({ size }) => size)
  }
  return undefined
}

function amountIn(line: string) {
  const [, amount] = AMOUNT.exec(line) ?? []
  return amount ? { unit: '৳', size: Number(amount.replaceAll(',', '')) } : undefined
}

/** "Absent on 1 day and late on 2 days" are three. */
export function timeIn(line: string) {
  const each = Array.from(line.matchAll(DAYS_OF_EACH), ([days]) => Number(/[\d.]+/.exec(days)?.[0]))
  if (each.length) return { unit: 'days', size: sumOf(each, days => days) }
  const { hours = 0, more = 0, minutes = more, days } = TIME.exec(line)?.groups ?? {}
  if (days) return { unit: 'days', size: Number(days) }
  return hours || minutes ? { unit: 'time', size: 60 * Number(hours) + Number(minutes) } : undefined
}

/** "Production: 13", "Tasnim Ferdous: **2 customers**, 9 calls" */
export function countIn(line: string) {
  const [, size, unit = ''] = COUNT.exec(line) ?? []
  return size ? { unit: unit.replace(/s$/, ''), size: Number(size.replaceAll(',', '')) } : undefined
}

const DAYS_OF_EACH = /(?<= on )\d+ days?\b|\b\d+(?:\.\d+)? days? (?=of )/g
const TIME = /(?<days>\d+(?:\.\d+)?) days?\b|(?<hours>\d+)h(?: (?<more>\d+)m)?|(?<minutes>\d+)m\b/
const COUNT = /: \**(\d[\d,]*)(?:\**(?:$|, )|\** (\p{Ll}+))/u
export const AMOUNT = /৳\s?(\d[\d,]*(?:\.\d+)?)/
