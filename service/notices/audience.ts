/*
 * Works out whom a caller may write to, who is in an audience and how that audience is put into
 * words. The choices offered and the people actually reached both start from the same filtered
 * list, so a sender isn't offered somebody whom the filter would drop. Audiences are stored as
 * groups and ids and resolved against the people of the moment, which is why a merged department
 * has to be replaced in the notices still open.
 */
import { joinNames } from '../../model/names'
import {
  type AudiencePerson,
  type NoticeAudience,
  resolveAudience,
  sameAudience,
} from '../../model/notices/audience'
import type { AudienceGroup, NoticeOptions } from '../../model/notices/methods'
import type { Person } from '../../model/people/person'
import { plural } from '../../model/words'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { departmentNames, everyone, isPeopleAdmin, reachOf } from '../people'
import { Notices } from './notice-records'

const MOST_RECENT = 5
/** So many notices are looked through for whom somebody wrote to before. */
const LOOKED_THROUGH = 30

export function noticeOptions(call: ReadCall): NoticeOptions {
  // Groups and recent audiences are counted from this one list, so their numbers cover only people
  // the caller can reach.
  const people = reachable(call)
  const isCompany = writesToAll(call)
  return {
    canUrgent: isCompany,
    scope: isCompany ? 'company' : 'team',
    people,
    departments: groupsOf(people, ({ departmentIds }) => departmentIds, departmentNames(call)),
    teams: groupsOf(people, ({ team }) => (team ? [team] : [])),
    recent: recentAudiences(call, people),
  }
}

export const writesToAll = (call: ReadCall) => isPeopleAdmin(call)

/** Whom the caller may write to: everybody else who can open the app, or those of them whom they lead. */
function reachable(call: ReadCall, led = reachOf(call)?.in): AudiencePerson[] {
  const { list, nameOf } = everyone(call)
  // No list means no limit, while an empty list lets nobody through, because an empty array is
  // truthy and becomes an empty set.
  const ledIds = led && new Set(led)
  return list
    .filter(person => opensNotices(person) && person.id !== call.me.id && (!ledIds || ledIds.has(person.id)))
    .map(({ id, jobTitle, team, departmentIds }) => ({
      ...{ id, name: nameOf(id), title: jobTitle, team: team ?? '', departmentIds },
    }))
}

/** Whether somebody is among those to whom a notice to the company went. */
export function isAmong(call: ReadCall, audience: NoticeAudience, id: string) {
  const person = everyone(call).byId.get(id)
  if (!person || !opensNotices(person)) return false
  const { team = '', departmentIds } = person
  // Resolving against a list of one answers for that person alone. Unlike reachable, this neither
  // leaves out the caller nor asks whom they lead.
  return resolveAudience(audience, [{ id, team, departmentIds }]).length > 0
}

export const opensNotices = ({ signIn, role }: Pick<Person, 'signIn' | 'role'>) => signIn && role !== 'guest'

export const reachedBy = (call: ReadCall, audience: NoticeAudience, led?: string[]) =>
  resolveAudience(audience, reachable(call, led))

/** "Everyone", "Sewing and Line 3", "Karim Uddin and 4 others" */
export function audienceText(call: ReadCall, audience: NoticeAudience) {
  if (audience.everyone) return writesToAll(call) ? 'everyone' : `${call.me.name}'s team`
  const { nameOf } = everyone(call)
  const departments = departmentNames(call, { past: true })
  // Departments come first, then teams, then people. Names that can't be found are dropped before
  // counting, so they don't swell the number of others.
  const names = [
    ...(audience.departments ?? []).map(id => departments.get(id) ?? ''),
    ...(audience.teams ?? []),
    ...(audience.people ?? []).map(nameOf),
  ].filter(Boolean)
  // Five names give 3 here: the first two are written out and the rest become a count. Two names
  // or fewer are all written out.
  const more = names.length - MOST_NAMED
  return joinNames(more > 0 ? [...names.slice(0, MOST_NAMED), plural(more, 'other')] : names)
}

const MOST_NAMED = 2

/** What is still to go out, or shows just now, is for the department that another one went into. */
export function moveAudiences(call: ChangeCall, department: string, into: string) {
  const notices = call.records(Notices)
  // Posted notices that have ended are left out and keep the old department.
  const open = [
    ...notices.find({ state: { in: ['draft', 'pending', 'declined'] } }),
    ...notices.find({ state: 'posted', endsAt: { from: call.now.toISOString() } }),
  ]
  for (const { id, audience: before, sentAt } of open) {
    if (!before.departments?.includes(department)) continue
    // The target is filtered out too, so that it can't appear twice: moving a into b turns [a, b,
    // c] into [c, b].
    const others = before.departments.filter(one => one !== department && one !== into)
    const audience = { ...before, departments: [...others, into] }
    // Once sent, a notice keeps the wording it went out with; only its audience changes.
    notices.change(id, { audience, ...(!sentAt && { audienceText: audienceText(call, audience) }) })
  }
}

function groupsOf(
  people: AudiencePerson[],
  groupsIn: (person: AudiencePerson) => readonly string[],
  names?: ReadonlyMap<string, string>,
): AudienceGroup[] {
  const counts = new Map<string, number>()
  // Somebody in two departments counts once in each, so the numbers can add up to more than there
  // are people.
  for (const person of people) for (const id of groupsIn(person)) counts.set(id, (counts.get(id) ?? 0) + 1)
  return [...counts]
    .flatMap(([id, n]) => {
      // Teams come without a map and are their own names. A department missing from its map is
      // left out of the choices.
      const name = names ? names.get(id) : id
      return name ? { id, name, n } : []
    })
    .sort((one, other) => one.name.localeCompare(other.name))
}

function recentAudiences(call: ReadCall, people: AudiencePerson[]): NoticeOptions['recent'] {
  const recent: NoticeOptions['recent'] = []
  const written = call
    .records(Notices)
    .find({ by: call.me.id }, { by: 'at', down: true, limit: LOOKED_THROUGH })
  for (const { audience, audienceText: text, state } of written) {
    // Of equal audiences the first one kept wins, and its text is the one shown.
    if (state === 'draft' || recent.some(known => sameAudience(known.audience, audience))) continue
    const n = resolveAudience(audience, people).length
    // The number is of people reachable now, not of those who got the notice then. An audience
    // that reaches nobody any more takes up none of the five places.
    if (n && recent.length < MOST_RECENT) recent.push({ text, n, audience })
  }
  return recent
}
