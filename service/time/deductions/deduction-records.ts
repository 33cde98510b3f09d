import type { DeductionStatus } from '../../../model/time/deductions'
import { kind } from '../../kernel/store/kind'

/** People are named by id. */
export interface DeductedTime {
  personId: string
  day: string
  minutes: number
  wholeDay: boolean
  reason: string
  reviewId: string
  status: DeductionStatus
  requestedBy: string
  requestedAt: string
  decidedBy: string
  decidedAt: string
  declineReason: string
  withdrawnBy: string
  withdrawnAt: string
  withdrawReason: string
  theirSide: string
  /** until then an approval can be undone, and whom it is about doesn't see it */
  quietUntil?: string
}

export const Deductions = kind<DeductedTime>('time_deduction', {
  area: 'time',
  personal: ['reason', 'declineReason', 'withdrawReason', 'theirSide'],
  history: true,
  columns: ['personId', 'day', 'status'],
  indexes: [['personId', 'day'], ['day'], ['status', 'personId']],
  about: 'personId',
})
