import { minutesOfTime } from '../../../../model/time/pattern-arithmetic'
import type { ScheduleSpan } from '../../../../model/time/schedule'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { type CellWording, describeCell } from '../cell-wording'
import { blocksOfWindow } from '../windows'

const DAY = 1440
const LATEST = 32 * 60
/** A check-in seems to lie ahead when the shift began the day before. */
const AHEAD = 360

export interface Block {
  start: number
  end: number
}

export interface TimelineLine {
  row: number
  wording: CellWording
  plan: Block[]
  bars: (Block & { open: boolean })[]
  breaks: Block[]
  leave?: ScheduleSpan
  isAway: boolean
  /** planned people first, then who is absent, away, and off */
  order: 0 | 1 | 2 | 3
}

/** What each person's line of the day view holds, in its order. */
export function timelineLines(index: ScheduleIndex, rows: number[], now: number | undefined): TimelineLine[] {
  const date = index.data.days[0]?.d ?? ''
  const nameOf = ({ row }: TimelineLine) => index.data.rows[row]?.name ?? ''
  return rows
    .map((row): TimelineLine => {
      const wording = describeCell(index, row, 0)
      const leave = index.leaveOn(row, date)
      const isAway = leave?.st === 'a' && !leave.h
      const { seg = [], brk = [] } = index.actualOf(row) ?? {}
      const isOut = ['out', 'off', 'hol', 'none'].includes(wording.kind)
      return {
        row,
        wording,
        plan: blocksOfWindow(index.cell(row, 0).w ?? ''),
        bars: seg.map(([from, to]) => ({ ...blockOf(from, to, now), open: !to })),
        breaks: brk.map(([from, to]) => blockOf(from, to, now)),
        ...(leave && { leave }),
        isAway,
        order: isOut ? 3 : isAway ? 2 : wording.kind === 'absent' ? 1 : 0,
      }
    })
    .sort(
      (one, other) =>
        one.order - other.order ||
        (one.plan[0]?.start ?? DAY * 2) - (other.plan[0]?.start ?? DAY * 2) ||
        nameOf(one).localeCompare(nameOf(other)),
    )
}

/** What hasn't ended reaches to now on the day itself, and has no length on another. */
function blockOf(from: string, to: string, now: number | undefined): Block {
  const start = minutesOfTime(from)
  if (to) return { start, end: minutesOfTime(to) + (minutesOfTime(to) < start ? DAY : 0) }
  if (now === undefined) return { start, end: start }
  return { start, end: Math.max(start, start - now > AHEAD ? now + DAY : now) }
}

/** The hours the day view covers, as minutes, and where they are marked. */
export function timeAxis(lines: TimelineLine[]) {
  const blocks = lines.flatMap(({ plan }) => plan)
  const earliest = blocks.length ? Math.min(...blocks.map(({ start }) => start)) - 60 : 8 * 60
  const latest = blocks.length ? Math.max(...blocks.map(({ end }) => end)) + 60 : 19 * 60
  const from = Math.max(0, Math.floor(earliest / 60) * 60)
  const to = Math.min(LATEST, Math.ceil(latest / 60) * 60)
  const step = to - from > 840 ? 120 : 60
  const ticks = Array.from({ length: Math.floor((to - from) / step) + 1 }, (_, place) => from + place * step)
  /** the share of the axis before a minute */
  const place = (minute: number) => ((Math.min(Math.max(minute, from), to) - from) / (to - from)) * 100
  const stretch = ({ start, end }: Block) => ({
    left: `${place(start)}%`,
    width: `${Math.max(0, place(end) - place(start))}%`,
  })
  return { from, to, ticks, place, stretch }
}
export type TimeAxis = ReturnType<typeof timeAxis>

export const isOnAxis = ({ from, to }: TimeAxis, minute: number | undefined): minute is number =>
  minute !== undefined && minute >= from && minute <= to

/** Who is there: planned, at work now, or came in on a day that is over. */
export function presentCount(index: ScheduleIndex, lines: TimelineLine[], now: number | undefined) {
  const { attendanceOn, today, days } = index.data
  const planned = lines.filter(({ order }) => order < 2).length
  if (!attendanceOn || (days[0]?.d ?? '') > today) return { label: 'Planned to work', count: planned }
  if (now === undefined) {
    const count = lines.filter(({ bars }) => bars.length).length
    return { label: 'Came in', count, planned }
  }
  const isAtWork = ({ bars, breaks }: TimelineLine) =>
    bars.some(({ start, end, open }) => start <= now && (open || end > now)) &&
    !breaks.some(({ start, end }) => start <= now && end >= now)
  return { label: 'Working now', count: lines.filter(isAtWork).length, planned }
}

/** The stretch that leave covers, over the planned hours. */
export function leaveStretch(
  { plan, leave }: TimelineLine,
  { from, to }: { from: number; to: number },
): Block {
  const start = plan[0]?.start ?? from + 60
  const end = plan.at(-1)?.end ?? to - 60
  const middle = (start + end) / 2
  if (leave?.h === 'am') return { start, end: middle }
  return leave?.h === 'pm' ? { start: middle, end } : { start, end }
}
