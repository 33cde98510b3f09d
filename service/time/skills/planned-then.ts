/*
 * Words what the schedule holds for one person on a day, and tells whether they are expected then.
 * The functions here read row 0, so the schedule must have been asked for that person alone.
 */
import { shortDay } from '../../../model/dates'
import { spanText } from '../../../model/time/pattern-words'
import { indexSchedule, isPlannedDay, type ScheduleIndex } from '../../../model/time/schedule-index'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** Of a day without leave, from today on: nobody takes “no leave tomorrow” for work on a Friday. */
export async function plannedThen(work: Work, person: string, { from, to }: { from: string; to: string }) {
  // Several days or a past one add nothing to the caller's text, and neither does a schedule that
  // isn't open.
  if (from !== to || from < work.today) return ''
  const days = { from, to, show: `person:${person}` as const, group: 'none', detail: true } as const
  const data = await whereOpen(work.ask('time.schedule', days))
  return data?.rows.length
    ? ` The ${work.link('schedule', 'time.calendar')} has for ${plannedText(indexSchedule(data), 0)}.`
    : ''
}

/** "Sat 26 Dec: 8:00–17:00" */
export function plannedText(schedule: ScheduleIndex, place: number) {
  const { d = '', hol } = schedule.data.days[place] ?? {}
  const cell = schedule.cell(0, place)
  const leave = schedule.leaveOn(0, d)
  const day = shortDay(d, true)
  // Leave goes before a holiday; half a day of it falls through to the hours.
  if (leave?.st === 'a' && !leave.h) return `${day}: on leave`
  if (cell.k === 'hol') return `${day}: holiday${hol ? `, ${hol}` : ''}`
  return `${day}: ${isPlannedDay(cell) ? hoursOf(cell).join(' and ') || 'without set hours' : 'off'}`
}

/**
 * Splitting an empty string leaves one empty part, which the filter drops, so no hours give an
 * empty list.
 */
export const hoursOf = ({ w }: { w?: string | undefined }) =>
  (w ?? '')
    .split(',')
    .filter(Boolean)
    .map(span => {
      const [start = '', end = ''] = span.split('-')
      return spanText({ start, end })
    })

/** A day on which they are expected and not away. */
export function isThere(schedule: ScheduleIndex, date: string, day: number) {
  // The date and the place must mean the same day.
  const cell = schedule.cell(0, day)
  const leave = schedule.leaveOn(0, date)
  return isPlannedDay(cell) && !(leave?.st === 'a' && !leave.h)
}
