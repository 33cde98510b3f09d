import { expect, test } from 'vitest'
import type { SortSuggestion } from '../../../model/money/sorting'
import { concernOf, proofLineOf, rowsOf, titleOf } from './suggestion-rows'

const view = {
  what: 'Sort to Rent',
  amount_p: -4_500_050,
  currency: 'BDT',
  counterparty: 'RENT',
  date: '2026-11-03',
}
const line: SortSuggestion = {
  ...{ id: 'line', kind: 'sort_line', group: 'lines', view, target: 'City Bank', reason: '', confidence: 95 },
  ...{ checks: [], preselect: true, can_confirm: true },
}
const proof = (id: string, target: string): SortSuggestion => ({
  ...{ ...line, id, kind: 'proof', target, preselect: false },
  document: { id: 'bill', title: 'Bill 12', type: 'bill' },
})

test('all that one paper proves is one row, which is approved together', () => {
  const rows = rowsOf([proof('a', 'Entry 1, 3 Nov: Tea'), line, proof('b', 'Entry 2, 4 Nov: Ink')])
  expect(rows.map(({ items }) => items.map(({ id }) => id))).toEqual([['a', 'b'], ['line']])
  expect(rows.map(proofLineOf)).toEqual(['Proof for Entry 1, 3 Nov and Entry 2, 4 Nov', 'Sort to Rent'])
})

test.each<[SortSuggestion['view'], string]>([
  [view, 'Bank line · RENT · ৳45,000.50 · 3 Nov'],
  [{ ...view, amount_p: 200_000 }, 'Bank line · RENT · ৳2,000 · 3 Nov'],
  [{ ...view, amount_p: -1999, currency: 'USD', counterparty: '' }, 'Bank line · $19.99 · 3 Nov'],
])('a row says what it is about, without a sign', (shown, title) => {
  expect(titleOf({ ...line, view: shown })).toBe(title)
})

test('what fails is named first where something needs a look', () => {
  const concern = (item: Partial<SortSuggestion>) => rowsOf([{ ...line, ...item }]).map(concernOf)
  expect(concern({})).toEqual([undefined])
  expect(concern({ preselect: false })).toEqual(['Check it before approving'])
  const checks = [
    { key: 'amount', ok: null, label: 'The amounts are the same' },
    { key: 'month', ok: false, label: 'November 2026 is closed' },
  ]
  expect(concern({ preselect: false, checks })).toEqual(['November 2026 is closed'])
})
