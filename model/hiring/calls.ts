import { shownName } from './application'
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
  /** counts its changes, for calendars */
  revision: number
  /** whether whoever asked may move or cancel it */
  canManage: boolean
}

export interface CallPerson {
  applicationId: string
  /** empty while nobody is to know who it is */
  name: string
  /** only of a call by phone, and only for whoever holds it */
  phone?: string
  rsvp: Rsvp
  rescheduleNote?: string
  /** nothing while nobody said whether they came */
  attended?: boolean
}

/** Whom its panel calls, and where. */
export const numbersToCall = (people: Pick<CallPerson, 'applicationId' | 'name' | 'phone'>[]) =>
  people
    .flatMap(({ applicationId: id, name, phone }) =>
      phone ? `Call ${shownName({ id, name })} on ${phone}.` : [],
    )
    .join(' ')

export type Rsvp = 'pending' | 'yes' | 'no' | 'reschedule'

/** How an applicant is to meet the team. */
export interface Meetings {
  /** the next or last one first, also those that were cancelled */
  calls: InterviewCall[]
  interview?: InterviewInvite | undefined
}

/** An invitation to one applicant, apart from the job's steps: a link, and perhaps a time. */
export interface InterviewInvite {
  /** on Dhaka's clock; empty while the time is to be agreed */
  at: string
  link: string
  /** how often it was sent, with its updates */
  times: number
  /** who meets them */
  heldBy: string
  sentBy: string
  sentAt: string
  /** which times suit the applicant better, once they asked for another one */
  wish?: string | undefined
}

/** A whole web address: what outsiders are sent must open, and open nothing else. */
export const isMeetingLink = (text: string) => /^https?:\/\/[^\s"<>]+\.[^\s"<>]+$/i.test(text.trim())

/** Why a link can't be sent, if so; it may still be missing. */
export const linkProblem = (link: string) =>
  link && !isMeetingLink(link) ? 'Paste the whole link, starting with https://' : undefined
