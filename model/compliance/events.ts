import type { SetupAnswers } from './setup'

export interface ComplianceEvents {
  /** how often VAT returns are filed was answered; `from` is the first day of it, empty for the first answer */
  'compliance.vatreturns': { returns: NonNullable<SetupAnswers['vatReturns']>; from: string }
  /** a task was done, as somebody said or as a paper or the books prove */
  'compliance.done': { task: string }
}
