import { todayBd } from '../../../model/dates'
import { isOnStaff, type Person } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone, scopes } from '../../people'
import { plannedPerson, staffSince } from '../calendar'
import { timeSettings } from '../settings'

export interface SeenPerson {
  person: Readonly<Rec<Person>>
  /** a colleague: hours and "Away" is all the caller may know */
  isPeer: boolean
}

/**
 * Whose schedule the caller sees: those they answer for in full, and colleagues as far as the company shares.
 * Who has left is there for the days before.
 */
export function visibleStaff(call: ReadCall, since = todayBd(call.now)): SeenPerson[] {
  const scopeOf = scopes(call, 'time')
  const { scheduleAll } = timeSettings(call)
  const me = everyone(call).byId.get(call.me.id)
  return staffSince(call, since)
    .map(person => ({ person, isPeer: scopeOf(person.id) === 'directory' }))
    .filter(({ person, isPeer }) => !isPeer || scheduleAll || (me && isTeammate(me, person)))
}

/** That somebody has left is in the directory, which everybody sees: then it isn't a matter of rights. */
export function refuseSchedule(call: ReadCall, personId: string): never {
  const { byId, nameOf } = everyone(call)
  const person = byId.get(personId)
  return refuse(
    person && !isOnStaff(person)
      ? `${nameOf(personId)} no longer works here.`
      : "You can't see this person's schedule.",
    'forbidden',
  )
}

/** What their days follow from; that a colleague is about to leave is theirs to tell. */
export function plannedAsSeen(call: ReadCall, { person, isPeer }: SeenPerson) {
  const planned = plannedPerson(person)
  const isSecret = isPeer && (planned.end ?? '') >= todayBd(call.now)
  return isSecret ? { ...planned, end: '' } : planned
}

/** Their manager, who shares it with them, and who is in the same team. */
export function isTeammate(me: Readonly<Rec<Person>>, other: Readonly<Rec<Person>>) {
  if (other.id === me.managerId || me.otherManagerIds.includes(other.id)) return true
  if (me.managerId && other.managerId === me.managerId) return true
  return Boolean(me.team) && other.team === me.team
}
