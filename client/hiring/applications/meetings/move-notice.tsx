/*
 * Shows a banner while the applicant's answer to the current call is a wish for another time, with
 * their note if they left one. Its button runs the move action of the meetings hook, which also
 * works for a call that is over.
 */
import { callWhenText } from '../../../../model/hiring/call-times'
import { Button } from '../../../ui/button'
import type { Meetings } from './use-meetings'

/** They asked for another time for the call that they are in. */
export function MoveNotice({ application, meetings }: { application: string; meetings: Meetings }) {
  const { current, move } = meetings
  const person = current?.people.find(({ applicationId }) => applicationId === application)
  // Without a move action the button would have nothing to do, so the banner stays away from those
  // who may not review and once the application is no longer undecided.
  if (!current || person?.rsvp !== 'reschedule' || !move) return null
  return (
    <div
      role="status"
      className="mb-4 flex flex-wrap items-center gap-x-4 gap-y-2 rounded-lg bg-warn-soft px-4 py-3 text-sm"
    >
      <p className="min-w-0 grow basis-72">
        They asked to move the call on {callWhenText(current.startsAt)}.
        {person.rescheduleNote && ` “${person.rescheduleNote}”`}
      </p>
      <Button variant="outline" size="sm" onClick={move}>
        Pick a new time
      </Button>
    </div>
  )
}
