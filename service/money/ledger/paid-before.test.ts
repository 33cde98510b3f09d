import { afterEach, beforeEach, expect, test } from 'vitest'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { ofEachHead } from '../../../model/payroll/salary-line'
import type { Sent } from '../../../model/payroll/short-names'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, type StaffedCompany } from '../../testing'
import { accountTotals, addPlace, openBooks } from '../testing'

let company: StaffedCompany
let place_id: string
/** On paper: a month costs 30,000, of which 2,000 pay a loan back and 28,000 are owed. */
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  place_id = await addPlace(company)
  const { emps } = await company.as('ayesha').rpc('legacy:apiPayLoad', '2026-11')
  const rafi = emps.find(({ person }) => person === company.ids.rafi) as Sent<PayProfile>
  const a = { ...ofEachHead(() => 0), basic: 30_000 }
  await company.as('ayesha').rpc('legacy:apiPayEmpSave', [{ ...rafi, a, loan: 2000 }])
})
afterEach(() => company.close())

const pay = (day: string, amount: number) =>
  company
    .as('ayesha')
    .rpc('acc.quick.post', 'salary', { place_id, amount_p: poisha(amount * 100) }, day, { ref: '' })

async function approve(month: string) {
  const owner = company.as('ayesha')
  const { lines } = await owner.rpc('legacy:apiPayLoad', month)
  const { run } = await owner.rpc('legacy:apiPaySave', month, { run: 0, lines, off: [], make: false })
  await owner.rpc('payroll.approve', month, run?.seq ?? 0)
  await company.pass({ minutes: 1 })
}

async function takeOut(month: string) {
  await company.as('ayesha').rpc('payroll.void', month, 'We only tried it')
  await company.pass({ minutes: 1 })
}

test.each([
  ['as much as it owes', { '2026-11-28': 28_000 }, 30_000],
  ['more, as nobody kept the loan back', { '2026-11-28': 30_000 }, 32_000],
  ['October’s as well, which has no sheet', { '2026-11-18': 25_000, '2026-11-29': 28_000 }, 55_000],
])('what was paid before the first sheet is a cost once: %s', async (_what, payments, cost) => {
  for (const [day, amount] of Object.entries(payments)) await pay(day, amount)
  const asPaid = accountTotals(company)
  await approve('2026-11')
  expect(accountTotals(company)).toEqual({ 1110: asPaid[1110], 1230: -2000, 6010: cost })
  await takeOut('2026-11')
  expect(accountTotals(company)).toEqual(asPaid)
})

test('what a later month owes is not paid by what was paid before', async () => {
  await pay('2026-11-28', 30_000)
  await company.pass({ days: 40 })
  await approve('2026-12')
  await approve('2026-11')
  expect(accountTotals(company)).toEqual({ 1110: -30_000, 1230: -4000, 2020: -28_000, 6010: 62_000 })
  await takeOut('2026-11')
  expect(accountTotals(company)).toEqual({ 1110: -30_000, 1230: -2000, 2020: -28_000, 6010: 60_000 })
})
