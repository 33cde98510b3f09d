import { joinNames } from '../../../model/names'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone, whoMay } from '../../people'
import { JobEditions } from '../jobs/editions'
import { Jobs } from '../jobs/jobs'
import { Applications, type StoredApplication } from './applications'
import { noteEvent, withNote } from './trail'

/** Turned down by mistake: it can be decided again, and nobody hears of it until then. */
export function reopen(call: ChangeCall, applicant: Rec<StoredApplication>, reason: string) {
  const refusal = whyOthersReopen(call, applicant)
  if (refusal) refuse(refusal, 'forbidden')
  const { id, submittedAt } = applicant
  call.records(Applications).change(
    id,
    {
      // whoever never sent it goes on where they were
      ...{ status: submittedAt ? 'in_review' : 'started', decidedAt: '', decidedBy: '' },
      isBlind: isOfBlindJob(call, applicant),
    },
    reason,
  )
  noteEvent(call, id, { kind: 'reopened', text: withNote('Brought back to review', reason) })
}

/**
 * A decision shows who a blind application is from. Whoever took it, or takes the next one, could do so only to look: that
 * it was a mistake is for somebody else to say, wherever the company has somebody. Empty where the caller can.
 */
export function whyOthersReopen(call: ReadCall, applicant: Rec<StoredApplication>) {
  if (!isOfBlindJob(call, applicant)) return ''
  const deciding = [call.records(Jobs).need(applicant.job).managerId, applicant.decidedBy]
  if (!deciding.includes(call.me.id)) return ''
  const others = whoMay(call, 'hiring.reopen', 'admin').filter(id => !deciding.includes(id))
  if (!others.length) return ''
  const names = joinNames(others.slice(0, 3).map(everyone(call).nameOf), 'or')
  return `This was a blind review, and you know by now who it is. Ask ${names} to reopen it.`
}

const isOfBlindJob = (call: ReadCall, { edition }: StoredApplication) =>
  call.records(JobEditions).need(edition).review.blind
