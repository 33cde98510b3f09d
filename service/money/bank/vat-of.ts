import { hasVat } from '../../../model/money/bank-review'
import type { ReadCall } from '../../kernel/call'
import { usualVat } from '../vat/usual-vat'

interface Sorted {
  account_id: string
  dir: 'in' | 'out'
  vat_bp?: number | undefined
  isOwn?: boolean
  currency?: string
  day?: string
}

/** The VAT in money that goes to an account: as somebody said, or as much as usual. Nothing where none can be in it. */
export const vatOf = (call: ReadCall, { account_id, dir, vat_bp, isOwn, currency, day }: Sorted) =>
  hasVat(account_id, dir, isOwn) ? (vat_bp ?? usualVat(call, { currency, day })) : undefined
