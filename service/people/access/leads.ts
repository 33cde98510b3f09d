import type { LeadsLevel } from '../../../model/people/access-levels'
import type { Person } from '../../../model/people/person'
import { plural } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { leftWith } from '../leaving/hand-over'

/** A level of work on leads for somebody, unless their role or their open leads forbid it. */
export function leadsChange(call: ReadCall, person: Rec<Person>, leads: LeadsLevel): Pick<Person, 'leads'> {
  if (leads !== 'Off' && person.role === 'guest')
    refuse("Guests can't work on leads. Change their role first.")
  const open = leads === 'Off' ? leftWith(call, person.id, 'leads') : 0
  if (open) refuse(`${person.name} still has ${plural(open, 'open lead')}. Give them to someone else first.`)
  return { leads }
}
