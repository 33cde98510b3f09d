/*
 * Pins down how money is shown, read and calculated, with amounts held as whole hundredths. Tables
 * of cases cover formatting, typed input, and the rounding and sharing that must neither lose nor
 * invent a poisha.
 */
import { describe, expect, test } from 'vitest'
import {
  formatForeign,
  formatMoney,
  groupAmountInput,
  rateNote,
  rateText,
  readAmountInput,
} from './money-text'
import { exchanged, fromTaka, partOf, poisha, splitByWeight } from './poisha'

/**
 * The formatters put a no-break space here, and an ordinary one would fail the exact comparison.
 */
const BLANK = '\u00a0'

describe('an amount reads', () => {
  // The sign is decided after rounding: −49 poisha becomes 0 taka and loses its minus, −50 becomes
  // −1. Compact text rounds to taka before it picks a unit, so 9,999,950 poisha reaches 100,000
  // taka and reads as 1L.
  test.each([
    [123_456_789, {}, '৳12,34,567.89'],
    [123_456_789, { decimals: 0 }, '৳12,34,568'],
    [5, {}, '৳0.05'],
    [5, { decimals: 0 }, '৳0'],
    [-49, { decimals: 0 }, '৳0'],
    [-50, { decimals: 0 }, '−৳1'],
    [-123_456, { sign: 'parens' }, '(৳1,234.56)'],
    [9_999_900, { compact: true }, '৳99,999'],
    [9_999_950, { compact: true }, '৳1L'],
    [12_345_678, { compact: true }, '৳1.2L'],
    [1_000_000_000, { compact: true }, '৳1Cr'],
    [12_340_000_000_000, { compact: true }, '৳12,340Cr'],
    [123_456_789, { language: 'bn' }, `১২,৩৪,৫৬৭.৮৯${BLANK}৳`],
    [12_345_678, { language: 'bn', compact: true }, `১.২${BLANK}লাখ${BLANK}৳`],
  ] as const)('%s poisha, %j: %s', (amount, look, text) => {
    expect(formatMoney(poisha(amount), look)).toBe(text)
  })

  test('at any size, to the last poisha, and never one that is no amount', () => {
    // A bigint skips the conversion through `poisha`, so digits beyond a number's precision
    // survive; NaN goes through it and throws.
    expect(formatMoney(10n ** 20n + 1n)).toBe('৳10,00,00,00,00,00,00,00,000.01')
    expect(() => formatMoney(Number.NaN as never)).toThrow('Not a whole number of poisha: NaN')
  })

  test('in other currencies, with the rate of its day', () => {
    expect([formatForeign('USD', -123_456), formatForeign('SGD', 100)]).toEqual([
      '$1,234.56',
      `SGD${BLANK}1.00`,
    ])
    expect(['117.5', '117.5000', '117', '117.12345'].map(rateText)).toEqual([
      '117.50',
      '117.50',
      '117.00',
      '117.12345',
    ])
    expect(rateNote('115', '2025-01-03')).toBe('at 115.00 on 3 Jan 2025')
  })
})

// Reading is strict: a digit must come before the point and at most two after it, and zero or a
// minus gives undefined.
test.each([
  ['1,000.5', 100_050],
  ['৳ ১২,০০০', 1_200_000],
  ['12.', 1200],
  ['0', undefined],
  ['.5', undefined],
  ['−5', undefined],
  ['1.234', undefined],
])('"%s" is read as %s poisha', (typed, amount) => {
  expect(readAmountInput(typed)).toBe(amount)
})

// Unfinished input must stay editable, so a lone point shows as "0." and further points are
// dropped.
test.each([
  ['1234567.891', '12,34,567.89'],
  ['0012', '12'],
  ['.5', '0.5'],
  ['.', '0.'],
  ['1.2.3', '1.23'],
  ['taka', ''],
])('while typing, "%s" shows as "%s"', (typed, shown) => {
  expect(groupAmountInput(typed)).toBe(shown)
})

describe('arithmetic loses no poisha', () => {
  // Halves round away from zero: 15 % of 3330 is 499.5 and gives 500, while −0.5 gives −1.
  test.each([
    ['taka with a fraction that no number holds exactly', fromTaka(1.005), 101],
    ['less than nothing', fromTaka(-1.005), -101],
    ['15 % VAT on 33.33, half up', partOf(poisha(3330), 1500), 500],
    ['a part of an amount whose product is too large for a number', partOf(poisha(9e15), 9999), 8.9991e15],
    ['1,234.56 dollars at 117.12345', exchanged(123_456, '117.12345'), 14_459_593],
    ['a cent kept back from a refund', exchanged(-1, '0.5'), -1],
  ])('%s', (_case, amount, expected) => {
    expect(amount).toBe(expected)
  })

  // Shares add up to the amount exactly: 100 over three equal weights leaves 1 over, which the
  // first share takes.
  test.each([
    [100, [1, 1, 1], [34, 33, 33]],
    [-100, [1, 1, 1], [-34, -33, -33]],
    [101, [50, 30, 20], [51, 30, 20]],
    [5, [0, 1, 0], [0, 5, 0]],
    [0, [1, 2], [0, 0]],
  ])('%s poisha shared by %j', (amount, weights, shares) => {
    expect(splitByWeight(poisha(amount), weights)).toEqual(shares)
  })
})
