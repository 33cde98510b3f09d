import type { DeductionStatus } from '../../../model/time/deductions'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { seenTime } from '../rights'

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
}

/** Those it is about see it once it counts: what is only being prepared against somebody isn't theirs to see. */
function seenDeductions(call: ReadCall): Where<DeductedTime> {
  const others = { personId: { not: call.me.id } }
  return { ...seenTime(call), any: [others, { status: { not: 'pending' }, decidedBy: { not: '' } }] }
}

export const Deductions = kind<DeductedTime>('time_deduction', {
  area: 'time',
  seenBy: seenDeductions,
  personal: ['reason', 'declineReason', 'withdrawReason', 'theirSide'],
  history: true,
  columns: ['personId', 'day', 'status', 'decidedBy'],
  indexes: [['personId', 'day'], ['day'], ['status', 'personId']],
  about: 'personId',
})
