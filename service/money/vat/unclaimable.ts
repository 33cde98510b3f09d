import { addDays, earlierOf, todayBd } from '../../../model/dates'
import type { DrillSpec } from '../../../model/money/drill'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { vatStandingOn } from '../../kernel/company-details'
import type { Where } from '../../kernel/store/where'
import { standingFor } from '../contacts/parties'
import { Journals, type Line, Lines } from '../ledger/ledger-records'
import { standingOn } from '../ledger/standing-on'
import { isBought } from '../tax/is-bought'
import { owesVat, vatChanges } from './usual-vat'

/** Why the VAT on what is bought on a day can't be claimed back; nothing where it can. */
export function claimObstacle(call: ReadCall, day: string) {
  if (owesVat(call, day)) return undefined
  const isExempt = vatStandingOn(call, day) === 'registered'
  return `The company ${isExempt ? 'is exempt from VAT' : 'isn’t registered for VAT'} on this day`
}

/** What the books hold as VAT to claim back for such days, from before they refused it: no return takes it off. */
export const claimedInVain = (call: ReadCall, until: string): Poisha =>
  totalOf(claimsInVain(call, until), ({ sum }) => sum)

/** What of it a figure leaves with the days that aren't set off yet. */
export const unclaimableOf = (call: ReadCall, { unclaimable, from, to }: NonNullable<DrillSpec['partly']>) =>
  unclaimable ? claimsInVain(call, to ?? (from ? addDays(from, -1) : todayBd(call.now))) : []

/**
 * The entries that hold it, what suppliers paid back of them, and the journals by which an accountant has made some of it
 * part of the cost since.
 */
export function claimsInVain(call: ReadCall, until: string) {
  const claims = spansWithoutVat(call)
    .filter(({ from }) => from <= until)
    .flatMap(({ from, to }) => claimedWithin(call, { from, to: earlierOf(to, until) }))
    .filter(({ sum }) => sum > 0)
  if (!claims.length) return []
  // what was left to claim as the books began is from returns before them
  const bills = standing(call, claims, until).filter(({ shape }) => shape !== 'opening')
  let left = totalOf(bills, ({ sum }) => sum)
  const lowering = claimedWithin(call, { from: '', to: until }, { net: { to: -1 } })
  const takenBack = standing(call, lowering, until)
  const intoCost = takenBack.filter(({ journal, shape, sum }) => {
    const isForThese = shape === 'manual' && left + sum >= 0 && isIntoCost(call, journal)
    if (isForThese) left = poisha(left + sum)
    return isForThese
  })
  const refunds = refundsOf(call, bills, takenBack).filter(({ sum }) => {
    const isLeft = left + sum >= 0
    if (isLeft) left = poisha(left + sum)
    return isLeft
  })
  return [...bills, ...intoCost, ...refunds]
}

/** What else suppliers pay back was rightly claimed, and is owed to the government. */
function refundsOf(call: ReadCall, bills: Standing[], takenBack: Standing[]) {
  const contactOf = standingFor(call)
  const spans = spansWithoutVat(call)
  const spanOf = (day: string) => spans.find(({ from, to }) => from <= day && day <= to)
  const refunds: Standing[] = []
  const found = takenBack.filter(({ intent, date }) => intent === 'refund' && spanOf(date))
  for (const refund of found.sort((one, other) => one.date.localeCompare(other.date))) {
    const theirs = [...bills, ...refunds].filter(
      ({ date, party }) =>
        date <= refund.date &&
        spanOf(date) === spanOf(refund.date) &&
        contactOf(party) === contactOf(refund.party),
    )
    if (totalOf(theirs, ({ sum }) => sum) + refund.sum >= 0) refunds.push(refund)
  }
  return refunds
}

const claimedWithin = (call: ReadCall, date: { from: string; to: string }, only: Where<Line> = {}) =>
  call
    .records(Lines)
    .totals(['journal'], { where: { account: '1310', date, ...only }, sum: 'net' })
    .map(({ journal, sum }) => ({ journal: String(journal), sum: poisha(sum) }))

type Standing = ReturnType<typeof standing>[number]

function standing(call: ReadCall, entries: ReturnType<typeof claimedWithin>, until: string) {
  const ids = entries.map(({ journal }) => journal)
  const stood = standingOn(call, ids, until)
  const journals = new Map(
    call
      .records(Journals)
      .find({ id: { in: ids }, reverses: '' })
      .map(({ id, shape, intent, date, party }) => [id, { shape, intent, date, party }]),
  )
  return entries.flatMap(entry => {
    const journal = stood.has(entry.journal) && journals.get(entry.journal)
    return journal ? { ...entry, ...journal } : []
  })
}

const isIntoCost = (call: ReadCall, journal: string) =>
  call
    .records(Lines)
    .find({ journal })
    .some(({ account, net }) => net > 0 && isBought(account))

function spansWithoutVat(call: ReadCall) {
  const days = [...new Set(['', ...vatChanges(call)])].sort()
  return days
    .map((from, at) => ({ from, to: addDays(days[at + 1] ?? '9999-12-31', -1) }))
    .filter(({ from, to }) => from <= to && !owesVat(call, from))
}
