import { addDays, daysBetween, rangeWithYear, shortDay } from '../../../model/dates'
import { indexSchedule, isPlannedDay } from '../../../model/time/schedule-index'
import type { Work } from '../../kernel/skill'
import { isThere } from './planned-then'

/** Of days that need no leave; whoever is ill hears what to do if it lasts. */
export async function offAnyway(work: Work, { start, end }: { start: string; end: string }, isIll: boolean) {
  const { today } = work
  const isOver = end < today
  const free =
    start === end
      ? `${shortDay(start, true)} ${isOver ? 'was' : 'is'} a day off anyway, so you need no leave for it.`
      : `You ${isOver ? 'were' : 'are'} off anyway, ${rangeWithYear(start, end, today)}, so you need no leave then.`
  if (!isIll || isOver) return free
  const schedule = await scheduleOf(work, addDays(end, 1), addDays(end, AHEAD))
  const next = schedule.data.days.find(({ d }, day) => isThere(schedule, d, day))
  const then = next ? `until ${shortDay(next.d, true)}, when you work again` : 'longer'
  return `${free} Get well soon! If it lasts ${then}, tell me, and I ask for sick leave.`
}

const AHEAD = 14

/** Whether no work is planned for them on any of these days. */
export async function isOffAnyway(work: Work, { start, end }: { start: string; end: string }) {
  if (daysBetween(start, end) > AHEAD) return false
  const schedule = await scheduleOf(work, start, end)
  return schedule.data.days.every((_, day) => !isPlannedDay(schedule.cell(0, day)))
}

const scheduleOf = async ({ ask, me }: Work, from: string, to: string) =>
  indexSchedule(
    await ask('time.schedule', { from, to, show: `person:${me.id}`, group: 'none', detail: true }),
  )
