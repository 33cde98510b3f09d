/*
 * Gives a bare day number in a question about closed days its month, choosing the first such date
 * that is not before today. withClosedAhead passes what a person said through closedAhead with the
 * date of the call and leaves the other messages alone. Text that is no such question comes back
 * exactly as typed, while rewritten text is in NFKC.
 */
import { latinDigits } from '../../../../model/bangla-digits'
import { MONTH_ABBR, monthEnd, todayBd } from '../../../../model/dates'
import type { ReadCall } from '../../../kernel/call'
import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'
import { MONTH } from './day-words'

/**
 * "21 tarikh ki chuti?", "is the 21st a holiday?": whoever asks whether a day is free plans for it, so it is the next with that number, even
 * where the last is nearer.
 */
export const withClosedAhead = (call: ReadCall, turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person' ? { ...said, text: closedAhead(said.text, todayBd(call.now)) } : said,
  ),
})

export function closedAhead(typed: string, today: string) {
  const text = typed.normalize('NFKC')
  // "the 21st" fills the group the and "21 tarikh" fills number, so the default takes whichever
  // matched.
  const { the = '', number = the } = NUMBERED.exec(text)?.groups ?? {}
  const day = Number(latinDigits(number))
  if (!day || !ASKS_CLOSED.test(text) || WAS.test(text)) return typed
  // A day before today's number moves to the next month: on 2027-02-04, 21 stays in February, but
  // 3 is below 4 and becomes 3 Mar.
  const month = monthEnd(today, day < Number(today.slice(8)) ? 1 : 0)
  return text.replace(NUMBERED, `${day} ${MONTH_ABBR[Number(month.slice(5, 7)) - 1]}`)
}

const ASKS_CLOSED = writtenSo(
  '^(?:(?:and|so|ar|আর) )*(?:(?:is|are|will|do)(?!\\p{L})[^,;]{1,40}(?<!\\p{L})(?:holiday|closed|open|off|working day)(?!\\p{L})[^,;]{0,20}',
  '|(?:(?:office|factory|karkhana|amader|অফিস|ফ্যাক্টরি|কারখানা|আমাদের) )*[\\d০-৯]{1,2} ?(?:tarikh|তারিখ)(?:e|ে)? (?:(?:ki|kono|office|factory|karkhana|sh?orkari|কি|কী|কোনো|অফিস|ফ্যাক্টরি|কারখানা|সরকারি) ?(?:ta|টা)? ?)*(?:chh?uti|bondho|khola|off|holiday|ছুটি|বন্ধ|খোলা)[^,;]{0,20})$',
)
const WAS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:was|were|did|last|chh?il[ao]?|goto|ছিল|গত|my|amar|আমার)(?![\\p{L}\\p{M}])',
)
/**
 * The lookarounds pass over a number that already has its month, before it or behind it.
 */
const NUMBERED = writtenSo(
  `(?<!(?:${MONTH}) )(?:the (?<the>\\d{1,2})(?:st|nd|rd|th)(?! (?:of|${MONTH}))|(?<![\\p{L}\\d০-৯:.-])(?<number>[\\d০-৯]{1,2}) ?(?:tarikh|তারিখ)(?:e|ে)?)(?![\\p{L}\\p{M}\\d])`,
)
