import type { LetterCompany } from '../../letters/letter'
import type { Letterhead } from '../../letters/letterhead'
import type { Paper } from '../../papers/paper'
import type { PayBrand, PayDocDraft, PayDocOrder } from '../pay-documents'
import type { PayProfile } from '../pay-profile'
import type { Challan, PayRow } from '../pay-year'
import type { TaxRules } from '../tax-rules'

/** All that a pay document is written from; identity and account numbers in full. */
export interface PayDocInput {
  order: PayDocOrder
  profile: PayProfile
  /** their months of the income year, the first one first */
  rows: PayRow[]
  /** those of them whose pay can still change */
  unapproved: string[]
  /** by month */
  challans: Record<string, Challan>
  company: LetterCompany
  /** of the income year, as the company has them */
  rules: TaxRules
  letterhead: Letterhead | undefined
  signers: NonNullable<PayBrand['signers']>
  /** data URLs, or empty; the seal only where it was asked for */
  images: PayBrand['images']
}

export interface PayDocPages {
  paper: Paper
  /** of the file, without what says its kind */
  name: string
  /** why it is unsigned */
  draft: PayDocDraft | false
}
