import { sumOf } from '../../../model/numbers'

/** In the order in which a month's are followed. */
const ORDER = ['lent', 'kept', 'returned', 'lentAnew'] as const

/** What changed somebody's loans in a month. */
export interface Move {
  month: string
  what: (typeof ORDER)[number]
  amount: number
  /** after somebody typed how much a month is to be kept back */
  isSince: boolean
  /** by sheets that were open when it was given back in cash */
  keptToo?: number
  /** somebody took off the sheet what was to be given back */
  isLeftOut?: boolean
}

/**
 * What was typed is for what was open by then, or lent since. If neither, it's for a loan that was given elsewhere; so it is
 * where two sheets kept it back before anything was lent. Who gives back in cash what a sheet keeps back as well gets that with
 * the next sheet, unless somebody takes it off there. Earlier versions kept the same sum back for good: so is that.
 */
export function whatIsLeft(moves: Move[], month: string): Left {
  const before = moves.filter(({ isSince }) => !isSince)
  const wasOpen = before.length < moves.length && whatIsLeft(before, month).left > 0
  let isKnown: boolean | undefined = wasOpen || undefined
  let left = 0
  let most = Number.POSITIVE_INFINITY
  let last = 0
  const early: number[] = []
  const inOrder = moves.toSorted(
    (a, b) => a.month.localeCompare(b.month) || ORDER.indexOf(a.what) - ORDER.indexOf(b.what),
  )
  for (const { month: of, what, amount, isSince, isLeftOut, keptToo = 0 } of inOrder) {
    if (what === 'lentAnew' || of > month) most = Math.min(most, left)
    if (what === 'returned') {
      left = Math.max(left - amount, Math.min(left, -keptToo))
    } else if (what === 'kept' && left > 0) {
      last = amount
      left = isKnown === false ? Math.max(0, left - amount) : left - amount
    } else if (what === 'kept') {
      if (isLeftOut) left = 0
      else if (amount && amount === last && (isSince ? isKnown : left < 0)) left -= amount
      if (isSince && amount && isKnown === undefined) early.push(amount)
    } else if (amount) {
      const ahead = sumOf(early)
      if (isSince) isKnown ??= early.length < 2 && ahead <= amount
      left += isKnown ? amount - ahead : amount
      early.length = 0
    }
  }
  return { isKnown: isKnown ?? left > 0, left, most }
}

export interface Left {
  /** what is typed in their profile is kept back for these */
  isKnown: boolean
  /** less than nothing where more was kept back */
  left: number
  /** as much as is open from the month on: what is lent later isn't kept back before */
  most: number
}
