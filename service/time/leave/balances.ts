import { daysOf, todayBd } from '../../../model/dates'
import type { Person } from '../../../model/people/person'
import {
  isCounted,
  type LeaveAccount,
  type LeaveSpan,
  type LeaveType,
  leaveBalance,
} from '../../../model/time/leave'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { companyCalendar, plannedPerson } from '../calendar'
import { type Leave, LeaveAdjustments, Leaves } from './leave-records'
import { leaveTypeOf, leaveTypes } from './leave-types'

export function balancesOf(call: ReadCall, personId: string, year = thisYear(call)) {
  const accountOf = leaveAccounts(call, personId)
  return leaveTypes(call)
    .filter(({ active }) => active)
    .map(type => leaveBalance(accountOf(type), year))
}

/** What balances are counted from; requests can be tried that nobody has sent yet. */
export function leaveAccounts(
  call: ReadCall,
  personId: string,
  requests: OpenLeave[] = openLeaveOf(call, personId),
) {
  const person = everyone(call).byId.get(personId) ?? refuse('This person is no longer here.', 'notfound')
  const adjustments = call.records(LeaveAdjustments).find({ personId })
  const workedIn = workedDays(call, person, requests)
  return (type: LeaveType): LeaveAccount => ({
    type,
    joined: person.startDate || LONG_AGO,
    since: Number(companyDetails(call).since.slice(0, 4)),
    requests: requests.filter(({ typeId }) => typeId === type.id),
    adjustments: adjustments.filter(({ typeId }) => typeId === type.id),
    company: companyCalendar(call),
    workedIn,
  })
}

export type OpenLeave = LeaveSpan & { typeId: string; status: 'pending' | 'approved' }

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

/** The planned days of a year until today, without those on leave. */
function workedDays(call: ReadCall, person: Readonly<Rec<Person>>, requests: OpenLeave[]) {
  const { plannedDay } = companyCalendar(call)
  const planned = { ...plannedPerson(person), start: person.startDate || companyDetails(call).since }
  const away = requests.filter(({ status, half }) => status === 'approved' && half === 'none')
  const known = new Map<number, number>()
  return (year: number) => {
    const today = todayBd(call.now)
    const last = today < `${year}-12-31` ? today : `${year}-12-31`
    const worked =
      known.get(year) ??
      daysOf(`${year}-01-01`, last).filter(
        day =>
          plannedDay(planned, day).state === 'work' &&
          !away.some(({ start, end }) => start <= day && day <= end),
      ).length
    known.set(year, worked)
    return worked
  }
}

const thisYear = (call: ReadCall) => Number(todayBd(call.now).slice(0, 4))
const LONG_AGO = '1971-01-01'
