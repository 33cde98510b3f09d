import { createHmac } from 'node:crypto'
import type { ReadCall } from '../../kernel/call'
import type { Journal, Line } from './ledger-records'

type Sealed = Pick<Journal, 'no' | 'posted' | 'date' | 'shape' | 'amount'>

/** What is sealed of each side of an entry. */
export const SEALED = ['account', 'place', 'party', 'net', 'fc'] as const

/** Holds an entry to what was posted: whoever changes it in the company's file has no key for another one. */
export const sealOf = (call: ReadCall, entry: Sealed, lines: Pick<Line, (typeof SEALED)[number]>[]) =>
  sealOfText(call, entry, JSON.stringify(lines.map(line => SEALED.map(field => line[field]))))

/** The same for sides as they are written. */
export function sealOfText(
  { company }: ReadCall,
  { no, posted, date, shape, amount }: Sealed,
  sides: string,
) {
  const content = `${JSON.stringify([no, posted, date, shape, amount]).slice(0, -1)},${sides}]`
  return createHmac('sha256', company.key).update(content).digest('base64url')
}
