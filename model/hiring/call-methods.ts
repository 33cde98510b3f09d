import type { Page, PageAsked } from '../page'
import type { Traits } from '../traits'
import type { InterviewCall } from './calls'
import type { ApplicationDetail } from './review'

export interface CallMethods {
  /** those that whoever asks sees, the earliest first; past ones the other way round */
  'hiring.calls'(asked: CallsAsked & PageAsked): Page<InterviewCall>
  /** days off of the whole company among the next ones */
  'hiring.calls.closed'(): ClosedDay[]
  /** books a call, or moves the one with the `id`: then its people answer anew */
  'hiring.call.save'(call: CallSaveRequest): InterviewCall
  /** the line stands in the mail that says so */
  'hiring.call.cancel'(id: string, line: string): InterviewCall
  'hiring.call.attend'(id: string, application: string, came: 'yes' | 'no'): InterviewCall

  /** `{first name}` in its texts is filled in when it leaves */
  'hiring.interview.send'(application: string, invite: InviteSend): ApplicationDetail
  'hiring.interview.cancel'(application: string): ApplicationDetail
}

export const callTraits = {
  'hiring.calls': 'read',
  'hiring.calls.closed': 'read',
} as const satisfies Traits<CallMethods>

/** So many days, from today, can be chosen for a call. */
export const DAYS_AHEAD = 14

export interface ClosedDay {
  day: string
  /** what it is called; empty for a weekday on which the company is always closed */
  holiday: string
}

export interface CallsAsked {
  /** only those that stand, and are still to come or over */
  which?: 'upcoming' | 'past' | undefined
  /** days in Dhaka */
  from?: string | undefined
  to?: string | undefined
  job?: string | undefined
  /** somebody on the panel */
  panel?: string | undefined
}

export interface CallSaveRequest
  extends Pick<
    InterviewCall,
    'jobId' | 'stepId' | 'startsAt' | 'minutes' | 'mode' | 'link' | 'place' | 'groupName'
  > {
  id?: string | undefined
  panel: string[]
  /** who else gets the invitation */
  extraEmails: string[]
  /** of a new call; a moved one keeps its people */
  applicationIds: string[]
}

export interface InviteSend {
  link: string
  /** empty while the time is to be agreed */
  at: string
  subject: string
  body: string
}
