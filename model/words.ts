import { latinDigits } from './bangla-digits'
import { normalForm } from './normal-form'
import { toTenth } from './numbers'

/** "1 day", "3 days" */
export const plural = (count: number, word: string, many?: string) =>
  `${count} ${pluralWord(count, word, many)}`

export const pluralWord = (count: number, word: string, many = `${word}s`) => (count === 1 ? word : many)

export const pluralS = (word: string) => (/s$/i.test(word) ? word : `${word}s`)

/** "2.5 days", "-1 day" */
export function daysText(days: number) {
  const shown = toTenth(days)
  return `${shown} ${pluralWord(Math.abs(shown), 'day')}`
}

/** For a word that moves into a sentence; abbreviations such as VAT stay. */
export const lowerFirst = (word: string) => (/^\p{Lu}\p{Ll}/u.test(word) ? lowerFirstAlways(word) : word)

export const lowerFirstAlways = (word: string) => word.slice(0, 1).toLowerCase() + word.slice(1)

/** With its full stop, which a name such as "Padma Ltd." brings along. */
export const withFullStop = (text: string) => (text.endsWith('.') ? text : `${text}.`)

/** A text as a pattern that finds just that, with the flag “u” as well. */
export const literally = (text: string) => text.replaceAll(/[\\^$.*+?()[\]{}|]/g, String.raw`\$&`)

export const upperFirst = (text: string) => text.slice(0, 1).toUpperCase() + text.slice(1)

export const firstWord = (text: string) => text.split(' ')[0] as string

/** For comparing what people typed. */
export const normText = (text: string) => text.trim().toLowerCase()

/** Whether a text says why; the shortest that does has four letters. */
export const isReason = (text: string) => text.trim().length >= 4

/** Whether a mail that holds this leads somewhere: to a page that mail programs link, to a mailbox or to a phone. */
export function leadsAway(text: string) {
  const read = asRead(text)
  return leadingNowhere(read) !== read
}

/**
 * Nothing that mail programs make a link of, and no phone number. What looks like one is left out; "Md.Karim" gets its
 * space, as any word may be the ending of web addresses one day.
 */
export function withoutLinks(text: string) {
  const read = asRead(text)
  const safe = leadingNowhere(read)
  return (safe === read ? text : safe).replace(JOINED, (stop, after) => (FILE.test(after) ? stop : '. '))
}

/** The same for what strangers call themselves: of a shop that goes by its web address, "Meghna.shop", its name stays. */
export const nameWithoutLinks = (written: string) =>
  withoutLinks(
    written.replaceAll(/\S+/g, word => (withoutLinks(word) === '…' ? word.replace(SHOP, '$1$2') : word)),
  )

const SHOP = /^(?:https?:\/\/)?(?:www\.)?([\p{L}\p{M}\p{N}-]+)(?:\.\p{L}+){1,2}\/?(,?)$/iu

/**
 * As eyes and address bars take it: without signs that only look like others, or like nothing, and without the room
 * around the stops and strokes of an address.
 */
const asRead = (text: string) =>
  latinDigits(normalForm(text, 'NFKC').replace(/\p{Cf}/gu, ''))
    .replace(OTHER_DIGITS, digit => String(digitOf(digit.charCodeAt(0))))
    .replace(/。|(?<=\S)[·•∙⋅‧](?=\S)| ?[([{] ?dot ?[)\]}] ?/giu, '.')
    .replace(/ ?[([{] ?at ?[)\]}] ?/gi, '@')
    .replace(/(?<!\s)\s+([./])(?:\s+|(?=\p{Ll}))/gu, '$1')

/** Of Hindi, Arabic and Persian, which people here read as well. */
const OTHER_DIGITS = /[०-९٠-٩۰-۹]/g
const digitOf = (code: number) => (code < 0x966 ? code & 15 : code - 0x966)

const leadingNowhere = (read: string) =>
  read
    .split(FIGURES)
    .map((part, at) => (at % 2 ? part : part.replace(PHONE_NUMBERS, '…')))
    .join('')
    .replace(MOBILE_NUMBERS, '…')
    .replace(/\S+/g, word => (holdsLink(word) ? '…' : word))

const holdsLink = (word: string) =>
  /\S@\S|:\/\/|\b[Ww]{3}\.|\.(\p{Ll}{2,}|\p{L}{2})\/|\p{L}{4}\.\p{L}{2,}\/|(?<![\d.])(\d{1,3}\.){3}\d/u.test(
    word,
  ) ||
  [...word.matchAll(WORDS_IN_ONE)].some(
    ([, before = '', after = '']) => !TITLE.test(before) && !SENTENCE.test(after) && !FILE.test(after),
  )

/** Web addresses may hold pictures as well. */
const WORDS_IN_ONE = /([\p{L}\p{M}\p{N}\p{So}\p{Sk}\p{Emoji}-]{1,12})\.(?=(\p{L}[\p{L}\p{M}\p{N}]{0,12}))/gu
const JOINED = /(?<=[\p{L}\p{M}\p{N}\p{So}\p{Sk}\p{Emoji}-])\.(?=(\p{L}[\p{L}\p{M}\p{N}]{1,12}))/gu
/** "Md.Karim", "A.K.M.Rahim", "asst.manager", "1.bring" */
const TITLE = /^((\p{L}\p{M}*){1,3}|\p{N}{1,2}|asst|capt|dept|engr|prof)$/iu
/** "Padma Ltd.Unit 2" */
const SENTENCE = /^\p{Lu}(?!\p{Lu})/u
const FILE = /^(pdf|docx?|xlsx?|csv|jpe?g|png|js)$/i
/** Dates, times and amounts, which no phone number is read across: "24/12/2026", "2026-12-24", "9:30", "1,20,000.00" */
const FIGURES =
  /(?<!\d[,.]?)((?:0?[1-9]|[12]\d|3[01])[./-](?:0?[1-9]|1[0-2])[./-](?:19|20)\d\d|(?:19|20)\d\d-[01]\d-[0-3]\d|[012]?\d:[0-5]\d|[1-9]\d{0,2}(?:,\d{2,3})+(?:\.\d\d)?)(?!\d)/u
/** Nine digits or more, whatever signs stand between them. Those of a list have room after their commas. */
const PHONE_NUMBERS = /(?:\d(?:(?![,;]\s)[^\p{L}\p{N}]){0,3}){8,}\d/gu

/** Of this country, with letters or more signs between their digits, or an O for a nought. */
const MOBILE_NUMBERS = /(?<!\d)(?:88)?01[3-9](?:[^\dOo]{0,5}[\dOo]){8}/gu

/** The parts of a text with commas between them. */
export const listed = (text: string) =>
  text
    .split(',')
    .map(part => part.trim())
    .filter(Boolean)

/** As a cell with a line break reads once it's a name or a title. */
export const inOneLine = (text: string) => withoutUnseen(text.replaceAll(/\s+/g, ' ')).trim()

/** Without what doesn't show: it comes along with copied texts, and may turn around all that stands beside it. */
export const withoutUnseen = (text: string) =>
  text.replace(/[\p{Cc}\p{Cs}\p{Zl}\p{Zp}\u202a-\u202e\u2066-\u2069]/gu, '')
