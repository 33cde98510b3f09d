/*
 * Narrows, groups and counts people whom the caller sees on the schedule, and finds some of them
 * by name. A show text becomes a test for each person, and a grouping becomes the headings they
 * stand under, which inGroups sorts and refers to by place in gs. The pattern rule travels with
 * each person, so filter, heading and option go by the same patternId.
 */
import { groupBy } from '../../../model/group-by'
import type { PatternRule } from '../../../model/time/day-plan'
import type { ScheduleGrouping, ScheduleOption } from '../../../model/time/schedule'
import { normText } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { departmentNames, everyone } from '../../people'
import { patternNames } from '../patterns/pattern-records'
import { isTeammate, type SeenPerson, visibleStaff } from './visible-staff'

export interface ListedPerson extends SeenPerson {
  /** what gives them their pattern; colleagues see each other's hours, not where they come from */
  rule: PatternRule | undefined
}

/** Whom the caller wants to see. */
export function isShown(call: ReadCall, show: string) {
  const me = everyone(call).byId.get(call.me.id)
  // 'dept:abc' gives the scope 'dept' and the id 'abc'. A text of another form leaves both
  // undefined: 'mine' then narrows to oneself, one's reports and teammates, and anything else,
  // such as 'all', shows everybody.
  const [, scope, id] = /^(team|dept|pattern|person):(.*)$/.exec(show) ?? []
  return ({ person, rule }: ListedPerson) => {
    if (scope === 'person') return person.id === id
    if (scope === 'team') return person.team === id
    if (scope === 'dept') return person.departmentIds.includes(id as string)
    if (scope === 'pattern') return rule?.patternId === id
    if (show !== 'mine') return true
    return (
      person.id === call.me.id || person.managerId === call.me.id || Boolean(me && isTeammate(me, person))
    )
  }
}

/** The headings under which somebody stands. */
export function groupLabels(call: ReadCall, group: ScheduleGrouping) {
  const depts = departmentNames(call, { past: true })
  const patterns = patternNames(call)
  const labelsOf: Record<ScheduleGrouping, (listed: ListedPerson) => string[]> = {
    none: () => [],
    team: ({ person: { team, function: work } }) => [team || work || 'No team'],
    dept: ({ person }) => person.departmentIds.map(id => depts.get(id) ?? ''),
    pattern: ({ rule }) => [patterns.get(rule?.patternId ?? '') ?? ''],
  }
  return (listed: ListedPerson) => {
    // Empty names are dropped first, so somebody without a department, or with one whose name
    // isn't found, stands under Others instead of nowhere.
    const labels = labelsOf[group](listed).filter(Boolean)
    return labels.length || group === 'none' ? labels : [OTHERS]
  }
}

const OTHERS = 'Others'
/**
 * Others against a usual label gives 1 - 0 and goes last; two usual labels give 0 and fall through
 * to the alphabet.
 */
const inGroupOrder = (one: string, other: string) =>
  Number(one === OTHERS) - Number(other === OTHERS) || one.localeCompare(other)

/** People with their groups; as lines of a list they stand under each, one group after the other. */
export function inGroups(
  people: ListedPerson[],
  labelsOf: (seen: ListedPerson) => string[],
  asLines: boolean,
) {
  const labelled = people.map(seen => ({ seen, labels: labelsOf(seen) }))
  const members = groupBy(
    labelled.flatMap(({ seen, labels }) => labels.map(label => ({ seen, label }))),
    ({ label }) => label,
  )
  const labels = [...members.keys()].sort(inGroupOrder)
  const places = new Map(labels.map((label, place) => [label, place]))
  // As lines, somebody in two departments comes twice, each time with one place in gs; otherwise
  // once, with both places. The check of the length matters for a list without headings, where
  // going label by label would list nobody.
  const listed =
    asLines && labels.length > 1
      ? labels.flatMap((label, place) =>
          (members.get(label) ?? []).map(({ seen }) => ({ gs: [place], ...seen })),
        )
      : labelled.map(({ seen, labels }) => ({
          gs: labels.map(label => places.get(label) as number),
          ...seen,
        }))
  // Somebody with two labels counts in both groups, so the sum of n can exceed the number of
  // people.
  return { groups: labels.map(label => ({ label, n: members.get(label)?.length ?? 0 })), listed }
}

/** What can be chosen, with how many people it shows. */
export function filterOptions(call: ReadCall, visible: ListedPerson[]) {
  const depts = departmentNames(call, { past: true })
  const patterns = patternNames(call)
  const people = visible.map(({ person }) => person)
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
      visible.map(({ rule }) => rule?.patternId ?? ''),
      id => patterns.get(id),
    ),
  }
}

function counted(keys: string[], labelOf: (key: string) => string | undefined): ScheduleOption[] {
  const counts = new Map<string, number>()
  for (const key of keys) counts.set(key, (counts.get(key) ?? 0) + 1)
  // An empty id, or one without a name, is no choice to offer and drops out here with its count.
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
  // Only visible people are searched, and the cut comes after the match, so up to six matches are
  // given and not matches among the first six people.
  return visibleStaff(call)
    .filter(({ person }) => normText(person.name).includes(wanted))
    .slice(0, FOUND)
    .map(({ person: { id, name } }) => ({ id, name }))
}
