import { hasStarted, isOnStaff } from '../../../model/people/person'
import type { DirectoryPerson } from '../../../model/people/profile'
import type { Work } from '../../kernel/skill'
import { whoDoes } from './departments-called'

/** Everybody who works here now. */
export const staffOf = async (work: Work) =>
  (await work.ask('people.dir')).filter(
    person => isOnStaff(person) && hasStarted(person) && !hasGone(person) && !person.isGuest,
  )

/** Whoever has had their last day is gone, as People insights count them, whatever is still to be done about it. */
export const hasGone = ({ status, isGone }: DirectoryPerson) => status === 'Left' || isGone === true

/** Those of them who do that kind of work, whatever their departments are called. */
export async function staffDoing(work: Work, called: string) {
  const staff = await staffOf(work)
  const byName = new Map(staff.map(one => [one.name, one]))
  return whoDoes(staff, called, ({ reportsTo }) => byName.get(reportsTo))
}

/** All who report to whoever is called so, also through others; nobody where that may be several. */
export async function staffUnder(work: Work, called: string) {
  const staff = await staffOf(work)
  const [lead, ...others] = work.called(staff, ({ name }) => name, called)
  if (!lead || others.length) return []
  return reportingTo(staff, [lead]).filter(one => one !== lead)
}

/** Some people with all who report to them, also through others */
export function reportingTo(staff: DirectoryPerson[], leads: DirectoryPerson[]) {
  const team = new Set(leads)
  // grows while it is walked
  for (const { name } of team) for (const one of staff) if (one.reportsTo === name) team.add(one)
  return [...team]
}
