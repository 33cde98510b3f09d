import { asOneOfThem } from '../../../../model/chat/to-them'
import type { Use } from '../engine'
import { comparable } from '../reading/read-words'

/** "Msg Rubel: lot 12 ok to cut?" asks him, and without its sign would tell him to. */
export function withQuestionMark(use: Use, typed: string): Use {
  const text = comparable(typed).trim()
  const [, said = ''] = /(?::|\s[–-])\s+(.+)\?$/su.exec(text) ?? []
  const isAsked = ASKS.test(text)
  if (!said && !isAsked) return use
  const ask = use.values.among || use.values.others ? asQuestionToEach : asQuestion
  const values = Object.entries(use.values).map(([name, value]) => [
    name,
    value === said ? `${value}?` : isAsked && name === 'what' ? ask(String(value)) : value,
  ])
  return { ...use, values: Object.fromEntries(values) }
}

/** "Ask Nusrat why line 3 stopped": in the order of a statement nobody could read it alone. */
const asQuestion = (what: string) =>
  OF_SOMEBODY.test(what) || !WONDERS.test(what)
    ? what
    : `${AS_STATED.test(what) ? 'can you tell me ' : ''}${what.replace(/[.!\s]+$/, '')}?`

/** "Ask Imran and Nadia whether they got the letter" is about the two of them. */
function asQuestionToEach(what: string) {
  const read = asOneOfThem(what)
  const { short, are = short, rest = '' } = IF_YOU.exec(read)?.groups ?? {}
  if (are) return `${are.replace(/^['’]re$/i, 'are')} you${rest}?`
  return IF_YOURS.test(read) ? `can you tell me ${read.replace(/[.?!\s]+$/, '')}?` : asQuestion(what)
}
const IF_YOU =
  /^(?:if|whether) you(?:(?<short>['’]re)| (?<are>can|could|will|would|may|should|are|were))(?![\p{L}'’])(?<rest>[^,]*?)[.?!\s]*$/iu
const IF_YOURS = /^(?:if|whether) your? [^,]+$/i

const ASKS = /^(?:(?:please|pls|can you|could you) )*ask\s/i
const WONDERS = /^(?:why|where|when|how|what|which|who)\s[^,?]+$/i
/** Those are read as the one who is asked, or who asks. */
const OF_SOMEBODY = /\b(?:s?he|they|you|i|we|her|his|him|them|their)\b/i
const AS_STATED =
  /^(?:(?:why|where|when|how)(?! (?:is|are|was|were|am|do|does|did|has|have|had|can|could|will|would|shall|should|may|might|must|to|many|much|long|far|often|old|soon|come)(?:n['’]?t)?\b)|what(?= (?:the|our|my|your|this|that|these|those)\b)) /i
