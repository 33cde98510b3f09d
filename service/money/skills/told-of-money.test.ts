import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, type StaffedCompany, trySkill } from '../../testing'
import { addPlace, openBooks } from '../testing'

let company: StaffedCompany
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  await addPlace(company)
  await addPlace(company, { kind: 'cash', name: 'Cash box' })
})
afterEach(() => company.close())

const told = (said: string, values = {}) => trySkill(company, 'ayesha', 'money_record', { said, ...values })

test.each([
  ['paid 3,500 from the cash box for the courier, put it in the books', 'Record ৳3,500: delivery'],
  ['moved 50000 from the bank to the cash box', 'Record ৳50,000: moved between our accounts'],
  ['deposited the supplier tds, 9000 tk from the bank, challan T-27', 'Record ৳9,000: supplier tax (TDS)'],
])('“%s” waits for a yes', async (said, title) => {
  expect(await told(said)).toMatchObject({ acts: [{ title, fn: 'acc.quick.post', weight: 'danger' }] })
})

test.each([
  ['how do i record an expense of 500?', /^From here I put nothing/],
  ['we have to pay the courier 5000 next week', /^I wrote nothing into the books/],
])('“%s” is no payment', async (said, answer) => {
  const found = await told(said)
  expect(found).not.toHaveProperty('acts')
  expect(found?.text).toMatch(answer)
})

test('where it was paid from is asked for', async () => {
  const said = 'paid 500 for the courier'
  await expect(told(said)).rejects.toMatchObject({ slot: 'place' })
  expect(await told(said, { place: 'Cash box' })).toMatchObject({ acts: [{ fn: 'acc.quick.post' }] })
})

test.each([
  [{ paid: 'transport', amount: 26_000 }, '**৳520**'],
  [{ paid: 'ভাড়া' }, '**10%**'],
])('the tax to keep back goes by what is paid for: %o', async (values, part) => {
  expect((await trySkill(company, 'ayesha', 'money_tax_rates', values))?.text).toContain(part)
})
