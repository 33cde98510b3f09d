/*
 * Draws one day as a chart of hours beside a column of names that stays put while the hours scroll
 * sideways. DayTimeline turns the rows into lines, builds one axis from them and passes both down,
 * so a minute sits at the same percentage in the header and in each PersonLine. The day drawn is
 * the first of the index. The present minute is undefined on another day, which takes away the
 * marker and the word "Working". Spans in a row overlap in source order: ticks, plan, check-ins,
 * breaks, leave, present minute.
 */
import { useEffect, useState } from 'react'
import { addDays, parseIsoDate, WEEKDAY_ABBR } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { minutesOfTime } from '../../../model/time/pattern-arithmetic'
import { Avatar } from '../../ui/avatar'
import { mergeClasses } from '../../ui/merge-classes'
import { cellLines, leaveColor, leaveLabel, planText } from './cell-wording'
import { AttendanceIcon, LeaveDot, MarkIcons } from './marks'
import type { ScheduleIndex } from './schedule-index'
import {
  type Block,
  leaveStretch,
  presentCount,
  type TimelineLine,
  timeAxis,
  timelineLines,
} from './timeline'
import { clockOfMinutes } from './windows'

interface DayTimelineProps {
  index: ScheduleIndex
  rows: number[]
  maxHeight: number
  onOpenCell(row: number, date: string): void
  onOpenPerson(person: string): void
}

type Axis = ReturnType<typeof timeAxis>
/**
 * Turns minutes into a left edge and a width in percent of the hours column. If start is placed at
 * 25 and end at 75, the block begins at 25% and is 50% wide. The floor of 0 matters when end is
 * placed before start: CSS drops a negative width as invalid, and the span would then grow to fit
 * its text.
 */
const between = ({ place }: Axis, { start, end }: Block) => ({
  left: `${place(start)}%`,
  width: `${Math.max(0, place(end) - place(start))}%`,
})
/**
 * The header and each row use this same template. Percentages from the axis are relative to the
 * second column, so ticks and bars line up only while both share it.
 */
const COLUMNS = 'grid grid-cols-[300px_minmax(600px,1fr)]'

/** One day hour by hour: a line a person, planned hours light, check-ins dark. */
export function DayTimeline({ index, rows, maxHeight, onOpenCell, onOpenPerson }: DayTimelineProps) {
  // Rows and headcount are worked out from this one value, so they agree on what the present
  // minute is.
  const now = usePresentMinute(index)
  const lines = timelineLines(index, rows, now)
  // One scale for all lines rather than one per person; otherwise the ticks in the header would be
  // wrong for the rows below.
  const axis = timeAxis(lines)
  const { label, count, planned } = presentCount(index, lines, now)
  const { d } = index.data.days[0] ?? { d: '' }
  // Tested against undefined and not for truth, because minute 0 is midnight and a valid time. The
  // bounds keep the marker on the track: on an axis from 480 to 1200, minute 1260 shows nothing.
  const isNowShown = now !== undefined && now >= axis.from && now <= axis.to
  return (
    <div
      className="quiet-scroll relative overflow-auto rounded-lg border border-line bg-card"
      style={{ maxHeight }}
    >
      <div className="relative min-w-[900px]">
        <div className={`${COLUMNS} sticky top-0 z-20 h-[76px] border-line border-b bg-card`}>
          <p className="num sticky left-0 z-10 flex flex-col justify-center border-line border-r bg-card px-4 text-compact text-muted">
            {label}
            <span>
              <strong className="font-semibold text-foreground text-xl">{count}</strong>
              {planned !== undefined && ` of ${planned}`}
            </span>
          </p>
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
                {tick === 1440 ? WEEKDAY_ABBR[parseIsoDate(addDays(d, 1)).getUTCDay()] : clockOfMinutes(tick)}
              </span>
            ))}
            {isNowShown && (
              <span
                className="absolute top-2.5 -translate-x-1/2 whitespace-nowrap rounded-full bg-violet px-2 py-0.5 font-medium text-on-violet"
                style={{ left: `${axis.place(now)}%` }}
              >
                Now {clockOfMinutes(now)}
              </span>
            )}
          </div>
        </div>
        {lines.map(line => (
          <PersonLine
            key={line.row}
            index={index}
            line={line}
            axis={axis}
            now={now}
            onOpen={() => onOpenCell(line.row, d)}
            onOpenPerson={onOpenPerson}
          />
        ))}
        {lines.length === 0 && (
          <p className="p-8 text-center text-muted text-sm">Nobody to show on this day.</p>
        )}
      </div>
    </div>
  )
}

interface PersonLineProps {
  index: ScheduleIndex
  line: TimelineLine
  axis: Axis
  /**
   * Undefined unless the day shown is today; the check-in bars get this as isToday.
   */
  now?: number
  onOpen(): void
  onOpenPerson(person: string): void
}

/**
 * Two buttons side by side: the name opens the person, the hours open the cell of that day. What
 * lies inside them is built from spans, as a button may not contain block elements such as div or
 * p.
 */
function PersonLine({ index, line, axis, now, onOpen, onOpenPerson }: PersonLineProps) {
  const { row, wording, bars, breaks, order } = line
  const { id, name } = index.data.rows[row] ?? { id: '', name: '' }
  const date = index.data.days[0]?.d ?? ''
  // Undefined without check-ins. The first bar is read as the arrival, so bars have to come in
  // order of their start.
  const [first] = bars
  // Minutes of all breaks together: 780–825 and 960–975 give 45 + 15 = 60. The sum uses the real
  // ends, while the drawing below stretches a short break to 4 minutes, so 780–781 is drawn as
  // 780–784 but counts as 1.
  const rested = breaks.reduce((sum, { start, end }) => sum + end - start, 0)
  // Parts that don't apply come out as undefined or false and are filtered away before joining.
  // "Out" needs exactly one closed bar: with 540–720 and 780–1080 the first end is a pause in the
  // day and not the departure, so just "In" is written.
  const details = [
    wording.text,
    first && `In ${clockOfMinutes(first.start)}`,
    first && !first.open && bars.length === 1 && `Out ${clockOfMinutes(first.end)}`,
    rested > 0 && `Break ${durationText(rested)}`,
  ].filter(Boolean)
  // Goes into the aria-label, which replaces the button's content for screen readers; the bars
  // inside would otherwise leave the arrival unsaid.
  const arrived = first ? `, in ${clockOfMinutes(first.start)}` : ''
  return (
    <div className={`${COLUMNS} h-[68px] border-line border-b last:border-b-0`}>
      <button
        type="button"
        title={`Open ${name}'s month`}
        onClick={() => onOpenPerson(id)}
        className="no-hit sticky left-0 z-10 flex min-w-0 items-center gap-3 border-line border-r bg-card px-4 text-left transition-colors hover:bg-surface"
      >
        <Avatar id={id} name={name} size={34} className={order ? 'opacity-60' : ''} />
        <span className="min-w-0">
          <span
            className={mergeClasses(
              'flex items-center gap-1.5 font-medium text-sm',
              order > 0 && 'text-muted',
            )}
          >
            <span className="truncate">{name}</span>
            <MarkIcons marks={index.marksOn(row, date)} />
          </span>
          <span className="num flex items-center gap-1 truncate text-muted text-xs">
            {wording.icon && <AttendanceIcon status={wording.icon} size={13} />}
            {wording.leave && <LeaveDot {...wording.leave} />}
            <span className="truncate">{details.join(' · ')}</span>
          </span>
        </span>
      </button>
      <button
        type="button"
        aria-label={`${name}: ${cellLines(index, row, 0).join(', ')}${arrived}`}
        onClick={onOpen}
        className="no-hit relative overflow-hidden text-left text-xs transition-colors hover:bg-hover focus-visible:-outline-offset-2"
      >
        {axis.ticks.map(tick => (
          <span
            key={tick}
            className="absolute inset-y-0 w-px bg-line"
            style={{ left: `${axis.place(tick)}%` }}
          />
        ))}
        <PlannedHours index={index} line={line} axis={axis} />
        {bars.map(bar => (
          <CheckInBar key={bar.start} bar={bar} axis={axis} isToday={now !== undefined} />
        ))}
        {breaks.map(rest => (
          <span
            key={rest.start}
            className="absolute inset-y-4 min-w-1 bg-card/50"
            style={between(axis, { ...rest, end: Math.max(rest.end, rest.start + 4) })}
          />
        ))}
        <LeaveStretch index={index} line={line} axis={axis} />
        {now !== undefined && now >= axis.from && now <= axis.to && (
          <span className="absolute inset-y-0 w-0.5 bg-violet" style={{ left: `${axis.place(now)}%` }} />
        )}
      </button>
    </div>
  )
}

function PlannedHours({ index, line, axis }: Pick<PersonLineProps, 'index' | 'line' | 'axis'>) {
  const { row, plan, bars, isAway, wording } = line
  const cell = index.cell(row, 0)
  // These kinds are described in words at the left edge as long as nobody has checked in. Once
  // there are bars the words would lie beneath them, so the code goes on to the blocks of the
  // plan, if it has any.
  if (!bars.length && ['flex', 'output', 'none'].includes(cell.k))
    return (
      <span className="absolute inset-y-0 left-4 flex items-center text-muted">
        {planText(cell, index.data.rows[row]?.scope === 'peer')}
      </span>
    )
  if (isAway) return null
  // A block is set in less from top and bottom than a check-in bar, so its edge stays visible
  // behind the bar. Its hours are written only without check-ins, since a bar would cover them.
  return plan.map(block => (
    <span
      key={block.start}
      className={mergeClasses(
        'num absolute inset-y-4 flex items-center overflow-hidden whitespace-nowrap rounded-md bg-violet/12 px-2.5 text-violet-ink',
        wording.kind === 'absent' && 'bg-violet/5',
      )}
      style={between(axis, block)}
    >
      {!bars.length &&
        `${cell.k === 'flexday' ? 'Core hours ' : ''}${clockOfMinutes(block.start)}–${clockOfMinutes(block.end)}`}
    </span>
  ))
}

function CheckInBar({
  bar,
  axis,
  isToday,
}: {
  bar: TimelineLine['bars'][number]
  axis: Axis
  isToday: boolean
}) {
  // Width of the bar in percent of the axis, which decides what text fits. A bar placed from 25 to
  // 35 has a share of 10: enough for "In", which needs more than 7, but not for the text on the
  // right, which needs more than 15.
  const share = axis.place(bar.end) - axis.place(bar.start)
  return (
    <span
      className="num absolute inset-y-5 flex items-center justify-between overflow-hidden whitespace-nowrap rounded-md bg-primary px-2 text-on-primary"
      style={between(axis, bar)}
    >
      <span>{share > 7 && `In ${clockOfMinutes(bar.start)}`}</span>
      <span className="flex items-center gap-1.5">
        {share > 15 && (bar.open ? isToday && 'Working' : `Out ${clockOfMinutes(bar.end)}`)}
        {bar.open && isToday && <span className="size-1.5 animate-pulse rounded-full bg-good" />}
      </span>
    </span>
  )
}

function LeaveStretch({ index, line, axis }: Pick<PersonLineProps, 'index' | 'line' | 'axis'>) {
  const { leave } = line
  // A line may carry leave and still get no stretch: order 3 is left out here.
  if (!leave || line.order === 3) return null
  const color = leaveColor(index.data, leave)
  // A pending request is drawn weaker, with a dashed border and a 5% fill. Any other status gets
  // the solid border and 14%.
  const isWaiting = leave.st === 'p'
  return (
    <span
      className="absolute inset-y-3 flex items-center gap-2 overflow-hidden whitespace-nowrap rounded-md px-2.5 font-medium"
      style={{
        ...between(axis, leaveStretch(line, axis)),
        background: `color-mix(in srgb, ${color} ${isWaiting ? 5 : 14}%, transparent)`,
        border: isWaiting
          ? `1.5px dashed ${color}`
          : `1px solid color-mix(in srgb, ${color} 45%, transparent)`,
      }}
    >
      <LeaveDot color={color} pending={isWaiting} />
      {leaveLabel(index.data, leave)}
      {leave.h && (leave.h === 'am' ? ', morning' : ', afternoon')}
    </span>
  )
}

/** Minutes since midnight while the day shown is today. */
function usePresentMinute({ data: { now, today, days } }: ScheduleIndex) {
  // Compared with the today that came with the data, not with the browser's date, so a device in
  // another time zone still marks the same day.
  const isToday = days[0]?.d === today
  // Characters 11 to 15 of the timestamp are the clock time: "2026-12-09T09:30:00" gives "09:30",
  // which is minute 570. The function is run on mount alone; from then on the timer moves the
  // value.
  const [minute, setMinute] = useState(() => minutesOfTime(now.slice(11, 16)))
  useEffect(() => {
    if (!isToday) return
    // Adds a minute to the last value instead of reading the device's clock, so the marker keeps
    // to the time of the data. The updater form is needed because the effect doesn't run again
    // each minute and would otherwise hold on to an old minute.
    const timer = setInterval(() => setMinute(before => before + 1), 60_000)
    // Without this, a change of isToday or an unmount would leave the old timer running.
    return () => clearInterval(timer)
  }, [isToday])
  return isToday ? minute : undefined
}
