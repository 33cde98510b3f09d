import { afterEach, beforeEach, expect, test } from 'vitest'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { ofEachHead } from '../../../model/payroll/salary-line'
import type { Sent } from '../../../model/payroll/short-names'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, type StaffedCompany } from '../../testing'
import { accountTotals, addPlace, openBooks } from '../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/** On paper: the sheet costs 30,000, of which 2,000 pay a loan back and 28,000 are owed. Whatever else was paid is a cost. */
test.each([
  ['as much as the sheet owes', [['2026-11-28', 28_000]], 30_000],
  ['more, as nobody kept the loan back', [['2026-11-28', 30_000]], 32_000],
  [
    'October’s late, which no sheet ever has, then November’s',
    [
      ['2026-11-18', 25_000],
      ['2026-11-29', 28_000],
    ],
    55_000,
  ],
] as const)('the first salaries were paid before their sheet: %s', async (_what, payments, cost) => {
  const owner = company.as('ayesha')
  await openBooks(company)
  const place_id = await addPlace(company)
  const { emps } = await owner.rpc('legacy:apiPayLoad', '2026-11')
  const rafi = emps.find(({ person }) => person === company.ids.rafi) as Sent<PayProfile>
  const a = { ...ofEachHead(() => 0), basic: 30_000 }
  await owner.rpc('legacy:apiPayEmpSave', [{ ...rafi, a, loan: 2000 }])
  for (const [day, amount] of payments)
    await owner.rpc('acc.quick.post', 'salary', { place_id, amount_p: poisha(amount * 100) }, day, {
      ref: '',
    })
  const asPaid = accountTotals(company)

  const { lines } = await owner.rpc('legacy:apiPayLoad', '2026-11')
  const sheet = { run: 0, lines: lines.filter(({ id }) => id === rafi.id), off: [], make: false }
  const { run } = await owner.rpc('legacy:apiPaySave', '2026-11', sheet)
  await owner.rpc('payroll.approve', '2026-11', run?.seq ?? 0)
  await company.pass({ minutes: 1 })
  expect(accountTotals(company)).toEqual({ 1110: asPaid[1110], 1230: -2000, 6010: cost })

  await owner.rpc('payroll.void', '2026-11', 'We only tried it')
  await company.pass({ minutes: 1 })
  expect(accountTotals(company)).toEqual(asPaid)
})
