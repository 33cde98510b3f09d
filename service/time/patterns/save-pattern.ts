import { monthStart, todayBd, weekdayDate } from '../../../model/dates'
import { patternSummary } from '../../../model/time/pattern-words'
import type { NamedPattern, SavedPattern } from '../../../model/time/patterns-board'
import { weekStartOf } from '../../../model/time/pattern-arithmetic'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { companyCalendar, plannedPerson, staff } from '../calendar'
import { Patterns, PatternVersions } from './pattern-records'
import { patternWarnings } from './pattern-warnings'
import { addRule, endRule } from './pattern-rules'

/** Saves a new pattern, or a new version of one that counts from a day on. */
export function savePattern(call: ChangeCall, { id, name, ...body }: NamedPattern, startDay: string): SavedPattern {
  const isTaken = call
    .records(Patterns)
    .find()
    .some(other => other.id !== id && !other.archived && other.name.toLowerCase() === name.toLowerCase())
  if (isTaken) refuse(`There is a pattern called ${name} already.`)
  const from = startDay || todayBd(call.now)
  checkStart(call, from)

  const versions = call.records(PatternVersions)
  if (!id) {
    const { id: patternId } = call.records(Patterns).add({ name, isDefault: false, archived: false })
    versions.add({ patternId, from, body, by: call.me.id })
    return { pattern: { id: patternId, name }, warnings: patternWarnings(body), from }
  }
  const followers = followersOf(call, id)
  call.records(Patterns).change(id, { name })
  const same = versions.first({ patternId: id, from })
  if (same) versions.change(same.id, { body, by: call.me.id })
  else versions.add({ patternId: id, from, body, by: call.me.id })
  tellNewHours(call, followers, { id, from })
  return { pattern: { id, name }, warnings: patternWarnings(body), from }
}

/** Moves a pattern's people and rules to another one; days that are over keep their hours. */
export function archivePattern(call: ChangeCall, id: string, moveTo: string) {
  const { isDefault, name } = call.records(Patterns).need(id)
  if (isDefault) refuse(`${name} is the company's default and stays.`)
  const target = call.records(Patterns).need(moveTo)
  if (target.archived || moveTo === id) refuse('Choose another pattern for its people.')
  const followers = followersOf(call, id)
  const today = todayBd(call.now)
  const yesterday = new Date(Date.parse(today) - 86_400_000).toISOString().slice(0, 10)
  for (const rule of companyCalendar(call).rules.filter(rule => rule.patternId === id)) {
    if (rule.to && rule.to < today) continue
    addRule(call, { ...rule, patternId: moveTo, from: rule.from > today ? rule.from : today })
    endRule(call, rule.id, yesterday)
  }
  call.records(Patterns).change(id, { archived: true })
  tellNewHours(call, followers, { id: moveTo, from: today })
}

/** Hours of months that are over have been counted and paid. */
export function checkStart(call: ReadCall, from: string) {
  if (from < monthStart(todayBd(call.now)))
    refuse('Start on the 1st of this month or later: hours before it have been counted.')
}

export function tellNewHours(call: ChangeCall, people: string[], { id, from }: { id: string; from: string }) {
  const { name } = call.records(Patterns).need(id)
  const { versions, weeklyOff } = companyCalendar(call)
  const body = versions.filter(({ patternId }) => patternId === id).sort((a, b) => a.from.localeCompare(b.from)).at(-1)?.body
  const hours = body ? ` ${patternSummary(body, weekStartOf(weeklyOff))}.` : ''
  notify(call, {
    to: people,
    kind: 'time',
    event: 'hours.changed',
    text: `Your working hours from ${weekdayDate(from)}: ${name}.${hours}`,
    link: 'time.calendar?view=person',
  })
}

function followersOf(call: ReadCall, patternId: string) {
  const { ruleOn } = companyCalendar(call)
  const today = todayBd(call.now)
  return staff(call)
    .filter(person => ruleOn(plannedPerson(person), today)?.patternId === patternId)
    .map(({ id }) => id)
}
