import type { Skill } from '../../../kernel/skill'
import type { Turn, Use } from '../engine'
import { writtenSo } from '../reading/written-so'
import { writesToOthers } from './says-nothing'

/**
 * "Tell Rubel the fabric is late, make it polite", "babul er chuti diyo na, shipment ache, bujhiye bolo": how the assistant is to put it is
 * no part of the message or the reason that others read.
 */
export const withoutHowToPutIt = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person' ? { ...said, text: upTo(HOW_TO_PUT_IT, said.text) } : said,
  ),
})

/**
 * "He wants 300 polos. Write that down": that makes it a wish, and stands in no note. Of "tell Rubel to count the rolls and write it down",
 * or of such a task, it is half of what is to be done.
 */
export function withoutKeepIt({ skills }: Turn, use: Use): Use {
  const isToDo = (skill: Skill) => writesToOthers(skill) || skill.by === 'projects.issue.save'
  if (skills.some(skill => skill.name === use.skill && isToDo(skill))) return use
  const values = Object.entries(use.values).map(([name, value]) => [
    name,
    typeof value === 'string' ? upTo(KEEP_IT, value) : value,
  ])
  return { ...use, values: Object.fromEntries(values) }
}

function upTo(order: RegExp, text: string) {
  const typed = text.normalize('NFKC')
  const [last = ''] = order.exec(typed) ?? []
  const said = last && typed.slice(0, -last.length)
  return SAYS_SOMETHING.test(said) ? said : text
}

const SAYS_SOMETHING = /\S+ \S+ \S/u

const PLEASE = '(?:(?:please|pls|plz|can you|could you|just) )*'
const BEHIND_SIGN = '(?<![\\s,;.!।–-])[\\s,;.!।–-]*[,;.!।–-]\\s*(?:(?:and|so|then|ar|আর) )?'
const BEHIND = `(?:${BEHIND_SIGN}|\\s+(?:and|ar|আর) )${PLEASE}`
const END = '(?:[, ]+(?:please|pls|plz|thanks|thank you|ok))*[\\s.!?।]*$'

const WELL =
  '(?:nicely|politely|gently|kindly|softly|properly|clearly|in an? (?:nice|polite|kind|friendly|gentle|good) way)'
/** "Remind Nusrat of the service, she always forgets", "ask Rubel when they are cut, Ayesha wants to know" */
const WHY_TOLD =
  '(?:(?:s?he|they) (?:always |often |keeps? |will )forget(?:s|ting)?(?: (?:it|things|everything))?|\\p{L}+ (?:wants|needs) to know)'
const POLITE =
  '(?:an? (?:bit|little) )?(?:more )?(?:polite|short|nice|friendly|formal|brief|kind|soft|gentle|simple)r?'
const HOW_IN_ENGLISH = [
  WHY_TOLD,
  `(?:make|keep) (?:it|the message) (?:sound )?${POLITE}`,
  `(?:say|put|word|phrase) (?:it|this|that) (?:to (?:him|her) )?${WELL}`,
].join('|')
/** "Tell Nusrat to call Rubel and explain it to him" is all for her to do. */
const EXPLAINED = [
  `(?:write|explain) (?:it|this|that|why) (?:to (?:him|her) )?${WELL}`,
  `explain ${WELL}|explain (?:(?:it|this|that|why) )?to (?:him|her)(?: why)?`,
].join('|')

const TO_HIM = '(?:(?:oke|ore|take|unake|ektu|ওকে|ওরে|তাকে|উনাকে|একটু) )*'
const ASKED = '(?:o|en|un|io|iyo|i?yen|ben|ো|েন|ুন|িও|িয়েন|বেন)'
const GIVE = '(?:d(?:ao|en|in|io|iyo|iyen|eo)|দ(?:াও|েন|িন|িও|িয়ো|িয়েন))'
const KINDLY = '(?:sh?undor|[bv]h?alo|bh?odro|norom|সুন্দর|ভালো|ভদ্র|নরম) ?(?:kore|[bv]h?ab[ei]|করে|ভাবে)'
const HOW_IN_BANGLA = [
  `${TO_HIM}(?:${KINDLY} )?bu(?:jh|z|j)h?(?:iye|aye?|ai|aiya|iya) (?:bol${ASKED}|(?:bole )?${GIVE})`,
  `${TO_HIM}(?:${KINDLY} )?(?:বুঝিয়ে|বুঝায়ে?|বুঝাইয়া) (?:বল${ASKED}|(?:বলে )?${GIVE})`,
  `${TO_HIM}${KINDLY} (?:bol|likh|বল|লিখ)${ASKED}`,
].join('|')
const HOW_TO_PUT_IT = writtenSo(
  `(?:${BEHIND}(?:${HOW_IN_ENGLISH}|${HOW_IN_BANGLA})|${BEHIND_SIGN}${PLEASE}(?:${EXPLAINED}))${END}`,
)

const IT = '(?:it|this|that|all (?:of )?(?:this|that))'
const KEEP_IT = writtenSo(
  `${BEHIND}(?:(?:write|note|jot|put|get|take) ${IT} (?:down|in)|(?:keep|put) ${IT} on (?:the )?record|(?:save|record|note|log) ${IT}|add ${IT} (?:as an? (?:note|comment)|to (?:the|his|her|their) (?:notes?|lead|file))`,
  `|(?:(?:eta|sheta|seta|kotha ?ta|এটা|সেটা|কথাটা) )?(?:likh?e|note|tuke|লিখে|নোট|টুকে) (?:(?:kore|করে) )?(?:(?:rakh|রাখ)${ASKED}|n(?:ao|en|in|io)|ন(?:াও|েন|িন|িও)))`,
  `(?: (?:for me|for (?:him|her)|somewhere|there|in (?:the|my|your|his|her) (?:notes?|file)))?${END}`,
)
