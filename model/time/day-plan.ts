import { dayNumber, weekdayOf, weekStart } from '../dates'
import { minutesOfDay, weekStartOf } from './pattern-arithmetic'
import type { PatternDay, RuleScope, WorkPattern } from './work-pattern'

/** Gives a pattern to people from a day, and until one when it is for temporary hours or has been ended. */
export interface PatternRule {
  id: string
  patternId: string
  scope: RuleScope
  /** a person's or department's id, a team, job title or employment type; `*` for everyone */
  key: string
  from: string
  to?: string | null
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
export interface PlannedPerson extends PlannedPosition {
  id: string
  /** what they were before, oldest first: each until its last day */
  before?: (PlannedPosition & { to: string })[]
  /** the first and the last day they work here, as far as known */
  start?: string
  end?: string
  /** the times they worked here before they were taken on again */
  earlier?: { from: string; to: string }[]
}

interface PlannedPosition {
  team: string
  depts: string[]
  title: string
  type: string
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

export interface Calendar {
  rules: PatternRule[]
  versions: PatternVersion[]
  holidays: Holiday[]
  weeklyOff: number[]
}

/**
 * Resolves what anyone is expected to work on any day. Leave, the schedule, attendance and pay all ask this one, so
 * that they can't disagree.
 */
export function dayPlanner({ rules, versions, holidays, weeklyOff }: Calendar) {
  const tried = [...rules].sort(byPrecedence)
  const reaching = new Map<string, PatternRule[]>()
  const closed = new Map(
    holidays.filter(({ kind }) => kind !== 'optional').map(holiday => [holiday.day, holiday]),
  )
  const newestFirst = new Map<string, PatternVersion[]>()
  for (const version of [...versions].sort((one, other) => other.from.localeCompare(one.from)))
    newestFirst.set(version.patternId, [...(newestFirst.get(version.patternId) ?? []), version])

  return { ruleOn, plannedDay }

  /** The first rule that reaches a person on a day. */
  function ruleOn(person: PlannedPerson, day: string) {
    const then = person.before?.find(({ to }) => day <= to)
    const key = `${person.id} ${then?.to ?? ''}`
    const known = reaching.get(key) ?? tried.filter(rule => reaches(rule, { ...person, ...then }))
    reaching.set(key, known)
    return known.find(({ from, to }) => from <= day && (!to || day <= to))
  }

  function plannedDay(person: PlannedPerson, day: string): DayPlan {
    if (person.start && day < person.start && !wasHere(person, day)) return { state: 'pre', minutes: 0 }
    if (person.end && day > person.end) return { state: 'post', minutes: 0 }
    const rule = ruleOn(person, day)
    const holiday = closed.get(day)
    const version = rule && versionOn(rule.patternId, day)
    if (!version) return { state: holiday ? 'holiday' : 'free', minutes: 0, rule, holiday }

    const { body } = version
    const expected = dayOf(version, day, weekStartOf(weeklyOff))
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

export function reaches({ scope, key }: PatternRule, { id, team, depts, title, type }: PlannedPerson) {
  const keys: Record<RuleScope, string[]> = {
    person: [id],
    team: [team],
    dept: depts,
    title: [title],
    type: [type],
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

function dayOf({ body, from }: PatternVersion, day: string, firstWeekday: number): PatternDay | undefined {
  const weekday = weekdayOf(day)
  if (body.arrangement !== 'rotating') return body.days[weekday]
  const begins = dayNumber(body.anchor ?? weekStart(from, firstWeekday))
  const week = Math.floor((dayNumber(day) - begins) / 7)
  return body.days[(((week % body.cycleWeeks) + body.cycleWeeks) % body.cycleWeeks) * 7 + weekday]
}
