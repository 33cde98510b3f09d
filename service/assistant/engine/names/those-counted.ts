/*
 * Rewrites the last message where it wants something told to a counted group. The names come from
 * the person's message before it, if exactly that many are recognised there; otherwise a list of
 * that length told right before lets a plain “them” or “oder” stand. If neither count fits, the
 * turn comes back unchanged.
 */
import type { ReadCall } from '../../../kernel/call'
import { pointsTold, toldRightBefore } from '../after-answer/points-told'
import { COUNT, countOf } from '../days/day-words'
import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'
import { peopleNamed } from './people-named'

/**
 * "Are Nusrat, Rubel and Mizan in today?", "tell the three of them …", "tin jon kei bolo …": those named in the question, or else just as many
 * as were listed.
 */
export function withThoseCounted(call: ReadCall, turn: Turn): Turn {
  const { messages } = turn
  const said = messages.at(-1)
  const {
    order,
    count = '',
    counted = count,
  } = (said?.who === 'person' && COUNTED.exec(said.text)?.groups) || {}
  if (said?.who !== 'person' || !counted) return turn
  const many = countOf(counted)
  const before = messages.slice(0, -1).findLast(({ who }) => who === 'person')?.text ?? ''
  const [row = ''] = IN_A_ROW.exec(before) ?? []
  // A part that fits nobody, or more than one person, is dropped: “Nusrat, Rubel and Mizan” with
  // two Rubels leaves two names and misses a count of three.
  const named = row.split(BETWEEN).filter(name => peopleNamed(call, name).people.length === 1)
  const isListed = pointsTold(toldRightBefore(messages)).length === many
  if (named.length !== many && !isListed) return turn
  const [last, ...others] = [...named].reverse()
  // Only the English form sets `order`, so it also picks the language: “tell Nusrat, Rubel and
  // Mizan” or “Nusrat, Rubel ar Mizan ke”.
  const all = named.length === many ? `${others.reverse().join(', ')} ${order ? 'and' : 'ar'} ${last}` : ''
  const whom = order ? `${order} ${all || 'them'}` : `${all || 'oder'} ke`
  return {
    ...turn,
    messages: [...messages.slice(0, -1), { ...said, text: said.text.replace(COUNTED, () => whom) }],
  }
}

const AND = '(?:and|n|&|ar|r|আর|ও|এবং)'
const BETWEEN = writtenSo(`,? ${AND} |, ?`)
const IN_A_ROW = writtenSo(`[\\p{L}\\p{M}]+(?:, ?[\\p{L}\\p{M}]+)*,? ${AND} [\\p{L}\\p{M}]+`)
const COUNTED = writtenSo(
  `^(?:(?:ok(?:ay)?|please|pls|and|then|so)[\\s,]+)*(?<order>tell|ask|message|text|inform|remind) (?:all |the )?(?<count>${COUNT}) of (?:them|those|these)(?!\\p{L})`,
  `|^(?:(?:oi|ei|ওই|এই) )?(?<counted>dui|tin|char|pach|দুই|তিন|চার|পাঁচ|[2-9২-৯]) ?(?:jon|জন) ?(?:ke|কে)(?:i|ই)?(?= (?:bol|jan|বল|জান))`,
)
