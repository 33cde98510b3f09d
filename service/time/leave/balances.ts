import { dayOfMoment, daysOf, todayBd } from '../../../model/dates'
import type { Person } from '../../../model/people/person'
import { remembered } from '../../../model/remembered'
import {
  isCounted,
  type LeaveAccount,
  type LeaveRule,
  type LeaveSpan,
  type LeaveType,
  leaveBalance,
} from '../../../model/time/leave'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Attendances } from '../attendance/attendance-records'
import { companyCalendar, plannedPerson, workdays } from '../calendar'
import { pastRules } from '../past-rules'
import { type Leave, LeaveAdjustments, Leaves } from './leave-records'
import { leaveTerms, leaveTypeOf, leaveTypes } from './leave-types'

export function balancesOf(
  call: ReadCall,
  personId: string,
  { year = thisYear(call), types = leaveTypes(call) } = {},
) {
  const accountOf = leaveAccounts(call, personId)
  return types.filter(({ active }) => active).map(type => leaveBalance(accountOf(type), year))
}

/** What balances are counted from; requests can be tried that nobody has sent yet. */
export function leaveAccounts(
  call: ReadCall,
  personId: string,
  requests: OpenLeave[] = openLeaveOf(call, personId),
) {
  const person = everyone(call).byId.get(personId) ?? refuse('This person is no longer here.', 'notfound')
  const adjustments = call.records(LeaveAdjustments).find({ personId })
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
      .map(({ at, ...adjustment }) => ({ ...adjustment, on: dayOfMoment(at) })),
    works,
    workedIn,
  })
}

export type OpenLeave = LeaveSpan & {
  typeId: string
  status: 'pending' | 'approved'
  rule?: LeaveRule | undefined
}

export const openLeaveOf = (call: ReadCall, personId: string) =>
  call.records(Leaves).find({ personId, status: { in: ['pending', 'approved'] } }) as (Rec<Leave> &
    OpenLeave)[]

export function adjustBalance(
  call: ChangeCall,
  adjusted: { personId: string; typeId: string; days: number; reason: string },
) {
  const type = leaveTypeOf(call, adjusted.typeId)
  if (!isCounted(type)) refuse(`${type.name} has no balance to change.`)
  call
    .records(LeaveAdjustments)
    .add({ ...adjusted, year: thisYear(call), by: call.me.id, at: call.now.toISOString() })
}

/**
 * How many days of a year somebody has worked until today: those they came on, or the planned ones without leave where
 * nobody records when they come.
 */
function workedDays(call: ReadCall, person: Readonly<Rec<Person>>, requests: OpenLeave[]) {
  const { id: personId } = person
  const { plannedDay } = companyCalendar(call)
  const planned = plannedPerson(person)
  const { isRecorded } = pastRules(call)
  const works = workdays(call)(personId)
  const away = requests.filter(({ status, half }) => status === 'approved' && half === 'none')
  const checksIn = (day: string) =>
    isRecorded(day) && plannedDay(planned, day).pattern?.tracking === 'required'

  return remembered((year: number) => {
    const today = todayBd(call.now)
    const joined = staysOf(person).findLast(day => day <= `${year}-12-31`)
    const begins = joined && joined !== LONG_AGO ? joined : companyDetails(call).since
    const days = daysOf(
      begins > `${year}-01-01` ? begins : `${year}-01-01`,
      today < `${year}-12-31` ? today : `${year}-12-31`,
    )
    const recorded = new Set(days.filter(checksIn))
    const [first] = recorded
    const last = days.findLast(day => recorded.has(day))
    const came = first ? call.records(Attendances).count({ personId, day: { from: first, to: last } }) : 0
    const expected = days.filter(
      day => !recorded.has(day) && works(day) && !away.some(({ start, end }) => start <= day && day <= end),
    )
    return came + expected.length
  })
}

const staysOf = ({ formerStays, startDate }: Readonly<Person>) => [
  ...formerStays.map(({ from }) => from || LONG_AGO),
  startDate || LONG_AGO,
]

const thisYear = (call: ReadCall) => Number(todayBd(call.now).slice(0, 4))
const LONG_AGO = '1971-01-01'
