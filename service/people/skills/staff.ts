import { hasStarted, isOnStaff } from '../../../model/people/person'
import type { Work } from '../../kernel/skill'
import { whoDoes } from './departments-called'

/** Everybody who works here now. */
export const staffOf = async (work: Work) =>
  (await work.ask('people.dir')).filter(person => isOnStaff(person) && hasStarted(person) && !person.isGuest)

/** Those of them who do that kind of work, whatever their departments are called. */
export async function staffDoing(work: Work, called: string) {
  const staff = await staffOf(work)
  const byName = new Map(staff.map(one => [one.name, one]))
  return whoDoes(staff, called, ({ reportsTo }) => byName.get(reportsTo))
}
