/*
 * Lists up to six people on approved leave in the seven days that start today. The calendar
 * arrives as days with people in them; it is turned around into one entry a person with a date
 * range, then cut to size and drawn. Loading, failure, an empty week and a filled one each have
 * their own view.
 */
import { addDays, dayRangeText } from '../../../model/dates'
import type { LeaveCalendarDay } from '../../../model/time/leave-request'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ColorDot } from '../../ui/color-dot'
import { Card, Section } from '../../ui/layout'
import { PageLink } from '../../ui/page-link'
import { ListSkeleton } from '../../ui/skeletons'
import { ErrorState } from '../../ui/states'
import { useTime } from '../use-time-boot'

const SHOWN = 6

export function AwayThisWeek() {
  const { today } = useTime().boot
  // The week rolls with today instead of starting on a set weekday: from 2025-03-12 it asks up to
  // 2025-03-18.
  const { data, error, reload } = useLoaded(
    () => rpc('time.leave.calendar', today, addDays(today, 6)),
    [today],
  )
  // The cut comes after merging, so the limit counts people and not days. While nothing is loaded
  // this stays undefined, which keeps waiting apart from an empty week.
  const away = data && awayPeople(data).slice(0, SHOWN)
  return (
    <Section
      title="Away this week"
      aside={
        <PageLink page="time.calendar" params={{ view: 'week' }}>
          Schedule
        </PageLink>
      }
    >
      {!away && !error && <ListSkeleton rows={3} />}
      {!away && error && <ErrorState compact title="Couldn't load who's away" error={error} retry={reload} />}
      {away?.length === 0 && <p className="text-muted text-sm">Nobody is on approved leave this week.</p>}
      {Boolean(away?.length) && (
        <Card>
          <ul>
            {away?.map(({ personId, name, color, from, to }) => (
              <li
                key={personId}
                className="flex items-center gap-3 border-line border-t px-4 py-2.5 text-sm first:border-t-0"
              >
                <ColorDot color={color} />
                <span className="min-w-0 grow truncate">{name}</span>
                <span className="num text-compact text-muted">{dayRangeText(from, to)}</span>
              </li>
            ))}
          </ul>
        </Card>
      )}
    </Section>
  )
}

/** One entry a person, from the first to the last day met. */
function awayPeople(days: LeaveCalendarDay[]) {
  // Keyed by id, so two people of the same name stay apart. A Map keeps insertion order, so
  // whoever is away soonest comes first, provided the days arrive in date order.
  const met = new Map<string, { personId: string; name: string; color: string; from: string; to: string }>()
  for (const { day, people } of days)
    for (const { personId, name, color, status } of people) {
      const known = met.get(personId)
      if (known) known.to = day
      else if (status === 'approved') met.set(personId, { personId, name, color, from: day, to: day })
    }
  return [...met.values()]
}
