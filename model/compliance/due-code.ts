import { isDay, longDayText, MONTH_ABBR } from '../dates'

/**
 * When an obligation falls due, as a short code: "M+1 D15" by the 15th of the month after each month, likewise Q and H for
 * quarters and halves of the July–June year; "Y 06-30" each year; a day for what happens once or every few years.
 */
export const DUE_FREQUENCIES = {
  Once: 'Once',
  Monthly: 'Every month',
  Quarterly: 'Every quarter',
  'Half-yearly': 'Every 6 months',
  Yearly: 'Every year',
  'Every 2 years': 'Every 2 years',
  'Every 3 years': 'Every 3 years',
  'Every 5 years': 'Every 5 years',
  'When it happens': 'When it happens',
}
export type DueFrequency = keyof typeof DUE_FREQUENCIES

export interface DueCodeParts {
  /** months after the period's last one */
  off: string
  /** a day of the month, or "last" */
  day: string
  month: string
  date: string
}

const PERIOD = /^([MQH])\+(\d+)\s*D(\d+|last)$/i
const YEARLY = /^Y\s*(\d\d)-(\d\d)$/i

/** "M", "Q" or "H" */
export const PERIOD_LETTERS: Partial<Record<DueFrequency, 'M' | 'Q' | 'H'>> = {
  Monthly: 'M',
  Quarterly: 'Q',
  'Half-yearly': 'H',
}

export function parseDueCode(code: string): DueCodeParts {
  const parts = { off: '1', day: '15', month: '6', date: '' }
  const [, , off, day] = PERIOD.exec(code) ?? []
  if (off && day) return { ...parts, off, day: day.toLowerCase() }
  const [, month, date] = YEARLY.exec(code) ?? []
  if (month && date) return { ...parts, month: String(Number(month)), day: String(Number(date)) }
  return isDay(code) ? { ...parts, date: code } : parts
}

export function formatDueCode(rep: DueFrequency, { off, day, month, date }: DueCodeParts) {
  const letter = PERIOD_LETTERS[rep]
  if (letter) return `${letter}+${off} D${day}`
  if (rep === 'Yearly') return `Y ${twoDigits(month)}-${twoDigits(day === 'last' ? '28' : day)}`
  return rep === 'When it happens' ? '' : date
}

/** Whether a code says when something with this frequency is due. */
export function fitsFrequency(rep: DueFrequency, code: string) {
  if (rep === 'When it happens') return code === ''
  const letter = PERIOD_LETTERS[rep]
  if (letter) return PERIOD.test(code) && code.toUpperCase().startsWith(letter)
  return rep === 'Yearly' ? YEARLY.test(code) : isDay(code)
}

export const isDueCode = (text: string) => PERIOD.test(text) || YEARLY.test(text) || isDay(text)

/** "Quarterly, by the 15th after each quarter" */
export function dueRuleWords({ rep, rule }: { rep: DueFrequency; rule: string }) {
  if (rep === 'When it happens') return rep
  if (/^\d{4}-\d\d-\d\d/.test(rule)) {
    const day = longDayText(rule.slice(0, 10))
    return /^Every \d+ years$/.test(rep) ? `${rep}, next ${day}` : `Once, ${day}`
  }
  const [, letter = '', off, day = ''] = PERIOD.exec(rule) ?? []
  const isLast = day.toLowerCase() === 'last'
  const by = isLast ? 'last day' : ordinalDay(Number(day))
  const isWithin = Number(off) === 0
  switch (letter.toUpperCase()) {
    case 'M':
      if (isLast) return 'Monthly, last day of the month'
      return `Monthly, by the ${by}${isWithin ? '' : ' of the next month'}`
    case 'Q':
      if (!isWithin) return `Quarterly, by the ${by} after each quarter`
      return isLast ? 'Quarterly, by quarter end' : `Quarterly, by the ${by} of the quarter’s last month`
    case 'H':
      return `Every 6 months, by the ${by}${isWithin ? " of the half-year's last month" : ' after each half-year'}`
  }
  const [, month, date] = YEARLY.exec(rule) ?? []
  return month ? `Every year by ${Number(date)} ${MONTH_ABBR[Number(month) - 1]}` : rule
}

/** "1st", "22nd" of a day of the month */
export function ordinalDay(day: number) {
  const isTeen = day > 10 && day < 14
  return `${day}${(!isTeen && ['', 'st', 'nd', 'rd'][day % 10]) || 'th'}`
}

const twoDigits = (text: string) => text.padStart(2, '0')
