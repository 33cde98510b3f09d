import type { HoursFlag } from '../../../model/time/hours'
import type { PolicyCheck } from '../../../model/time/policy'
import type { ReviewedDay } from '../../../model/time/reviews'

export interface BrokenLimit extends Pick<HoursFlag, 'text' | 'reason' | 'facts'> {
  check: PolicyCheck
  /** how far past what is allowed: 1.5 is half as much again */
  times: number
  /** that it rests on */
  days?: ReviewedDay[]
}
