/*
 * Pins the exact wording and rounding of the hours texts, the steps of the shading scale and the
 * file name of a downloaded record. The functions are called with plain values, so nothing has to
 * be rendered or loaded first.
 */
import { expect, test } from 'vitest'
import type { HoursTotals } from '../../../model/time/hours'
import { hoursText, measureLines, shareBand, weekSpanText } from './hours-words'
import { recordFileName, type WithPeriod } from './record/record-table'

// 119.6 is rounded to 120 before it is split into hours and minutes, so it reads "2h"; 6030
// minutes are 100.5 hours and read "101h".
test('hours are short, and whole from a hundred on', () => {
  expect([45, 120, 125, 119.6, 6030, 74_040].map(hoursText)).toEqual([
    '45m',
    '2h',
    '2h 5m',
    '2h',
    '101h',
    '1,234h',
  ])
  expect(weekSpanText('2026-12-05', '2026-12-11')).toBe('5 to 11 Dec')
  expect(weekSpanText('2026-11-28', '2026-12-04')).toBe('28 Nov to 4 Dec')
})

test('a share of the expected hours has a step of the scale', () => {
  // The last two pairs sit on either side of the 1.05 limit: 500 / 480 is about 1.04 and stays at
  // 5, 510 / 480 is about 1.06 and gets 6.
  const bands = [
    [0, 0],
    [30, 0],
    [1, 480],
    [480, 480],
    [500, 480],
    [510, 480],
  ].map(([worked = 0, expected = 0]) => shareBand(worked, expected))
  expect(bands).toEqual([0, 6, 1, 5, 5, 6])
})

test('the lines tell weekly hours apart, for one and for several', () => {
  // The cast lets fields be left out; measureLines treats the missing counts it meets here as
  // zero.
  const none = { people: 1, weeklyPeople: 0, came: 0, sched: 0, expectedMin: 0 } as HoursTotals
  expect(measureLines({ ...none, weeklyPeople: 1 })).toEqual({
    hours: 'Nothing expected yet',
    attendance: 'No set working days: on weekly hours, judged on hours',
    onTime: 'No set start times: 1 on weekly hours',
  })
  const several = {
    ...none,
    people: 3,
    setPeople: 2,
    weeklyPeople: 1,
    sched: 10,
    attended: 9,
    came: 9,
    onTime: 7,
  }
  expect(measureLines(several)).toEqual({
    hours: 'Nothing expected yet · 3 people: 2 on set hours, 1 on weekly hours',
    attendance: '9 of 10 working days present · 1 on weekly hours is judged on hours',
    onTime: '7 of 9 days in on time · 1 on weekly hours have no start time',
  })
})

test.each([
  ['Md. Abdul Karim', 'md-abdul-karim'],
  ['মোহাম্মদ আলী', 'মোহাম্মদ-আলী'],
])('the file of the days of %s tells whose they are', (name, told) => {
  const record = { person: { name }, period: { from: '2026-12-01', to: '2026-12-31' } } as WithPeriod
  expect(recordFileName(record)).toBe(`attendance-${told}-2026-12-01-to-2026-12-31`)
})
