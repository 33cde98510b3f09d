/*
 * Checks the board's sums on eight rows: six active joiners, one of them red and four amber, and
 * two whose plans are over. The figures have to leave those two out, except for the days to live
 * leads.
 */
import { expect, test } from 'vitest'
import type { JoinerBoardRow } from '../../../model/journeys/plan'
import { onboardingPlan } from '../testing'
import { boardFigures, EVERY_JOINER, shownPlans } from './board-figures'

/**
 * `role` is taken off the base plan so that a row has none unless a case gives it one.
 */
const { role: _role, ...begun } = onboardingPlan()
/**
 * The given fields are spread last and win; `pid` follows the name.
 */
const row = (row: Partial<JoinerBoardRow>): JoinerBoardRow => ({
  ...begun,
  ...{ pid: row.name ?? '', track: 'all', daysToLive: null },
  ...row,
})
const amber = { level: 'amber', why: 'A step is late.', on: 'joiner' } as const
const red = { level: 'red', why: 'Nobody reviews.', on: 'company' } as const

test('the board counts who is joining now, and tells the worst first', () => {
  const plans = [
    ...['a', 'b', 'c', 'd'].map(name =>
      row({ name, stage: 'week1', pending: 1, risk: { level: 'amber', signals: [amber] } }),
    ),
    row({ name: 'e', track: 'sales', role: { t: 'Sales' }, risk: { level: 'red', signals: [red] } }),
    row({ name: 'f', status: 'Done', leadsGate: 'L', daysToLive: 4 }),
    row({ name: 'g', status: 'Ended', leadsGate: 'L', daysToLive: 7 }),
    row({ name: 'h', status: 'Active', leadsGate: 'L' }),
  ]
  const stages = ['day1', 'week1', 'live'].map(id => ({ id, t: '' }))
  const figures = boardFigures({ plans, stages, waitingOnYou: 0 })
  expect(figures.risks).toEqual({ red: 1, amber: 4, green: 1 })
  expect(figures.waiting).toBe(4)
  expect(figures.stages.map(({ label, n }) => `${label} ${n}`)).toEqual([
    'Day 1 2',
    'Week 1 4',
    'Doing the job 0',
  ])
  expect(figures.tracks.map(({ label, n }) => `${label} ${n}`)).toEqual(['All roles 5', 'Sales 1'])
  // The red signal leads, the amber ones keep board order, and d falls past the limit of four.
  expect(figures.reasons.map(({ name }) => name)).toEqual(['e', 'a', 'b', 'c'])
  // 4 and 7 come from the Done and Ended rows; index floor(2 / 2) = 1 picks 7.
  expect(figures.daysToLive).toEqual({ median: 7 })
  expect(shownPlans(figures.active, { ...EVERY_JOINER, risk: 'red' }).map(({ name }) => name)).toEqual(['e'])
})
