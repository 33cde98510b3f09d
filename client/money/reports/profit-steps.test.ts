/*
 * Tests profitSteps with and without the two lines that stand between the costs and the profit.
 */
import { expect, test } from 'vitest'
import type { ReportLine } from '../../../model/money/reports'
import { poisha } from '../../../model/poisha'
import { profitSteps } from './profit-steps'

const line = (key: string, amount: number): ReportLine => ({
  ...{ key, label: key, level: 1, kind: 'subtotal', values_p: [poisha(amount)] },
})

test('what the profit itself decides are steps of their own, where there are any', () => {
  const earned = [line('g:rev', 150), line('g:cos', -50)]
  const stepsOf = (...more: ReportLine[]) =>
    profitSteps({ lines: [...earned, ...more] }).map(({ label, amount }) => [label, amount])
  // The share is 95 - 100 = -5 and the tax 75 - 95 = -20; neither is a line in the input.
  expect(stepsOf(line('pbw', 100), line('pbt', 95), line('profit', 75))).toEqual([
    ...[
      ['Revenue', 150],
      ['Costs', -50],
      ['WPPF', -5],
      ['Tax', -20],
      ['Profit', 75],
    ],
  ])
  // With no 'pbw' or 'pbt' both differences count as 0, so their steps are left out.
  expect(stepsOf(line('profit', 100))).toEqual([
    ...[
      ['Revenue', 150],
      ['Costs', -50],
      ['Profit', 100],
    ],
  ])
})
