import { expect, test } from 'vitest'
import { balanceDaysText, readDays } from './balance-days'

test.each([
  ['+2', 2],
  ['−1.5', -1.5],
  ['–1.5', -1.5],
  ['-400', -400],
  ['1,5', undefined],
  ['0', undefined],
  ['401', undefined],
  ['two', undefined],
  ['', undefined],
])('days typed as "%s"', (text, days) => expect(readDays(text)).toBe(days))

test('balances read as days', () =>
  expect([1, -1, 2.25, 0].map(balanceDaysText)).toEqual(['1 day', '-1 day', '2.3 days', '0 days']))
