/*
 * Pins down how numbers are shortened, shares rounded and signs written, by fixed examples.
 */
import { expect, test } from 'vitest'
import { percentOf, shortNumber, signedFormat, trueMinus } from './numbers'

// The unit is chosen before rounding, so 999,999 stays in lakhs: 9.99999 becomes "10.0", then
// "10".
test.each([
  [0.04, '0'],
  [-0.04, '0'],
  [12.34, '12.3'],
  [999.96, '1000'],
  [1_000, '1K'],
  [1_500, '1.5K'],
  [9_960, '10K'],
  [12_345, '12K'],
  [99_999, '100K'],
  [100_000, '1 L'],
  [150_000, '1.5 L'],
  [999_999, '10 L'],
  [1_234_567, '12 L'],
  [9_999_999, '100 L'],
  [10_000_000, '1 Cr'],
  [123_456_789, '12 Cr'],
  [-1_500, '-1.5K'],
])('%d is short for %s', (n, text) => expect(shortNumber(n)).toBe(text))

// 52.5 rounds up, and a whole of zero gives 0 instead of dividing.
test.each([
  [3, 40, 8],
  [21, 40, 53],
  [3, 0, 0],
])('%d of %d are %d %%', (part, whole, share) => expect(percentOf(part, whole)).toBe(share))

test('signs are those of print', () => {
  expect(trueMinus('-1.5K')).toBe('−1.5K')
  expect([1_500, 0, -1_500].map(signedFormat(shortNumber))).toEqual(['+1.5K', '0', '−1.5K'])
})
