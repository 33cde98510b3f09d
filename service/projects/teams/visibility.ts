/*
 * Gathers, for each team that isn't archived, its item counts, its members and who can see its
 * work, along with the departments and the people on staff. Teams and people come from the shared
 * lookups, while the counts are two grouped queries over the items. Whether a person sees a team
 * is left to `admits`.
 */
import { isOnStaff } from '../../../model/people/person'
import type { WorkVisibility } from '../../../model/projects/visibility'
import type { ReadCall } from '../../kernel/call'
import { departmentNames, everyone } from '../../people'
import { Items, OPEN } from '../items/items'
import { admits } from '../sight'
import { shownAudience } from './audience'
import { teamOfDepartment, teams } from './teams'

/** Who can open which team's work now, for the owners who decide it. */
export function workVisibility(call: ReadCall): WorkVisibility {
  const { list, nameOf } = everyone(call)
  const names = departmentNames(call)
  const teamOf = teamOfDepartment(call)
  const people = list.filter(isOnStaff)
  // Guests stay in the list of people but are left out of `seenBy`.
  const staff = people.filter(({ role }) => role !== 'guest')
  const shown = [...teams(call).values()].filter(({ archived }) => !archived)
  const teamId = { in: shown.map(({ id }) => id) }
  // One grouped query each for open items and for the total, instead of two for every team; a team
  // without a count gets 0 below.
  const [open, total] = [OPEN, { from: '' }].map(
    closed =>
      new Map(
        call
          .records(Items)
          .totals(['teamId'], { where: { teamId, closed, archived: false } })
          .map(({ teamId, count }) => [teamId, count]),
      ),
  )
  return {
    teams: shown.map(team => ({
      id: team.id,
      name: team.name,
      key: team.key,
      color: team.color,
      open: open?.get(team.id) ?? 0,
      total: total?.get(team.id) ?? 0,
      dept: names.get(team.departmentId) ?? '',
      see: shownAudience(team.see, names),
      members: [...team.members],
      seenBy:
        team.see.mode === 'everyone'
          ? 'staff'
          : staff.filter(person => admits(team, person)).map(({ id }) => id),
    })),
    depts: [...names].map(([id, name]) => ({ name, team: teamOf(id) })),
    people: people.map(({ id, role, departmentIds }) => {
      // A department without a known name drops out here, so `dept` is the first one that has a
      // name.
      const depts = departmentIds.flatMap(department => names.get(department) ?? [])
      return { id, name: nameOf(id), role, dept: depts[0] ?? '', depts }
    }),
  }
}
