import type { DesignerOptions, SchemeAudience } from '../../../../model/incentives/scheme'

/** Those of the company whom a scheme is for today; who works leads is known to the service alone. */
export const whoMatches = (
  { everyone, fns, teams, roles, people: named }: SchemeAudience,
  people: DesignerOptions['people'],
) =>
  people.filter(
    ({ id, fn, team, role }) =>
      everyone || named.includes(id) || fns.includes(fn) || teams.includes(team) || roles.includes(role),
  )
