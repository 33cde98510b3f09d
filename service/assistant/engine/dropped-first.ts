import type { Turn } from './engine'
import { tellsToDo } from './message-first'
import { asks, comparable, wordsOf } from './read-words'
import { secondThought } from './second-thoughts'
import { takesBack } from './small-talk'
import { writtenSo } from './written-so'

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
  const { out = '', wish = '' } = (DONT_FIRST.exec(text) ?? DONT_FIRST_IN_BANGLA.exec(text))?.groups ?? {}
  if (!said || !out || !wantsMore(wish)) return turn
  const before = turn.messages.slice(0, place)
  const last = before.flatMap(one => (one.who === 'vexo' && one.uses) || []).at(-1)
  const ruledOut = wordsOf(out).map(({ stem }) => stem)
  const isBegun = wordsOf(String(last?.values.who ?? '')).some(({ stem }) => ruledOut.includes(stem))
  const meant = wish.replace(/(?<=^\S+ )it(?=[\s.!]*$)/i, () => out)
  return {
    ...turn,
    messages: turn.messages.with(place, { ...said, text: isBegun ? `no, ${meant}` : meant }),
  }
}

const wantsMore = (text: string) =>
  /^undo\b/i.test(text) ||
  tellsToDo(text) ||
  TOLD_IN_BANGLA.test(text) ||
  wordsOf(text).some(word => asks(word))

const DROPPED_FIRST = writtenSo(
  '^(?<first>[^,;.!।–]{3,40}?)(?:\\s*[,;.!।–-]+\\s*|(?<= (?:it|that|this|dao|দাও))\\s+)',
  '(?:(?:and|but|then|just|instead|ar|আর)[\\s,]+)*(?<wish>\\S+\\s+\\S.*)$',
)
const AND_THEN = '[\\s,;.!।–-]+(?:(?:but|just|only|please|pls)[\\s,]+)*'
/** The same of somebody else, or something else of the same; "don't send me mails, …" is a wish of its own. */
const DONT_FIRST = writtenSo(
  "^(?:(?:no|ok|okay|please|pls|vexo)[\\s,]+)*(?:do not|don'?t) (?<verb>\\p{L}+) (?!(?:me|us|it|that|this)(?!\\p{L}))(?<out>[^,;.!?]{2,60}?)",
  `${AND_THEN}(?<wish>\\k<verb> \\S.*|(?:approve|decline|reject) it[\\s.!]*)$`,
)
const DONT_FIRST_IN_BANGLA = writtenSo(
  '^(?<out>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) ?(?:ke|re|কে|রে) (?:bol|jana|janiy|likh|বল|জানা|লিখ)[\\p{L}\\p{M}]* (?:na|না)',
  `${AND_THEN}(?<wish>\\S.*)$`,
)
const TOLD_IN_BANGLA = writtenSo(
  '(?:ke|re|কে|রে) (?:(?:ektu|একটু) )?(?:bol|jana|janiy|likh|বল|জানা|লিখ)[\\p{L}\\p{M}]',
)
