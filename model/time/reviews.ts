import type { CheckInWhere } from './where'

/** What a rule can find on a day, and what people call it. */
export const FLAG_LABELS = {
  'time.late_in': 'Late check-in',
  'time.early_out': 'Early check-out',
  'break.over_allowance': 'Long break',
  'time.no_checkout': 'No check-out',
  'time.work_on_leave': 'Worked on leave',
  'time.missed_day': 'No check-in',
  'legal.week_max': 'Too many hours in a week',
  'loc.outside_places': 'Outside home and office',
  'loc.mock_android': 'Mock location',
  'loc.simulated_ios': 'Simulated location',
  'loc.approx': 'Approximate location',
  'out.moved': 'Checked out elsewhere',
}
export type FlagKey = keyof typeof FLAG_LABELS

export type ReviewStatus = 'open' | 'asked' | 'replied' | 'dismissed' | 'recorded'
export type ReviewLevel = 'serious' | 'warn'

export const DISMISS_REASONS = {
  explained: 'Explained',
  allowed: 'Allowed (client or field work)',
  gps: 'GPS error',
  other: 'Other',
}
export type DismissCode = keyof typeof DISMISS_REASONS

export interface ReviewReason {
  key: FlagKey
  level: ReviewLevel
  outcome: 'FLAG'
  /** the entries of the timeline it is about */
  eventIds: string[]
  facts: string[]
  /** it no longer holds */
  cleared?: boolean
  /** found after the review was put on the record */
  late?: boolean
}

export interface ReviewEvent {
  id: string
  kind: 'in' | 'out' | 'break' | 'back'
  /** "09:26" */
  at: string
  where?: CheckInWhere | undefined
  /** why there is no place */
  source?: 'manual' | 'fix' | 'import' | undefined
}

export interface ReviewMessage {
  id: string
  role: 'system' | 'reviewer' | 'person'
  author: string
  at: string
  text: string
}

/** A day, a week or a month that broke a rule, as one viewer sees it. */
export interface CheckInReview {
  id: string
  personId: string
  name: string
  title: string
  day: string
  period: 'day' | 'week' | 'month'
  status: ReviewStatus
  level: ReviewLevel
  timeline: ReviewEvent[]
  /** the places need a closer look */
  mismatch: boolean
  legs: { in: CheckInWhere | null; out: CheckInWhere | null } | null
  /** only for who reviews it */
  reasons?: ReviewReason[]
  /** what is unusual, in a sentence */
  reason: string
  hours: { workedMin: number; deductedMin: number; why: string }
  /** a question to begin with */
  ask: string
  askedBy: string
  askedAt: string
  repliedAt: string
  /** when the service itself asked */
  personAskedAt: string
  closedBy: string
  closedAt: string
  dismissCode: DismissCode | ''
  dismissNote: string
  recordedBy: string
  recordedAt: string
  recordNote: string
  warningId: string | null
  warningTitle: string
  thread: ReviewMessage[]
  can: {
    ask: boolean
    dismiss: boolean
    record: boolean
    reply: boolean
    reopen: boolean
    warn: boolean
    deduct: boolean
    /** why it can't go on the record yet */
    recordWhy: string
  }
  /** they no longer work here */
  left: boolean
}

/** A review on somebody's attendance record. */
export interface RecordEntry {
  id: string
  day: string
  kinds: FlagKey[]
  reason: string
  recordedBy: string
  recordedAt: string
  note: string
  /** the person's side */
  reply: string
  warningId: string | null
  warningTitle: string
  canReply: boolean
}

export interface ReviewMethods {
  'time.reviews.list'(filter: { status?: ReviewStatus[] }): CheckInReview[]
  'time.reviews.get'(id: string): CheckInReview
  'time.reviews.ask'(id: string, question: string): CheckInReview
  'time.reviews.reply'(id: string, text: string): CheckInReview
  'time.reviews.dismiss'(id: string, code: DismissCode, note: string): CheckInReview
  'time.reviews.record'(id: string, note: string): CheckInReview
  'time.reviews.reopen'(id: string): CheckInReview
  'time.reviews.record_for'(person: string): { items: RecordEntry[]; canWarn: boolean; why: string }
}
