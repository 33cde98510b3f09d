/*
 * Runs tables of named days through `judgeDay`, `overtimeOf` and `isWorked`, and compares the
 * results with minutes and day parts worked out by hand. The plans below are built once and shared
 * by the rows, so a changed plan moves several expectations at once. `at` turns clock times into a
 * `Stay`, while `planned` and `body` make plans from the same pattern defaults that a new form
 * starts with. Those defaults are part of the expected numbers: a grace of 15 minutes, an unpaid
 * break of 60 and half a day of 240.
 */
import { expect, test } from 'vitest'
import type { DayPlan } from './day-plan'
import { type DayToJudge, isWorked, judgeDay, overtimeOf, type Stay } from './judged-day'
import { minutesOfDay, minutesOfTime } from './pattern-arithmetic'
import { newPatternBody, toServerPattern } from './pattern-forms'
import type { Arrangement, PatternDay, WorkPattern } from './work-pattern'

/**
 * Minutes since the working day's midnight, far past the end of any shift here and past
 * `openUntil`. With it a day is over, and a stay without a check-out is a forgotten one. Rows
 * about a day that still runs set their own `now`, such as 700 for 11:40.
 */
const LONG_PAST = 100_000

/**
 * Nine hours less the default break of 60 minutes, so 480 are planned.
 */
const office = planned([['09:00', '18:00']])
/**
 * Ends at minute 1800 of the day it began on. From 21:55 to 06:05 are 490 minutes, less the break
 * of 30: the 460 that its row expects.
 */
const night = planned([['22:00', '06:00']], { breakMin: 30 })
/**
 * Without a break of its own, so that what is subtracted can come only from the three hours
 * between the blocks: 660 minutes from 09:00 to 20:00, less 180, are 480. Back at 15:30, just the
 * 150 minutes really spent away count as the gap, which gives 510.
 */
const divided = planned(
  [
    ['09:00', '13:00'],
    ['16:00', '20:00'],
  ],
  { breakMin: 0 },
)
/**
 * Breaks stay in the worked time up to the allowance of 60 minutes. Two hours at lunch therefore
 * cost one: 540 less 60 are 480.
 */
const paidBreak = planned([['09:00', '18:00']], { breakPaid: true })
/**
 * Keeps the hours of `office`, so the usual lunch is still taken off work on a holiday: 10:00 to
 * 15:00 counts as 240 minutes.
 */
const holiday: DayPlan = { ...office, state: 'holiday' }
/**
 * No minutes are planned, so half a day's hours come from the pattern alone, and all that is
 * worked is overtime.
 */
const dayOff: DayPlan = { ...office, state: 'off', day: { on: false, segments: [] }, minutes: 0 }
/**
 * Has no `day` and no minutes; what is expected comes from `weekShare`. Judged by the week, it has
 * no lunch assumed either, so 11:00 to 15:00 stays 240 minutes.
 */
const weekly: DayPlan = { state: 'free', minutes: 0, pattern: body('weekly') }
const fieldSales: DayPlan = { state: 'free', minutes: 0, pattern: body('output') }

/**
 * One half is paid and the other is not, so a row with both shows that they add up to a whole day
 * of leave while their pay is kept apart.
 */
const morningOff = { half: 'first', paid: true } as const
const afternoonOff = { half: 'second', paid: false } as const
const wholeDay = { half: 'none', paid: true } as const
/**
 * 390 minutes less 15 are 375. Grace at both ends lowers what counts as the whole day to 345, so
 * the 360 worked from 09:10 to 15:25 are enough.
 */
const ramadan = planned([['09:00', '15:30']], { breakMin: 15 })
/**
 * In the state `free` there is no shift to compare with, so overtime starts after the pattern's
 * own daily hours: 540 worked less 480 leave 60.
 */
const anyDays: DayPlan = { state: 'free', minutes: 0, pattern: { ...body('flex_day'), anyDays: true } }
/**
 * Has no pattern at all, and leave on such a day is set back to 0.
 */
const left: DayPlan = { state: 'post', minutes: 0 }

// An assumed lunch stops where half a day's hours would be cut: 09:00 to 13:30 are 270 minutes, so
// only 30 of the 60 are taken, which also covers the tea of 10, and 240 remain. Time taken off
// uses up overtime first: of 120 minutes on a day of 540 worked, 60 come from overtime, and the
// other 60 of 480 cost 0.125 of the day.
test.each<[string, Partial<DayToJudge>, object]>([
  [
    'a usual day without a recorded lunch',
    { stay: at('09:00', '18:00') },
    { status: 'present', workedMin: 480 },
  ],
  [
    'a short recorded lunch is no overtime',
    { stay: at('09:00', '18:00', '13:00-13:01') },
    { workedMin: 480 },
  ],
  [
    'a long recorded lunch counts as it was',
    { stay: at('09:00', '18:00', '13:00-14:30') },
    { workedMin: 450 },
  ],
  [
    'half a day with a tea',
    { stay: at('09:00', '13:30', '11:00-11:10') },
    { status: 'half', workedMin: 240 },
  ],
  ['a lunch never shortens half a day', { stay: at('09:00', '13:20') }, { status: 'half', workedMin: 240 }],
  ['the last minute of grace', { stay: at('09:14', '18:00') }, { status: 'present', lateMin: 0 }],
  ['the end of grace counts from the start', { stay: at('09:15', '18:00') }, { status: 'late', lateMin: 15 }],
  ['late before half', { stay: at('12:00', '18:00') }, { status: 'half', lateMin: 180, attended: 0.5 }],
  ['left early', { stay: at('09:00', '17:30') }, { status: 'present', earlyMin: 30, workedMin: 450 }],
  ['too short to count', { stay: at('09:00', '10:00') }, { status: 'absent', absent: 1, workedMin: 60 }],
  [
    'gone for now, and may come back',
    { stay: at('09:00', '10:20'), now: 700 },
    { status: 'present', absent: 0, earlyMin: 0, workedMin: 80 },
  ],
  ['still at work', { stay: at('09:30'), now: 700 }, { status: 'late', workedMin: 0, missedOut: false }],
  ['a forgotten check-out', { stay: at('09:00') }, { status: 'present', workedMin: 0, missedOut: true }],
  ['not in yet', { now: 700 }, { status: 'upcoming', absent: 0 }],
  ['never came', {}, { status: 'absent', absent: 1 }],
  ['before attendance was recorded', { counts: false }, { status: 'none', absent: 0 }],
  [
    'there before attendance was recorded',
    { counts: false, stay: at('10:00', '18:00') },
    { status: 'present', lateMin: 0, attended: 0, expectedMin: 0 },
  ],
  [
    'nobody could check out any more',
    { wasPaused: true, stay: at('10:00') },
    { status: 'present', lateMin: 0, missedOut: false, attended: 1, expectedMin: 0 },
  ],
  [
    'there before the pause',
    { wasPaused: true, stay: at('09:00', '13:00') },
    { status: 'present', workedMin: 240, expectedMin: 240, earlyMin: 0, absent: 0 },
  ],
  [
    'more than a day’s share of the week before the pause, less what was taken off',
    { plan: weekly, weekShare: 480, wasPaused: true, stay: at('09:00', '19:00'), deducted: 180 },
    { workedMin: 420, expectedMin: 480 },
  ],
  [
    'more taken off than is left after a fix',
    { stay: at('09:00', '13:20'), deducted: 300 },
    { workedMin: 0, deductedMin: 240 },
  ],
  [
    'time taken off costs its part of the day, and the day stays one that was worked',
    { stay: at('09:00', '18:00'), deducted: 120 },
    { status: 'present', workedMin: 360, attended: 1, absent: 0, docked: 0.25 },
  ],
  [
    'time taken off goes from overtime first',
    { stay: at('09:00', '19:00'), deducted: 120 },
    { status: 'present', workedMin: 420, docked: 0.125 },
  ],
  [
    'a whole day taken off is a day off pay, no absence',
    { stay: at('09:00', '18:00'), deducted: 480 },
    { status: 'present', absent: 0, docked: 1 },
  ],
  [
    'beside half a day of leave too',
    { leave: [morningOff], stay: at('13:30', '20:00'), deducted: 150 },
    { workedMin: 180, docked: 0.125 },
  ],
  [
    'with what was missed, never more than the day',
    { stay: at('09:00', '13:20'), deducted: 240 },
    { status: 'half', absent: 0.5, docked: 0.5 },
  ],

  [
    'a night over midnight',
    { plan: night, stay: at('21:55', '06:05') },
    { status: 'present', workedMin: 460 },
  ],
  ['late for the night', { plan: night, stay: at('22:20', '06:00') }, { status: 'late', lateMin: 20 }],
  ['in after midnight', { plan: night, stay: { in: 1470, out: 1800, breaks: [] } }, { lateMin: 150 }],
  ['left the night early', { plan: night, stay: at('22:00', '05:00') }, { earlyMin: 60, workedMin: 390 }],
  ['a night that has not ended', { plan: night, now: 1500 }, { status: 'upcoming' }],

  [
    'two blocks, out between',
    { plan: divided, stay: at('09:00', '20:00', '13:00-16:00') },
    { workedMin: 480 },
  ],
  ['two blocks, nothing recorded between', { plan: divided, stay: at('09:00', '20:00') }, { workedMin: 480 }],
  [
    'back early for the second block',
    { plan: divided, stay: at('09:00', '20:00', '13:00-15:30') },
    { workedMin: 510, breakMin: 0 },
  ],

  [
    'morning leave',
    { leave: [morningOff], stay: at('13:30', '18:00') },
    { status: 'half_leave', lateMin: 0, attended: 0.5, absent: 0, paidLeave: 0.5, expectedMin: 240 },
  ],
  [
    'morning leave on a divided day lasts until its second block',
    { plan: divided, leave: [morningOff], stay: at('16:00', '20:00') },
    { lateMin: 0, workedMin: 240, attended: 0.5 },
  ],
  [
    'afternoon leave on a divided day begins after its first block',
    { plan: divided, leave: [afternoonOff], stay: at('09:00', '13:00') },
    { earlyMin: 0, attended: 0.5 },
  ],
  ['late after morning leave', { leave: [morningOff], stay: at('14:00', '18:00') }, { lateMin: 30 }],
  [
    'afternoon leave, never came',
    { leave: [afternoonOff] },
    { status: 'half_leave', absent: 0.5, unpaidLeave: 0.5, attended: 0 },
  ],
  ['a day of leave', { leave: [wholeDay] }, { status: 'leave', paidLeave: 1, absent: 0, expectedMin: 0 }],

  [
    'a morning of one kind of leave and an afternoon of another',
    { leave: [morningOff, afternoonOff] },
    { status: 'leave', paidLeave: 0.5, unpaidLeave: 0.5, absent: 0 },
  ],
  [
    'leave that reaches past the last day',
    { plan: left, leave: [wholeDay] },
    { status: 'none', paidLeave: 0 },
  ],

  ['within the grace of a short day', { plan: ramadan, stay: at('09:10', '15:25') }, { status: 'present' }],
  ['half of a short day', { plan: ramadan, stay: at('09:00', '13:00') }, { status: 'half', attended: 0.5 }],

  ['a holiday', { plan: holiday }, { status: 'holiday', absent: 0 }],
  ['a holiday worked', { plan: holiday, stay: at('10:00', '15:00') }, { status: 'holiday', workedMin: 240 }],
  ['a day off', { plan: dayOff }, { status: 'off', absent: 0 }],

  ['a paid break', { plan: paidBreak, stay: at('09:00', '18:00', '13:00-14:00') }, { workedMin: 540 }],
  [
    'a paid break overdrawn',
    { plan: paidBreak, stay: at('09:00', '18:00', '13:00-15:00') },
    { workedMin: 480 },
  ],
  ['back after a check-out', { stay: at('09:00', '18:00', '11:00-12:30') }, { workedMin: 450, breakMin: 90 }],

  ['hours a week, not in', { plan: weekly }, { status: 'flex', absent: 0, basis: 'week' }],
  ['hours a week, came', { plan: weekly, stay: at('11:00', '15:00') }, { status: 'present', workedMin: 240 }],
  ['hours a week, the day goes on', { plan: weekly, now: 700 }, { status: 'flex', isOver: false }],
  ['paid for results', { plan: fieldSales }, { status: 'flex', absent: 0 }],
])('%s', (_, day, expected) => {
  // The row is spread last, so that it can replace the plan, `now` and `counts`. Fields that a row
  // doesn't name are not compared.
  expect(judgeDay({ plan: office, now: LONG_PAST, counts: true, ...day })).toMatchObject(expected)
})

// Half a day of leave halves the hours before overtime starts: 13:30 to 20:00 is 390 minutes, less
// 60 for lunch, and 330 less 240 are 90. In the short day 188 are worked against 187.5, and
// rounding down keeps that half minute from counting.
test.each([
  ['beyond the day', office, at('09:00', '20:00'), 120],
  ['a day off', dayOff, at('09:00', '14:00'), 240],
  ['a holiday', holiday, at('09:00', '18:00'), 480],
  ['counted by the week', weekly, at('08:00', '20:00'), 0],
  ['eight hours on any day', anyDays, at('09:00', '18:00'), 60],
  ['paid for results', fieldSales, at('09:00', '18:00'), 0],
  ['beyond the half day that leave left', office, at('13:30', '20:00'), 90, [morningOff]],
  ['half a night beside leave', night, at('22:00', '02:00'), 0, [afternoonOff]],
  ['half a short day beside leave', ramadan, at('12:15', '15:30'), 0, [morningOff]],
  ['a day of leave', office, at('09:00', '20:00'), 0, [wholeDay]],
])('overtime: %s', (_, plan, stay, minutes, leave: DayToJudge['leave'] = []) => {
  // The same plan goes in twice, because a judged day doesn't carry its planned minutes or
  // pattern.
  expect(overtimeOf(judgeDay({ plan, stay, leave, now: LONG_PAST, counts: true }), plan)).toBe(minutes)
})

// The fourth column is the half that leave would take, and the work has to lie within it. For the
// afternoon of `office` that is 13:30 to 18:00, so a stay that ends at 13:30 overlaps it by 0 of
// the 120 minutes needed. Hours at any time have no halves to compare, so three quarters of the
// day are needed: 360 minutes, more than the 270 worked.
test.each<[string, DayPlan, Stay, Parameters<typeof isWorked>[1], boolean, now?: number]>([
  ['a day', office, at('09:00', '18:00'), 'none', true],
  ['half of it', office, at('09:00', '13:30'), 'none', true],
  ['looked in', office, at('10:00', '10:20'), 'none', false],
  ['the morning, and has it off', office, at('09:00', '13:30'), 'first', true],
  ['the morning, and has the afternoon off', office, at('09:00', '13:30'), 'second', false],
  ['on through the afternoon off', office, at('09:00', '18:00'), 'second', true],
  ['ill at eleven, still there', office, at('09:00'), 'none', false, 11 * 60],
  ['never checked out', office, at('09:00'), 'none', true],
  ['hours at any time, half of them', anyDays, at('14:00', '18:30'), 'second', false],
  ['ten minutes on a day off', dayOff, at('10:00', '10:10'), 'none', false],
])('worked beside leave: %s', (_, plan, stay, half, expected, now = LONG_PAST) => {
  // With no share of the week, plans without minutes fall back to an ordinary day of 480.
  expect(isWorked({ plan, stay, now, weekShare: 0 }, half)).toBe(expected)
})

/** Times on a clock; one before the check-in is the next morning's. */
function at(came: string, left?: string, ...breaks: string[]): Stay {
  const start = minutesOfTime(came)
  // Adds one day at most, and never to the check-in itself. With a check-in at 21:55, 06:05
  // becomes 1805. A check-in after midnight has to be written in minutes, as the row with 1470
  // does.
  const later = (time: string) => minutesOfTime(time) + (minutesOfTime(time) < start ? 1440 : 0)
  return {
    in: start,
    out: left ? later(left) : undefined,
    breaks: breaks.map(each => {
      const [from = '', to = ''] = each.split('-')
      // Both ends are moved on their own, so a break may run over midnight.
      return { from: later(from), to: later(to) }
    }),
  }
}

function planned(blocks: [string, string][], changed: Partial<WorkPattern> = {}): DayPlan {
  // Changes go in before the minutes are counted, so a different break also changes the planned
  // hours.
  const pattern = { ...body('fixed'), ...changed }
  const day: PatternDay = { on: true, segments: blocks.map(([start, end]) => ({ start, end })) }
  // `work` together with a day and a pattern is what gives a plan a shift to be late for or to
  // leave early.
  return { state: 'work', day, pattern, minutes: minutesOfDay(pattern, day) }
}

function body(arrangement: Arrangement) {
  return toServerPattern(newPatternBody(arrangement, [5]), [])
}
