/*
 * Checks that namesPay wants a word for pay and an amount together, in English or Bangla, and that
 * years and account numbers don't count as amounts.
 */
import { expect, test } from 'vitest'
import { namesPay } from './names-pay'

test.each([
  ['His gross salary is BDT 85,000 a month.', true],
  ['Your new pay: 45000', true],
  ['বেতন ৮৫,০০০ টাকা', true],
  ['She earns sixty thousand Taka', true],
  ['Bonus ৳500', true],
  ['His salary has been paid since 5 January 2025, on time.', false],
  ['Please open a salary account, number 0123456789012, in her name.', false],
  ['The ticket costs BDT 85,000, which he pays himself.', false],
])('%s', (text, names) => {
  expect(namesPay(text)).toBe(names)
})
