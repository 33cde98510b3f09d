/*
 * Checks which periods are owed after a company changes its setup answers, goes back on them, or
 * puts a mistake right. `say` moves the clock to a day and saves the answers, and `owed` then
 * lists the open tasks as period and legal day. The order of the `say` calls is what is tested, as
 * an answer's effect depends on those before it and on the time between them. The company starts
 * without a setup, so the first `say` of a test makes its tasks.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { SetupAnswers } from '../../model/compliance/setup'
import { addDays } from '../../model/dates'
import { openStaffedCompany, type StaffedCompany } from '../testing'
import { Tasks } from './tasks/task-records'
import { ANSWERS } from './testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

const VAT_RETURNS = ['OB-003', 'OB-004']
/**
 * Tracking starts on the first day of a quarter, so June's return, due on 15 July, is still among
 * what is owed.
 */
const QUARTERLY: SetupAnswers = {
  ...ANSWERS,
  incorporated: '2020-02-10',
  vat: true,
  vatReturns: 'quarterly',
  trackFrom: '2026-07-01',
}
const MONTHLY = { ...QUARTERLY, vatReturns: 'monthly' } as const

/** Says it as an owner does on a day. */
const say = (day: string, answers: SetupAnswers) => {
  // 04:00 UTC is 10:00 in Bangladesh, so the day is the same in both.
  company.clock.now = new Date(`${day}T04:00:00Z`)
  return company.as('ayesha').rpc('legacy:apiKxSetup', answers)
}

/** The periods that are still owed, in the order of their days. */
const owed = (...rules: string[]) =>
  company.inside(call =>
    call
      .records(Tasks)
      .find({ rid: { in: rules }, isOpen: true }, { by: 'due' })
      .map(({ per, legal }) => `${per}: ${legal}`),
  )

// October to December had begun by 20 October, so that quarter stays whole and the months start
// with January, due on 15 February.
test('VAT returns that become monthly do so with the next quarter, and no month is left out or asked for twice', async () => {
  await say('2026-07-01', QUARTERLY)
  expect(owed(...VAT_RETURNS).slice(0, 3)).toEqual([
    'Jun 2026: 2026-07-15',
    'Q1 FY 2026-27: 2026-10-15',
    'Q2 FY 2026-27: 2027-01-15',
  ])
  const untilNewYear = owed(...VAT_RETURNS).slice(0, 3)
  const thenMonthly = [...untilNewYear, 'Jan 2027: 2027-02-15', 'Feb 2027: 2027-03-15']
  await say('2026-10-20', MONTHLY)
  expect(owed(...VAT_RETURNS).slice(0, 5)).toEqual(thenMonthly)
  // thought better of it, and then not
  await say('2026-11-20', QUARTERLY)
  // January to March hasn't begun yet, so its months give way to the quarter again.
  expect(owed(...VAT_RETURNS).slice(0, 4)).toEqual([...untilNewYear, 'Q3 FY 2026-27: 2027-04-15'])
  await say('2026-12-20', MONTHLY)
  expect(owed(...VAT_RETURNS).slice(0, 5)).toEqual(thenMonthly)
  // Goes on to February, when the quarter from January has begun by month. March therefore stays a
  // month, and the first quarter after it is April to June, due on 15 July.
  await company.pass({ days: 60 })
  await say('2027-02-20', QUARTERLY)
  expect(owed(...VAT_RETURNS).slice(0, 7)).toEqual([
    ...thenMonthly,
    'Mar 2027: 2027-04-15',
    'Q4 FY 2026-27: 2027-07-15',
  ])
})

test('whoever files VAT returns by month has those of the quarters as well', async () => {
  await say('2026-07-01', MONTHLY)
  const { ayesha } = company.ids
  company.inside(call => {
    for (const { id } of call.records(Tasks).find({ rid: { in: VAT_RETURNS } }))
      call.records(Tasks).change(id, { owner: ayesha })
  })
  await say('2026-08-20', QUARTERLY)
  // The quarters are new tasks under another obligation, and must still have the owner that the
  // months had.
  const owners = company.inside(call => call.records(Tasks).find({ rid: 'OB-003', isOpen: true }))
  // `every` is true of an empty list, so there must be something to check.
  expect(owners.length).toBeGreaterThan(1)
  expect(owners.every(({ owner }) => owner === ayesha)).toBe(true)
})

test('a company that no longer has to still owes what it did for the month and the quarter that had begun', async () => {
  const taxes = { ...QUARTERLY, trackFrom: '2026-12-01', rent: true, salaries: true }
  const none = { ...taxes, vat: false, rent: false, salaries: false }
  const monthly = ['OB-002', 'OB-007']
  await say('2026-12-01', taxes)
  await say('2026-12-20', none)
  // On 20 December the quarter and the month have both begun, so both stay owed after the answers
  // turn to no.
  expect(owed(...VAT_RETURNS)).toEqual(['Q2 FY 2026-27: 2027-01-15'])
  // Each month comes twice because the two obligations have the same legal day.
  expect(owed(...monthly)).toEqual([
    ...['Nov 2026: 2026-12-14', 'Nov 2026: 2026-12-14'],
    ...['Dec 2026: 2027-01-14', 'Dec 2026: 2027-01-14'],
  ])
  const left = owed(...VAT_RETURNS, ...monthly)
  // it was a mistake, and is one again on the same day
  await say('2027-01-03', taxes)
  // The quarter is over by 3 January, but saying yes again must not lose it.
  expect(owed(...VAT_RETURNS)).toContain('Q2 FY 2026-27: 2027-01-15')
  await say('2027-01-03', none)
  // The second no on the same day must leave exactly what the first one left, with nothing
  // doubled.
  expect(owed(...VAT_RETURNS, ...monthly)).toEqual(left)
})

const YEARLY = ['OB-010', 'OB-014']

// Each row has the year end said first, the day it changes, and what is owed before and after. A
// change from June to December leaves a short year, July to December 2026, with days of its own in
// September 2027. A change from December to June leaves January to June 2027, due on 31 December
// 2027.
test.each<[string, SetupAnswers['yearEnd'], string, string[], string[]]>([
  [
    'to December in March',
    '30 June',
    '2027-03-10',
    ['2026: 2026-12-31', '2027: 2027-03-15', '2027: 2027-12-31', '2028: 2028-03-15'],
    [
      '2026: 2026-12-31',
      '2027: 2027-03-15',
      'Jul to Dec 2026: 2027-09-15',
      'Jul to Dec 2026: 2027-09-30',
      '2028: 2028-09-15',
    ],
  ],
  [
    'to June in January',
    '31 December',
    '2027-01-10',
    ['2026: 2026-09-15', '2026: 2026-09-30', '2027: 2027-09-15', '2027: 2027-09-30'],
    [
      '2026: 2026-09-15',
      '2026: 2026-09-30',
      '2027: 2027-09-15',
      '2027: 2027-09-30',
      'Jan to Jun 2027: 2027-12-31',
    ],
  ],
])('an income year that is over keeps its days: %s', async (_, yearEnd, day, before, after) => {
  const other = yearEnd === '30 June' ? '31 December' : '30 June'
  const answers = { ...QUARTERLY, yearEnd }
  await say('2026-08-01', answers)
  // Changes an answer other than the year end first, so `before` is known to hold on that same
  // day.
  await say(day, { ...answers, employees: 3 })
  expect(owed(...YEARLY)).toEqual(before)
  await say(day, { ...answers, yearEnd: other })
  expect(owed(...YEARLY)).toEqual(after)
  // it was a mistake, and is one again
  await say(day, answers)
  // Going back must bring the old days again and leave no short year behind.
  expect(owed(...YEARLY)).toEqual(before)
  await say(day, { ...answers, yearEnd: other })
  // Here the way back comes a day later instead of on the same day.
  await say(addDays(day, 1), answers)
  expect(owed(...YEARLY)).toEqual(before)
})

// Two changes far apart give two short years, July to December 2026 and January to June 2028, and
// the second must not wipe out the days of the first.
test('an income year that ended by the other answer keeps its days as well', async () => {
  await say('2026-08-01', { ...QUARTERLY, yearEnd: '30 June' })
  await say('2027-03-10', { ...QUARTERLY, yearEnd: '31 December' })
  await say('2028-01-10', { ...QUARTERLY, yearEnd: '30 June' })
  expect(owed(...YEARLY)).toEqual([
    '2026: 2026-12-31',
    '2027: 2027-03-15',
    'Jul to Dec 2026: 2027-09-15',
    'Jul to Dec 2026: 2027-09-30',
    '2028: 2028-09-15',
    '2028: 2028-09-30',
    'Jan to Jun 2028: 2028-12-31',
  ])
})

type Said = [day: string, change: Partial<SetupAnswers>]

// The answers are 4, 4 and 19 days apart in the first three rows. In the last one the December
// answer stands for 16 days; though 31 December passes meanwhile, no short year from July to
// December may appear.
test.each<[string, Said[], string[]]>([
  [
    'to December within days',
    [
      ['2026-08-01', { yearEnd: '30 June' }],
      ['2026-08-05', { yearEnd: '31 December' }],
    ],
    ['2026: 2026-09-15', '2026: 2026-09-30', '2027: 2027-09-15'],
  ],
  [
    'to June within days',
    [
      ['2026-08-01', { yearEnd: '31 December' }],
      ['2026-08-05', { yearEnd: '30 June' }],
    ],
    ['2026: 2026-12-31', '2027: 2027-03-15'],
  ],
  [
    'to December, whose return was due meanwhile',
    [
      ['2026-09-01', { yearEnd: '30 June' }],
      ['2026-09-20', { yearEnd: '31 December' }],
    ],
    ['2026: 2026-09-15', '2026: 2026-09-30', '2027: 2027-09-15', '2027: 2027-09-30'],
  ],
  [
    'back to June, after a December that ended no year',
    [
      ['2026-08-01', { yearEnd: '30 June' }],
      ['2026-12-20', { yearEnd: '31 December' }],
      ['2027-01-05', { yearEnd: '30 June' }],
    ],
    ['2026: 2026-12-31', '2027: 2027-03-15', '2027: 2027-12-31'],
  ],
])('an income year that is put right within 30 days was never another one: %s', async (_, said, expected) => {
  // A change is laid over `QUARTERLY`, not over the step before it.
  for (const [day, change] of said) await say(day, { ...QUARTERLY, ...change })
  expect(owed(...YEARLY)).toEqual(expected)
})

const summer = ['Jun 2026: 2026-07-15', 'Jul 2026: 2026-08-15', 'Aug 2026: 2026-09-15']

test('VAT returns that were said to be quarterly by mistake are owed for every month, also for those that are over', async () => {
  await say('2026-08-16', QUARTERLY)
  // Four days after the first answer this counts as putting it right, so July is owed as a month
  // although its quarter had begun.
  await say('2026-08-20', MONTHLY)
  expect(owed(...VAT_RETURNS).slice(0, 3)).toEqual(summer)
  await say('2026-08-21', QUARTERLY)
  expect(owed(...VAT_RETURNS).slice(0, 2)).toEqual(['Jun 2026: 2026-07-15', 'Q1 FY 2026-27: 2026-10-15'])
  await say('2026-08-22', MONTHLY)
  expect(owed(...VAT_RETURNS).slice(0, 3)).toEqual(summer)
  // a mistake of another time
  await say('2026-09-25', QUARTERLY)
  await say('2026-10-12', MONTHLY)
  expect(owed(...VAT_RETURNS).slice(0, 6)).toEqual([
    ...summer,
    ...['Sep 2026: 2026-10-15', 'Oct 2026: 2026-11-15', 'Nov 2026: 2026-12-15'],
  ])
})

// The rows give the wrong answer, the right one, the periods filed in between, and the first two
// owed afterwards. With the quarter filed, its three months are not asked for, and October comes
// next. With all three months filed, the quarter isn't asked for either; with July alone, it still
// is.
test.each<[SetupAnswers, SetupAnswers, string[], string[]]>([
  [QUARTERLY, MONTHLY, ['Q1 FY 2026-27'], ['Jun 2026: 2026-07-15', 'Oct 2026: 2026-11-15']],
  [
    MONTHLY,
    QUARTERLY,
    ['Jul 2026', 'Aug 2026', 'Sep 2026'],
    ['Jun 2026: 2026-07-15', 'Q2 FY 2026-27: 2027-01-15'],
  ],
  // of August and September nobody has told anything yet
  [MONTHLY, QUARTERLY, ['Jul 2026'], ['Jun 2026: 2026-07-15', 'Q1 FY 2026-27: 2026-10-15']],
])(
  'nobody files a second time for what was filed before the answer was put right: %#',
  async (wrong, right, done, next) => {
    await say('2026-10-12', wrong)
    company.inside(call => {
      for (const { id, per } of call.records(Tasks).find({ rid: { in: VAT_RETURNS } }))
        if (done.includes(per)) call.records(Tasks).change(id, { st: 'Done', doneBy: company.ids.ayesha })
    })
    await say('2026-10-16', right)
    // The result must also hold a day later, not just right after the answer.
    await company.pass({ days: 1 })
    expect(owed(...VAT_RETURNS).slice(0, 2)).toEqual(next)
  },
)
