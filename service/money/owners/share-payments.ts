import { poisha, totalOf } from '../../../model/poisha'
import type { SharePaidUp } from '../../../model/secretarial/events'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { booksOf } from '../books'
import { allParties, namesOf, standingFor } from '../contacts/parties'
import { Journals, type Line, Lines } from '../ledger/ledger-records'
import { SHARE_MONEY } from '../ledger/share-money'
import { Issued, isOfShares } from './issued-shares'

/** Tells the company book how far a holder's shares are paid up by now, and since when. */
export function tellOfPayments(call: ChangeCall, { party }: { party: string }) {
  const holders = new Set(namesOf(call, standingFor(call)(party)).map(id => allParties(call).get(id)?.name))
  const issued = call
    .records(Issued)
    .find()
    .filter(({ holder }) => holders.has(holder))
  if (!issued.some(({ money }) => money === 'due')) return
  for (const [holding, paidUp] of paidUpOf(call, issued, receiptsOf(call, party)))
    call.tell('shares.paid', { holding, paidUp })
}

/** For companies that had share money before the company book heard of it. */
export function tellOfAllPayments(call: ChangeCall) {
  const due = new Set(
    call
      .records(Issued)
      .find()
      .flatMap(({ holder, money }) => (money === 'due' ? holder : [])),
  )
  for (const { id, name, merged } of allParties(call).values())
    if (!merged && due.has(name)) tellOfPayments(call, { party: id })
}

type Receipt = Pick<Line, 'date' | 'net'>

/** What came in from a holder, and what went back; their shares themselves are no money. */
function receiptsOf(call: ReadCall, party: string): Receipt[] {
  const lines = call
    .records(Lines)
    .find({ party: { in: namesOf(call, standingFor(call)(party)) }, account: { in: SHARE_MONEY } })
  const journals = new Map(
    call
      .records(Journals)
      .find({ id: { in: lines.map(({ journal }) => journal) } })
      .map(journal => [journal.id, journal]),
  )
  return lines.filter(({ journal: id, net }) => {
    const journal = journals.get(id)
    const meant = journal?.reverses ? call.records(Journals).get(journal.reverses) : journal
    // of shares older than the books, opening balances hold what is still due
    const isOldDue = meant?.shape === 'opening' && (journal === meant ? net > 0 : net < 0)
    return meant && !isOfShares(meant) && !isOldDue
  })
}

/** The oldest shares are paid first; what was received before others were issued belongs to those. */
function paidUpOf(call: ReadCall, issued: Rec<Issued>[], receipts: Receipt[]) {
  const { books_from } = booksOf.get(call)
  const due = issued
    .filter(({ money }) => money === 'due')
    .sort((one, other) => one.date.localeCompare(other.date) || one.seq - other.seq)
  const paidAhead = issued.filter(({ money, date }) => money === 'received' && date >= books_from)
  const paidUp = new Map<string, SharePaidUp[]>(due.map(({ id }) => [id, []]))
  for (const date of [...new Set([...receipts, ...issued].map(one => one.date))].sort()) {
    const until = <T extends { date: string }>(list: T[]) => list.filter(one => one.date <= date)
    const received = -totalOf(until(receipts), ({ net }) => net)
    let left = Math.max(0, received - totalOf(until(paidAhead), priceOf))
    for (const holding of until(due)) {
      const paid = Math.min(left, priceOf(holding))
      left -= paid
      const known = paidUp.get(holding.id) ?? []
      const capital = poisha(Math.min(paid, holding.capital))
      if (capital !== (known.at(-1)?.capital ?? 0)) known.push({ date, capital })
    }
  }
  return paidUp
}

const priceOf = ({ capital, premium }: Issued) => poisha(capital + premium)
