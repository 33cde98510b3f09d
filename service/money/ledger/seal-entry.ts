import { createHmac } from 'node:crypto'
import type { ReadCall } from '../../kernel/call'
import type { Journal, Line } from './ledger-records'

/** Holds an entry to what was posted: whoever changes it in the company's file has no key for another one. */
export function sealOf(
  { company }: ReadCall,
  { no, posted, date, shape, amount }: Pick<Journal, 'no' | 'posted' | 'date' | 'shape' | 'amount'>,
  lines: Pick<Line, 'account' | 'place' | 'party' | 'net' | 'fc'>[],
) {
  const sides = lines.map(({ account, place, party, net, fc }) => [account, place, party, net, fc])
  const content = JSON.stringify([no, posted, date, shape, amount, sides])
  return createHmac('sha256', company.key).update(content).digest('base64url')
}
