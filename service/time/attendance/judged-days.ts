import { DHAKA_OFFSET, dayNumber } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import type { Person } from '../../../model/people/person'
import { type DayPlan, isFree } from '../../../model/time/day-plan'
import { type JudgedDay, judgeDay } from '../../../model/time/judged-day'
import { weeklyMinutes } from '../../../model/time/pattern-arithmetic'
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
  const { plannedDay, sharingDays } = companyCalendar(call)
  const attended = new Map(
    call
      .records(Attendances)
      .find({ day: { from, to }, ...(personId && { personId }) }, { by: 'day' })
      .map(attendance => [dayOfPerson(attendance), attendance]),
  )
  const leaveOn = groupBy(leaveTaken(call, from, to, personId), dayOfPerson)
  const deducted = groupBy(
    call.records(Deductions).find({ day: { from, to }, status: 'approved', ...(personId && { personId }) }),
    dayOfPerson,
  )

  return (person: Rec<Person>, day: string): PersonsDay => {
    const key = dayOfPerson({ personId: person.id, day })
    const attendance = attended.get(key)
    const leave = leaveOn.get(key) ?? NO_LEAVE
    const isClosed = isClosedWeekday(settings, day)
    const planned = plannedDay(plannedPerson(person), day)
    // hours owed by the week may be worked on a closed day, but nobody expects it
    const plan: DayPlan =
      planned.state === 'free' && isClosed && !attendance ? { ...planned, state: 'off' } : planned
    const counts = isRecorded(day)
    const taken = deducted.get(key) ?? []
    const weekShare = isClosed || !plan.pattern ? 0 : weeklyMinutes(plan.pattern) / sharingDays(day)
    const agreedMin = plan.pattern && isFree(plan.pattern) ? weekShare : plan.minutes
    const freePart =
      plan.state === 'holiday'
        ? 1
        : Math.min(
            1,
            sumOf(leave, ({ part }) => part),
          )
    return {
      ...judgeDay({
        plan,
        stay: attendance && stayOf(attendance),
        leave,
        now: minutesInto(day, call.now),
        counts,
        deducted: sumOf(taken, ({ minutes }) => minutes),
        weekShare,
      }),
      counts,
      agreedMin,
      freeMin: agreedMin * freePart,
      plan,
      deductWhy: taken.map(({ reason }) => reason).join('; '),
      attendance,
      leave,
    }
  }
}

const NO_LEAVE: LeaveDay[] = []

const dayOfPerson = ({ personId, day }: { personId: string; day: string }) => `${personId}|${day}`

/** Minutes from a day's midnight in Dhaka to a moment. */
export const minutesInto = (day: string, moment: Date) =>
  Math.floor((moment.getTime() + DHAKA_OFFSET) / 60_000) - dayNumber(day) * 1440
