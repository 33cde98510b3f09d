/*
 * Renders the footer over a month read from a fake service, to see that a missing TIN blocks the
 * files alone.
 */
import { act, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import type { SalaryMonth } from '../../../../model/payroll/salary-month'
import { fakeScreen, fakeService } from '../../../core/testing'
import { openMonth } from '../salary-store'
import { blankSalaryLine } from '../working-line'
import { MonthFooter } from './month-footer'

test('who has no TIN keeps back the eTDS files and not the approval, and can be found', async () => {
  fakeScreen()
  // The amounts are taken apart from the rest so that each person gets a basic of their own on top
  // of the blank ones.
  const { amounts, ...line } = blankSalaryLine()
  // A masked TIN counts as one that is there, so of these two only EMP-2 needs fixing.
  const people = [
    { id: 'EMP-1', tin: '•••• 9012' },
    { id: 'EMP-2', tin: '' },
  ]
  const run = { status: 'draft', can: { allowed: true }, blockers: [] }
  const lines = people.map(one => ({
    ...line,
    ...one,
    name: one.id,
    amounts: { ...amounts, basic: 9000 },
    rev: 1,
  }))
  const month = { fy: '2026-07', hist: {}, emps: [], files: [], depts: [], saved: true, lines, run }
  fakeService(() => ({ ok: true, data: month as unknown as SalaryMonth }))
  // The store has to hold the month before the footer is rendered, hence the wait.
  await act(() => openMonth('2026-11'))
  const onToFix = vi.fn()
  render(<MonthFooter showsToFix={false} onToFix={onToFix} onApprove={() => {}} onReopen={() => {}} />)
  // The two sentences are separate paragraphs, and `textContent` joins them without a space.
  expect(screen.getByRole('status').textContent).toBe(
    'Ready to approve.eTDS files: 1 row needs fixing first (marked in red). Show them',
  )
  const isOpen = (name: string) => !screen.getByRole<HTMLButtonElement>('button', { name }).disabled
  expect([isOpen('Approve…'), isOpen('Save and make the eTDS files')]).toEqual([true, false])
  screen.getByRole('button', { name: 'Show them' }).click()
  // The rows aren't narrowed down yet, so the click asks for it with true.
  expect(onToFix).toHaveBeenCalledWith(true)
})
