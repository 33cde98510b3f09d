/*
 * Checks the plain functions behind the charts with worked numbers: axis scales, colours, changes
 * between two values, and the spacing of labels.
 */
import { expect, test } from 'vitest'
import { labelStep } from './axis'
import { ordinalColor, seriesColor, shadeColor, spreadColor } from './colors'
import { deltaOf } from './delta'
import { niceScale, niceStep } from './scale'

// Ticks are multiples of one step and reach both ends: 0 to 10 takes steps of 4 and so ends at 12.
test.each([
  [0, 0, [0, 1]],
  [0, 1, [0, 1]],
  [0, 10, [0, 4, 8, 12]],
  [0, 16, [0, 10, 20]],
  [0, 230, [0, 100, 200, 300]],
  [-5, 10, [-8, -4, 0, 4, 8, 12]],
  [-1234, 0, [-1500, -1000, -500, 0]],
])('the axis from %d to %d has round ticks', (lo, hi, ticks) =>
  expect(niceScale(lo, hi)).toEqual({ lo: ticks[0], hi: ticks.at(-1), ticks, signed: lo < 0 }),
)

test('steps are whole', () => {
  // The least step is 1, even for 0.3.
  expect([0.3, 3.33, 5, 6, 18, 23, 40, 70].map(niceStep)).toEqual([1, 4, 5, 10, 20, 25, 50, 100])
})

test('colours past the last are those of "other"', () => {
  expect([0, 7, 8].map(seriesColor)).toEqual(['var(--c1)', 'var(--c8)', 'var(--c-other)'])
  expect([3, 4].map(spreadColor)).toEqual(['var(--c2)', 'var(--c-other)'])
  // Eight steps use the longest ramp, of six, and index 7 stops at its last colour.
  expect([ordinalColor(1, 0), ordinalColor(3, 1), ordinalColor(8, 7)]).toEqual([
    'var(--o4)',
    'var(--o4)',
    'var(--o6)',
  ])
  // A share of 0.01 still gets the faintest shade, and 2 stops at the strongest.
  expect([Number.NaN, -1, 0, 0.01, 0.5, 2].map(shadeColor)).toEqual(
    [0, 0, 0, 1, 3, 6].map(shade => `var(--s${shade})`),
  )
})

// A `before` of 0 or null gives the plain difference, others a percentage of its size: −100 to −50
// is 50% up. Undefined and NaN give no delta.
test.each([
  [5, 0, {}, { text: '+5', up: true, good: true }],
  [-3, 0, {}, { text: '−3', up: false, good: false }],
  [0, 0, {}, { text: '0', up: null, good: null }],
  [4, null, { fmt: (n: number) => `৳${n}` }, { text: '+৳4', up: true, good: true }],
  [90, 100, { lowerIsBetter: true }, { text: '10%', up: false, good: true }],
  [-50, -100, {}, { text: '50%', up: true, good: true }],
  [62.3, 60.1, { asPoints: true }, { text: '2.2 pts', up: true, good: true }],
  [1, undefined, {}, undefined],
  [1, Number.NaN, {}, undefined],
])('from %d, having been %s', (now, before, options, delta) =>
  expect(deltaOf(now, before, options)).toEqual(delta),
)

test('weeks of two years have their names further apart than those of one', () => {
  const weeks = Array.from({ length: 12 }, () => '8 Feb')
  // Twelve weeks on 392 px have about 33 px each, so two make room for 56; the name with a year
  // needs three.
  expect(labelStep(weeks, 392, 56)).toBe(2)
  expect(labelStep(['14 Dec 2026', ...weeks.slice(1)], 392, 56)).toBe(3)
})
