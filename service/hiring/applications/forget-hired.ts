import type { PeopleEvents } from '../../../model/people/events'
import type { ChangeCall } from '../../kernel/call'
import { Applications } from './applications'

/** Somebody who was hired never started, and their record in People is gone. */
export function forgetHired(call: ChangeCall, { person }: PeopleEvents['person.erased']) {
  for (const { id } of call.records(Applications).find({ personId: person }))
    call.records(Applications).change(id, { personId: '' })
}
