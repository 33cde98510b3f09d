/*
 * Converts work patterns between the form in which they are edited and the one in which they are
 * stored, and makes the starting values of a new one. The two differ most for rotating patterns:
 * edited, a cycle is a list of pattern ids, one a week; stored, it is the days of all its weeks in
 * a row. `toServerPattern` writes those days out, and `fromServerPattern` finds the ids again by
 * comparing hours, so both must agree on what makes two weeks equal.
 */
import { firstMinutes, sameSpan, WEEKDAYS, weekOrder, weekStartOf, workingDays } from './pattern-arithmetic'
import {
  type Arrangement,
  CHECK_KINDS,
  type EditedPattern,
  type PatternDay,
  type WorkPattern,
} from './work-pattern'

interface BoardPattern {
  id: string
  /**
   * By weekday, Sunday first; only the first seven are looked at.
   */
  days: PatternDay[]
}

/** A fresh pattern: the last five open days of the week, nine to six. */
export function newPatternBody(arrangement: Arrangement, closed: number[]): EditedPattern {
  const open = weekOrder(weekStartOf(closed)).filter(day => !closed.includes(day))
  // With only Friday closed the week starts on Saturday, and the last five of its six open days
  // are Sunday to Thursday.
  const worked = open.slice(-5)
  const timed = arrangement === 'fixed' || arrangement === 'rotating'
  // The spreads at the end must stay there: for `rotating` they replace the `cycleWeeks` of 1 set
  // above. `days` holds one week even then, and `cycleDays` repeats it for weeks that name no
  // pattern.
  return {
    arrangement,
    tracking: arrangement === 'output' ? 'optional' : arrangement === 'none' ? 'off' : 'required',
    cycleWeeks: 1,
    companyWeek: false,
    days: WEEKDAYS.map(weekday => newDay(arrangement, worked.includes(weekday))),
    graceMin: 15,
    halfDayMin: 240,
    fullDayMin: 420,
    breakMin: timed ? 60 : 0,
    breakPaid: false,
    breakWindow: null,
    overtime: arrangement === 'weekly' ? 'week' : 'day',
    weekGraceMin: 30,
    shortCostsPay: 'off',
    checks: Object.fromEntries(
      Object.entries(CHECK_KINDS).map(([check, { offeredFor }]) => [
        check,
        check !== 'shortMonth' && (offeredFor as Arrangement[]).includes(arrangement),
      ]),
    ),
    ...(arrangement === 'flex_day' && { daysPerWeek: 5, anyDays: false, core: null }),
    ...(arrangement === 'weekly' && { weekMin: 1200, daysPerWeek: 0, dailyMin: null }),
    ...(arrangement === 'rotating' && { cycleWeeks: 2, cycle: [], anchor: null }),
  }
}

function newDay(arrangement: Arrangement, on: boolean): PatternDay {
  // Closed days get their minutes too, so that switching one on has a length to start from.
  if (arrangement === 'flex_day') return { on, segments: [], minutes: 480 }
  const timed = arrangement === 'fixed' || arrangement === 'rotating'
  return timed && on ? { on, segments: [{ start: '09:00', end: '18:00' }] } : { on: false, segments: [] }
}

/** The pattern as it is stored; `board` holds the patterns that a rotating cycle names. */
export function toServerPattern({ cycle, ...pattern }: EditedPattern, board: BoardPattern[]): WorkPattern {
  const { arrangement, anchor, anyDays, weekMin, monthMin, dailyMin, core, breakWindow } = pattern
  return {
    ...pattern,
    days:
      arrangement === 'rotating'
        ? cycleDays({ ...pattern, cycle }, board)
        : pattern.days.slice(0, 7).map(storedDay),
    anchor: anchor || null,
    companyWeek: false,
    dayMin: arrangement === 'flex_day' ? hoursADay(pattern) : null,
    daysPerWeek: storedDaysPerWeek(pattern),
    anyDays: Boolean(anyDays),
    weekMin: weekMin ?? null,
    monthMin: monthMin ?? null,
    dailyMin: dailyMin ?? null,
    core: core ?? null,
    breakWindow: breakWindow ?? null,
  }
}

/** A week whose pattern is gone keeps the days it was stored with. */
function cycleDays({ cycle = [], cycleWeeks, days }: EditedPattern, board: BoardPattern[]) {
  // A week takes the named pattern's days, else its own stored seven, else the first week's. If a
  // cycle stored with 14 days grows to three weeks, the third has none of its own and repeats the
  // first until it names a pattern.
  return Array.from({ length: cycleWeeks }, (_, week) => {
    const named = board.find(pattern => pattern.id === cycle[week])?.days.slice(0, 7)
    const stored = days.slice(week * 7, week * 7 + 7)
    return (named ?? (stored.length === 7 ? stored : days.slice(0, 7))).map(({ on, closed, segments }) =>
      storedDay({ on, closed, segments }),
    )
  }).flat()
}

/** A day on which the company closed keeps its hours for when it opens again. */
function storedDay({ on, closed, segments, minutes, breakMin, breakWindow }: PatternDay): PatternDay {
  // Fields without a value are left out rather than stored empty. A `breakMin` of 0 is kept, since
  // it overrides the pattern's break, whereas 0 `minutes` are dropped.
  return {
    on,
    ...(closed && !on && { closed }),
    segments: on || closed ? segments : [],
    ...(minutes && { minutes }),
    ...(breakMin !== undefined && { breakMin }),
    ...(breakWindow && { breakWindow }),
  }
}

function hoursADay(pattern: WorkPattern) {
  const worked = workingDays(pattern).map(weekday => pattern.days[weekday]?.minutes)
  // With `anyDays` no weekday need be on, so any day that has minutes will do before the default
  // of eight hours.
  return worked.find(Boolean) || firstMinutes(pattern) || 480
}

function storedDaysPerWeek(pattern: WorkPattern) {
  const { arrangement, anyDays, daysPerWeek } = pattern
  // Without `anyDays` the days switched on are counted, and none at all counts as 5. A weekly
  // pattern's 0 is stored as null, which `fromServerPattern` turns back into 0.
  if (arrangement === 'flex_day') return (anyDays ? daysPerWeek : workingDays(pattern).length) || 5
  return (arrangement === 'weekly' && daysPerWeek) || null
}

/** The pattern as it is edited; `fixed` holds the fixed patterns among which a cycle's weeks are recognised. */
export function fromServerPattern(
  pattern: WorkPattern,
  closed: number[],
  fixed: BoardPattern[] = [],
): EditedPattern {
  const { arrangement, weekMin, daysPerWeek, dayMin, cycleWeeks } = pattern
  // A pattern that follows the company's week takes its open days from `closed` as it is now;
  // `toServerPattern` then stores them as its own.
  const days = pattern.companyWeek ? companyDays(pattern.days, closed) : pattern.days
  const edited: EditedPattern = {
    ...pattern,
    days:
      arrangement === 'flex_day'
        ? days.map(day => ({ ...day, minutes: day.minutes ?? dayMin ?? 480 }))
        : days,
    weekMin: weekMin ?? undefined,
    daysPerWeek: daysPerWeek ?? (arrangement === 'weekly' ? 0 : undefined),
  }
  if (arrangement !== 'rotating') return edited
  const cycle = Array.from({ length: cycleWeeks }, (_, week) => {
    const worked = days.slice(week * 7, week * 7 + 7)
    // The first match wins when several fixed patterns have the same hours. A week that matches
    // none gets an empty id and normally keeps its stored days when saved.
    return fixed.find(other => sameWeek(other.days, worked))?.id ?? ''
  })
  return { ...edited, cycle }
}

function companyDays(days: PatternDay[], closed: number[]) {
  // Days without hours borrow those of the first day that has some, so a weekday that has opened
  // since isn't left blank.
  const usual = days.find(day => day.segments.length)?.segments ?? []
  return days.map((day, index) => {
    // The remainder gives the weekday in later weeks of a cycle too: index 12 is 5, a Friday.
    const on = !closed.includes(index % 7)
    return { ...day, on, segments: day.segments.length ? day.segments : usual }
  })
}

/**
 * Compares opening and hours only, not breaks. Days off are equal whatever hours they still hold,
 * and a week short of seven days equals none.
 */
function sameWeek(one: PatternDay[], other: PatternDay[]) {
  return WEEKDAYS.every(weekday => {
    const [a, b] = [one[weekday], other[weekday]]
    if (!a || !b || a.on !== b.on) return false
    if (!a.on) return true
    return (
      a.segments.length === b.segments.length &&
      a.segments.every((segment, index) => sameSpan(segment, b.segments[index] as typeof segment))
    )
  })
}
