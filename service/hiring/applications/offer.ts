import { bdMoment } from '../../../model/dates'
import { isSameName } from '../../../model/names'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { beginOfStay, People } from '../../people'
import { Applications, type StoredApplication } from './applications'

/** The application by which somebody was hired last: whoever comes back keeps those of their earlier stays. */
export const lastOfferTo = (call: ReadCall, personId: string) =>
  call.records(Applications).first({ personId, status: 'approved' }, { by: 'decidedAt', down: true })

/**
 * In People, whoever was hired before with the same proven address, which a work address may have replaced there. Their
 * name tells them from others who read the same mailbox.
 */
export const hiredBefore = (call: ReadCall, { candidate, name }: StoredApplication) =>
  call
    .records(Applications)
    .find({ candidate }, { by: 'decidedAt', down: true })
    .find(one => one.personId && isSameName(one.name, name))?.personId ?? ''

/** Whether whoever was hired through it has left again, so that they may apply for the same job anew. */
export function isStayOver(call: ReadCall, { id, status, personId, decidedAt }: Rec<StoredApplication>) {
  const person = status === 'approved' && call.records(People).get(personId)
  if (!person) return false
  // what was called off was a later offer, to come back
  if (person.joining.calledOff || lastOfferTo(call, personId)?.id !== id) return true
  // whoever was to come back and didn't left before this offer
  return person.status === 'Left' && person.lastDay >= dayOf(decidedAt)
}

/** Whether an offer still stands open to be withdrawn: what somebody worked under stays as it was. */
export function isOfferOpen(call: ReadCall, { id, personId, status, decidedAt }: Rec<StoredApplication>) {
  if (status !== 'approved') return false
  const person = call.records(People).get(personId)
  if (!person) return true
  // they were to come back and didn't: their record is again as it was when they left
  if (person.status === 'Left') return person.lastDay < dayOf(decidedAt)
  // the offer of an earlier stay, where the later one went with its job
  if (decidedAt < (beginOfStay(call, personId)?.at ?? '')) return false
  return !person.joining.calledOff && lastOfferTo(call, personId)?.id === id
}

const dayOf = (moment: string) => bdMoment(new Date(moment)).slice(0, 10)
