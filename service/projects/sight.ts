import { outranks } from '../../model/access'
import type { Person } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import { refuse, refuseUnseen } from '../kernel/refusal'
import { roleIn } from '../kernel/rights'
import type { Rec } from '../kernel/store/kind'
import type { Where } from '../kernel/store/where'
import { everyone } from '../people'
import { Follows, type Item, Items } from './items/items'
import { Teams, type TeamWithPeople, teams } from './teams/teams'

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

/** The items that the caller may open, for `find`, `page`, `count` and `totals`. It may use `any`. */
export function seenItems(call: ReadCall, { isOwner, isStaff, open } = sightOf(call)): Where<Item> {
  if (isOwner) return {}
  return { any: [...(isStaff ? [{ teamId: { in: [...open] } }] : []), ...ownItems(call, isStaff)] }
}

/** What they were given, made or follow, whichever team's it is; each way finds by an index of its own. */
export function ownItems(call: ReadCall, isStaff: boolean): Where<Item>[] {
  const { id } = call.me
  if (!isStaff) return [{ assigneeId: id }]
  const followed = call.records(Follows).find({ person: id })
  return [{ assigneeId: id }, { creatorId: id }, { id: { in: followed.map(({ item }) => item) } }]
}

/** The same for a single one. */
export function seesItem(call: ReadCall, item: Item, { isOwner, isStaff, open } = sightOf(call)) {
  const { id } = call.me
  if (isOwner || item.assigneeId === id) return true
  return isStaff && (open.has(item.teamId) || item.creatorId === id || item.watchers.includes(id))
}

/** An item that the caller may open, by its id or by its key as people type it. */
export function needItem(call: ReadCall, idOrKey: string): Rec<Item> {
  const item = call.records(Items).get(idOrKey)
  return (item && seesItem(call, item) ? item : seenItemWithKey(call, idOrKey)) ?? refuseUnseen()
}

export function seenItemWithKey(call: ReadCall, key: string) {
  const item = itemWithKey(call, key)
  return item && seesItem(call, item) ? item : undefined
}

function itemWithKey(call: ReadCall, key: string) {
  const [, code, no] = /^([a-z\d]+)\s*-\s*(\d{1,9})$/i.exec(key.trim()) ?? []
  const team = code && call.records(Teams).first({ key: code.toUpperCase() })
  return team ? call.records(Items).first({ teamId: team.id, no: Number(no) }) : undefined
}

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
