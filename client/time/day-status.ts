import type { DayBasis, DayStatus } from '../../model/time/judged-day'

interface StatusLook {
  label: string
  /** the mark in a small cell; none for days without anything to tell */
  short: string
  /** a CSS background */
  color: string
  /** the class of its words */
  ink: string
  outlined?: boolean
}

const HOLIDAY_STRIPES =
  'repeating-linear-gradient(135deg, var(--st-neutral) 0 2px, transparent 2px 4px) rgb(0 0 0 / 0)'

const ATTENDANCE_STATUS: Record<DayStatus, StatusLook> = {
  present: { label: 'On time', short: 'P', color: 'var(--st-good)', ink: 'text-good' },
  late: { label: 'Late', short: 'L', color: 'var(--st-warn)', ink: 'text-warn' },
  half: { label: 'Half day', short: '½', color: 'var(--st-serious)', ink: 'text-serious' },
  absent: { label: 'Absent', short: 'A', color: 'var(--st-critical)', ink: 'text-bad' },
  leave: { label: 'On leave', short: 'LV', color: 'var(--c1)', ink: 'text-violet-ink' },
  half_leave: { label: 'Half-day leave', short: '½L', color: 'var(--o2)', ink: 'text-violet-ink' },
  holiday: { label: 'Holiday', short: 'H', color: HOLIDAY_STRIPES, ink: 'text-muted' },
  off: { label: 'Day off', short: '·', color: 'var(--st-quiet)', ink: 'text-faint' },
  upcoming: { label: 'Not in yet', short: '', color: 'transparent', ink: 'text-faint', outlined: true },
  none: { label: 'Not recorded', short: '', color: 'transparent', ink: 'text-faint', outlined: true },
  flex: { label: 'Flexible day', short: 'F', color: 'var(--st-quiet)', ink: 'text-muted' },
}

const CHECKED_IN: StatusLook = {
  label: 'Checked in',
  short: '✓',
  color: 'var(--surface)',
  ink: 'text-muted',
  outlined: true,
}

/** How a day is called and marked: "on time" needs a start to be on time for. */
export function dayStatusOf(status: string, basis: DayBasis = 'clock'): StatusLook {
  if (status === 'present' && basis === 'week') return CHECKED_IN
  if (status === 'present' && basis === 'day') return { ...ATTENDANCE_STATUS.present, label: 'Present' }
  return ATTENDANCE_STATUS[status as DayStatus] ?? ATTENDANCE_STATUS.none
}
