import type { CallMode } from './steps'

/** A live call of one or several applicants with the hiring team. Times are Dhaka's wall clock. */
export interface InterviewCall {
  id: string
  jobId: string
  jobTitle: string
  stepId: string
  stepTitle: string
  /** `2026-12-24T14:30` */
  startsAt: string
  minutes: number
  mode: CallMode
  link: string
  place: string
  /** the colour by which a group call goes */
  groupName: string
  panel: { id: string; name: string }[]
  people: CallPerson[]
  status: 'scheduled' | 'cancelled'
}

export interface CallPerson {
  applicationId: string
  name: string
  rsvp: Rsvp
  rescheduleNote?: string
  /** nothing while nobody said whether they came */
  attended?: boolean
}

export type Rsvp = 'pending' | 'yes' | 'no' | 'reschedule'
