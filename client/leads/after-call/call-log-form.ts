import { formatBdDateTime } from '../../../model/dates'
import type { LeadCallLog, Outcome } from '../../../model/leads/call-log'
import { nowBd } from '../../core/bd-clock'
import type { RevisitPick } from './call-times'

export type Reached = LeadCallLog['reached']
export type AfterInterest = NonNullable<LeadCallLog['next']>
export type Question = 'reach' | 'outcome' | 'next'

/** What somebody answered about a call so far. */
export interface CallLogForm {
  reached?: Reached | undefined
  outcome?: Outcome | undefined
  /** after interest */
  next?: AfterInterest | undefined
  /** when to call back: one of the quick times, "pick" for a time of its own, "auto" for the company's rules */
  when?: string | undefined
  pickedTime: string
  /** why they said no, or are no fit */
  reason: string
  revisit: RevisitPick
  revisitDay: string
  meetingAt: string
  /** until somebody says it, yes where none was sent today */
  sendsWhatsApp?: boolean | undefined
  /** to the company's own questions, as given now */
  answers: Record<string, string>
  /** a question that is answered again */
  editing?: Question | undefined
  note: string
  startedAt: string
}

export const emptyForm = (): CallLogForm => ({
  ...{ pickedTime: '', reason: '', revisit: '1m', revisitDay: '', meetingAt: '', answers: {}, note: '' },
  startedAt: formatBdDateTime(nowBd()),
})

/** The question to answer now; "final" is what belongs to the answers given. */
export function stepOfForm({ editing, reached, outcome, next }: CallLogForm): Question | 'final' {
  if (editing) return editing
  if (!reached) return 'reach'
  if (!outcome) return 'outcome'
  return outcome === 'int' && !next ? 'next' : 'final'
}

const REST = { next: undefined, when: undefined, reason: '', editing: undefined }

export const withReached = (form: CallLogForm, reached: Reached): CallLogForm => ({
  ...{ ...form, ...REST, reached },
  outcome: reached === form.reached ? form.outcome : undefined,
})
export const withOutcome = (form: CallLogForm, outcome: Outcome): CallLogForm => ({
  ...form,
  ...REST,
  outcome,
})
export const withNext = (form: CallLogForm, next: AfterInterest): CallLogForm => ({
  ...form,
  ...{ next, editing: undefined },
})

export const callsBack = ({ outcome, next }: CallLogForm) =>
  outcome === 'cb' || (outcome === 'int' && next === 'cbset')
