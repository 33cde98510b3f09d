import { groupBy } from '../../../model/group-by'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { namesOf, standingFor } from '../contacts/parties'
import { netOf } from '../ledger/balances'
import { Journals, Lines } from '../ledger/ledger-records'
import { overpaidInvoicesOf } from './open-invoices'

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

/**
 * Journals of earlier builds don't say so. What was open on invoices as they were approved isn't known any more: those
 * whose whole account was in credit by that much were due it.
 */
export function noteEarlierMovedDues(call: ChangeCall) {
  const lines = call.records(Lines)
  const ahead = lines
    .totals(['journal'], { where: { account: '2210' } })
    .map(({ journal }) => String(journal))
  const standing = call
    .records(Journals)
    .pick({ id: { in: ahead }, reversedBy: '', reverses: '' }, ['shape', 'posted'])
  for (const [journal, shape, posted] of standing)
    if (shape === 'manual')
      noteMovedDues(call, journal, customer => {
        // where an invoice still has it as due, it pays the next one from there
        if (overpaidInvoicesOf(call, customer).length) return -1
        const party = { in: namesOf(call, standingFor(call)(customer)) }
        return -lines.sum('net', { party, account: '1210', posted: { to: posted } })
      })
}
