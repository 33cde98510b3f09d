import { monthStart, todayBd } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'

/** "৳12,34,567"; nothing for none, so that words can stand in its place */
export const gradeTaka = (amount: number | null) => (amount === null ? '' : formatTaka(amount))

/** What a grade may not give, or nobody pays. */
export const orOff = (amount: number) => (amount ? gradeTaka(amount) : 'Off')

/** "৳1.5 lakh", "৳35k": for the scale of a ladder */
export function compactTaka(amount: number) {
  if (amount < 1000) return `৳${amount}`
  if (amount < 100_000) return `৳${Math.round(amount / 1000)}k`
  return `৳${(amount / 100_000).toFixed(amount % 100_000 ? 1 : 0)} lakh`
}

/** When pay moves unless somebody says otherwise. */
export const firstOfNextMonth = (now: Date | number = Date.now()) => monthStart(todayBd(now), 1)
