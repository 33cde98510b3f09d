import type { ReadCall } from '../../../kernel/call'
import type { Turn } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { peopleNamed } from './people-named'

/**
 * "মরিয়মরে বলো", "amare", "prothom jon re": most people say -re where books have -ke, and everything that reads whom somebody means knows
 * that. Somebody has to be named before it, as বাজারে and "before" end so as well, and "re" alone may be English.
 */
export const withKeForRe = (call: ReadCall, turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person' && ENDS_SO.test(said.text) ? { ...said, text: inBooks(call, said.text) } : said,
  ),
})

export const inBooks = (call: ReadCall, text: string) =>
  comparable(text).replaceAll(SAID_RE, (typed, whom: string, between: string, ending: string) =>
    SAID_OF_SOMEBODY.test(whom) || isName(call, whom)
      ? whom + between + (ending === 'রে' ? 'কে' : 'ke')
      : typed,
  )

const ENDS_SO = /(?:রে|re)(?![\p{L}\p{M}])/iu
const SAID_RE = /(?<![\p{L}\p{M}])([\p{L}\p{M}]{2,30}?)( ?)(রে|re)(?![\p{L}\p{M}])/giu

const SAID_OF_SOMEBODY = writtenSo(
  '^(?:ama|toma|apna|una|ona|sh?obai|amade|tomade|apnade|unade|tade|ode',
  '|আমা|তোমা|আপনা|তা|উনা|ওনা|সবাই|আমাদে|তোমাদে|আপনাদে|উনাদে|তাদে|ওদে',
  '|.*(?:prothom|sh?esh|প্রথম|শেষ)(?:ta|jon|টা|জন)',
  // "prothom jon re", "boss re"; “baire” is outside
  '|jon|boss|bhai|vai|apa|apu|sir|madam|জন|বস|ভাই|আপা|আপু|স্যার|ম্যাডাম)$',
)

/** Also in the other script, but no word that only sounds like a name */
export function isName(call: ReadCall, whom: string) {
  const { people, isSure, isOther } = peopleNamed(call, whom)
  return whom.length > 3 && people.length > 0 && (isSure || !isOther)
}
