/*
 * Shows how many people work, are on leave or have the day off today, and names the first few who
 * are away. The counts come from the insights, the names from a separate calendar request for the
 * same day. The card stays a skeleton until both are there.
 */
import { todayBd, weekdayDate } from '../../model/dates'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { rpc } from '../core/rpc'
import { useCachedLoad } from '../core/session-cache'
import { useApp } from '../shell'
import { Avatar } from '../ui/avatar'
import { ChartCard } from '../ui/charts/chart-card'
import { seriesColor } from '../ui/charts/colors'
import { MoreLink } from '../ui/charts/report-layout'
import { ShareBar } from '../ui/charts/share-bar'
import { ChartSkeleton } from '../ui/skeletons'

/**
 * The most names listed. With 6 people away, 4 are named and the last line says "and 2 more",
 * while the heading counts all 6.
 */
const SHOWN = 4

/** Who works today, and who is away. */
export function TodayCard({ insights }: { insights?: PeopleInsights }) {
  const { go } = useApp()
  // The day in the insights goes first, so that names and counts speak of the same date; todayBd
  // only fills in until they arrive.
  const today = insights?.today ?? todayBd()
  // The same day is both start and end, which is why only the first day of the answer is read
  // below. The date is part of the cache key, so another day doesn't find this one's names. This
  // hook has to run before the early return, as React needs the same hooks in each render.
  const days = useCachedLoad(`home.away.${today}`, () => rpc('time.leave.calendar', today, today), [insights])
  if (!insights || days === undefined) return <ChartSkeleton height={120} />
  // Days off are what remains: of 50 people with 38 working and 4 on leave, 8 are off. Should the
  // two counts exceed the headcount, the rest is held at 0 instead of going negative.
  const { headcount, workingToday, onLeaveToday } = insights.kpis
  const away = days?.[0]?.people ?? []
  const toSchedule = () => go('time.calendar', { view: 'day' })
  return (
    <ChartCard
      title="Today"
      desc={weekdayDate(today)}
      actions={<MoreLink onClick={toSchedule}>Schedule</MoreLink>}
    >
      <ShareBar
        segs={[
          { key: 'work', label: 'Working', count: workingToday, status: 'good', onClick: toSchedule },
          {
            key: 'leave',
            label: 'On leave',
            count: onLeaveToday,
            color: seriesColor(0),
            onClick: toSchedule,
          },
          {
            key: 'off',
            label: 'Day off',
            count: Math.max(0, headcount - workingToday - onLeaveToday),
            status: 'neutral',
            onClick: toSchedule,
          },
        ]}
      />
      <h3 className="mt-5 mb-2 font-medium text-sm">
        Away {away.length > 0 && <span className="num text-muted">{away.length}</span>}
      </h3>
      {away.length === 0 && <p className="text-muted text-sm">Everyone is here.</p>}
      <ul className="grid gap-2 text-sm">
        {away.slice(0, SHOWN).map(({ personId, name, type }) => (
          <li key={personId} className="flex items-center gap-2.5">
            <Avatar id={personId} name={name} size={26} />
            <span className="min-w-0 grow truncate">{name}</span>
            <span className="shrink-0 text-compact text-muted">{type}</span>
          </li>
        ))}
      </ul>
      {away.length > SHOWN && <p className="mt-2 text-compact text-muted">and {away.length - SHOWN} more</p>}
    </ChartCard>
  )
}
