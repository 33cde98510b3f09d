import type { ReadCall } from '../../kernel/call'
import { type Journal, Journals } from '../ledger/ledger-records'
import { AHEAD } from './invoice-records'

/** Somebody wanted money ahead, or what was set off, off an invoice; it didn't go with the payment that brought it. */
export function wasTakenOff(call: ReadCall, { shape, dir, source, reversedBy }: Journal) {
  if (!reversedBy || shape !== 'invoice' || dir !== 'move') return false
  const postedOf = (entry: string) => call.records(Journals).need(entry).posted
  const payment = source.startsWith(AHEAD)
    ? call.records(Journals).need(source.slice(AHEAD.length))
    : undefined
  return !payment?.reversedBy || postedOf(reversedBy) < postedOf(payment.reversedBy)
}
