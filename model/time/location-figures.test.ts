/*
 * Checks how days with places are sorted, counted and turned into percentages, and how accuracies
 * are summed up. One list of five rows goes through several functions, because they treat the same
 * row differently: the kind of a day ignores the times, while the counts of places leave out a
 * check-in or check-out whose time is empty.
 */
import { expect, test } from 'vitest'
import {
  accuracyFigures,
  approvedPercent,
  countDays,
  dayKindOf,
  median,
  whereabouts,
} from './location-figures'
import type { LocationRow } from './locations'

const where = (at: string) => ({ at, acc: 10 }) as LocationRow['inWhere']
const row = (changed: Partial<LocationRow>): LocationRow => ({
  personId: '1',
  name: '',
  title: '',
  day: '2026-12-01',
  in: '09:00',
  out: '18:00',
  onBreak: false,
  breakMin: 0,
  workedMin: 480,
  inWhere: null,
  outWhere: null,
  breaks: [],
  ...changed,
})

test('days and shares are counted by what is known of their places', () => {
  // The last row has a place but no check-in time: it is still a home day, yet adds nothing to
  // `measured`.
  const rows = [
    row({ inWhere: where('home'), outWhere: where('elsewhere') }),
    row({ inWhere: where('office'), out: '' }),
    row({ outWhere: where('office') }),
    row({ inWhere: where('unset') }),
    row({ in: '', inWhere: where('home') }),
  ]
  expect(rows.map(dayKindOf)).toEqual(['home', 'office', 'office', 'unknown', 'home'])
  // Measured are two places of the first row and one each of the second and third; only
  // `elsewhere` isn't approved, hence 3 of 4.
  expect(countDays(rows)).toMatchObject({ days: 5, office: 2, home: 2, away: 0, approved: 3, measured: 4 })
  expect(approvedPercent(countDays(rows))).toBe(75)
  // With nothing measured there is no share, rather than 0 percent.
  expect(approvedPercent(countDays([row({ inWhere: where('unset') })]))).toBeUndefined()
  const bothAtHome = row({ inWhere: where('home'), outWhere: where('home') })
  // The first row was at home and elsewhere and counts as away only.
  expect(whereabouts([...rows, bothAtHome])).toEqual({ away: 1, atBase: 3 })
})

test('the middle of an even list lies between two', () => {
  // Each share is rounded by itself, so they needn't add up to 100.
  expect(accuracyFigures([10, 25, 60])).toEqual({ typical: 25, percents: [33, 33, 33] })
  expect(accuracyFigures([])).toBeUndefined()
  // 3.5 rounds up to 4, and an empty list gives 0.
  expect([[12, 30], [40, 5, 8], [3, 4], []].map(median)).toEqual([21, 8, 4, 0])
})
