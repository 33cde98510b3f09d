import {
  addDays,
  fiscalYearOf,
  isDay,
  MONTH_ABBR,
  monthEnd,
  monthStart,
  periodText,
  sameDayIn,
} from '../dates'
import { type DueFrequency, PERIOD_LETTERS, parseDueCode } from './due-code'

export interface Schedule {
  rep: DueFrequency
  /** its due code, and that of the day from which the work can start */
  rule: string
  opens: string
  shift: DueShift
  /** nothing is due before this day, nor for a period that ended before it: a young company has none to account for yet */
  since?: string | undefined
  /** the only times whose periods it covers, where another schedule has the others */
  times?: { from: string; to: string }[] | undefined
  /** how the income years end that a yearly one accounts for, as "06-30"; it accounts for its own day unless given */
  yearEnd?: string | undefined
  /** what held before `since`, in a company that changed its income year */
  before?: Pick<Schedule, 'rule' | 'since' | 'times' | 'yearEnd' | 'before'> | undefined
}

/** What happens when a day falls on a weekend or a holiday. */
export const DUE_SHIFTS = ['Next working day', 'Working day before', 'Keep the date'] as const
export type DueShift = (typeof DUE_SHIFTS)[number]

export interface Occurrence {
  /** tells it from the others of its obligation */
  key: string
  /** the period it covers: "Jan 2026", "Q3 FY 2025-26", "2026"; empty for what happens once */
  per: string
  /** as the law has it */
  legal: string
  /** of the period it covers, or the day itself */
  last: string
  due: string
  opens: string
}

interface Within {
  from: string
  to: string
  isWorkday(day: string): boolean
  /** what else the law counts from may want it earlier than the schedule */
  dayOf?: ((legal: string) => string) | undefined
}

/** Each time something is due from one day to another, both included. */
export function occurrencesOf(schedule: Schedule, within: Within): Occurrence[] {
  const { from, to, isWorkday, dayOf = legal => legal } = within
  const { since = '', times, before } = schedule
  const isCovered = (last: string) => !times || times.some(({ from, to }) => from <= last && last <= to)
  const past = before ? occurrencesOf({ ...schedule, before: undefined, ...before }, within) : []
  // what the law wants just before may be due only after the weekend
  const own = legalDays(schedule, addDays(from, -MOST_SHIFTED), to)
    .map(one => ({ ...one, legal: dayOf(one.legal) }))
    .filter(({ legal, last }) => legal <= to && last >= since && isCovered(last))
    .map(({ key, per, legal, last }) => ({
      key,
      per,
      legal,
      last,
      due: shiftedDay(legal, schedule.shift, isWorkday),
      opens: openingDay(schedule.opens, legal, last),
    }))
    .filter(({ due }) => due >= from)
  return [...past, ...own]
}

/** In days: a company that never works has no working day to move to. */
const MOST_SHIFTED = 31

export function shiftedDay(legal: string, shift: DueShift, isWorkday: (day: string) => boolean) {
  if (shift === 'Keep the date') return legal
  const step = shift === 'Next working day' ? 1 : -1
  for (let away = 0; away <= MOST_SHIFTED; away++) {
    const day = addDays(legal, away * step)
    if (isWorkday(day)) return day
  }
  return legal
}

type LegalDay = Pick<Occurrence, 'key' | 'per' | 'legal' | 'last'>

function legalDays(schedule: Schedule, from: string, to: string): LegalDay[] {
  const { rep, rule } = schedule
  const letter = PERIOD_LETTERS[rep]
  if (letter) return periodDays(letter, rule, from, to)
  if (rep === 'Yearly') return yearlyDays(schedule, from, to)
  if (!isDay(rule)) return []
  if (rep === 'Once') return [{ key: rule, per: '', legal: rule, last: rule }]
  const years = Number(/\d+/.exec(rep)?.[0])
  if (!years) return []
  const last = Number(to.slice(0, 4))
  const found: LegalDay[] = []
  for (let year = Number(rule.slice(0, 4)); year <= last; year += years) {
    const legal = sameDayIn(`${year}`, rule)
    found.push({ key: `${year}`, per: `${year}`, legal, last: legal })
  }
  return found
}

const PERIOD_MONTHS = { M: 1, Q: 3, H: 6 }

function periodDays(letter: 'M' | 'Q' | 'H', rule: string, from: string, to: string): LegalDay[] {
  const { off, day } = parseDueCode(rule)
  const length = PERIOD_MONTHS[letter]
  const found: LegalDay[] = []
  // the first period whose day can lie on or after `from`
  let first = monthStart(from, -Number(off) - length)
  // quarters and halves count from July, so that both begin with January, too
  while ((Number(first.slice(5, 7)) - 1) % length) first = monthStart(first, -1)
  for (; first <= to; first = monthStart(first, length)) {
    const last = monthEnd(first, length - 1)
    found.push({
      key: first.slice(0, 7),
      per: periodName(letter, first),
      legal: dayIn(monthStart(last, Number(off)), day),
      last,
    })
  }
  return found
}

function yearlyDays({ rule, yearEnd, since, before }: Schedule, from: string, to: string): LegalDay[] {
  const { month, day } = parseDueCode(rule)
  const found: LegalDay[] = []
  for (let year = Number(from.slice(0, 4)); year <= Number(to.slice(0, 4)); year++) {
    const legal = dayIn(`${year}-${month.padStart(2, '0')}-01`, day)
    const last = yearEnd ? yearEndBefore(yearEnd, legal) : legal
    // the first year after a change is a short one, and may be due in the same year as the one before it
    const isShort = before && since && last >= since && last < monthEnd(since, 11)
    const short = isShort && `${MONTH_ABBR[Number(since.slice(5, 7)) - 1]} to ${periodText(last.slice(0, 7))}`
    found.push({ key: short ? last.slice(0, 7) : `${year}`, per: short || `${year}`, legal, last })
  }
  return found
}

/** The latest day before another one on which an income year ended. */
export function yearEndBefore(yearEnd: string, day: string) {
  const year = Number(day.slice(0, 4))
  return `${day.slice(5) > yearEnd ? year : year - 1}-${yearEnd}`
}

/** "Jan 2026", "Q3 FY 2025-26", "H2 FY 2025-26" */
export function periodName(letter: 'M' | 'Q' | 'H', first: string) {
  if (letter === 'M') return periodText(first.slice(0, 7))
  const year = fiscalYearOf(first)
  const sinceJuly = (Number(first.slice(5, 7)) + 5) % 12
  return `${letter}${sinceJuly / PERIOD_MONTHS[letter] + 1} FY ${year}-${String(year + 1).slice(-2)}`
}

/** A day that the month lacks is its last one. */
function dayIn(month: string, day: string) {
  const last = monthEnd(month)
  const asked = `${month.slice(0, 8)}${day.padStart(2, '0')}`
  return day === 'last' || asked > last ? last : asked
}

function openingDay(opens: string, legal: string, last: string) {
  if (!opens) return ''
  if (isDay(opens)) return opens <= legal ? opens : ''
  const { off, day, month } = parseDueCode(opens)
  if (!/^Y/i.test(opens)) {
    const opening = dayIn(monthStart(last, Number(off)), day)
    return opening <= legal ? opening : ''
  }
  const inYear = (year: number) => dayIn(`${year}-${month.padStart(2, '0')}-01`, day)
  const year = Number(legal.slice(0, 4))
  return inYear(year) <= legal ? inYear(year) : inYear(year - 1)
}
