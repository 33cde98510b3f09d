/*
 * Lists the signs of the month grid with their meaning. Working hours, requests and days off are
 * listed regardless of the data, the attendance signs only while attendance is on, and leave only
 * for types that occur in the loaded spans.
 */
import type { ReactNode } from 'react'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { initialsOf, leaveColor, leaveLabel } from '../cell-wording'
import { AttendanceIcon } from '../marks'

/** What the small signs of the month grid stand for. */
export function MonthGridLegend({ index: { data } }: { index: ScheduleIndex }) {
  // The map keeps one span for each type, the last one, at the place where the type first came up.
  const kinds = [...new Map(data.spans.map(span => [span.t, span])).values()]
  return (
    <ul className="mb-3 flex flex-wrap gap-x-4 gap-y-1.5 text-compact text-muted">
      <Entry sign={<Box className="bg-surface">9</Box>}>Working, starts 9:00</Entry>
      {data.attendanceOn && (
        <>
          <Entry sign={<AttendanceIcon status="present" />}>On time</Entry>
          <Entry sign={<AttendanceIcon status="late" />}>Late</Entry>
          <Entry sign={<AttendanceIcon status="absent" />}>Absent</Entry>
        </>
      )}
      {kinds.map(span => {
        // Setting st to a words the entry as approved leave, even if the kept span is only
        // requested.
        const label = leaveLabel(data, { ...span, st: 'a' })
        // The 22% must match the fill in MonthCellMark, or the legend shows another shade than the
        // grid.
        const color = `color-mix(in srgb, ${leaveColor(data, span)} 22%, transparent)`
        return (
          <Entry key={span.t} sign={<Box style={{ background: color }}>{initialsOf(label)}</Box>}>
            {label}
          </Entry>
        )
      })}
      <Entry sign={<Box className="border-[1.5px] border-line-strong border-dashed">AL</Box>}>
        Requested
      </Entry>
      <Entry sign={<Box className="bg-foreground/5" />}>Off or holiday</Entry>
    </ul>
  )
}

function Entry({ sign, children }: { sign: ReactNode; children: ReactNode }) {
  return (
    <li className="flex items-center gap-1.5">
      {sign}
      {children}
    </li>
  )
}

/**
 * Hidden from screen readers, as the text beside it says the same.
 */
function Box({ className = '', ...rest }: { className?: string; style?: object; children?: ReactNode }) {
  return (
    <span
      {...rest}
      aria-hidden="true"
      className={`num grid h-5 w-6 place-items-center rounded-sm font-medium text-2xs ${className}`}
    />
  )
}
