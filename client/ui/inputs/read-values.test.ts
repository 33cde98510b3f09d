/*
 * Pins down which spellings the readers for durations, times, numbers, days and months take, and
 * that other text gives undefined instead of a guess. Days and months are read against a fixed
 * today, so the results don't move with the calendar.
 */
import { expect, test } from 'vitest'
import { readDay, readDuration, readMonth, readNumber, readTime } from './read-values'

test('durations read as people write them', () => {
  const written = ['7.5', '7:30', '7h30', '7 hours 30 minutes', '7,5']
  expect(written.map(text => readDuration(text, 'hours'))).toEqual([450, 450, 450, 450, 450])
  // 7:75 fails since minutes after a colon must stay below 60; 8:3 is 8 * 60 + 3 = 483.
  expect(['90m', '7:75', '8:3', 'long', ''].map(text => readDuration(text, 'hours'))).toEqual([
    90,
    undefined,
    483,
    undefined,
    undefined,
  ])
  expect(['45', '1h'].map(text => readDuration(text, 'minutes'))).toEqual([45, 60])
})

// 12am is 12 % 12 = 0, and 13pm fails because a half of the day needs an hour from 1 to 12.
test.each([
  ['9', '09:00'],
  ['930', '09:30'],
  ['9.30', '09:30'],
  ['9h30', '09:30'],
  ['5:30pm', '17:30'],
  ['5:30 p.m.', '17:30'],
  ['12:00 pm', '12:00'],
  ['12am', '00:00'],
  ['7:5', '07:05'],
  ['1730', '17:30'],
  ['13pm', undefined],
  ['24:00', undefined],
  ['noon', undefined],
])('the time "%s"', (text, time) => expect(readTime(text)).toBe(time))

test('numbers', () =>
  expect([' 3 ', '2.5', '-1', 'x'].map(readNumber)).toEqual([3, 2.5, undefined, undefined]))

// Two-digit years end at 2036 here: 98 gives 2036 - (2036 - 98) % 100 = 1998.
test.each([
  ['24 Dec 2026', '2026-12-24'],
  ['24 december', '2026-12-24'],
  ['3rd Mar, 2025', '2025-03-03'],
  ['5/1/27', '2027-01-05'],
  ['4.3.98', '1998-03-04'],
  ['24/12', '2026-12-24'],
  ['04031998', '1998-03-04'],
  ['2026-12-24', '2026-12-24'],
  ['31/6/2026', undefined],
  ['24', undefined],
  ['1224', undefined],
  ['24/13/2026', undefined],
  ['tomorrow', undefined],
])('the day "%s"', (text, day) => expect(readDay(text, '2026-12-23')).toBe(day))

test.each([
  ['Oct 2026', '2026-10'],
  ['october 26', '2026-10'],
  ['10/2026', '2026-10'],
  ['102026', '2026-10'],
  ['2026-10', '2026-10'],
  ['2026 Oct', '2026-10'],
  ['oct', '2026-10'],
  ['13/2026', undefined],
  ['2026', undefined],
  ['5 Oct 2026', undefined],
  ['5/10/2026', undefined],
])('the month "%s"', (text, month) => expect(readMonth(text, '2026-12-23')).toBe(month))

// August 2027 is ahead of January 2027 and no digit was typed, so twelve months come off.
test('a month without its year is the last one of that name', () =>
  expect(readMonth('aug', '2027-01-31')).toBe('2026-08'))
