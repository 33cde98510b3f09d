import type { VatDate, VatTime } from '../company/details'
import type { SetupAnswers } from './setup'

export interface ComplianceEvents {
  /** how often VAT returns are filed was answered */
  'compliance.vatreturns': { returns: NonNullable<SetupAnswers['vatReturns']> }
  /** its income year ends otherwise: from that day on, or as if it had never been said otherwise */
  'compliance.yearend': { yearEnd: SetupAnswers['yearEnd']; from: string }
  /** what the company says of its VAT registration changed; so it stood before */
  'compliance.vatstanding': { before: VatTime[]; vatDate?: VatDate | undefined }
  /** a task was done, as somebody said or as a paper or the books prove */
  'compliance.done': { task: string }
}
