import { MONTH_NAMES, WEEKDAY_NAMES } from './dates'

/** "Closed on friday 1 january": English writes days and months with a capital. "May" and "march" are words as well, but not beside a date. */
export const withDayCapitals = (text: string) =>
  text
    .replaceAll(NAMES, capital)
    .replaceAll(BEHIND_DAY, (_, day: string, month: string) => day + capital(month))
    .replaceAll(BEFORE_DAY, capital)

const capital = (word: string) => word.slice(0, 1).toUpperCase() + word.slice(1)

const ALSO_WORDS = ['march', 'may', 'august']
const MONTHS = MONTH_NAMES.map(name => name.toLowerCase())
const NAMES = new RegExp(
  `(?<![\\p{L}\\p{M}\\d'’&/_@#.-])(?:${[...WEEKDAY_NAMES.map(name => name.toLowerCase()), ...MONTHS.filter(name => !ALSO_WORDS.includes(name))].join('|')})(?![\\p{L}\\p{M}\\d/_@-])`,
  'gu',
)
const BEHIND_DAY = new RegExp(`(\\b\\d{1,2}(?:st|nd|rd|th)?(?: of)? )(${ALSO_WORDS.join('|')})\\b`, 'g')
const BEFORE_DAY = new RegExp(`\\b(?:${ALSO_WORDS.join('|')})(?= \\d{1,2}(?:st|nd|rd|th)?\\b)`, 'g')
