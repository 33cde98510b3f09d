import { hasVat, isRefund } from '../../../model/money/bank-review'
import { type IntentId, vatInside } from '../../../model/money/intents'
import type { Poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { partyCalled } from '../contacts/party-called'
import { placeOf } from '../places/place-records'
import { claimedVat } from '../vat/claimed-vat'
import { usualVat } from '../vat/usual-vat'
import type { BankLine } from './bank-records'
import { senderOf } from './party-keys'

interface Moved {
  dir: 'in' | 'out'
  isOwn?: boolean
  currency?: string
  day?: string
  /** names whoever it is from */
  text?: string
}

interface Sorted extends Moved {
  account_id: string
  party_id?: string | undefined
  vat_bp?: number | undefined
}

/** The VAT in money that goes to an account: as somebody said, or as much as usual. Nothing where none can be in it. */
export const vatOf = (call: ReadCall, sorted: Sorted) =>
  hasVat(sorted.account_id, sorted.dir, sorted.isOwn)
    ? (sorted.vat_bp ?? (isPaidBack(sorted) ? refundVat(call, sorted) : usualVat(call, sorted)))
    : undefined

const isPaidBack = ({ account_id, dir, isOwn }: Sorted) => isRefund(account_id, dir, isOwn)

/** What a supplier pays back has the VAT in it that was claimed on their bills. */
export function refundVat(call: ReadCall, { party_id, text = '' }: Pick<Sorted, 'party_id' | 'text'>) {
  const party = party_id || senderOf(call, text) || partyCalled(call, text)?.id
  return party ? claimedVat(call, party) : 0
}

/** How an entry is told of it: of a refund by its amount, of a sale by its rate. */
export const vatOnCard = (intent: IntentId, amount: Poisha, vat_bp = 0) =>
  intent === 'refund' ? { vat_p: vatInside(amount, vat_bp) } : { vat_bp }

/** The same by what was chosen for others: that says nothing of an export, nor of a day on which no sale has VAT in it. */
export const vatAsOthers = (call: ReadCall, sorted: Sorted) =>
  vatOf(call, {
    ...sorted,
    vat_bp: isPaidBack(sorted) || usualVat(call, sorted) ? sorted.vat_bp : undefined,
  })

/** What somebody chose in place of the usual VAT. Nothing where they left it at that: others have that of their own day. */
export function chosenVat(call: ReadCall, sorted: Sorted) {
  const vat = vatOf(call, sorted)
  return vat === vatOf(call, { ...sorted, vat_bp: undefined }) ? undefined : vat
}

/** What decides on the VAT of a bank line or an entry, beside what it was for. */
export function movedBy(
  call: ReadCall,
  { place, date: day, description = '', ref }: Pick<BankLine, 'place' | 'date' | 'ref'> & Partial<BankLine>,
  dir: Moved['dir'],
): Moved {
  const { kind, currency } = placeOf(call, place)
  return { dir, isOwn: kind === 'personal', currency, day, text: `${description} ${ref}` }
}
