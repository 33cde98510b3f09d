import type { EarnedLine } from './earned-line'
import type { MonthFacts, SoldThing } from './month-facts'

/** How a sale stood, and the first month whose statement knows it so. */
interface Version {
  since: string
  as: SoldThing
}

/** First one first; the first of all is known from the beginning. */
export function versionsOf(
  sale: SoldThing,
  { countsIn }: Pick<MonthFacts, 'countsIn'>,
  taken: readonly EarnedLine[],
): Version[] {
  const stood = asItStood(sale, taken)
  return stood.map(({ as, from }, at) => {
    const before = stood[at - 1]
    return { as, since: before ? countsIn(touchedSince(before.as, as), from) : '' }
  })
}

/** The first day of which something else is known: a sale that was none, or is one after all, never paid what it did before. */
export function touchedSince(old: SoldThing, now: SoldThing) {
  const isSameSale =
    old.reversedOn === now.reversedOn && old.paidOn === now.paidOn && old.product === now.product
  const [cancelled] = [old.cancelledOn, now.cancelledOn].filter(Boolean).sort()
  return (isSameSale && cancelled) || now.paidOn
}

/** Each with the moment from which on it was known. */
function asItStood({ was = [], ...now }: SoldThing, taken: readonly EarnedLine[]) {
  const { endedAt } = now
  const stood: { as: SoldThing; from: string }[] = []
  let from = ''
  for (const { until, ...as } of was) {
    stood.push({ from, as: { ...now, cancelledOn: '', ...as } })
    from = until
  }
  if (endedAt && endedAt !== from) {
    const ended = endBefore({ ...now, was }, taken)
    stood.push({ from, as: { ...now, cancelledOn: '', reversedOn: '', ...ended } })
    from = endedAt
  }
  return [...stood, { from, as: now }]
}

/** Of an end that earlier versions of VexoKX took back, nothing is left but what it cost. */
function endBefore({ id, was = [], ...now }: SoldThing, taken: readonly EarnedLine[]) {
  const cost = taken.findLast(line => line.sale === id)
  if (!cost || cost.amount > 0) return undefined
  const { cancelledOn } = cost
  if (!cancelledOn) return now.cancelledOn || now.reversedOn ? undefined : { reversedOn: now.paidOn }
  return [now, ...was].some(one => one.cancelledOn === cancelledOn) ? undefined : { cancelledOn }
}
