/*
 * Shows today's people as a bar of shares with lists of who is away and who is late. One set of
 * counts feeds it all: the segments say which statuses add up to which share, and `withStatus`
 * does the sums. Where attendance isn't recorded, a second set of segments shows plans and leave,
 * and an offer to set it up may take the place of the late list. Failure, loading and an empty day
 * are settled before any of this is drawn.
 */
import { weekdayDate } from '../../../model/dates'
import type { AttendanceDay, DayOverview } from '../../../model/time/attendance'
import type { DayStatus } from '../../../model/time/judged-day'
import { useApp } from '../../core/app-context'
import { onClock } from '../../core/own-clock'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor, statusColor } from '../../ui/charts/colors'
import { MoreLink } from '../../ui/charts/report-layout'
import { ShareBar } from '../../ui/charts/share-bar'
import { ChartSkeleton } from '../../ui/skeletons'
import { ErrorState } from '../../ui/states'
import { everybody, withStatus } from './register-counts'

/**
 * One share of the bar. Its number is the sum over `statuses`, so a status listed in two segments
 * of the same set would count a person twice.
 */
interface Segment {
  key: string
  label: string
  color: string
  statuses: DayStatus[]
}

/**
 * Shared so that leave has the same name and color in both sets. The statuses are left out because
 * half a day's leave belongs to it in one set only.
 */
const ON_LEAVE = { key: 'leave', label: 'On leave', color: seriesColor(0) }
/**
 * Also read by the card to tell whether the whole day is off, so a status added here changes the
 * text under "Away" too.
 */
const DAY_OFF: Segment = {
  key: 'off',
  label: 'Day off',
  color: statusColor('neutral'),
  statuses: ['off', 'holiday'],
}
/**
 * Half a day's leave goes to "Half day", as those people also work; the "Away" count below
 * includes them, so it can be higher than the "On leave" share. The statuses `none` and `flex`
 * have no segment here and don't appear in the bar.
 */
const CHECKED_IN: Segment[] = [
  { key: 'in', label: 'In on time', color: statusColor('good'), statuses: ['present'] },
  { key: 'late', label: 'Late', color: statusColor('warn'), statuses: ['late'] },
  { key: 'half', label: 'Half day', color: statusColor('serious'), statuses: ['half', 'half_leave'] },
  { ...ON_LEAVE, statuses: ['leave'] },
  { key: 'notin', label: 'Not in yet', color: statusColor('quiet'), statuses: ['upcoming', 'absent'] },
  DAY_OFF,
]
/**
 * Nobody checks in here, so whatever isn't leave or a day off counts as working, and half a day's
 * leave moves to leave.
 */
const PLANNED: Segment[] = [
  {
    key: 'work',
    label: 'Working',
    color: statusColor('good'),
    statuses: ['none', 'flex', 'present', 'late', 'half', 'upcoming', 'absent'],
  },
  { ...ON_LEAVE, statuses: ['leave', 'half_leave'] },
  DAY_OFF,
]

interface TodayCardProps {
  today: string
  overview?: DayOverview | undefined
  /**
   * Nothing loaded and the load gave an error. The caller leaves it false while older data can
   * still be shown.
   */
  failed: boolean
  retry(): void
  /** people check in; else only plans and leave are known */
  recorded: boolean
}

/** Who is in today, who is late and who is away. */
export function TodayCard({ today, overview, failed, retry, recorded }: TodayCardProps) {
  const { go, role, allows } = useApp()
  // Comes before the test for a missing overview, since a failed load has none either and would
  // otherwise show the skeleton without a way to retry.
  if (failed)
    return (
      <ChartCard title="Today" desc={weekdayDate(today)}>
        <ErrorState compact error="Who is in today didn't load." retry={retry} />
      </ChartCard>
    )
  if (!overview) return <ChartSkeleton height={190} />
  const { counts, away, late } = overview
  // Nobody at all would also pass the day-off test below, as 0 equals 0, so this case gets its own
  // text and skips the bar and the lists.
  const isEmpty = everybody(counts) === 0
  // Both are required, the role and access to the setup page, so the offer doesn't lead somebody
  // to a page they can't open.
  const canRecord = (role === 'owner' || role === 'admin') && allows('time.setup')
  // The header link and every segment of the bar go to the same page.
  const toDay = () => go(recorded ? 'time.attendance' : 'time.calendar')
  // People with no check-in to their name, for whatever reason. One of them is enough to rule out
  // "Everyone is here." Unrecorded attendance gives 0, as there is no check-in to miss.
  const missing = recorded ? withStatus(counts, 'upcoming', 'absent', 'none') : 0
  // With 4 people, all on holiday, 4 equals 4 and the text is "Nobody is on leave." With 3 present
  // and 1 on holiday it is false, and "Everyone is here." may stand.
  const isDayOff = withStatus(counts, ...DAY_OFF.statuses) === everybody(counts)
  return (
    <ChartCard
      title="Today"
      desc={`${weekdayDate(today)} · ${
        recorded
          ? `${withStatus(counts, 'present', 'late', 'half')} checked in`
          : "attendance isn't recorded, so this shows leave"
      }`}
      actions={<MoreLink onClick={toDay}>{recorded ? 'Attendance' : 'Schedule'}</MoreLink>}
    >
      {isEmpty && <p className="text-muted text-sm">Nobody to show yet.</p>}
      {!isEmpty && (
        <>
          <ShareBar
            segs={(recorded ? CHECKED_IN : PLANNED).map(({ statuses, ...segment }) => ({
              ...segment,
              count: withStatus(counts, ...statuses),
              onClick: toDay,
            }))}
          />
          <div className="@container mt-5">
            <div className="grid gap-5 @sm:grid-cols-2">
              <People
                title="Away"
                emptyText={missing > 0 || isDayOff ? 'Nobody is on leave.' : 'Everyone is here.'}
                color={seriesColor(0)}
                rows={away}
                count={withStatus(counts, 'leave', 'half_leave')}
                note={({ leave }) => leave || 'On leave'}
              />
              {recorded && (
                <People
                  title="Late"
                  emptyText="Nobody late so far."
                  color={statusColor('warn')}
                  rows={late}
                  count={withStatus(counts, 'late')}
                  note={row => (row.in ? `in at ${onClock(row.in)} · ${row.lateMin} min late` : 'late')}
                />
              )}
              {!recorded && canRecord && <AttendanceOffer onSetUp={() => go('time.setup')} />}
            </div>
          </div>
        </>
      )}
    </ChartCard>
  )
}

/**
 * Stands in the second column, which is free when attendance isn't recorded.
 */
const AttendanceOffer = ({ onSetUp }: { onSetUp(): void }) => (
  <div className="rounded-lg border border-line-strong border-dashed p-4 text-sm">
    <p className="font-medium">Record attendance?</p>
    <p className="mt-0.5 mb-3 text-compact text-muted">
      Check-in from the phone, lates and absences on the salary sheet.
    </p>
    <Button variant="outline" size="sm" onClick={onSetUp}>
      Set it up
    </Button>
  </div>
)

/**
 * `count` and `rows` come from different parts of the overview and needn't agree: the count is the
 * full number, the rows may be a part of it.
 */
interface PeopleProps {
  title: string
  emptyText: string
  color: string
  /** the first of them */
  rows: AttendanceDay[]
  count: number
  /**
   * Gives the small text under a name, so the list itself needn't know about leave or lateness.
   */
  note(row: AttendanceDay): string
}

/**
 * The empty text depends on the count, not on the rows. With a count of 12 and 5 rows it lists the
 * 5 and ends with "and 7 more"; with equal numbers that line is left out.
 */
function People({ title, emptyText, color, rows, count, note }: PeopleProps) {
  return (
    <section>
      <h3 className="mb-2 font-medium text-sm">
        {title} {count > 0 && <span className="num text-muted">{count}</span>}
      </h3>
      {count === 0 && <p className="text-muted text-sm">{emptyText}</p>}
      <ul className="grid grid-cols-1 gap-2 text-sm">
        {rows.map(row => (
          <li key={row.personId} className="flex items-center gap-2.5">
            <Avatar id={row.personId} name={row.name} size={26} />
            <span className="min-w-0">
              <span className="block truncate">{row.name}</span>
              <span className="flex items-center gap-1.5 text-compact text-muted">
                <span className="size-1.5 shrink-0 rounded-full" style={{ background: color }} />
                <span className="truncate">{note(row)}</span>
              </span>
            </span>
          </li>
        ))}
      </ul>
      {count > rows.length && <p className="mt-2 text-compact text-muted">and {count - rows.length} more</p>}
    </section>
  )
}
