/*
 * Shows the applicant's current call, with its time, group, panel and the applicant's standing, or
 * says that none is booked. The call and the actions both come from the meetings hook, so a
 * missing action simply leaves its button out. Whether the call is over decides two things: it
 * swaps the answer to the invitation for the attendance, and it takes away the join, phone and
 * move controls.
 */
import type { ReactNode } from 'react'
import { callWhenText, isCallOver } from '../../../../model/hiring/call-times'
import type { CallPerson, InterviewCall } from '../../../../model/hiring/calls'
import { givenName } from '../../../../model/names'
import { plural } from '../../../../model/words'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { TitledCard } from '../../../ui/titled-card'
import { ModeIcon, RsvpBadge } from '../../calls/call-badges'
import { CallNumber, JoinLink } from '../../calls/call-row'
import { groupLook } from '../../calls/group-colours'
import type { Meetings } from './use-meetings'

interface LiveCallCardProps {
  application: string
  meetings: Meetings
}

/** When the applicant meets the panel, and whether they come or came. */
export function LiveCallCard({ application, meetings: { current, schedule, move } }: LiveCallCardProps) {
  // A call can hold several people, so the applicant's own entry is looked up by application id.
  // If there is none the call still shows, but without a standing.
  const person = current?.people.find(({ applicationId }) => applicationId === application)
  return (
    <div data-tour="hv-call">
      <TitledCard title="Live call" action={current && person && <Standing call={current} person={person} />}>
        {current ? (
          <Booked call={current}>
            {!isCallOver(current) && (
              <div className="mt-3 flex gap-2">
                <JoinLink call={current} />
                <CallNumber phone={person?.phone} />
                {schedule && (
                  <Button variant="outline" size="sm" onClick={move}>
                    Move
                  </Button>
                )}
              </div>
            )}
          </Booked>
        ) : (
          <>
            <p className="text-muted text-sm">Not booked yet. Times are Dhaka time.</p>
            {schedule && (
              <Button variant="outline" className="mt-3" onClick={schedule}>
                Schedule a call
              </Button>
            )}
          </>
        )}
      </TitledCard>
    </div>
  )
}

/**
 * Until the call is over the answer to the invitation counts, afterwards only attendance does.
 * Undefined means that nobody marked it, which must not read as a no-show, hence the check ahead
 * of the truthiness test.
 */
function Standing({ call, person: { attended, rsvp } }: { call: InterviewCall; person: CallPerson }) {
  if (!isCallOver(call)) return <RsvpBadge rsvp={rsvp} />
  if (attended === undefined) return <Badge>Not marked</Badge>
  return attended ? <Badge tone="good">Came</Badge> : <Badge tone="bad">No-show</Badge>
}

/**
 * An empty panel joins to an empty string, which is falsy, so the line then reads "nobody yet".
 */
const Booked = ({ call, children }: { call: InterviewCall; children: ReactNode }) => (
  <div className="grid gap-1 text-sm">
    <p className="flex gap-2">
      <ModeIcon mode={call.mode} />
      {callWhenText(call.startsAt, call.minutes)}
    </p>
    {call.groupName && (
      <p className="flex items-center gap-2 text-muted">
        <span aria-hidden="true" className="size-2.5 rounded-full" style={groupLook(call.groupName)} />
        {call.groupName} group · {plural(call.people.length, 'person', 'people')}
      </p>
    )}
    <p className="text-muted">
      Panel: {call.panel.map(({ name }) => givenName(name)).join(', ') || 'nobody yet'}
    </p>
    {children}
  </div>
)
