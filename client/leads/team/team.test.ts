/*
 * Pins down three helpers of the team pages with fixed inputs: the months a commission choice
 * covers, the wording of a period inside a sentence, and the funnel's steps for each way of
 * selling.
 */
import { expect, test } from 'vitest'
import type { LeadsFigures } from '../../../model/leads/figures'
import { rangeFromPreset } from '../../core/date-ranges'
import { commissionMonths } from './commission-months'
import { funnelSteps } from './funnel-steps'
import { periodWords } from './period-words'

// Both ends are inclusive months, and the financial year starts in July. '3' counts the current
// month, so January goes back to November. The last row takes the first day of a financial year,
// when it spans a single month.
test.each([
  ['3', '2026-01-15', '2025-11', '2026-01'],
  ['fy', '2026-01-15', '2025-07', '2026-01'],
  ['lastfy', '2026-01-15', '2024-07', '2025-06'],
  ['fy', '2025-07-01', '2025-07', '2025-07'],
] as const)('commission of %s on %s', (months, today, from, to) => {
  expect(commissionMonths(months, today)).toEqual({ from, to })
})

test('periods read as part of a sentence', () => {
  const words = ['today', 'all', 'fy', 'lastmonth', 'lastweek', '7d'].map(id =>
    periodWords(rangeFromPreset(id)),
  )
  expect(words).toEqual([
    ...['today', 'at any time', 'this financial year', 'last month', 'during last week'],
    'during last 7 days',
  ])
})

test('the funnel has the steps by which a company sells', () => {
  // Every step has a different count, so a mixed-up step shows. Direct selling must drop booked,
  // held and trial although they are filled in here.
  const funnel = { in: 9, reached: 6, booked: 4, held: 3, trial: 2, paid: 1 }
  const steps = (selling: LeadsFigures['selling']) =>
    funnelSteps({ funnel, selling }).map(({ label, value }) => `${label} ${value}`)
  expect(steps({ style: 'demo', word: 'Demo' })).toEqual([
    ...['Came in 9', 'Reached 6', 'Demo booked 4', 'Demo held 3', 'Trial 2', 'Paid 1'],
  ])
  expect(steps({ style: 'direct', word: '' })).toEqual(['Came in 9', 'Reached 6', 'Paid 1'])
})
