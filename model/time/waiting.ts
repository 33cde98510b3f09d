import type { AttendanceFix } from './attendance'
import type { Deduction } from './deductions'
import type { LeaveRequest } from './leave-request'
import type { PlaceChange } from './places'
import type { WaitingReview } from './reviews'

export interface TimeWaiting {
  'time.leave': LeaveRequest
  'time.fix': AttendanceFix
  'time.place': PlaceChange
  'time.review': WaitingReview
  'time.deduction': Deduction
  /** a review that whom it is about was asked to explain */
  'time.question': null
  /** to be acknowledged by whom it was sent to */
  'time.warning': null
}
