import { comparable, saysMuch, wordsOf } from './read-words'
import { writtenSo } from './written-so'

export interface WayHeld {
  isSum: boolean
  isLess: boolean
  /** "in total" says by itself that all of those are meant; beside other words it may be all of the company */
  isOnlyAlone: boolean
}

/** "How much did they sell together?", "who sold more?", "what is the difference?": how several figures are held against each other. */
export function wayHeld(text: string): WayHeld | undefined {
  const isTogether = TOGETHER.test(text)
  // "tell them to come together" adds nothing up
  const isSum = (isTogether || IN_TOTAL.test(text)) && (HOW_MUCH.test(text) || !tellingIn(text).length)
  if (isSum) return { isSum, isLess: false, isOnlyAlone: !isTogether }
  const isCompared = (WHICH.test(text) && MORE.test(text)) || DIFFERENCE.test(text) || IS_IT_MORE.test(text)
  return isCompared && !OF_OTHERS.test(text)
    ? { isSum, isLess: LESS.test(text), isOnlyAlone: false }
    : undefined
}

/** "How much more did Jamuna buy than Nakshi?" names both itself. */
export const wayBetween = (text: string): WayHeld | undefined =>
  (HOW_MUCH_MORE.test(text) && THAN.test(text)) || (MORE.test(text) && OR_OTHER.test(text))
    ? { isSum: false, isLess: LESS.test(text), isOnlyAlone: false }
    : undefined

/** "More than in December?", "december er theke beshi na kom?": which of two times it was more in */
export const wayBetweenTimes = (text: string): WayHeld | undefined =>
  MORE.test(text) && THAN_THEN.test(text) ? { isSum: false, isLess: false, isOnlyAlone: false } : undefined

/** What is asked of each */
export const withoutWay = (text: string) =>
  [TOGETHER, IN_TOTAL, DIFFERENCE, MORE].reduce((rest, way) => rest.replace(way, ' '), comparable(text))

/** The words that say what that is */
export const tellingIn = (text: string) =>
  wordsOf(withoutWay(text)).filter(word => saysMuch(word) && !SAYS_NO_MORE.has(word.typed))

const SAYS_NO_MORE = new Set(
  'much many often month week year mash mashe mase মাসে they them these those tara ora tader oder তারা ওরা তাদের ওদের'.split(
    ' ',
  ),
)

const word = (...words: string[]) => writtenSo(`(?<![\\p{L}\\p{M}])(?:${words.join('|')})(?![\\p{L}\\p{M}])`)

export const HOW_MUCH = word(
  'how (?:much|many)|what|(?:koto|koy)(?: ?(?:ta|ti|jon|din|taka))?|(?:কত|কয়)(?: ?(?:টা|টি|জন|দিন|টাকা))?',
)
const TOGETHER = word(
  '(?:all )?together|altogether|combined|between them|added up',
  '(?:(?:(?:dui|tin)(?: ?(?:jon|ta|mash?))?|dujon|duita|duto|tader|oder|egulo|দুই(?: ?(?:জন|টা|মাস))?|দুজন|দুইটা|দুটো|তাদের|ওদের)(?:e|ে)? )?(?:mil[ei]+y?e?|এক ?(?:সাথে|সঙ্গে)|মিলে|মিলিয়ে|মিলায়ে|ek ?(?:sh?athe|songe))',
)
const IN_TOTAL = word('(?:in )?(?:the )?total|in all|mot|মোট|টোটাল')
const WHICH = word('who|whose|which(?: one)?|ke|kar|kon ?ta|kon|কে|কার|কোন ?টা|কোন')
const LESS_WORDS = 'less|fewer|lower|smaller|worse|kom|কম'
const MORE = word(`more|ahead|higher|bigger|better|besh?i|বেশি|${LESS_WORDS}`)
const LESS = word(LESS_WORDS)
const DIFFERENCE = word(
  'difference|by how much|how much (?:more|less)|tofat|parthokk?o|তফাত|পার্থক্য|ডিফারেন্স',
  // "koto beshi kaj koreche?" may be about one of them
  '(?:koto|কত) ?(?:ta|taka|টা|টাকা)? ?(?:besh?i|kom|বেশি|কম)(?=[^\\p{L}\\p{M}]*$)',
)
/** "How much VAT in December?", "and November?", "is that more?" */
const IS_IT_MORE = writtenSo(
  `^(?:(?:and|so) )?(?:is|was) (?:it|that|this) (?:more|higher|bigger|better|${LESS_WORDS})(?: or (?:more|less))?[^\\p{L}]*$`,
  '|^(?:eta|ota|এটা|ওটা) (?:ki |কি )?(?:besh?i|kom|বেশি|কম)(?: (?:ki|naki|na|কি|নাকি|না).*)?[^\\p{L}\\p{M}]*$',
)
const HOW_MUCH_MORE = word('how (?:much|many) (?:more|less|fewer)', '(?:koto|কত) (?:besh?i|kom|বেশি|কম)')
const THAN = word('than|(?:er )?ch[ea]y?e|চেয়ে')
/** "Fahim beshi bikri korse na tasnim?", but not “beshi na kom?” */
const OR_OTHER = writtenSo(
  `(?<=\\S) (?:or|na|naki|না|নাকি) (?!(?:${LESS_WORDS}|more|besh?i|বেশি|not|ki|কি)(?![\\p{L}\\p{M}]))[\\p{L}\\p{M}'’]+(?: [\\p{L}\\p{M}]+)?[^\\p{L}\\p{M}]*$`,
)
const THAN_THEN = word('than|(?:er )?ch[ea]y?e|চেয়ে|theke|থেকে|tulonay|তুলনায়')
/** "Who sold the most?", "who was late more than twice?", "why the difference?" */
const OF_OTHERS = word(
  'most|least|than|why|\\d+|[০-৯]+|sh?obch[ea]y?e|(?:er )?ch[ea]y?e|theke|keno|সবচেয়ে|সবচাইতে|চেয়ে|থেকে|কেন',
)
