import type { SetupAnswers } from './setup'

export interface ComplianceEvents {
  /** how often VAT returns are filed was answered; `from` is the first day of it, empty for the first answer */
  'compliance.vatreturns': { returns: NonNullable<SetupAnswers['vatReturns']>; from: string }
}
