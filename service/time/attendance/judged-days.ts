import { DHAKA_OFFSET, dayNumber } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import type { Person } from '../../../model/people/person'
import { remembered } from '../../../model/remembered'
import type { DayPlan } from '../../../model/time/day-plan'
import { type JudgedDay, judgeDay } from '../../../model/time/judged-day'
import { isClosedWeekday } from '../../../model/time/work-week'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { companyCalendar, plannedPerson } from '../calendar'
import { Deductions } from '../deductions/deduction-records'
import { type LeaveDay, leaveTaken, type Whose } from '../leave/leave-taken'
import { pastRules } from '../past-rules'
import { timeSettings } from '../settings'
import { type Attendance, Attendances, stayOf } from './attendance-records'

export interface PersonsDay extends JudgedDay {
  /** attendance was recorded then */
  counts: boolean
  /** the hours agreed for the day, and what a holiday or leave takes of them, whether attendance was recorded or not */
  agreedMin: number
  freeMin: number
  plan: DayPlan
  /** why time was taken off */
  deductWhy: string
  attendance?: Rec<Attendance> | undefined
  leave: LeaveDay[]
}

/** Judges any of the company's days in a period; of some people, only theirs are at hand. */
export function dayJudge(call: ReadCall, from: string, to: string, personId?: Whose) {
  const settings = timeSettings(call)
  const { isRecorded } = pastRules(call)
  const { plannedDay, agreedMinutes } = companyCalendar(call)
  const attendanceOn = attendanceFinder(call, from, to, personId)
  const leaveOn = groupBy(leaveTaken(call, from, to, personId), dayOfPerson)
  const deducted = groupBy(
    call.records(Deductions).find({ day: { from, to }, status: 'approved', ...(personId && { personId }) }),
    dayOfPerson,
  )

  return (person: Rec<Person>, day: string): PersonsDay => {
    const key = dayOfPerson({ personId: person.id, day })
    const attendance = attendanceOn(person.id, day)
    const leave = leaveOn.get(key) ?? NO_LEAVE
    const isClosed = isClosedWeekday(settings, day)
    const planned = plannedDay(plannedPerson(person), day)
    // hours owed by the week may be worked on a closed day, but nobody expects it
    const plan: DayPlan =
      planned.state === 'free' && isClosed && !attendance ? { ...planned, state: 'off' } : planned
    const counts = isRecorded(day)
    const taken = deducted.get(key) ?? []
    const agreedMin = agreedMinutes(plan, day)
    const freePart =
      plan.state === 'holiday'
        ? 1
        : Math.min(
            1,
            sumOf(leave, ({ part }) => part),
          )
    return {
      counts,
      agreedMin,
      freeMin: agreedMin * freePart,
      plan,
      deductWhy: taken.map(({ reason }) => reason).join('; '),
      attendance,
      leave,
      // last: with fields after it, a spread is twenty times slower, and months of thousands are judged at once
      ...judgeDay({
        plan,
        stay: attendance && stayOf(attendance),
        leave,
        now: minutesInto(day, call.now),
        counts,
        deducted: sumOf(taken, ({ minutes }) => minutes),
        weekShare: agreedMin,
      }),
    }
  }
}

/**
 * A single day is read for everybody at once. Of a longer period each person's days are read when theirs are judged, one
 * person after the other: months of thousands would fill the memory, and most callers answer for a few.
 */
function attendanceFinder(call: ReadCall, from: string, to: string, personId?: Whose) {
  const find = (whose?: Whose) =>
    call.records(Attendances).find({ day: { from, to }, ...(whose && { personId: whose }) })
  if (personId || from === to) {
    const attended = new Map(find(personId).map(attendance => [dayOfPerson(attendance), attendance]))
    return (id: string, day: string) => attended.get(dayOfPerson({ personId: id, day }))
  }
  const daysOfPerson = remembered((id: string) => new Map(find(id).map(one => [one.day, one])), FEW)
  return (id: string, day: string) => daysOfPerson(id).get(day)
}

const FEW = 100

const NO_LEAVE: LeaveDay[] = []

const dayOfPerson = ({ personId, day }: { personId: string; day: string }) => `${personId}|${day}`

/** Minutes from a day's midnight in Dhaka to a moment. */
export const minutesInto = (day: string, moment: Date) =>
  Math.floor((moment.getTime() + DHAKA_OFFSET) / 60_000) - dayNumber(day) * 1440
