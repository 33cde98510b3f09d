import { kind } from '../../kernel/store/kind'

export interface StoredReview {
  application: string
  job: string
  reviewer: string
  /** the live call that it is of; empty for the application as a whole */
  step: string
  /** 1 to 5 for each line of the rubric */
  scores: Record<string, number>
  verdict: 'yes' | 'maybe' | 'no'
  note: string
  /** of a hundred */
  total: number
  at: string
}

export const Reviews = kind<StoredReview>('application_review', {
  area: 'hiring',
  // others' scores show once one's own are saved: that depends on the application
  seenBy: call => ({ reviewer: call.me.id }),
  columns: ['application', 'job', 'reviewer', 'step', 'verdict', 'at'],
  indexes: [
    ['application', 'reviewer'],
    ['job', 'at'],
    ['reviewer', 'at'],
  ],
})
