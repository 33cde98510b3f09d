/*
 * Pins the date and text arithmetic behind lead calls, commission and product names with fixed
 * moments, so no result hangs on the clock. The calling tests share one made-up calendar of days
 * off, and the commission cases vary a single base sale. Most tests are tables whose rows hold the
 * input and the expected outcome.
 */
import { describe, expect, test } from 'vitest'
import { earningsOf, type Sale } from './commission'
import { productForPlan, productLabels } from './products'
import { FIRST_RULES, intoCallingHours, nextTry } from './rules'
import { workWeekOf } from './work-week'

/** Fridays are off, and 17 to 19 December 2026 (Thursday to Saturday) is a holiday. */
const isWorkday = (day: string) =>
  new Date(day).getUTCDay() !== 5 && !['2026-12-17', '2026-12-19'].includes(day)

test('calls fall into calling hours, over days off and holidays', () => {
  // Seconds are added for the call and cut off again, so the cases read as plain minutes.
  const into = (moment: string) => intoCallingHours(`${moment}:00`, FIRST_RULES, isWorkday).slice(0, 16)
  expect(into('2026-12-16T20:59')).toBe('2026-12-16T20:59')
  // Wednesday night before the long weekend
  expect(into('2026-12-16T21:00')).toBe('2026-12-20T09:00')
  // Before opening on a working day the call stays on that day; only from the stop hour on does it
  // go to the next one.
  expect(into('2026-12-20T07:30')).toBe('2026-12-20T09:00')
  expect(into('2026-12-18T12:00')).toBe('2026-12-20T09:00')
})

// Columns are calls made, now and due. In the fourth-try row, 14 + 3 gives the 17th at 17:00, a
// holiday, so the call moves to Sunday the 20th at the opening hour and not at 17:00.
test.each([
  ['the first within five minutes', 0, '2026-12-14T10:00', '2026-12-14T10:05'],
  ['the second after three hours', 1, '2026-12-14T10:10', '2026-12-14T13:00'],
  ['an hour from now, where its time is over', 1, '2026-12-14T15:20', '2026-12-14T16:20'],
  ['the third the next morning', 2, '2026-12-14T14:00', '2026-12-15T11:00'],
  ['the fourth on the third day, which is a holiday', 3, '2026-12-15T11:05', '2026-12-20T09:00'],
  ['the fifth on the sixth day', 4, '2026-12-17T18:00', '2026-12-20T12:00'],
])('a lead of Monday at ten is tried again: %s', (_what, made, now, due) => {
  expect(nextTry(FIRST_RULES, '2026-12-14T10:00:00', made, `${now}:00`, isWorkday)).toBe(`${due}:00`)
})

test('after the last try there is none', () => {
  const now = '2026-12-21T10:00:00'
  expect(nextTry(FIRST_RULES, now, 5, now, isWorkday)).toBeUndefined()
  expect(nextTry({ ...FIRST_RULES, maxTries: 2 }, now, 2, now, isWorkday)).toBeUndefined()
})

describe('commission', () => {
  // 7.5 per cent of 1999 is 149.925, hence the 150 in the cases below.
  const sale: Sale = {
    ...{ lead: '1', seller: 'rafi', product: 'p', plan: 'Pro', price: 1999, billing: 'monthly', rate: 7.5 },
    ...{ paidOn: '2026-08-31', cancelledOn: '', reversedOn: '' },
  }
  const once = { commissionMode: 'once', clawbackDays: 30 } as const
  const recurring = { ...once, commissionMode: 'recurring' } as const
  const told = (more: Partial<Sale>, mode: typeof once | typeof recurring, until = '2026-12-24') =>
    earningsOf({ ...sale, ...more }, mode, until).map(({ day, amount }) => `${day} ${amount}`)

  // With 30 days of clawback, 31 August reaches to 30 September: leaving that day returns both
  // payments, 2 × 150, and leaving on 1 October returns nothing.
  test.each([
    ['once, in whole taka', {}, once, ['2026-08-31 150']],
    // the last day of a shorter month, then the 31st again
    [
      'with each payment of a customer who left after three months',
      { cancelledOn: '2026-11-15' },
      recurring,
      ['2026-08-31 150', '2026-09-30 150', '2026-10-31 150'],
    ],
    [
      'and gives all of it back when they leave on the last day of the period',
      { cancelledOn: '2026-09-30' },
      recurring,
      ['2026-08-31 150', '2026-09-30 150', '2026-09-30 -300'],
    ],
    ['but keeps it when they leave a day later', { cancelledOn: '2026-10-01' }, once, ['2026-08-31 150']],
    [
      'each year for what is paid yearly',
      { billing: 'yearly', paidOn: '2024-02-29' } as const,
      recurring,
      ['2024-02-29 150', '2025-02-28 150', '2026-02-28 150'],
    ],
    ['nothing where the win was taken back', { reversedOn: '2026-09-02' }, recurring, []],
    ['nothing without a price', { price: null }, once, []],
  ])('earns %s', (_what, more, mode, earned) => {
    expect(told(more, mode)).toEqual(earned)
  })
})

test('products of one name are told apart by how they are paid, and found in what people typed', () => {
  const product = (name: string, billing: 'monthly' | 'yearly' | 'once', group = '') => ({
    ...{ name, billing, price: 1, commission: 1, group },
  })
  const products = [
    product('Pro', 'monthly'),
    product('Pro', 'yearly'),
    product('Pro Plus', 'monthly'),
    product('Cement', 'once'),
  ]
  expect(productLabels(products)).toEqual(['Pro · Monthly', 'Pro · Yearly', 'Pro Plus', 'Cement'])
  const found = (plan: string) => products.indexOf(productForPlan(products, plan) as never)
  // "Pro plan, annual" holds only "pro", and "annual" picks the yearly one. "the pro plus one"
  // holds "pro" and "pro plus", and the longer name wins. In "Improved" the letters stand inside a
  // word, so nothing is found and indexOf gives -1.
  expect(['pro · yearly', 'Pro plan, annual', 'the pro plus one', 'Improved'].map(found)).toEqual([
    1, 1, 2, -1,
  ])
})

// With Monday and Friday off, the run from Tuesday has three days and the one from Saturday two,
// so the week starts on 2. Its label still reaches to Sunday, across the Friday off.
test.each([
  [[], 6, 'Saturday to Thursday'],
  [['Fri'], 6, 'Saturday to Thursday'],
  [['Fri', 'Sat'], 0, 'Sunday to Thursday'],
  [['Sat'], 0, 'Sunday to Friday'],
  [['Mon', 'Fri'], 2, 'Tuesday to Sunday'],
])('with %j off, the week begins on day %i: %s', (off, start, label) => {
  expect(workWeekOf(off)).toMatchObject({ start, label })
})
