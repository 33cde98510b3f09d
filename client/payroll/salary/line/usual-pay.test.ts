/*
 * Checks which months can stand for somebody's usual pay, and that just the bonus is left out of
 * it.
 */
import { expect, test } from 'vitest'
import { PAY_HEADS } from '../../../../model/payroll/salary-line'
import type { WorkingLine } from '../working-line'
import { usualPay } from './usual-pay'

const NOTHING = Object.fromEntries(Object.keys(PAY_HEADS).map(head => [head, 0])) as WorkingLine['amounts']
const absent = { days: 2, cut: 2_000, absent: 2, unpaid: 0, half: 0, late: 0 }

test('a month is usual without its bonus; one that brought less than others never is', () => {
  const a = { ...NOTHING, basic: 28_000, hra: '15,000', bonus: 5_000 }
  // Two days of absence don't matter while their `cut` is 0. The '15,000' comes back as the text
  // it was, since amounts are copied and not read.
  expect(usualPay({ amounts: a, attendance: { ...absent, cut: 0 } })).toEqual({
    ...NOTHING,
    basic: 28_000,
    hra: '15,000',
  })
  expect(usualPay({ amounts: a, attendance: absent })).toBeUndefined()
  expect(usualPay({ amounts: a, part: '15 of 30 days' })).toBeUndefined()
  expect(usualPay({ amounts: a, raised: '2026-11-16' })).toBeUndefined()
})
