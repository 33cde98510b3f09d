import { todayBd } from '../../../model/dates'
import { isExport } from '../../../model/money/vat'
import type { ReadCall } from '../../kernel/call'
import { vatStandingOn } from '../../kernel/company-details'
import { taxRuleOn } from '../tax/tax-rules'
import { type Exemptions, storedProfile } from './vat-records'

/** The VAT in what the company sells, by the rule of the day as on invoices; an export is zero-rated. */
export const usualVat = (
  call: ReadCall,
  {
    currency = 'BDT',
    day = todayBd(call.now),
  }: { currency?: string | undefined; day?: string | undefined } = {},
) => (isExport(currency) || !owesVat(call, day) ? 0 : Number(taxRuleOn(call, 'vat', day).setting))

/** Whether what is sold on a day has VAT in it at all. */
export const owesVat = (call: ReadCall, day: string) =>
  vatStandingOn(call, day) === 'registered' && !exemptionOn(storedProfile.get(call), day)

/** By which the company's own supplies go without VAT on a day: what began last decides, also where it has ended. */
export function exemptionOn({ exemption, exemptBefore = [] }: Exemptions, day: string) {
  const begun = [...exemptBefore, ...(exemption ? [exemption] : [])].findLast(({ from }) => from <= day)
  return begun && (!begun.to || day <= begun.to) ? begun : undefined
}
