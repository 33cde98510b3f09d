import { type Poisha, poisha } from '../poisha'

/** What one payment settles of something open; what was kept of it for the government never moved. */
export interface PaidPart {
  amount_p: Poisha
  vds_p: Poisha
  tds_p: Poisha
}

/** An invoice, a debt or an expected payment that a bank line can pay, all of it or a part. */
export interface PayableItem {
  key: string
  label: string
  remaining_p: Poisha
  /** the contact; one payment settles what is open with one of them */
  party_id: string
  /** VAT and tax can be kept of it: what it usually comes to when all of it is paid */
  kept?: Omit<PaidPart, 'amount_p'>
}

export const movedFor = ({ amount_p, vds_p, tds_p }: PaidPart) => poisha(amount_p - vds_p - tds_p)

/**
 * Where the rest of a line can go: what moved beyond that which it pays, or, below nothing, what is missing of it.
 * Only a customer who is known can have paid ahead.
 */
export function restAccounts(dir: 'in' | 'out', rest: number, party: string | undefined) {
  if (dir === 'in') return rest > 0 ? [...(party ? ['2210'] : []), '7030'] : ['7010', '7030']
  return rest > 0 ? ['7020', '7010', '7030', '1220'] : ['7030']
}

/** Shares what moved among what it pays, one after the other: the last one is paid in part where it doesn't reach. */
export function spreadPayment(
  moved: number,
  items: PayableItem[],
  { keeps }: { keeps: boolean },
): Record<string, PaidPart> {
  let left = Math.max(0, moved)
  const parts = items.map(({ key, remaining_p, kept }) => {
    const { vds_p, tds_p } = (keeps && kept) || { vds_p: 0, tds_p: 0 }
    const whole = remaining_p - vds_p - tds_p
    const reached = Math.min(left, whole)
    const partOf = (amount: number) => (whole > 0 ? Math.round((amount * reached) / whole) : amount)
    left -= reached
    const [amount, vds] = [partOf(remaining_p), partOf(vds_p)]
    return [
      key,
      { amount_p: poisha(amount), vds_p: poisha(vds), tds_p: poisha(amount - vds - reached) },
    ] as const
  })
  return Object.fromEntries(parts)
}
