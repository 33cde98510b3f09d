/*
 * Sums up a company's staff for an outline: its owners, a few counts and whether it has got going.
 * One pass over the staff list feeds every figure, except that `verified` also looks into the
 * session table.
 */
import { hasStarted, isOnStaff } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import type { Module } from '../kernel/module'
import { everyone } from './everyone'
import { People } from './people'

export const outline: Module['outline'] = {
  of: [People],
  read(call) {
    const people = everyone(call).list.filter(isOnStaff)
    // Founders sort first: if only `other` is one, 1 - 0 is positive and puts it ahead.
    const owners = people
      .filter(person => person.role === 'owner' && person.signIn && hasStarted(person))
      .sort((one, other) => Number(other.founder) - Number(one.founder))
    // `people` leaves out those who haven't started, while `activated` counts before that filter.
    // One person at work and one still joining on the staff list give `people` 1 and `activated`
    // true.
    return {
      owners: owners.map(({ name, email }) => ({ name, email })),
      people: people.filter(hasStarted).length,
      active: people.filter(({ signIn }) => signIn).length,
      verified: owners.some(({ id }) => hasCome(call, id)),
      activated: people.length > 1,
    }
  },
}

const hasCome = ({ company }: ReadCall, person: string) =>
  Boolean(company.db.get('SELECT 1 FROM session WHERE person = ?', person))
