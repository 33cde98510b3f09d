import type { AudiencePerson } from '../../../model/notices/audience'
import type { AudienceGroup } from '../../../model/notices/methods'

/** How many people are in each team; those without one count with their department. */
export function teamCounts(people: AudiencePerson[], departments: AudienceGroup[]) {
  const names = new Map(departments.map(({ id, name }) => [id, name]))
  const teamOf = ({ team, departmentIds }: AudiencePerson) =>
    team || names.get(departmentIds[0] ?? '') || 'No team'
  const counts = new Map<string, number>()
  for (const person of people) counts.set(teamOf(person), (counts.get(teamOf(person)) ?? 0) + 1)
  return { teamOf, counts }
}
