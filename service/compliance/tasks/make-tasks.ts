import { weekendDays } from '../../../model/compliance/company-details'
import { type Occurrence, occurrencesOf, shiftedDay } from '../../../model/compliance/due-dates'
import { monthEnd, todayBd, weekdayOf } from '../../../model/dates'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyHolidays } from '../../time'
import { complianceStaff } from '../rights'
import { type Rule, ruleOf, rulesOf } from '../rules/rules'
import { settings } from '../settings'
import { type Task, Tasks } from './task-records'

/** Makes the tasks that fall due within a year; those that are there stay as they are. */
export function makeTasks(call: ChangeCall) {
  const { answers } = settings.get(call)
  if (!answers) return
  const tasks = call.records(Tasks)
  const days = { from: answers.trackFrom, to: monthEnd(todayBd(call.now), 12), isWorkday: workdays(call) }
  const staff = new Set(complianceStaff(call).map(({ id }) => id))
  for (const rule of rulesOf(call)) {
    // whoever left would get them all the same, and nobody would see that they are nobody's
    const owner = staff.has(rule.owner) ? rule.owner : ''
    if (rule.on)
      for (const one of occurrencesOf(rule, days)) {
        const id = `${rule.id}.${one.key}`
        if (!tasks.get(id)) tasks.add({ ...newTask, ...fromRule(rule, one), owner, id })
      }
  }
}

/** Open tasks follow holidays that were added or moved, unless somebody chose their day. */
export function moveOffHolidays(call: ChangeCall) {
  const isWorkday = workdays(call)
  for (const { id, rid, legal, due, isMoved } of call.records(Tasks).find({ isOpen: true })) {
    const rule = ruleOf(call, rid)
    if (!rule || isMoved || !legal || due < todayBd(call.now)) continue
    const moved = shiftedDay(legal, rule.shift, isWorkday)
    if (moved !== due) call.records(Tasks).change(id, { due: moved }, 'Weekends and holidays')
  }
}

/** What an obligation still asked for, once it no longer applies. */
export function dropFutureTasks(call: ChangeCall, rule: string) {
  const today = todayBd(call.now)
  for (const { id, due } of call.records(Tasks).find({ rid: rule, isOpen: true }))
    if (due >= today)
      call.records(Tasks).change(id, { st: 'Not needed', doneOn: today }, 'The obligation was switched off')
}

/** Those that `dropFutureTasks` closed: what somebody closed themselves says by whom. */
export function bringBackTasks(call: ChangeCall, rule: string) {
  const today = todayBd(call.now)
  for (const { id, due, st, doneBy } of call.records(Tasks).find({ rid: rule, isOpen: false }))
    if (due >= today && st === 'Not needed' && !doneBy)
      call.records(Tasks).change(id, { st: 'To do', doneOn: '' }, 'The obligation applies again')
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

const fromRule = ({ id, t, cat }: Rule, { per, due, legal, opens }: Occurrence) => ({
  rid: id,
  t: per ? `${t} · ${per}` : t,
  cat,
  due,
  legal,
  per,
  ...(opens && { opens }),
})

function workdays(call: ReadCall) {
  const weekend = weekendDays(settings.get(call).weekendDays)
  const holidays = companyHolidays(call)
  return (day: string) => !weekend.includes(weekdayOf(day)) && !holidays.has(day)
}
