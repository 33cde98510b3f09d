import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { namesOf, standingFor } from '../contacts/parties'
import { netOf } from '../ledger/balances'
import { Journals, Lines } from '../ledger/ledger-records'
import { standingUntil } from '../ledger/standing-on'
import { Invoices } from './invoice-records'
import { overpaidInvoicesOf } from './open-invoices'
import { settledOn } from './settled-on'

/** By how much a journal changes what each customer owes. */
export function debtsBy(call: ReadCall, journal: string) {
  const lines = call.records(Lines).find({ journal, account: '1210' })
  const own = groupBy(lines, ({ party }) => party)
  return [...own].flatMap(([party, of]) => (party ? { party, more: netOf(of) } : []))
}

/** A journal bills nothing to those who are due as much as it takes off their account: `dueTo` tells what is left of it. */
export function noteMovedDues(call: ChangeCall, journal: string, dueTo: (party: string) => number) {
  const movesDue = debtsBy(call, journal).flatMap(({ party, more }) =>
    more >= 0 && dueTo(party) >= 0 ? party : [],
  )
  if (movesDue.length) call.records(Journals).change(journal, { movesDue })
}

/** Journals of earlier builds don't say so: what was due to a customer follows from what stood as each was approved. */
export function noteEarlierMovedDues(call: ChangeCall) {
  const ahead = call
    .records(Lines)
    .totals(['journal'], { where: { account: '2210' } })
    .map(({ journal }) => String(journal))
  const standing = call
    .records(Journals)
    .pick({ id: { in: ahead }, reversedBy: '', reverses: '' }, ['shape', 'posted', 'movesDue'])
  for (const [journal, shape, posted, movesDue] of standing)
    if (shape === 'manual' && !movesDue)
      noteMovedDues(call, journal, customer =>
        // where an invoice still has it as due, it pays the next one from there
        overpaidInvoicesOf(call, customer).length ? -1 : dueAsOf(call, customer, posted),
      )
}

/** As `dueTo` would have answered once this many entries were in the books. */
function dueAsOf(call: ReadCall, customer: string, entries: number) {
  const party = { in: namesOf(call, standingFor(call)(customer)) }
  const posted = { from: 1, to: entries }
  const sent = call.records(Invoices).pick({ party }, ['journal', 'kind'])
  const journals = [
    ...standingUntil(
      call,
      sent.flatMap(([, journal, kind]) => (kind === 'invoice' ? journal : [])),
      { posted },
    ),
  ]
  const settled = settledOn(call, journals, { posted })
  const lines = call.records(Lines)
  const billed = lines.totals(['journal'], {
    where: { journal: { in: journals }, account: '1210' },
    sum: 'net',
  })
  const open = sumOf(billed, ({ journal, sum }) => Math.max(0, sum - (settled.get(String(journal)) ?? 0)))
  return open - lines.sum('net', { party, account: '1210', posted })
}
