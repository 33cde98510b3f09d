import { latinDigits } from '../../../../model/bangla-digits'
import { addDays, isDay, MONTH_ABBR } from '../../../../model/dates'
import type { DateFormat } from '../../../../model/money/bank-layout'

const BANGLA_MONTHS = 'জানুয়ারি ফেব্রুয়ারি মার্চ এপ্রিল মে জুন জুলাই আগস্ট সেপ্টেম্বর অক্টোবর নভেম্বর ডিসেম্বর'
  .normalize('NFC')
  .split(' ')

/** The first day that spreadsheets count, less the one in 1900 that never was. */
const FIRST_SERIAL = '1899-12-30'

/** A day as a statement writes it; how its parts are separated doesn't matter, nor a time behind it. */
export function readDay(written: string, format: DateFormat): string | undefined {
  const text = latinDigits(written.normalize('NFC')).trim()
  if (format === 'excel') {
    if (/^\d{5}(\.\d+)?$/.test(text)) return addDays(FIRST_SERIAL, Math.floor(Number(text)))
    return readDay(text, 'YYYY-MM-DD')
  }
  const parts = partsOf(text)
  if (!parts) return undefined
  const [first, second, third] = parts
  if (format.startsWith('YYYY')) return first.length === 4 ? dayOf(first, second, third) : undefined
  return format.startsWith('MM') ? dayOf(third, first, second) : dayOf(third, second, first)
}

function partsOf(text: string): [string, string, string] | undefined {
  const packed = /^(\d{4})(\d\d)(\d\d)$/.exec(text)
  if (packed) return packed.slice(1) as [string, string, string]
  const [first, second, third, ...rest] = text.match(/\d+|[\p{L}\p{M}]+/gu) ?? []
  if (!first || !second || !third) return undefined
  // a time may follow, and nothing else
  return rest.every(part => /^(\d{1,6}|[AP]M|T|Z|GMT|BST)$/i.test(part)) ? [first, second, third] : undefined
}

function dayOf(year: string, month: string, day: string) {
  const number = /^\d+$/.test(month) ? Number(month) : monthNamed(month)
  const full = year.length === 2 ? `20${year}` : year
  const found = `${full}-${String(number).padStart(2, '0')}-${day.padStart(2, '0')}`
  return /^(19|20)\d\d-\d\d-\d\d$/.test(found) && isDay(found) ? found : undefined
}

function monthNamed(name: string) {
  const start = name.slice(0, 3).toLowerCase()
  const english = MONTH_ABBR.findIndex(month => month.toLowerCase() === start)
  return (english < 0 ? BANGLA_MONTHS.indexOf(name) : english) + 1
}

const GUESSED: DateFormat[] = ['DD/MM/YYYY', 'YYYY-MM-DD', 'MM/DD/YYYY', 'excel']

/** The way to read a column of days: all of them make sense, and they follow each other as on a statement. */
export function guessDateFormat(cells: string[]): DateFormat {
  const written = cells.filter(cell => /\d/.test(latinDigits(cell)))
  const [sample = ''] = written
  const scored = GUESSED.map(format => {
    const days = written.flatMap(cell => readDay(cell, format) ?? [])
    const turns = Math.min(disorder(days), disorder([...days].reverse()))
    return { format, score: days.length * 2 - turns }
  })
  const best = scored.reduce((one, next) => (next.score > one.score ? next : one))
  return best.format === 'DD/MM/YYYY' ? lookOf(latinDigits(sample).trim()) : best.format
}

/** A text that says a day in one way or another; a mere number, which Excel may mean as one, doesn't. */
export const isWrittenDay = (cell: string) =>
  /\D/.test(cell.trim()) && GUESSED.some(format => readDay(cell, format))

const disorder = (days: string[]) => days.filter((day, at) => at > 0 && day < (days[at - 1] as string)).length

/** The same order of day, month and year, as people see it written. */
function lookOf(text: string): DateFormat {
  const [, , year = ''] = partsOf(text) ?? []
  const isShort = year.length === 2
  if (/\p{L}/u.test(text)) return isShort ? 'DD-MMM-YY' : text.includes(' ') ? 'DD MMM YYYY' : 'DD-MMM-YYYY'
  if (isShort) return 'DD/MM/YY'
  return text.includes('-') ? 'DD-MM-YYYY' : text.includes('.') ? 'DD.MM.YYYY' : 'DD/MM/YYYY'
}
