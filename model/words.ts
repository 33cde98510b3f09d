import { toTenth } from './numbers'

/** "1 day", "3 days" */
export const plural = (count: number, word: string, many?: string) =>
  `${count} ${pluralWord(count, word, many)}`

export const pluralWord = (count: number, word: string, many = `${word}s`) => (count === 1 ? word : many)

export const pluralS = (word: string) => (/s$/i.test(word) ? word : `${word}s`)

/** "2.5 days" */
export const daysText = (days: number) => plural(toTenth(days), 'day')

/** For a word that moves into a sentence; abbreviations such as VAT stay. */
export const lowerFirst = (word: string) => (/^\p{Lu}\p{Ll}/u.test(word) ? lowerFirstAlways(word) : word)

export const lowerFirstAlways = (word: string) => word.slice(0, 1).toLowerCase() + word.slice(1)

/** With its full stop, which a name such as "Padma Ltd." brings along. */
export const withFullStop = (text: string) => (text.endsWith('.') ? text : `${text}.`)

export const upperFirst = (text: string) => text.slice(0, 1).toUpperCase() + text.slice(1)

export const firstWord = (text: string) => text.split(' ')[0] as string

/** For comparing what people typed. */
export const normText = (text: string) => text.trim().toLowerCase()

/** Whether a text says why; the shortest that does has four letters. */
export const isReason = (text: string) => text.trim().length >= 4

/** Whether a mail that holds this leads somewhere: to a page that mail programs link, or to a phone. */
export const leadsAway = (text: string) => WEB_ADDRESS.test(text.normalize('NFKC')) || PHONE_NUMBER.test(text)

const WEB_ADDRESS =
  /:\/\/|\bwww\.|[\p{L}\d]\.(com|net|org|info|biz|xyz|top|site|website|online|page|shop|store|club|vip|icu|fun|work|world|today|life|live|help|support|cloud|host|link|click|app|dev|io|co|ly|me|bd|in(?!-)|us|uk|eu|gg|gl|to|cc|ru|cn|tk|pw|ws)\b/iu
const PHONE_NUMBER = /(\p{Nd}[\s().-]?){9}/u

/** The parts of a text with commas between them. */
export const listed = (text: string) =>
  text
    .split(',')
    .map(part => part.trim())
    .filter(Boolean)

/** Without what doesn't show: it comes along with copied texts, and may turn around all that stands beside it. */
export const withoutUnseen = (text: string) =>
  text.replace(/[\p{Cc}\p{Cs}\p{Zl}\p{Zp}\u202a-\u202e\u2066-\u2069]/gu, '')
