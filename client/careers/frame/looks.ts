/*
 * Turns the states of an application and the answers to an invitation into a label and a tone for
 * the applicant. Both tables are Records over their union type, so a state added to the model
 * fails the type check until it has a look here.
 */
import type { ApplicationState } from '../../../model/hiring/application'
import type { Rsvp } from '../../../model/hiring/calls'
import type { Tone } from '../../ui/tones'

interface Look {
  label: string
  tone: Tone
}

/** How an application stands, as its applicant reads it. */
export const APPLICATION_STATUS: Record<ApplicationState, Look> = {
  started: { label: 'In progress', tone: 'warn' },
  submitted: { label: 'Received', tone: 'info' },
  in_review: { label: 'Under review', tone: 'violet' },
  approved: { label: 'Approved', tone: 'good' },
  rejected: { label: 'Not selected', tone: 'neutral' },
  withdrawn: { label: 'Withdrawn', tone: 'neutral' },
}

/**
 * `pending` is worded as a request because the next step is the applicant's; the other three
 * repeat the answer given.
 */
export const RSVP_STATUS: Record<Rsvp, Look> = {
  pending: { label: 'Please confirm', tone: 'warn' },
  yes: { label: 'Confirmed', tone: 'good' },
  no: { label: "Can't come", tone: 'neutral' },
  reschedule: { label: 'Asked for another time', tone: 'info' },
}
