/*
 * Checks which VAT rate the category picker puts into a decision. Each test renders the picker
 * over a fake service, clicks an account by its visible label and compares the decision handed to
 * the callback. The label carries the rate, so finding the button already checks half of the
 * result.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { BankDecision, BankLine } from '../../../model/money/bank-review'
import { clearReadCache } from '../../core/read-cache'
import { fakeScreen, fakeService } from '../../core/testing'
import { CategoryPicker } from './category-picker'

beforeEach(() => {
  fakeScreen()
  clearReadCache()
  const exemptToday = [
    { from: '', vat_bp: 0 },
    { from: '2026-12-01', vat_bp: 1500 },
    { from: '2026-12-25', vat_bp: 0 },
  ]
  // Only the setup call gets the VAT periods; every other call is answered with WAYS, which is
  // read when a test runs and so may be declared further down.
  fakeService(({ fn }) => ({ ok: true, data: fn === 'acc.setup.get' ? { usual_vat: exemptToday } : WAYS }))
})

const WAYS = {
  ...{ links: [], instruments: [], people: [], places: [], items: [], depts: [] },
  ...{ salary_challan: '', refund_vat_bp: 1500 },
}

const LINE: BankLine = {
  ...{ id: 'line', value_date: '2026-12-15', place_id: 'bank', place_name: 'City Bank', currency: 'BDT' },
  ...{ own: false, amount_p: 11_500_000, description: 'AARONG', ref: '' },
}

/**
 * A button's name must match in full, so 'Goods' doesn't find 'Goods · 15% VAT'. The result is the
 * second argument of the last onDecide call, or undefined if there was none.
 */
async function pick(label: string, line: Partial<BankLine> = {}) {
  const decided = vi.fn<(line: BankLine, decision: BankDecision) => Promise<boolean>>()
  render(<CategoryPicker line={{ ...LINE, ...line }} onClose={() => {}} onDecide={decided} />)
  await screen.findByText('Other ways')
  await userEvent.click(await screen.findByRole('button', { name: label }))
  return decided.mock.lastCall?.[1]
}

test('a sale has the VAT of the day on which its money came', async () => {
  expect(await pick('Goods · 15% VAT')).toEqual({ kind: 'category', account_id: '4020', vat_bp: 1500 })
  // 20 November lies before the 1500 period that starts on 1 December, so the rate is 0 and the
  // label has no VAT part.
  expect(await pick('Goods', { value_date: '2026-11-20' })).toMatchObject({ account_id: '4020', vat_bp: 0 })
})

test('a refund has the VAT of the supplier’s bill, unless somebody says otherwise', async () => {
  const refund = { account_id: '5010', vat_bp: 1500 }
  // The usual rate on this day is 0, so the 1500 can only come from refund_vat_bp in WAYS.
  expect(await pick('Goods and materials · 15% VAT', { value_date: '2026-11-20' })).toMatchObject(refund)
})
