import { hourLabel } from '../../../model/dates'
import { Unclear, type Work } from '../../kernel/skill'
import { stillAhead, timeOfDay } from '../../kernel/time-of-day'
import { openLeads } from './find-lead'

/** Calls are made within the day's hours alone, so whoever names another time is asked again. */
export async function callTime(work: Work, day: string, said: string | undefined) {
  const [start, stop] = (await openLeads(work)).callHours
  const time = said ? timeOfDay('time', said, MIDDAY) : clockOf(Math.max(start, 10))
  if (stillAhead(work, day, time) < clockOf(start) || time > clockOf(stop))
    throw new Unclear('time', {
      question: `Calls are made from ${hourLabel(start)} to ${hourLabel(stop)}. At what time?`,
      options: [],
    })
  return `${day}T${time}:00`
}

/** "Tuesday 11am", "Sunday", at the end of what they say */
export const DAY_AND_TIME = String.raw`(?<day>.+?)(?:,? (?<time>(?:at )?\d{1,2}(?:[:.]\d\d)? ?[ap]m|at \d{1,2}(?:[:.]\d\d)?|\d{1,2}:\d\d))?[\s.!]*$`

/** "At 3" is in the afternoon, and "at 8" in the morning. */
const MIDDAY = '13:00'

const clockOf = (hour: number) => `${String(hour).padStart(2, '0')}:00`
