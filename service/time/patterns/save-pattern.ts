import { isDeepStrictEqual } from 'node:util'
import { monthStart, todayBd, weekdayDate } from '../../../model/dates'
import { cycleStart } from '../../../model/time/day-plan'
import { WEEKDAYS, weekStartOf, workingDays } from '../../../model/time/pattern-arithmetic'
import { patternSummary, weekdaysText } from '../../../model/time/pattern-words'
import type { NamedPattern, SavedPattern } from '../../../model/time/patterns-board'
import type { PatternDay, WorkPattern } from '../../../model/time/work-pattern'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { companyCalendar, plannedPerson, staff } from '../calendar'
import { reviewSinceLater } from '../reviews/review-jobs'
import { NightConsents, PatternRules, Patterns, PatternVersions } from './pattern-records'
import { changeFromToday, defaultPattern } from './pattern-rules'
import { isNightWork, patternWarnings } from './pattern-warnings'

/** Saves a new pattern, or a new version of one that counts from a day on; `reached` are all whose hours change with it. */
export function savePattern(
  call: ChangeCall,
  { id, name, ...body }: NamedPattern,
  startDay: string,
  reached?: string[],
): SavedPattern {
  if (isNameTaken(call, name, id)) refuse(`There is a pattern called ${name} already.`)
  const from = startDay || todayBd(call.now)
  checkStart(call, from)

  const versions = call.records(PatternVersions)
  if (!id) {
    const { id: patternId } = call.records(Patterns).add({ name, archived: false })
    versions.add({ patternId, from, body: withCycleStart(call, { body, from }), by: call.me.id })
    return { pattern: { id: patternId, name }, warnings: patternWarnings(body), from }
  }
  const followers = followersOf(call, id)
  checkNightConsent(call, followers, body)
  call.records(Patterns).change(id, { name })
  const saved = { pattern: { id, name }, warnings: patternWarnings(body), from }
  if (isDeepStrictEqual(body, patternOn(call, id, from))) return saved
  checkReachesOthers(call, reached ?? followers)
  const same = versions.first({ patternId: id, from })
  const changed = { body: withCycleStart(call, { body, from }, versionOn(call, id, from)), by: call.me.id }
  if (same) versions.change(same.id, changed)
  else versions.add({ patternId: id, from, ...changed })
  hoursChanged(call, followers, { id, from })
  return saved
}

interface Version {
  from: string
  body: WorkPattern
}

/** A cycle without a start of its own would begin anew with each change of its hours. */
function withCycleStart(call: ReadCall, version: Version, before = version) {
  const { body } = version
  if (body.arrangement !== 'rotating' || body.anchor) return body
  const running = before.body.arrangement === 'rotating' ? before : version
  return { ...body, anchor: cycleStart(running, companyCalendar(call)) }
}

const isNameTaken = (call: ReadCall, name: string, id?: string) =>
  call
    .records(Patterns)
    .find()
    .some(other => other.id !== id && !other.archived && other.name.toLowerCase() === name.toLowerCase())

type OnWeekday = [call: ChangeCall, weekday: number, patterns: string[], from: string]

/** Takes a weekday out of patterns, as the company closes on it. */
export const stopWorkingOn = (...on: OnWeekday) =>
  changeWeekday(on, day => (day.on ? { ...day, on: false, closed: true } : day))

/** Puts it back as it was, as the company opens again. */
export const resumeWorkingOn = (...on: OnWeekday) =>
  changeWeekday(on, ({ closed, ...day }) => (closed ? { ...day, on: true } : day))

/** Also in what the patterns are to become later. */
function changeWeekday([call, weekday, patterns, from]: OnWeekday, changed: (day: PatternDay) => PatternDay) {
  const withDay = ({ days, ...body }: WorkPattern): WorkPattern => ({
    ...body,
    days: days.map((day, place) => (place % 7 === weekday ? changed(day) : day)),
  })
  const versions = call.records(PatternVersions)
  const reached = patterns.flatMap(id => followersOf(call, id))
  for (const id of patterns) {
    const { name } = call.records(Patterns).need(id)
    const now = { from, body: patternOn(call, id, from) }
    const later = versions.find({ patternId: id }, { by: 'from' }).filter(version => version.from > from)
    const first = [now, ...later].find(({ body }) => !isDeepStrictEqual(body, withDay(body)))
    if (!first) continue
    for (const { id, body } of later) versions.change(id, { body: withDay(body) })
    const renamed = name.replace(daysText(first.body), daysText(withDay(first.body)))
    const free = isNameTaken(call, renamed, id) ? name : renamed
    savePattern(call, { id, name: free, ...withDay(now.body) }, from, reached)
    if (first !== now) hoursChanged(call, followersOf(call, id), { id, from: first.from })
  }
}

/** As names of patterns tell their days: "Sat–Thu". */
const daysText = (body: WorkPattern) => {
  const worked = workingDays(body)
  return weekdaysText(worked, weekStartOf(WEEKDAYS.filter(day => !worked.includes(day))))
}

/** Moves a pattern's people and rules to another one; days that are over keep their hours. */
export function archivePattern(call: ChangeCall, id: string, moveTo: string) {
  const { name } = call.records(Patterns).need(id)
  if (defaultPattern(call) === id) refuse(`${name} is the company's default and stays.`)
  if (call.records(Patterns).need(moveTo).archived || moveTo === id)
    refuse('Choose another pattern for its people.')
  const followers = followersOf(call, id)
  checkReachesOthers(call, followers)
  const today = todayBd(call.now)
  checkNightConsent(call, followers, patternOn(call, moveTo, today))
  for (const rule of call.records(PatternRules).find({ patternId: id }))
    changeFromToday(call, rule, { patternId: moveTo })
  call.records(Patterns).change(id, { archived: true })
  hoursChanged(call, followers, { id: moveTo, from: today })
}

/** Nobody but an owner sets their own hours, also not by a change that is for everyone on them. */
export function checkReachesOthers(call: ReadCall, people: string[]) {
  if (call.me.role !== 'owner' && people.length && people.every(id => id === call.me.id))
    refuse('This reaches nobody but you. Somebody else sets your hours.', 'forbidden')
}

/** Hours of months that are over have been counted and paid. */
export function checkStart(call: ReadCall, from: string) {
  if (from < monthStart(todayBd(call.now)))
    refuse('Start on the 1st of this month or later: hours before it have been counted.')
}

/** Women who haven't agreed to work at night aren't moved there by a change of the hours they are on. */
export function checkNightConsent(call: ChangeCall, followers: string[], body: WorkPattern) {
  if (!isNightWork(body)) return
  const { byId, nameOf } = everyone(call)
  const consents = call.records(NightConsents)
  const asked = followers.filter(id => byId.get(id)?.gender === 'Female' && !consents.get(id))
  if (asked.length)
    refuse(
      `Night work needs her agreement first: ${asked.map(nameOf).join(', ')}. Assign these hours to them by name, where you say that they agree.`,
    )
}

/** Tells people of their new hours, and judges anew the days since that are past. */
export function hoursChanged(call: ChangeCall, people: string[], { id, from }: { id: string; from: string }) {
  reviewSinceLater(call, people, from)
  const { name } = call.records(Patterns).need(id)
  const weekStart = weekStartOf(companyCalendar(call).weeklyOff)
  notify(call, {
    to: people,
    kind: 'time',
    event: 'hours.changed',
    text: `Your working hours from ${weekdayDate(from)}: ${name}. ${patternSummary(patternOn(call, id, from), weekStart)}.`,
    link: 'time.calendar?view=person',
  })
}

/** A pattern as it counts on a day; before its first version as it began. */
export const patternOn = (call: ReadCall, patternId: string, day: string) =>
  versionOn(call, patternId, day).body

function versionOn(call: ReadCall, patternId: string, day: string) {
  const versions = call.records(PatternVersions).find({ patternId }, { by: 'from' })
  return (
    versions.findLast(({ from }) => from <= day) ??
    versions[0] ??
    refuse('This pattern is no longer here. Choose another.', 'notfound')
  )
}

function followersOf(call: ReadCall, patternId: string) {
  const { ruleOn } = companyCalendar(call)
  const today = todayBd(call.now)
  return staff(call)
    .filter(person => ruleOn(plannedPerson(person), today)?.patternId === patternId)
    .map(({ id }) => id)
}
