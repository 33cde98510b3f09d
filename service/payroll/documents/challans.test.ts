/*
 * Checks how the challans of deposited salary tax travel between the books and the papers of the
 * financial year. Before each test a paying company gets its books, a bank and two approved months
 * with tax. The first test follows payments into the papers, the second a typed challan back to
 * the payment.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { poisha } from '../../../model/poisha'
import { openPayingCompany, type PayingCompany } from '../testing'

let company: PayingCompany
let bank: string
const owner = () => company.as('ayesha')
beforeEach(async () => {
  company = await openPayingCompany()
  await owner().rpc('acc.setup.switchOn', {
    ...{ first_from: '2026-07-01', first_to: '2027-06-30', books_from: '2026-07-01', fy_start: 7 },
    ...{ sells: ['services'], vat_status: 'not_registered', first_year: 'no', start: 'new' },
  })
  const account = { kind: 'bank' as const, name: 'City Bank', bank: '', last4: '', currency: 'BDT' }
  bank = (await owner().rpc('acc.place.add', { ...account, holder_person_id: '' })).id
  await company.pass({ days: 7 })
  // enough for tax
  await company.pay(company.ids.rafi, 80_000, '2026-07-01')
  for (const month of ['2026-10', '2026-11']) {
    await company.save(month)
    await company.approve(month)
    await company.pass({ minutes: 1 })
  }
})
afterEach(() => company.close())

const taxOf = async (month: string) => (await company.load(month)).run?.totals.tax ?? 0
/**
 * The amount is given in taka and sent in poisha, so a deposit of 1 goes out as 100.
 */
const deposit = (amount: number, challan: string, date: string) => {
  const card = { place_id: bank, amount_p: poisha(amount * 100), what: 'salary_tds' as const, challan }
  return owner().rpc('acc.quick.post', 'tax', card, date, { ref: '' })
}
const challans = async () => (await owner().rpc('legacy:apiPayYear', '2026-07')).ch

test('tax that Money shows as deposited has its challan on the papers of its month, until that is undone', async () => {
  const [october, november] = [await taxOf('2026-10'), await taxOf('2026-11')]
  // November is paid in two parts, 1 taka and the rest, so its tax has to be more than 1 for the
  // second part to be a payment at all.
  expect(Math.min(october, november)).toBeGreaterThan(1)
  await deposit(october, 'T-10', '2026-11-12')
  const part = await deposit(1, 'T-11', '2026-12-01')
  // One taka doesn't cover November, so its challan isn't shown yet.
  expect(await challans()).toEqual({ '2026-10': { no: 'T-10', date: '2026-11-12' } })
  // as Money asks for it
  await deposit(november - 1, 'T-12, 2 Dec 2026', '2026-12-03')
  // Now the parts add up to the whole tax, and both numbers are joined. The date is the one
  // written in the challan text, 2 December, not the 3rd on which the payment was posted.
  expect(await challans()).toMatchObject({ '2026-11': { no: 'T-11, T-12', date: '2026-12-02' } })
  const typed = { no: 'T-11 and T-12', date: '2026-12-02' }
  await owner().rpc('legacy:apiPayChallanSave', [{ m: '2026-11', ...typed }])
  expect(await challans()).toMatchObject({ '2026-11': typed })
  // The typed challan is emptied first, since it would hide what the books say. Without the part
  // of 1 taka November is short again and drops out.
  await owner().rpc('legacy:apiPayChallanSave', [{ m: '2026-11', no: '', date: '' }])
  await owner().rpc('acc.entry.delete', part.id, 'It was a mistake')
  expect(Object.keys(await challans())).toEqual(['2026-10'])
})

test('a challan that was typed with the salaries is offered for its payment, and stands beside it', async () => {
  const offered = async () => (await owner().rpc('acc.entry.options')).salary_challan
  expect(await offered()).toBe('')
  await owner().rpc('legacy:apiPayChallanSave', [{ m: '2026-10', no: 'T-10', date: '2026-11-12' }])
  expect(await offered()).toBe('T-10')
  await deposit(await taxOf('2026-10'), '', '2026-11-12')
  // Once the month's tax is paid there is nothing left to offer the number for.
  expect(await offered()).toBe('')
  const { deposits } = await owner().rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
  // The payment was posted with an empty challan, so T-10 can only come from what was typed.
  expect(deposits).toMatchObject([{ challan: 'T-10' }])
})
