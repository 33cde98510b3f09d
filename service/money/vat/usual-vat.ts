import { addDays, todayBd } from '../../../model/dates'
import { isExport, type UsualVat } from '../../../model/money/vat'
import type { ReadCall } from '../../kernel/call'
import { vatStandingOn, vatStandings } from '../../kernel/company-details'
import { keptWhile } from '../../kernel/kept-while'
import { taxRuleOn, taxRules } from '../tax/tax-rules'
import { type Exemptions, storedProfile, VatProfiles } from './vat-records'

/** The VAT in what the company sells, by the rule of the day as on invoices; an export is zero-rated. */
export const usualVat = (
  call: ReadCall,
  {
    currency = 'BDT',
    day = todayBd(call.now),
  }: { currency?: string | undefined; day?: string | undefined } = {},
) => (isExport(currency) || !owesVat(call, day) ? 0 : Number(taxRuleOn(call, 'vat', day).setting))

/** The same for all days, from each on which it changed: forms follow the day that somebody picks. */
export function usualVats(call: ReadCall): UsualVat[] {
  const rule = taxRules(call).find(({ key }) => key === 'vat')
  const changes = [...vatChanges(call), ...(rule?.history ?? []).map(({ effective_from }) => effective_from)]
  return [...new Set(['', ...changes])]
    .sort()
    .map(from => ({ from, vat_bp: usualVat(call, { day: from }) }))
    .filter(({ vat_bp }, at, all) => vat_bp !== all[at - 1]?.vat_bp)
}

/** The days from which sales have VAT in them, or have none any more. */
export const vatChanges = (call: ReadCall) => [
  ...vatStandings(call).map(({ since }) => since),
  ...exemptionsOf(storedProfile.get(call)).flatMap(({ from, to }) => [from, ...(to ? [addDays(to, 1)] : [])]),
]

/** Whether what is sold on a day has VAT in it at all. */
export const owesVat = (call: ReadCall, day: string) =>
  vatStandingOn(call, day) === 'registered' && !exemptionOn(profileOf(call), day)

/** Asked for each of thousands of bank lines. */
const profileOf = keptWhile([VatProfiles], storedProfile.get)

/** By which the company's own supplies go without VAT on a day: what began last decides, also where it has ended. */
export function exemptionOn(exemptions: Exemptions, day: string) {
  const begun = exemptionsOf(exemptions).findLast(({ from }) => from <= day)
  return begun && (!begun.to || day <= begun.to) ? begun : undefined
}

const exemptionsOf = ({ exemption, exemptBefore = [] }: Exemptions) => [
  ...exemptBefore,
  ...(exemption ? [exemption] : []),
]
