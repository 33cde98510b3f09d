import { UNMISTAKABLE_MONTH } from '../days/day-words'
import type { Span } from './spans'
import { writtenSo } from './written-so'

/** "Pay the bills of October", "নভেম্বরের পেমেন্ট", "the Friday shipment": days that say which work is meant, not by when. */
export function tellsWhich(text: string, { at, end }: Pick<Span, 'at' | 'end'>) {
  const [before, said, after] = [text.slice(0, at), text.slice(at, end), text.slice(end)]
  if (UNTIL_THEN.test(after)) return false
  if (OF.test(said) || FOR_MONTH.test(said) || OWNS.test(said) || OWNS_BEHIND.test(after)) return true
  // "December close korte": nothing is due in a month that is named like that
  const mayOwn = Boolean(before.trim()) || MONTH_ALONE.test(said)
  return mayOwn && !LED.test(said) && IN_ENGLISH.test(said) && BEFORE_NOUN.test(after)
}

/** "A meeting on Sunday about January targets", "january er target niye": a part of what they meet for */
export const isOfTopic = (text: string, day: Pick<Span, 'at' | 'end'>) =>
  MEETS.test(text) &&
  (ABOUT.test(text.slice(0, day.at)) || ABOUT_IT_LAST.test(text.slice(day.end))) &&
  tellsWhich(text, day)
const MEETS = writtenSo('(?<![\\p{L}\\p{M}])(?:meet|মিটিং)')
const ABOUT = /(?<!\p{L})(?:about|regarding|discuss|review|go over) $/iu
const ABOUT_IT_LAST = writtenSo(
  '^ ?(?:(?:er|r|এর|র) )?[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? (?:ni[ye]?e|b[ay]+pare|নিয়ে|ব্যাপারে)(?![\\p{L}\\p{M}])',
)

const UNTIL_THEN = writtenSo('^ ?(?:er |এর )?(?:mod[dh]|majh?e|agh?e|por|মধ্যে|মাঝে|আগে|পর)')
const OF = /^(?:of|from|since|during) /i
const FOR_MONTH = writtenSo(
  `^for (?:(?:the|this|last|next) )*(?:month|year|${UNMISTAKABLE_MONTH})(?!\\p{L}| \\d)`,
)
/** "Tomorrow's", "kalker"; October ends like that by itself. */
const OWNS = writtenSo("(?:['’]s|(?<!(?:septemb|octob|novemb|decemb))er|ের|ির)$")
const OWNS_BEHIND = writtenSo("^(?:['’]s| ?(?:er|r|এর)|র)(?![\\p{L}\\p{M}])(?! (?:kotha|কথা))")
const LED = /^(?:on|by|in|the|this|next) /i
const MONTH_ALONE = writtenSo(`^(?:${UNMISTAKABLE_MONTH})$`)
const IN_ENGLISH = writtenSo(`(?:day|tomorrow|week|month|year|${UNMISTAKABLE_MONTH}|\\d)$`)
const BEFORE_NOUN =
  /^ (?!(?:e|te|mash\p{L}*|to|at|before|after|by|for|with|from|in|on|and|or|so|if|when|as|because|about|via|through|until|please|pls|first|itself|sharp|early|morning)(?!\p{L}))\p{L}/iu
