/*
 * Turns schedule cells, attendance, leave and marks into short texts, icons and kinds.
 * describeCell is the centre: it picks the first case that fits and takes its wording from the
 * helpers below. cellLines builds on its result and adds the holiday's name, the work pattern and
 * the day's marks. Rows of peers and leave types below zero get vaguer wording in places.
 */
import { shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import type {
  DayAttendance,
  ScheduleCell,
  ScheduleData,
  ScheduleMark,
  ScheduleSpan,
} from '../../../model/time/schedule'
import { isWorkDay, type ScheduleIndex } from '../../../model/time/schedule-index'
import { colorVar } from '../../core/palette'
import { isOvernightWindow, windowText } from './windows'

/** How a person-day reads, wherever it is shown. */
export interface CellWording {
  text: string
  sub?: string
  /** shown quietly */
  muted?: boolean
  icon?: CellIcon
  /**
   * Names the case that matched in describeCell; 'out' covers both the days before joining and
   * those after leaving.
   */
  kind: 'out' | 'att' | 'hol' | 'off' | 'leave' | 'absent' | 'req' | 'plan' | 'none'
  /**
   * `pending` is false for approved whole-day leave and true for a whole-day request.
   */
  leave?: { color: string; pending: boolean }
  flag?: boolean
}
export type CellIcon = DayAttendance | 'flexible' | 'results' | 'night'

/**
 * The order of the checks is the rule, as the first match returns. A worked day off is tested
 * before holidays and days off, or it would read "Holiday" or "Off". Those in turn come before
 * leave, so a holiday within a leave reads "Holiday", and approved leave comes before absence, so
 * it doesn't read "Absent".
 */
export function describeCell(index: ScheduleIndex, row: number, day: number): CellWording {
  const { data } = index
  const date = data.days[day]?.d ?? ''
  const isPeer = data.rows[row]?.scope === 'peer'
  const cell = index.cell(row, day)
  const span = index.leaveOn(row, date)
  const plan = planText(cell, isPeer)
  // `h` names the half of the day; a span without it covers the whole day.
  const isWholeDay = span && !span.h
  const flag = index.isFlagged(row, date)

  if (cell.k === 'pre') {
    const joins = index.marksOn(row, date).some(({ k }) => k === 'first')
    return { text: joins ? 'Joins' : 'Not joined yet', muted: true, kind: 'out' }
  }
  if (cell.k === 'post') return { text: 'Has left', muted: true, kind: 'out' }
  if (cell.att === 'worked_off') {
    const sub = cell.k === 'hol' ? 'On a holiday' : 'On a day off'
    return { text: attendanceText(cell), sub, icon: 'worked_off', kind: 'att' }
  }
  if (cell.k === 'hol') return { text: 'Holiday', muted: true, kind: 'hol' }
  if (cell.k === 'off') return { text: 'Off', muted: true, kind: 'off' }
  // Approved half days don't stop here: they go on and appear as the second line.
  if (span?.st === 'a' && isWholeDay)
    return {
      text: leaveLabel(data, span),
      kind: 'leave',
      leave: { color: leaveColor(data, span), pending: false },
    }
  if (cell.att === 'absent') return { text: 'Absent', sub: plan, icon: 'absent', flag, kind: 'absent' }
  // Stays undefined without a half-day span, so that `??` below falls back to the plan. A flag
  // outranks both: a late, flagged check-in on a half day shows "Check-in flagged" as its second
  // line.
  const half = span?.h && halfDayText(data, span, HALVES[span.h])
  if (cell.att)
    return {
      text: attendanceText(cell),
      sub: flag ? 'Check-in flagged' : (half ?? plan),
      icon: cell.att,
      flag,
      kind: 'att',
    }
  // Approved whole days have returned above, so this one still waits. A peer's row, or a type
  // below zero, doesn't reveal which leave was asked for.
  if (span && isWholeDay) {
    const isSecret = isPeer || span.t < 0
    return {
      text: isSecret ? 'Away, not confirmed' : 'Requested',
      sub: isSecret ? plan : data.types[span.t]?.name || 'Leave',
      kind: 'req',
      leave: { color: leaveColor(data, span), pending: true },
    }
  }
  // No attendance and no whole-day leave: the plan is the main text, with a half-day leave below
  // it.
  return {
    text: plan,
    sub: half || undefined,
    muted: ['none', 'flex', 'output'].includes(cell.k),
    icon: planIcon(cell),
    kind: cell.k === 'none' ? 'none' : 'plan',
  }
}

/** A person-day in full, for tips and screen readers. */
export function cellLines(index: ScheduleIndex, row: number, day: number): string[] {
  const { data } = index
  const { text, sub } = describeCell(index, row, day)
  const { pat, src } = data.rows[row] ?? {}
  const cell = index.cell(row, day)
  // The pattern is named only on a work day whose cell isn't marked `other`. A pattern "Early"
  // with source "team" reads "Early (team)".
  const pattern =
    pat !== undefined && !cell.other && isWorkDay(cell) && `${data.pats[pat]?.name}${src ? ` (${src})` : ''}`
  // Parts that don't apply are false, undefined or empty, and the filter removes them so that no
  // blank lines appear.
  return [
    text,
    sub,
    cell.k === 'hol' && data.days[day]?.hol,
    pattern,
    ...index.marksOn(row, data.days[day]?.d ?? '').map(markLabel),
  ].filter(line => typeof line === 'string' && line !== '') as string[]
}

/**
 * A kind without a case of its own ends as "Not scheduled". describeCell settles 'hol' and 'off'
 * before it uses this text, so those answers serve direct callers.
 */
export function planText({ k, w = '', m = 0 }: ScheduleCell, isPeer: boolean) {
  if (k === 'work' || k === 'split') return windowText(w)
  if (k === 'flexday') return `${durationText(m)}, flexible`
  if (k === 'flex') return isPeer ? 'Flexible hours' : 'Any time'
  if (k === 'output') return 'Results-based'
  if (k === 'hol') return 'Holiday'
  return k === 'off' ? 'Off' : 'Not scheduled'
}

export const ATTENDANCE_LABELS: Record<DayAttendance, string> = {
  present: 'On time',
  late: 'Late',
  half: 'Half day',
  absent: 'Absent',
  upcoming: 'Not in yet',
  worked_off: 'Worked on a day off',
}

function attendanceText({ att, k, lm, wm }: ScheduleCell) {
  if (!att) return ''
  // With `lm` 12 this reads "Late 12m"; zero or a missing value gives plain "Late".
  if (att === 'late') return lm ? `Late ${lm}m` : 'Late'
  if (att === 'worked_off') return `Worked ${durationText(wm ?? 0)}`
  // A missing `wm` means no worked time to show yet, so it reads "Checked in", while 0 is still
  // shown as a duration. For a worked day off above, a missing value counts as 0.
  if (att === 'present' && k === 'flex') return wm === undefined ? 'Checked in' : `Worked ${durationText(wm)}`
  return ATTENDANCE_LABELS[att]
}

export function leaveLabel({ types }: ScheduleData, { t, st }: Pick<ScheduleSpan, 't' | 'st'>) {
  // A negative `t` is no index into `types`, so it gets the wording for colleagues.
  if (t < 0) return awayText({ st })
  const name = types[t]?.name || 'Leave'
  return st === 'p' ? `Requested · ${name}` : name
}

/** What colleagues learn of somebody's leave. */
export const awayText = ({ st, h }: Pick<ScheduleSpan, 'st' | 'h'>) =>
  ['Away', h && HALVES[h], st === 'p' && 'not confirmed'].filter(Boolean).join(', ')

const HALVES = { am: 'morning', pm: 'afternoon' }

export const leaveColor = ({ types }: ScheduleData, { t }: Pick<ScheduleSpan, 't'>) =>
  t < 0 ? 'var(--c-other)' : colorVar(types[t]?.color ?? '')

export function markLabel({ k, n = 0 }: Pick<ScheduleMark, 'k' | 'n'>) {
  if (k === 'anniv') return n === 1 ? '1 year here' : `${n} years here`
  return { bday: 'Birthday', first: 'First day', last: 'Last day' }[k]
}

/** "Annual leave, morning"; one that waits begins with "Asked: ". */
const halfDayText = (data: ScheduleData, span: ScheduleSpan, half: string) =>
  `${span.st === 'p' ? 'Asked: ' : ''}${leaveLabel(data, { ...span, st: 'a' })}, ${half}`

/**
 * Flexible and results-based kinds are settled first; the night icon needs a window that runs
 * overnight.
 */
function planIcon({ k, w }: ScheduleCell): CellIcon | undefined {
  if (k === 'flexday' || k === 'flex') return 'flexible'
  if (k === 'output') return 'results'
  return w && isOvernightWindow(w) ? 'night' : undefined
}

/** The letters that stand for leave where there is room for two. */
export function initialsOf(label: string) {
  // Characters other than letters and spaces are removed before splitting, so "Half-day" becomes
  // the single word "Halfday". Empty pieces from double spaces are dropped.
  const words = label
    .replaceAll(/[^\p{L} ]/gu, '')
    .split(' ')
    .filter(Boolean)
  // Two or more words give the first letters of the first two, so "Annual leave" becomes "AL". A
  // single word gives its first two letters, "Sick" becoming "SI", and a label without letters
  // gives "LV".
  const letters = words.length > 1 ? words.slice(0, 2).map(word => word[0]) : [words[0]?.slice(0, 2) ?? 'LV']
  return letters.join('').toUpperCase()
}

/** "Sun 5 Jan" */
export const dayTitle = (date: string) => shortDay(date, true)
