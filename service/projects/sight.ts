import { outranks } from '../../model/access'
import type { Person } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { roleIn } from '../kernel/rights'
import { fits } from '../kernel/store/fits'
import type { Rec } from '../kernel/store/kind'
import type { Where } from '../kernel/store/where'
import { everyone } from '../people'
import type { Item } from './items/items'
import { type TeamWithPeople, teams } from './teams/teams'

/** What of Projects the caller may open and change; teams by id. */
export interface Sight {
  isOwner: boolean
  isAdmin: boolean
  /** guests aren't: they see only what is given to them */
  isStaff: boolean
  /** whose work they see whole, and add to while the team isn't archived */
  open: ReadonlySet<string>
  /** in which they are, without archived ones */
  own: ReadonlySet<string>
  /** which they may change */
  managed: ReadonlySet<string>
}

export function sightOf(call: ReadCall): Sight {
  const { id, role } = call.me
  const acts = roleIn(call.me, 'projects')
  const isOwner = role === 'owner'
  const isStaff = acts !== 'guest'
  const person = everyone(call).byId.get(id)
  const all = isStaff ? [...teams(call).values()] : []
  const idsOf = (fits: (team: TeamWithPeople) => unknown) => new Set(all.filter(fits).map(team => team.id))
  return {
    isOwner,
    isAdmin: outranks(acts, 'admin'),
    isStaff,
    open: idsOf(team => isOwner || (person && admits(team, person))),
    own: idsOf(team => !team.archived && team.members.has(id)),
    managed: idsOf(({ leadId }) => isOwner || leadId === id),
  }
}

/** Whether somebody on staff sees all of a team's work. */
export function admits({ members, see }: TeamWithPeople, person: Rec<Person>) {
  if (person.role === 'owner' || members.has(person.id)) return true
  if (see.mode !== 'custom') return see.mode === 'everyone'
  return (
    see.people.includes(person.id) ||
    (see.roles as string[]).includes(person.role) ||
    see.profiles.includes(person.profileId) ||
    person.departmentIds.some(department => see.depts.includes(department))
  )
}

/** The items that the caller may open. */
export function seenItems(call: ReadCall, { isOwner, isStaff, open } = sightOf(call)): Where<Item> {
  if (isOwner) return {}
  return { any: [...(isStaff ? [{ teamId: { in: [...open] } }] : []), ...ownItems(call, isStaff)] }
}

/** What they were given, made or follow, whichever team's it is; each way finds by an index of its own. */
export function ownItems({ me: { id } }: ReadCall, isStaff: boolean): Where<Item>[] {
  return isStaff ? [{ assigneeId: id }, { creatorId: id }, { watchers: { has: id } }] : [{ assigneeId: id }]
}

/** The same for one at hand, where the caller's sight is known already. */
export const seesItem = (call: ReadCall, item: Rec<Item>, sight = sightOf(call)) =>
  fits(seenItems(call, sight))(item)

/** Where the caller's work starts unless they say otherwise: in their own team, if they have one. */
export function homeTeam(call: ReadCall, { own, open } = sightOf(call)) {
  return [...own, ...open].find(id => !teams(call).get(id)?.archived) ?? ''
}

/** A team that the caller works in: there they add items, and move others to. */
export function needOpenTeam(call: ReadCall, id: string) {
  const team = teams(call).get(id)
  if (!team || team.archived || !sightOf(call).open.has(id))
    return refuse("You don't work in this team. Choose one that is open to you.", 'notfound')
  return team
}

/** Guests say how their work stands and talk about it; the rest is for people on staff. */
export function checkIsStaff(call: ReadCall) {
  if (!sightOf(call).isStaff)
    refuse('You can change the status of this, and comment. Ask a colleague for anything else.', 'forbidden')
}
