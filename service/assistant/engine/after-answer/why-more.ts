/*
 * Explains why the figure just looked up is more or less than that of another time, by asking for
 * both times in one use. The other time comes from the question itself or, for a bare “why less?”,
 * from the two questions asked in turn before it. Either way the skill and values of the earlier
 * lookup are carried over, so the comparison stays about the same person or thing.
 */
import { comparedInOne, timeTold } from '../days/both-times'
import { timesCompared } from '../days/times-compared'
import type { Piece } from '../engine'
import { tellingIn } from '../reading/held-together'
import { asks } from '../reading/read-words'
import { timesOf, toUse } from '../reading/slots-of'
import { isTime } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { slotApart } from '../several-figures'
import type { Thinking } from '../thinking'
import { askedInTurn } from './each-asked'
import { justLookedUp } from './last-used'

/** "What did Hasina get in December?", "why is it less than in November?", "keno november er cheye kom": hers, of those two months. */
export function whyMoreThan(thinking: Thinking): Piece | undefined {
  const { turn, request } = thinking
  const before = WHY.test(request.text) ? justLookedUp(thinking) : undefined
  const { what = '', than, running } = timesCompared(request) ?? {}
  if (!before) return undefined
  if (!than) return ONLY_WHY.test(request.text) ? betweenBoth(thinking, before) : undefined
  // Whatever is compared may hold question words only. A telling word of its own makes it another
  // question, which isn't answered from the last lookup.
  if (!tellingIn(what).every(asks)) return undefined
  const { skill, values } = before
  const [when, other] = timesOf(skill).map(([name]) => name)
  // A skill with two time slots that another names in `comparedBy` compares by itself: its first
  // time stays as it was, and `than` fills the second.
  if (other && turn.skills.some(({ comparedBy }) => comparedBy?.skill === skill.name))
    return { use: toUse(skill, { ...values, [other]: than }) }
  const now = when && (timeTold(thinking, before) ?? running)
  const use = now && comparedInOne(thinking, skill, values, { now, than })
  if (!use) return { text: 'Why that is more or less, I can’t tell.' }
  // `why` is set only where the skill of the new use takes it, which needn't be the skill of the
  // last answer.
  const asksWhy = turn.skills.some(({ name, takes }) => name === use.skill && takes.why)
  return { use: asksWhy ? { ...use, values: { ...use.values, why: 'reason' } } : use }
}

/** "What did Sabina get in December?", "and in November?", "why less?": than in December */
function betweenBoth(
  thinking: Thinking,
  { skill }: NonNullable<ReturnType<typeof justLookedUp>>,
): Piece | undefined {
  const each = askedInTurn(thinking)
  const slot = slotApart(each)
  // Exactly two uses will do, the earlier as `than`. December and then November, “why less?”:
  // `now` is November and `than` is December. With a third it would be open which two are meant.
  const [than, last, ...more] = each
  const kind = slot && skill.takes[slot]?.kind
  if (!slot || !than?.values[slot] || !last?.values[slot] || more.length || !kind || !isTime(kind))
    return undefined
  const use = comparedInOne(thinking, skill, last.values, {
    now: String(last.values[slot]),
    than: String(than.values[slot]),
  })
  const asksWhy = thinking.turn.skills.some(({ name, takes }) => name === use?.skill && takes.why)
  return use && { use: asksWhy ? { ...use, values: { ...use.values, why: 'reason' } } : use }
}

const ONLY_WHY = writtenSo(
  '^(?:(?:and|but|so|ar|আর) )?(?:why(?: (?:is|was) (?:it|that|this))?(?: so much)? (?:more|less|lower|higher)|why the difference|(?:keno|কেন) (?:kom|besh?i|কম|বেশি)|(?:kom|besh?i|কম|বেশি) (?:keno|কেন))[^\\p{L}\\p{M}]*$',
)

const WHY = writtenSo('(?<!\\p{L})(?:why|keno)(?!\\p{L})|কেন(?![\\p{L}\\p{M}])')
