import { weekendDays } from '../../../model/compliance/company-details'
import { PERIOD_LETTERS } from '../../../model/compliance/due-code'
import { type Occurrence, occurrencesOf, shiftedDay } from '../../../model/compliance/due-dates'
import { addDays, dayOfMoment, monthEnd, todayBd, weekdayOf } from '../../../model/dates'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyHolidays, publicHolidays } from '../../time'
import { OBLIGATIONS } from '../library/library'
import { complianceStaff } from '../rights'
import { isOwed, needRule, type Rule, ruleOf, rulesOf } from '../rules/rules'
import { settings } from '../settings'
import { doneOtherwise } from './done-otherwise'
import { GENERAL_MEETING, meetingDays } from './general-meetings'
import { type Task, Tasks } from './task-records'

/**
 * Makes the tasks that fall due within a year; those that are there stay as they are. What is past is made only where a
 * company says from when on it wants to track it: an obligation that comes later was none before.
 */
export function makeTasks(call: ChangeCall, from = todayBd(call.now), rules = rulesOf(call)) {
  const tasks = call.records(Tasks)
  const dated = datesOf(call, from)
  const staff = new Set(complianceStaff(call).map(({ id }) => id))
  for (const rule of rules) {
    if (!isOwed(rule)) continue
    const missing = dated(rule).filter(one => !tasks.get(idFor(call, rule, one)))
    if (!missing.length) continue
    // whoever left would get them all the same, and nobody would see that they are nobody's
    const owner = [rule.owner || lastOwner(call, rule)].find(one => staff.has(one)) ?? ''
    for (const one of missing)
      tasks.add({ ...newTask, ...fromRule(rule, one), owner, id: idFor(call, rule, one) })
  }
  askForDays(call)
}

const DAYS_TO_ASK = 14

/** Whoever finds out sets the day in the filing rules, and tasks follow from it. */
function askForDays(call: ChangeCall) {
  const tasks = call.records(Tasks)
  const today = todayBd(call.now)
  const soon = addDays(today, DAYS_TO_ASK)
  for (const { id: rid, asks } of OBLIGATIONS) {
    const rule = ruleOf(call, rid)
    if (!asks || !rule?.on || rule.rule) continue
    const asked = tasks.find({ rid })
    if (!asked.length) tasks.add({ ...newTask, rid, t: asks, cat: rule.cat, due: soon })
    // only the obligation's absence closed it
    for (const { id, st, legal, due, doneBy } of asked)
      if (st === 'Not needed' && !legal && !doneBy) {
        const again = { st: 'To do', doneOn: '', due: due < today ? soon : due } as const
        tasks.change(id, again, 'The obligation applies again')
      }
  }
}

/**
 * Who has the latest task of an obligation that is nobody's itself: tasks are also given out one by one, or many at once.
 * Whoever files VAT returns by month does so by quarter as well, though that is another obligation of the same name.
 */
export function lastOwner(call: ReadCall, { id }: Rule) {
  const named = OBLIGATIONS.find(one => one.id === id)?.t
  const alike = OBLIGATIONS.filter(({ t }) => t === named).map(one => one.id)
  const tasks = call.records(Tasks).find({ rid: { in: named ? alike : [id] } }, { by: 'due' })
  return tasks.findLast(({ owner }) => owner)?.owner ?? ''
}

/**
 * After the company's answers gave an obligation other days; what somebody began or moved by hand isn't taken from them, nor
 * are `kept` tasks. What was dropped comes back where it is due from that day on.
 */
export function followRule(
  call: ChangeCall,
  rule: Rule,
  {
    kept,
    from = todayBd(call.now),
    why = 'The company’s details changed',
  }: { kept?: ReadonlySet<string> | undefined; from?: string; why?: string } = {},
) {
  const tasks = call.records(Tasks)
  const today = todayBd(call.now)
  // a day within the year may have moved beyond it
  const now = new Map(datesOf(call, '', 24)(rule).map(one => [idFor(call, rule, one), one]))
  // only its absence closed it
  for (const { id, st, legal, due, doneBy } of tasks.find({ rid: rule.id, isOpen: false }))
    if (now.has(id) && st === 'Not needed' && legal && !doneBy && due >= from)
      tasks.change(id, { st: 'To do', doneOn: '' }, 'The obligation applies again')
  for (const { id, legal, due, isMoved, st } of tasks.find({ rid: rule.id, isOpen: true })) {
    if (!legal || isMoved) continue
    const one = now.get(id)
    if (!one) {
      if (st === 'To do' && !kept?.has(id)) tasks.change(id, { st: 'Not needed', doneOn: today }, why)
    } else if (one.due !== due) {
      tasks.change(id, { due: one.due, legal: one.legal, opens: one.opens || undefined }, why)
    }
  }
}

export function datesOf(call: ReadCall, earliest: string, months = 12) {
  const { answers } = settings.get(call)
  const from = answers && answers.trackFrom > earliest ? answers.trackFrom : earliest
  const to = monthEnd(todayBd(call.now), months)
  const workdays = workdaysFor(call)
  const isDone = doneOtherwise(call)
  return (rule: Rule) =>
    answers
      ? occurrencesOf(rule, { from, to, isWorkday: workdays(rule), dayOf: meetingDays(call, rule) }).filter(
          one => !isDone(rule, one),
        )
      : []
}

/** A quarter begins with a month and has its key: whoever changes how often something is due needs a task for both. */
export function idFor(call: ReadCall, { id: rule, rep }: Rule, { key, per }: Occurrence) {
  const id = `${rule}.${key}`
  const known = call.records(Tasks).get(id)
  return !known || known.per === per ? id : `${id}.${rep}`
}

/** The next general meeting follows from when the last one was held. */
export function followGeneralMeetings(call: ChangeCall) {
  if (!settings.get(call).answers) return
  const rule = needRule(call, GENERAL_MEETING)
  if (isOwed(rule)) followRule(call, rule, { why: 'It follows from the last meeting' })
}

/** Open tasks follow holidays that were added or moved, unless somebody chose their day. */
export function moveOffHolidays(call: ChangeCall) {
  const workdays = workdaysFor(call)
  for (const { id, rid, legal, due, isMoved } of call.records(Tasks).find({ isOpen: true })) {
    const rule = ruleOf(call, rid)
    if (!rule || isMoved || !legal || due < todayBd(call.now)) continue
    const moved = shiftedDay(legal, rule.shift, workdays(rule))
    if (moved !== due) call.records(Tasks).change(id, { due: moved }, 'Weekends and holidays')
  }
}

/** Nobody can name a task of an obligation by hand. */
export function renameTasks(call: ChangeCall, rule: Rule) {
  for (const { id, legal, per, t, cat } of call.records(Tasks).find({ rid: rule.id, isOpen: true })) {
    const title = titleOf(rule, per)
    if (legal && (t !== title || cat !== rule.cat))
      call.records(Tasks).change(id, { t: title, cat: rule.cat }, 'The obligation was renamed')
  }
}

/** What an obligation still asked for, once it no longer applies; `kept` tasks stay. */
export function dropFutureTasks(call: ChangeCall, rule: string, kept?: ReadonlySet<string>) {
  const today = todayBd(call.now)
  for (const { id, due } of call.records(Tasks).find({ rid: rule, isOpen: true }))
    if (due >= today && !kept?.has(id))
      call.records(Tasks).change(id, { st: 'Not needed', doneOn: today }, 'The obligation was switched off')
}

/** Those that account for a month or a quarter that had begun. An answer that is put right on its day was never so. */
export function begunTasks(call: ChangeCall, rule: Rule): Set<string> {
  const today = todayBd(call.now)
  // a new registration doesn't end what an earlier one left to do
  const dated = PERIOD_LETTERS[rule.rep] ? datesOf(call, today)({ ...rule, since: '' }) : []
  const begun = dated.filter(({ key, last, legal }) => `${key}-01` <= today && last < legal)
  return new Set(begun.map(one => idFor(call, rule, one)).filter(id => wasOpen(call, id, today)))
}

export const openTasks = (call: ReadCall, { id }: Pick<Rule, 'id'>): Set<string> =>
  new Set(
    call
      .records(Tasks)
      .find({ rid: id, isOpen: true })
      .map(task => task.id),
  )

/** Whether a task was open as the day began. */
function wasOpen(call: ChangeCall, id: string, day: string) {
  const turned = call
    .records(Tasks)
    .past(id)
    .find(({ at, changes }) => changes.isOpen && dayOfMoment(at) >= day)
  return turned ? turned.changes.isOpen?.[0] === true : true
}

export const newTask: Task = {
  rid: '',
  t: '',
  cat: '',
  owner: '',
  due: '',
  legal: '',
  st: 'To do',
  isOpen: true,
  doneOn: '',
  doneBy: '',
  createdBy: '',
  backlog: false,
  per: '',
  note: '',
  proof: '',
  details: '',
  sd: [],
  followers: [],
}

const titleOf = ({ t }: Rule, per: string) => (per ? `${t} · ${per}` : t)

const fromRule = (rule: Rule, { per, due, legal, opens }: Occurrence) => ({
  rid: rule.id,
  t: titleOf(rule, per),
  cat: rule.cat,
  owner: rule.owner,
  due,
  legal,
  per,
  ...(opens && { opens }),
})

/** Whom a company owes what no authority waits for. */
const AMONG_US = ['Employees', 'Board of directors', 'Members', 'Safety committee']

/** An authority is open on a day that a company takes off. */
function workdaysFor(call: ReadCall) {
  const weekend = weekendDays(settings.get(call).weekendDays)
  const [own, common] = [companyHolidays(call), publicHolidays(call)]
  return ({ isOwn, auth }: Rule) => {
    const holidays = isOwn || AMONG_US.includes(auth) ? own : common
    return (day: string) => !weekend.includes(weekdayOf(day)) && !holidays.has(day)
  }
}
