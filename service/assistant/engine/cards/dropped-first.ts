import type { Turn } from '../engine'
import { tellsToDo } from '../messages/message-first'
import { isHeard } from '../names/meant-by-name'
import { asks, comparable, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { takesBack } from '../small-talk'
import { unjoined } from '../taken-apart'
import { secondThought } from './second-thoughts'

/**
 * "Ignore that, tell Shirin …", "bad dao, Shirin ke bolo …": what they want in place of what they drop. `isTakenBack` where what was done
 * already is to be undone as well, as "cancel that" says.
 */
export function wantedInstead(typed: string) {
  const { first = '', wish = '' } = DROPPED_FIRST.exec(comparable(typed).trim())?.groups ?? {}
  const isTakenBack = takesBack(first)
  const isDropped = isTakenBack || secondThought(first) === 'drops'
  // “undo that” is a wish of its own
  return isDropped && !/\bundo\b/i.test(first) && wantsMore(wish) ? { wish, isTakenBack } : undefined
}

/**
 * "Don't tell Fahim, tell Tasnim …", "Fahim ke bolo na, Tasnim ke bolo …": the wish behind what they rule out. To what was begun for
 * Fahim it is a correction.
 */
export function withoutDont(turn: Turn): Turn {
  const place = turn.messages.findLastIndex(({ who }) => who === 'person')
  const said = turn.messages[place]
  const text = comparable(said?.text ?? '').trim()
  const dont = [DONT_FIRST, DONT_TELL_FIRST, DONT_FIRST_IN_BANGLA]
    .map(one => one.exec(text)?.groups)
    .find(Boolean)
  const { out = '', wish = '' } = dont ?? NOT_THEM.map(one => one.exec(text)?.groups).find(Boolean) ?? {}
  if (!said || !out || !wantsMore(wish)) return turn
  const before = turn.messages.slice(0, place)
  const begun = before.findLast(one => one.who === 'vexo' && one.uses?.length)
  const whose = ((begun?.who === 'vexo' && begun.uses) || []).flatMap(({ values }) =>
    wordsOf(String(values.who ?? '')),
  )
  const ruledOut = wordsOf(out)
  const isBegun = whose.some(own => ruledOut.some(word => isHeard(word, own)))
  if (!dont && !isBegun && !(whose.length && HIM_OR_HER.test(out))) return turn
  const whom = whomTold(wish)
  const meant = wish.replace(/(?<=^\S+ )it(?=[\s.!]*$)/i, () => out)
  const corrected = whom ? `not ${out}, ${whom}` : `no, ${meant}`
  return {
    ...turn,
    messages: turn.messages.with(place, { ...said, text: isBegun || !dont ? corrected : meant }),
  }
}

/** Whom somebody orders to tell, who says nothing more */
export const whomTold = (text: string) =>
  TOLD_ONLY.map(one => one.exec(comparable(text).trim())?.slice(1).find(Boolean)).find(Boolean)

/** "… and tell Nadia too", "Nadia keo janao": what she reads stands before it. */
export const whomToldNext = (text: string) =>
  whomTold(unjoined(comparable(text)).replace(TOO, '').replace(KEO, ' ke '))
const TOO = /(?: (?:too|as well|also))+(?=[\s.!]*$)/iu
const KEO = writtenSo(' ?(?:ke|কে) ?(?:o|ও) (?=bol|jan|বল|জান)')

const wantsMore = (text: string) =>
  /^undo\b/i.test(text) ||
  tellsToDo(text) ||
  TOLD_IN_BANGLA.test(text) ||
  wordsOf(text).some(word => asks(word))

const DROPPED_FIRST = writtenSo(
  '^(?<first>[^,;.!।–]{3,40}?)(?:\\s*[,;.!।–-]+\\s*|(?<= (?:it|that|this|dao|দাও))\\s+)',
  '(?:(?:and|but|then|just|instead|ar|আর)[\\s,]+)*(?<wish>\\S+\\s+\\S.*)$',
)
const BUT = '(?:(?:but|just|only|please|pls|kintu|tobe|কিন্তু|তবে)[\\s,]+)'
const AND_THEN = `[\\s,;.!।–-]+${BUT}*`
/** The same of somebody else, or something else of the same; "don't send me mails, …" is a wish of its own. */
const DONT_FIRST = writtenSo(
  "^(?:(?:no|ok|okay|please|pls|vexo)[\\s,]+)*(?:do not|don'?t) (?<verb>\\p{L}+) (?!(?:me|us|it|that|this)(?!\\p{L}))(?<out>[^,;.!?]{2,60}?)",
  `${AND_THEN}(?<wish>\\k<verb> \\S.*|(?:approve|decline|reject) it[\\s.!]*)$`,
)
/** "Don't tell Nusrat, but ask Shirin if …": of “don't tell Nusrat to ask Shirin”, all is ruled out. */
const DONT_TELL_FIRST = writtenSo(
  "^(?:(?:no|ok|okay|please|pls|vexo)[\\s,]+)*(?:do not|don'?t) (?:tell|inform|message|text) (?<out>[^,;.!?]{2,60}?)",
  `(?:\\s*[,;.!–-]+\\s*${BUT}*| but ${BUT}*)(?<wish>(?:tell|ask|message|text|inform|remind) \\S.*)$`,
)
const DONT_FIRST_IN_BANGLA = writtenSo(
  '^(?<out>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) ?(?:ke|re|কে|রে) (?:bol|jana|janiy|likh|বল|জানা|লিখ)[\\p{L}\\p{M}]* (?:na|না)',
  `${AND_THEN}(?<wish>\\S.*)$`,
)
/** "Not Shirin, tell Moriom", "oke na, Moriom ke bolo", "sorry, tell Moriom, not her": only to whom something goes is told so. */
const NAME = '[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?'
const OOPS_FIRST = '^(?:(?:no|na|oh|oops|sorry|wait|ok|না|সরি)[\\s,.]+)*'
const NOT_THEM = [
  writtenSo(`${OOPS_FIRST}not (?:to )?(?<out>${NAME})\\s*[,;.!–-]+\\s*(?<wish>\\S.*)$`),
  writtenSo(
    `${OOPS_FIRST}(?<out>${NAME}?) ?(?:(?:ke|re|কে|রে) )?(?:na|noy|না|নয়)\\s*[,;.!।–-]+\\s*(?<wish>\\S.*)$`,
  ),
  writtenSo(`${OOPS_FIRST}(?<wish>(?:tell|ask|write to|inform) ${NAME}),? not (?<out>${NAME})[\\s.!]*$`),
]
/** Whoever else gets it, with nothing else to read */
const TOLD_ONLY = [
  writtenSo(`^(?:(?:tell|ask|write to|inform) (${NAME})|let (${NAME}) know)[\\s.!]*$`),
  writtenSo(`^(${NAME}?) ?(?:ke|re|কে|রে) (?:bol|jana|janiy|বল|জানা)[\\p{L}\\p{M}]*[\\s.!।]*$`),
]
const HIM_OR_HER = writtenSo('^(?:him|her|them|oke|ore|take|tare|unake|o|ওকে|ওরে|তাকে|তারে|উনাকে|ও)$')
const TOLD_IN_BANGLA = writtenSo(
  '(?:ke|re|কে|রে) (?:(?:ektu|একটু) )?(?:bol|jana|janiy|likh|বল|জানা|লিখ)[\\p{L}\\p{M}]',
)
