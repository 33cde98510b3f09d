/*
 * Finds the days written in a text and gives each as year-month-day with its place. `datesIn`
 * converts the digits, runs the patterns of `FORMS` in order and builds a day through `yearOf` and
 * `monthOf`, which `isDay` must accept.
 */
import { latinDigits } from './bangla-digits'
import { isDay, MONTH_ABBR } from './dates'

/** A day that a text names, and where. */
export interface WrittenDay {
  day: string
  at: number
}

const BANGLA_MONTHS = ['জানু', 'ফেব্রু', 'মার্চ', 'এপ্রিল', 'মে', 'জুন', 'জুলাই', 'আগ', 'সেপ্টে', 'অক্টো', 'নভে', 'ডিসে']
const MONTH = `(${[...MONTH_ABBR, ...BANGLA_MONTHS].join('|')})[\\p{L}\\p{M}]*`
const YEAR = '((?:19|20)?\\d\\d)(?!\\d)'

/** Days as papers here write them: the day before the month, in English or Bangla. */
const FORMS: [form: RegExp, order: ('y' | 'm' | 'd')[]][] = [
  [/(?<!\d)((?:19|20)\d\d)[-/.](\d{1,2})[-/.](\d{1,2})(?!\d)/gu, ['y', 'm', 'd']],
  [new RegExp(`(?<![\\d/.-])(\\d{1,2})\\s?[-/.]\\s?(\\d{1,2})\\s?[-/.]\\s?${YEAR}`, 'gu'), ['d', 'm', 'y']],
  [
    new RegExp(`(?<!\\d)(\\d{1,2})(?:st|nd|rd|th)?(?: of)?[\\s,.-]{0,3}${MONTH}[\\s,.-]{0,3}${YEAR}`, 'giu'),
    ['d', 'm', 'y'],
  ],
  [new RegExp(`${MONTH}[\\s.]{1,3}(\\d{1,2})(?:st|nd|rd|th)?,?\\s{1,3}${YEAR}`, 'giu'), ['m', 'd', 'y']],
]

/** Every day that a text names, in its order. */
export function datesIn(text: string): WrittenDay[] {
  const read = latinDigits(text)
  const taken = new Set<number>()
  return FORMS.flatMap(([form, order]) =>
    [...read.matchAll(form)].flatMap(found => {
      // Group 0 is the whole match, hence the + 1: `5 Mar 24` gives 2024-03-05.
      const part = (name: 'y' | 'm' | 'd') => found[order.indexOf(name) + 1] as string
      const day = [yearOf(part('y')), monthOf(part('m')), part('d').padStart(2, '0')].join('-')
      // A place is taken only once a day there has passed `isDay`, so after a failed reading a
      // later pattern may still claim it.
      if (taken.has(found.index) || !isDay(day)) return []
      taken.add(found.index)
      return { day, at: found.index }
    }),
  ).sort((one, other) => one.at - other.at)
}

function yearOf(text: string) {
  if (text.length === 4) return text
  // Two digits split at 70: 69 is 2069, 70 is 1970.
  return `${Number(text) < 70 ? 20 : 19}${text}`
}

function monthOf(text: string) {
  if (/^\d/.test(text)) return text.padStart(2, '0')
  const name = text.toLowerCase()
  // Bangla names follow the English ones, so the remainder by 12 needs exactly twelve entries in
  // `MONTH_ABBR`: মার্চ at 14 leaves 2, which gives 03.
  const place = [...MONTH_ABBR.map(month => month.toLowerCase()), ...BANGLA_MONTHS].indexOf(name)
  return String((place % 12) + 1).padStart(2, '0')
}
