/*
 * Pins down which typed texts readDays accepts: three kinds of minus, but no comma, zero or 401.
 */
import { expect, test } from 'vitest'
import { readDays } from './balance-days'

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
