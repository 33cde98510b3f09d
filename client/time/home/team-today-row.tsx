/*
 * Gives managers two blocks side by side: a bar that splits their team by today's status, and a
 * button with the number of requests awaiting an answer. The team's counts are loaded here by
 * date, while the approvals number comes with the shared boot data. With attendance switched off
 * the first block isn't mounted, so its request isn't made either.
 */
import { CheckCheck, Inbox } from 'lucide-react'
import { sumOf } from '../../../model/numbers'
import type { DayStatus } from '../../../model/time/judged-day'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { AnimatedNumber } from '../../ui/animated-number'
import { ShareBar, type ShareSegment } from '../../ui/charts/share-bar'
import { Card, Section } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { PageLink } from '../../ui/page-link'
import { ListSkeleton } from '../../ui/skeletons'
import { useTime } from '../use-time-boot'

/**
 * Bar segments in the order they are passed on, each gathering one or more day statuses. A status
 * belongs in exactly one list: in none, its people would be missing from the bar; in two, they
 * would be counted twice.
 */
const TEAM_TODAY_SEGMENTS: (Omit<ShareSegment, 'count'> & { statuses: DayStatus[] })[] = [
  { key: 'in', label: 'On time', statuses: ['present'], color: 'var(--st-good)' },
  { key: 'late', label: 'Late', statuses: ['late'], color: 'var(--st-warn)' },
  { key: 'half', label: 'Half day', statuses: ['half'], color: 'var(--st-serious)' },
  { key: 'leave', label: 'On leave', statuses: ['leave', 'half_leave'], color: 'var(--c1)' },
  { key: 'absent', label: 'Absent', statuses: ['absent'], color: 'var(--st-critical)' },
  { key: 'notin', label: 'Not in yet', statuses: ['upcoming'], color: 'var(--st-quiet)' },
  { key: 'off', label: 'Day off', statuses: ['off', 'holiday'], color: 'var(--st-neutral)' },
]

/** For managers: who is in today, and what waits for them. */
export function TeamTodayRow() {
  const { attendanceOn } = useTime().boot.settings
  return (
    <div className="grid gap-x-8 lg:grid-cols-2">
      {attendanceOn && <TeamToday />}
      <WaitingForYou />
    </div>
  )
}

function TeamToday() {
  const { today } = useTime().boot
  const { go } = useApp()
  const { data, error } = useLoaded(() => rpc('time.attendance.overview', today, true), [today])
  // Falls back to an empty object until the data is in. A status the server leaves out counts as 0
  // further down, so 2 on leave and 1 on half leave make 3 "On leave" whether or not anyone is
  // late.
  const counts = data?.counts ?? {}
  // Goes by whether any status came back, not by the sum, so counts that are all zero would still
  // draw the bar.
  const hasTeam = Object.keys(counts).length > 0
  return (
    <Section title="Your team today" aside={<PageLink page="time.attendance">Attendance</PageLink>}>
      {!data && !error && <ListSkeleton rows={2} />}
      {(data || error) && !hasTeam && <p className="text-muted text-sm">Nobody reports to you yet.</p>}
      {hasTeam && (
        <Card className="p-4">
          <ShareBar
            segs={TEAM_TODAY_SEGMENTS.map(({ statuses, ...segment }) => ({
              ...segment,
              count: sumOf(statuses, status => counts[status] ?? 0),
              // Whichever segment is pressed, the way leads to the same attendance page; the
              // status isn't passed along.
              onClick: () => go('time.attendance'),
            }))}
          />
        </Card>
      )}
    </Section>
  )
}

/**
 * Stays a working button at zero, so approvals can be reached when nothing waits. Icon, words and
 * colour all follow the one number.
 */
function WaitingForYou() {
  // Isn't loaded here, so it changes only when boot is read again.
  const { pending } = useTime().boot
  const { go } = useApp()
  const Icon = pending ? Inbox : CheckCheck
  return (
    <Section title="Approvals">
      <button
        type="button"
        onClick={() => go('time.approvals')}
        className={mergeClasses(
          'no-hit flex w-full items-center gap-4 rounded-lg border border-line bg-card px-4 py-3.5 text-left transition-colors hover:border-line-strong',
          pending > 0 && 'border-warn/30 bg-warn-soft hover:border-warn',
        )}
      >
        <Icon aria-hidden="true" className={pending ? 'size-5 text-warn' : 'size-5 text-muted'} />
        <span className="min-w-0 grow text-sm">
          <span className="block font-medium">{pending ? 'Waiting for you' : 'Nothing waiting'}</span>
          <span className="block text-compact text-muted">
            {pending ? 'Requests that want your answer.' : "You're up to date."}
          </span>
        </span>
        <span
          className={mergeClasses('num font-semibold text-2xl', pending > 0 ? 'text-warn' : 'text-muted')}
        >
          <AnimatedNumber value={pending} />
        </span>
      </button>
    </Section>
  )
}
