/*
 * Rewrites a short follow-up into the whole order it stands for, so that it can be read like any
 * other message. Three kinds are tried in turn: "and Tasnim hers", "also tell Shirin", and "and
 * Nusrat that …". The last two also depend on what was last used, and that just before. Only the
 * text of the last message changes; where nothing fits, the turn is returned as it came.
 */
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
  const said = withTheirsAsked(messages)
  // withTheirsAsked hands back the very same object unless it rewrote it, so comparing by identity
  // is enough.
  if (said && said !== messages.at(-1)) return { ...turn, messages: [...messages.slice(0, -1), said] }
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
  // "What it costs" is a question whatever came before. "If" and "when" may just as well set a
  // condition, so they ask only after a message that began with "ask".
  const asks = WONDERS.test(what) || (MAY_WONDER.test(what) && /^\s*ask /i.test(asked))
  const text = next ? `${whom} ke bolo ${what}` : `${asks ? 'ask' : 'tell'} ${whom} ${what}`
  return { ...turn, messages: [...messages.slice(0, -1), { ...said, text }] }
}

/** "Ask Fahim to call his customers today", "and Tasnim hers" */
function withTheirsAsked(messages: Turn['messages']) {
  const said = messages.at(-1)
  const { whom, whose = '' } = (said?.who === 'person' && AND_THEIRS.exec(said.text.trim())?.groups) || {}
  const before = messages.filter(({ who }) => who === 'person').at(-2)?.text ?? ''
  // After "Ask Fahim to call his customers today", `rest` is " customers today": a thing follows,
  // so "hers" becomes "her" and the text "Ask Tasnim to call her customers today". Had `rest` been
  // " today", "hers" would stay.
  const { order = '', does = '', rest = '' } = (whom && ASKED_OF_THEIRS.exec(before)?.groups) || {}
  return said && order
    ? {
        ...said,
        text: `${order} ${whom} ${does} ${/^hers$/i.test(whose) && HAS_THING.test(rest) ? 'her' : whose}${rest}`,
      }
    : said
}
const HAS_THING = /^ (?!(?:today|tomorrow|now|by|before|on|at|too|as)(?!\p{L}))\p{L}/iu
const AND_THEIRS = /^(?:and |also )?(?<whom>\p{L}{3,}) (?<whose>his|hers)[\s.!]*$/iu
const ASKED_OF_THEIRS =
  /^\s*(?<order>(?:(?:please|pls) )?(?:tell|ask|remind)) \p{L}+ (?<does>to [^,;.?]*?) (?:his|her)(?<rest>(?: [^,;.?]*)?)[\s.!]*$/iu

const ALSO_TELLS = writtenSo(
  `^(?:(?:and|also|please|pls)[\\s,]+)*(?:tell|inform) (?<also>\\p{L}{3,30})(?: ${POLITE})?(?: (?:too|also|as well))?[\\s.!]*$`,
  `|^(?<name>[\\p{L}\\p{M}]{3,30}?)(?: ${POLITE})? ?(?:keo?|ke o|কেও?)(?: (?:bol(?:o|en|un)|jana(?:o|n)|বল(?:ো|েন|ুন)|জানা(?:ও|ন)))?[\\s.!।]*$`,
)
/**
 * A question mark at the end keeps both halves from matching: "and Kamal what it costs?" is left
 * as typed.
 */
const ON = writtenSo(
  '^\\s*(?:(?:and|also|plus) (?<whom>\\p{L}{3,30}) (?<what>(?:that|to|not to|if|when|whether|what|why|how|where|which|who) \\p{L}.*[^?\\s])',
  // "ar Moriom ke 8 tay ashte"
  '|(?:ar|আর) (?<next>[\\p{L}\\p{M}]{3,30}?) ?(?:ke|কে) (?<toDo>[^?]{2,200}(?:te|তে)))[\\s.।]*$',
)
const WONDERS = /^(?:whether|what|why|how|where|which|who) /i
const MAY_WONDER = /^(?:if|when) /i
