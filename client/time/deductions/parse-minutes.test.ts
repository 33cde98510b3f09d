/*
 * Pins down which spellings of a length are read, which give 0, and how minutes are put in words.
 */
import { expect, test } from 'vitest'
import { minutesLong, parseMinutes } from './parse-minutes'

test('time is read however people write it', () => {
  const read = [
    '45',
    '45m',
    '45 min',
    '1:30',
    '1h30',
    '1.5h',
    '2 hrs 15 min',
    '1:75',
    '1.5',
    'soon',
    '10000',
    '',
  ]
  // The zeros are 75 minutes on a clock, a decimal without a unit, a word, five digits and
  // nothing.
  expect(read.map(parseMinutes)).toEqual([45, 45, 45, 90, 90, 90, 135, 0, 0, 0, 0, 0])
  expect([1, 45, 60, 90, 120].map(minutesLong)).toEqual([
    '1 minute',
    '45 minutes',
    '1 hour',
    '1h 30m',
    '2 hours',
  ])
})
