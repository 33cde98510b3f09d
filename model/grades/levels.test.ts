/*
 * Pins the corner cases of level codes, step tables, typed figures, band ends and gratuity by
 * calling plain functions with literal input. The cases share one blank level and one empty
 * framework, which none of them changes, so they can run in any order.
 */
import { expect, test } from 'vitest'
import type { GradeFrameworkData, GradeLevel, GradeTrack } from './framework'
import { bandPosition, blankLevel, filledSteps } from './levels'
import { isLongServing, linkedPay } from './linked-pay'
import { digitsAmount, parsePercent } from './typed-amounts'

const nothing: GradeFrameworkData = {
  tracks: [],
  splits: [],
  legal: false,
  notes: [],
  sources: [],
  incrementPct: null,
}
const level = blankLevel({ key: 'a', name: 'A', levels: [] }, nothing)
const trackOf = (...codes: string[]): GradeTrack => ({
  key: codes.join(),
  name: '',
  levels: codes.map((code): GradeLevel => ({ ...level, code })),
})

// The number starts one past the count of levels, not past the highest code: three levels give A4
// although A5 exists. With a4 taken in another track, whatever its letter case, A5 is tried, is
// taken too, and A6 comes out. Without leading letters the prefix is L.
test.each([
  { codes: ['A1', 'A2', 'A5'], others: [], next: 'A4' },
  { codes: ['A1', 'A2', 'A5'], others: ['a4'], next: 'A6' },
  { codes: [], others: [], next: 'L1' },
  { codes: ['9'], others: ['L2'], next: 'L3' },
])('after $codes beside $others comes $next', ({ codes, others, next }) => {
  const track = trackOf(...codes)
  expect(blankLevel(track, { ...nothing, tracks: [track, trackOf(...others)] }).code).toBe(next)
})

test('steps rise from what was not rounded, and there are 1 to 40 of them', () => {
  // Raising the rounded 13,890 by 5% would end at 14,580; the unrounded 13,891.5 gives 14,586.075
  // and so 14,590.
  const pay = filledSteps({ ...level.pay, stepPct: null }, 12_000, 5)
  expect(pay).toMatchObject({
    steps: [12_000, 12_600, 13_230, 13_890, 14_590],
    min: 12_000,
    max: 14_590,
    stepPct: 5,
  })
  expect([0, Number.NaN, 100].map(count => filledSteps(pay, 9_000, count).steps.length)).toEqual([10, 10, 40])
})

test.each([
  ['৳ 35,000', 35_000],
  ['1,250.50', 1_251],
  ['১২০০০', 12_000],
  ['none', null],
  ['1.2.3', null],
])('%s is %s taka', (typed, amount) => {
  expect(digitsAmount(typed)).toBe(amount)
})

test('a percent is 100 at most, and the ends of a band belong to it', () => {
  expect([parsePercent('7.5%'), parsePercent('750')]).toEqual([7.5, 100])
  expect([
    bandPosition(30, 30, null),
    bandPosition(29, 30, 50),
    bandPosition(51, null, 50),
    bandPosition(1, null, null),
  ]).toEqual(['in', 'below', 'above', undefined])
})

test.each([
  ['nine years and eleven months', '2026-12-04', 20_000],
  ['ten years', '2027-01-05', 30_000],
])('gratuity a year after %s', (_, day, gratuityPerYear) => {
  // The day that completes 120 months already counts as long service, and a year then brings 1.5
  // times the basic.
  const pay = linkedPay(20_000, { pf: false, pfPct: null }, isLongServing('2017-01-05', day))
  expect(pay).toMatchObject({ gratuityPerYear, festivalBonusCap: 20_000 })
})
