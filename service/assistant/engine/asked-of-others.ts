import type { Use } from './engine'
import { comparable } from './read-words'

/** "Msg Rubel: lot 12 ok to cut?" asks him, and without its sign would tell him to. */
export function withQuestionMark(use: Use, typed: string): Use {
  const text = comparable(typed).trim()
  const [, said = ''] = /(?::|\s[–-])\s+(.+)\?$/su.exec(text) ?? []
  const isAsked = ASKS.test(text)
  if (!said && !isAsked) return use
  const values = Object.entries(use.values).map(([name, value]) => [
    name,
    value === said ? `${value}?` : isAsked && name === 'what' ? asQuestion(String(value)) : value,
  ])
  return { ...use, values: Object.fromEntries(values) }
}

/** "Ask Nusrat why line 3 stopped": in the order of a statement nobody could read it alone. */
const asQuestion = (what: string) =>
  OF_SOMEBODY.test(what) || !WONDERS.test(what)
    ? what
    : `${AS_STATED.test(what) ? 'can you tell me ' : ''}${what.replace(/[.!\s]+$/, '')}?`

const ASKS = /^(?:(?:please|pls|can you|could you) )*ask\s/i
const WONDERS = /^(?:why|where|when|how|what|which|who)\s[^,?]+$/i
/** Those are read as the one who is asked, or who asks. */
const OF_SOMEBODY = /\b(?:s?he|they|you|i|we|her|his|him|them|their)\b/i
const AS_STATED =
  /^(?:(?:why|where|when|how)(?! (?:is|are|was|were|am|do|does|did|has|have|had|can|could|will|would|shall|should|may|might|must|to|many|much|long|far|often|old|soon|come)(?:n['’]?t)?\b)|what(?= (?:the|our|my|your|this|that|these|those)\b)) /i
