import type { Person } from '../../model/people/person'
import type { ChangeCall } from '../kernel/call'
import { People } from './people'

type NewPerson = Pick<Person, 'name' | 'email' | 'role'> & Partial<Person>

export function addPerson(call: ChangeCall, person: NewPerson) {
  const added = call.records(People).add({
    title: '',
    signIn: true,
    gender: '',
    access: { areas: {}, deny: [] },
    ...person,
    email: person.email.toLowerCase(),
  })
  call.listAddress(added.email)
  return added
}
