/*
 * Runs the late penalty calculator to check how useCalcInputs treats untouched, emptied and typed
 * fields.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { fakeScreen } from '../../../core/testing'
import { LatePenaltyCalculator } from './late-penalty-calculator'

// it draws itself, which a test has no window for
vi.mock('@number-flow/react', () => ({ default: () => null }))

test('an untouched number follows the filing, an emptied one is nothing, and a typed one stays', async () => {
  fakeScreen()
  const user = userEvent.setup()
  render(<LatePenaltyCalculator back={null} />)
  const months = () => screen.getByLabelText<HTMLInputElement>(/^Months/)
  // Reads the cell right after its label. The row must be a plain one, since animated amounts are
  // mocked away.
  const monthly = () => screen.getByText('Plus ৳1,000 a month').nextSibling?.textContent
  const pick = (filing: string) => user.selectOptions(screen.getByLabelText('Which filing'), filing)
  expect([months().value, monthly()]).toEqual(['3', '৳3,000'])
  await pick('VAT return')
  expect(months().value).toBe('1')
  await pick('Withholding return')
  await user.clear(months())
  // The emptied field counts as 0 months and does not fall back to 3.
  expect(monthly()).toBe('৳0')
  await user.type(months(), '১২')
  // ১২ is read as 12, and 12 × 1,000 makes 12,000.
  expect(monthly()).toBe('৳12,000')
  await pick('VAT return')
  // The default for this filing is 1, but a typed value outranks it and keeps its Bangla digits.
  expect(months().value).toBe('১২')
})
