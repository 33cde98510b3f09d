import { addDays, rangeWithYear, shortDay } from '../../../model/dates'
import { indexSchedule } from '../../../model/time/schedule-index'
import type { Work } from '../../kernel/skill'
import { isThere } from './planned-then'

/** Of days that need no leave; whoever is ill hears what to do if it lasts. */
export async function offAnyway(work: Work, { start, end }: { start: string; end: string }, isIll: boolean) {
  const { me, today } = work
  const isOver = end < today
  const free =
    start === end
      ? `${shortDay(start, true)} ${isOver ? 'was' : 'is'} a day off anyway, so you need no leave for it.`
      : `You ${isOver ? 'were' : 'are'} off anyway, ${rangeWithYear(start, end, today)}, so you need no leave then.`
  if (!isIll || isOver) return free
  const days = { from: addDays(end, 1), to: addDays(end, AHEAD) }
  const schedule = indexSchedule(
    await work.ask('time.schedule', { ...days, show: `person:${me.id}`, group: 'none', detail: true }),
  )
  const next = schedule.data.days.find(({ d }, day) => isThere(schedule, d, day))
  const then = next ? `until ${shortDay(next.d, true)}, when you work again` : 'longer'
  return `${free} Get well soon! If it lasts ${then}, tell me, and I ask for sick leave.`
}

const AHEAD = 14
