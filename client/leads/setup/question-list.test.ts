/*
 * Checks that answersIn keeps Bengali digit groups whole like Latin ones, and drops blanks.
 */
import { expect, test } from 'vitest'
import { answersIn } from './question-list'

test('answers stand on lines or between commas, and numbers stay whole', () => {
  expect(answersIn('Under 1,00,000, over ১,০০,০০০\n 5 lakh,more\n')).toEqual([
    ...['Under 1,00,000', 'over ১,০০,০০০', '5 lakh', 'more'],
  ])
})
