/*
 * Shows the interview invitation that was sent to an applicant, with its time, link, sender and
 * any wish for another time. The join button goes by the clock, while re-sending and cancelling
 * appear only if the meetings hook hands out those actions.
 */
import { callWhenText, dhakaMs } from '../../../../model/hiring/call-times'
import type { InterviewInvite } from '../../../../model/hiring/calls'
import { timeAgo } from '../../../core/time-ago'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { TitledCard } from '../../../ui/titled-card'
import type { Meetings } from './use-meetings'

/** After this nobody joins any more. */
const OPEN_FOR = 2 * 3_600_000

interface SentInviteCardProps {
  invite: InterviewInvite
  meetings: Meetings
}

/** The interview to which somebody was invited apart from the job's steps. */
export function SentInviteCard({
  invite: { at, link, times, heldBy, sentBy, sentAt, wish },
  meetings,
}: SentInviteCardProps) {
  // An empty time means that none is agreed, so such an invitation never counts as over and keeps
  // its join button. Otherwise the button goes two hours after the start: for 15:00 in Dhaka it is
  // there until 17:00. The clock is read on rendering, so a page left open keeps the button until
  // something renders the card again.
  const isOver = at !== '' && dhakaMs(at) + OPEN_FOR < Date.now()
  return (
    <TitledCard
      title="Interview"
      action={<Badge tone="info">{times > 1 ? `Sent ${times} times` : 'Sent'}</Badge>}
    >
      <div className="grid gap-1 text-sm">
        <p className="font-medium">{at ? `${callWhenText(at)} Dhaka` : 'Time to be agreed'}</p>
        <p className="truncate text-muted" title={link}>
          {link}
        </p>
        {heldBy !== sentBy && <p>{heldBy} meets them</p>}
        <p className="text-muted">
          {sentBy} · {timeAgo(sentAt)}
        </p>
        {wish && <p>Asks for another time: “{wish}”</p>}
      </div>
      <div className="mt-3 flex flex-wrap gap-2">
        {!isOver && (
          <Button asChild size="sm" variant="outline">
            <a href={link} target="_blank" rel="noreferrer">
              Join
            </a>
          </Button>
        )}
        {meetings.invite && (
          <Button size="sm" variant="outline" onClick={meetings.invite}>
            Update and re-send
          </Button>
        )}
        {meetings.cancelInvite && (
          <Button size="sm" variant="ghost" onClick={meetings.cancelInvite}>
            Cancel interview
          </Button>
        )}
      </div>
    </TitledCard>
  )
}
