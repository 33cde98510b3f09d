import { PAYMENT_KINDS, type PaymentKind } from '../../../model/compliance/calculators/withholding'
import { KEPT_THINGS } from '../../../model/money/chart'
import type { EntryCard, EntryPreview } from '../../../model/money/entry'
import type { EntryIntent } from '../../../model/money/intents'
import { SOLD_ACCOUNTS } from '../../../model/money/invoices'
import { percentText } from '../../../model/money/tax-rules'
import { partOf, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { keptTax } from '../tax/kept-tax'

/** What whoever paid will have kept for the government, if they kept anything. */
export function suggestKept(
  call: ReadCall,
  { id, account, asks }: EntryIntent,
  card: EntryCard,
  date: string,
): Pick<EntryPreview['suggest'], 'kept'> {
  const picked = card.account_id || account || ''
  if (id === 'sale' && SOLD_ACCOUNTS.includes(picked)) return { kept: keptOfSale(call, picked, card, date) }
  // a shop that nobody noted gets its price
  if (asks.includes('withholding') && card.party_id) return keptOfSupplier(picked, card)
  return {}
}

/** What was sold comes to more than what arrived: companies keep a part of its value, and of a service all the VAT. */
function keptOfSale(call: ReadCall, sold: string, { amount_p, vat_bp = 0 }: EntryCard, date: string) {
  const { rate, section } = keptTax(call, sold, date)
  const vds = keepsVat(sold) ? vat_bp : 0
  const value = poisha(Math.round((amount_p * 10_000) / (10_000 + vat_bp - vds - rate)))
  return {
    ...{ tds_p: partOf(value, rate), vds_p: partOf(value, vds) },
    note: `${percentText(rate)} under section ${section}${vds ? ', and the VAT' : ''}`,
  }
}

/** Customers keep the VAT on services, not that on goods. */
export const keepsVat = (sold: string) => sold !== '4020'

function keptOfSupplier(account: string, { amount_p, vat_p = poisha(0), vds_p = poisha(0) }: EntryCard) {
  const kind = KEPT_THINGS.includes(account) ? 's89' : KINDS[account]
  if (!kind) return {}
  const { rate, label } = PAYMENT_KINDS[kind]
  // the same share, whether it was taken off the bill or the company pays it on top
  const withoutVat = amount_p - (vat_p - vds_p)
  const tds_p = poisha(Math.round((withoutVat * rate) / (100 - rate)))
  return { kept: { tds_p, vds_p: poisha(0), note: `${rate}%, ${label}` } }
}

/** Costs of which the law says how much tax is kept. */
const KINDS: Record<string, PaymentKind> = {
  5010: 's89',
  5020: 'transp',
  5030: 's89',
  6020: 'rent',
  6060: 'ads',
  6090: 's89',
  6100: 'oth',
  6110: 'tech',
  6140: 'oth',
}
