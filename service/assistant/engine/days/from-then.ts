import { writtenSo } from '../reading/written-so'
import { MONTH, WEEKDAY } from './day-words'

/** "Who was late starting 15 December?", "from 15 December on": as "from" alone says it. */
export const withFromThen = (text: string) => text.replace(STARTING, 'from ').replace(ONWARDS, '$<from>')

/** "The invoice from 1 November" is the one of that day, where "invoices from 1 November" are all since then. */
export const isOfOneDay = (before: string) => ONE.test(before)

const DATE = `(?:the )?(?:\\d{1,2}(?:st|nd|rd|th)?(?: of)? ${MONTH}|${MONTH} \\d{1,2}(?:st|nd|rd|th)?|\\d{1,2}(?:st|nd|rd|th)|(?:(?:last|this) )?${WEEKDAY})(?![\\p{L}\\p{M}\\p{N}])`
/** "Who is starting on Sunday?" asks for that day. */
const STARTING = writtenSo(
  `(?<![\\p{L}\\p{M}]|(?:is|are|['’]s|who|one|body|new) )(?:starting|beginning)(?: (?:from|on|with))? (?=${DATE})`,
)
const ONWARDS = writtenSo(
  `(?<!\\p{L})(?<from>from ${DATE}(?: \\d{4})?) (?:on(?:wards?)?|forwards?)(?=[^\\p{L}\\p{N}]*$|[,.?])`,
)
const ONE =
  /(?<!\p{L})(?:invoice|bill|receipt|voucher|cheque|payment|order|entry|letter|paper|document|file|e?mail|message|notice|post|report|request|call|meeting|(?:pay)?slip) $/iu
