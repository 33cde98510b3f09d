import type { ReadCall } from '../../../kernel/call'
import { TIME_OF_DAY } from '../../../kernel/time-of-day'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { asks, comparable, denies, meansOther, saysLittle, wordsOf } from '../reading/read-words'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'

/** "Only one day is ok", "onno din nite", "why so early", "before Wednesday": no word of it says what that is about. */
export function isOfWhatUnsaid(call: ReadCall, what: string) {
  const [first = ''] = comparable(what.replace(/^A reminder: /, '')).split(/[,;] /)
  if (SAYS_ALL.test(first)) return false
  if (ONLY_ANSWERS.test(first) || ONLY_IF_POSSIBLE.test(first)) return true
  if (ONLY_BY_WHEN.test(first) && !wordsBeside(call, first).some(word => !isEmpty(word))) return true
  const words = wordsBeside(call, first.replace(WHAT_FOR, ' '))
  const lacks = OF_WRITER_OR_READER.test(first) ? [TAKES] : [TAKES, JUDGES]
  return (
    words.every(isEmpty) &&
    words.some(
      ({ typed }) => lacks.some(one => one.test(typed)) && !(words.length === 1 && /^ok/.test(typed)),
    )
  )
}

/** "If my leave is ok", "if he needs more (people)", "for an update on the order" are still asked so. */
export function aboutThing(what: string, thing: string) {
  const said = what.replace(/[\s.?!]+$/, '')
  if (IF_IT_IS.test(said)) return said.replace(IF_IT_IS, (_, asks) => `${asks} ${thing} is`)
  if (/^(?:if|whether|(?:when|where|why) the) /i.test(said)) return `${said} (${thing})`
  return /^for an? update$/i.test(said) ? `${said} on ${thing}` : `${thing}: ${what}`
}
const IF_IT_IS = /^(if|whether) it(?:['’]s| is)(?!\p{L})/iu

function wordsBeside(call: ReadCall, said: string) {
  const text = said.replace(TIME_OF_DAY, ' ')
  const days = daysIn(text, clockOf(call))
  return wordsOf(text).filter(word => !isAmong(days, word))
}

const isEmpty = (word: Parameters<typeof saysLittle>[0]) =>
  [saysLittle, denies, asks, meansOther].some(is => is(word)) ||
  [TAKES, JUDGES, WHEN].some(one => one.test(word.typed))

const TAKES = writtenSo(
  '^(?:needs?|needed|takes?|took|days?|one|two|three|four|five|another|others?|only|few|half|extra|call|phone|ring',
  '|n(?:i|e)(?:te|be|ben|bo|n)|pa(?:be|ben|bo|ben)|rakh(?:te|ben|be)|lagbe|par(?:bo|ben|be|te)|ho(?:be|y|ise)|(?:ek|dui|tin)?din|ekjon|onno(?:din)?',
  '|ন(?:ি|ে)(?:তে|বেন?|বো?|ন)|পা(?:বেন?|বো?)|রাখ(?:তে|বেন?)|লাগবে|পার(?:বো?|বেন?|তে)|হবে|হয়|(?:এক|দুই|তিন)?দিন|একজন|অন্য(?:দিন)?)$',
)
const JUDGES = writtenSo(
  '^(?:ok(?:ay)?|fine|urgent|important|possible|impossible|enough|early|more|less|fewer|much|many|high(?:er)?|low(?:er)?|better|worse|wrong|true',
  '|joruri|taratari|joldi|kom(?:lo|se|ch?h?e)?|besh?i|deri|bhul',
  '|জরুরি|তাড়াতাড়ি|জলদি|কম(?:ল|লো|ছে|েছে)?|বেশি|দেরি|ভুল)$',
)
const WHEN = writtenSo(
  '^(?:before|after|by|until|till|within|from|since|soon|later|next|agey?|por[ae]?|moddh?e|theke|er|আগে|পরে?|মধ্যে|থেকে)$',
)
/** "Bank er jonno", "ঈদের আগে": what for, or before what, isn't what it is about. */
const WHAT_FOR = writtenSo(
  '(?<![\\p{L}\\p{M}])[\\p{L}\\p{M}]+ ?(?:e?r|ের|র) (?:jonn?o|agey?|por[ae]?|জন্য|আগে|পরে?)(?![\\p{L}\\p{M}])',
)
/** "Say yes", "the same for January": to what, or as what? */
const ONLY_ANSWERS =
  /^(?:(?:to|please) )*(?:(?:say|answer|reply) (?:yes|no|ok(?:ay)?)|the same(?: (?:for|to|with) .+)?)[^\p{L}\p{N}]*$/iu
/** "Dewa jabe kina" */
const ONLY_IF_POSSIBLE = writtenSo(
  '^(?:de?[oy]?[wy]?a|ne?[oy]?[wy]?a|kora|দেওয়া|দেয়া|নেওয়া|নেয়া|করা) (?:jabe|যাবে)(?: (?:ki ?na|ki|কি ?না|কি))?[^\\p{L}\\p{M}\\p{N}]*$',
)
const ONLY_BY_WHEN = writtenSo(
  "^(?:(?:before|by|until|till|within|it(?: will|[’']ll) be) .+|.+ ?(?:er|ের|র) (?:moddh?e|agey?|মধ্যে|আগে)(?:i|ই)?)[^\\p{L}\\p{M}\\p{N}]*$",
)
/** "I'm fine", "amar deri hobe", "you are early" */
const OF_WRITER_OR_READER = writtenSo(
  '^(?:i|we|you|ami|amar|amra|amader|apni|apnar|আমি|আমার|আমরা|আমাদের|আপনি|আপনার)(?![\\p{L}\\p{M}])',
)
/** "Call me", "deri na korte", "amar deri hobe" */
const SAYS_ALL = writtenSo(
  '^(?:am(?:i|ar|ra|ader)|আম(?:ি|ার|রা|াদের)) (?:[\\p{L}\\p{M}]+ )?(?:deri|দেরি)(?![\\p{L}\\p{M}])|(?<![\\p{L}\\p{M}])(?:me|us|amake|amaderke|আমাকে|আমাদেরকে|(?:deri|দেরি) (?:(?:na|না) )?(?:kor|কর)[\\p{L}\\p{M}]*)(?![\\p{L}\\p{M}])',
)
