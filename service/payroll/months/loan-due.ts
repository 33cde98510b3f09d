import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { advancesBesidePay } from '../../money'
import { paidUnder } from '../profiles/paid-under'
import type { StoredProfile } from '../profiles/profile-records'
import { Runs } from './month-records'
import { countedLines } from './runs'

/**
 * What a month keeps back of somebody's loan: as typed, and no more than is left of what other sheets or the books know as
 * given. Of a loan that neither knows, it goes on until somebody types otherwise.
 */
export function loanDue(call: ReadCall, month: string) {
  const open = openLoans(call, month)
  return (profile: Rec<StoredProfile>) => {
    const { loan } = profile
    const { isKnown, left, most } = loan ? open(profile) : NONE
    return isKnown ? Math.min(loan, left, most) : loan
  }
}

/** What is left of somebody's advances after all sheets, as far as these or the books know of any. */
export const loanLeft = (call: ReadCall, profile: Rec<StoredProfile>) => openLoans(call, '')(profile).left

/** What is open of advances, by all sheets but this month's. */
function openLoans(call: ReadCall, month: string) {
  const counted = countedLines(call)
  const besidePay = advancesBesidePay(call)
  const idsOf = paidUnder(call)
  const runs = call.records(Runs).find({ month: { from: '' } })
  const madeAt = new Map(runs.map(({ id, filledAt }) => [id, filledAt]))

  return ({ id, person, setBy }: Rec<StoredProfile>): OpenLoan => {
    const ids = idsOf(id)
    const beside = besidePay(person).map(one => ({ ...one, back: 0, isSince: false }))
    const firsts = ids.flatMap(
      profile => counted.first({ profile, 'bonusSplit.adv': { from: 1 } }, { by: 'month' }) ?? [],
    )
    const known = [...beside, ...firsts]
    if (!known.length) return NONE
    const typedAt = setBy?.loan?.at ?? ''
    const [from] = [typedAt.slice(0, 7), ...known.map(one => one.month)].sort()
    const lines = ids.flatMap(profile => counted.find({ profile, month: { from } }))
    const onSheets = lines.map(line => ({
      month: line.month,
      amount: line.bonusSplit.adv ?? 0,
      back: line.loan - (line.overpaid?.amount ?? 0),
      isSince: (madeAt.get(line.run) ?? '') > typedAt,
    }))
    let left = 0
    let most = Number.POSITIVE_INFINITY
    /** or for one that was given elsewhere: when it was first kept back, nothing else was open */
    let isForKnown: boolean | undefined
    const moves = [...beside, ...onSheets.filter(one => one.month !== month)]
    for (const { amount, back, isSince, ...of } of moves.toSorted((a, b) => a.month.localeCompare(b.month))) {
      if (of.month > month) most = Math.min(most, left)
      if (isSince && amount) isForKnown = true
      else if (isSince && back) isForKnown ??= left > 0
      left = Math.max(0, left + amount - back)
    }
    return { isKnown: isForKnown ?? left > 0, left, most }
  }
}

interface OpenLoan {
  /** what is typed in their profile is kept back for these */
  isKnown: boolean
  left: number
  /** as much as is open from the month on: what is lent later isn't kept back before */
  most: number
}

const NONE: OpenLoan = { isKnown: false, left: 0, most: 0 }
