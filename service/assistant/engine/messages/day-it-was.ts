import { isJustBefore } from '../after-answer/how-it-stands'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { onDays, timeOf } from '../days/time-before'
import type { Use } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { writesToOthers } from './says-nothing'

/**
 * "Why was I absent on 17 January?", "tell Nusrat I was here", "do I work on Sunday?", "tell her I can't come": she can't know that this is
 * said of that day.
 */
export function withDayItWas({ call, turn, last }: Thinking, use: Use): Use {
  const { what } = use.values
  const skill = turn.skills.find(({ name }) => name === use.skill)
  if (!skill || !writesToOthers(skill) || typeof what !== 'string' || !isJustBefore(turn, last)) return use
  const clock = clockOf(call)
  const day = timeOf(call, turn.skills, last)
  const isOther = day && day.from === day.to && day.from !== clock.today
  if (!isOther || daysIn(what, clock).length) return use
  const on = onDays(day.from, day.to)
  const isOver = day.from < clock.today
  const [said] = (isOver ? WAS_SO : COMES_THEN).exec(what) ?? []
  if (said) return { ...use, values: { ...use.values, what: `${said} ${on}${what.slice(said.length)}` } }
  return (isOver ? WAS_SO_IN_BANGLA : COMES_THEN_IN_BANGLA).test(what)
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

/** "I can't come that early, my son is ill", "if she can stay longer", "to cover for me" */
const COMES_THEN =
  /^(?:(?:that|if|whether) )?(?:(?:i|we|s?he|they|you) (?:can(?:['’]?t|not)?|could|won['’]?t|will not) |(?:(?:to|please) )+)(?:come|stay|work|cover|take over|make it)(?!\p{L})(?![^,.;!?]*(?<!\p{L})(?:then|now|that day|to see|and)(?!\p{L}))[^,.;!?]*(?=[,.;!?]|$)/iu
/** "Ami ashte parbo na", "line ta cover korte" */
const COMES_THEN_IN_BANGLA = writtenSo(
  '^(?:je |যে )?(?:(?:ami|amra|uni|apni|আমি|আমরা|উনি|আপনি) )?(?:(?:ash?te|thakte|আসতে|থাকতে) (?:par|পার)|(?:[\\p{L}\\p{M}]+ ){0,3}(?:cover|কাভার) (?:kor|কর))[\\p{L}\\p{M}]+(?: (?:na|ki ?na|ki|না|কি ?না|কি))?(?=[^\\p{L}\\p{M}\\p{N}]*$|[,;])',
)
