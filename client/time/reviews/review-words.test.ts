import { expect, test } from 'vitest'
import type { CheckInWhere } from '../../../model/time/where'
import { distanceText, placeWord } from './review-words'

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
  expect(placeWord({ office: '', home_m: null, acc: 0, ...where } as CheckInWhere)).toBe(words)
})
