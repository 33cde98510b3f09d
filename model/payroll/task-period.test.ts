/*
 * Checks which pay period is read from a compliance task's rule id, title, due date and category,
 * with a case for each kind of answer and one for none.
 */
import { expect, test } from 'vitest'
import { taskPayPeriod } from './task-period'

// OB-016 and OB-107 fall due in November 2025 and March 2026, both in the income year from July
// 2025, so both mean 2024-25.
test.each([
  ['OB-002', 'Pay the salary tax · Nov 2026', '', { k: 'month', m: '2026-11', deposit: true }],
  ['OB-001', 'Pay salaries · Jan 2027', '', { k: 'month', m: '2027-01', deposit: false }],
  [
    'OB-006',
    'Withholding tax return · Q3 FY 2025-26',
    '',
    { k: 'quarter', ms: ['2026-01', '2026-02', '2026-03'] },
  ],
  ['OB-017', 'Pay June’s salary tax · 2027', '', { k: 'year', fy: '2026-07' }],
  ['OB-016', 'Remind employees · 2025', '2025-11-30', { k: 'psr', fy: '2024-07', yr: '2024-25' }],
  ['OB-107', 'Collect proofs · 2026', '2026-03-15', { k: 'psr', yr: '2024-25' }],
  ['OB-018', 'Festival bonus', '', { k: 'bonus' }],
  ['', 'Update the attendance policy', '', { k: 'roster' }],
])('%s %s is about its own salaries', (rid, t, due, expected) => {
  // Matches only the fields that a case names, so a quarter's `label` goes unchecked.
  expect(taskPayPeriod({ rid, t, due, cat: 'Payroll & people' }, '2026-12-01')).toMatchObject(expected)
})

test('a task about something else is about no salaries', () => {
  expect(
    taskPayPeriod({ rid: 'OB-003', t: 'VAT return · Nov 2026', due: '', cat: 'VAT' }, '2026-12-01'),
  ).toBeUndefined()
})
