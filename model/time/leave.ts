import { addDays, daysOf } from '../dates'
import { sumOf } from '../numbers'
import type { Holiday } from './day-plan'
import { isClosedWeekday, type WorkWeeks } from './work-week'

export interface LeaveType {
  id: string
  name: string
  code: string
  color: string
  rule: LeaveRule
  /** `yearly`: days a year; `per_request`: most calendar days each time */
  amount: number
  /** `earned`: one day for so many worked */
  perDays: number
  carryMax: number
  minServiceDays: number
  paid: boolean
  halfDay: boolean
  needsDoc: boolean
  autoApprove: boolean
  active: boolean
}
/** What decides how many days of a kind people have. */
export type LeaveTerms = Pick<LeaveType, 'rule' | 'amount' | 'perDays' | 'carryMax'>
export type LeaveRule = 'yearly' | 'earned' | 'per_request' | 'none'

export interface LeaveSpan {
  start: string
  end: string
  half: 'none' | 'first' | 'second'
}

export interface LeaveBalance {
  typeId: string
  name: string
  color: string
  rule: LeaveRule
  granted: number
  carried: number
  adjusted: number
  taken: number
  pending: number
  /** none for kinds without a limit */
  left: number | null
}

/** What decides on which days the company works. */
export interface CompanyDays extends WorkWeeks {
  holidays: Holiday[]
}

/** The days that a leave uses: those they would work, or calendar days for a kind given each time it's needed. */
export function leaveDays(rule: LeaveRule, { start, end, half }: LeaveSpan, works: Works) {
  const days = daysOf(start, end).filter(day => rule === 'per_request' || works(day)).length
  return start === end && half !== 'none' ? days / 2 : days
}

/** Whether somebody works on a day, but for leave. */
export type Works = (day: string) => boolean

export function isOpen(day: string, { holidays, ...weeks }: CompanyDays) {
  return (
    !isClosedWeekday(weeks, day) &&
    !holidays.some(holiday => holiday.day === day && holiday.kind !== 'optional')
  )
}

/** More than any free days in a row, whatever holidays a company keeps and however long somebody is on leave. */
const LONGEST_CLOSED = 400

/** The day so many working days after another, or before it; a company that closed every weekday has none, and counts all days. */
export function workdayAfter(start: string, count: number, works: Works) {
  let left = Math.abs(count)
  for (let days = 1; days <= Math.abs(count) * 7 + LONGEST_CLOSED; days++) {
    const day = addDays(start, days * Math.sign(count))
    if (works(day) && --left === 0) return day
  }
  return addDays(start, count)
}

/** What decides one person's balance of one kind of leave. */
export interface LeaveAccount {
  type: LeaveType
  /** of a year: what a kind gives and carries from today on changes no year that is over */
  termsIn(year: number): LeaveTerms
  /** the first day of each time they worked here, oldest first: each has an account of its own */
  stays: string[]
  /** the first year in which the company keeps leave here */
  since: number
  requests: (LeaveSpan & {
    status: 'pending' | 'approved'
    rule?: LeaveRule | undefined
    /** what a waiting one would change, which is a request of its own until then */
    approved?: (LeaveSpan & { typeId: string; rule?: LeaveRule | undefined }) | undefined
  })[]
  adjustments: { year: number; days: number; on: string }[]
  works: Works
  /** days worked so far in a year */
  workedIn(year: number): number
}

export function leaveBalance(account: LeaveAccount, year: number): LeaveBalance {
  const { type, works } = account
  const terms = account.termsIn(year)
  const { requests, adjustments } = accountIn(account, year)
  const daysOfOne = (one: LeaveSpan & { rule?: LeaveRule | undefined }) =>
    daysInYear(one.rule ?? terms.rule, one, year, works)
  const changed = ({ status, approved }: (typeof requests)[number]) =>
    status === 'pending' && approved?.typeId === type.id ? daysOfOne(approved) : 0
  const used = (status: 'pending' | 'approved') =>
    sumOf(
      requests.filter(request => request.status === status),
      request => Math.max(0, daysOfOne(request) - changed(request)),
    )
  const granted = grantedIn(account, year)
  const carried = carriedInto(account, year)
  const adjusted = sumOf(
    adjustments.filter(change => change.year === year),
    ({ days }) => days,
  )
  const [taken, pending] = [used('approved'), used('pending')]
  return {
    typeId: type.id,
    name: type.name,
    color: type.color,
    rule: terms.rule,
    granted,
    carried,
    adjusted,
    taken,
    pending,
    left: isCounted(terms) ? tidy(granted + carried + adjusted - taken - pending) : null,
  }
}

export const isCounted = ({ rule }: Pick<LeaveType, 'rule'>) => rule === 'yearly' || rule === 'earned'

/** Whoever was taken on again in a year isn't charged with what they took before, nor given what they were granted. */
function accountIn({ stays, requests, adjustments }: LeaveAccount, year: number) {
  const joined = stays.findLast(day => day <= `${year}-12-31`) ?? (stays[0] as string)
  if (joined === stays[0]) return { joined, requests, adjustments }
  return {
    joined,
    requests: requests.filter(({ end }) => end >= joined),
    adjustments: adjustments.filter(({ on }) => on >= joined),
  }
}

/** Joiners get their share of the year's days, to the half day. */
function grantedIn(account: LeaveAccount, year: number) {
  const { rule, amount, perDays } = account.termsIn(year)
  const { joined } = accountIn(account, year)
  if (rule === 'earned') return toHalf(account.workedIn(year) / (perDays || 18))
  if (rule !== 'yearly' || Number(joined.slice(0, 4)) > year) return 0
  const months = Number(joined.slice(0, 4)) === year ? 13 - Number(joined.slice(5, 7)) : 12
  return toHalf((amount * months) / 12)
}

function carriedInto(account: LeaveAccount, year: number): number {
  const { joined } = accountIn(account, year)
  const first = Math.max(account.since, Number(joined.slice(0, 4)))
  const { carryMax } = account.termsIn(year - 1)
  if (!isCounted(account.termsIn(year)) || !carryMax || year <= first) return 0
  return Math.max(0, Math.min(leaveBalance(account, year - 1).left ?? 0, carryMax))
}

/** Leave across New Year is charged to each year with the days that lie in it. */
function daysInYear(rule: LeaveRule, { start, end, half }: LeaveSpan, year: number, works: Works) {
  const within = { start: later(start, `${year}-01-01`), end: earlier(end, `${year}-12-31`), half }
  return within.start > within.end ? 0 : leaveDays(rule, within, works)
}

/** Added up, 0.7, 0.1 and 0.2 are a little less than the day they should pay for. */
const tidy = (days: number) => Number(days.toFixed(6))

const toHalf = (days: number) => Math.floor(days * 2 + 1e-9) / 2
const later = (one: string, other: string) => (one > other ? one : other)
const earlier = (one: string, other: string) => (one < other ? one : other)
