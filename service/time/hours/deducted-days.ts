import { sumOf } from '../../../model/numbers'
import type { Person } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { pastRules } from '../past-rules'
import { periodCounter } from './period-counts'

/** The days' pay that these people's attendance costs them in a period, and what they come from. */
export function deductedDays(call: ReadCall, from: string, to: string, people: string[]) {
  const count = periodCounter(call, { from, since: from, to }, people)
  return (person: Rec<Person>) => {
    const { over, now, deduct, lates } = count(person)
    const days = [...over, ...now]
    return {
      days: deduct,
      absent: sumOf(days, ({ absent, status }) => (status === 'absent' ? absent : 0)),
      unpaid: sumOf(days, ({ unpaidLeave }) => unpaidLeave),
      half: days.filter(({ status }) => status === 'half').length,
      late: lates.length,
    }
  }
}

export interface DayOff {
  day: string
  /** the day itself, the week that ended with it, or that somebody came late, which costs nothing until it's often */
  of: 'day' | 'week' | 'late'
  /** in days' pay */
  days: number
  absent: number
  unpaid: number
  half: number
}

/** What of these people's pay each day of a period costs them, and how often being late costs one more in a month. */
export function daysOffIn(call: ReadCall, from: string, to: string, people: string[]) {
  const count = periodCounter(call, { from, since: from, to }, people)
  const perDay = latesPerDay(call)
  return (person: Rec<Person>) => {
    const { over, now, shortWeeks } = count(person)
    const found: DayOff[] = []
    // of thousands of people, hardly any day costs anything
    for (const days of [over, now])
      for (const { day, cost, late, status, absent, unpaidLeave } of days) {
        if (cost)
          found.push({
            ...{ day, of: 'day', days: cost, unpaid: unpaidLeave },
            ...{ absent: status === 'absent' ? absent : 0, half: Number(status === 'half') },
          })
        if (late && perDay(day.slice(0, 7))) found.push({ ...NOTHING, day, of: 'late', days: 1 })
      }
    for (const { end, short } of shortWeeks) found.push({ ...NOTHING, day: end, of: 'week', days: short })
    return found
  }
}

/** How many times being late in a month cost a day's pay; 0 where none do. */
export const latesPerDay = (call: ReadCall) => pastRules(call).latesPerDay

const NOTHING = { absent: 0, unpaid: 0, half: 0 }
