import { bdMoment } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { People } from '../../people'
import { Applications, type StoredApplication } from './applications'

/** The application by which somebody was hired last: whoever comes back keeps those of their earlier stays. */
export const lastOfferTo = (call: ReadCall, personId: string) =>
  call.records(Applications).first({ personId, status: 'approved' }, { by: 'decidedAt', down: true })

/** Whether whoever was hired through it has left again, so that they may apply for the same job anew. */
export function isStayOver(call: ReadCall, { status, personId, decidedAt }: StoredApplication) {
  const person = status === 'approved' && call.records(People).get(personId)
  if (!person) return false
  const hiredOn = bdMoment(new Date(decidedAt)).slice(0, 10)
  const { formerStays, lastDay } = person
  return [...formerStays, ...(person.status === 'Left' ? [{ to: lastDay }] : [])].some(
    ({ to }) => to >= hiredOn,
  )
}

/** Whether an offer still stands open to be withdrawn: what somebody worked under stays as it was. */
export function isOfferOpen(call: ReadCall, { id, personId, status, decidedAt }: Rec<StoredApplication>) {
  if (status !== 'approved') return false
  const person = call.records(People).get(personId)
  if (!person) return true
  // they were to come back and didn't: their record is again as it was when they left
  if (person.status === 'Left') return person.lastDay < bdMoment(new Date(decidedAt)).slice(0, 10)
  return !person.joining.calledOff && lastOfferTo(call, personId)?.id === id
}
