import type { CallPerson, InterviewCall } from '../../../model/hiring/calls'
import { kind } from '../../kernel/store/kind'
import { seenOfJobs } from '../sight'

export interface StoredCall
  extends Pick<
    InterviewCall,
    'stepId' | 'startsAt' | 'minutes' | 'mode' | 'link' | 'place' | 'groupName' | 'status'
  > {
  job: string
  panel: string[]
  extraEmails: string[]
  note: string
  people: Omit<CallPerson, 'name'>[]
  by: string
  at: string
}

export const Calls = kind<StoredCall>('interview_call', {
  area: 'hiring',
  seenBy: seenOfJobs,
  columns: ['job', 'startsAt', 'status'],
  lists: ['panel'],
  indexes: [['startsAt'], ['job', 'startsAt']],
})
