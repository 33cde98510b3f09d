import { groupBy } from '../../../model/group-by'
import { type FairnessFigures, NO_GENDER } from '../../../model/hiring/analytics'
import { percentOf } from '../../../model/numbers'
import type { Applicant } from './applicants'

/** Rates of fewer mislead. */
const ENOUGH_SENT = 20
/** The answer of fewer would tell who gave it. */
const SMALLEST_GROUP = 5
const FOUR_FIFTHS = 0.8

/**
 * Whether applicants are hired alike, whatever they answered to the optional question. Only those decided on are counted:
 * two periods that differ by one applicant would else tell the answer of somebody who is still reviewed blind.
 */
export function fairnessFigures(
  applicants: Pick<Applicant, 'id' | 'status' | 'submittedAt'>[],
  genderOf: (application: string) => string | undefined,
): FairnessFigures {
  const sent = applicants.filter(({ submittedAt }) => submittedAt)
  if (sent.length < ENOUGH_SENT) return { hidden: true, n: sent.length, groups: [], fourFifths: null }
  const decided = sent.filter(({ status }) => status === 'approved' || status === 'rejected')
  const groups = [...groupBy(decided, ({ id }) => genderOf(id) || NO_GENDER)]
    .filter(([, some]) => some.length >= SMALLEST_GROUP)
    .map(([gender, some]) => {
      const approved = some.filter(({ status }) => status === 'approved').length
      return { gender, applicants: some.length, approved, share: approved / some.length }
    })
    .sort((one, other) => other.applicants - one.applicants)
  const shares = groups.flatMap(({ gender, share }) => (gender === NO_GENDER ? [] : share))
  const highest = Math.max(0, ...shares)
  return {
    ...{ hidden: false, n: sent.length },
    groups: groups.map(({ share, ...group }) => ({
      ...group,
      rate: percentOf(group.approved, group.applicants),
    })),
    // where nobody was hired, there is nothing to compare
    fourFifths: shares.length < 2 || !highest ? null : shares.every(share => share >= FOUR_FIFTHS * highest),
  }
}
