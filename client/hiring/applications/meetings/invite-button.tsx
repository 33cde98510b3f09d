/*
 * Draws the button that opens the invitation dialog, reworded once an interview exists. Without an
 * invite action from the meetings it renders nothing, so the permission check stays with them.
 */
import type { ApplicationDetail } from '../../../../model/hiring/review'
import { Button } from '../../../ui/button'
import type { Meetings } from './use-meetings'

interface InviteButtonProps {
  review: ApplicationDetail
  meetings: Meetings
}

export const InviteButton = ({ review: { interview }, meetings: { invite } }: InviteButtonProps) =>
  invite && (
    <Button
      variant="outline"
      aria-label={interview ? 'Update the interview' : 'Invite to an interview'}
      onClick={invite}
    >
      {interview ? 'Interview sent' : 'Interview'}
    </Button>
  )
