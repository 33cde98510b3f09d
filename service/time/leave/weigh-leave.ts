/*
 * Weighs a wished span of leave for one person and answers with its cost, the balance after it and
 * what speaks against it; nothing is recorded. The span is tidied first, and the steps after that
 * work on the tidied one. The balance is then reckoned twice, from the person's open leave alone
 * and with the wish added to it, and the difference shows whether a year runs short. Reasons
 * against it come back as warnings, and hints take their place when there are none. A request that
 * the wish would replace is kept out of the reckoning, so that a change isn't weighed against
 * itself.
 */
import {
  addDays,
  daysOf,
  monthStart,
  monthYear,
  parseIsoDate,
  rangeWithYear,
  shortDay,
  todayBd,
} from '../../../model/dates'
import { givenName, joinNames } from '../../../model/names'
import { type LeaveSpan, type LeaveType, leaveBalance, leaveDays } from '../../../model/time/leave'
import type { LeavePreview } from '../../../model/time/leave-request'
import { daysText, plural } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { type Attendance, Attendances, timeOf } from '../attendance/attendance-records'
import { companyCalendar, staff, workdays } from '../calendar'
import { pastRules } from '../past-rules'
import { leaveAccounts, type OpenLeave, openLeaveOf, thisYear } from './balances'
import { daysWorked } from './days-worked'
import { longInARow } from './in-a-row'
import { approvedLeave, Leaves, LeaveTypes, LONGEST_LEAVE } from './leave-records'
import { leaveTypeOf } from './leave-types'

/**
 * May come in untidy, with an end before its start or a half that its kind doesn't allow: tidySpan
 * settles both before anything is counted.
 */
export interface Wish extends LeaveSpan {
  typeId: string
  personId: string
  /** the request that this would replace */
  instead?: string
}

/**
 * Adds to the preview what splitting needs as well: the kind of leave and the tidied span.
 * previewLeave takes these and isShort out again before it answers.
 */
interface Weighed extends LeavePreview {
  type: LeaveType
  span: LeaveSpan
  /** nothing speaks against it but that too few days are left */
  isShort: boolean
}

/** What leave would cost somebody, and what speaks against it. */
export function weighLeave(call: ReadCall, wish: Wish): Weighed {
  const type = leaveTypeOf(call, wish.typeId)
  const span = tidySpan(wish, type)
  const days = leaveDays(type.rule, span, workdays(call)(wish.personId))
  // Without this filter, leave from the 3rd to the 5th that is moved to the 4th to the 6th would
  // overlap itself and be paid for twice.
  const open = openLeaveOf(call, wish.personId).filter(({ id }) => id !== wish.instead)
  const left = leftOf(call, wish.personId, type, open)
  // The wish joins as if it were waiting already, so leftAfter differs from left by just this
  // leave.
  const leftAfter = leftOf(call, wish.personId, type, [
    ...open,
    { ...span, typeId: type.id, status: 'pending' },
  ])
  const years = yearsOf(span)
  // An empty balance is read as 0 and so never counts as short.
  const shortYear = years.find(year => (leftAfter(year) ?? 0) < 0)
  const nextYear = (years.at(-1) as number) + 1
  // Leave can use up days that the following year would carry over and has booked already. It
  // counts when that year falls below zero, or further below than it was: from 2 to -1 and from -1
  // to -2, but not when it stays at -1.
  const isBooked = (leftAfter(nextYear) ?? 0) < Math.min(0, left(nextYear) ?? 0)

  const mine = wish.personId === call.me.id
  const { name = '', startDate } = everyone(call).byId.get(wish.personId) ?? {}
  const who = mine ? 'You have' : `${givenName(name)} has`
  const taken = open.find(({ start, end, half }) => overlap(span, { start, end, half }))
  // With a start on 1 January 2026 and 90 days of service this is 1 April, and leave that starts
  // on that very day is fine.
  const firstDay = startDate && type.minServiceDays ? addDays(startDate, type.minServiceDays) : undefined
  // Checked just for leave that somebody enters for another person. The tidied span overrides the
  // wished one, while personId and instead stay.
  const worked = mine ? undefined : workedThen(call, { ...wish, ...span }, type)
  // The order matters: all reasons make the leave not ok, but the first one alone is shown as the
  // warning.
  const against = [
    !type.active && `${type.name} isn't offered any more.`,
    days === 0 && 'None of these days are working days.',
    taken &&
      `${who} ${taken.status === 'approved' ? 'approved leave' : 'a waiting request'} then: ${rangeWithYear(taken.start, taken.end, todayBd(call.now))}.`,
    worked,
    shortYear &&
      `${who} ${daysText(Math.max(0, left(shortYear) ?? 0))} of ${type.name.toLowerCase()} left${shortYear === thisYear(call) ? '' : ` in ${shortYear}`}.`,
    isBooked && `The ${type.name.toLowerCase()} left is booked for ${nextYear} already.`,
    type.rule === 'per_request' && days > type.amount && `At most ${daysText(type.amount)} each time.`,
    firstDay !== undefined &&
      span.start < firstDay &&
      `${type.name} can be taken from ${shortDay(firstDay)}, ${daysText(type.minServiceDays)} after joining.`,
  ].filter(reason => typeof reason === 'string')

  // The balance after it is that of the first year: for leave from 30 December to 2 January, the
  // year of December.
  return {
    type,
    span,
    ok: against.length === 0,
    isShort: type.active && days > 0 && !taken && !worked && Boolean(shortYear || isBooked),
    days,
    after: leftAfter(years[0] as number),
    holidays:
      type.rule === 'per_request'
        ? []
        : companyCalendar(call)
            .holidays.filter(({ day, kind }) => kind !== 'optional' && span.start <= day && day <= span.end)
            .map(({ name }) => name),
    warnings: against.length ? against.slice(0, 1) : hints(call, type, span, wish),
    ...(mine && type.autoApprove && !approvesItself(call, type) && { waits: true }),
  }
}

/** Days that were worked don't become leave on somebody else's word: that would cost pay, overtime or days of leave. */
function workedThen(call: ReadCall, { personId, instead, ...span }: Wish, { rule }: LeaveType) {
  const before = instead ? call.records(Leaves).get(instead) : undefined
  // Days that the replaced leave covered already may stay in it although they were worked. Leave
  // for a whole day covers either half, but a morning that becomes a whole day is looked at anew.
  const wasAsked = (day: string) =>
    before && before.start <= day && day <= before.end && ['none', span.half].includes(before.half)
  const works = workdays(call)(personId)
  // For a kind counted per request a worked day matters even if the person's plan has it off; for
  // the others it has to be a working day.
  const days = daysWorked(call, personId, span).filter(
    ({ day }) => (rule === 'per_request' || works(day)) && !wasAsked(day),
  )
  if (!days.length) return undefined
  const listed = days.slice(0, MOST_LISTED).map(one => `${shortDay(one.day, true)} (${hoursOf(one)})`)
  // Of seven worked days five are listed with their hours, and the other two are told as a number.
  const more = days.length - listed.length
  const all = joinNames([...listed, ...(more ? [plural(more, 'other day')] : [])])
  const wayOut =
    days.length > 1
      ? 'Leave these days out, or correct their times first.'
      : 'Leave this day out, or correct its times first.'
  return `${nameOf(call, personId)} was at work on ${all}. ${wayOut}`
}

const MOST_LISTED = 5

const hoursOf = ({ in: came, out }: Attendance) =>
  out ? `${timeOf(came)} to ${timeOf(out)}` : `${timeOf(came)}, no check-out`

/** Whoever set up a kind of leave last would decide on their own by that; only owners do. */
export const approvesItself = (call: ReadCall, { id, autoApprove }: LeaveType) =>
  autoApprove && (call.me.role === 'owner' || call.records(LeaveTypes).past(id).at(-1)?.by !== call.me.id)

/**
 * Reached when nothing speaks against the leave, so none of these hold it back.
 */
function hints(call: ReadCall, type: LeaveType, span: LeaveSpan, { personId, instead }: Wish) {
  const long = longInARow(call, { ...span, personId, id: instead }, type)
  const away = teamAway(call, span, personId)
  const came = daysAtWork(call, span, personId)
  return [
    ...(came.length ? [`${nameOf(call, personId)} came to work on ${joinNames(came)}.`] : []),
    ...(type.paid && !came.length && staysCut(call, span.start)
      ? [
          `If the pay of ${monthYear(span.start)} was cut for it already, this doesn’t pay it back: ask whoever does the salaries.`,
        ]
      : []),
    ...(long ? [long] : []),
    ...(type.needsDoc ? [`${type.name} needs a document.`] : []),
    ...(away.length ? [`Also away then: ${joinNames(away)}.`] : []),
  ]
}

/** What attendance took off the salaries of a month that is over, the next ones give back, but for the oldest. */
const staysCut = (call: ReadCall, day: string) =>
  day < monthStart(todayBd(call.now)) &&
  pastRules(call).isRecorded(day) &&
  call.modules.list.some(module => module.staysTakenOff?.(call, day))

const nameOf = (call: ReadCall, personId: string) =>
  personId === call.me.id ? 'You' : givenName(everyone(call).byId.get(personId)?.name ?? '')

/** Whoever enters leave afterwards may mean another day or person. Half a day off has a check-in as well. */
const daysAtWork = (call: ReadCall, { start, end, half }: LeaveSpan, personId: string) =>
  half === 'none'
    ? call
        .records(Attendances)
        .find({ personId, day: { from: start, to: end } })
        .map(({ day }) => day)
        .toSorted()
        .map(day => shortDay(day, true))
    : []

/**
 * The account is made once, and the function that comes back can be asked for one year after
 * another.
 */
const leftOf = (call: ReadCall, personId: string, type: LeaveType, requests: OpenLeave[]) => {
  const account = leaveAccounts(call, personId, requests)(type)
  return (year: number) => leaveBalance(account, year).left
}

/** Names of teammates on approved leave on any of the days. */
function teamAway(call: ReadCall, { start, end }: LeaveSpan, personId: string) {
  const { byId } = everyone(call)
  const managerId = byId.get(personId)?.managerId
  // Teammates are those who share a manager, so somebody without one has none.
  if (!managerId) return []
  const away = new Set(approvedLeave(call, start, end).map(leave => leave.personId))
  return staff(call)
    .filter(person => person.id !== personId && person.managerId === managerId && away.has(person.id))
    .map(({ name }) => givenName(name))
}

/** A half is of a single day, of a kind that allows it. */
function tidySpan({ start, end: wished, half }: LeaveSpan, { halfDay }: LeaveType): LeaveSpan {
  // An end before the start makes it a single day: from 5 March to 3 March becomes 5 March.
  const end = wished < start ? start : wished
  if (daysOf(start, end).length > LONGEST_LEAVE) refuse('Ask for a year at most.')
  return { start, end, half: start === end && halfDay ? half : 'none' }
}

/** A morning and an afternoon of one day don't meet. */
function overlap(one: LeaveSpan, other: LeaveSpan) {
  // Both ends belong to the leave, so one that ends on the 5th meets one that starts on the 5th.
  // ISO dates sort as text.
  if (one.start > other.end || other.start > one.end) return false
  return one.half === 'none' || other.half === 'none' || one.half === other.half
}

/**
 * The first and last year are enough, as tidySpan refuses spans so long that another year could
 * lie between them.
 */
function yearsOf({ start, end }: LeaveSpan) {
  const [first, last] = [start, end].map(day => parseIsoDate(day).getUTCFullYear()) as [number, number]
  return first === last ? [first] : [first, last]
}
