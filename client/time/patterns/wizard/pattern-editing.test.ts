/*
 * Tests the rules behind the wizard's forms without rendering them: how days are ticked and get
 * their hours, what blocks saving, and when a name follows the hours. Bodies come from
 * `newPatternBody`, so its defaults are part of what the expected values rest on.
 */
import { expect, test } from 'vitest'
import { usualHours, weeklyMinutes, workingDays } from '../../../../model/time/pattern-arithmetic'
import { newPatternBody } from '../../../../model/time/pattern-forms'
import type { TimeSpan } from '../../../../model/time/work-pattern'
import type { BoardPattern } from '../board'
import { patternProblem } from './pattern-checks'
import { draftOf } from './pattern-draft'
import { toggleDay, withDayCount, withUsualHours } from './working-days'

/**
 * Weekdays count from Sunday as 0, so Friday is off and the week starts on Saturday.
 */
const FRIDAY_OFF = { weeklyOff: [5], weekStart: 6 }

test('days a week join and go in the order of the week', () => {
  const flexible = newPatternBody('flex_day', [5])
  const daysFor = (count: number) =>
    workingDays({ ...flexible, days: withDayCount(flexible, count, FRIDAY_OFF) })
  expect(workingDays(flexible)).toEqual([0, 1, 2, 3, 4])
  // The sixth day is Saturday, 6, and not Friday, 5: the weekly day off joins last, at seven.
  expect(daysFor(6)).toEqual([0, 1, 2, 3, 4, 6])
  // Going down, Thursday leaves, the last working day of a week that starts on Saturday.
  expect(daysFor(4)).toEqual([0, 1, 2, 3])
  expect(daysFor(7)).toEqual([0, 1, 2, 3, 4, 5, 6])
})

test('a day switched on again has its hours back', () => {
  const fixed = newPatternBody('fixed', [5])
  const off = { ...fixed, days: toggleDay(fixed, 0) }
  // Switching off changes `on` alone; the blocks stay, which is how the hours can come back.
  expect(off.days[0]).toEqual({ on: false, segments: [{ start: '09:00', end: '18:00' }] })
  expect(toggleDay(off, 0)[0]).toEqual(fixed.days[0])
  // Saturday was not worked before, yet it gets the same hours as Sunday.
  expect(toggleDay(fixed, 6)[6]).toEqual(fixed.days[0])
})

test('with the same hours every day a second block stays, unless it would be worked twice', () => {
  // No break, so the sums below are plain hours between start and end.
  const fixed = { ...newPatternBody('fixed', [5]), breakMin: 0 }
  const evening = { start: '18:00', end: '21:00' }
  const hoursWith = (first: TimeSpan, isSplit: (weekday: number) => boolean) => {
    const days = fixed.days.map((day, weekday) =>
      day.on ? { ...day, segments: isSplit(weekday) ? [first, evening] : [first] } : day,
    )
    const usual = usualHours({ ...fixed, days }) as TimeSpan
    return weeklyMinutes({ ...fixed, days: withUsualHours(days, usual) }) / 60
  }
  // Five days of 9 hours plus one evening of 3 hours make 48: Monday's second block starts when
  // the usual hours end, so it stays.
  expect(hoursWith({ start: '09:00', end: '18:00' }, weekday => weekday === 1)).toBe(5 * 9 + 3)
  // With all days split, 12 hours a day is 09:00 to 21:00 in one block. That already covers the
  // evening, so keeping the second block would count 3 hours twice.
  expect(hoursWith({ start: '09:00', end: '13:00' }, () => true)).toBe(5 * 12)
})

test('what keeps a pattern from being saved', () => {
  const fixed = newPatternBody('fixed', [5])
  const night = { start: '22:00', end: '06:00' }
  const breakWindow = { start: '23:30', end: '00:30' }
  const nights = { ...fixed, days: fixed.days.map(day => (day.on ? { ...day, segments: [night] } : day)) }
  expect(patternProblem(' ', fixed)).toBe('Give the pattern a name.')
  // The same window is refused for day hours and accepted for the night shift below, which shows
  // that crossing midnight is not a problem in itself.
  expect(patternProblem('Office', { ...fixed, breakWindow })).toBe('The break window ends before it starts.')
  expect(patternProblem('Night', { ...nights, breakWindow })).toBe('')
  // One shift picked is fewer than the weeks of the default cycle.
  const rotating = { ...newPatternBody('rotating', [5]), cycle: ['a'] }
  expect(patternProblem('Shifts', rotating)).toBe('Pick a shift for each week of the cycle.')
})

test('a name that was made from the hours follows them when they change, a typed one stays', () => {
  const body = newPatternBody('fixed', [5])
  // The cast lets the test pass just the two fields `draftOf` reads when editing.
  const nameFor = (name: string) =>
    draftOf({ from: 'edit', pattern: { name, body } as BoardPattern }, FRIDAY_OFF).typedName
  // Must match the generated name to the character, en dashes included.
  expect(nameFor('Office 9–6, Sun–Thu')).toBeUndefined()
  expect(nameFor('Head office')).toBe('Head office')
})
