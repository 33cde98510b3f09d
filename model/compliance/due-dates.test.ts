/*
 * Checks how due codes turn into dates, against a calendar where Friday, Saturday and 16 December
 * are off. The first table runs whole schedules through occurrencesOf and compares the rows as
 * short strings; the second gives fitsFrequency codes that it must refuse. The dates are fixed, so
 * the results don't depend on the day the tests run.
 */
import { expect, test } from 'vitest'
import { weekdayOf } from '../dates'
import { type DueFrequency, fitsFrequency } from './due-code'
import { occurrencesOf, type Schedule } from './due-dates'

/** Weekends on Friday and Saturday, and Victory Day. */
const isWorkday = (day: string) => weekdayOf(day) < 5 && day !== '2026-12-16'

/**
 * The defaults come first in the spread, so a case names just what differs from a monthly schedule
 * that moves to the next working day. Empty parts are dropped: a "Once" row is a bare date, and a
 * third part appears only where an opening day was found.
 */
const due = (schedule: Partial<Schedule>, from: string, to: string) =>
  occurrencesOf(
    { rep: 'Monthly', rule: '', opens: '', shift: 'Next working day', ...schedule },
    { from, to, isWorkday },
  ).map(({ per, due, opens }) => [per, due, opens].filter(Boolean).join(' '))

// Both ends of the range are tested on the shifted day. With "M+1 D14" from 15 October,
// September's 14 October is already past, while October's 14 November moves over the weekend to
// the 15th.
test.each<[Partial<Schedule>, string, string, string[]]>([
  // the 14th of November 2026 is a Saturday
  [{ rule: 'M+1 D14' }, '2026-10-15', '2026-12-31', ['Oct 2026 2026-11-15', 'Nov 2026 2026-12-14']],
  [{ rule: 'M+1 D14', shift: 'Working day before' }, '2026-11-01', '2026-11-30', ['Oct 2026 2026-11-12']],
  [{ rule: 'M+0 Dlast', shift: 'Keep the date' }, '2027-02-01', '2027-02-28', ['Feb 2027 2027-02-28']],
  [{ rule: 'M+1 D31', shift: 'Keep the date' }, '2027-02-01', '2027-02-28', ['Jan 2027 2027-02-28']],
  [
    { rep: 'Quarterly', rule: 'Q+1 D15' },
    '2026-07-01',
    '2027-06-30',
    [
      'Q4 FY 2025-26 2026-07-15',
      'Q1 FY 2026-27 2026-10-15',
      'Q2 FY 2026-27 2027-01-17',
      'Q3 FY 2026-27 2027-04-15',
    ],
  ],
  [
    { rep: 'Half-yearly', rule: 'H+1 D31' },
    '2026-07-01',
    '2027-06-30',
    ['H2 FY 2025-26 2026-08-02', 'H1 FY 2026-27 2027-01-31'],
  ],
  [
    { rep: 'Yearly', rule: 'Y 12-16', opens: 'Y 07-01' },
    '2026-07-01',
    '2027-06-30',
    ['2026 2026-12-17 2026-07-01'],
  ],
  [
    { rep: 'Yearly', rule: 'Y 03-15', opens: 'Y 07-01' },
    '2026-07-01',
    '2027-06-30',
    ['2027 2027-03-15 2026-07-01'],
  ],
  [
    { rep: 'Every 5 years', rule: '2024-02-29', shift: 'Keep the date' },
    '2026-01-01',
    '2036-12-31',
    ['2029 2029-02-28', '2034 2034-02-28'],
  ],
  [{ rep: 'Once', rule: '2026-12-16' }, '2026-12-16', '2027-12-16', ['2026-12-17']],
  [{ rep: 'When it happens', rule: '' }, '2026-01-01', '2027-12-31', []],
  // due on the Sunday after what the law names as a Saturday, or as the last day of a year
  [{ rule: 'M+1 D14' }, '2026-11-15', '2026-11-30', ['Oct 2026 2026-11-15']],
  [{ rep: 'Yearly', rule: 'Y 12-31' }, '2028-01-01', '2028-02-01', ['2027 2028-01-02']],
  [
    { rep: 'Quarterly', rule: 'Q+1 D25', opens: 'Q+0 Dlast', since: '2026-11-29' },
    '2026-12-01',
    '2027-02-28',
    ['Q2 FY 2026-27 2027-01-25 2026-12-31'],
  ],
  // nothing begins after it is due
  [{ rule: 'M+1 D10', opens: 'M+1 D20' }, '2026-11-01', '2026-11-30', ['Oct 2026 2026-11-10']],
  // the months before a company began aren't asked of it
  [{ rule: 'M+1 D7', since: '2026-12-02' }, '2026-12-01', '2027-01-31', ['Dec 2026 2027-01-07']],
])('%j between %s and %s', (schedule, from, to, expected) => {
  // Order and number count too: an extra, missing or swapped occurrence fails the case.
  expect(due(schedule, from, to)).toEqual(expected)
})

// Months 0 and 13, days 0 and 32 and a huge offset are out of range; "M+1 D15" has the monthly
// letter under a quarterly frequency, and 30 February only looks like a date.
test.each<[DueFrequency, string]>([
  ['Yearly', 'Y 13-01'],
  ['Yearly', 'Y 00-10'],
  ['Yearly', 'Y 06-32'],
  ['Monthly', 'M+1 D0'],
  ['Monthly', 'M+9999999999 D1'],
  ['Quarterly', 'M+1 D15'],
  ['Once', '2026-02-30'],
])('%s has no day in “%s”', (rep, code) => expect(fitsFrequency(rep, code)).toBe(false))
