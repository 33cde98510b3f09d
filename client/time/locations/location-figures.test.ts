/*
 * Pins down how days, shares and medians are counted, with rows built from one full working day
 * that has no places until a test adds them.
 */
import { expect, test } from 'vitest'
import type { LocationRow } from '../../../model/time/locations'
import { approvedShare, dayKindOf, median, whereabouts } from './location-figures'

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
  const rows = [
    row({ inWhere: where('home'), outWhere: where('elsewhere') }),
    row({ inWhere: where('office'), out: '' }),
    row({ outWhere: where('office') }),
    row({ inWhere: where('unset') }),
    row({ in: '', inWhere: where('home') }),
  ]
  // The check-in outranks the check-out, which counts when it alone has a place; an unset place
  // stays unknown.
  expect(rows.map(dayKindOf)).toEqual(['home', 'office', 'office', 'unknown', 'home'])
  // The check-out elsewhere is measured but not approved. The unset place and the check-in without
  // a time aren't measured, leaving 3 of 4.
  expect(approvedShare(rows)).toEqual({ approved: 3, measured: 4, percent: 75 })
  expect(approvedShare([row({ inWhere: where('unset') })]).percent).toBeUndefined()
  const bothAtHome = row({ inWhere: where('home'), outWhere: where('home') })
  expect(whereabouts([...rows, bothAtHome])).toEqual({ away: 1, atBase: 3 })
})

test('the middle of an even list lies between two', () => {
  // 3 and 4 give 3.5, rounded to 4; an empty list gives 0.
  expect([[12, 30], [40, 5, 8], [3, 4], []].map(median)).toEqual([21, 8, 4, 0])
})
