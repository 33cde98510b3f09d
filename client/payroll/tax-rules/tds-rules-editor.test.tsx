/*
 * Tests the rules editor by typing into its fields and looking at what is sent. It guards the
 * difference between an empty field, which must block saving, and a 0, which is a real figure.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { taxRulesFor } from '../../../model/payroll/tax-rules'
import { fakeService } from '../../core/testing'
import { TdsRulesEditor } from './tds-rules-editor'

test('an emptied field saves nothing, and a 0 counts', async () => {
  const service = fakeService(() => ({ ok: true, data: { years: [], canEdit: true, current: '2026-27' } }))
  // July 2026 lies in FY 2026-27, the year on the save button.
  const rules = taxRulesFor('2026-07')
  render(<TdsRulesEditor rules={rules} onClose={() => {}} />)
  const save = screen.getByRole<HTMLButtonElement>('button', { name: 'Save FY 2026-27' })
  const type = (label: string, value: string) =>
    fireEvent.change(screen.getByLabelText(label), { target: { value } })
  // None of these has a digit left once spaces and the taka sign are removed.
  for (const nothing of ['', ' ', '.', '৳']) {
    type('Threshold (৳)', nothing)
    expect(save.disabled).toBe(true)
  }
  // Bangla digits and their commas are to be read as 400000.
  type('Threshold (৳)', '৪,০০,০০০')
  type('Rebate cap (৳)', '0')
  fireEvent.click(save)
  await waitFor(() => expect(service.sent).toHaveLength(1))
  // Compared with the full rules, so a field that nobody touched must come back exactly as it was.
  expect(service.sent[0]?.args[1]).toEqual({
    ...rules,
    thresholds: { ...rules.thresholds, general: 400_000 },
    rebate: { ...rules.rebate, cap: 0 },
  })
})
