import { isDay, WEEKDAY_NAMES, weekdayOf } from '../dates'
import { letterDate } from '../letters/letter-texts'
import { payAmountWords } from '../taka-words'
import { upperFirst } from '../words'

/** The words of the company's papers that aren't about people. What comes from answers and the book is escaped where it goes in. */
export const RESOLVED = 'RESOLVED THAT'
export const FURTHER_RESOLVED = 'FURTHER RESOLVED THAT'
export const REGISTRAR = 'the Registrar of Joint Stock Companies and Firms'
export const COMPANIES_ACT = 'the Companies Act, 1994'
/** A letter to nobody in particular; it greets nobody. */
export const TO_ANYBODY = 'TO WHOM IT MAY CONCERN'

/** "5 January 2025"; what is no day stays as it is */
export const paperDate = letterDate

export const weekdayName = (day: string) => (isDay(day) ? (WEEKDAY_NAMES[weekdayOf(day)] as string) : '')

/** "1st", "12th", "23rd" */
export function ordinal(number: number) {
  const isTeen = Math.floor(number / 10) % 10 === 1
  return `${number}${(!isTeen && ['', 'st', 'nd', 'rd'][number % 10]) || 'th'}`
}

/** "12,34,567" */
export const groupIN = (number: number) => INDIAN.format(Math.round(number))

/** "Tk 1,00,000", "Tk 2,500.5" */
export const formatTk = (amount: number | string = 0) => `Tk ${INDIAN_MONEY.format(Number(amount) || 0)}`

const INDIAN = new Intl.NumberFormat('en-IN', { maximumFractionDigits: 0 })
const INDIAN_MONEY = new Intl.NumberFormat('en-IN', { maximumFractionDigits: 2 })

/** "11:30 AM" of "11:30"; anything else as it is */
export function clock12(time: string) {
  const [, hour, minutes] = /^(\d{1,2}):(\d\d)/.exec(time) ?? []
  if (!hour) return time
  return `${Number(hour) % 12 || 12}:${minutes} ${Number(hour) < 12 ? 'AM' : 'PM'}`
}

/** "Taka One Lakh Twenty-Five Thousand only": what is less than a taka isn't written. */
export const amountInWords = (amount: number | string) => `Taka ${numberInWords(Number(amount) || 0)} only`

export const numberInWords = (number: number) =>
  payAmountWords(Math.trunc(number))
    .replace(/^Taka (.*) only$/, '$1')
    .replaceAll(/[a-z]+/g, upperFirst)

/** "a", or "an" before a word that sounds like a vowel */
export const articleFor = (word: string) =>
  /^[aeiou]/i.test(word.trim()) && !/^(one|uni|use)/i.test(word.trim()) ? 'an' : 'a'

export const auditorName = (firm: string) =>
  !firm || /chartered accountants/i.test(firm) ? firm : `${firm}, Chartered Accountants`

/** For an answer that runs on inside a sentence. */
export const trimEndPunct = (text: string) => text.trim().replace(/(?<![.;:,\s])[.;:,\s]+$/, '')

export const onOneLine = (text: string) =>
  text.trim().replaceAll(/\s+/g, gap => (/[\r\n]/.test(gap) ? ', ' : gap))
