/*
 * Lays out the hour view of a single day: a sticky header with headcount and time scale, and a
 * TimelineRow for each line below. Lines are made first, then the axis from all of them, and the
 * same axis goes to the header and the rows so that they match. Only the rendering is cut short
 * for long lists; scale and headcount cover everybody.
 */
import { addDays, WEEKDAY_ABBR, weekdayOf } from '../../../../model/dates'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { mergeClasses } from '../../../ui/merge-classes'
import { useGrowingList } from '../../../ui/use-growing-list'
import { clockOfMinutes } from '../windows'
import { isOnAxis, presentCount, type TimeAxis, timeAxis, timelineLines } from './timeline'
import { TIMELINE_COLUMNS, TimelineRow } from './timeline-row'
import { usePresentMinute } from './use-present-minute'

interface DayTimelineProps {
  /**
   * The first of its days is the one drawn.
   */
  index: ScheduleIndex
  rows: number[]
  maxHeight: number
  onOpenCell(row: number, date: string): void
  onOpenPerson(person: string): void
}

/** One day hour by hour: a line a person, planned hours light, check-ins dark. */
export function DayTimeline({ index, rows, maxHeight, onOpenCell, onOpenPerson }: DayTimelineProps) {
  const now = usePresentMinute(index)
  const lines = timelineLines(index, rows, now)
  // Takes the full list, not the rows shown so far, so the scale doesn't shift when more rows
  // appear while scrolling.
  const axis = timeAxis(lines)
  const { shown, end } = useGrowingList(lines)
  // Counted over all lines too; planned may be undefined, and then "of" is left out with it.
  const { label, count, planned } = presentCount(index, lines, now)
  const { d } = index.data.days[0] ?? { d: '' }
  return (
    <div
      className="quiet-scroll relative overflow-auto rounded-lg border border-line bg-card"
      style={{ maxHeight }}
    >
      <div className="relative min-w-[900px]">
        <div className={`${TIMELINE_COLUMNS} sticky top-0 z-20 h-[76px] border-line border-b bg-card`}>
          <p className="num sticky left-0 z-10 flex flex-col justify-center border-line border-r bg-card px-4 text-compact text-muted">
            {label}
            <span>
              <strong className="font-semibold text-foreground text-xl">{count}</strong>
              {planned !== undefined && ` of ${planned}`}
            </span>
          </p>
          <TimeScale date={d} axis={axis} now={now} />
        </div>
        {shown.map(line => (
          <TimelineRow
            key={line.row}
            index={index}
            line={line}
            axis={axis}
            now={now}
            onOpen={() => onOpenCell(line.row, d)}
            onOpenPerson={onOpenPerson}
          />
        ))}
        {end}
        {lines.length === 0 && (
          <p className="p-8 text-center text-muted text-sm">Nobody to show on this day.</p>
        )}
      </div>
    </div>
  )
}

/** The hours above the lines, with the present one. */
function TimeScale({ date, axis, now }: { date: string; axis: TimeAxis; now: number | undefined }) {
  // The first label starts at its tick, the middle ones are centred and the last ends at its tick,
  // so none sticks out of the column. Tick 1440 is the midnight that ends the day (24 × 60) and
  // carries the next weekday: for 2026-12-09, a Wednesday, that is Thursday. Full hours are
  // shortened, "9:00 AM" to "9 AM", while "9:30 AM" stays. The dashed line marks midnight only
  // when the axis runs past it.
  return (
    <div className="num relative text-muted text-xs">
      {axis.ticks.map((tick, place) => (
        <span
          key={tick}
          className={mergeClasses(
            'absolute bottom-2.5 whitespace-nowrap',
            place > 0 && '-translate-x-1/2',
            place === axis.ticks.length - 1 && '-translate-x-full',
            tick === 1440 && 'font-semibold text-foreground',
          )}
          style={{ left: `${axis.place(tick)}%` }}
        >
          {tick === 1440
            ? WEEKDAY_ABBR[weekdayOf(addDays(date, 1))]
            : clockOfMinutes(tick).replace(':00 ', ' ')}
        </span>
      ))}
      {axis.to > 1440 && (
        <span
          className="absolute inset-y-0 border-line-strong border-l border-dashed"
          style={{ left: `${axis.place(1440)}%` }}
        />
      )}
      {isOnAxis(axis, now) && (
        <span
          className="absolute top-2.5 -translate-x-1/2 whitespace-nowrap rounded-full bg-violet px-2 py-0.5 font-medium text-on-violet"
          style={{ left: `${axis.place(now)}%` }}
        >
          Now {clockOfMinutes(now)}
        </span>
      )}
    </div>
  )
}
