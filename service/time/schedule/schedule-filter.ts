import { groupBy } from '../../../model/group-by'
import type { ScheduleGrouping, ScheduleOption } from '../../../model/time/schedule'
import { normText } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { departmentNames, everyone } from '../../people'
import { isTeammate, type SeenPerson, visibleStaff } from './visible-staff'

type PatternOf = (person: SeenPerson['person']) => string | undefined

/** Whom the caller wants to see. */
export function isShown(call: ReadCall, show: string, patternOf: PatternOf) {
  const me = everyone(call).byId.get(call.me.id)
  const [, scope, id] = /^(team|dept|pattern|person):(.*)$/.exec(show) ?? []
  return ({ person, isPeer }: SeenPerson) => {
    if (scope === 'person') return person.id === id
    if (scope === 'team') return person.team === id
    if (scope === 'dept') return person.departmentIds.includes(id as string)
    if (scope === 'pattern') return !isPeer && patternOf(person) === id
    if (show !== 'mine') return true
    return (
      person.id === call.me.id || person.managerId === call.me.id || Boolean(me && isTeammate(me, person))
    )
  }
}

/** The headings under which somebody stands. */
export function groupLabels(call: ReadCall, group: ScheduleGrouping, patternName: PatternOf) {
  const depts = departmentNames(call, { past: true })
  const labelsOf: Record<ScheduleGrouping, (person: SeenPerson['person']) => string[]> = {
    none: () => [],
    team: ({ team, function: work }) => [team || work || 'No team'],
    dept: ({ departmentIds }) => departmentIds.map(id => depts.get(id) ?? ''),
    pattern: person => [patternName(person) ?? ''],
  }
  return ({ person, isPeer }: SeenPerson) => {
    // colleagues see each other's hours, not which pattern they come from
    const labels = isPeer && group === 'pattern' ? [] : labelsOf[group](person).filter(Boolean)
    return labels.length || group === 'none' ? labels : [OTHERS]
  }
}

const OTHERS = 'Others'
const inGroupOrder = (one: string, other: string) =>
  Number(one === OTHERS) - Number(other === OTHERS) || one.localeCompare(other)

/** People with their groups; as lines of a list they stand under each, one group after the other. */
export function inGroups(people: SeenPerson[], labelsOf: (seen: SeenPerson) => string[], asLines: boolean) {
  const labelled = people.map(seen => ({ seen, labels: labelsOf(seen) }))
  const members = groupBy(
    labelled.flatMap(({ seen, labels }) => labels.map(label => ({ seen, label }))),
    ({ label }) => label,
  )
  const labels = [...members.keys()].sort(inGroupOrder)
  const places = new Map(labels.map((label, place) => [label, place]))
  const listed =
    asLines && labels.length > 1
      ? labels.flatMap((label, place) =>
          (members.get(label) ?? []).map(({ seen: { person, isPeer } }) => ({ person, isPeer, gs: [place] })),
        )
      : labelled.map(({ seen: { person, isPeer }, labels }) => ({
          ...{ person, isPeer },
          gs: labels.map(label => places.get(label) as number),
        }))
  return { groups: labels.map(label => ({ label, n: members.get(label)?.length ?? 0 })), listed }
}

/** What can be chosen, with how many people it shows. */
export function filterOptions(
  call: ReadCall,
  visible: SeenPerson[],
  patternOf: PatternOf,
  names: Map<string, string>,
) {
  const depts = departmentNames(call, { past: true })
  const people = visible.map(({ person }) => person)
  const inFull = visible.filter(({ isPeer }) => !isPeer).map(({ person }) => person)
  return {
    teams: counted(
      people.map(({ team }) => team),
      team => team,
    ),
    depts: counted(
      people.flatMap(({ departmentIds }) => departmentIds),
      id => depts.get(id),
    ),
    pats: counted(
      inFull.map(person => patternOf(person) ?? ''),
      id => names.get(id),
    ),
  }
}

function counted(keys: string[], labelOf: (key: string) => string | undefined): ScheduleOption[] {
  const counts = new Map<string, number>()
  for (const key of keys) counts.set(key, (counts.get(key) ?? 0) + 1)
  const options = [...counts].flatMap(([id, n]) => {
    const label = id && labelOf(id)
    return label ? { id, label, n } : []
  })
  return options.sort((one, other) => one.label.localeCompare(other.label))
}

const FOUND = 6

/** Whose month the caller may open, by a part of their name. */
export function findOnSchedule(call: ReadCall, typed: string) {
  const wanted = normText(typed)
  if (!wanted) return []
  return visibleStaff(call)
    .filter(({ person }) => normText(person.name).includes(wanted))
    .slice(0, FOUND)
    .map(({ person: { id, name } }) => ({ id, name }))
}
