/*
 * Draws one line of the hour view: name and summary on the left, the track with plan, check-ins,
 * breaks and leave on the right. TimelineRow takes a finished line and only places it; positions
 * come from the shared axis, as percentages of the track. The pieces are absolutely positioned, so
 * later ones cover earlier ones, and the present minute comes last to stay on top.
 */
import { durationText } from '../../../../model/durations'
import { sumOf } from '../../../../model/numbers'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { Avatar } from '../../../ui/avatar'
import { mergeClasses } from '../../../ui/merge-classes'
import { cellLines, leaveColor, leaveLabel, planText } from '../cell-wording'
import { AttendanceIcon, LeaveDot, MarkIcons } from '../marks'
import { clockOfMinutes } from '../windows'
import { isOnAxis, leaveStretch, type TimeAxis, type TimelineLine } from './timeline'

/**
 * Exported for the header, which has to use the same columns for its ticks to stand above those of
 * the rows.
 */
export const TIMELINE_COLUMNS = 'grid grid-cols-[300px_minmax(600px,1fr)]'

interface TimelineRowProps {
  index: ScheduleIndex
  line: TimelineLine
  axis: TimeAxis
  /**
   * A minute of the day, or undefined when the day shown isn't today.
   */
  now?: number
  onOpen(): void
  onOpenPerson(person: string): void
}

/** A person with their day: planned hours light, check-ins dark. */
export function TimelineRow({ index, line, axis, now, onOpen, onOpenPerson }: TimelineRowProps) {
  // Any order above 0 fades the face and mutes the name; the track is left as it is.
  const { row, wording, bars, breaks, order } = line
  const { id, name } = index.data.rows[row] ?? { id: '', name: '' }
  const date = index.data.days[0]?.d ?? ''
  // Taken as the arrival, which relies on bars being sorted by start. Undefined when nobody
  // checked in, and then "In" and "Out" are both skipped.
  const [first] = bars
  // Adds up real lengths: 720–750 and 900–910 make 40 minutes. On the track a break covers at
  // least 4 minutes so that it can be seen, which doesn't touch this sum.
  const rested = sumOf(breaks, ({ start, end }) => end - start)
  // The departure is named only for a single closed bar. An open bar has no departure yet, and
  // with several bars the end of the first is merely the start of a gap.
  const details = [
    wording.text,
    first && `In ${clockOfMinutes(first.start)}`,
    first && !first.open && bars.length === 1 && `Out ${clockOfMinutes(first.end)}`,
    rested > 0 && `Break ${durationText(rested)}`,
  ].filter(Boolean)
  // The aria-label stands in for everything inside the button, so the arrival shown by the bars
  // has to be put into words here.
  const arrived = first ? `, in ${clockOfMinutes(first.start)}` : ''
  return (
    <div className={`${TIMELINE_COLUMNS} h-[68px] border-line border-b last:border-b-0`}>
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
            style={axis.stretch({ ...rest, end: Math.max(rest.end, rest.start + 4) })}
          />
        ))}
        <LeaveStretch index={index} line={line} axis={axis} />
        {isOnAxis(axis, now) && (
          <span className="absolute inset-y-0 w-0.5 bg-violet" style={{ left: `${axis.place(now)}%` }} />
        )}
      </button>
    </div>
  )
}

function PlannedHours({ index, line, axis }: Pick<TimelineRowProps, 'index' | 'line' | 'axis'>) {
  const { row, plan, bars, isAway, wording } = line
  const cell = index.cell(row, 0)
  // Without check-ins these kinds show their plan as words at the left edge. It is tested before
  // isAway, so the words appear for somebody away as well.
  if (!bars.length && ['flex', 'output', 'none'].includes(cell.k))
    return (
      <span className="absolute inset-y-0 left-4 flex items-center text-muted">
        {planText(cell, index.data.rows[row]?.scope === 'peer')}
      </span>
    )
  // The leave stretch takes the place of the planned blocks.
  if (isAway) return null
  // The hours are written into a block only while no bar lies over it. An absent person's block is
  // paler, at 5% instead of 12%.
  return plan.map(block => (
    <span
      key={block.start}
      className={mergeClasses(
        'num absolute inset-y-4 flex items-center overflow-hidden whitespace-nowrap rounded-md bg-violet/12 px-2.5 text-violet-ink',
        wording.kind === 'absent' && 'bg-violet/5',
      )}
      style={axis.stretch(block)}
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
  axis: TimeAxis
  /**
   * Decides about open bars: today they say "Working" with a pulsing dot, on another day they show
   * neither.
   */
  isToday: boolean
}) {
  // In percent of the axis, so it says nothing of the real width. That is why the right text is
  // also hidden by a container query below 7rem: on a track of 600 pixels a share of 16 is just 96
  // pixels, less than the 112 that 7rem usually makes. The "In" text depends on the share alone.
  const share = axis.place(bar.end) - axis.place(bar.start)
  return (
    <span
      className="num @container absolute inset-y-5 flex items-center justify-between gap-2 overflow-hidden whitespace-nowrap rounded-md bg-primary px-2 text-on-primary"
      style={axis.stretch(bar)}
    >
      <span>{share > 7 && `In ${clockOfMinutes(bar.start)}`}</span>
      <span className="flex items-center gap-1.5">
        {share > 15 && (
          <span className="@max-[7rem]:hidden">
            {bar.open ? isToday && 'Working' : `Out ${clockOfMinutes(bar.end)}`}
          </span>
        )}
        {bar.open && isToday && <span className="size-1.5 animate-pulse rounded-full bg-good" />}
      </span>
    </span>
  )
}

function LeaveStretch({ index, line, axis }: Pick<TimelineRowProps, 'index' | 'line' | 'axis'>) {
  const { leave } = line
  // Most of the stretch's size is left to leaveStretch, which sees the whole line and the axis;
  // here it is only turned into a position.
  if (!leave) return null
  const color = leaveColor(index.data, leave)
  // A request still waiting gets a dashed border and a fainter fill, and its dot is told the same,
  // so both signs agree. Half a day adds "morning" for "am" and "afternoon" for any other value.
  const isWaiting = leave.st === 'p'
  return (
    <span
      className="absolute inset-y-3 flex items-center gap-2 overflow-hidden whitespace-nowrap rounded-md px-2.5 font-medium"
      style={{
        ...axis.stretch(leaveStretch(line, axis)),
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
