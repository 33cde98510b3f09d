import { addDays, daysOf, todayBd } from '../../../model/dates'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { writeAhead } from '../../kernel/write-ahead'
import { everyone } from '../../people'
import { companyCalendar } from '../calendar'
import { saveOwed } from '../leave/save-owed'
import { SavedOwed } from '../leave/saved-owed'
import { timeSettings } from '../settings'
import { countedWeek } from './period-counts'
import { saveHours } from './save-hours'
import { SavedHours } from './saved-hours'
import { SavedWeeks } from './week-counts'

/** Those of fewer people are counted before anybody notices. */
const MANY = 500
/** As far as people usually look back, and the month for which they prepare salaries in the first days of the next. */
const SAVED_DAYS = 42
const EVERY = 10 * 60_000

/** Counts the last weeks of a large company where nobody waits for it, and again once much of them was changed. */
export const saveWeeks = job('time.save_weeks', {
  run(call) {
    const isLarge = everyone(call).list.length >= MANY && timeSettings(call).attendanceOn
    call.inSteps(saveWeek, isLarge ? weeksOver(call) : [], { key: 'weeks' })
    if (isLarge) {
      call.later(saveHours, null, { key: 'month' })
      call.later(saveOwed, null, { key: 'today' })
    }
    // each is saved daily while it's wanted; an old one would make all that came since be read
    for (const { id } of call.records(SavedWeeks).find({ on: { to: addDays(todayBd(call.now), -3) } }))
      call.records(SavedWeeks).remove(id)
    // whoever is erased, or where somebody was, is in none for longer
    const yesterday = { on: { to: addDays(todayBd(call.now), -1) } }
    for (const { id } of call.records(SavedHours).find(yesterday)) call.records(SavedHours).remove(id)
    for (const { id } of call.records(SavedOwed).find(yesterday)) call.records(SavedOwed).remove(id)
    saveWeeksLater(call, isLarge ? EVERY : 24 * 3_600_000)
  },
})

export const saveWeeksLater = (call: ChangeCall, wait = 0) =>
  call.later(saveWeeks, null, { at: new Date(call.now.getTime() + wait), key: 'next' })

export const saveWeek = job('time.save_week', {
  async prepare(call, start: string) {
    const parts = call.company.db.snapshot(() => countedWeek(call, start))
    await writeAhead(call, 'time.save_week', parts, (writing, part) => {
      writing.records(SavedWeeks).put(part)
    })
  },
  run() {},
})

function weeksOver(call: ReadCall) {
  const { weekStart, weekOf } = companyCalendar(call)
  const today = todayBd(call.now)
  const starts = new Set(daysOf(addDays(today, -SAVED_DAYS), addDays(today, -1)).map(weekStart))
  return [...starts].filter(start => (weekOf(start).at(-1) ?? today) < today)
}
