/*
 * Joins the meetings of the loaded leads with those that came at start, drops unreadable times and
 * sorts the rest by time.
 */
import { parseBdDateTime } from '../../../model/dates'
import type { BookedMeeting } from '../../../model/leads/methods'
import { useLeads } from '../data/leads-data'

export type UpcomingMeeting = Omit<BookedMeeting, 'at'> & { at: Date }

const OVER = ['Attended', 'Cancelled', 'No-show']

/** What the whole sales team has booked, the earliest first; without the lead that is being booked. */
export function useBookedMeetings(except = ''): UpcomingMeeting[] {
  const { leads, boot } = useLeads()
  const own = leads.flatMap(({ id, name, owner, biz, cameFrom, closed, demoAt, demoStatus }) =>
    closed || OVER.includes(demoStatus) ? [] : { id, at: demoAt, by: owner, name, biz: biz || cameFrom },
  )
  // Built from all loaded leads, closed ones too. If a loaded lead's meeting is over, its copy in
  // boot.demos is left out as well and can't bring it back.
  const known = new Set(leads.map(({ id }) => id))
  return [...own, ...boot.demos.filter(({ id }) => !known.has(id))]
    .flatMap(meeting => {
      const at = parseBdDateTime(meeting.at)
      return at && meeting.id !== except ? { ...meeting, at } : []
    })
    .sort((one, other) => one.at.getTime() - other.at.getTime())
}
