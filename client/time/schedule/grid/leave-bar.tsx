/*
 * Finds which of the days shown a leave covers and lays one bar over those columns.
 */
import type { ScheduleSpan } from '../../../../model/time/schedule'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { leaveColor, leaveLabel } from '../cell-wording'
import { LeaveDot } from '../marks'

/** Approved leave as one bar over the days it covers; clicks go to the day beneath. */
export function LeaveBar({ index: { data }, span }: { index: ScheduleIndex; span: ScheduleSpan }) {
  // Dates compare as text. With 8 to 14 December shown, leave from the 5th to the 10th gives first
  // 0, last 2 and 3 days: the count is of days in view.
  const first = data.days.findIndex(({ d }) => d >= span.a)
  const last = data.days.findLastIndex(({ d }) => d <= span.b)
  const days = last - first + 1
  // Leave after the days shown gives first -1; leave before them gives last -1 and 0 days.
  if (first < 0 || days < 1) return null
  const color = leaveColor(data, span)
  return (
    <div
      aria-hidden="true"
      className="pointer-events-none z-[1] m-2 flex min-w-0 items-center gap-2 rounded-md px-2.5 text-compact"
      style={{
        gridRow: 1,
        gridColumn: `${first + 2} / span ${days}`,
        background: `color-mix(in srgb, ${color} 13%, var(--card))`,
        boxShadow: `inset 0 0 0 1px color-mix(in srgb, ${color} 45%, transparent)`,
      }}
    >
      <LeaveDot color={color} />
      <span className="truncate font-medium">{leaveLabel(data, span)}</span>
      {days > 1 && <span className="num shrink-0 text-muted text-xs">{days} days</span>}
    </div>
  )
}
