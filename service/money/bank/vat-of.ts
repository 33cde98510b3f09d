import { hasVat } from '../../../model/money/bank-review'
import type { ReadCall } from '../../kernel/call'
import { Places } from '../places/place-records'
import { usualVat } from '../vat/usual-vat'

interface Moved {
  dir: 'in' | 'out'
  isOwn?: boolean
  currency?: string
  day?: string
}

interface Sorted extends Moved {
  account_id: string
  vat_bp?: number | undefined
}

/** The VAT in money that goes to an account: as somebody said, or as much as usual. Nothing where none can be in it. */
export const vatOf = (call: ReadCall, { account_id, dir, vat_bp, isOwn, currency, day }: Sorted) =>
  hasVat(account_id, dir, isOwn) ? (vat_bp ?? usualVat(call, { currency, day })) : undefined

/** The same by what was chosen for others: that says nothing of an export, nor of a day on which nothing has VAT in it. */
export const vatAsOthers = (call: ReadCall, sorted: Sorted) =>
  vatOf(call, { ...sorted, vat_bp: usualVat(call, sorted) ? sorted.vat_bp : undefined })

/** What somebody chose in place of the usual VAT. Nothing where they left it at that: others have that of their own day. */
export function chosenVat(call: ReadCall, sorted: Sorted) {
  const vat = vatOf(call, sorted)
  return vat === vatOf(call, { ...sorted, vat_bp: undefined }) ? undefined : vat
}

/** What decides on the VAT of a bank line or an entry, beside what it was for. */
export function movedBy(
  call: ReadCall,
  { place, date: day }: { place: string; date: string },
  dir: Moved['dir'],
): Moved {
  const { kind, currency } = call.records(Places).need(place)
  return { dir, isOwn: kind === 'personal', currency, day }
}
