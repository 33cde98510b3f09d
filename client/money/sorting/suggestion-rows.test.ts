/*
 * Pins down the wording of a row: how its title is put together from sort, counterparty, amount
 * and date, and which concern is named when it isn't ready.
 */
import { expect, test } from 'vitest'
import type { SortSuggestion } from '../../../model/money/sorting'
import { suggestionConcern, suggestionTitle } from './suggestion-rows'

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
// In the first case -4,500,050 loses its sign and, with 50 left over after whole hundreds, keeps
// two decimals; 200,000 has no remainder and shows none. The third has no counterparty, and its
// separator goes too.
test.each<[SortSuggestion['view'], string]>([
  [view, 'Bank line · RENT · ৳45,000.50 · 3 Nov'],
  [{ ...view, amount_p: 200_000 }, 'Bank line · RENT · ৳2,000 · 3 Nov'],
  [{ ...view, amount_p: -1999, currency: 'USD', counterparty: '' }, 'Bank line · $19.99 · 3 Nov'],
])('a row says what it is about, without a sign', (shown, title) => {
  expect(suggestionTitle({ ...line, view: shown })).toBe(title)
})

test('what fails is named first where something needs a look', () => {
  const concern = (item: Partial<SortSuggestion>) => suggestionConcern({ ...line, ...item })
  expect(concern({})).toBeUndefined()
  expect(concern({ preselect: false })).toBe('Check it before approving')
  // The null check comes first but has not failed, so the false one behind it supplies the text.
  const checks = [
    { key: 'amount', ok: null, label: 'The amounts are the same' },
    { key: 'month', ok: false, label: 'November 2026 is closed' },
  ]
  expect(concern({ preselect: false, checks })).toBe('November 2026 is closed')
})
