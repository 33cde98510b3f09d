import { latinDigits } from './bangla-digits'

/** How a column of days is written; in a mixed one only some days tell. */
export type DayOrder = 'day first' | 'month first' | 'mixed'

/** "5/1/2027" */
const SHORT_DAY = /^\s*(\d{1,2})(\s?[-/.]\s?)(\d{1,2})(?=\s?[-/.]\s?(\d{4}|\d\d)(?!\d))/

/** One day that can only be 25 December tells it for its whole column. Without any, the day comes first, as people here write. */
export function dayOrderOf(cells: string[]): DayOrder {
  const days = cells.flatMap(cell => {
    const [, first, , second] = SHORT_DAY.exec(latinDigits(cell)) ?? []
    return first ? [{ first: Number(first), second: Number(second) }] : []
  })
  if (!days.some(({ first, second }) => second > 12 && first <= 12)) return 'day first'
  return days.some(({ first, second }) => first > 12 && second <= 12) ? 'mixed' : 'month first'
}

/** The same day with the month behind it; nothing where a mixed column leaves open which day is meant. */
export function withDayFirst(cell: string, order: DayOrder) {
  const [, first = '', , second = ''] = SHORT_DAY.exec(latinDigits(cell)) ?? []
  if (!first || order === 'day first' || Number(first) > 12) return cell
  if (order === 'mixed' && Number(second) <= 12 && Number(first) !== Number(second)) return undefined
  return latinDigits(cell).replace(SHORT_DAY, '$3$2$1')
}
