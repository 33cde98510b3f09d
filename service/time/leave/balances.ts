/*
 * Gathers what a leave balance is counted from: a person's stays, open requests, adjustments and
 * days worked. balancesOf builds an account for each active kind through leaveAccounts and leaves
 * the sum to leaveBalance. Days worked are counted by year, from attendance where it is recorded
 * and from the plan elsewhere, and people whose plans are alike share the days due through one
 * cache. Dates are compared as YYYY-MM-DD text, which sorts like the calendar.
 */
import { dayOfMoment, daysOf, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { Person } from '../../../model/people/person'
import { remembered } from '../../../model/remembered'
import { isCounted, type LeaveAccount, type LeaveType, leaveBalance } from '../../../model/time/leave'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails, Details } from '../../kernel/company-details'
import { keptWhile } from '../../kernel/kept-while'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { beginOfStay, everyone } from '../../people'
import { Attendances } from '../attendance/attendance-records'
import { companyCalendar, plannedPerson, workdays } from '../calendar'
import { Holidays } from '../holidays/holiday-records'
import { pastRules } from '../past-rules'
import { PatternRules, PatternVersions } from '../patterns/pattern-records'
import { pausedDays } from '../paused-days'
import { Settings } from '../settings'
import { asApproved, type Leave, LeaveAdjustments, Leaves } from './leave-records'
import { leaveTerms, leaveTypeOf, leaveTypes } from './leave-types'

/**
 * An option that is undefined is read from the records; an empty list is taken as it is and means
 * that there is nothing to count.
 */
export function balancesOf(
  call: ReadCall,
  personId: string,
  {
    year = thisYear(call),
    types = leaveTypes(call),
    requests = openLeaveOf(call, personId),
    adjustments = adjustmentsOf(call, personId),
  } = {},
) {
  const accountOf = leaveAccounts(call, personId, requests, adjustments)
  return types.filter(({ active }) => active).map(type => leaveBalance(accountOf(type), year))
}

/** What balances are counted from; requests can be tried that nobody has sent yet. */
export function leaveAccounts(
  call: ReadCall,
  personId: string,
  requests: OpenLeave[] = openLeaveOf(call, personId),
  adjustments = adjustmentsOf(call, personId),
) {
  const person = everyone(call).byId.get(personId) ?? refuse('This person is no longer here.', 'notfound')
  const works = workdays(call)(personId)
  const workedIn = workedDays(call, person, requests)
  const termsOf = leaveTerms(call)
  return (type: LeaveType): LeaveAccount => ({
    type,
    termsIn: year => termsOf(type, year),
    stays: staysOf(person),
    since: Number(companyDetails(call).since.slice(0, 4)),
    requests: requests.filter(({ typeId }) => typeId === type.id),
    adjustments: adjustments
      .filter(({ typeId }) => typeId === type.id)
      .map(({ at, ...adjustment }) => ({ ...adjustment, on: dayItCounts(call, person, at) })),
    works,
    workedIn,
  })
}

/** What is agreed with somebody who was taken on again counts for that time, also before its first day. */
function dayItCounts(call: ReadCall, { id, formerStays, startDate }: Readonly<Rec<Person>>, at: string) {
  const on = dayOfMoment(at)
  const left = formerStays.at(-1)?.to
  // Somebody left on 2024-03-31 and starts again on 2024-06-01: an adjustment of 2024-05-20 falls
  // between the two. It moves to 2024-06-01 if it was made no earlier than the moment that
  // beginOfStay gives; otherwise it keeps its own day.
  const wasAway = left !== undefined && left < on && on < startDate
  return wasAway && at >= (beginOfStay(call, id)?.at ?? '') ? startDate : on
}

export type OpenLeave = LeaveAccount['requests'][number] & { typeId: string }

const OPEN = { status: { in: ['pending', 'approved'] } }

export const openLeaveOf = (call: ReadCall, personId: string) =>
  call
    .records(Leaves)
    .find({ personId, ...OPEN })
    .flatMap(withApproved)

/**
 * A change that waits counts beside what was approved before, so one leave can give two entries:
 * the approved version first, then the request as it stands.
 */
const withApproved = (leave: Rec<Leave>) =>
  [asApproved(leave) ?? [], leave].flat() as (Rec<Leave> & OpenLeave)[]

const adjustmentsOf = (call: ReadCall, personId: string) => call.records(LeaveAdjustments).find({ personId })

/** The same of many at once, for `balancesOf`. */
export function leaveOfThese(call: ReadCall, people: string[]) {
  const theirs = { personId: { in: people } }
  const requests = call
    .records(Leaves)
    .findMany({ ...theirs, ...OPEN })
    .flatMap(withApproved)
  const requestsOf = groupBy(requests, ({ personId }) => personId)
  const adjusted = groupBy(call.records(LeaveAdjustments).findMany(theirs), ({ personId }) => personId)
  // Somebody without records gets empty lists, because undefined would make balancesOf query again
  // for that person.
  return (person: string) => ({
    requests: requestsOf.get(person) ?? [],
    adjustments: adjusted.get(person) ?? [],
  })
}

export function adjustBalance(
  call: ChangeCall,
  adjusted: { personId: string; typeId: string; days: number; reason: string },
) {
  const type = leaveTypeOf(call, adjusted.typeId)
  if (!isCounted(type)) refuse(`${type.name} has no balance to change.`)
  // The full moment is kept, not just the day, because dayItCounts compares it with the moment
  // from beginOfStay.
  call
    .records(LeaveAdjustments)
    .add({ ...adjusted, year: thisYear(call), by: call.me.id, at: call.now.toISOString() })
}

/**
 * How many days of a year somebody has worked until today: those they came on, or the planned ones without leave where
 * nobody records when they come.
 */
function workedDays(call: ReadCall, person: Readonly<Rec<Person>>, requests: OpenLeave[]) {
  // Half days are left out, so a day with half a day of leave still counts as worked. Pending
  // leave takes nothing away either.
  const away = requests.filter(({ status, half }) => status === 'approved' && half === 'none')
  return remembered((year: number) => {
    const today = todayBd(call.now)
    // Takes the latest stay that began by the end of the year. For 2024, stays from 2022-05-01 and
    // 2024-03-10 make the count begin on 2024-03-10; an unknown start falls back to that of the
    // company.
    const joined = staysOf(person).findLast(day => day <= `${year}-12-31`)
    const begins = joined && joined !== LONG_AGO ? joined : companyDetails(call).since
    const { recorded, expected, between } = dueDays(
      call,
      person,
      begins > `${year}-01-01` ? begins : `${year}-01-01`,
      today < `${year}-12-31` ? today : `${year}-12-31`,
    )
    const came = recorded ? call.records(Attendances).count({ personId: person.id, day: recorded }) : 0
    // An expected day inside the recorded range can have an attendance too, and would otherwise
    // count once as come and once as expected.
    const twice = between.length
      ? call.records(Attendances).count({ personId: person.id, day: { in: between } })
      : 0
    const missed = expected.filter(day => away.some(({ start, end }) => start <= day && day <= end))
    // With 60 attendances in the recorded range, 5 of them on expected days, and 20 expected days
    // of which 2 were leave, this gives 60 - 5 + 20 - 2 = 73.
    return came - twice + expected.length - missed.length
  })
}

interface DueDays {
  /** the first and the last day on which they check in */
  recorded?: { from: string; to: string } | undefined
  /** the days on which they are expected, and nobody records it */
  expected: string[]
  /** those of them between recorded ones: who came on the day on which recording stopped has checked in */
  between: string[]
}

/**
 * The days due follow from these kinds of records. If dueDays comes to depend on another kind,
 * that belongs in this list as well.
 */
const knownDueDays = keptWhile(
  [PatternRules, PatternVersions, Holidays, Settings, Details],
  () => new Map<string, DueDays>(),
)

/** Thousands of people have the same days. */
function dueDays(call: ReadCall, person: Readonly<Rec<Person>>, from: string, to: string): DueDays {
  const { plannedDay, plannedAlike } = companyCalendar(call)
  const planned = plannedPerson(person)
  const known = knownDueDays(call)
  const alike = plannedAlike(planned, from, to)
  const key = [alike, from, to].join()
  // Somebody for whom plannedAlike gives undefined neither reads from the cache nor adds to it.
  const found = alike === undefined ? undefined : known.get(key)
  if (found) return found

  const { isRecorded } = pastRules(call)
  // These are the workdays of one person, yet the result is kept for everybody with the same key,
  // so plans may only count as alike if their workdays are the same.
  const works = workdays(call)(person.id)
  const isPaused = pausedDays(call)
  const checksIn = (day: string) => {
    const plan = plannedDay(planned, day)
    return isRecorded(day) && plan.pattern?.tracking === 'required' && !isPaused(day, plan)
  }
  const days = daysOf(from, to)
  const recorded = new Set(days.filter(checksIn))
  const expected = days.filter(day => !recorded.has(day) && works(day))
  // With one recorded day, or none, `last` equals `first` and no day lies between them.
  const [first = '', last = first] = [[...recorded][0], [...recorded].at(-1)]
  const due = {
    recorded: first ? { from: first, to: last } : undefined,
    expected,
    between: expected.filter(day => first < day && day < last),
  }
  // Empties the whole map at the limit instead of dropping single entries, so it holds at most
  // 1000.
  if (known.size >= MANY) known.clear()
  if (alike !== undefined) known.set(key, due)
  return due
}

const MANY = 1000

/**
 * The present stay comes last, after the former ones in their stored order; workedDays searches
 * from the end and relies on that.
 */
const staysOf = ({ formerStays, startDate }: Readonly<Person>) => [
  ...formerStays.map(({ from }) => from || LONG_AGO),
  startDate || LONG_AGO,
]

export const thisYear = (call: ReadCall) => Number(todayBd(call.now).slice(0, 4))
/**
 * Stands for a start date that was left empty. workedDays tests for it and uses the company's own
 * start instead.
 */
const LONG_AGO = '1971-01-01'
