import type { Turn } from '../engine'
import { writtenSo } from './written-so'

/** "Oh no, i meant monday", "ইশ, না, সোমবার" put something right as "i meant monday" does; "oh no, the lift is stuck" doesn't. */
export const withoutExclaiming = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person' ? { ...said, text: withoutOh(said.text) } : said,
  ),
})

export const withoutOh = (text: string) => {
  const said = text.normalize('NFKC')
  const rest = said.replace(EXCLAIMS, '').replace(BEFORE_ORDER, '').replace(SIGNS_LAST, '$<said>')
  return rest === said ? text : rest
}

const EXCLAIMS = writtenSo(
  '^\\s*(?:(?:o+h+(?: (?:dear|my(?: god)?|god|shit|man))?|a+h+|u+gh+|a+r+gh+|omg|my god|gosh|whoops|damn(?: it)?|dang|shit|crap|silly me',
  '|ish+|uff+|arr?ey?(?= na)|dh?ur|hay hay|ওহ?হো?|আহা?|ইশ|ইস|উফ|আরে|ধুর|হায় হায়)[\\s,.!…।–-]+)+',
  // "no" goes along where what follows puts it right by itself
  '(?:(?:(?:no+|na+h?|না)[\\s,.!…।–-]+)*(?=(?:i mean(?:t)?|so?r+y|wait|actually|oops|make it|(?:the )?wrong|my (?:mistake|bad)|[bv]h?ul|সরি|ভুল)(?![\\p{L}\\p{M}]))',
  '|(?=(?:no+|na+h?|না|not)[\\s,.!…।–-]+\\S+(?: \\S+){0,2}\\s*$))',
)

/** "Not lipi 🙏", "reject it 👍"; what somebody else is to read keeps its signs. */
const SIGNS_LAST = writtenSo(
  '^(?!.*(?<![\\p{L}\\p{M}])(?:tell|ask|say|write|message|thank|inform|note|post|bol|jana|likh|বল|জানা|লিখ))',
  '(?<said>[^\\n]{0,60}?[^\\s\\p{Extended_Pictographic}\\u200D\\uFE0F\\p{Emoji_Modifier}])\\s*[\\p{Extended_Pictographic}\\u200D\\uFE0F\\p{Emoji_Modifier}]+[\\s.!]*$',
)

/** "Ok so can you tell …", "um tell …", "good morning can you write to …": whoever dictates begins like that. */
const BEFORE_ORDER = writtenSo(
  '^\\s*(?:(?:u+m+|u+h+|e+r+m*|h+m+|ok(?:ay)?|so|well|hi+|hello|hey|good (?:morning|afternoon|evening)|sh?[uv]b?h?o sh?okal|(?:as+alamu? ?(?:o )?)?(?:w?alaikum|salam))(?:[\\s,.!…–-]+|$))+',
  "(?=(?:(?:can|could|would|will) (?:you|u)|tell|ask|remind|message|write to|let \\p{L}+ know|i (?:need|want)|add|book|show|(?:who|what|which|how|when|where)(?:[’']?s)?) \\p{L})",
)
