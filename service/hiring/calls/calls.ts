import { addDays, bdMoment } from '../../../model/dates'
import type { CallPerson, InterviewCall } from '../../../model/hiring/calls'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { seenOfJobs } from '../sight'

/** Its id has the form of an application's, as applicants call by it. */
export interface StoredCall
  extends Pick<
    InterviewCall,
    'stepId' | 'startsAt' | 'minutes' | 'mode' | 'link' | 'place' | 'groupName' | 'status'
  > {
  job: string
  /** as it was called when the call was booked */
  stepTitle: string
  /** on Dhaka's clock, like the start */
  endsAt: string
  panel: string[]
  extraEmails: string[]
  people: Omit<CallPerson, 'name' | 'phone'>[]
  /** ids of their applications, to look calls up by */
  applications: string[]
  by: string
  at: string
}

export const Calls = kind<StoredCall>('interview_call', {
  area: 'hiring',
  seenBy: seenOfJobs,
  columns: ['job', 'startsAt', 'endsAt', 'status'],
  lists: ['panel', 'applications'],
  indexes: [['startsAt'], ['job', 'startsAt']],
})

/** Calls that stand, and aren't over. */
export function upcoming({ now }: ReadCall): Where<StoredCall> {
  const time = bdMoment(now).slice(0, 16)
  // none lasts longer than a day: an index finds them by their start
  return { status: 'scheduled', startsAt: { from: addDays(time.slice(0, 10), -1) }, endsAt: { from: time } }
}
