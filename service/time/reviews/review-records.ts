/*
 * Lays down what is stored of a review and how the store keeps it. One record holds the findings,
 * the conversation and each step taken, with empty text for steps that haven't happened.
 */
import type {
  DismissCode,
  ReviewedTime,
  ReviewMessage,
  ReviewReason,
  ReviewStatus,
} from '../../../model/time/reviews'
import { kind } from '../../kernel/store/kind'
import { seenTime } from '../rights'

/** People are named by id. */
export interface Review extends ReviewedTime {
  personId: string
  status: ReviewStatus
  reasons: ReviewReason[]
  openedAt: string
  askedBy: string
  askedAt: string
  repliedAt: string
  /**
   * Set when the service puts the question itself; askedBy and askedAt are kept apart from it.
   */
  personAskedAt: string
  closedBy: string
  closedAt: string
  dismissCode: DismissCode | ''
  dismissNote: string
  recordedBy: string
  recordedAt: string
  recordNote: string
  warningId: string
  thread: (Omit<ReviewMessage, 'author'> & { by: string })[]
}

export const Reviews = kind<Review>('check_in_review', {
  scoped: true,
  area: 'time',
  seenBy: seenTime,
  personal: ['thread', 'dismissNote', 'recordNote'],
  history: true,
  columns: ['personId', 'day', 'period', 'status'],
  indexes: [['personId', 'day'], ['day'], ['status', 'day'], ['status', 'personId']],
  about: 'personId',
})
