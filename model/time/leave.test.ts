/*
 * Checks three layers of leave arithmetic against one calendar: the days a leave uses, the date
 * some working days later, and a person's balance for a year. The tables run from the simplest
 * function to `leaveBalance`, which builds on `leaveDays` and calls itself for the year before
 * when days are carried. In the last table each row gives just what differs from a default kind
 * and account, so a changed default shifts the numbers of many rows.
 */
import { expect, test } from 'vitest'
import {
  isOpen,
  type LeaveAccount,
  type LeaveRule,
  type LeaveType,
  leaveBalance,
  leaveDays,
  workdayAfter,
} from './leave'

/**
 * Friday is closed, which makes 18 December 2026 a day off; the 16th is a Wednesday and the 24th a
 * Thursday, so only their holiday kind can decide whether they are open.
 */
const company = {
  weeklyOff: [5],
  holidays: [
    { day: '2026-12-16', name: 'Victory Day', kind: 'general' as const },
    { day: '2026-12-24', name: 'Christmas Eve', kind: 'optional' as const },
  ],
}
const works = (day: string) => isOpen(day, company)
/**
 * Terms for the row on changed rules: the carry limit is read from the year the days come from, so
 * 6 applies into 2026 although that year's own limit is 0.
 */
const LAST_YEAR = { amount: 10, carryMax: 6 }
const THIS_YEAR = { amount: 20, carryMax: 0 }

// From the 13th to the 19th lie seven days; without the 16th and the 18th five are left, while
// `per_request` never asks the calendar. The half applies only when start and end are the same
// day, and half of a closed day is 0 / 2.
test.each<[string, LeaveRule, string, string, 'none' | 'first', number]>([
  ['a week leaves out Friday and the holiday', 'yearly', '2026-12-13', '2026-12-19', 'none', 5],
  ['maternity counts every day', 'per_request', '2026-12-13', '2026-12-19', 'none', 7],
  ['half a day', 'yearly', '2026-12-14', '2026-12-14', 'first', 0.5],
  ['half a closed day', 'yearly', '2026-12-18', '2026-12-18', 'first', 0],
  ['a half means nothing over two days', 'yearly', '2026-12-14', '2026-12-15', 'first', 2],
  ['an optional holiday is a working day', 'none', '2026-12-24', '2026-12-24', 'none', 1],
  ['an end before the start', 'yearly', '2026-12-15', '2026-12-14', 'none', 0],
])('%s', (_what, rule, start, end, half, days) =>
  expect(leaveDays(rule, { start, end, half }, works)).toBe(days),
)

// The start itself isn't counted: three days from the 13th are the 14th, 15th and 17th. With no
// open day at all the search runs out after 3 * 7 + 400 steps and falls back to plain calendar
// days.
test.each([
  ['over a holiday', '2026-12-13', 3, works, '2026-12-17'],
  ['over a Friday', '2026-12-17', 1, works, '2026-12-19'],
  ['by the calendar where every weekday is closed', '2026-12-13', 3, () => false, '2026-12-16'],
])('working days are counted %s', (_what, from, count, works, day) =>
  expect(workdayAfter(from, count, works)).toBe(day),
)

// Shares round down to halves: August leaves 13 - 8 = 5 months, 10 * 5 / 12 is 4.17 and gives 4,
// and 100 / 18 is 5.56 and gives 5.5. Carrying recurses back to `since`: from 2024 on, 10 is left,
// then 20, so 20 enters 2026.
test.each<[string, Partial<LeaveType>, Partial<LeaveAccount>, number, Record<string, number | null>]>([
  ['a whole year', {}, {}, 2026, { granted: 10, carried: 0, left: 10 }],
  [
    'a joiner in August gets five twelfths, to the half day',
    {},
    { stays: ['2026-08-20'] },
    2026,
    { granted: 4 },
  ],
  ['nothing before joining', {}, { stays: ['2027-01-01'] }, 2026, { granted: 0, left: 0 }],
  ['earned by work', { rule: 'earned', perDays: 18 }, { workedIn: () => 100 }, 2026, { granted: 5.5 }],
  ['no limit', { rule: 'none' }, {}, 2026, { granted: 0, left: null }],
  [
    'taken, waiting and changed by hand',
    {},
    {
      requests: [
        { start: '2026-12-14', end: '2026-12-15', half: 'none', status: 'approved' },
        { start: '2026-12-20', end: '2026-12-20', half: 'first', status: 'pending' },
      ],
      adjustments: [
        { year: 2026, days: -1.5, on: '2025-01-01' },
        { year: 2025, days: 9, on: '2025-01-01' },
      ],
    },
    2026,
    { taken: 2, pending: 0.5, adjusted: -1.5, left: 6 },
  ],
  [
    'parts of days add up to a whole one',
    { amount: 0 },
    { adjustments: [0.7, 0.1, 0.2].map(days => ({ year: 2026, days, on: '2025-01-01' })) },
    2026,
    { left: 1 },
  ],
  [
    'leave across New Year is charged to both',
    {},
    {
      requests: [{ start: '2026-12-30', end: '2027-01-03', half: 'none', status: 'approved' }],
    },
    2027,
    { taken: 2, left: 8 },
  ],
  [
    'what is left is carried, up to the most',
    { carryMax: 6 },
    { since: 2025 },
    2026,
    { carried: 6, left: 16 },
  ],
  ['carried over several years', { carryMax: 40 }, { since: 2024 }, 2026, { carried: 20 }],
  [
    'what a year gave and carried stays, whatever its kind gives since',
    { amount: 20, carryMax: 0 },
    {
      since: 2025,
      // 2025 leaves 10 days, of which its own limit lets 6 through; with the 20 granted for 2026
      // that makes 26.
      termsIn: year => ({ rule: 'yearly', perDays: 18, ...(year < 2026 ? LAST_YEAR : THIS_YEAR) }),
    },
    2026,
    { granted: 20, carried: 6, left: 26 },
  ],
  [
    'leave keeps the way in which its days were counted',
    {},
    {
      requests: [
        { start: '2026-12-13', end: '2026-12-19', half: 'none', status: 'approved', rule: 'per_request' },
      ],
    },
    2026,
    { taken: 7 },
  ],
  [
    'a debt is not carried',
    { carryMax: 40 },
    { since: 2025, adjustments: [{ year: 2025, days: -30, on: '2025-01-01' }] },
    2026,
    { carried: 0 },
  ],
  [
    'somebody taken on again in October starts anew, and their earlier year stays as it was',
    {},
    {
      stays: ['2025-01-01', '2026-10-04'],
      requests: [{ start: '2026-02-01', end: '2026-02-11', half: 'none', status: 'approved' }],
      adjustments: [{ year: 2026, days: 3, on: '2026-01-05' }],
    },
    2026,
    { granted: 2.5, taken: 0, adjusted: 0, left: 2.5 },
  ],
])('%s', (_what, type, account, year, balance) => {
  const kind = { id: 't', name: 'Casual', rule: 'yearly', amount: 10, carryMax: 0, ...type } as LeaveType
  // `account` is spread last so that a row can replace any default. With `since` at 2026 nothing
  // is carried into that year unless a row sets an earlier one.
  const facts: LeaveAccount = {
    type: kind,
    termsIn: () => kind,
    stays: ['2020-01-01'],
    since: 2026,
    requests: [],
    adjustments: [],
    works,
    workedIn: () => 0,
    ...account,
  }
  // Only the fields a row names are compared; the rest of the balance may hold anything.
  expect(leaveBalance(facts, year)).toMatchObject(balance)
})
