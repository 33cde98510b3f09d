import { dayOfMoment } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { ApprovedMonths, FixedStatements } from './month-records'

/** Oldest first. */
export const approvedMonths = keptWhile([ApprovedMonths], call =>
  call.records(ApprovedMonths).find({}, { by: 'month' }),
)

export const approvedMonth = (call: ReadCall, month: string) =>
  approvedMonths(call).find(one => one.month === month)

/** The newest one: it can be opened again, and nothing in it or before it changes otherwise. */
export const lastApproved = (call: ReadCall) => approvedMonths(call).at(-1)

/** Approved, or passed over as nobody earned anything: later months build on it. */
export const isFixed = (call: ReadCall, month: string) => month <= (lastApproved(call)?.month ?? '')

export const approvedIncentiveMonths = (call: ReadCall) => approvedMonths(call).map(({ month }) => month)

/** Months of which somebody was marked paid in a time. */
export const monthsPaidWithin = (call: ReadCall, paidAt: { from: string; to: string }) =>
  call
    .records(FixedStatements)
    .totals(['month'], { where: { paidAt } })
    .map(({ month }) => String(month))

/** What each person was sent by itself since a day, apart from any salary, of months up to this one. */
export function sentApart(call: ReadCall, { since, month }: { since: string; month: string }) {
  const known = keptSent(call)
  const key = `${since} ${month}`
  const found = known.get(key) ?? readSent(call, since, month)
  known.set(key, found)
  return found
}

/** Of thousands of sellers, whoever opens a salary sheet would wait for it each time. */
const keptSent = keptWhile([FixedStatements], () => new Map<string, ReturnType<typeof readSent>>())

const readSent = (call: ReadCall, since: string, month: string) =>
  groupBy(
    call
      .records(FixedStatements)
      .pick({ paidAt: { from: since }, month: { to: month } }, ['person', 'month', 'total'])
      .map(([, person, earnedIn, total]) => ({ person, month: earnedIn, total })),
    ({ person }) => person,
  )

/** What an approved month pays each person, in taka; nothing while it isn't approved. */
export function approvedIncentives(call: ReadCall, month: string) {
  const approved = approvedMonth(call, month)
  return (
    approved && {
      /** another one after each approval */
      version: approved.id,
      withSalary: approved.payWithSalary,
      people: call
        .records(FixedStatements)
        .pick({ month }, ['person', 'total', 'paidAt', 'paidRef'])
        .map(([, person, total, paidAt, paidRef]) => ({
          ...{ person, total, paidOn: dayOfMoment(paidAt), paidRef },
        })),
    }
  )
}
