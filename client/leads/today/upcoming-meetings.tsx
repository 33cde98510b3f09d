/*
 * Lists the meetings that begin within seven days or began less than half an hour ago, four at
 * first and up to ten on request. The list narrows what useBookedMeetings gives by the time at
 * each render, and the heading counts what remains, also beyond ten. Each row then works out its
 * own day, holder and link from the leads data.
 */
import { useState } from 'react'
import { addDays, dayLabel, isoDate } from '../../../model/dates'
import { nowBd } from '../../core/bd-clock'
import { timeOfDay } from '../../core/own-clock'
import { peekLink } from '../../core/peek-link'
import { LinkButton } from '../../ui/form/link-button'
import { Card, Row, Section } from '../../ui/layout'
import { useLeads } from '../data/leads-data'
import { useLeadsNav } from '../data/use-leads-nav'
import { type UpcomingMeeting, useBookedMeetings } from '../sheets/booked-meetings'
import { ownerFirstName } from '../words/owner-first-name'

const HALF_HOUR = 1_800_000
const WEEK = 7 * 86_400_000
const FIRST = 4
const MOST = 10

/** What the whole team has booked for the next seven days. */
export function UpcomingMeetings() {
  const { ws } = useLeads().journey
  const now = nowBd().getTime()
  // A meeting at 11:00 stays listed until just before 11:30, so that those who join late still
  // find it. One exactly seven days ahead is included.
  const meetings = useBookedMeetings().filter(
    ({ at }) => at.getTime() > now - HALF_HOUR && at.getTime() <= now + WEEK,
  )
  const [isWhole, setWhole] = useState(false)
  // Seven meetings give 3 more and fifteen give 6, because the list stops at ten. With four or
  // fewer this is zero or negative, and the button stays away.
  const more = Math.min(meetings.length, MOST) - FIRST

  return (
    <Section
      tour="today-demos"
      title={`Upcoming ${ws}`}
      aside={meetings.length ? `${meetings.length} this week` : 'Next 7 days'}
    >
      <Card>
        {meetings.slice(0, isWhole ? MOST : FIRST).map(meeting => (
          <Meeting key={`${meeting.id}${meeting.at}`} meeting={meeting} />
        ))}
        {!meetings.length && (
          <p className="px-4 py-3 text-compact text-muted">
            No {ws} booked yet. Any the team books show here for everyone.
          </p>
        )}
        {more > 0 && (
          <p className="border-line border-t px-4 py-3 text-compact text-muted">
            {isWhole && meetings.length > MOST && `And ${meetings.length - MOST} more later this week. `}
            <LinkButton quiet onClick={() => setWhole(!isWhole)}>
              {isWhole ? 'Show less' : `Show ${more} more`}
            </LinkButton>
          </p>
        )}
      </Card>
    </Section>
  )
}

function Meeting({ meeting: { id, at, by, name } }: { meeting: UpcomingMeeting }) {
  const { me, byId } = useLeads()
  const nav = useLeadsNav()
  const now = nowBd()
  const day = isoDate(at)
  // The object has two keys, the dates of today and tomorrow; another date finds nothing there and
  // gets its dayLabel.
  const dayText = { [isoDate(now)]: 'Today', [addDays(isoDate(now), 1)]: 'Tomorrow' }[day] ?? dayLabel(at)
  const holder = by === me.id ? 'You' : ownerFirstName(me, by)
  // A row can be opened only where byId finds the lead; otherwise the spread adds nothing.
  return (
    <Row {...(byId(id) && { onClick: () => nav.profile(id), ...peekLink('leads.lead', { id }) })}>
      <span className="w-20 shrink-0">
        <span className="num block font-medium text-sm">{timeOfDay(at)}</span>
        <span className="block text-compact text-muted">{dayText}</span>
      </span>
      <span className="min-w-0 grow">
        <span className="block truncate font-medium text-sm">{name || 'A lead'}</span>
        <span className="block truncate text-compact text-muted">{at <= now ? 'Happening now' : holder}</span>
      </span>
    </Row>
  )
}
