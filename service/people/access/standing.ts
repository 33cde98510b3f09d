import type { Person } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'

/**
 * Whether the caller may decide on somebody's access or end their time here: never on their own, on the founder's
 * or, without being an owner, on an owner's. So the company always keeps an owner.
 */
export const mayDecideOn = (call: ReadCall, person: Rec<Person>) => !obstacle(call, person)

export function checkMayDecideOn(call: ReadCall, person: Rec<Person>) {
  const sentence = obstacle(call, person)
  if (sentence) refuse(sentence, 'forbidden')
}

function obstacle({ me }: ReadCall, { id, name, role, founder }: Rec<Person>) {
  if (id === me.id) return "You can't do this for yourself. Ask another owner."
  if (founder) return `${name} is the founder. Only they can hand that role on.`
  return role === 'owner' && me.role !== 'owner' ? `${name} is an owner. Ask another owner.` : undefined
}
