import type { PeopleEvents } from '../../../model/people/events'
import type { ChangeCall } from '../../kernel/call'
import { everyone } from '../../people'
import { Applications } from './applications'
import { eraseApplicant } from './erase-applicant'

/** Somebody who was hired never started, and their record in People is gone. */
export function forgetHired(call: ChangeCall, { person }: PeopleEvents['person.erased']) {
  for (const { id } of call.records(Applications).find({ personId: person }))
    call.records(Applications).change(id, { personId: '' })
}

/** Somebody deletes their account: what they sent to be hired tells who they are as well. */
export function eraseHired(call: ChangeCall, { person }: Pick<PeopleEvents['person.forgetting'], 'person'>) {
  for (const applicant of call.records(Applications).find({ personId: person, purgedAt: '' }))
    eraseApplicant(call, applicant, 'they deleted their account')
}

/** Of those who did so before. */
export function eraseHiredBefore(call: ChangeCall) {
  for (const { id, isForgotten } of everyone(call).byId.values())
    if (isForgotten) eraseHired(call, { person: id })
}
