import { upperFirst } from '../../../../model/words'
import type { ReadCall } from '../../../kernel/call'
import { peopleNamed } from '../names/people-named'
import { POLITE } from '../reading/ke-bolo'
import { writtenSo } from '../reading/written-so'
import { asksInBangla, beginsWithOrder, ORDERS_IN_BANGLA, SAYS_SOMETHING } from './message-first'
import { ORDERS } from './orders-for-assistant'
import { toldOfOwnThing } from './own-thing'
import { toldInBangla } from './told-in-bangla'
import { withDoerNamed } from './whoever-does'

/**
 * "Nobody has called Anando Kids yet, tell Fahim to call today", "… fahim re bolo aj e call dite": he can only know whom to call from
 * what stands before it, so he reads that as well. What names something itself is enough.
 */
export function withWhatFor(call: ReadCall, text: string) {
  const { state = '', telling = '' } = (text.length < LONGEST && STATE_FIRST.exec(text)?.groups) || {}
  if (!telling || beginsWithOrder(state) || ASKS_OR_LEADS.test(state)) return text
  const ofThem = toldOfThemselves(call, state, telling)
  if (ofThem) return ofThem
  // "Lipi na, Nila ke bolo …" puts right who is to read it
  const [, ruledOut = ''] = RULED_OUT.exec(state) ?? []
  if (ruledOut && peopleNamed(call, ruledOut).people.length) return text
  const inBangla = withDoerNamed(call, toldInBangla(telling))
  const isStated = !ORDERS_IN_BANGLA.test(state) && !asksInBangla(state)
  const ofOwn = isStated && toldOfOwnThing(call, { state, telling: inBangla })
  if (ofOwn) return ofOwn
  const english = TO_DO.exec(telling)?.groups
  if (!english) return toldOnInBangla(call, { text, state, telling: inBangla })
  const { reader = '', toDo = '' } = english
  const { people } = peopleNamed(call, reader)
  if (!people.length || isNamedIn(call, state, people)) return text
  return `message ${reader}: ${state}. ${upperFirst(toDo)}`
}

/** "Fahim ke niye jabo, oke bolo": he reads “apnake niye jabo” */
function toldOfThemselves(call: ReadCall, state: string, telling: string) {
  const { reader = '', whose, rest } = (TELLS_THEM.test(telling) && BEGINS_WITH_ONE.exec(state)?.groups) || {}
  const { people, isSure } = rest ? peopleNamed(call, reader) : { people: [], isSure: false }
  if (!isSure || people.length !== 1) return undefined
  const isLatin = /[a-z]/i.test(reader)
  const you = isLatin ? (whose ? 'apnar' : 'apnake') : whose ? 'আপনার' : 'আপনাকে'
  return `${reader}${isLatin ? ' ke bolo' : 'কে বলো'} ${you} ${rest}`
}
const TELLS_THEM = writtenSo(
  '^(?:oke|take|[ou]nake|ওকে|তাকে|[ওউ]নাকে) (?:(?:ektu|একটু) )?(?:bol(?:o|en|un|e d[a-z]+)|jana(?:o|n)|jan[ia]y?[iy]?e d[a-z]+|বল(?:ো|েন|ুন|ে দ[\\p{L}\\p{M}]+)|জানা(?:ও|ন)|জানিয়ে দ[\\p{L}\\p{M}]+)$',
)
const BEGINS_WITH_ONE = writtenSo(
  `^(?<reader>[\\p{L}\\p{M}]+?(?: ${POLITE})?)(?: ?(?:ke|কে)| ?(?<whose>er|এর|ের)) (?<rest>\\S.*)$`,
)

/**
 * "Machine 4 nosto, Mizanur ke bolo notun belt lagate": whatever he is told, the order stands amid it. "Delwar keno ashe nai, Rubel ke
 * jiggesh koro" asks him that.
 */
function toldOnInBangla(
  call: ReadCall,
  { text, state, telling }: { text: string; state: string; telling: string },
) {
  const [, asked = ''] = ONLY_ASKED.exec(telling) ?? []
  if (asked && asksInBangla(state) && peopleNamed(call, asked).people.length)
    return `${asked} ke jiggesh koro ${state}`
  const { reader = '', toDo = '' } = TOLD_IN_BANGLA.exec(telling)?.groups ?? {}
  if (!toDo || asksInBangla(state) || ORDERS_IN_BANGLA.test(state) || WISHES_IN_BANGLA.test(state))
    return text
  const { people } = peopleNamed(call, reader)
  // "Nusrat ke janao ar chuti nao": the leave is nothing for her to take
  const wish = toDo.replace(AND, '')
  if (ORDERS.test(wish))
    return people.length && !state.includes(',') ? `${reader} ke bolo ${state}. ${upperFirst(wish)}` : text
  return people.length && !isNamedIn(call, state, people) ? `${reader} ke bolo ${state}, ${toDo}` : text
}

const AND = writtenSo('^(?:ar|ebong|আর|এবং) ')

export const isNamedIn = (call: ReadCall, text: string, people: { id: string }[]) =>
  text.split(/[\s,]+/).some(word => {
    const named = peopleNamed(call, word)
    return word.length > 2 && named.isSure && named.people.some(({ id }) => people.some(one => one.id === id))
  })

/** A state, whom to tell, and what to do */
const LONGEST = 350
const RULED_OUT = writtenSo('^(?:not )?([\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??)(?: (?:na|noy|না|নয়))?$')
const STATE_FIRST =
  /^(?<state>[^?？:"“;।.!]{6,200}?)\s*[,.;!।]+\s*(?:(?:and|so|then|please|pls|tai|তাই)\s+)*(?<telling>(?:[^?？:,;।.]|\.(?=\d)){8,100}?)[\s.!।]*$/iu
/** "If it rains", "once she is in": not so yet. */
const ASKS_OR_LEADS = writtenSo(
  '^(?:what|who|how|when|where|why|which|did|does|do|has|have|is|are|should|can|could|if|unless|once|after|before|until|whenever|as soon as|in case|keno|kobe|jodi|kothay|কেন|কবে|যদি|কোথায়) |(?<=\\S)(?:le|লে)$',
)

const SOON =
  '(?:right )?(?:now|away|today|tonight|tomorrow|asap|soon|early|quickly|fast|immediately|again|back|first|please|pls)'
const AT =
  '(?:at|by|before|on|this|next) (?:[\\d:.]+ ?(?:[ap]m)?|noon|lunch|morning|afternoon|evening|week|\\p{L}+day)'
const TO_DO = writtenSo(
  `^(?:tell|ask|message|text|inform) (?<reader>\\p{L}+(?: \\p{L}+)?) to (?<toDo>(?:please )?(?:follow up|\\p{L}+ (?:an?|another|one|some|more|somebody|someone|\\d{1,4})(?: (?:new|more|job|post|vacancy|one|person|people))*|(?:take|sit in|be in) my place|(?:cover|sit in|stand in|go) for me|replace me|\\p{L}+)(?: (?:${SOON}|${AT}))*)$`,
)

const TOLD_IN_BANGLA = writtenSo(
  `^(?<reader>[\\p{L}\\p{M}]+?(?: [\\p{L}\\p{M}]+?)?) ?(?:ke|কে) (?:bolo|বলো) (?:je |যে )?${SAYS_SOMETHING}(?<toDo>\\S.*)$`,
)
const ONLY_ASKED = writtenSo(
  '^([\\p{L}\\p{M}]+?(?: [\\p{L}\\p{M}]+?)?) ?(?:ke|কে) (?:jig+[ea]sh?a?|জিজ্ঞ(?:েস|াসা)) (?:kor|কর)[\\p{L}\\p{M}]*$',
)
/** "Rubel ke bolo ashte, Nusrat ke bolo …", "kal mone koriye dio phone korte, …": each is a wish of its own. */
const WISHES_IN_BANGLA = writtenSo(
  '(?:ke|re|কে|রে) (?:bol|jana|jig+|likh|mone kor|বল|জানা|জিজ্ঞ|লিখ|মনে কর)|(?:mone|মনে) (?:kor|কর)',
)
