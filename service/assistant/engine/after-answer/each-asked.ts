import { TAKA } from '../../../kernel/figure'
import type { Slot } from '../../../kernel/skill'
import { changes } from '../changes'
import { comparedInOne } from '../days/both-times'
import type { Piece, Said, Turn, Use } from '../engine'
import { figureTold } from '../figure-told'
import { isSaidFor } from '../learned'
import { tellingIn, wayHeld, withoutWay } from '../reading/held-together'
import { saidFor } from '../reading/said-for'
import { slotsOf, toUse } from '../reading/slots-of'
import { isTime } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { slotApart } from '../several-figures'
import type { Thinking, UsesFor } from '../thinking'
import { GOES_ON } from './follow-up'
import { usesIn } from './how-it-stands'
import { justLookedUp } from './last-used'

/**
 * "How much did Tasnim sell?", "and Fahim?", "how much did they sell together?", "who sold more?": both are asked for again, as the
 * last alone would pass for the answer.
 */
export async function ofEachAsked(thinking: Thinking, usesFor: UsesFor): Promise<Piece[] | undefined> {
  const { turn, index, asked, request } = thinking
  const way = wayHeld(request.text)
  const before = way && justLookedUp(thinking)
  // where “they” is one of them by now, nobody typed that
  const isNamed = [...request.people, ...request.groups].some(({ text }) => asked.text.includes(text))
  if (!before || isNamed) return undefined
  const telling = tellingIn(asked.text)
  if (way.isOnlyAlone && telling.length) return undefined
  // "October e koto bikri?", "ar November e?", "kon mashe beshi?", "tofat koto?"
  if (
    !way.isSum &&
    !telling.length &&
    turn.skills.some(({ comparedBy }) => comparedBy?.skill === before.skill.name)
  )
    return [{ use: toUse(before.skill, before.values) }]
  const each = askedInTurn(thinking)
  const slot = slotApart(each)
  if (!slot) return way.isOnlyAlone || !isNextOfOther(thinking) ? undefined : [{ text: NOT_ALIKE }]
  const kind = before.skill.takes[slot]?.kind
  if (kind && isTime(kind) && request.days.length) return undefined
  const isOfSame = telling.every(
    word => index.wordsOf.get(before.skill)?.has(word.stem) || isSaidFor(index, word, before.skill),
  )
  const isTold =
    !telling.length ||
    figureTold(turn.messages.findLast(({ who }) => who === 'skill') ?? { text: '' }, asked.text)
  // "What was the revenue in October?", "and November?", "how much profit together?"
  const ofOther = isOfSame && isTold ? undefined : await otherOfEach(thinking, usesFor, each, slot)
  if (ofOther) return ofOther
  if (isOfSame) {
    const [first, second, ...more] = each.map(({ values }) => values)
    const held =
      !way.isSum && kind && isTime(kind) && first?.[slot] && second?.[slot] && !more.length
        ? comparedInOne(thinking, before.skill, second, {
            now: String(second[slot]),
            than: String(first[slot]),
          })
        : undefined
    const then = saidFor(thinking, before.skill, isTime)
    if (held) return [{ use: held }]
    const uses = each.map(({ values }) => toUse(before.skill, { ...values, ...then }))
    // "was I in on time yesterday?", "how many hours?", "total this month?": that month is one figure, and not two
    return slotApart(uses) ? uses.map(use => ({ use })) : undefined
  }
  return undefined
}

/** "How many leads does Fahim have?", "and Tasnim?", "how much did they sell together?" */
async function otherOfEach(
  { call, turn, asked, asIf }: Thinking,
  usesFor: UsesFor,
  each: Use[],
  slot: string,
) {
  const last = each.at(-1)
  const taken = turn.skills.find(({ name }) => name === last?.skill)?.takes[slot]
  const ofOne = withoutWay(asked.text)
    .replace(/\b(?:do|have)(?= they\b)/i, does => (/^do$/i.test(does) ? 'does' : 'has'))
    .replace(THEY, String(last?.values[slot]))
  const [use, ...others] = (await usesFor(asIf(ofOne))).uses
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  const same = slotsOf(skill).find(([, one]) => isForSame(one, taken))?.[0]
  return use && skill && same && !others.length && !changes(call, skill)
    ? each.map(({ values }) => ({ use: { ...use, values: { ...use.values, [same]: values[slot] } } }))
    : undefined
}

/** Of texts, only names of the same records are alike. */
const isForSame = (one: Slot, other?: Slot) =>
  one.kind === other?.kind &&
  (one.kind !== 'text' || one.names?.some(name => other.names?.includes(name)) === true)

const THEY = writtenSo('(?<![\\p{L}\\p{M}])(?:they|them|tara|ora|তারা|ওরা)(?![\\p{L}\\p{M}])')

/** What was asked last, and before it the same of others, in the order in which it was asked. */
export function askedInTurn({ turn, last }: Thinking): Use[] {
  const each: Use[] = []
  const uses = usesIn(turn.messages).toReversed()
  for (const use of uses) {
    if (use.skill !== last?.skill) break
    if (each.some(one => !slotApart([one, use]) && isSame(one, use))) continue
    if (each.length && !slotApart([use, ...each])) break
    each.unshift(use)
  }
  return each
}

const isSame = (one: Use, other: Use) => JSON.stringify(one.values) === JSON.stringify(other.values)

/** "What did we sell in October?", "and what did we spend?": nothing that can be added up */
export function isNextOfOther({ turn }: Thinking) {
  const [before] = turn.messages.filter(({ who }) => who === 'person').slice(-2)
  const groups = turn.messages.flatMap(said => (said.who === 'vexo' && said.uses?.length ? [said.uses] : []))
  return groups.length > 1 && (GOES_ON.test(before?.text ?? '') || isOfOtherAmount(turn))
}

/** "How much rent did we pay in December?", "salaries?", "together" */
function isOfOtherAmount({ messages }: Turn) {
  const asked =
    messages
      .filter(({ who }) => who === 'person')
      .at(-2)
      ?.text.trim() ?? ''
  const [one, other] = usesIn(messages).slice(-2)
  return /^\S+$/.test(asked) && one?.skill !== other?.skill && areBothAmounts(messages)
}

export const areBothAmounts = (messages: Said[]) => {
  const told = messages.filter(({ who }) => who === 'skill').slice(-2)
  return told.length > 1 && told.every(({ text }) => text.includes(TAKA))
}

export const NOT_ALIKE =
  'I can’t add up or compare what I told you last, as it isn’t the same kind of figure. Ask me in one sentence, with all that you mean.'
