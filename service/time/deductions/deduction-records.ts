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
  /** until then an approval can be undone, and whom it is about doesn't see it */
  quietUntil?: string
}

/** Those it is about see it once it counts: what is only being prepared against somebody isn't theirs to see. */
function seenDeductions(call: ReadCall): Where<DeductedTime> {
  const others = { personId: { not: call.me.id } }
  const decided = { status: { not: 'pending' }, decidedBy: { not: '' } }
  const heard = [{ quietUntil: null }, { quietUntil: { to: call.now.toISOString() } }]
  return { ...seenTime(call), any: [others, { ...decided, any: heard }] }
}

export const Deductions = kind<DeductedTime>('time_deduction', {
  area: 'time',
  seenBy: seenDeductions,
  personal: ['reason', 'declineReason', 'withdrawReason', 'theirSide'],
  history: true,
  columns: ['personId', 'day', 'status', 'decidedBy', 'quietUntil'],
  indexes: [['personId', 'day'], ['day'], ['status', 'personId']],
  about: 'personId',
})
