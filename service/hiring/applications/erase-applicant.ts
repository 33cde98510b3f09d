import type { ChangeCall } from '../../kernel/call'
import { keepErased } from '../../kernel/deletions'
import type { Rec } from '../../kernel/store/kind'
import { Applications, type StoredApplication } from './applications'
import { forgetElsewhere, removeAnswers } from './remove-applicants'
import { Reviews } from './reviews'
import { noteEvent } from './trail'

export function eraseApplicant(call: ChangeCall, applicant: Rec<StoredApplication>, why: string) {
  forgetApplicant(call, applicant, why)
  keepErased(call, 'applicant', [applicant.uid])
}

/** Where an older copy brought them back; by their `uid`, as it would also give the next one the same id. */
export function eraseApplicantAgain(call: ChangeCall, uid: string) {
  const applicant = call.records(Applications).first({ uid })
  if (applicant && !applicant.purgedAt)
    forgetApplicant(call, applicant, 'once more, as an older copy had brought it back')
}

/** Removes all that tells who somebody was. What counts them stays, so that the past keeps its numbers. */
function forgetApplicant(call: ChangeCall, applicant: Rec<StoredApplication>, why: string) {
  const { id } = applicant
  removeAnswers(call, id)
  for (const review of call.records(Reviews).find({ application: id }))
    call.records(Reviews).change(review.id, { note: '' })
  const at = call.now.toISOString()
  const applications = call.records(Applications)
  applications.change(id, {
    ...{ candidate: '', name: '', email: '', phone: '', isBlind: false },
    ...{ purgedAt: at, unrecordedAt: at },
  })
  // its history tells them all again
  applications.forget(id)
  forgetElsewhere(call, applicant)
  noteEvent(call, id, { kind: 'erased', text: `Personal data removed: ${why}` })
}
