/*
 * Lays out one month as a seven-column calendar, with each day a button that reports its date.
 * Days and coverage are matched by position, so both lists must start on the same day and keep the
 * same order. Each card works out its words and counts once for screen readers, then shows much
 * the same facts as icons and short texts. Before the counts arrive, the cards already show dates
 * and holidays.
 */
import { Cake, TriangleAlert } from 'lucide-react'
import { daysIntoWeek, monthEnd, WEEKDAY_ABBR, WEEKDAY_NAMES } from '../../../model/dates'
import { firstName } from '../../../model/names'
import type { DayCoverage } from '../../../model/time/day-coverage'
import { weekOrder } from '../../../model/time/pattern-arithmetic'
import type { ScheduleIndex } from '../../../model/time/schedule-index'
import { Avatar } from '../../ui/avatar'
import { mergeClasses } from '../../ui/merge-classes'
import { useHasRoom } from '../../ui/page-room'
import { ReadAs } from '../../ui/read-as'
import { coverageText, dayWords } from './day-coverage'
import { longDay } from './long-day'
import { AttendanceIcon, LeaveDot } from './marks'

interface MonthCalendarProps {
  index: ScheduleIndex
  /** nothing until the service has counted */
  coverage: DayCoverage[]
  onPick(date: string): void
}

/** The month as a calendar: on each day how many work, and who is out. */
export function MonthCalendar({ index, coverage, onPick }: MonthCalendarProps) {
  const { days, weekStart } = index.data
  const isWide = useHasRoom('xl')
  const first = days[0]?.d ?? ''
  // The data may run past the month. Dropping days only from the end keeps each remaining position
  // valid for data.days and coverage.
  const shown = days.filter(({ d }) => d <= monthEnd(first))
  const before = daysIntoWeek(first, weekStart)
  // Fills the last week. With 2 blanks before and 30 days, 32 % 7 is 4, so 3 blanks follow and
  // make 35 places. When the days already end a week, the outer % 7 turns 7 into 0.
  const after = (7 - ((before + shown.length) % 7)) % 7
  // The key carries a prefix, since blanks before and after the month both count from 0.
  const blank = (key: string) => (
    <div key={key} className="rounded-lg border border-line border-dashed opacity-60" />
  )
  return (
    <div className="grid grid-cols-7 gap-2">
      {weekOrder(weekStart).map(weekday => (
        <span key={weekday} className="px-1 text-compact text-muted">
          {(isWide ? WEEKDAY_NAMES : WEEKDAY_ABBR)[weekday]}
        </span>
      ))}
      {Array.from({ length: before }, (_, place) => blank(`before ${place}`))}
      {shown.map(({ d }, day) => (
        <DayCard key={d} index={index} day={day} coverage={coverage[day]} onPick={() => onPick(d)} />
      ))}
      {Array.from({ length: after }, (_, place) => blank(`after ${place}`))}
    </div>
  )
}

/**
 * Zeros for a day without counts, so that the card needs no check at each number. The date is left
 * out because it comes from the schedule.
 */
const UNCOUNTED: Omit<DayCoverage, 'd'> = {
  ...{ n: 0, working: 0, away: 0, absent: 0, late: 0, req: 0 },
  ...{ low: false, faces: [], birthdays: [] },
}

interface DayCardProps {
  index: ScheduleIndex
  day: number
  coverage: DayCoverage | undefined
  onPick(): void
}

function DayCard({ index, day, coverage, onPick }: DayCardProps) {
  const { d, off, hol, opt, est } = index.data.days[day] ?? { d: '' }
  const { today } = index.data
  // The fallback hides the counts, but coverage itself is still tested below to tell "not counted
  // yet" from "nobody".
  const { n, away, req, absent, late, low, faces, birthdays } = coverage ?? UNCOUNTED
  // A day off or holiday on which n is above 0 keeps the normal background. While the counts are
  // missing n is 0, so such a day looks closed at first.
  const isClosed = (off || Boolean(hol)) && !n
  // ISO dates compare correctly as text. Today counts as past, so its absences and late arrivals
  // already show.
  const isPast = d <= today
  // Stays undefined until the counts are there, so "Nobody planned" is said only of a counted day.
  const planned = coverage && (dayWords(index, day, coverage) || 'Nobody planned')
  // A holiday's name replaces the planned words, while an optional holiday is added after them.
  const words = [hol ?? planned, opt && `${opt}, optional`].filter(Boolean).join(', ')
  // Zero, and false for a future day, drop out: 2 away and 1 late give "2 away" and "1 late" on a
  // past day, but only "2 away" on a later one.
  const counts = [
    [away, 'away'],
    [req, 'requested'],
    [isPast && absent, 'absent'],
    [isPast && late, 'late'],
  ].flatMap(([count, word]) => (count ? [`${count} ${word}`] : []))
  return (
    <button
      type="button"
      onClick={onPick}
      className={mergeClasses(
        'no-hit flex min-h-[136px] min-w-0 flex-col items-stretch gap-1.5 rounded-lg border border-line bg-card p-3 text-left text-compact transition-colors hover:border-line-strong',
        isClosed && 'bg-surface',
        d === today && 'border-violet hover:border-violet',
      )}
    >
      <ReadAs text={`${longDay(d)}: ${[words, ...counts].join(', ')}`}>
        <span className="flex items-center gap-2">
          <span
            className={mergeClasses(
              'num grid size-7 place-items-center rounded-full font-semibold text-sm',
              isClosed && 'text-muted',
              d === today && 'bg-violet text-on-violet',
            )}
          >
            {Number(d.slice(8))}
          </span>
          {d === today && <span className="font-medium text-violet-ink">Today</span>}
        </span>
        {hol ? (
          <span className="line-clamp-2">
            {hol}
            {est && <span className="text-muted"> (expected)</span>}
          </span>
        ) : isClosed ? (
          <span className="text-muted">Day off</span>
        ) : (
          coverage &&
          n > 0 && (
            <span className="num flex items-center gap-1">
              {low && <TriangleAlert className="size-3.5 shrink-0 text-warn" aria-hidden="true" />}
              {coverageText(coverage)}
            </span>
          )
        )}
        <span className="num mt-auto grid gap-1 text-muted text-xs">
          {away > 0 && (
            <span className="flex items-center gap-1.5">
              <span className="flex -space-x-1.5">
                {faces.map(({ id, name }) => (
                  <Avatar key={id} id={id} name={name} size={22} className="ring-2 ring-card" />
                ))}
              </span>
              {away} away
            </span>
          )}
          {req > 0 && (
            <span className="flex items-center gap-1.5">
              <LeaveDot color="var(--ink-3)" pending />
              {req} requested
            </span>
          )}
          {isPast && absent > 0 && (
            <span className="flex items-center gap-1">
              <AttendanceIcon status="absent" size={13} />
              {absent} absent
            </span>
          )}
          {isPast && late > 0 && (
            <span className="flex items-center gap-1">
              <AttendanceIcon status="late" size={13} />
              {late} late
            </span>
          )}
          {birthdays.length > 0 && (
            <span className="flex items-center gap-1.5">
              <Cake className="size-3.5 shrink-0 text-violet-ink" aria-hidden="true" />
              <span className="truncate">{birthdays.map(firstName).join(', ')}</span>
            </span>
          )}
        </span>
      </ReadAs>
    </button>
  )
}
