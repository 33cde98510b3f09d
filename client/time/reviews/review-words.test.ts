/*
 * Checks the words for distances, places, accuracy and breaks. The cases sit at the spots where
 * rounding, missing values or midnight change the text.
 */
import { expect, test } from 'vitest'
import type { ReviewEvent } from '../../../model/time/reviews'
import type { CheckInWhere } from '../../../model/time/where'
import { accuracySentence, breakText, distanceText, placeWord } from './review-words'

// With ±25 m the step is 30, so 340 becomes 11 steps or 330 m. A distance of 4 m rounds to zero
// and is raised to one step, 10 m.
test('distances are never finer than the position', () => {
  const distances: [number, number][] = [
    [340, 25],
    [4, 8],
    [450, 120],
    [1234, 0],
  ]
  expect(distances.map(([metres, acc]) => distanceText(metres, acc))).toEqual([
    '330 m',
    '10 m',
    '480 m',
    '1.2 km',
  ])
})

test.each([
  [{ at: 'office', office: 'Gulshan' }, 'Office · Gulshan'],
  [{ at: 'elsewhere', home_m: 1234, acc: 10 }, 'Elsewhere · 1.2 km from home'],
  [{ at: 'unset' }, 'No home set yet'],
])('%j reads %s', (where, words) => {
  // The defaults stand for a position with no office name and no known home; each case overrides
  // what it needs.
  expect(placeWord({ office: '', home_m: null, acc: 0, ...where } as CheckInWhere)).toBe(words)
})

// The home case rounds 260 m in steps of 40: 6.5 steps go up to 7, which is 280 m.
test.each([
  [
    { at: 'office', office: 'Gulshan', acc: 180 },
    "Accurate only to ±180 m, so we can't tell exactly where this was.",
  ],
  [
    { at: 'home', home_m: 260, acc: 40 },
    'About 280 m from home; the phone was accurate to ±40 m, so it counts as home.',
  ],
  [
    { at: 'elsewhere', home_m: 5400, office_m: 2200, office: 'Gulshan', acc: 20 },
    'About 5.4 km from home and 2.2 km from Gulshan. The phone was likely accurate to ±20 m, so this is outside the home and office areas.',
  ],
  [{ at: 'unset', acc: 20 }, 'Likely accurate to ±20 m.'],
])('%j is explained as %s', (where, words) => {
  expect(accuracySentence({ office: '', home_m: null, office_m: null, ...where } as CheckInWhere)).toBe(words)
})

// From 23:50 to 00:20 is 30 minutes across midnight. The second break ends in the minute it began,
// so it gets no text.
test('a break is as long as the clock went on, also past midnight', () => {
  const timeline = [
    ['in', '20:00'],
    ['break', '23:50'],
    ['back', '00:20'],
    ['break', '02:00'],
    ['back', '02:00'],
  ].map(([kind, at], id) => ({ id: `${id}`, kind, at }) as ReviewEvent)
  expect(timeline.map((_, index) => breakText(timeline, index))).toEqual(['', '', '30m break', '', ''])
})
