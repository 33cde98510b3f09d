import type { ReadCall } from '../../../kernel/call'
import { isJustBefore, lastUses } from '../after-answer/how-it-stands'
import { cardForReader } from '../cards/named-on-cards'
import type { Turn } from '../engine'
import { isName } from '../names/said-re'
import { POLITE } from '../reading/ke-bolo'
import { writtenSo } from '../reading/written-so'
import { writesToOthers } from './says-nothing'

/**
 * "Tell Shirin that Rahima starts on the 16th", "and Nusrat that she should show her around": told as well, though only the first says so.
 * "Ask Tanvir what he needs", "and Kamal what it costs" asks him.
 */
export function withTellingOn(call: ReadCall, turn: Turn): Turn {
  const { messages, skills } = turn
  const said = messages.at(-1)
  const also = said?.who === 'person' && ALSO_TELLS.exec(said.text.trim())?.groups
  const {
    next,
    toDo = '',
    whom = next ?? '',
    what = toDo,
  } = (said?.who === 'person' && ON.exec(said.text)?.groups) || {}
  const last = lastUses(messages).at(-1)
  const skill = skills.find(({ name }) => name === last?.skill)
  // "can I leave at 4 today?" is for whoever leads them, without a name: "also tell Shirin"
  const told = skill?.guides && skill.readsAll && isJustBefore(turn, last) ? last?.values.what : undefined
  const other = also ? (also.also ?? also.name ?? '') : ''
  if (said && told && isName(call, other) && !cardForReader(call, turn, other))
    return { ...turn, messages: [...messages.slice(0, -1), { ...said, text: `message ${other}: ${told}` }] }
  const isMessage = skills.some(skill => skill.name === last?.skill && writesToOthers(skill))
  if (!said || !isMessage || !isJustBefore(turn, last) || !isName(call, whom)) return turn
  const asked = messages.filter(({ who }) => who === 'person').at(-2)?.text ?? ''
  const asks = WONDERS.test(what) || (MAY_WONDER.test(what) && /^\s*ask /i.test(asked))
  const text = next ? `${whom} ke bolo ${what}` : `${asks ? 'ask' : 'tell'} ${whom} ${what}`
  return { ...turn, messages: [...messages.slice(0, -1), { ...said, text }] }
}

const ALSO_TELLS = writtenSo(
  `^(?:(?:and|also|please|pls)[\\s,]+)*(?:tell|inform) (?<also>\\p{L}{3,30})(?: ${POLITE})?(?: (?:too|also|as well))?[\\s.!]*$`,
  `|^(?<name>[\\p{L}\\p{M}]{3,30}?)(?: ${POLITE})? ?(?:keo?|ke o|কেও?)(?: (?:bol(?:o|en|un)|jana(?:o|n)|বল(?:ো|েন|ুন)|জানা(?:ও|ন)))?[\\s.!।]*$`,
)
const ON = writtenSo(
  '^\\s*(?:(?:and|also|plus) (?<whom>\\p{L}{3,30}) (?<what>(?:that|to|not to|if|when|whether|what|why|how|where|which|who) \\p{L}.*[^?\\s])',
  // "ar Moriom ke 8 tay ashte"
  '|(?:ar|আর) (?<next>[\\p{L}\\p{M}]{3,30}?) ?(?:ke|কে) (?<toDo>[^?]{2,200}(?:te|তে)))[\\s.।]*$',
)
const WONDERS = /^(?:whether|what|why|how|where|which|who) /i
const MAY_WONDER = /^(?:if|when) /i
