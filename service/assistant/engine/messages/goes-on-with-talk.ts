import type { ReadCall } from '../../../kernel/call'
import { TIME_OF_DAY } from '../../../kernel/time-of-day'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { isName } from '../names/said-re'
import { comparable, saysMuch, wordsOf } from '../reading/read-words'
import { CODE } from '../reading/record-codes'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { isOfAnyWork } from './of-what-unsaid'

/**
 * "What is left for Nordhem?", "tell Tanvir we need four more operators": right after an answer, what tells of no thing by itself goes on
 * with what that was about. Whoever sends it sees a name too many on the card, but only its reader would miss one.
 */
export function goesOnWithTalk(call: ReadCall, what: string) {
  const said = comparable(what.replace(/^A reminder: /, '')).trim()
  if (said.length > LONGEST || NAMED_FIRST.test(said)) return false
  if (OF_THEMSELVES.test(said) || TELLS_OF_THING.test(said) || TELLS_IN_BANGLA.test(said)) return false
  const text = said.replace(TIME_OF_DAY, ' ')
  const days = daysIn(text, clockOf(call))
  const own = wordsOf(text).filter(
    word => saysMuch(word) && !isOfAnyWork(word) && !isAmong(days, word) && !isName(call, word.typed),
  )
  return / \p{L}/u.test(said) && own.length <= MOST_OWN
}

/** "The interview on Sat 6 Feb: be there", "MER-5 is too much for me", "finish “Needle safety”" */
const NAMED_FIRST = new RegExp(`^.{3,80}?: \\S|[“"]|(?<!\\p{L})${CODE}`, 'iu')

/** What says more has a matter of its own. */
const LONGEST = 150
const MOST_OWN = 3

/** "Call me", "well done", "amar deri hobe", "ami kal asbo na", "lunch is at 1": between the two of them, and of no work */
export const OF_THEMSELVES = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:call|phone|ring|meet|see|join|visit|help) (?:me|us)|needs? (?:her|him|you|them)|com(?:es?|ing)|away|absent|late|sick|ill|unwell|fever|headache|hospital|be in(?=[^\\p{L}]*$| (?:today|tomorrow|on)(?!\\p{L}))|leave|holiday|home|lunch|tea|meeting|office|bring|thanks?|sorry|congrat\\S*|happy|welcome|well done|(?:good|great|nice|excellent|amazing) (?:job|work|morning|luck)',
  '|(?:phone|call) (?:di|kor)\\S*|dekha|ash\\S*|as(?:bo?|ben?|te)|jor|[bv]yatha|betha|hospital|kaj korbo? na|jabo?|jete par(?:bo?|chh?i|tes?i)|deri|osh?ush?th?o|chh?uti|basha\\S*|dhonn?obad|meeting\\S*',
  '|(?:ফোন|কল) (?:দি|কর)\\S*|দেখা|আস\\S*|জ্বর|ব্যথা|ব্যাথা|হাসপাতাল\\S*|কাজ করবো? না|যাবো?|যেতে পার(?:বো?|ছি)|দেরি|অসুস্থ|ছুটি\\S*|বাসা\\S*|ধন্যবাদ|মিটিং\\S*|লাঞ্চ\\S*)(?![\\p{L}\\p{M}])',
)

/** "The courier comes at 2", "if the machine is ready", "bulk fabric is in house", but not "the last one is late" or "we are short" */
const TELLS_OF_THING = writtenSo(
  '^(?:(?:that|if|whether|when|why|where) )?(?!(?:i|we|you|s?he|they|it|this|that|these|those|there|what|which|who|how|can|could|may|should|both|all|some|none)(?!\\p{L}))',
  '(?:(?:the|our|my|your|an?|no) )?(?!(?:first|second|third|last|next|other|rest|only)(?!\\p{L}))(?:[\\p{L}\\p{N}-]+ ){1,4}?',
  "(?:is|are|was|were|has|have|had|will|can|must|should|needs?|comes?|came|goes|went|leaves?|left|starts?|ends?|arrives?|broke|stopped|closes?|opens?|\\p{L}+n[’']t)(?!\\p{L})",
)
/** "Suta shesh hoye gese", "amar machine er sui bhenge gese": some thing, and what became of it */
const TELLS_IN_BANGLA = writtenSo(
  // "line 3 er jonno 4 jon lagbe"
  ' (?:jonn?[oe]|জন্যে?) .+ (?:lagbe|dorkar|লাগবে|দরকার)[^\\p{L}\\p{M}]*$|',
  // "bonus kobe"
  '^(?!(?:eta|ota|apni|ami|এটা|ওটা|আপনি|আমি) )[\\p{L}\\p{M}]+(?: ?(?:er|r|ের|র) [\\p{L}\\p{M}]+)? (?:kobe|kothay|koto|কবে|কোথায়|কত)(?: [\\p{L}\\p{M}]+)?[^\\p{L}\\p{M}]*$|',
  '^(?!(?:koto|koy|কত|কয়)|(?:ami|amra|apni|uni|o|she|tara|eta|ota|kal|aj|ajke|আমি|আমরা|আপনি|উনি|ও|সে|তারা|এটা|ওটা|কাল|আজ|আজকে) )(?:[\\p{L}\\p{M}\\p{N}]+ ){1,6}?',
  '(?:ge(?:ch?h?|s)e|ho(?:ye|i)?(?:ch?h?|s)e|ho(?:ye|i)(?:ch?h?|s)ilo|nosh?to|sh?esh?|ach?h?e|ase|nai|lagche|ash?(?:ch?h?)e|esheche|গেছে|হয়েছে|হইছে|হয়েছিল|হয়ে যাচ্ছে|নষ্ট|শেষ|আছে|নাই|নেই|আসছে|এসেছে)[^\\p{L}\\p{M}\\p{N}]*$',
)
