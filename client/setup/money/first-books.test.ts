/*
 * Checks the dates that firstBooks suggests and when isDayNeeded asks for the incorporation day.
 * The table runs through year ends, ways of starting and first periods against one fixed today,
 * 2024-12-20, so the results don't depend on the clock. The last test covers a day that the user
 * typed because the company's details lack it.
 */
import { expect, test } from 'vitest'
import type { FirstYear } from '../../../model/money/setup'
import type { OnboardState, StartAnswer } from '../../../model/setup/setup'
import { firstBooks, isDayNeeded } from './first-books'

/**
 * Builds just what the two functions read: today, the company's fields and the answer to the start
 * question. The cast stands for the rest of the state.
 */
const stateOf = (fields: Record<string, string>, how: StartAnswer['how'], today = '2024-12-20') =>
  ({
    today,
    company: { name: '', fields },
    sections: { money: { steps: [{ id: 'start', data: { how } }] } },
  }) as unknown as OnboardState

test.each<[string, string, StartAnswer['how'], FirstYear, object]>([
  // incorporated, how the year ends, how it starts, whether the board set a first period
  ['2024-03-10', '30 June', 'tb', 'no', { first_to: '2024-06-30', books_from: '2024-07-01', fy_start: 7 }],
  ['2024-03-10', '30 June', 'catchup', 'no', { first_to: '2024-06-30', books_from: '2024-03-10' }],
  ['2024-06-30', '30 June', 'tb', 'no', { first_to: '2024-06-30', books_from: '2024-07-01' }],
  // its first year isn't over, so that there is nothing to leave out
  ['2024-08-01', '30 June', 'tb', 'no', { first_to: '2025-06-30', books_from: '2024-08-01' }],
  [
    '2024-08-01',
    '31 December',
    'tb',
    'no',
    { first_to: '2024-12-31', books_from: '2024-08-01', fy_start: 1 },
  ],
  ['2024-03-10', '30 June', 'tb', 'yes', { first_to: '2024-09-30', books_from: '2024-10-01' }],
  // nobody begins with nine years to catch up on
  ['2015-03-10', '30 June', 'catchup', 'no', { first_to: '2015-06-30', books_from: '2024-07-01' }],
  ['', '30 June', 'new', 'no', { first_from: '2024-12-20', books_from: '2024-12-20' }],
])(
  'the books of a company of %s with a year to %s, starting with “%s”',
  (day, yearEnd, how, firstYear, dates) => {
    // An empty day leaves the field out altogether, as for a company that never gave one.
    const state = stateOf({ ...(day && { 'Incorporated on': day }), 'Year end': yearEnd }, how)
    // The same `firstEnd` goes into each case but counts only with "yes": there the period ends on
    // 2024-09-30 and the books start a day later. Only the fields listed in a row are compared.
    expect(firstBooks(state, { incorporated: '', firstYear, firstEnd: '2024-09-30' }).dates).toMatchObject(
      dates,
    )
  },
)

test('whoever catches up from statements is asked when the company began, unless it said so', () => {
  const said = { incorporated: '2024-08-01', firstYear: 'no', firstEnd: '' } as const
  const state = stateOf({}, 'catchup')
  // With no year end given, the June year applies. The first year then ends on 2025-06-30, after
  // today, so the typed day is the one possible start.
  expect([isDayNeeded(state), firstBooks(state, said).dates.books_from]).toEqual([true, '2024-08-01'])
  expect(isDayNeeded(stateOf({ 'Incorporated on': '2024-08-01' }, 'catchup'))).toBe(false)
  expect(isDayNeeded(stateOf({}, 'new'))).toBe(false)
})
