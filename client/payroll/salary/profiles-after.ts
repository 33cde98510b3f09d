import type { PayProfile } from '../../../model/payroll/pay-profile'
import { inWords, type SentProfiles } from '../../../model/payroll/short-names'
import { mergeRows } from '../../core/merge-rows'

/** Everybody's profile after an answer, which may hold no more than what changed. */
export function profilesAfter(before: PayProfile[] = [], { emps, gone }: SentProfiles) {
  if (gone && !gone.length && !emps.length) return before
  const news = emps.map(inWords)
  if (!gone) return news
  const { known, added } = mergeRows(before, news)
  return [...known, ...added].filter(({ id }) => !gone.includes(id))
}
