import { isAboutMe } from '../names/whose'
import type { Request } from '../reading/read-request'
import { counts, meansOther, saysMuch } from '../reading/read-words'
import { inSpan } from '../reading/spans'
import { writtenSo } from '../reading/written-so'

/**
 * "Koto minute?", "when does it end?", "ke age?", "who passed?": a detail that many things have. Of which thing, only the talk tells,
 * though the words may be known from one part of the product alone.
 */
export function namesNoThing(request: Request) {
  const { words, people, groups, things, record } = request
  if (people.length || groups.length || things.length || record) return false
  // "when do I start?", "kalke koto ghonta korsi", "when do we finish today?"; who took most speaks of leave, and “why more?” wants a reason
  if (isAboutMe(request) || words.some(({ typed }) => [OURS, WHY].some(form => form.test(typed))))
    return false
  if (words.some(({ typed }) => TAKES.test(typed)) && !HOW_LONG.test(request.text)) return false
  if (WHO_DID_IT.test(request.text)) return true
  const { isDetail, isEmpty } = detailsIn(request)
  return isDetail && (!isEmpty || words.some(({ typed }) => MOST.test(typed)))
}

/** Whether all that it says are such details, beside whom or what it names: "when does Anika's end?" */
export const asksDetail = (request: Request) => detailsIn(request).isDetail

function detailsIn(request: Request) {
  const telling = request.words.filter(
    word => saysMuch(word) && !meansOther(word) && !counts(word) && !inSpan(request, word),
  )
  const isShort = request.words.length <= MOST_WORDS
  return { isDetail: isShort && telling.every(({ typed }) => DETAIL.test(typed)), isEmpty: !telling.length }
}

const MOST_WORDS = 7
const OURS = writtenSo('^(?:i|me|we|our|us|amra|amader|আমরা|আমাদের)$')
const TAKES = writtenSo('^(?:takes?|took|taken|n(?:ise|iyech?h?e|eyechh?e)|নি(?:য়ে)?ছে)$')
/** "How long does it take?" */
const HOW_LONG = writtenSo('^(?:(?:and|so) )?how long (?:does|did|will|would) (?:it|that|this) take')
const WHY = writtenSo('^(?:why|keno|কেন)$')
/** "Ke korse?", "কে দিয়েছে?" */
const WHO_DID_IT = writtenSo(
  '^(?:(?:and|ar|আর) )?(?:who (?:did|made|gave)(?: (?:it|that|this))?|(?:ke|কে) (?:kor(?:s|chh?|echh?)e|d(?:is|ichh?|iyechh?)e|কর(?:ে?ছ)ে|দি(?:য়ে)?ছে)n?)[^\\p{L}\\p{M}]*$',
)
const MOST = writtenSo('^(?:most|least|besh?i|kom|বেশি|কম)$')
const DETAIL = writtenSo(
  '^(?:minutes?|mins?|hours?|hrs?|days?|long|time|first|last|start(?:s|ed)?|begins?|began|ends?|ended|finish(?:es|ed)?|over|back|pass(?:es|ed)?|fail(?:s|ed)?|tests?|marks?|reasons?|decides?|decided',
  '|minit|ghonta|prothom|sh?uru|sh?esh|ag(?:e|ey)|por(?:e|ey)|fe?rot|fir(?:be|ben)|pa(?:s|sh)|karon',
  '|মিনিট|ঘণ্টা|ঘন্টা|প্রথম|শুরু|শেষ|আগে|পরে|ফেরত|ফিরবেন?|পাশ|পাস|ফেল|কারণ)$',
)
