/*
 * Turns the codes of attempts and runs into the words, colours and filter options that the
 * activity lists show. The tables are typed by status, so a status added to the model fails to
 * compile until it has words here. The helpers below them cover what no table can: free codes from
 * other services, and times.
 */
import { dayText, parseBdDateTime, todayBd } from '../../model/dates'
import type { AttemptStatus, Hold, OutreachRun } from '../../model/outreach/methods'
import type { OutreachVia } from '../../model/outreach/plan'
import { upperFirst } from '../../model/words'
import { timeOfDay } from '../core/own-clock'
import type { Tone } from '../ui/tones'

interface StateBadge {
  text: string
  tone: Tone
}

/**
 * Two statuses may share their words: answered and completed both read "Answered".
 */
const ATTEMPT_STATUS_LABELS: Record<AttemptStatus, StateBadge> = {
  queued: { text: 'Calling…', tone: 'info' },
  sent: { text: 'Sent', tone: 'neutral' },
  answered: { text: 'Answered', tone: 'good' },
  completed: { text: 'Answered', tone: 'good' },
  no_answer: { text: 'No answer', tone: 'neutral' },
  busy: { text: 'Busy', tone: 'neutral' },
  voicemail: { text: 'Voicemail', tone: 'neutral' },
  failed: { text: 'Failed', tone: 'bad' },
  unknown: { text: 'Not clear', tone: 'warn' },
}

/**
 * A queued call is being dialled, so it reads "Calling…", while a queued email reads "Queued".
 * Without a channel it counts as a call. The spread makes a new badge, leaving the shared table as
 * it is.
 */
export const attemptBadge = (status: AttemptStatus, channel: OutreachVia = 'call') =>
  status === 'queued' && channel !== 'call'
    ? { ...ATTEMPT_STATUS_LABELS.queued, text: 'Queued' }
    : ATTEMPT_STATUS_LABELS[status]

export const RUN_STATES: Record<OutreachRun['status'], StateBadge> = {
  active: { text: 'In progress', tone: 'violet' },
  waiting: { text: 'On a call', tone: 'violet' },
  done: { text: 'Finished', tone: 'good' },
  stopped: { text: 'Stopped', tone: 'neutral' },
  failed: { text: 'Failed', tone: 'violet' },
}

/** Why what is due for somebody doesn't go out yet. */
export const HELD: Record<Hold, string> = {
  off: 'waits until Outreach is on',
  voice_off: 'waits until AI calls are on',
  plan_off: 'waits until the plan is on',
  day_off: 'waits for the next working day',
  no_calls_left: 'waits for tomorrow: no calls are left today',
  hours: 'waits for calling hours',
}

/**
 * These ids are sent as the status of the log's request. The last label covers both wordings that
 * a queued attempt can have.
 */
export const RESULT_FILTERS = [
  { id: '', label: 'Any result' },
  { id: 'completed', label: 'Answered' },
  { id: 'no_answer', label: 'No answer' },
  { id: 'busy', label: 'Busy' },
  { id: 'voicemail', label: 'Voicemail' },
  { id: 'sent', label: 'Sent' },
  { id: 'failed', label: 'Failed' },
  { id: 'unknown', label: 'Not clear' },
  { id: 'queued', label: 'Queued or calling' },
]

/**
 * Built from the table above, so names and order follow it, after the empty id for no filter.
 */
export const RUN_STATE_FILTERS = [
  { id: '', label: 'Any state' },
  ...Object.entries(RUN_STATES).map(([id, { text }]) => ({ id, label: text })),
]

/** "Left voice mail" of left_voice-mail, as other services put it */
export const humanizeCode = (code: string) => upperFirst(code.replaceAll(/[_-]+/g, ' ').trim())

/** "5 Mar, 12:07 am", with the year of another one */
export function attemptTime(at: string) {
  // Cuts the text to the minute and puts ":00" back, so seconds and whatever follows them are
  // dropped. What can't be parsed is shown as it came.
  const time = parseBdDateTime(`${at.replace(' ', 'T').slice(0, 16)}:00`)
  if (!time) return at
  const year = at.slice(0, 4) !== todayBd().slice(0, 4)
  return `${dayText(time, { year })}, ${timeOfDay(time)}`
}
