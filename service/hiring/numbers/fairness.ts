import { type FairnessFigures, NO_GENDER } from '../../../model/hiring/analytics'
import { percentOf } from '../../../model/numbers'
import type { Applicant } from './applicants'

/** Rates of fewer mislead. */
const ENOUGH_SENT = 20
/** The answer of fewer would tell who gave it. */
const SMALLEST_GROUP = 5
const FOUR_FIFTHS = 0.8

export function countFairness(
  applicants: Pick<Applicant, 'id' | 'status' | 'submittedAt'>[],
  genderOf: (application: string) => string | undefined,
) {
  const groups = new Map<string, { applicants: number; approved: number }>()
  let sent = 0
  for (const { id, status, submittedAt } of applicants) {
    if (!submittedAt) continue
    sent++
    if (status !== 'approved' && status !== 'rejected') continue
    const gender = genderOf(id) || NO_GENDER
    const group = groups.get(gender) ?? { applicants: 0, approved: 0 }
    groups.set(gender, group)
    group.applicants++
    if (status === 'approved') group.approved++
  }
  return { sent, groups }
}

/**
 * Whether applicants are hired alike, whatever they answered to the optional question. Only those decided on are counted:
 * two periods that differ by one applicant would else tell the answer of somebody who is still reviewed blind.
 */
export function fairnessFigures({
  sent,
  groups: decided,
}: ReturnType<typeof countFairness>): FairnessFigures {
  if (sent < ENOUGH_SENT) return { hidden: true, n: sent, groups: [], fourFifths: null }
  const groups = [...decided]
    .filter(([, { applicants }]) => applicants >= SMALLEST_GROUP)
    .map(([gender, group]) => ({ gender, ...group, share: group.approved / group.applicants }))
    .sort((one, other) => other.applicants - one.applicants)
  const shares = groups.flatMap(({ gender, share }) => (gender === NO_GENDER ? [] : share))
  const highest = Math.max(0, ...shares)
  return {
    ...{ hidden: false, n: sent },
    groups: groups.map(({ share, ...group }) => ({
      ...group,
      rate: percentOf(group.approved, group.applicants),
    })),
    // where nobody was hired, there is nothing to compare
    fourFifths: shares.length < 2 || !highest ? null : shares.every(share => share >= FOUR_FIFTHS * highest),
  }
}
