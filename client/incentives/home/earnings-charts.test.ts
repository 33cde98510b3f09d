/*
 * Checks how amounts are ranked, grouped and floored at zero before they are drawn as bars, with
 * cases for losses, for months without earners and for more schemes than get a colour.
 */
import { expect, test } from 'vitest'
import { schemeSplit, trendSeries } from './earnings-charts'

/**
 * The total keeps losses: the first November below comes to 1170, not 1370.
 */
const month = (month: string, people: Record<string, number>) => ({
  ...{ month, people, total: Object.values(people).reduce((sum, amount) => sum + amount, 0) },
})
/**
 * Leaves the colours out of the comparison.
 */
const valuesOf = (series: { name: string; values: unknown[] }[]) =>
  series.map(({ name, values }) => [name, ...values])

test('four people have a series each, the rest share one, and nobody’s loss shortens a bar', () => {
  // Dipu's −200 shows as 0. In December Emon's −500 is floored before Farid's 30 is added, so the
  // others get 30 and not −470.
  const trend = [
    month('2026-11', { a: 100, b: 900, c: 300, d: -200, e: 50, f: 20 }),
    month('2026-12', { a: 600, d: 700, e: -500, f: 30 }),
  ]
  const trendNames = { a: 'Asif', b: 'Bina', c: 'Champa', d: 'Dipu', e: 'Emon', f: 'Farid' }
  // in all: b 900, a 700, d 500, c 300, f 50, e −450
  expect(valuesOf(trendSeries({ trend, trendNames }))).toEqual([
    ['Bina', 900, 0],
    ['Asif', 100, 600],
    ['Dipu', 0, 700],
    ['Champa', 300, 0],
    ['Others', 70, 30],
  ])
})

test('months in which nobody earned show their totals', () => {
  // No ids to rank, so a single series of totals stands in.
  const trend = [month('2026-11', {}), month('2026-12', {})]
  expect(valuesOf(trendSeries({ trend, trendNames: {} }))).toEqual([['Total', 0, 0]])
})

test('a person’s bar has a part for each of the four largest schemes, and one for all others together', () => {
  const { schemes, segments, partsOf } = schemeSplit({
    byScheme: { s1: 10, s2: 50, s3: 40, s4: 30, s5: 20, '': -5 },
    names: { s1: 'Contest', s2: 'Commission', s3: 'Pool', s4: 'Bonus', s5: 'Referral', '': 'Other' },
  })
  expect(schemes).toEqual(['s2', 's3', 's4', 's5', 's1', ''])
  expect(segments.map(({ name }) => name)).toEqual([
    ...['Commission', 'Pool', 'Bonus', 'Referral', 'Other schemes'],
  ])
  // The last part is 10 − 5 = 5: small schemes are summed first and floored after.
  expect(partsOf({ s2: 50, s5: -20, s1: 10, '': -5 })).toEqual([50, 0, 0, 0, 5])
  // 2 − 5 is −3, which is drawn as 0.
  expect(partsOf({ s1: 2, '': -5 })).toEqual([0, 0, 0, 0, 0])
})
