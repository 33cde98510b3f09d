/*
 * Checks how rows become weeks, how sources become chart series, and which leads count towards the
 * cost, on small hand-made rows.
 */
import { expect, test } from 'vitest'
import type { AdSpendLine } from '../../../model/leads/ad-spend'
import { cameIn, seriesOf, weeksIn } from './spend-figures'

/**
 * Holds just the fields that these figures read; the cast stands in for the rest.
 */
const line = (week: string, source: string, spend: number) => ({ week, source, spend }) as AdSpendLine
const view = { preset: 'custom', from: '2026-12-07', to: '2026-12-24', source: '' } as const

// The week of 2026-12-05 runs until 2026-12-11 and so reaches into the view. The one before it
// ends on 2026-12-04, three days too early, and the last one starts after the view ends.
test('a week counts in the view when any of its seven days does', () => {
  const rows = ['2026-11-28', '2026-12-05', '2026-12-19', '2026-12-26'].map(week => line(week, 'Events', 10))
  expect(weeksIn(rows, view).map(({ week }) => week)).toEqual(['2026-12-19', '2026-12-05'])
  expect(weeksIn(rows, { ...view, preset: 'all' })).toHaveLength(4)
})

// Flyers and Radio make 7 + 5 = 12 in the older week, and Radio alone makes 1 in the newer.
test('the four largest sources have a series each, and the others share one', () => {
  const spent = { Facebook: 50, Google: 40, Events: 30, Boosts: 20, Flyers: 7, Radio: 5 }
  const rows = Object.entries(spent).map(([source, amount]) => line('2026-12-12', source, amount))
  const weeks = weeksIn([...rows, line('2026-12-19', 'Radio', 1)], view)
  const told = (some: typeof weeks) => seriesOf(some).map(({ name, values }) => [name, values])
  expect(told(weeks)).toEqual([
    ['Facebook', [50, 0]],
    ['Google', [40, 0]],
    ['Events', [30, 0]],
    ['Boosts', [20, 0]],
    ['Other', [12, 1]],
  ])
  expect(told(weeksIn(rows.slice(0, 4), view))).toHaveLength(4)
})

// Two of the four weeks have a spend, so 2 × 10 leads count and not 40.
test('leads of weeks in which nobody noted a spend make the others no cheaper', () => {
  const weeks = weeksIn([line('2026-12-05', 'Events', 10), line('2026-12-19', 'Events', 10)], view)
  const came = ['2026-11-28', '2026-12-05', '2026-12-12', '2026-12-19'].map(week => ({
    ...{ week, leads: 10, customers: 1 },
  }))
  expect(cameIn({ came }, weeks)).toEqual({ leads: 20, customers: 2 })
})
