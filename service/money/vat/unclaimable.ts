import { addDays, earlierOf } from '../../../model/dates'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { vatStandingOn } from '../../kernel/company-details'
import { Journals, Lines } from '../ledger/ledger-records'
import { standingOn } from '../ledger/standing-on'
import { owesVat, vatChanges } from './usual-vat'

/** Why the VAT on what is bought on a day can't be claimed back; nothing where it can. */
export function claimObstacle(call: ReadCall, day: string) {
  if (owesVat(call, day)) return undefined
  const isExempt = vatStandingOn(call, day) === 'registered'
  return `The company ${isExempt ? 'is exempt from VAT' : 'isn’t registered for VAT'} on this day`
}

/** What the books hold as VAT to claim back for such days, from before they refused it: no return takes it off. */
export function claimedInVain(call: ReadCall, until: string): Poisha {
  const claims = spansWithoutVat(call)
    .filter(({ from }) => from <= until)
    .flatMap(({ from, to }) =>
      call.records(Lines).totals(['journal'], {
        where: { account: '1310', date: { from, to: earlierOf(to, until) } },
        sum: 'net',
      }),
    )
    .map(({ journal, sum }) => ({ journal: String(journal), sum: poisha(sum) }))
    .filter(({ sum }) => sum > 0)
  if (!claims.length) return poisha(0)
  const ids = claims.map(({ journal }) => journal)
  const stood = standingOn(call, ids, until)
  // what was left to claim as the books began is from returns before them
  const bills = new Set(
    call
      .records(Journals)
      .find({ id: { in: ids }, reverses: '' })
      .flatMap(({ id, shape }) => (shape !== 'opening' && stood.has(id) ? id : [])),
  )
  return totalOf(
    claims.filter(({ journal }) => bills.has(journal)),
    ({ sum }) => sum,
  )
}

function spansWithoutVat(call: ReadCall) {
  const days = [...new Set(['', ...vatChanges(call)])].sort()
  return days
    .map((from, at) => ({ from, to: addDays(days[at + 1] ?? '9999-12-31', -1) }))
    .filter(({ from, to }) => from <= to && !owesVat(call, from))
}
