import { addDays } from '../../../model/dates'
import { indexSchedule } from '../../../model/time/schedule-index'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { isThere } from './planned-then'

/** The last of the days off that follow a day on which somebody works: what is due by then is to be done on that day. */
export async function lastDayBeforeWork(work: Work, person: string, day: string) {
  if (day < work.today) return day
  const days = { from: day, to: addDays(day, AHEAD) }
  const data = await whereOpen(
    work.ask('time.schedule', { ...days, show: `person:${person}`, group: 'none', detail: true }),
  )
  if (!data?.rows.length) return day
  const schedule = indexSchedule(data)
  const works = data.days.flatMap(({ d }, place) => (isThere(schedule, d, place) ? d : []))
  if (works[0] !== day) return day
  return addDays(works[1] ?? addDays(days.to, 1), -1)
}

const AHEAD = 14
