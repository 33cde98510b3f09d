/*
 * Checks how sentences about money are understood: as an entry offered for a yes, as a question
 * about what is missing, or as no payment at all. Each test gets a company of its own, with open
 * books and two places for money. Most tests call one skill directly through `told`, some send a
 * whole message through `runVexo` so that the choice of skill is tested too, and one tests
 * `tellsOfPayment` by itself.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'
import { addPlace, openBooks } from '../testing'
import { tellsOfPayment } from './told-payment'

/**
 * Replaced before each test, and for each row of a table, so an invoice recorded in one is unknown
 * to the next.
 */
let company: StaffedCompany
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  await addPlace(company)
  await addPlace(company, { kind: 'cash', name: 'Cash box' })
})
afterEach(() => company.close())

/**
 * `values` stand for answers to earlier questions. They are spread last, next to the sentence they
 * complete.
 */
const told = (said: string, values = {}) => trySkill(company, 'ayesha', 'money_record', { said, ...values })

test.each([
  ['paid 3,500 from the cash box for the courier, put it in the books', 'Record ৳3,500: delivery'],
  ['moved 50000 from the bank to the cash box', 'Record ৳50,000: moved between our accounts'],
  ['deposited the supplier tds, 9000 tk from the bank, challan T-27', 'Record ৳9,000: supplier tax (TDS)'],
])('“%s” waits for a yes', async (said, title) => {
  // Arrays must agree in length here, so exactly one act may be offered.
  expect(await told(said)).toMatchObject({ acts: [{ title, fn: 'acc.quick.post', weight: 'danger' }] })
})

// The day, the sum, the cash box and “likhe rakho” all have to go, leaving just what the 650 taka
// was for.
test('the note is what was paid for, without the order to write it down', async () => {
  const said = 'ami aj 650 taka cng bhara disi cash box theke, kharoch ta likhe rakho'
  const found = await told(said)
  expect(found).toMatchObject({
    acts: [
      {
        details: expect.arrayContaining([{ k: 'Note', v: 'Cng bhara' }]),
      },
    ],
  })
})

// A how-to question, money coming in and a payment still to be made: each names or implies money,
// but nothing has been paid out.
test.each([
  ['how do i record an expense of 500?', /^Tell me how much was paid/],
  ['where do i enter money from a customer?', /“Record money received”/],
  ['we have to pay the courier 5000 next week', /^I wrote nothing into the books/],
])('“%s” is no payment', async (said, answer) => {
  const found = await told(said)
  expect(found).not.toHaveProperty('acts')
  expect(found?.text).toMatch(answer)
})

test.each([
  ['paid 500 for the courier', 'place', { place: 'Cash box' }],
  ['gave 2000 from the cash box for the gate', 'what', { what: 'Repairs and upkeep' }],
])('what “%s” leaves open is asked for: the %s', async (said, slot, answered) => {
  // What is missing comes as a rejection that names its slot. The same sentence with that slot
  // filled must then give an entry.
  await expect(told(said)).rejects.toMatchObject({ slot })
  expect(await told(said, answered)).toMatchObject({ acts: [{ fn: 'acc.quick.post' }] })
})

/**
 * Values are in poisha, so `100_000_00` is 1,00,000 taka. With VAT at 0, that is exactly what the
 * customer owes.
 */
const INVOICE = {
  ...{ mushak_no: 'INV-1', issued_on: '2026-10-05', party_id: null, party_name: 'Nakshi Bazar' },
  ...{ account_id: '4010', value_p: poisha(100_000_00), vat_bp: 0, service_from: null, service_to: null },
}

test('a customer who paid less than they owe may have kept tax, of which they would be reminded', async () => {
  await company.as('ayesha').rpc('acc.invoice.record', INVOICE)
  const paid = (amount: string, answered = {}) =>
    told(`Nakshi Bazar paid us ${amount} taka into City Bank`, answered)
  // Paid in full, so nothing is asked. The entry is only offered, which leaves the invoice open
  // for the calls below.
  expect(await paid('1,00,000')).toMatchObject({ acts: [{ fn: 'acc.quick.post' }] })
  // 1,00,000 less 85,000 leaves 15,000 to explain. Tax kept back gives no entry to confirm, while
  // a rest still to come does.
  await expect(paid('85,000')).rejects.toMatchObject({ slot: 'rest' })
  expect(await paid('85,000', { rest: 'They kept tax or VAT' })).not.toHaveProperty('acts')
  expect(await paid('85,000', { rest: 'The rest is still to come' })).toMatchObject({
    acts: [{ fn: 'acc.quick.post' }],
  })
})

// Not every percentage is VAT: 7.5% of VAT is 750, but an advance or a discount must give no
// invoice. Likewise a day to pay by isn't the invoice's own day, and where no VAT is named it
// stays null, not 0.
test.each([
  ['96,000 + 15% VAT', { vat_bp: 1500, issued_on: '2026-12-01' }],
  ['for October, 96,000', { vat_bp: null, issued_on: '2026-12-01' }],
  ['96,000, VAT at 7.5%, dated 25 November, due on 20 December', { vat_bp: 750, issued_on: '2026-11-25' }],
  ['96,000, payable by 30 November', { issued_on: '2026-12-01' }],
  ['96,000, 50% advance', undefined],
  ['96,000 with 10% discount, 15% VAT', undefined],
])('an invoice of “%s” has its own day and VAT', async (said, input) => {
  await company.as('ayesha').rpc('acc.invoice.record', INVOICE)
  const found = await told(`new invoice for Nakshi Bazar no INV-2, ${said}`, { about: 'invoice' })
  // An `input` of undefined expects that there are no args, and so no act. Otherwise there must be
  // just one argument, holding these values among others.
  expect(found?.acts?.[0]?.args).toEqual(input && [expect.objectContaining(input)])
})

test('an invoice brings in its new customer, and asks for a number that it lacks', async () => {
  await company.as('ayesha').rpc('acc.invoice.record', INVOICE)
  const invoice = (said: string, number?: string) => told(said, { about: 'invoice', number })
  // A null `party_id` beside a name stands for a customer whom the books don't have yet.
  expect((await invoice('Invoice INV-2 to Rupali Fashions for 50,000'))?.acts?.[0]?.args).toEqual([
    expect.objectContaining({ party_id: null, party_name: 'Rupali Fashions', value_p: 50_000_00 }),
  ])
  // The sentence has a customer and a sum but no number, so the number is asked for and not made
  // up.
  const lacking = 'make an invoice for Nakshi Bazar, 85,000'
  await expect(invoice(lacking)).rejects.toMatchObject({ slot: 'number' })
  expect(await invoice(lacking, 'INV-3')).toMatchObject({ acts: [{ fn: 'acc.invoice.record' }] })
})

// All of these mention invoices, rent or sums, and could be taken for something new to write down.
// The first is a payment for an invoice that exists; the others want something changed or
// explained.
test.each([
  [
    'Nakshi Bazar paid 1,00,000 into City Bank, put it against their invoice',
    /^Record ৳1,00,000: A customer/,
  ],
  ['the december rent was entered twice, how do i remove one', /press “Change” or “Delete”/],
  ['i typed 5400 instead of 4500 for the tea bill yesterday, fix it', /press “Change” or “Delete”/],
  ['write off what nakshi bazar owes', /^I changed nothing\. .*is written off with a new journal/s],
  ['how do i split a payment over two invoices', /“Record money received”/],
])('“%s” is no new invoice, and no cost', async (said, answer) => {
  await company.as('ayesha').rpc('acc.invoice.record', INVOICE)
  expect((await runVexo(company, 'ayesha', said)).reply.text).toMatch(answer)
})

// The false rows each fail for a reason of their own: a salary is somebody's own pay, 200 shirts
// and 3 days name no money, and “koto” asks.
test.each([
  ['gave 4250 from the cash box to the courier yesterday, pls book it', true],
  ['bijli bill 64300 taka bank theke dilam aj', true],
  ['ami kalke 2 lakh taka bank e joma disi cash theke', true],
  ['আজ ব্যাংক থেকে ২০ হাজার টাকা তুললাম ক্যাশ বক্সের জন্য', true],
  ['got 15000 taka salary this month, why less', false],
  ['sent 200 shirts to jamuna by courier', false],
  ['took 3 days leave', false],
  ['bank theke koto taka dilam', false],
])('“%s” tells of a payment: %s', (said, isTold) => {
  // Some Bangla letters can be written as one code point or as two. NFKC brings both to one form
  // before the patterns see them.
  expect(tellsOfPayment(said.normalize('NFKC'))).toBe(isTold)
})

// The draft is for 90,000 poisha, the 900 taka that Ayesha then asks about. Tanvir drafted nothing
// here, so his question must get a different reply.
test('whoever wrote an entry, or may approve it, learns what became of it', async () => {
  const owner = company.as('ayesha')
  const { id } = await owner.rpc('acc.party.add', { name: 'Green House', role: 'supplier' })
  const line = { amount_p: poisha(90_000), text: '' }
  await owner.rpc('acc.manual.draft', {
    ...{ date: '2026-11-30', kind: 'accrual', memo: 'Rent accrued' },
    lines: [
      { ...line, account_id: '6020', dc: 'D', party_id: id },
      { ...line, account_id: '2010', dc: 'C', party_id: id },
    ],
  })
  const asked = async (who: string, text: string) => (await runVexo(company, who, text)).reply.text
  expect(await asked('ayesha', 'has the 900 i asked to book been approved?')).toMatch(
    /^- Not approved yet: .*৳900.* which you asked for/,
  )
  expect(await asked('tanvir', 'did ayesha approve my entry for repairs?')).toMatch(/^What was sent for the/)
})

// 520 of 26,000 is 2%, and 15,000 of 1,00,000 is 15%. The last row has VAT but no word for keeping
// back, so it gets the VAT of the company's sales and not the tax on transport.
test.each([
  [{ paid: 'transport', amount: 26_000 }, '**৳520**'],
  [{ paid: 'ভাড়া' }, '**10%**'],
  [{ paid: 'lawyer', amount: 100_000 }, 'From a person it is **15%: ৳15,000**'],
  [{ paid: 'courier', vat: 'vat' }, 'The company’s own sales bear **15%** of VAT'],
])('the tax to keep back goes by what is paid for: %o', async (values, part) => {
  expect((await trySkill(company, 'ayesha', 'money_tax_rates', values))?.text).toContain(part)
})
