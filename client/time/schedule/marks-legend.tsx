/*
 * Builds the key to the signs in the schedule from the data on show. Planned hours, requests and
 * days off have fixed entries; the others appear only if a cell, span, mark or flag calls for
 * them. The icons and labels come from the same helpers as the schedule's own signs, so both
 * change together.
 */
import { Award, Cake, Flag } from 'lucide-react'
import type { ReactNode } from 'react'
import type { ScheduleIndex } from '../../../model/time/schedule-index'
import { ATTENDANCE_LABELS, leaveColor, leaveLabel } from './cell-wording'
import { AttendanceIcon, LeaveDot } from './marks'
import { isOvernightWindow } from './windows'

/**
 * This order is also the order of the entries in the legend.
 */
const SHOWN = ['present', 'late', 'half', 'absent', 'upcoming'] as const
/**
 * Statuses left out here show their title alone.
 */
const EXPLAINED: Partial<Record<(typeof SHOWN)[number], string>> = {
  upcoming: 'Today, not checked in yet',
  late: 'With the minutes late',
}

/** What the signs of an answer mean; only those it has. */
export function MarksLegend({ index: { data } }: { index: ScheduleIndex }) {
  const { cells, spans, marks, flags } = data
  // One entry for each approved leave type, keyed by t: spans with t 0, 2, 0 give two entries, in
  // order of first appearance. Spans with t -1 share one entry, which says only that the person is
  // on leave. Waiting requests are left out because the fixed "Requested" entry covers them.
  const kinds = [...new Map(spans.filter(({ st }) => st === 'a').map(span => [span.t, span])).values()]
  // Stops at the first matching cell, and gives false when there are no cells.
  const has = (test: (cell: (typeof cells)[number]) => boolean) => cells.some(test)
  return (
    <ul className="grid gap-x-6 gap-y-3 sm:grid-cols-2">
      <Entry
        mark={<span className="num text-xs">9:00</span>}
        title="Planned hours"
        line="From their work pattern"
      />
      {SHOWN.filter(status => has(({ att }) => att === status)).map(status => (
        <Entry
          key={status}
          mark={<AttendanceIcon status={status} />}
          title={ATTENDANCE_LABELS[status]}
          line={EXPLAINED[status]}
        />
      ))}
      {kinds.map(span => (
        <Entry
          key={span.t}
          mark={<LeaveDot color={leaveColor(data, span)} size={10} />}
          title={leaveLabel(data, span)}
          line={span.t < 0 ? 'On leave (the kind stays private)' : undefined}
        />
      ))}
      <Entry
        mark={<LeaveDot color="var(--ink-3)" pending size={10} />}
        title="Requested"
        line="Time off waiting for a yes"
      />
      <Entry mark={<span className="text-xs">Off</span>} title="Day off or holiday" />
      {has(({ k }) => k === 'flexday' || k === 'flex') && (
        <Entry mark={<AttendanceIcon status="flexible" />} title="Flexible hours" />
      )}
      {has(({ w }) => Boolean(w && isOvernightWindow(w))) && (
        <Entry
          mark={<AttendanceIcon status="night" />}
          title="Overnight shift"
          line="Ends the next morning"
        />
      )}
      {flags.length > 0 && (
        <Entry
          mark={<Flag className="size-4 text-warn" aria-hidden="true" />}
          title="Check-in flagged"
          line="Waiting for a review"
        />
      )}
      {marks.some(({ k }) => k === 'bday') && <Entry mark={<Cake className="size-4" />} title="Birthday" />}
      {marks.some(({ k }) => k === 'anniv') && (
        <Entry mark={<Award className="size-4" />} title="Work anniversary" />
      )}
    </ul>
  )
}

/**
 * The fixed width of the sign's box lines up the titles, whether the sign is an icon, a dot or a
 * short text.
 */
function Entry({ mark, title, line }: { mark: ReactNode; title: string; line?: string }) {
  return (
    <li className="flex items-start gap-3 text-sm">
      <span className="flex h-5 w-8 shrink-0 items-center justify-center text-muted">{mark}</span>
      <span>
        {title}
        {line && <span className="block text-compact text-muted">{line}</span>}
      </span>
    </li>
  )
}
