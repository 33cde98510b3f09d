/*
 * Checks that a suggestion's reason, confidence and target can be read from its row by pressing
 * Why?, with no approval made.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import type { SortSuggestion } from '../../../model/money/sorting'
import { SuggestionList } from './suggestion-list'

const view = {
  what: 'Sort to Rent',
  amount_p: -4_500_050,
  currency: 'BDT',
  counterparty: '',
  date: '2026-11-03',
}
const line: SortSuggestion = {
  ...{ id: 'line', kind: 'sort_line', group: 'lines', view, target: 'City Bank', confidence: 95 },
  ...{ reason: 'The same sum left in October.', checks: [], preselect: true, can_confirm: true },
}

test('says why something is suggested, before it is approved', async () => {
  // Without onPick the row has no checkbox. The explanation starts closed, so the click is needed
  // before either text exists.
  render(<SuggestionList items={[line]} />)
  await userEvent.click(screen.getByRole('button', { name: 'Why?' }))
  expect(screen.getByText(line.reason)).toBeTruthy()
  expect(screen.getByText('95% sure · City Bank')).toBeTruthy()
})
