import type { PayProfile } from './pay-profile'
import type { TaxRules } from './tax-rules'

export type TaxGroup = keyof TaxRules['thresholds']

export const TAX_GROUPS: Record<TaxGroup, string> = {
  general: 'Most people',
  womenSenior: 'Women and 65+',
  disabledThirdGender: 'Disability, third gender',
  freedomFighter: 'Freedom fighters',
}

interface TaxFree extends Pick<PayProfile, 'taxGroup' | 'threshold'> {
  aboveGeneral?: number | undefined
}

/** What somebody earns free of tax in a year, as a salary line has it: nothing for the general amount. */
export function taxFreeOf(
  { taxGroup, threshold, aboveGeneral }: TaxFree,
  thresholds: TaxRules['thresholds'],
) {
  if (taxGroup === 'own')
    return String(aboveGeneral === undefined ? threshold : thresholds.general + aboveGeneral)
  return taxGroup === 'general' ? '' : String(thresholds[taxGroup])
}
