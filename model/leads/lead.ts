import { addDays, isoDate, parseBdDateTime } from '../dates'
import type { FieldValues } from '../fields/custom-field'

/** One enquiry, from the first contact to a paying customer. Moments are wall times in Bangladesh. */
export interface Lead {
  id: string
  name: string
  phone: string
  email: string
  /** of the business or shop */
  biz: string
  website: string
  page: string
  cameIn: string
  cameFrom: string
  /** the ad or form that brought it */
  adForm: string
  /** id of whoever works it, or empty */
  owner: string
  heat: Heat
  stage: string
  /** the company's own step that it was moved to by hand */
  cstep: string
  /** also once it is won */
  closed: boolean
  /** why it was closed */
  lost: string
  /** when its next step is due; midnight means by the end of that day */
  doBy: string
  /** agreed: to call back, or to ask again */
  followUp: string
  /** when a link to book a meeting was last sent to them */
  linkSentAt: string
  /** of the meeting */
  demoAt: string
  demoStatus: MeetingState
  callsMade: number
  /** they asked again after it was closed: when, and how many calls were made before */
  again?: { at: string; calls: number } | undefined
  lastOutcome: string
  /** of the last call, and its note */
  lastCall?: LeadCall
  /** when the trial account was made */
  account: string
  paidOn: string
  /** what they bought */
  plan: string
  cancelledOn: string
  cancelReason: string
  /** kept on the lead itself */
  notes: string
  /** what they answered, by question */
  profile: Record<string, string>
  /** has notes of its own, or calls with one */
  hasNotes: boolean
  /** what lists show of the company's own fields, for a lead that isn't open */
  fields?: FieldValues
}

export type Heat = 'Hot' | 'Warm' | 'Cold'

export const MEETING_STATES = [
  'Scheduled',
  'Attended',
  'No-show',
  'Rescheduled by them',
  'Cancelled',
  'Rebooked after no-show',
] as const
export type MeetingState = (typeof MEETING_STATES)[number] | ''

export interface LeadCall {
  /** the number of the call */
  k: number
  when: string
  /** begins with ✓ where somebody was reached, else with ✕ */
  outcome: string
  note: string
}

/** What happened to a lead, as its page tells it. */
export interface LeadHistoryEntry {
  /** of notes that the reader may change */
  id?: string
  what: string
  detail: string
  at: string
  /** a name */
  who: string
}

/** The newest note on a lead, and how many there are. */
export interface NotedLead {
  lead: string
  count: number
  text: string
  /** such as "Call 3 note" */
  source: string
  at: string
  who: string
}

export const ERASED = 'Erased lead'

export const stageNumber = ({ stage }: Pick<Lead, 'stage'>) => Number(stage.match(/^[1-9]/)?.[0] ?? 1)
export const isWonStage = ({ stage }: Pick<Lead, 'stage'>) => stage.startsWith('7')
/** They paid, and stopped paying later. */
export const isCancelled = (lead: Pick<Lead, 'stage' | 'cancelledOn'>) =>
  isWonStage(lead) && lead.cancelledOn !== ''

/** Since when somebody waits for a call; figures count a lead on the day on which it first came in. */
export const askedAt = ({ cameIn, again }: Pick<Lead, 'cameIn' | 'again'>) => again?.at ?? cameIn
/** Calls since then. */
export const triesMade = ({ callsMade, again }: Pick<Lead, 'callsMade' | 'again'>) =>
  callsMade - (again?.calls ?? 0)

export const isReachedCall = (outcome: string) => outcome.startsWith('✓')

/** The moment from which it is late; none where nothing is due. */
export function doByTime({ doBy }: Pick<Lead, 'doBy'>) {
  const time = parseBdDateTime(doBy)
  return time && doBy.endsWith('T00:00:00') ? new Date(`${isoDate(time)}T23:59:59Z`) : time
}

export function isPastDue(lead: Pick<Lead, 'doBy'>, now: Date) {
  const time = doByTime(lead)
  return time !== undefined && time < now
}

export const isOverdue = (lead: Pick<Lead, 'doBy' | 'closed'>, now: Date) =>
  !lead.closed && isPastDue(lead, now)

/** Form leads cool down quickly: whoever calls first wins them. */
export function heatOf(
  lead: Pick<Lead, 'cameIn' | 'again' | 'lastOutcome' | 'demoAt' | 'stage' | 'closed'>,
  now: string,
): Heat {
  const { lastOutcome, demoAt, stage, closed } = lead
  if (closed) return 'Cold'
  const since = (days: number) => askedAt(lead) >= `${addDays(now.slice(0, 10), -days)}${now.slice(10)}`
  if (isInterested(lastOutcome) || demoAt > now || (since(1) && stageNumber({ stage }) === 1)) return 'Hot'
  return isReachedCall(lastOutcome) || since(7) ? 'Warm' : 'Cold'
}

export const isInterested = (outcome: string) => outcome.includes('Connected – interested')
