/*
 * Works through withholding and late penalties with round amounts, so that each expected figure
 * can be redone by hand. Supplier cases override one domestic payment and compare just the fields
 * they list.
 */
import { expect, test } from 'vitest'
import {
  customerPayment,
  lateCompanyReturn,
  lateReturnPenalty,
  lateVatPenalty,
  missedDeduction,
  supplierPayment,
} from './withholding'

const supplier = (more: Partial<Parameters<typeof supplierPayment>[0]>) =>
  supplierPayment({
    kind: 's89',
    amount: 10_000,
    isIndividual: false,
    hasProof: true,
    vds: 0,
    addsTax: false,
    ...more,
  })

// Grossed up, the foreign invoice gives 10,000 × 20 / 80 = 2500 of tax on top; its VAT is 15
// percent whatever vds says. Missing proof multiplies domestic rates alone by 1.5: 15 becomes
// 22.5.
test.each([
  [{ vds: 15 }, { rate: 5, tds: 500, vat: 1500, paid: 8000, cost: 10_000 }],
  [{ kind: 'tech', isIndividual: true, hasProof: false }, { rate: 22.5 }],
  [{ kind: 'tech', hasProof: false }, { rate: 11.25 }],
  [
    { kind: 'fsaas', addsTax: true, hasProof: false, vds: 5 },
    { rate: 20, tds: 2500, vat: 1500, paid: 10_000, cost: 14_000 },
  ],
  [{ kind: 'fsaas' }, { tds: 2000, vat: 1500, paid: 8000, cost: 11_500 }],
  [{ addsTax: true }, { tds: 500, paid: 9500 }],
] as const)('paying a supplier: %j', (payment, expected) => {
  expect(supplier(payment)).toMatchObject(expected)
})

test('charging a customer, and what being late costs', () => {
  const { vat, total, taxWithheld, cash } = customerPayment(14_999, 5, true)
  expect([vat, total, taxWithheld, cash].map(Math.round)).toEqual([750, 15_749, 1500, 13_499])
  expect(customerPayment(14_999, 5, false).cash).toBeCloseTo(15_748.95)
  expect(lateReturnPenalty(0, 3).total).toBe(8000)
  // Over 30 months, 2 percent a month makes 6000, more than the flat half of 5000.
  expect(missedDeduction({ tax: 10_000, months: 30, fixedFirst: false, isStartup: true }).total).toBe(16_000)
  expect(missedDeduction({ tax: 10_000, months: 3, fixedFirst: true, isStartup: true }).total).toBe(10_000)
  expect(lateVatPenalty(100_000, 2).total).toBe(4000)
  // 2 percent would be 2000, so the 25,000 minimum applies; after June 10 percent gives 10,000,
  // above its minimum of 5000.
  expect([lateCompanyReturn(100_000, false), lateCompanyReturn(100_000, true)]).toEqual([25_000, 10_000])
})
