/*
 * Answers with all that the board of patterns shows, gathered in one read. It first picks the
 * people the caller may see and finds the rule that decides each one's hours today. Followers,
 * sources and the choices of teams and titles are then worked out from that one list, going from
 * person to rule and from rule to pattern. Rules that have not begun are counted on their first
 * day instead of today.
 */
import { todayBd } from '../../../model/dates'
import type { Person } from '../../../model/people/person'
import { remembered } from '../../../model/remembered'
import type { PatternRule } from '../../../model/time/day-plan'
import { WEEKDAYS, weekStartOf } from '../../../model/time/pattern-arithmetic'
import { patternSummary } from '../../../model/time/pattern-words'
import type { FollowedPattern, ServedBoard, ServedPatternPerson } from '../../../model/time/patterns-board'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { departmentNames, everyone } from '../../people'
import { companyCalendar, plannedPerson, staff } from '../calendar'
import { answersFor, isTimeAdmin } from '../rights'
import { timeSettings } from '../settings'
import { whyNot } from './assign-pattern'
import { patternTemplates } from './first-patterns'
import { Patterns, PatternVersions } from './pattern-records'
import { currentRules, defaultPattern, ruleLabel, sourceText } from './pattern-rules'

/** The patterns with who is on them: for admins everybody, for managers the people who report to them. */
export function patternsBoard(call: ReadCall): ServedBoard {
  const isAdmin = isTimeAdmin(call)
  const { weeklyOff, country } = timeSettings(call)
  const { nameOf } = everyone(call)
  const weekStart = weekStartOf(weeklyOff)
  const today = todayBd(call.now)
  const { ruleOn } = companyCalendar(call)
  const patterns = call
    .records(Patterns)
    .find()
    .filter(({ archived }) => !archived)
  // Holds only patterns that are not archived; a rule that points to any other gets an empty name
  // in followedPatterns.
  const names = new Map(patterns.map(({ id, name }) => [id, name]))
  const depts = departmentNames(call)

  // The rights are applied here, once. Whatever is counted from this list further down covers only
  // these people, so a manager sees the number of their own people on a pattern, not that of the
  // company.
  const placed = staff(call)
    .filter(({ id }) => isAdmin || answersFor(call, id))
    .map(person => ({ person, rule: ruleOn(plannedPerson(person), today) }))
  const people = placed.map(
    ({ person, rule }): ServedPatternPerson => ({
      personId: person.id,
      name: nameOf(person.id),
      title: person.jobTitle,
      team: person.team,
      depts: person.departmentIds.map(id => depts.get(id) ?? '').filter(Boolean),
      type: person.employmentType,
      rule: rule?.id ?? '',
      why: whyNot(call, person),
    }),
  )
  const follows = followedPatterns(call, placed, names)
  const standard = defaultPattern(call)
  /** How many people each rule decides on a day. */
  const coveredOn = remembered((day: string) =>
    countBy(placed.flatMap(({ person }) => ruleOn(plannedPerson(person), day)?.id ?? [])),
  )
  // The order by first day matters: `current` below relies on it to find the latest version that
  // has begun.
  const versions = call.records(PatternVersions).find({}, { by: 'from' })
  // Offers only values that occur among the people the caller may see, each once, without empty
  // ones.
  const options = (of: (person: Placed['person']) => string) =>
    [...new Set(placed.map(({ person }) => of(person)).filter(Boolean))].sort()

  return {
    today,
    country,
    weeklyOff,
    patterns: patterns.flatMap(({ id, name }) => {
      const own = versions.filter(({ patternId }) => patternId === id)
      // With versions from 1 and 15 December, the first is current on the 10th and the second from
      // the 15th on. If none has begun, the earliest stands in, and a pattern without any version
      // is left out of the board.
      const current = own.findLast(({ from }) => from <= today) ?? own[0]
      if (!current) return []
      // Somebody whom no rule reaches carries an empty rule id, which has no entry in `follows`,
      // so they count for no pattern.
      const followers = people.filter(({ rule }) => follows[rule]?.patternId === id)
      // `people` counts all followers, though only five are sent as avatars. `closed` looks at the
      // current version and at later ones, and brings each place in a cycle back to its weekday:
      // place 12 of a cycle of two weeks is weekday 5.
      return {
        id,
        name,
        isDefault: id === standard,
        version: { from: current.from },
        people: followers.length,
        avatars: followers.slice(0, 5).map(({ personId, name }) => ({ personId, name })),
        sources: [...countBy(followers.flatMap(({ rule }) => follows[rule]?.source.label ?? []))].map(
          ([label, n]) => ({ label, n }),
        ),
        versions: own.map(({ from, by, body }) => ({
          from,
          by: nameOf(by),
          summary: patternSummary(body, weekStart),
        })),
        body: current.body,
        closed: WEEKDAYS.filter(weekday =>
          own.some(
            ({ from, body }) =>
              from >= current.from && body.days.some((day, place) => day.closed && place % 7 === weekday),
          ),
        ),
      }
    }),
    rules: currentRules(call)
      .filter(({ scope, key }) => isAdmin || (scope === 'person' && answersFor(call, key)))
      .map(rule => ({
        id: rule.id,
        patternId: rule.patternId,
        scope: rule.scope,
        key: rule.key,
        label: ruleLabel(call, rule),
        from: beganOn(rule),
        to: rule.to ?? null,
        sort: rule.sort,
        byName: nameOf(rule.by),
        people: coveredOn(rule.from > today ? rule.from : today).get(rule.id) ?? 0,
      })),
    templates: patternTemplates(weeklyOff),
    people,
    follows,
    options: {
      teams: options(({ team }) => team),
      depts: [...depts].map(([id, name]) => ({ id, name })),
      titles: options(({ jobTitle }) => jobTitle),
      types: options(({ employmentType }) => employmentType),
    },
    canCreate: isAdmin,
    canRules: isAdmin,
    canDefault: isAdmin,
  }
}

/**
 * Somebody with the rule that decides their hours today, or undefined where none does.
 */
interface Placed {
  person: Rec<Person>
  rule: PatternRule | undefined
}

/** By the rule that gives it to somebody. */
function followedPatterns(call: ReadCall, placed: Placed[], names: Map<string, string>) {
  // People under the same rule share one entry, made when the first of them is met; its label is
  // worked out once and not for each person.
  const follows: Record<string, FollowedPattern> = {}
  for (const { rule } of placed)
    if (rule)
      follows[rule.id] ??= {
        patternId: rule.patternId,
        patternName: names.get(rule.patternId) ?? '',
        source: { scope: rule.scope, label: sourceText(call, rule) },
        since: beganOn(rule),
      }
  return follows
}

/**
 * A change of place ends a rule and goes on with a copy from that day. The copy keeps the first
 * day in `since`: begun on 1 December and moved on the 3rd, it still shows the 1st.
 */
const beganOn = ({ since, from }: PatternRule) => since ?? from

/**
 * Keys that never occur are missing rather than zero, so whoever looks one up needs a fallback.
 */
function countBy(keys: string[]) {
  const counts = new Map<string, number>()
  for (const key of keys) counts.set(key, (counts.get(key) ?? 0) + 1)
  return counts
}
