import { addDays, dayNumber, weekdayOf } from '../dates'
import { type Position, type Positions, positionOn, wasGuestOn } from '../people/person'
import { remembered } from '../remembered'
import { minutesOfDay } from './pattern-arithmetic'
import type { PatternDay, RuleScope, WorkPattern } from './work-pattern'
import { companyWeekStart, type WorkWeeks } from './work-week'

/** Gives a pattern to people from a day, and until one when it is for temporary hours or has been ended. */
export interface PatternRule {
  id: string
  patternId: string
  scope: RuleScope
  /** a person's or department's id, a team, job title or employment type; `*` for everyone */
  key: string
  from: string
  to?: string | null
  /** when it began, where it goes on from an earlier rule that only had another place */
  since?: string | undefined
  /** hours for a while, such as in Ramadan, which go before what lasts */
  temporary?: boolean
  /** the place among the rules of its scope */
  sort: number
}

/** A pattern as it counts from a day on. */
export interface PatternVersion {
  patternId: string
  from: string
  body: WorkPattern
}

export interface Holiday {
  day: string
  name: string
  /** people may take an optional one; the company works */
  kind: 'general' | 'executive' | 'company' | 'optional'
}

/** What decides which rules reach a person. */
export interface PlannedPerson {
  id: string
  positions: Positions
  /** the first and the last day they work here, as far as known */
  start?: string
  end?: string
  /** the times they worked here before they were taken on again */
  earlier?: { from: string; to: string }[]
}

export interface DayPlan {
  /** `free` days may be worked but expect no hours of their own */
  state: 'pre' | 'post' | 'holiday' | 'off' | 'work' | 'free'
  /** the hours expected, also behind a holiday or a closed day */
  day?: PatternDay
  minutes: number
  pattern?: WorkPattern
  patternId?: string
  rule?: PatternRule
  holiday?: Holiday
}

export interface Calendar extends WorkWeeks {
  rules: PatternRule[]
  versions: PatternVersion[]
  holidays: Holiday[]
  /** the day on which each department went that is gone, by its id */
  departmentsGone?: ReadonlyMap<string, string>
}

/**
 * Resolves what anyone is expected to work on any day. Leave, the schedule, attendance and pay all ask this one, so
 * that they can't disagree.
 */
export function dayPlanner({ rules, versions, holidays, departmentsGone = new Map(), ...weeks }: Calendar) {
  const tried = [...rules].sort(byPrecedence)
  const reaching = new WeakMap<Position, PatternRule[]>()
  const closed = new Map(
    holidays.filter(({ kind }) => kind !== 'optional').map(holiday => [holiday.day, holiday]),
  )
  const newestFirst = new Map<string, PatternVersion[]>()
  for (const version of [...versions].sort((one, other) => other.from.localeCompare(one.from)))
    newestFirst.set(version.patternId, [...(newestFirst.get(version.patternId) ?? []), version])

  const daysOfGoing = new Set(departmentsGone.values())

  /** Thousands of people have the same day before them. */
  const sharedPlans = remembered((_day: string) => new Map<PatternRule | undefined, DayPlan>(), TWO_YEARS)

  return { ruleOn, plannedDay, planUnder, plannedAlike }

  /** The first rule that reaches a person on a day. */
  function ruleOn({ id, positions }: PlannedPerson, day: string) {
    return rulesFor(id, positionAt(positions, day)).find(({ from, to }) => from <= day && (!to || day <= to))
  }

  /** The day on which somebody's department goes ends as it began. */
  function positionAt(positions: Positions, day: string) {
    const now = positionOn(positions, day)
    if (!daysOfGoing.has(day)) return now
    const before = positionOn(positions, addDays(day, -1))
    return before.departmentIds.some(id => departmentsGone.get(id) === day) ? before : now
  }

  function rulesFor(id: string, position: Position) {
    const known = reaching.get(position) ?? tried.filter(rule => reaches(rule, id, position))
    reaching.set(position, known)
    return known
  }

  /** The same for all whose days between two are planned alike; nothing for whoever came, went or moved in between. */
  function plannedAlike(
    { id, positions, start = '', end, earlier }: PlannedPerson,
    from: string,
    to: string,
  ) {
    if (from < start || (end && end < to) || earlier?.length) return undefined
    if (positions.formerPositions?.length || positions.role === 'guest') return undefined
    return rulesFor(id, positions)
      .map(rule => rule.id)
      .join()
  }

  function plannedDay(person: PlannedPerson, day: string): DayPlan {
    if (person.start && day < person.start && !wasHere(person, day)) return { state: 'pre', minutes: 0 }
    if (person.end && day > person.end) return { state: 'post', minutes: 0 }
    if (wasGuestOn(person.positions, day))
      return { state: person.positions.role === 'guest' ? 'post' : 'pre', minutes: 0 }
    const rule = ruleOn(person, day)
    // what one person alone is given isn't asked for again by others
    if (rule?.scope === 'person') return planUnder(rule, day)
    const shared = sharedPlans(day)
    const known = shared.get(rule) ?? planUnder(rule, day)
    shared.set(rule, known)
    return known
  }

  /** What a rule plans for a day, whoever is here on it. */
  function planUnder(rule: PatternRule | undefined, day: string): DayPlan {
    const holiday = closed.get(day)
    const version = rule && versionOn(rule.patternId, day)
    if (!version) return { state: holiday ? 'holiday' : 'free', minutes: 0, rule, holiday }

    const { body } = version
    const expected = dayOf(version, day, weeks)
    const state = holiday ? 'holiday' : isFree(body) ? 'free' : expected?.on ? 'work' : 'off'
    return {
      state,
      day: expected,
      minutes: minutesOfDay(body, expected),
      pattern: body,
      patternId: rule.patternId,
      rule,
      holiday,
    }
  }

  /** Before its first version a pattern counts as it began. */
  function versionOn(patternId: string, day: string) {
    const own = newestFirst.get(patternId)
    return own?.find(version => version.from <= day) ?? own?.at(-1)
  }
}

const TWO_YEARS = 731

const wasHere = ({ earlier = [] }: PlannedPerson, day: string) =>
  earlier.some(({ from, to }) => from <= day && day <= to)

const SCOPE_ORDER: RuleScope[] = ['person', 'team', 'dept', 'title', 'type', 'company']

/**
 * A person's own pattern comes first, the latest one before earlier ones; then temporary hours; then what lasts for
 * groups; at the end what lasts for everyone.
 */
export function byPrecedence(one: PatternRule, other: PatternRule) {
  const rank = ({ scope, temporary }: PatternRule) =>
    scope === 'person' ? 0 : (temporary ? 1 : SCOPE_ORDER.length + 1) + SCOPE_ORDER.indexOf(scope)
  const latestFirst = one.scope === 'person' ? other.from.localeCompare(one.from) : 0
  return rank(one) - rank(other) || latestFirst || one.sort - other.sort
}

export function reaches(
  { scope, key }: Pick<PatternRule, 'scope' | 'key'>,
  personId: string,
  position: Position,
) {
  const keys: Record<RuleScope, string[]> = {
    person: [personId],
    team: [position.team],
    dept: position.departmentIds,
    title: [position.jobTitle],
    type: [position.employmentType],
    company: ['*'],
  }
  return keys[scope].includes(key)
}

/** The hours add up over the week or not at all, so no single day is owed. */
export const isFree = ({ arrangement, anyDays }: WorkPattern) =>
  arrangement === 'weekly' ||
  arrangement === 'output' ||
  arrangement === 'none' ||
  (arrangement === 'flex_day' && Boolean(anyDays))

/** The day on which week 1 of a cycle began. */
export const cycleStart = ({ body, from }: Pick<PatternVersion, 'body' | 'from'>, weeks: WorkWeeks) =>
  body.anchor ?? companyWeekStart(weeks, from)

function dayOf(version: PatternVersion, day: string, weeks: WorkWeeks): PatternDay | undefined {
  const { body } = version
  const weekday = weekdayOf(day)
  if (body.arrangement !== 'rotating') return body.days[weekday]
  const week = Math.floor((dayNumber(day) - dayNumber(cycleStart(version, weeks))) / 7)
  return body.days[(((week % body.cycleWeeks) + body.cycleWeeks) % body.cycleWeeks) * 7 + weekday]
}
