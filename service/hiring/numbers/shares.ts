import type { FunnelCount, Spread } from '../../../model/hiring/analytics'
import { percentOf, quantile, toTenth } from '../../../model/numbers'

/** A whole per cent; nothing of nobody. */
export const shareOf = (part: number, whole: number) => (whole ? percentOf(part, whole) : null)

const HOUR = 3_600_000
export const hoursBetween = (from: string, to: string) => (Date.parse(to) - Date.parse(from)) / HOUR
export const daysFrom = (from: string, to: string) => hoursBetween(from, to) / 24

export function middleOf(numbers: number[]) {
  const middle = quantile(numbers, 0.5)
  return middle === null ? null : toTenth(middle)
}

export function spreadOf(numbers: number[]): Spread {
  const late = quantile(numbers, 0.75)
  return { median: middleOf(numbers), p75: late === null ? null : toTenth(late) }
}

export type Stage = Pick<FunnelCount, 'key' | 'label' | 'n'>

/** Each stage as a share of the one before it. */
export const withShares = (stages: Stage[]): FunnelCount[] =>
  stages.map((stage, at) => {
    const before = stages[at - 1]?.n ?? 0
    // more people may begin than pages were opened, such as through a link to the form itself
    const conv = shareOf(Math.min(stage.n, before), before)
    return { ...stage, conv, drop: conv === null ? null : 100 - conv }
  })

/** How many reach each stage and all those before it. */
export function reaching<Someone>(
  people: Someone[],
  stages: [key: string, label: string, reaches: (someone: Someone) => boolean][],
): Stage[] {
  let left = people
  return stages.map(([key, label, reaches]) => {
    left = left.filter(reaches)
    return { key, label, n: left.length }
  })
}

export function countBy<Item, Key>(list: readonly Item[], keyOf: (item: Item) => Key) {
  const counts = new Map<Key, number>()
  for (const item of list) counts.set(keyOf(item), (counts.get(keyOf(item)) ?? 0) + 1)
  return counts
}
