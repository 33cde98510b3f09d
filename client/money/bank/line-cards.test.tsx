/*
 * Checks that the "always" tick belongs to a single line. It ticks and accepts the first of two
 * cards, takes that line away and accepts the second without a tick.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import type { BankLine } from '../../../model/money/bank-review'
import { fakeScreen } from '../../core/testing'
import { LineCards } from './line-cards'

/**
 * `can_repeat` has to be true, or the card would show no tick box to click.
 */
const lineOf = (id: string): BankLine => ({
  ...{ id, value_date: '2026-12-15', place_id: 'bank', place_name: 'City Bank', currency: 'BDT' },
  ...{ own: false, amount_p: -50_000, description: `ALPHA NET ${id}`, ref: '' },
  suggestion: {
    ...{ confidence: 'likely', reason: '', alternatives: [], can_repeat: true },
    proposal: { label: 'Software', decision: { kind: 'category', account_id: '6050' } },
  },
})

test('a rule is made of the line for which somebody ticked it, and of none after it', async () => {
  fakeScreen()
  const onAccept = vi.fn()
  const steps = { onAccept, onPick: vi.fn(), onVat: vi.fn(), onLeaveOut: undefined }
  const [first, second] = [lineOf('a'), lineOf('b')]
  const { rerender } = render(<LineCards lines={[first, second]} steps={steps} />)
  const accept = () => userEvent.click(screen.getByRole('button', { name: 'Accept' }))
  await userEvent.click(screen.getByRole('checkbox', { name: /^Always do this/ }))
  await accept()
  // Rendering again keeps the component's state. A tick that was not tied to its line would
  // survive and give [second, true].
  rerender(<LineCards lines={[second]} steps={steps} />)
  await accept()
  expect(onAccept.mock.calls).toEqual([
    [first, true],
    [second, false],
  ])
})
