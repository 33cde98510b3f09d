import { isJustBefore } from '../after-answer/how-it-stands'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { onDays, timeOf } from '../days/time-before'
import type { Use } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { writesToOthers } from './says-nothing'

/** "Why was I absent on 17 January?", "tell Nusrat I was here": she can't know that this is said of 17 January. */
export function withDayItWas({ call, turn, last }: Thinking, use: Use): Use {
  const { what } = use.values
  const skill = turn.skills.find(({ name }) => name === use.skill)
  if (!skill || !writesToOthers(skill) || typeof what !== 'string' || !isJustBefore(turn, last)) return use
  const clock = clockOf(call)
  const day = timeOf(call, turn.skills, last)
  const isOver = day && day.from === day.to && day.from < clock.today
  if (!isOver || daysIn(what, clock).length) return use
  const on = onDays(day.from, day.to)
  const [was] = WAS_SO.exec(what) ?? []
  if (was) return { ...use, values: { ...use.values, what: `${was} ${on}${what.slice(was.length)}` } }
  return WAS_SO_IN_BANGLA.test(what)
    ? { ...use, values: { ...use.values, what: `${on.replace(/^on /, '')}: ${what}` } }
    : use
}

const WAS_SO =
  /^(?:that )?(?:there (?=was|were)|(?:i|we) )(?:was|were|came|worked|left|did|wasn['’]t|weren['’]t|didn['’]t)(?!\p{L})[^,.;!?]*(?=[,.;!?]|$)/iu
const WAS_SO_IN_BANGLA = writtenSo(
  '^(?:je |যে )?(?:ami|amra|আমি|আমরা) [^,;।]{0,40}?(?:chh?ilam|(?:e|i|ai|a)s(?:chh?|s)ilam|ছিলাম|এসেছিলাম|আসছিলাম)(?![\\p{L}\\p{M}])',
  // "rastay jam chilo"
  '|^[^,;।]{2,40} (?:chh?ilo?|ছিলো?)[^\\p{L}\\p{M}\\p{N}]*$',
)
