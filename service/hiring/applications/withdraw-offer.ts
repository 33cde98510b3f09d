import type { PeopleEvents } from '../../../model/people/events'
import { hasStarted } from '../../../model/people/person'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { callOffJoining, People } from '../../people'
import { mailOfferWithdrawn } from './applicant-mails'
import { Applications, type StoredApplication } from './applications'
import { isOfferOpen, lastOfferTo } from './offer'
import { noteEvent, withNote } from './trail'

/** They don't join after all. Their record in People stays until somebody removes it there. */
export function withdrawOffer(call: ChangeCall, applicant: Rec<StoredApplication>, reason: string) {
  const { personId } = applicant
  const joiner = call.records(People).get(personId)
  if (joiner && hasStarted(joiner) && joiner.status !== 'Left')
    refuse(`${joiner.name} works here by now. Start their leaving checklist on their profile instead.`)
  callOffJoining(call, personId)
  endOffer(call, applicant, reason, { decidedBy: call.me.id, decidedAt: call.now.toISOString() })
  mailOfferWithdrawn(call, applicant)
}

function endOffer(
  call: ChangeCall,
  { id, personId }: Rec<StoredApplication>,
  reason: string,
  decided: Partial<StoredApplication> = {},
) {
  call.records(Applications).change(id, { status: 'rejected', ...decided }, reason)
  noteEvent(call, id, { kind: 'rejected', text: withNote('Offer withdrawn', reason) })
  call.tell('offer.withdrawn', { application: id, person: personId, reason })
}

const DELETED = 'Deleted from Joining'

/** Nobody goes on reading that they got the job once People deleted them from Joining. */
export function withdrawOfferTo(call: ChangeCall, { person }: PeopleEvents['person.uninvited']) {
  const hired = lastOfferTo(call, person)
  if (hired && isOfferOpen(call, hired)) withdrawOffer(call, hired, DELETED)
}

/** Of those who were deleted before that was done; by now, a mail would only surprise them. */
export function endEarlierOffers(call: ChangeCall) {
  const isDeleted = ({ personId }: StoredApplication) => {
    const person = call.records(People).get(personId)
    return !person || (person.status === 'Left' && !person.removed)
  }
  for (const applicant of call.records(Applications).find({ status: 'approved' }))
    if (isDeleted(applicant) && isOfferOpen(call, applicant)) endOffer(call, applicant, DELETED)
}
