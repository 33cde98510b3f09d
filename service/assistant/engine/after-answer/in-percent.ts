/*
 * Turns a follow-up like "in percent?" into one sentence about the answer just given. The amounts
 * are read back from the text already told, so no skill is asked again. Text that isn't such a
 * question gives undefined, and amounts that can't be compared give a fixed sentence saying so.
 * Each point told is parsed into a start day and an amount, the newest come first, and one is set
 * against the next older.
 */
import type { ReadCall } from '../../../kernel/call'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { justLookedUp } from './last-used'
import { lastTold, pointsTold } from './points-told'

/** "Compare October and November sales", "in percent?": how much the one is above the other, and neither a margin nor who came to work. */
export function inPercent(thinking: Thinking): string | undefined {
  const { call, turn, request } = thinking
  const { text } = request
  const before = justLookedUp(thinking)
  if (!before || !IN_PERCENT.test(text)) return undefined
  const isOfTimes = turn.skills.some(({ comparedBy }) => comparedBy?.skill === before.skill.name)
  // of a profit it is the margin
  if (!isOfTimes) return OF_CHANGE.test(text) ? CANT_TELL : undefined
  const told = pointsTold(lastTold(turn.messages)).flatMap(point => amountAt(call, point) ?? [])
  const newestFirst = told.toSorted((one, other) => other.from.localeCompare(one.from))
  // "did sales go up in December?" lists the months around it as well
  const asked = told.length > 2 && startOf(call, String(before.values.when ?? ''))
  // With more than two amounts, the month asked for has to be found among them, or -1 leads to the
  // sentence that it can't be told. With two or fewer, the newest is taken.
  const place = asked ? newestFirst.findIndex(({ from }) => from === asked) : told.length > 2 ? -1 : 0
  const [now, then] = place < 0 ? [] : newestFirst.slice(place)
  // What is divided by has to be above zero. 120 after 100 gives 100 * 20 / 100, told as 20.0%
  // higher.
  if (!now || !then || now.amount < 0 || then.amount <= 0) return CANT_TELL
  const change = (100 * (now.amount - then.amount)) / then.amount
  const about = now.isAbout || then.isAbout ? 'about ' : ''
  return change
    ? `${now.name}: ${about}**${Math.abs(change).toFixed(1)}%** ${change > 0 ? 'higher' : 'lower'} than ${then.name}.`
    : `${now.name} and ${then.name} are the same.`
}

const CANT_TELL = 'I can’t tell that in percent. Ask me to compare two months, and then for the percentage.'

/** "November 2026: about **৳9,98,395** once …" */
function amountAt(call: ReadCall, point: string) {
  const [, name = '', about, minus, amount = ''] = AMOUNT.exec(point) ?? []
  const from = startOf(call, name)
  // A point whose name is no time is dropped by the caller. "9,98,395" loses its commas and
  // becomes 998395.
  return from
    ? { name, from, isAbout: Boolean(about), amount: Number(amount.replaceAll(',', '')) * (minus ? -1 : 1) }
    : undefined
}
const AMOUNT = /^([^:]+): (about )?\*\*([-−–])?৳([\d,.]+)\*\*/u

const startOf = (call: ReadCall, time: string) => daysIn(time, clockOf(call))[0]?.from

const PERCENT = '(?:per ?cent(?:age)?|pct|%|p[ao]rsh?ent|sh?otangsh?o|শতাংশ|পারসেন্ট|পার্সেন্ট)(?: ?(?:e|te|এ|ে))?'
const CHANGED =
  '(?:more|less|higher|lower|up|down|increase|change|growth|besh?i|kom|(?:ber|kom)e(?:chh?|s)e|(?:bar|kom)(?:chh?|s)e|বেশি|কম|(?:বেড়ে|কমে|বাড়|কম)ছে)'
const IN_PERCENT = writtenSo(
  `^(?:(?:and|so|ar|আর) )?(?:(?:by|in|as|at) )?(?:(?:how (?:many|much)|what|which|a|koto|koy|কত|কয়) ?)?${PERCENT}`,
  `(?: (?:is|was) (?:it|that|this))?(?: did (?:it|they|that) (?:go|grow|rise|increase|change|fall|drop))?(?: (?:koto|কত))?(?: ${CHANGED})?[^\\p{L}\\p{M}\\p{N}]*$`,
)
/** "By how many percent?", "koto percent beshi?" */
const OF_CHANGE = writtenSo(`(?<![\\p{L}\\p{M}])(?:by|did|${CHANGED})(?![\\p{L}\\p{M}])`)
