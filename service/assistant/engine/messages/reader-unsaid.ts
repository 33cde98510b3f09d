import { answerBefore } from '../after-answer/just-told'
import type { Turn } from '../engine'
import { asks, comparable, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/**
 * "Nusrat ki aj asche?", "take 5 tay ashte bolo", "তাকে কাল আসতে বলো": in the order that the rest reads, with the words for them behind the verb.
 */
export function withToldFirst(turn: Turn): Turn {
  const said = turn.messages.at(-1)
  const { whom, what, tells } = (said?.who === 'person' && TOLD_LAST.exec(said.text.trim())?.groups) || {}
  if (!said || !what) return turn
  return { ...turn, messages: [...turn.messages.slice(0, -1), { ...said, text: `${whom} ${tells} ${what}` }] }
}
const TOLD_LAST = writtenSo(
  '^(?<whom>take|oke|unake|onake|তাকে|ওকে|উনাকে|ওনাকে) (?:ektu |একটু )?(?<what>[^,;:?]{3,120}?(?:te|তে)) (?<tells>bol(?:o|en)|বল(?:ো|েন|ুন))[\\s.!।]*$',
)

/** "Nusrat er machine bosanor kaj kotodur?", "bolo shonibarer moddhe shesh korte": whoever was just spoken of is told. */
export function withReaderUnsaid(typed: Turn): Turn {
  const turn = withLeaveApproved(typed)
  const said = turn.messages.at(-1)
  const { first = '', what = '' } =
    (said?.who === 'person' && TELLS_NOBODY.exec(said.text.trim())?.groups) || {}
  if (!said || !what || wordsOf(comparable(what)).some(asks) || !answerBefore(turn)) return turn
  const text = /[\u0980-\u09ff]/.test(what) ? `${first}ওকে বলো ${what}` : `${first}oke bolo ${what}`
  return { ...turn, messages: [...turn.messages.slice(0, -1), { ...said, text }] }
}

/** "Priya 15 tarikh chuti chaise keno?", "diye dao, bolo kagoj ta pore dite": two orders, of which the first is about that leave */
function withLeaveApproved(turn: Turn): Turn {
  const said = turn.messages.at(-1)
  const { rest } = (said?.who === 'person' && APPROVES_FIRST.exec(said.text.trim())?.groups) || {}
  if (!said || !rest || !/ leave[^\n]* waits for an answer/.test(answerBefore(turn) ?? '')) return turn
  const text = `${/[\u0980-\u09ff]/.test(rest) ? 'অনুমোদন করো আর' : 'approve koro ar'} ${rest}`
  return { ...turn, messages: [...turn.messages.slice(0, -1), { ...said, text }] }
}
const APPROVES_FIRST = writtenSo(
  '^(?:(?:ok|accha|thik ache|eta|ota|chh?uti ta|আচ্ছা|ঠিক আছে|এটা|ওটা|ছুটিটা)[\\s,]+)*(?:(?:approve|onumodon|monjur|অ্যাপ্রুভ|অনুমোদন|মঞ্জুর) (?:kor|কর)[\\p{L}\\p{M}]+(?: (?:d|দ)[\\p{L}\\p{M}]+)?|di(?:ye|ya) d(?:ao|en|in)|দিয়ে দ(?:াও|েন|িন))',
  '\\s*[,;.।]\\s*(?:(?:ar|আর) )?(?<rest>(?:[^,;]{2,40}(?:ke|কে) )?(?:bol(?:o|en|e d)|jana|বল(?:ো|েন|ে দ)|জানা)[\\p{L}\\p{M}]*.*)$',
)

const TELLS_NOBODY = writtenSo(
  // "approve kore dao, bolo kagoj ta pore dite"
  '^(?<first>(?!.*(?:ke|কে) )[^,;।?]{3,60}(?:[,;।]| ar| আর) )?(?:(?:ar|tahole|ekhon|ektu|আর|তাহলে|এখন|একটু) )*(?:bolo|bolen|bole d(?:ao|en)|বলো|বলেন|বলে দ(?:াও|েন)) (?!(?:amake|amare|আমাকে) |.*(?:ke|কে) )(?<what>[^?]{3,200}(?:te|তে))[\\s.!।]*$',
)
