import { bdMoment } from '../../../model/dates'
import { isUndecided } from '../../../model/hiring/application'
import type { InterviewInvite } from '../../../model/hiring/calls'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { Applications } from '../applications/applications'
import { seenByHosts } from '../sight'

/** An invitation apart from the job's steps; it has the id of its application. */
export interface StoredInvite extends Omit<InterviewInvite, 'heldBy'> {
  job: string
  /** who meets them: whoever sent it first, or took it over */
  by: string
  /** stays, as calendars count on from it */
  isCancelled: boolean
}

export const Invites = kind<StoredInvite>('interview_invite', {
  area: 'hiring',
  seenBy: seenByHosts,
  upgrades: [old => ({ sentBy: old.by, ...old })],
  columns: ['job', 'by', 'at', 'isCancelled'],
  indexes: [['job'], ['by', 'at'], ['at']],
})

/** Those that stand, and are still to come. */
export const upcomingInvites = ({ now }: ReadCall): Where<StoredInvite> => ({
  at: { from: bdMoment(now).slice(0, 16) },
  isCancelled: false,
})

/** Those without a time wait for one until their applicant is decided on. */
export const invitesWithoutTime = (call: ReadCall, by: string) =>
  call
    .records(Invites)
    .find({ by, at: '', isCancelled: false })
    .filter(({ id }) => isUndecided(call.records(Applications).need(id).status))
