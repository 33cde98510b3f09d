import { addDays, DHAKA_OFFSET, dayNumber, daysBetween, daysOf } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import type { Person } from '../../../model/people/person'
import { remembered } from '../../../model/remembered'
import type { DayPlan } from '../../../model/time/day-plan'
import { blocksOf, type DayToJudge, type JudgedDay, judgeDay } from '../../../model/time/judged-day'
import { isClosedWeekday } from '../../../model/time/work-week'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { companyCalendar, plannedPerson } from '../calendar'
import { Deductions } from '../deductions/deduction-records'
import type { Whose } from '../leave/leave-records'
import { type LeaveDay, leaveTaken } from '../leave/leave-taken'
import { pastRules } from '../past-rules'
import { pausedDays } from '../paused-days'
import { timeSettings } from '../settings'
import { type Attendance, Attendances, stayOf } from './attendance-records'
import { attendedOn } from './attended-on'

export interface PersonsDay extends JudgedDay {
  /** attendance was recorded then */
  counts: boolean
  /** the company was paused, or they couldn't get in, for some of the working time, or while they were still there */
  wasPaused: boolean
  /** for all of it: whatever is entered by hand for such a day, nobody could come */
  wasShut: boolean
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
  const { isRecorded, recordedSince } = pastRules(call)
  const { plannedDay, agreedMinutes } = companyCalendar(call)
  const pauseOn = pausedDays(call)
  const attendanceOn = attendanceFinder(call, from, to, personId)
  const leaveOf = groupBy(leaveTaken(call, from, to, personId), taken => taken.personId)
  const deductedOf = groupBy(
    call.records(Deductions).find({ day: { from, to }, status: 'approved', ...(personId && { personId }) }),
    deduction => deduction.personId,
  )
  const factsOf = remembered((day: string) => {
    const since = recordedSince(day)
    return {
      isClosed: isClosedWeekday(settings, day),
      isRecorded: isRecorded(day),
      since: since ? minutesInto(day, new Date(since)) : 0,
      now: minutesInto(day, call.now),
    }
  })
  const closedPlan = remembered((plan: DayPlan): DayPlan => ({ ...plan, state: 'off' }))
  const judgeAlike = alikeJudge()
  const withoutAccountOn = withoutAccountFinder(call)

  return (person: Rec<Person>, day: string): PersonsDay => {
    const attendance = attendanceOn(person.id, day)
    const leave = leaveOf.get(person.id)?.filter(taken => taken.day === day) ?? NONE
    const taken = deductedOf.get(person.id)?.filter(deduction => deduction.day === day) ?? NONE
    const { isClosed, since, now, ...facts } = factsOf(day)
    const planned = plannedDay(plannedPerson(person), day)
    // hours owed by the week may be worked on a closed day, but nobody expects it
    const plan = planned.state === 'free' && isClosed && !attendance ? closedPlan(planned) : planned
    const stay = attendance && stayOf(attendance)
    const pause = pauseOn(day, plan, stay)
    const shutOut =
      shutOutOf(person, day, plan) ?? (person.withoutAccount && withoutAccountOn(person, day, plan))
    const wasPaused = pause !== undefined || shutOut === 'some'
    // nobody could check in for a shift that had begun when attendance was switched on
    const couldCome =
      !(plan.state === 'work' && beginningOf(plan) < since) &&
      (attendance !== undefined || !(pause === 'all' || shutOut))
    const counts = facts.isRecorded && couldCome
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
      wasPaused,
      wasShut: pause === 'all',
      agreedMin,
      freeMin: agreedMin * freePart,
      plan,
      deductWhy: taken.map(({ reason }) => reason).join('; '),
      attendance,
      leave,
      // last: with fields after it, a spread is twenty times slower, and months of thousands are judged at once
      ...judgeAlike({
        plan,
        stay,
        leave,
        now,
        counts,
        wasPaused,
        deducted: sumOf(taken, ({ minutes }) => minutes),
        weekShare: agreedMin,
      }),
    }
  }
}

/** Of how much of a day: whoever joined before somebody approved them couldn't check in until then. */
function shutOutOf({ startDate, joining: { approvedAt = '' } }: Person, day: string, plan: DayPlan) {
  const letIn = approvedAt.slice(0, 10)
  if (day < startDate || day > letIn) return undefined
  if (day < letIn) return 'all'
  const hadBegun = plan.state === 'work' && beginningOf(plan) < minutesInto(day, new Date(approvedAt))
  return hadBegun ? 'some' : undefined
}

/**
 * Of how much of a day: whoever deleted their account and works on can't check in any more. Whose times came from a machine
 * or a list before that are still known by them.
 */
function withoutAccountFinder(call: ReadCall) {
  const isListed = remembered(({ id, withoutAccount: [first] = [] }: Rec<Person>) => {
    const before = { personId: id, day: { to: addDays(first?.from.slice(0, 10) ?? '', -1) } }
    const last = call.records(Attendances).first(before, { by: 'day', down: true })
    return last?.in.source === 'import'
  })
  return (person: Rec<Person>, day: string, plan: DayPlan) => {
    const begin = beginningOf(plan)
    const end = (plan.day && blocksOf(plan.day).at(-1)?.to) ?? 1440
    for (const { from, to } of person.withoutAccount ?? []) {
      const closed = minutesInto(day, new Date(from))
      const opened = to ? minutesInto(day, new Date(to)) : Number.POSITIVE_INFINITY
      if (closed >= end || opened <= begin || isListed(person)) continue
      return closed <= begin && opened >= end ? 'all' : 'some'
    }
    return undefined
  }
}

const beginningOf = ({ day }: DayPlan) => (day && blocksOf(day)[0]?.from) ?? 0

/** Of thousands with the same hours, many come and go at the same minutes: their day is judged once. */
function alikeJudge() {
  const known = new WeakMap<DayPlan, Map<number, JudgedDay>>()
  return (day: DayToJudge) => {
    const { plan, stay, leave, deducted, counts, wasPaused } = day
    if (leave?.length || deducted || stay?.breaks.length || wasPaused) return judgeDay(day)
    // a plan is that of one day, and so is the time of day
    const alike = known.get(plan) ?? new Map<number, JudgedDay>()
    known.set(plan, alike)
    const key = stay ? stay.in * LATEST + (stay.out ?? LATEST - 1) : counts ? -1 : -2
    const judged = alike.get(key) ?? judgeDay(day)
    alike.set(key, judged)
    return judged
  }
}

/** More minutes than any stay reaches to. */
const LATEST = 1_000_000

/**
 * A week is read for everybody at once. Of a longer period each person's days are read when theirs are judged, one
 * person after the other: months of thousands would fill the memory, and most callers answer for a few.
 */
function attendanceFinder(call: ReadCall, from: string, to: string, personId?: Whose) {
  if (!personId && from === to) {
    const attended = attendedOn(call, from)
    return (id: string, day: string) => (day === from ? attended.get(id) : undefined)
  }
  const find = (whose?: Whose) =>
    call.records(Attendances).findMany({ day: { from, to }, ...(whose && { personId: whose }) })
  if (personId || daysBetween(from, to) < 7) {
    const attended = new Map(daysOf(from, to).map(day => [day, new Map<string, Rec<Attendance>>()]))
    for (const one of find(personId)) attended.get(one.day)?.set(one.personId, one)
    return (id: string, day: string) => attended.get(day)?.get(id)
  }
  const daysOfPerson = remembered((id: string) => new Map(find(id).map(one => [one.day, one])), FEW)
  return (id: string, day: string) => daysOfPerson(id).get(day)
}

const FEW = 100

const NONE: never[] = []

/** Minutes from a day's midnight in Dhaka to a moment. */
export const minutesInto = (day: string, moment: Date) =>
  Math.floor((moment.getTime() + DHAKA_OFFSET) / 60_000) - dayNumber(day) * 1440
