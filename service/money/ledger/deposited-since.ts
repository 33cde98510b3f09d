import type { Poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { netOf } from './balances'
import { Journals, Lines } from './ledger-records'

/** What payments to the government settled on an account from a day on; one can settle several. */
export function depositedSince(call: ReadCall, account: string, from: string): Poisha {
  const paid = call
    .records(Journals)
    .find({ intent: 'tax', date: { from }, posted: { from: 1 } })
    .filter(({ reversedBy }) => !reversedBy)
  const lines = call.records(Lines).find({ journal: { in: paid.map(({ id }) => id) } })
  return netOf(lines.filter(line => line.account === account))
}
