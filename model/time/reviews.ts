import { addDays, monthEnd, monthYear, shortDay } from '../dates'
import type { Page, PageAsked } from '../page'
import type { CheckInWhere } from './where'

/** What a rule can find on a day, in a week or in a month, and what people call it. */
const FLAG_LABELS = {
  'time.late_in': 'Late check-in',
  'time.early_out': 'Early check-out',
  'break.over_allowance': 'Long break',
  'break.outside_hours': 'Break outside its hours',
  'time.no_checkout': 'No check-out',
  'time.work_on_leave': 'Worked on leave',
  'time.missed_day': 'No check-in',
  'time.short_day': 'Short day',
  'time.short_week': 'Short week',
  'time.short_month': 'Short month',
  'legal.week_max': 'Too many hours in a week',
  'loc.outside_places': 'Outside home and office',
  'loc.mock_android': 'Mock location',
  'loc.simulated_ios': 'Simulated location',
  'loc.travel.impossible': 'Impossible travel',
  'loc.approx': 'Approximate location',
  'pin.repeat': 'Same pin as another day',
  'pin.perfect': 'Accuracy too exact',
  'out.moved': 'Checked out elsewhere',
}
export type FlagKey = keyof typeof FLAG_LABELS

/** What a review is about: a day, a week named by its first day, or a month by its first. */
export interface ReviewedTime {
  period: 'day' | 'week' | 'month'
  day: string
}

/** "Wed 2 Dec", "the week of 5 Dec" or "December 2026" */
export function reviewedTimeText({ period, day }: ReviewedTime) {
  if (period === 'week') return `the week of ${shortDay(day)}`
  return period === 'month' ? monthYear(day) : shortDay(day, true)
}

export function lastReviewedDay({ period, day }: ReviewedTime) {
  if (period === 'week') return addDays(day, 6)
  return period === 'month' ? monthEnd(day) : day
}

export type ReviewStatus = 'open' | 'asked' | 'replied' | 'dismissed' | 'recorded'
/** Nobody has dismissed it or put it on the record. */
export const ACTIVE_REVIEWS: ReviewStatus[] = ['open', 'asked', 'replied']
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
  /** in place of the usual words, where they name a limit of the company's own */
  label?: string | undefined
  /** the days of a week or month that it rests on */
  days?: ReviewedDay[] | undefined
  /** it no longer holds */
  cleared?: boolean | undefined
  /** found after the review was put on the record */
  late?: boolean
}

export interface ReviewedDay {
  day: string
  /** "20 min late" */
  text: string
}

export const stillHolding = (reasons: ReviewReason[]) => reasons.filter(({ cleared }) => !cleared)

export const flagLabel = ({ key, label = FLAG_LABELS[key] }: Pick<ReviewReason, 'key' | 'label'>) => label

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
export interface CheckInReview extends ReviewedTime {
  id: string
  rev: number
  personId: string
  name: string
  title: string
  status: ReviewStatus
  level: ReviewLevel
  /** of a day */
  timeline: ReviewEvent[]
  /** of a week or a month: the days it is about */
  days: ReviewedDay[]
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

/** A review that isn't closed, as a list shows it. */
export interface WaitingReview extends ReviewedTime {
  id: string
  personId: string
  name: string
  status: ReviewStatus
  level: ReviewLevel
  reason: string
}

/** A review on somebody's attendance record. */
export interface RecordEntry extends ReviewedTime {
  id: string
  /** what was found, and what people call it */
  kinds: FlagKey[]
  labels: string[]
  /** of a week or a month: the days it is about */
  days: ReviewedDay[]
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
  'time.reviews.list'(filter: PageAsked & { status?: ReviewStatus[] | undefined }): Page<WaitingReview>
  'time.reviews.get'(id: string): CheckInReview
  'time.reviews.ask'(id: string, question: string): CheckInReview
  'time.reviews.reply'(id: string, text: string): CheckInReview
  'time.reviews.dismiss'(id: string, code: DismissCode, note: string, seen?: number): CheckInReview
  'time.reviews.record'(id: string, note: string, seen?: number): CheckInReview
  'time.reviews.reopen'(id: string): CheckInReview
  'time.reviews.record_for'(person: string): { items: RecordEntry[]; canWarn: boolean; why: string }
}
