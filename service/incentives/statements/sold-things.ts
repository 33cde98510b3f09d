import { dayOfMoment, laterOf, monthEnd, monthLater } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { ReadCall } from '../../kernel/call'
import { type Earlier, keptWhile } from '../../kernel/kept-while'
import { Sales } from '../../leads'
import type { SoldThing } from '../earn/month-facts'
import type { ApprovedMonth } from './month-records'

/** All that was ever sold. Read once, and then only what changed: there are tens of thousands. */
const soldThings = keptWhile(
  [Sales],
  (call, earlier?: Earlier<ReadonlyMap<string, SoldThing>>): ReadonlyMap<string, SoldThing> => {
    const sales = new Map(earlier?.found)
    const { written } = call.records(Sales).since(earlier?.seq ?? 0)
    for (const sale of written) sales.set(sale.id, sale)
    return sales
  },
)

export const soldBySeller = keptWhile([Sales], call =>
  groupBy([...soldThings(call).values()], ({ seller }) => seller),
)

/** How many customers of each seller still pay. */
export const payingCustomers = keptWhile([Sales], (call): ReadonlyMap<string, number> => {
  const counts = new Map<string, number>()
  for (const { seller, cancelledOn, reversedOn } of soldThings(call).values())
    if (!cancelledOn && !reversedOn) counts.set(seller, (counts.get(seller) ?? 0) + 1)
  return counts
})

type Approval = Pick<ApprovedMonth, 'month' | 'approvedAt'>

/** The month in which a day counts that became known at a moment: the first one from its own on that wasn't approved by then. */
export const countsAfter = (approvals: readonly Approval[]) => (day: string, knownAt: string) => {
  const last = approvals.findLast(({ approvedAt }) => approvedAt < knownAt)
  const own = day.slice(0, 7)
  return last ? laterOf(own, monthLater(last.month, 1)) : own
}

/** Contests and quarters count first payments of that many months. */
const MONTHS_LOOKED_BACK = 12

/** Those that may bring a payment in a month or count for it. An end that was settled in an approved month is over with. */
export function salesFor(call: ReadCall, month: string, approvals: readonly Approval[]): SoldThing[] {
  const countsIn = countsAfter(approvals)
  const lastApproved = approvals.at(-1)?.month ?? ''
  const recent = `${monthLater(month, -MONTHS_LOOKED_BACK)}-01`
  const lastDay = monthEnd(`${month}-01`)
  const found: SoldThing[] = []
  for (const sale of soldThings(call).values()) {
    const { paidOn, soldAt, endedAt, cancelledOn, reversedOn, billing } = sale
    if (paidOn > lastDay) continue
    const isSettled =
      endedAt && countsIn(reversedOn || cancelledOn || dayOfMoment(endedAt), endedAt) <= lastApproved
    const pays = billing !== 'once' && !cancelledOn && !reversedOn
    if (endedAt && !isSettled) found.push(sale)
    else if (pays || paidOn >= recent || countsIn(paidOn, soldAt) >= month)
      found.push(isSettled ? { ...sale, endedAt: '' } : sale)
  }
  return found
}
