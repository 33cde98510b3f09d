import { onlyTopic } from '../../../../model/chat/only-topic'
import { asOneOfThem, LISTS } from '../../../../model/chat/to-them'
import { upperFirst } from '../../../../model/words'
import type { Use } from '../engine'
import { asks, comparable, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/** "Msg Rubel: lot 12 ok to cut?" asks him, and without its sign would tell him to. */
export function withQuestionMark(use: Use, typed: string): Use {
  const text = comparable(typed).trim()
  const [, said = ''] = /(?::|\s[–-])\s+(.+)\?$/su.exec(text) ?? []
  const { what } = use.values
  // "ask Sumi to do the count today, the buyer waits"
  const isAsked =
    (ASKS.test(text) && !text.includes(` to ${String(what).replace(/^[^:]+: /, '')}`)) ||
    (typeof what === 'string' && isAskedIn(text, what))
  const [, asked = what] = (typeof what === 'string' && /^[^;।.?]*, ([^,;।.?]+)$/u.exec(what)) || []
  // "buyer er mail chai, imran bhai ke jiggesh koro"
  const hasQuestion = wordsOf(comparable(String(asked))).some(asks)
  const isWhole = hasQuestion || (asked === what && !WANTS.test(String(what)))
  // "shirin ke jiggesh koro koto holo, ar rubel ke bolo kapor dite": he isn't asked
  const order = typeof what === 'string' ? text.slice(0, Math.max(0, text.indexOf(what))) : ''
  const isAskedInBangla =
    (ASKS_IN_BANGLA.test(text) && !TOLD_LAST.test(order)) || IF_IN_BANGLA.test(String(what))
  if (typeof what === 'string' && isAskedInBangla && isWhole && !/[,;।.?]/.test(String(asked)))
    return { ...use, values: { ...use.values, what: `${what}?` } }
  if (!said && !isAsked) return use
  const ask = use.values.among || use.values.others ? asQuestionToEach : asQuestion
  const values = Object.entries(use.values).map(([name, value]) => [
    name,
    value === said ? `${value}?` : isAsked && name === 'what' ? ask(String(value)) : value,
  ])
  return { ...use, values: Object.fromEntries(values) }
}

/** "Tell Rubel to wait and ask Tanvir when the new belt comes": just that is asked. */
export const isAskedIn = (typed: string, value: string) =>
  /(?<!\p{L})ask \p{L}+(?: (?!to )\p{L}+)? $/iu.test(
    typed.slice(0, Math.max(0, typed.toLowerCase().indexOf(value.toLowerCase()))),
  )

/** "Ask Nusrat why line 3 stopped": in the order of a statement nobody could read it alone. */
function asQuestion(what: string): string {
  // "Ask Rafiqul about the statement"
  const topic = onlyTopic(what)
  if (topic) return `can you tell me about ${topic}?`
  const { question = '', more } = SAYS_MORE.exec(what)?.groups ?? {}
  if (more) return `${asQuestion(question).replace(/[^?]$/, '$&.')} ${upperFirst(more)}`
  if (ASKS_BOTH.test(what) && !OF_THEM.test(what)) return `can you tell me ${what.replace(/[.!\s]+$/, '')}?`
  const { asked = '', reason } = WITH_REASON.exec(what)?.groups ?? {}
  if (reason)
    return `${asQuestion(asked).replace(/[^?]$/, IS_QUESTION.test(asked) ? '$&?' : '$&.')} ${upperFirst(reason.replace(/^(?=need )/i, 'I '))}`
  if (WONDERS_IF.test(what) && !OF_SOMEBODY.test(what))
    return `can you tell me ${what.replace(/[.!\s]+$/, '')}?`
  return OF_SOMEBODY.test(what) || !WONDERS.test(what)
    ? what
    : `${AS_STATED.test(what) ? 'can you tell me ' : ''}${what.replace(/[.!\s]+$/, '')}?`
}
/** "When she will do her course. She has time tomorrow" */
const SAYS_MORE = /^(?<question>[^.?!]+ (?!Mst\.)\p{L}{3,})[.?!]\s+(?<more>\p{L}\S* \S.*)$/su

/** "How much is in the bank, and if the rent was paid", "if the samples are ready and when I can pick them up" */
const ASKS_BOTH =
  /^(?:if|whether|why|where|when|how|what|which|who) [^,.?]+?,? (?:and|or) (?:if(?! (?:not|so|yes|no)(?!\p{L}))|whether|why|where|when|how|what|which|who|about) \S+ [^,.?]+[.!\s]*$/iu

/** "If Delwar is reliable, he wants a loan": what somebody has to do then is no reason. */
const IS_SO_OF_THEM = String.raw`(?:s?he|they)(?:['’](?:s|re)| (?:is|are|was|were|has|have|had|wants?|needs?|says?|said|asks?|asked|left|came|looks?|seems?))(?! to\b)(?!\p{L}).*`
/** "Can I come at 9": asked in those words already */
const QUESTION =
  '(?:can|could|may|should|shall|is|are|was|were|do|does|did|has|have) (?:i|we|the|my|our|it|there)'
const IS_QUESTION = new RegExp(`^${QUESTION} `, 'i')
/** "When the thread comes, we have only 2 days left", but not "if the buyer comes, he must call" */
const WITH_REASON = new RegExp(
  `^(?<asked>(?:if|whether|why|where|when|how|what|which|who|${QUESTION})\\s(?:[^,?]|${LISTS})+), (?:(?:because|as|since|cause|cos) )?` +
    String.raw`(?<reason>need (?:to know|it|this|an? answer)(?!\p{L}).*|(?:(?:or )?else|otherwise|i|we|people|(?:every|no|some)(?:one|body)) (?!and\b|or\b)\p{L}.*|(?!(?:s?he|they|you|and|or|then)\b)(?:(?:the|our|my|this) )?[\p{L}\p{N}]+(?:['’]s [\p{L}\p{N}]+| (?!and\b|or\b)[\p{L}\p{N}]+)?` +
    String.raw`(?:['’](?:m|re|ve)| (?:is|are|am|was|were|has|have|had|needs?|wants?|must|can|can['’]?t|cannot|will|don['’]?t|came|went|left|said|got|\p{L}{2,}ed|(?:clos|com|go|leav|start|wait|ask|keep|call|tell|complain|struggl|get|giv|want|promis|say|think|know|end|los|tak|mak|work|liv|look|seem|pay|cost|sit|stand)e?s))(?!\p{L}).*|${IS_SO_OF_THEM})$`,
  'isu',
)

/** "Ask Imran and Nadia whether they got the letter" is about the two of them. */
function asQuestionToEach(what: string) {
  const read = asOneOfThem(what)
  const { short, are = short, rest = '' } = IF_YOU.exec(read)?.groups ?? {}
  // "If they're coming and if they bring their families"
  const [first = '', second] = rest.split(/,? and (?=(?:if|whether) your? )/i)
  if (are)
    return `${are.replace(/^['’]re$/i, 'are')} you${first}?${second ? ` Can you tell me ${second}?` : ''}`
  return ASKS_IF.test(read) ? `can you tell me ${read.replace(/[.?!\s]+$/, '')}?` : asQuestion(what)
}
const IF_YOU =
  /^(?:if|whether) you(?:(?<short>['’]re)| (?<are>can|could|will|would|may|should|are|were))(?![\p{L}'’])(?<rest>[^,]*?)[.?!\s]*$/iu
/** "If your machine works", "whether Tanvir was here"; “if she finished” is still to be said to her */
const ASKS_IF = /^(?:if|whether) (?![^,]*\b(?:s?he|him|his|hers?)\b)[^,]+$/i

/** "Nusrat ke jigges koro line 3 keno bondho" */
const ASKS_IN_BANGLA = writtenSo(
  '(?:^|[,.;!।] )[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+){0,4}? ?(?:ke|re|কে|রে) (?:ektu |একটু )?(?:(?:jig+[ea]sh?a?|জিজ্ঞ(?:েস|াসা)) (?:kor|কর)(?:o|en|un|ো|েন|ুন)|jig+a(?:o|n|io|iyen)|জিগা(?:ও|ন|ইও|ইয়েন))(?![\\p{L}\\p{M}])',
)
const WANTS = writtenSo(' (?:chai|lagbe|dorkar|চাই|লাগবে|দরকার)[\\s.!।]*$')
const TOLD_LAST = writtenSo(' ?(?:ke|re|কে|রে) (?:bol|বল)[\\p{L}\\p{M}]+ (?:(?:je|যে) )?$')
/** "Jahanara ke message dao ajke ashbe kina" */
const IF_IN_BANGLA = writtenSo(' (?:ki ?na|কি ?না)$')
const ASKS = /^(?:(?:please|pls|can you|could you) )*ask\s/i
const WONDERS = new RegExp(`^(?:why|where|when|how|what|which|who)\\s(?:[^,?]|${LISTS})+$`, 'i')
/** "If they still buy from us, and if not why": “us” may as well tell what then happens, so nobody else reads it as asked */
const WONDERS_IF =
  /^(?:if|whether) (?=[^,]*\bus\b|[^,]*,)[^,?]+(?:, (?:and|or|but) (?:if (?:not|so) )?(?:by )?(?:why|when|how|what|who)\b[^,?]*)?$/i
/** Whoever reads it is put in for these later. */
const OF_THEM = /\b(?:s?he|they|you|her|his|him|their)\b/i
/** Those are read as the one who is asked, or who asks. */
const OF_SOMEBODY =
  /\b(?:s?he|they|you|her|his|him|them|their|(?:i|we) (?:can|could|may|might|should|shall|must|will|would|am|are))\b/i
const AS_STATED =
  /^(?:(?:why|where|when|how)(?! (?:is|are|was|were|am|do|does|did|has|have|had|can|could|will|would|shall|should|may|might|must|to|many|much|long|far|often|old|soon|come)(?:n['’]?t)?\b)|what(?= (?:time (?!(?:is|was|are|were|do|does|did|can|could|will|would|should|must)\b)|(?:the|our|my|your|this|that|these|those|i|we)\b|(?:(?!(?:is|are|was|were|do|does|did|has|have|had|can|could|will|would|should|must|about)\b)[a-z]+ ){1,4}(?:says?|said|told|thinks?|thought|wants?|needs?|paid|bought|sent|meant|[a-z]{2,}ed)\b))|how (?:many|much)(?:(?= (?:(?!(?:do|does|did|have|has|had|can|could|will|should|must)\b)[\w,]+ ){2,8}(?:did|made|had|has)(?: (?:to?day|yesterday|so far|already|(?:on|in|this|last) .*))?$)|(?= (?:(?!(?:do|did|have|had|can|should|must|will)\b)[\w,]+ ){0,5}(?:i|we)\b)|(?!.* (?:is|are|was|were|do|does|did|has|have|had|can|could|will|would|should|must)\b))) /i
