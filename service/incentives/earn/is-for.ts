/*
 * Decides whether a scheme's audience takes in a person: a single matching criterion is enough,
 * and an audience that sets none fits nobody.
 */
import type { SchemeAudience } from '../../../model/incentives/scheme'
import type { Earner } from './month-facts'

export function isFor(audience: SchemeAudience, person: Omit<Earner, 'isOn' | 'lastDay'>) {
  const { everyone, worksLeads, fns, teams, roles, people } = audience
  return (
    everyone ||
    (worksLeads && person.worksLeads) ||
    people.includes(person.id) ||
    fns.includes(person.fn) ||
    teams.includes(person.team) ||
    roles.includes(person.role)
  )
}
