import type { SchemeAudience } from '../../../model/incentives/scheme'
import { isOnStaff } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { isFor } from '../earn/is-for'
import { isOnIn, switches } from '../earners/switches'
import { earnerIn } from '../statements/month-facts-of'

/** Ids of those who work here, are switched on in a month and belong to an audience then. */
export const coveredBy = (call: ReadCall, audience: SchemeAudience, month: string) =>
  everyone(call).list.flatMap(person =>
    isOnStaff(person) &&
    isOnIn(switches(call).get(person.id), month) &&
    isFor(audience, earnerIn(call, person, month))
      ? person.id
      : [],
  )
