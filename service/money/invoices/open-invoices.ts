import { totalOf } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import type { Rec } from '../../kernel/store/kind'
import { namesOf, standingFor } from '../contacts/parties'
import { balancesWith, netOf } from '../ledger/balances'
import { Journals } from '../ledger/ledger-records'
import { Requests, undoingOf } from '../ledger/requests'
import { Invoices, type StoredInvoice } from './invoice-records'

/** What a customer owes, the oldest first; an invoice that waits for approval isn't owed yet. */
const owedInvoicesOf = (call: ReadCall, party: string) =>
  call
    .records(Invoices)
    .find({ isOpen: true, party: { in: namesOf(call, standingFor(call)(party)) } }, { by: 'issuedOn' })
    .filter(({ journal }) => call.records(Journals).need(journal).posted)

/** What their money can pay: nothing counts on an invoice while its cancellation waits for approval. */
export const openInvoicesOf = (call: ReadCall, party: string) =>
  owedInvoicesOf(call, party).filter(({ journal }) => !undoingOf(call, journal))

/** Those on which a customer paid too much, or more than what came back has left of them; the oldest first. */
export const overpaidInvoicesOf = (call: ReadCall, party: string) =>
  call
    .records(Invoices)
    .find({ owed: { to: -1 }, party: { in: namesOf(call, standingFor(call)(party)) } }, { by: 'issuedOn' })

/** By how much more is open on a customer's invoices than they owe; below nothing where they owe more. */
export const dueTo = (call: ReadCall, party: string) =>
  totalOf(owedInvoicesOf(call, party), ({ owed }) => owed) - balanceWith(call, party, '1210')

/** Under all names that a customer has. */
export const balanceWith = (call: ReadCall, party: string, code: string) =>
  netOf(balancesWith(call, namesOf(call, standingFor(call)(party))).filter(({ account }) => account === code))

const MOST_LOOKED_AT = 2000

/** Of all customers, as far as a new payment may be for them; the oldest first, as they are paid. */
export const latestOpenInvoices: (call: ReadCall) => readonly Rec<StoredInvoice>[] = keptWhile(
  [Invoices, Requests],
  call => {
    const waiting = call.records(Requests).find({ state: 'waiting' })
    // neither what isn't in the books yet is paid, nor what may leave them
    const unsure = new Set(
      waiting.flatMap(({ undoes, entries }) => [undoes, ...entries.map(({ journal }) => journal)]),
    )
    return call
      .records(Invoices)
      .find({ isOpen: true }, { by: 'issuedOn', down: true, limit: MOST_LOOKED_AT })
      .filter(({ journal }) => !unsure.has(journal))
      .reverse()
  },
)
