/*
 * Drives a company's taxes through the same remote calls that a client makes, and checks what
 * comes back against figures worked out by hand. Entries, invoices, certificates and journals go
 * in first; acc.tax.summary then adds up the return for a range of days, and several tests compare
 * it with the ledger's own account totals. The later tests bring in the answers and tasks of
 * Compliance, which decide how long a return period is, when it is due and what acc.overview.get
 * shows as owed. The company, the owner's session and the bank are shared variables that are made
 * anew before each test, so the helpers that read them work only while a test runs.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ComplianceBoot } from '../../../model/compliance/boot'
import { firstAnswers } from '../../../model/compliance/setup'
import type { ComplianceTask } from '../../../model/compliance/task'
import type { EntryCard } from '../../../model/money/entry'
import type { Deposit, IntentId } from '../../../model/money/intents'
import { drillOf } from '../../../model/money/reports'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { Months } from '../close/month-records'
import { balances, netOf } from '../ledger/balances'
import { Journals } from '../ledger/ledger-records'
import { post } from '../ledger/post'
import { accountTotals, addPlace, bookJournal, openBooks } from '../testing'

/**
 * Reassigned before each test, so nothing that one test books can reach the next. Helpers read it
 * when they are called and not when they are defined.
 */
let company: StaffedCompany
/**
 * A session of one person. It is a variable because the test that jumps 220 days ahead takes a new
 * session, which record and invoice then use as well.
 */
let owner: ReturnType<StaffedCompany['as']>
let bank: string
/**
 * Turns taka into poisha, a hundred to the taka. Fields that end in _p are in poisha, while
 * accountTotals and bookJournal work in whole taka: a sale of 23,000 is taka(23_000) in a return
 * and plain 23_000 in the totals.
 */
const taka = (amount: number) => poisha(amount * 100)
/**
 * A few bytes that pass for a bank statement; the test that closes September files it for the bank
 * before it runs the close.
 */
const STATEMENT = {
  ...{ name: 'statement.pdf', mime: 'application/pdf' },
  b64: Buffer.from('%PDF-1.4 s').toString('base64'),
}

// The books begin on 10 September 2026, in the middle of a month, which is why some tests ask for
// a range from that day. The bank made here is the place that record falls back on.
beforeEach(async () => {
  company = openStaffedCompany()
  owner = company.as('ayesha')
  await openBooks(company, { books_from: '2026-09-10' })
  bank = await addPlace(company)
})
afterEach(() => company.close())

/**
 * Posts one quick entry and gives back its id and number. The amount is what moves at the place,
 * VAT included: 115,000 at vat_bp 1500 holds 115,000 × 15 / 115 = 15,000 of VAT. The card is
 * spread last, so a test can put another place_id in place of the bank. Without a date the entry
 * falls on 10 November.
 */
const record = (intent: IntentId, amount: number, card: Partial<EntryCard> = {}, date = '2026-11-10') =>
  owner.rpc('acc.quick.post', intent, { place_id: bank, amount_p: taka(amount), ...card }, date, { ref: '' })

/**
 * Takes the value before VAT, unlike record. With vat_bp null the rate comes from the rule that
 * holds on the day of issue, so 40,000 gets 6,000 on top at 15%.
 */
const invoice = (value: number, issued_on: string, mushak_no: string) =>
  owner.rpc('acc.invoice.record', {
    ...{ mushak_no, issued_on, party_id: null, party_name: 'Aarong', account_id: '4010' },
    ...{ value_p: taka(value), vat_bp: null, service_from: null, service_to: null },
  })

/** Worked out on paper first. */
test('a month’s VAT return is what its sales, purchases and adjustments come to, and agrees with the books', async () => {
  // The supplier is needed for the rent below, from which both VAT and income tax are kept.
  const supplier = (await owner.rpc('acc.party.add', { name: 'Green House', role: 'supplier' })).id
  await record('sale', 115_000, { account_id: '4010', vat_bp: 1500 })
  // Deleted at once. Its 3,000 of VAT and 20,000 of value have to vanish from the return, or the
  // output below would be 24,000.
  const mistaken = await record('sale', 23_000, { account_id: '4010', vat_bp: 1500 })
  await owner.rpc('acc.entry.delete', mistaken.id, 'It was a mistake')
  await record('cost', 11_500, { account_id: '6050', vat_p: taka(1500) })
  // VAT on a service from abroad stands on both sides of the return: 3,000 to claim and 3,000 to
  // declare, which leaves the net as it was.
  await record('cost', 20_000, { account_id: '6050', foreign: 'reverse_charge', rc_vat_p: taka(3000) })
  await record('rent', 45_000, { party_id: supplier, vds_p: taka(5000), tds_p: taka(2000) })
  await record('tax', 2000, { what: 'vat', challan: 'T-9' })
  const { id } = await invoice(40_000, '2026-11-03', 'INV-1')
  // Takes 10,000 of the 40,000 back. The 1,500 of VAT on it goes among the decreasing adjustments
  // and isn't subtracted from the output.
  await owner.rpc('acc.invoice.credit', id, {
    ...{ mushak_no: 'CN-1', issued_on: '2026-11-05', value_p: taka(10_000), reason: 'Some came back' },
  })
  // After the credit note 30,000 and 4,500 of VAT are left, which is the gross of 34,500. The
  // customer keeps the whole VAT and 3,000 of income tax out of it.
  await owner.rpc('acc.invoice.receive', id, {
    ...{ place_id: bank, received_on: '2026-11-20', gross_p: taka(34_500) },
    ...{ vds_p: taka(4500), tds_p: taka(3000) },
  })
  // Asked before the certificate is in, to see the 4,500 still open. Money came on 20 November,
  // and the time to claim runs to the end of the sixth month after that month, 31 May 2027.
  const before = await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
  expect(before.kept_by_customers).toMatchObject([
    {
      party: 'Aarong',
      vds_open_p: taka(4500),
      tax_adjustable_p: taka(3000),
      time_bar: '2027-05-31',
      expired: false,
    },
  ])
  // With the certificate the 4,500 stop being open and become a decreasing adjustment.
  await owner.rpc('acc.invoice.certificate', id, {
    ...{ cert_no: 'C-1', received_on: '2026-11-28', amount_p: taka(4500) },
  })

  const { totals, documents, withholding, deposits, kept_by_customers } = await owner.rpc(
    'acc.tax.summary',
    '2026-11-01',
    '2026-11-30',
  )
  // Output is 15,000 + 6,000, input 1,500 + 3,000, increasing 3,000 from abroad + 5,000 kept from
  // the supplier, decreasing 1,500 credited + 4,500 certified. So the net is 21,000 − 4,500 +
  // 8,000 − 6,000 = 18,500. The purchases are worth 10,000 + 20,000; the rent, which had no VAT
  // entered, isn't in them.
  expect(totals).toEqual({
    ...{ output_p: taka(21_000), input_p: taka(4500), increasing_p: taka(8000), decreasing_p: taka(6000) },
    ...{ carried_p: 0, net_p: taka(18_500), vat_deposited_p: taka(2000) },
    ...{ sales_value_p: taka(140_000), purchase_value_p: taka(30_000) },
  })
  expect(documents.to_check.count).toBe(0)
  expect(documents.credit_notes.rows).toMatchObject([
    { doc: 'CN-1', value_p: taka(10_000), vat_p: taka(1500) },
  ])
  expect(kept_by_customers[0]?.vds_open_p).toBe(0)
  // What was kept from the supplier is also listed by kind, with income tax and VAT apart. The
  // payment of 2,000 for VAT has not lowered the 5,000 here.
  expect(withholding.map(({ key, to_deposit_p }) => [key, to_deposit_p])).toEqual([
    ['tds', taka(2000)],
    ['vds', taka(5000)],
  ])
  expect(deposits).toMatchObject([{ what: 'VAT', challan: 'T-9', amount_p: taka(2000) }])
  // The four accounts on which this return's VAT stands. Credits count as negative, so what is
  // owed comes out below zero and is compared with its sign turned.
  const booked = company.inside(call =>
    netOf(balances(call).filter(({ account }) => ['2110', '1310', '2120', '2150'].includes(account))),
  )
  // Paying 2,000 leaves 16,500 of the 18,500, and the ledger must owe just that: −13,000 on 2110,
  // 4,500 on 1310, −5,000 on 2120 and −3,000 on 2150.
  expect(totals.net_p - totals.vat_deposited_p).toBe(-booked)
  // the return is paid in the weeks after its month
  await record('tax', 16_500, { what: 'vat', challan: 'T-10' }, '2026-12-01')
  // The net stays 18,500, since a payment isn't part of the return. The deposit of 1 December is
  // counted for November, whose debt it settles: 2,000 + 16,500.
  const paid = await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
  expect(paid.totals).toMatchObject({ net_p: taka(18_500), vat_deposited_p: taka(18_500) })
  // a challan stands beside what it paid, once it paid all that was kept in the month
  const challans = async () =>
    (await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')).withholding[0]?.rows[0]?.challans
  // Of the 2,000 of income tax kept from the supplier this covers 1,500, so the row shows no
  // challan yet.
  await record('tax', 1500, { what: 'supplier_tds', challan: 'T-11' }, '2026-12-01')
  expect(await challans()).toEqual([])
  // With the last 500 the row is paid in full and names both challans, the earlier part payment
  // included.
  await record('tax', 500, { what: 'supplier_tds', challan: 'T-12' }, '2026-12-01')
  expect(await challans()).toEqual(['T-11', 'T-12'])
  // November's entries must not leak into a month that had none.
  const october = await owner.rpc('acc.tax.summary', '2026-10-01', '2026-10-31')
  expect(october.totals).toMatchObject({ net_p: 0, sales_value_p: 0 })
  // Checks only that both files come out with some substance: more than a thousand characters of
  // base64.
  for (const method of ['acc.tax.pdf', 'acc.tax.export'] as const)
    expect((await owner.rpc(method, '2026-11-01', '2026-11-30')).b64.length).toBeGreaterThan(1000)
})

test('money back for what was sold without an invoice takes its VAT off the return', async () => {
  await record('sale', 23_000, { account_id: '4020', vat_bp: 1500 })
  // Money that goes out against a sales account is a sale turned back. 11,500 holds 1,500 of VAT,
  // which becomes a decreasing adjustment while the output stays at the 3,000 of the first sale.
  await record('other_out', 11_500, { account_id: '4020', vat_bp: 1500 })
  const { totals } = await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
  expect(totals).toMatchObject({ output_p: taka(3000), decreasing_p: taka(1500), net_p: taka(1500) })
  // The ledger nets what the return keeps apart: 2110 has −3,000 + 1,500, and the income account
  // −20,000 + 10,000.
  expect(accountTotals(company)).toEqual({ 1110: 11_500, 2110: -1500, 4020: -10_000 })
})

test('the VAT of what a supplier paid back isn’t claimed any more', async () => {
  await record('cost', 11_500, { account_id: '6090', vat_p: taka(1500) })
  // 4,600 came back, 600 of it VAT. Here the return does net: input is 1,500 − 600 and the
  // purchase value 10,000 − 4,000, unlike money returned to a customer, which gets a line of its
  // own.
  await record('refund', 4600, { account_id: '6090', vat_p: taka(600) })
  const { totals } = await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
  // The net is below zero because there are no sales to set the 900 against; a return may end with
  // something to claim.
  expect(totals).toMatchObject({ input_p: taka(900), purchase_value_p: taka(6000), net_p: taka(-900) })
  expect(accountTotals(company)).toEqual({ 1110: -6900, 1310: 900, 6090: 6000 })
})

/** On paper: 15,000 + 7,500 + 3,000 to claim, with 18,000 + 1,500 of services from abroad, which are declared as well. */
test('VAT is claimed on what a director or the staff paid for, and where a journal claims it later', async () => {
  // Places held by a person. What is paid from them is still a cost of the company, with VAT that
  // the company can claim.
  const own = { kind: 'personal', holder_person_id: company.ids.ayesha } as const
  const place_id = await addPlace(company, { ...own, name: 'Ayesha’s bank' })
  const card = await addPlace(company, { ...own, name: 'Dollar card', currency: 'USD' })
  const yarn = { place_id, account_id: '5010' }
  // The yarn's place_id takes the place of the bank in record, so the company's bank isn't
  // touched.
  await record('personal_account', 115_000, { ...yarn, vat_p: taka(15_000) })
  const rafi = { who: 'staff', person_id: company.ids.rafi } as const
  // A member of staff paid first and gets the money back here. The 7,500 of VAT is claimed with
  // this entry.
  await record('paid_back', 57_500, { ...rafi, account_id: '5010', vat_p: taka(7500) })
  const ads = { place_id: card, account_id: '6060', spot_rate: '120', amount_p: taka(1000) }
  const abroad = { ...ads, foreign: 'reverse_charge' } as const
  // The card is in dollars, so 1,000 at a rate of 120 are 120,000 taka, and 15% of them gives the
  // 18,000 suggested. The preview posts nothing; the suggestion is passed on to record below.
  const { suggest } = await owner.rpc('acc.quick.preview', 'personal_account', abroad, '2026-11-10')
  expect(suggest.rc_vat_p).toBe(taka(18_000))
  await record('personal_account', 1000, { ...abroad, rc_vat_p: suggest.rc_vat_p })
  // Typed without its VAT. The whole 23,000 is a cost for now, and the purchase value on the
  // return leaves it out.
  await record('personal_account', 23_000, yarn)
  // Takes 3,000, the VAT inside those 23,000, out of the cost and claims it. A journal that
  // touches 1310 counts as input VAT even though no purchase entry names it.
  await bookJournal(company, '2026-11-20', { 1310: 3000, 5010: -3000 })
  // A reverse charge written as a journal: the same 1,500 is claimed on 1310 and declared on 2150.
  await bookJournal(company, '2026-11-20', { 1310: 1500, 2150: -1500 })
  const { totals } = await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
  // Input is 15,000 + 7,500 + 18,000 + 3,000 + 1,500, increasing is 18,000 + 1,500. The value of
  // purchases is 100,000 + 50,000 + 120,000; the two journals add VAT without adding value.
  expect(totals).toMatchObject({
    ...{ input_p: taka(45_000), increasing_p: taka(19_500), net_p: taka(-25_500), vat_deposited_p: 0 },
    purchase_value_p: taka(270_000),
  })
  expect(accountTotals(company)).toMatchObject({ 1310: 45_000, 2150: -19_500 })
})

/** On paper: 30,000 on sales and 18,000 on a service from abroad, less 33,000 to claim, leave 15,000 to pay. */
test('what is set off by journal at the end of a month stays on its return', async () => {
  const card = await addPlace(company, { name: 'Dollar card', currency: 'USD' })
  await record('sale', 230_000, { account_id: '4010', vat_bp: 1500 })
  await record('cost', 115_000, { account_id: '5010', vat_p: taka(15_000) })
  const ads = { place_id: card, account_id: '6060', spot_rate: '120', foreign: 'reverse_charge' } as const
  // 1,000 dollars at 120, so the 18,000 is 15% of 120,000 taka. It is claimed and declared at
  // once.
  await record('cost', 1000, { ...ads, rc_vat_p: taka(18_000) })
  const totals = async () => (await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')).totals
  // Kept whole, to be compared field by field after the journal.
  const before = await totals()
  expect(before).toMatchObject({ net_p: taka(15_000), vat_deposited_p: 0 })
  // Clears 33,000 of input against 15,000 on 2110 and 18,000 on 2150. It moves balances between
  // VAT accounts and is neither a sale, a purchase nor a payment, so the totals must come out
  // exactly the same. Counted as activity, it would wipe the input off the return.
  await bookJournal(company, '2026-11-30', { 2110: 15_000, 2150: 18_000, 1310: -33_000 })
  expect(await totals()).toEqual(before)
})

test('a purchase is worth what the supplier asked, whatever the company bears beside it', async () => {
  // With deducted false the company pays the 10,000 of income tax on top and doesn't keep it from
  // the supplier. The supplier asked for 115,000, so the value is 100,000 and not 110,000.
  await record('cost', 115_000, {
    ...{ account_id: '6050', vat_p: taka(15_000), tds_p: taka(10_000), deducted: false },
  })
  const { documents } = await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
  expect(documents.purchases).toMatchObject({ value_p: taka(100_000), vat_p: taka(15_000) })
  // The monthly VAT book reads the same purchase and has to agree with the return on its worth.
  const { docs } = await owner.rpc('acc.vat.book', '2026-11')
  expect(docs).toMatchObject([{ value_p: taka(100_000), vat_p: taka(15_000) }])
})

test('what one return can’t use up comes off the next, and counts as no payment', async () => {
  await record('sale', 115_000, { account_id: '4010', vat_bp: 1500 }, '2026-09-20')
  // Paid in October for September, whose return owes 15,000. October's own deposits must stay at
  // nothing.
  await record('tax', 15_000, { what: 'vat', challan: 'T-1' }, '2026-10-14')
  // Something bought to keep brings input VAT just as a cost does: 13,500 of the 103,500.
  await record('asset', 103_500, { account_id: '1030', vat_p: taka(13_500) }, '2026-10-10')
  await record('sale', 34_500, { account_id: '4010', vat_bp: 1500 }, '2026-10-20')
  await record('sale', 115_000, { account_id: '4010', vat_bp: 1500 }, '2026-11-10')
  const { totals: october } = await owner.rpc('acc.tax.summary', '2026-10-01', '2026-10-31')
  // October has 4,500 on sales and 13,500 to claim, so 9,000 are left over. Nothing was carried
  // in, because September ended with a debt.
  expect(october).toMatchObject({ carried_p: 0, net_p: taka(-9000), vat_deposited_p: 0 })
  const { totals: both } = await owner.rpc('acc.tax.summary', '2026-09-01', '2026-10-31')
  // Asked as one range, the two months set off against each other: 15,000 + 4,500 − 13,500 =
  // 6,000. The payment belongs to September and so shows up here.
  expect(both).toMatchObject({ net_p: taka(6000), vat_deposited_p: taka(15_000) })
  // another tax pays no VAT
  await record('tax', 2000, { what: 'supplier_tds', challan: 'T-2' }, '2026-12-01')
  const { totals: november } = await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
  // November's 15,000 less the 9,000 carried in from October. The carried credit lowers the net
  // and isn't counted as a deposit.
  expect(november).toMatchObject({ carried_p: taka(9000), net_p: taka(6000), vat_deposited_p: 0 })
})

/** On paper: September owes 15,000, October ends with 7,500 to claim, and November's 15,000 are half paid by them. */
test.each([
  ['in time', '2026-10-14', 'tax'],
  ['late', '2026-11-05', 'tax'],
  ['by a journal', '2026-10-20', 'journal'],
  ['not yet', '', ''],
])('what a return can claim comes off the next, whenever an older one is paid: %s', async (_, day, way) => {
  // The three months are the same in the four cases; only when and how September's debt is settled
  // differs. A credit that was worked out from the balance of the VAT accounts would change with
  // that, and must not.
  await record('sale', 115_000, { account_id: '4010', vat_bp: 1500 }, '2026-09-20')
  await record('cost', 57_500, { account_id: '6090', vat_p: taka(7500) }, '2026-10-20')
  await record('sale', 115_000, { account_id: '4010', vat_bp: 1500 }, '2026-11-10')
  if (way === 'tax') await record('tax', 15_000, { what: 'vat', challan: 'T-1' }, day)
  // The debt goes away without money leaving the bank: the other side of the journal is an income
  // account.
  if (way === 'journal') await bookJournal(company, day, { 2110: 15_000, 4090: -15_000 })
  const november = await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
  // October's 7,500 come off November's 15,000 in each case. Even with September unpaid, its debt
  // doesn't eat the credit, and paying it late in November isn't a deposit for November.
  expect(november.totals).toMatchObject({ carried_p: taka(7500), net_p: taka(7500), vat_deposited_p: 0 })
  // a payment is nothing to claim
  const december = await owner.rpc('acc.tax.summary', '2026-12-01', '2026-12-31')
  // November ended with tax to pay, so nothing goes on to December, whether September was paid or
  // not.
  expect(december.totals).toMatchObject({ carried_p: 0 })
})

/** On paper: 15,000 on the sale, which the customer keeps and pays; an accountant may write that as a journal. */
test.each(['certificate', 'journal'])(
  'VAT that a customer kept of a sale without an invoice comes off: %s',
  async way => {
    const { id } = await owner.rpc('acc.party.add', { name: 'Yellow', role: 'customer' })
    // The 100,000 is what reached the bank. With the 15,000 that the customer kept the sale comes
    // to 115,000, from which its 15,000 of VAT is worked out.
    const kept = { vds_p: taka(15_000), tds_p: taka(0) }
    const sale = { account_id: '4010', vat_bp: 1500, party_id: id, ...kept }
    await record('sale', 100_000, sale, '2026-10-05')
    const october = () => owner.rpc('acc.tax.summary', '2026-10-01', '2026-10-31')
    // Until there is proof of it, what was kept is open with that customer and isn't taken off the
    // return.
    const [customer] = (await october()).kept_by_customers
    expect(customer).toMatchObject({ party_id: id, vds_open_p: taka(15_000), vds_beside_p: taka(15_000) })
    // Goes by the party and not by an invoice, because the sale has none.
    const bring = (amount: number) =>
      owner.rpc('acc.party.certificate', id, {
        ...{ cert_no: 'C-7', received_on: '2026-10-30', amount_p: taka(amount) },
      })
    // One taka more than was kept is refused, so certificates can't take off more than customers
    // really held back.
    expect(await outcome(bring(15_001))).toBe('error')
    // The accountant's way: debit 2110, credit 1320, with the customer's id on the journal so that
    // it can be matched with what that customer kept.
    if (way === 'journal') await bookJournal(company, '2026-10-30', { 2110: 15_000, 1320: -15_000 }, id)
    else await bring(15_000)
    const { totals, kept_by_customers } = await october()
    // 15,000 of output less the 15,000 kept leaves nothing to pay. It is an adjustment and not a
    // deposit, whichever of the two ways it was booked.
    expect(totals).toMatchObject({ decreasing_p: taka(15_000), net_p: 0, vat_deposited_p: 0 })
    expect(kept_by_customers).toMatchObject([{ vds_open_p: 0, vds_beside_p: 0 }])
    const november = await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
    // The October return came out even, so the certificate leaves no credit behind for November.
    expect(november.totals).toMatchObject({ carried_p: 0, net_p: 0 })
  },
)

test('a certificate that came after the time in which it can be claimed is marked on the return', async () => {
  // 80,000 and 12,000 of VAT, which is paid below in two halves of 46,000 with 6,000 kept from
  // each.
  const { id } = await invoice(80_000, '2026-10-03', 'INV-1')
  const receive = (received_on: string) =>
    owner.rpc('acc.invoice.receive', id, {
      ...{ place_id: bank, received_on, gross_p: taka(46_000), vds_p: taka(6000), tds_p: taka(0) },
    })
  await receive('2026-10-20')
  const { id: party } = await owner.rpc('acc.party.add', { name: 'Yellow', role: 'customer' })
  const kept = { vds_p: taka(6000), tds_p: taka(0) }
  const sell = (day: string) =>
    record('sale', 40_000, { account_id: '4010', vat_bp: 1500, party_id: party, ...kept }, day)
  // The customer without invoices pays in October and again in January. Each time 6,000 is kept,
  // the VAT inside 46,000.
  await sell('2026-10-05')
  // Moves the clock far enough for the entries of January to May 2027 that follow.
  await company.pass({ days: 220 })
  // Takes a new session after the long jump. The helpers read the shared variable, so they go on
  // with this one.
  owner = company.as('ayesha')
  await sell('2027-01-05')
  // By default half of what was kept from one payment, so two certificates are needed to cover it.
  const bring = (cert_no: string, received_on: string, amount = 3000) =>
    owner.rpc('acc.invoice.certificate', id, { cert_no, received_on, amount_p: taka(amount) })
  const bringOther = (cert_no: string, received_on: string) =>
    owner.rpc('acc.party.certificate', party, { cert_no, received_on, amount_p: taka(6000) })
  // The first payment came on 20 October, so its time ends on 30 April 2027. This one arrives on
  // the very last day and still counts.
  await bring('C-1', '2027-04-30')
  // The other half of the same payment, a day too late.
  await bring('C-2', '2027-05-01')
  // The second half of the invoice is paid only now, so its own time to claim begins in May.
  await receive('2027-05-02')
  // each is for the oldest payment that none was for
  await bring('C-3', '2027-05-03', 6000)
  // Matched with the sale of October, whose time ended on 30 April. That leaves the sale of
  // January for S-2, which has until the end of July.
  await bringOther('S-1', '2027-05-04')
  await bringOther('S-2', '2027-05-05')
  // The two months hold the days on which the five certificates came, so that punctual and late
  // ones stand side by side.
  const { documents } = await owner.rpc('acc.tax.summary', '2027-04-01', '2027-05-31')
  const late = 'Came after 30 Apr 2027: ask your VAT adviser whether it still counts'
  // The note depends on the payment that a certificate is matched with, not on its own date alone:
  // C-3 came after C-2 and is in time. A late one is marked and stays on the list.
  expect(documents.certificates_66.rows.map(({ doc, note }) => [doc, note])).toEqual([
    ...[
      ['C-1', ''],
      ['C-2', late],
      ['C-3', ''],
    ],
    ...[
      ['S-1', late],
      ['S-2', ''],
    ],
  ])
})

test('a certificate that waits for approval counts once, and can be taken back', async () => {
  const { id: party } = await owner.rpc('acc.party.add', { name: 'Yellow', role: 'customer' })
  const kept = { vds_p: taka(15_000), tds_p: taka(0) }
  await record('sale', 100_000, { account_id: '4010', vat_bp: 1500, party_id: party, ...kept }, '2026-10-05')
  const october = () => owner.rpc('acc.tax.summary', '2026-10-01', '2026-10-31')
  const bring = () =>
    owner.rpc('acc.party.certificate', party, {
      ...{ cert_no: 'C-7', received_on: '2026-10-30', amount_p: taka(15_000) },
    })
  // Writes the month's record directly, so the test needn't go through a real close with
  // statements and checks.
  const month = (status: 'open' | 'closed') =>
    company.inside(call =>
      call.records(Months).put({ id: '2026-10', status, fingerprint: '', closesAgain: '' }),
    )
  // In a closed month the certificate doesn't post. It becomes a journal that waits, found below
  // with posted 0.
  month('closed')
  await bring()
  // A waiting certificate already uses up what was kept. If it didn't, the same paper could be
  // brought twice and be posted twice after approval.
  expect((await october()).kept_by_customers).toMatchObject([{ vds_beside_p: 0 }])
  expect(await outcome(bring())).toBe('error')
  // Looked up by party and by not being posted, since bring gives no id to the test.
  const [waiting] = company.inside(call => call.records(Journals).find({ party, posted: 0 }))
  // Deleting the waiting journal frees the 15,000 again, which the next bring depends on.
  await owner.rpc('acc.entry.delete', waiting?.id ?? '', 'Wrong number')
  month('open')
  await bring()
  // With the month open the certificate posts at once and is on the return, and its row leads to
  // the journal behind it.
  const { journal_id = '' } = (await october()).documents.certificates_66.rows[0] ?? {}
  // A certificate's journal may be deleted but not changed.
  expect((await owner.rpc('acc.entry.get', journal_id)).can).toMatchObject({ change: false, delete: true })
  await owner.rpc('acc.entry.delete', journal_id, 'Not theirs')
  // Once it is deleted the return owes the 15,000 again, and the customer has them open as before.
  const { totals, kept_by_customers } = await october()
  expect(totals).toMatchObject({ decreasing_p: 0, net_p: taka(15_000) })
  expect(kept_by_customers).toMatchObject([{ vds_beside_p: taka(15_000) }])
  // an accountant takes another one back
  await bring()
  // The opposite of a certificate's journal: 1320 is debited and 2110 credited. The two cancel, so
  // no decreasing adjustment is left.
  await bookJournal(company, '2026-10-30', { 1320: 15_000, 2110: -15_000 }, party)
  expect((await october()).totals).toMatchObject({ decreasing_p: 0, net_p: taka(15_000) })
})

test('a machine that is sold has its VAT on the return, or is listed there without', async () => {
  const machine = { account_id: '1030', vat_bp: 1500 }
  // The machine brings 15,000 to claim, and the 11,500 paid back below takes 1,500 of it away.
  // Input is thus 13,500 and the purchase value 100,000 − 10,000.
  await record('asset', 115_000, { account_id: '1030', vat_p: taka(15_000) }, '2026-10-01')
  await record('refund', 11_500, { account_id: '1030', vat_p: taka(1500) }, '2026-10-05')
  // The card doesn't say at what value the books had the machine, which is what the financial
  // statements ask for at the end.
  await record('other_in', 57_500, machine, '2026-10-20')
  await record('other_in', 1000, { ...machine, vat_bp: 0 }, '2026-10-21')
  await record('sale', 2300, { account_id: '4090', vat_bp: 1500 }, '2026-10-22')
  const { totals, documents } = await owner.rpc('acc.tax.summary', '2026-10-01', '2026-10-31')
  // Output is 7,500 on the machine and 300 on the sale of 2,300. The machine sold at no VAT adds
  // none, yet is listed.
  expect(totals).toMatchObject({
    output_p: taka(7800),
    input_p: taka(13_500),
    purchase_value_p: taka(90_000),
  })
  // Sold machines stand among the sales, at their value before VAT and in order of date. A rate of
  // 0 gets the note.
  expect(documents.sales.rows.map(({ value_p, note }) => [value_p / 100, note])).toEqual([
    [50_000, ''],
    [1000, 'Sold without VAT'],
    [2000, ''],
  ])
  expect(documents.to_check.rows).toEqual([])
  // No gain or loss can be worked out without the value in the books, so the statements name it as
  // something still to be settled.
  const { extra } = await owner.rpc('acc.report.get', 'fs', { to: '2026-10-31' })
  expect(extra?.needs).toContainEqual(expect.stringContaining('gained or lost by selling machinery'))
})

/** On paper: of machines for 200,000 one is sold for 250,000 and VAT, another for 50,000; the books had each at 100,000. */
test('what a machine is sold for beyond what the books had it at is a gain, and less is a loss', async () => {
  // Two machines in one amount. stood_p on a sale says how much of the 200,000 leaves the books
  // with it.
  await record('asset', 200_000, { account_id: '1030' }, '2026-10-01')
  const machine = { account_id: '1030', stood_p: taka(100_000) }
  await record('other_in', 287_500, { ...machine, vat_bp: 1500 }, '2026-10-20')
  // 287,500 holds 37,500 of VAT, so the price is 250,000. Less the 100,000 that the books had,
  // 150,000 is a gain on 4090, and the bank has −200,000 + 287,500.
  expect(accountTotals(company)).toEqual({ 1110: 87_500, 1030: 100_000, 2110: -37_500, 4090: -150_000 })
  await record('other_in', 50_000, { ...machine, vat_bp: 0 }, '2026-10-21')
  // Sold for 50,000 against 100,000 in the books: the loss of 50,000 brings 4090 from −150,000 to
  // −100,000. Account 1030 is down to nothing and so is missing from the totals.
  expect(accountTotals(company)).toEqual({ 1110: 137_500, 2110: -37_500, 4090: -100_000 })
  const { documents } = await owner.rpc('acc.tax.summary', '2026-10-01', '2026-10-31')
  // The return takes the full price of each sale. Gain and loss don't concern it.
  expect(documents.sales.rows.map(({ value_p }) => value_p / 100)).toEqual([250_000, 50_000])
  const cash = await owner.rpc('acc.report.get', 'cash', { from: '2026-10-01', to: '2026-10-31' })
  // What was spent is shown after what the sales brought in without VAT: 200,000 − 250,000 −
  // 50,000, so 100,000 came in.
  expect(cash.lines.find(({ label }) => label === 'Things bought to keep')?.values_p).toEqual([taka(100_000)])
  const { extra } = await owner.rpc('acc.report.get', 'fs', { to: '2026-10-31' })
  // Both sales said what the machine stood at, so nothing is left to ask.
  expect(extra?.needs.join()).not.toContain('gained or lost')
})

test('selling more of a machine than the books have for it is warned of, and told until it is put right', async () => {
  await record('asset', 200_000, { account_id: '1030' }, '2026-10-01')
  const sold = (stood: number) => ({ account_id: '1030', vat_bp: 0, stood_p: taka(stood) })
  // Takes the whole 200,000 out of the books for a price of 50,000.
  const { id } = await record('other_in', 50_000, sold(200_000), '2026-10-20')
  const warned = async (stood: number) => {
    const card = { ...sold(stood), place_id: bank, amount_p: taka(50_000) }
    // Given the id, the preview judges the change as if the saved entry weren't there. Otherwise
    // 200,000 would be taken off twice, and putting in the same figure again would give a warning.
    return (await owner.rpc('acc.quick.preview', 'other_in', card, '2026-10-20', id)).warnings.join()
  }
  // 200,000 − 900,000 = −700,000, written with the digit groups of lakhs.
  expect(await warned(900_000)).toContain('Machinery would stand at −৳7,00,000.00')
  expect(await warned(200_000)).toBe('')
  const needs = async () =>
    (await owner.rpc('acc.report.get', 'fs', { to: '2026-10-31' })).extra?.needs.join()
  expect(await needs()).not.toContain('taken off machinery')
  // The books have nothing left for the machine, so one more taka already puts the account below
  // zero. Unlike the preview's warning, the note in the statements shows after saving.
  await record('other_in', 50_000, sold(1), '2026-10-21')
  expect(await needs()).toContain('taken off machinery')
})

test('a bill that was paid ahead, whole or in part, is on the return with all of its value and VAT', async () => {
  const { id } = await owner.rpc('acc.party.add', { name: 'Square Yarn', role: 'supplier' })
  // Paid before there is a bill. The 330,000 wait on 1220, from which the two bills below draw
  // 230,000 and 100,000.
  await record('deposit_paid', 330_000, { party_id: id }, '2026-10-01')
  // Covered by the advance alone. Neither the bank nor what is owed to the supplier moves, yet the
  // bill is a purchase of 200,000 with 30,000 of VAT.
  await bookJournal(company, '2026-10-20', { 5010: 200_000, 1310: 30_000, 1220: -230_000 }, id)
  // A bill of 345,000, of which 100,000 were paid ahead and 245,000 remain owed on 2010. The
  // return must take it whole, not just the part still owed.
  await bookJournal(
    company,
    '2026-10-21',
    { 1030: 300_000, 1310: 45_000, 1220: -100_000, 2010: -245_000 },
    id,
  )
  await record('sale', 690_000, { account_id: '4010', vat_bp: 1500 }, '2026-10-25')
  const { totals, documents } = await owner.rpc('acc.tax.summary', '2026-10-01', '2026-10-31')
  // 30,000 + 45,000 to claim against 90,000 on the sale. Using up an advance isn't a deposit of
  // VAT either.
  expect(totals).toMatchObject({ input_p: taka(75_000), net_p: taka(15_000), vat_deposited_p: 0 })
  expect(documents.purchases.rows.map(({ value_p }) => value_p)).toEqual([taka(200_000), taka(300_000)])
  expect(documents.to_check.rows).toEqual([])
})

/** Worked out on paper first: 30,000 in October's sales, and nothing that a return could take off it. */
test('what was bought before the company was registered, or while it was exempt, has no VAT to claim back', async () => {
  // Registered from 16 October and exempt from 5 November, so the VAT on purchases can be claimed
  // only between those days.
  await owner.rpc('legacy:apiKxCompanySave', { vatFrom: '2026-10-16' })
  const exemption = { sro: '147/2026', registration: '', from: '2026-11-05', to: '' }
  await owner.rpc('acc.vat.profile', { status: 'registered', kind: 'service', exemption })
  const bill = { account_id: '6050', vat_p: taka(15_000) }
  // Tells for a date whether the entry would put VAT on 1310, and which of the two reasons the
  // warning gives. Nothing is saved.
  const previewed = async (date: string) => {
    const card = { place_id: bank, amount_p: taka(115_000), ...bill }
    const { warnings, lines } = await owner.rpc('acc.quick.preview', 'cost', card, date)
    return [lines.some(({ code }) => code === '1310'), warnings.join().match(/exempt|registered/)?.[0]]
  }
  expect([
    await previewed('2026-09-20'),
    await previewed('2026-10-20'),
    await previewed('2026-11-20'),
  ]).toEqual([
    [false, 'registered'],
    [true, undefined],
    [false, 'exempt'],
  ])
  // Goes through the same rules as the preview: the VAT of a purchase in September becomes part of
  // the cost, so 1310 gets nothing.
  await record('cost', 115_000, bill, '2026-09-20')
  // as it was booked before
  company.inside(call =>
    post(call, { date: '2026-09-21', shape: 'quick', what: 'Yarn', amount: taka(115_000) }, [
      { account: '6050', net: taka(100_000) },
      { account: '1310', net: taka(15_000) },
      { account: '1110', place: bank, net: taka(-115_000) },
    ]),
  )
  await record('sale', 230_000, { account_id: '4010', vat_bp: 1500 }, '2026-10-20')
  // What the overview says is owed for VAT; undefined when there is nothing to pay.
  const due = async () => (await owner.rpc('acc.overview.get')).books_due.find(({ key }) => key === 'vat')
  // The 15,000 that stand on 1310 since September don't lower the 30,000, though a plain sum of
  // the accounts would give 15,000.
  expect(await due()).toMatchObject({ amount_p: taka(30_000) })
  // Pays the full 30,000. Afterwards nothing is due, and the 15,000 on 1310 don't turn into a
  // credit.
  await record('tax', 30_000, { what: 'vat', challan: 'T-1' }, '2026-11-10')
  expect(await due()).toBeUndefined()
  const october = await owner.rpc('acc.tax.summary', '2026-10-01', '2026-10-31')
  // This range takes September in, where the claim was booked. Input has to stay 0 in it too.
  const both = await owner.rpc('acc.tax.summary', '2026-09-10', '2026-10-31')
  for (const { totals } of [october, both])
    expect(totals).toMatchObject({
      ...{ input_p: 0, carried_p: 0, net_p: taka(30_000), vat_deposited_p: taka(30_000) },
    })
  // What the return leaves out isn't passed over in silence: the entry is listed for a look, with
  // the VAT as a negative amount.
  expect(both.documents.to_check.rows).toMatchObject([{ date: '2026-09-21', vat_p: taka(-15_000) }])

  /** VAT to claim and to pay on a balance sheet, which open the entries that they add up */
  const sides = async (to: string) => {
    const sheet = await owner.rpc('acc.report.get', 'bs', { to })
    return Promise.all(
      ['VAT to claim back', 'VAT to pay'].map(async side => {
        const line = sheet.lines.find(({ label }) => label === side)
        // The drill spec made from a line of the sheet is what opens its entries. A side that
        // isn't on the sheet counts as 0.
        const spec = line && drillOf(sheet, line, 0)
        if (!spec) return 0
        // The page of entries, the sums by account and by month and the figure on the sheet must
        // agree. They would part if the sheet split the VAT between its two sides in another way
        // than the drill does.
        const { total_p } = await owner.rpc('acc.drill.page', spec, null)
        for (const by of ['account', 'month'] as const)
          expect((await owner.rpc('acc.drill.summary', spec, by)).total_p).toBe(total_p)
        expect(line.values_p).toEqual([total_p])
        return total_p / 100
      }),
    )
  }
  // The two sides aren't set off against each other: 15,000 that can't be used and 30,000 owed
  // stand apart. After the payment of 10 November the debt is gone and the 15,000 stay.
  expect([await sides('2026-10-31'), await sides('2026-11-30')]).toEqual([
    [15_000, 30_000],
    [15_000, 0],
  ])
  // an accountant makes it part of the cost
  await bookJournal(company, '2026-10-31', { 6050: 15_000, 1310: -15_000 })
  expect(await due()).toBeUndefined()
  expect([await sides('2026-10-31'), await sides('2026-11-30')]).toEqual([
    [0, 30_000],
    [0, 0],
  ])
})

/** On paper: of 1,500 that nobody gives back 600 came back, and 900 are left to make part of the cost; nothing is owed. */
test('without a VAT registration there is no return, and what was kept from suppliers is paid by itself', async () => {
  await owner.rpc('legacy:apiKxCompanySave', { vatFrom: '2026-11-16' })
  // 42,500 go to the landlord and 7,500 are kept, once in October and once in November.
  await record('rent', 42_500, { vds_p: taka(7500) }, '2026-10-10')
  await record('rent', 42_500, { vds_p: taka(7500) }, '2026-11-10')
  const { items } = await owner.rpc('acc.taxperiods.list')
  // A period without a return is still in the list, with an empty due.
  expect(items.map(({ from, due }) => [from, Boolean(due)])).toContainEqual(['2026-07-01', false])
  const of = async (from: string, to: string) => {
    const { totals, withholding } = await owner.rpc('acc.tax.summary', from, to)
    return [totals.net_p, withholding[0]?.deducted_p]
  }
  // In October the company wasn't registered, so no return asks for the 7,500, but they are still
  // listed as kept and have to be paid.
  expect(await of('2026-10-01', '2026-10-31')).toEqual([0, taka(7500)])
  // The rent of 10 November is from before the registration of the 16th, yet its month has a
  // return, and that return takes the 7,500 in.
  expect(await of('2026-11-01', '2026-11-30')).toEqual([taka(7500), taka(7500)])
})

test('what a supplier pays back of a bill whose VAT can’t be claimed is owed to nobody', async () => {
  await owner.rpc('legacy:apiKxCompanySave', { vatFrom: '2026-10-16' })
  const supplier = (await owner.rpc('acc.party.add', { name: 'Green House', role: 'supplier' })).id
  const other = (await owner.rpc('acc.party.add', { name: 'Blue House', role: 'supplier' })).id
  // as it was booked before
  const book = (intent: 'cost' | 'refund', date: string, vat: number, party = supplier) =>
    company.inside(call =>
      post(
        call,
        {
          ...{ date, shape: 'quick', dir: vat > 0 ? 'out' : 'in', intent, party, what: 'Yarn' },
          amount: taka(Math.abs(vat) * (115 / 15)),
        },
        [
          { account: '6050', net: taka(vat * (100 / 15)) },
          { account: '1310', net: taka(vat) },
          { account: '1110', place: bank, net: taka(-vat * (115 / 15)) },
        ],
      ),
    )
  const due = async () =>
    (await owner.rpc('acc.overview.get')).books_due.find(({ key }) => key === 'vat')?.amount_p
  const september = () => owner.rpc('acc.tax.summary', '2026-09-10', '2026-09-30')
  // 11,500 with 1,500 of VAT posted to 1310, as a purchase before registration. The refund that
  // follows has the opposite signs: 4,600 with 600 of VAT.
  book('cost', '2026-09-20', 1500)
  book('refund', '2026-09-25', -600)
  // A credit of 600 on 1310 would normally mean VAT to give back. Here it undoes part of a claim
  // that never counted, so nothing is owed.
  expect(await due()).toBeUndefined()
  const { totals, documents } = await september()
  expect(totals).toMatchObject({ input_p: 0, net_p: 0 })
  // Both stay out of the totals and are listed to be looked at, the refund with the opposite sign.
  expect(documents.to_check.rows.map(({ vat_p }) => vat_p)).toEqual([taka(-1500), taka(600)])
  const { totals: october } = await owner.rpc('acc.tax.summary', '2026-10-01', '2026-10-31')
  // Nothing is carried on either, so the 900 left on 1310 don't become a credit for the first real
  // return.
  expect(october).toMatchObject({ carried_p: 0, net_p: 0 })
  const sheet = await owner.rpc('acc.report.get', 'bs', { to: '2026-10-31' })
  const side = (label: string) => sheet.lines.find(line => line.label === label)?.values_p[0] ?? 0
  // 1,500 − 600 are still on the claiming side of the balance sheet, and no debt is made up on the
  // other.
  expect([side('VAT to claim back'), side('VAT to pay')]).toEqual([taka(900), 0])

  // typed today, it is all a lower cost
  await record('refund', 1150, { account_id: '6050', party_id: supplier, vat_p: taka(150) }, '2026-09-26')
  // An entry typed through the call puts its 150 of VAT into the cost, so 1310 stays at 900.
  expect(accountTotals(company)[1310]).toBe(900)
  // a bill that was claimed before is none of those
  book('refund', '2026-09-27', -300, other)
  // This supplier has no unclaimed bill that the refund could belong to. Its 300 count as VAT that
  // was claimed once and has to be given back, so the match is made by party.
  expect([await due(), (await september()).totals.net_p]).toEqual([taka(300), taka(300)])
})

test('a sale without VAT, as a bank line records it, is something to look at before the return goes out', async () => {
  await record('sale', 11_500, { account_id: '4010', vat_bp: 1500 })
  // Without vat_bp the sale has no VAT, and it is the only one of the two that gets the note.
  await record('sale', 9000, { account_id: '4010' })
  const { documents } = await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
  expect(documents.sales.rows.map(({ note }) => note)).toEqual(['', 'Sold without VAT'])
})

test('a service that only starts later is on the return of the month in which it was invoiced', async () => {
  // Issued on 20 October for a service from November to April. A null rate takes the rule's 15%,
  // and 0 means no VAT.
  const ahead = (mushak_no: string, vat_bp: number | null) =>
    owner.rpc('acc.invoice.record', {
      ...{ mushak_no, issued_on: '2026-10-20', party_id: null, party_name: 'Aarong', account_id: '4010' },
      ...{ value_p: taka(60_000), vat_bp, service_from: '2026-11-01', service_to: '2027-04-30' },
    })
  await ahead('INV-1', null)
  await ahead('INV-2', 0)
  const { totals, documents } = await owner.rpc('acc.tax.summary', '2026-10-01', '2026-10-31')
  // 60,000 twice, and 9,000 on the first. Value and VAT go by the day of issue, however the income
  // itself is spread over the service.
  expect(totals).toMatchObject({ output_p: taka(9000), sales_value_p: taka(120_000) })
  expect(documents.sales.count).toBe(2)
  const november = await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
  // Were it to follow the service, a sixth of the value would turn up here.
  expect(november.totals).toMatchObject({ output_p: 0, sales_value_p: 0 })
})

test('what is undone after its month closed comes off the next return, not off the one that was sent', async () => {
  const { id } = await invoice(100_000, '2026-09-15', 'INV-1')
  await invoice(10_000, '2026-09-16', 'INV-2')
  const totals = async (from: string, to: string) => (await owner.rpc('acc.tax.summary', from, to)).totals
  // Kept as the return that was sent. The same call must give the same answer after the undoing
  // further down.
  const sent = await totals('2026-09-01', '2026-09-30')
  expect(sent).toMatchObject({ output_p: taka(16_500), sales_value_p: taka(110_000) })
  await owner.rpc('acc.setup.finish', 'no')
  // The bank's statement for September is filed before the close is run, which is expected to go
  // through.
  await owner.rpc('acc.place.statement', bank, '2026-09', STATEMENT, {})
  expect(await owner.rpc('acc.close.run', '2026-09', 'full')).toMatchObject({ ok: true })
  // a rule from before the closed month would change that one as well
  const rule = { key: 'vat_period', setting: 'quarter', source: 'An SRO', verified: true } as const
  // Gives the outcome for a starting day. Both days lie before the end of the closed September, so
  // both are refused.
  const from = (effective_from: string) => outcome(owner.rpc('acc.tax.ruleSave', { ...rule, effective_from }))
  expect([await from('2026-08-01'), await from('2026-09-30')]).toEqual(['error', 'error'])
  const undo = () => outcome(owner.rpc('undo.now', 'acc.invoice', id, 'Recorded by mistake'))
  // September is closed, so the undoing isn't booked but waits for approval.
  await undo()
  // it waits for a second person, who would take it off twice
  expect(await undo()).toBe('error')
  // A second person needs the right to approve. Farhana is made an administrator of accounting and
  // then approves what waits.
  const { farhana } = company.ids
  await owner.rpc('people.access.rules', farhana, { areas: { accounting: 'admin' }, deny: [] })
  const { items } = await company.as('farhana').rpc('waits.list', 'money.approval', {})
  await company.as('farhana').rpc('acc.review.approve', items[0]?.id ?? '')

  // Approval must not reach back into the closed month.
  expect(await totals('2026-09-01', '2026-09-30')).toEqual(sent)
  const october = await owner.rpc('acc.tax.summary', '2026-10-01', '2026-10-31')
  // October gets the whole of INV-1 with its sign turned: −15,000 of VAT on −100,000. The row's
  // note points back to September.
  expect(october.totals).toMatchObject({ output_p: taka(-15_000), sales_value_p: taka(-100_000) })
  expect(october.documents.sales.rows).toMatchObject([{ doc: 'INV-1', note: expect.stringContaining('Sep') }])
  // Over both months it evens out, and 1,500 for INV-2 is left.
  expect(await totals('2026-09-01', '2026-10-31')).toMatchObject({ output_p: taka(1500) })
})

test('a rule applies from its own day: what came before keeps the one it had', async () => {
  const rule = (setting: string, effective_from: string) =>
    owner.rpc('acc.tax.ruleSave', { key: 'vat', setting, effective_from, source: 'An SRO', verified: true })
  // Rates are in hundredths of a percent, so 10001 would be more than the whole price and is
  // refused.
  expect(await outcome(rule('10001', '2026-11-01'))).toBe('error')
  await rule('1000', '2026-11-01')
  // A second rule for the same day takes the place of the first; November gets 750 and not 1000.
  await rule('750', '2026-11-01')
  // Issues an invoice with no rate of its own on that day, and reads back the rate that the rules
  // gave it.
  const vatOf = async (day: string) =>
    (await owner.rpc('acc.invoice.get', (await invoice(100, day, day)).id)).vat_bp
  expect([await vatOf('2026-10-31'), await vatOf('2026-11-01')]).toEqual([1500, 750])
  await owner.rpc('people.access.rules', company.ids.rafi, { areas: { accounting: 'lead' }, deny: [] })
  // Leading accounting isn't enough to see the tax rules.
  expect(await outcome(company.as('rafi').rpc('acc.taxrules.list'))).toBe('forbidden')
})

test('the books have a period for each VAT return that Compliance asks for, however that changes', async () => {
  // Gives null when the rule was accepted and the kind of refusal otherwise.
  const file = (setting: 'month' | 'quarter', effective_from: string) =>
    outcome(
      owner.rpc('acc.tax.ruleSave', {
        ...{ key: 'vat_period', setting, effective_from, source: 'Chosen', verified: true },
      }),
    )
  // Answers the setup questions of Compliance, the second place from which the length of a return
  // period can be changed.
  const answer = (vatReturns: 'monthly' | 'quarterly') =>
    owner.rpc('legacy:apiKxSetup', {
      ...{ ...firstAnswers('2026-10-01'), type: 'Private limited company', incorporated: '2026-07-01' },
      ...{ vat: true, vatReturns },
    })
  const days = async () => (await owner.rpc('acc.taxperiods.list')).items.map(({ due }) => due)
  const months = (dues: string[]) => dues.map(due => due.slice(0, 7))
  const dues = async () => months(await days())
  /** The months in which returns are due, as both have them to the day. */
  const agreed = async () => {
    const { tasks } = (await owner.rpc('legacy:apiKxBoot', undefined)) as ComplianceBoot
    // The books list the newest period first, so the first item is the last due day. Tasks reach
    // further ahead than the books do, and are cut off there before the two lists are compared day
    // by day.
    const [last = '', ...earlier] = await days()
    const asked = tasks
      .filter(({ rid, st }) => ['OB-003', 'OB-004'].includes(rid) && st === 'To do')
      .map(({ due }) => due)
      .filter(due => due <= last)
      .sort()
    expect([last, ...earlier].sort()).toEqual(asked)
    return months(asked)
  }

  const quarters = ['2027-01', '2026-10']
  expect(await dues()).toEqual(quarters)
  // neither a quarter that has begun nor one that is over changes
  for (const day of ['2026-07-01', '2026-12-01', '2027-04-01']) expect(await file('month', day)).toBe('error')
  // 1 January is the start of a quarter that hasn't begun, so the change is accepted.
  expect(await file('month', '2027-01-01')).toBeNull()
  // The rule takes effect later, so the periods up to now stay quarters.
  expect(await dues()).toEqual(quarters)
  const { setup } = (await owner.rpc('legacy:apiKxBoot', undefined)) as ComplianceBoot
  // The choice made in the books is also known to Compliance as an answer.
  expect(setup.known?.vatReturns).toBe('monthly')

  await answer('monthly')
  expect(await agreed()).toEqual(['2026-10', '2027-01'])
  await company.pass({ days: 70 })
  // The quarters to September and to December, then January and February by themselves.
  const monthly = ['2026-10', '2027-01', '2027-02', '2027-03']
  expect(await agreed()).toEqual(monthly)
  expect(await file('quarter', '2027-04-01')).toBeNull()
  // The old answer is given again after quarters were chosen for April, and the rule is then filed
  // a second time. This going back and forth must not leave a period doubled or missing.
  await answer('monthly')
  expect(await file('quarter', '2027-04-01')).toBeNull()
  await company.pass({ days: 70 })
  // March is the last single month, due in April. April to June follow as a quarter that is due in
  // July.
  expect(await agreed()).toEqual([...monthly, '2027-04', '2027-07'])
})

test('a rule of the books that names its day leaves the quarter before it alone, however new the answer in Compliance is', async () => {
  await owner.rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-10-01'), type: 'Private limited company', incorporated: '2026-07-01' },
    ...{ vat: true, vatReturns: 'quarterly' },
  })
  await company.pass({ days: 1 })
  // The books name 1 January themselves, a day after Compliance was told of quarters.
  const monthly = { key: 'vat_period', setting: 'month', effective_from: '2027-01-01' } as const
  await owner.rpc('acc.tax.ruleSave', { ...monthly, source: 'Chosen', verified: true })
  await company.pass({ days: 70 })
  const { items } = await owner.rpc('acc.taxperiods.list')
  // October to December remain one period. Had the fresh answer or the rule been applied
  // backwards, November or December would start a period here.
  expect(items.map(({ from }) => from)).toEqual(['2027-02-01', '2027-01-01', '2026-10-01', '2026-07-01'])
})

test('the first answer in Compliance says how returns were always filed, where nobody told the books', async () => {
  await owner.rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-12-01'), type: 'Private limited company', incorporated: '2026-07-01' },
    ...{ vat: true, vatReturns: 'monthly' },
  })
  const { items } = await owner.rpc('acc.taxperiods.list')
  // September to December, newest first, each due on the 15th of the next month. 15 January 2027
  // is a Friday, and the day given is Sunday the 17th.
  expect(items.map(({ due }) => due)).toEqual(['2027-01-17', '2026-12-15', '2026-11-15', '2026-10-15'])
})

test('returns of an earlier registration keep their periods, in the books and in Compliance', async () => {
  const answer = (vat: boolean, vatReturns: 'monthly' | 'quarterly') =>
    owner.rpc('legacy:apiKxSetup', {
      ...{ ...firstAnswers('2026-10-01'), type: 'Private limited company', incorporated: '2026-07-01' },
      ...{ vat, vatReturns },
    })
  // Turned round to run from the oldest, to be compared with the sorted tasks. A period without a
  // return gives an empty string.
  const periods = async () =>
    (await owner.rpc('acc.taxperiods.list')).items.map(({ due }) => due.slice(0, 7)).reverse()
  /** Those that begin by then, as Compliance asks for them. */
  const returns = async (until: string) => {
    // Tasks that are marked as not needed are left out, since a change of answers leaves such ones
    // behind.
    const { tasks } = (await owner.rpc('legacy:apiKxBoot', undefined)) as ComplianceBoot
    return tasks
      .flatMap(({ t, st, due }) => (/^VAT return/.test(t) && st !== 'Not needed' ? due.slice(0, 7) : []))
      .filter(due => due <= until)
      .sort()
  }
  await answer(true, 'quarterly')
  await company.pass({ days: 1 })
  // it was always so
  await answer(true, 'monthly')
  await company.pass({ days: 70 })
  const until = ['2026-10', '2026-11', '2026-12', '2027-01', '2027-02', '2027-03']
  expect([await periods(), await returns('2027-03')]).toEqual([until, until])
  // they thought for a moment that they weren’t registered
  await answer(false, 'quarterly')
  // No time passes between the two answers, so the interruption has no length and may change
  // neither list.
  await answer(true, 'monthly')
  expect([await periods(), await returns('2027-03')]).toEqual([until, until])

  // This time 70 days pass without a registration before the company registers again, now with
  // quarters.
  await answer(false, 'quarterly')
  await company.pass({ days: 70 })
  await answer(true, 'quarterly')
  expect(await returns('2027-09')).toEqual([...until, '2027-07'])
  // The books keep a period for the time between, with no due day, while Compliance simply has no
  // task for it. The periods of the first registration are as they were.
  expect(await periods()).toEqual([...until, '', '2027-07'])
})

test('a tax task closes with the payment that covers its month, and opens again without it', async () => {
  await company.pass({ days: 7 })
  await owner.rpc('legacy:apiKxSetup', {
    ...firstAnswers('2026-11-01'),
    ...{ type: 'Private limited company', rent: true },
  })
  const party_id = (await owner.rpc('acc.party.add', { name: 'Green House', role: 'supplier' })).id
  // Lets a minute pass after the payment, so that the task is read once it has caught up with the
  // books.
  const pay = async (amount: number, date: string) => {
    const entry = await record('tax', amount, { what: 'supplier_tds', challan: 'T-1' }, date)
    await company.pass({ minutes: 1 })
    return entry
  }
  // Finds the task for what was kept in November afresh, as its status changes between the steps.
  const november = async () => {
    const { tasks } = (await owner.rpc('legacy:apiKxBoot', undefined)) as ComplianceBoot
    return tasks.find(({ rid, per }) => rid === 'OB-007' && per === 'Nov 2026') as ComplianceTask
  }
  await record('rent', 45_000, { party_id, tds_p: taka(2000) }, '2026-10-06')
  await record('rent', 45_000, { party_id, tds_p: taka(3000) }, '2026-11-06')
  // October's 2,000 are paid first
  const part = await pay(3000, '2026-12-02')
  expect(await november()).toMatchObject({ st: 'To do', note: '' })
  // The 3,000 before it went 2,000 to October and 1,000 to November. These 2,000 complete
  // November's 3,000, so this payment's date and number are what the task notes.
  const rest = await pay(2000, '2026-12-03')
  const paid = { st: 'Done', doneOn: '2026-12-03', doneBy: company.ids.ayesha }
  expect(await november()).toMatchObject({
    ...paid,
    note: `Paid 3 Dec 2026: entry ${rest.no}, challan T-1`,
  })
  // Leaves 2,000 paid, which October takes. November is open again, and day, person and note have
  // to go as well.
  await owner.rpc('acc.entry.delete', part.id, 'It was a mistake')
  await company.pass({ minutes: 1 })
  expect(await november()).toMatchObject({ st: 'To do', doneOn: '', doneBy: '', note: '' })
  await pay(3000, '2026-12-04')
  const { id, st } = await november()
  expect(st).toBe('Done')
  // Somebody sets the task back by hand although November is fully paid.
  await owner.rpc('legacy:apiKxTask', id, { st: 'In progress' })
  // Another entry with tax kept, so that the books have news for the tasks. What the person chose
  // must survive it.
  await record('cost', 100, { account_id: '6050', party_id, tds_p: taka(10) }, '2026-12-04')
  await company.pass({ minutes: 1 })
  expect(await november()).toMatchObject({ st: 'In progress' })
})

test.each([
  ['monthly', 'VAT return · Nov 2026', 2000, 2],
  // November is of the same quarter as October: only September's is from before
  ['quarterly', 'VAT return · Q2 FY 2026-27', 500, undefined],
] as const)(
  'of what is due with a %s VAT return, Money tells how much is from before it, and asks for it within a week',
  async (vatReturns, title, earlier, urgency) => {
    await company.pass({ days: 7 })
    await owner.rpc('legacy:apiKxSetup', {
      ...{ ...firstAnswers('2026-12-01'), type: 'Private limited company', incorporated: '2026-07-01' },
      ...{ vat: true, vatReturns },
    })
    // Works back from the VAT to the gross: 1,500 × 115 / 15 = 11,500.
    const sell = (vat: number, date: string) =>
      record('sale', vat * (115 / 15), { account_id: '4010', vat_bp: 1500 }, date)
    await sell(1500, '2026-09-15')
    await sell(1500, '2026-10-15')
    await sell(3000, '2026-11-15')
    // Goes to the oldest debt and leaves 500 of September's 1,500.
    await record('tax', 1000, { what: 'vat', challan: 'T-1' }, '2026-12-05')
    const { filings, needs } = await owner.rpc('acc.overview.get')
    // 6,000 less the 1,000 paid are due either way. For a monthly return 500 + 1,500 are from
    // before November; for the quarter only September's 500 are.
    expect(filings.find(one => one.title === title)).toMatchObject({
      amount_p: taka(5000),
      earlier_p: taka(earlier),
    })
    // The monthly return is due in the middle of December and is asked for. The quarter's is due
    // in January, too far off to be among the needs.
    expect(needs.find(({ text }) => text === title)?.urgency).toBe(urgency)
  },
)

/**
 * On paper: 1,500 of October and 3,000 of November are owed. October's task is marked as done, and nothing was paid. Once 1,499
 * are, the last taka goes with November's.
 */
test('what a task that somebody marked as done still owes keeps its own day, until something is paid', async () => {
  await company.pass({ days: 7 })
  await owner.rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-11-01'), type: 'Private limited company', incorporated: '2026-07-01' },
    ...({ vat: true, vatReturns: 'monthly' } as const),
  })
  await record('sale', 11_500, { account_id: '4010', vat_bp: 1500 }, '2026-10-15')
  await record('sale', 23_000, { account_id: '4010', vat_bp: 1500 }, '2026-11-15')
  // Leaves out filings with nothing to pay. The amount is shown in taka but earlier_p stays in
  // poisha.
  const due = async () =>
    (await owner.rpc('acc.overview.get')).filings.flatMap(({ title, due_on, amount_p, earlier_p, done }) =>
      amount_p ? [[title, due_on, amount_p / 100, earlier_p, done]] : [],
    )
  const both = await due()
  const november = ['VAT return · Nov 2026', '2026-12-15', 3000, 0, undefined]
  expect(both).toEqual([['VAT return · Oct 2026', '2026-11-15', 1500, 0, undefined], november])
  const { filings } = await owner.rpc('acc.overview.get')
  // The first filing with an amount is October's, as the list above shows.
  await owner.rpc('legacy:apiKxTask', filings.find(({ amount_p }) => amount_p)?.id ?? '', { st: 'Done' })
  // Marking it as done changes nothing about the debt: the row keeps its amount and its day, and
  // now says that it was done.
  expect(await due()).toEqual([['VAT return · Oct 2026', '2026-11-15', 1500, 0, true], november])
  const { needs } = await owner.rpc('acc.overview.get')
  expect(needs.find(({ text }) => text === 'VAT return · Oct 2026')?.why).toContain('marked done')
  await record('tax', 1499, { what: 'vat', challan: 'T-1' }, '2026-12-05')
  // 3,001 with an earlier part of 100 poisha, the one taka of October. Its own row is gone as soon
  // as most of it was paid.
  expect(await due()).toEqual([['VAT return · Nov 2026', '2026-12-15', 3001, 100, undefined]])
})

/**
 * On paper: September's 750 were paid late, on 20 October. October's 1,500 and November's 3,000 weren't, though both are marked
 * as done. Where September's were 749.61, 39 poisha of what was paid come off October's.
 */
test.each([
  [5750, 150_000],
  [5747, 149_961],
])(
  'each return that is marked as done and not paid keeps its own day, also when the one before it was paid late: sales of %d',
  async (september, october) => {
    await company.pass({ days: 7 })
    await owner.rpc('legacy:apiKxSetup', {
      ...{ ...firstAnswers('2026-11-01'), type: 'Private limited company', incorporated: '2026-07-01' },
      ...({ vat: true, vatReturns: 'monthly' } as const),
    })
    // Sales of 5,750 hold 750 of VAT. 5,747 hold 749.61, so the payment of 750 has 0.39 left over
    // for October: 1,500 − 0.39 = 1,499.61.
    for (const [amount, day] of [
      [september, '2026-09-15'],
      [11_500, '2026-10-15'],
      [23_000, '2026-11-15'],
    ] as const)
      await record('sale', amount, { account_id: '4010', vat_bp: 1500 }, day)
    await record('tax', 750, { what: 'vat', challan: 'T-1' }, '2026-10-20')
    const returns = async () =>
      (await owner.rpc('acc.overview.get')).filings.filter(({ key, amount_p }) => key === 'vat' && amount_p)
    // The loop goes over the list as it was at the start, though marking a task changes what a new
    // call would give.
    for (const { id } of await returns()) await owner.rpc('legacy:apiKxTask', id, { st: 'Done' })
    expect(
      (await returns()).map(({ title, amount_p, earlier_p, done }) => [title, amount_p, earlier_p, done]),
    ).toEqual([
      ['VAT return · Oct 2026', october, 0, true],
      ['VAT return · Nov 2026', taka(3000), 0, true],
    ])
  },
)

test('what is owed since this month began has the day of its task, however far off that is', async () => {
  await owner.rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-12-01'), type: 'Private limited company', incorporated: '2026-07-01' },
    ...({ vat: true, vatReturns: 'monthly' } as const),
  })
  // The sale is from the first day of December, whose return is due only in January.
  await record('sale', 11_500, { account_id: '4010', vat_bp: 1500 }, '2026-12-01')
  const { filings, books_due } = await owner.rpc('acc.overview.get')
  const owed = filings.flatMap(({ title, due_on, amount_p }) => (amount_p ? [[title, due_on, amount_p]] : []))
  expect(owed).toEqual([['VAT return · Dec 2026', '2027-01-17', taka(1500)]])
  // The amount is shown with its task, so it must not be listed a second time as a debt without
  // one.
  expect(books_due).toEqual([])
})

test('a VAT return that somebody moves to the end of the month is still of the month before', async () => {
  await company.pass({ days: 3 })
  await owner.rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-12-01'), type: 'Private limited company', incorporated: '2026-07-01' },
    ...({ vat: true, vatReturns: 'monthly' } as const),
  })
  await record('sale', 23_000, { account_id: '4010', vat_bp: 1500 }, '2026-11-15')
  await record('sale', 11_500, { account_id: '4010', vat_bp: 1500 }, '2026-12-02')
  const november = async () =>
    (await owner.rpc('acc.overview.get')).filings.find(({ title }) => title === 'VAT return · Nov 2026')
  // Moves the due day by hand to 28 December.
  await owner.rpc('legacy:apiKxTask', (await november())?.id ?? '', { due: '2026-12-28' })
  // The return still covers November's 3,000. The 1,500 of December stay out, as the period
  // doesn't follow the day that was moved.
  expect(await november()).toMatchObject({ due_on: '2026-12-28', amount_p: taka(3000), earlier_p: 0 })
})

test('what was due before the books began isn’t told as nothing to pay', async () => {
  await owner.rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-07-01'), type: 'Private limited company', incorporated: '2020-07-01' },
    ...{ vat: true, salaries: true },
  })
  const { filings } = await owner.rpc('acc.overview.get')
  const amountOf = (title: string) => filings.find(one => one.title === title)?.amount_p
  // For June, before the books began, the amount is null, which means not known. October is inside
  // the books, where 0 says that there is truly nothing to pay.
  expect([amountOf('VAT return · Jun 2026'), amountOf('Pay salaries · Jun 2026')]).toEqual([null, null])
  expect(amountOf('Pay salaries · Oct 2026')).toBe(0)
})

test('VAT kept from suppliers that is paid with the return isn’t due a second time', async () => {
  const answers = { ...firstAnswers('2026-10-01'), type: 'Private limited company' as const }
  const taxes = { incorporated: '2020-07-01', vat: true, rent: true }
  await owner.rpc('legacy:apiKxSetup', { ...answers, ...taxes })
  await record('sale', 115_000, { account_id: '4010', vat_bp: 1500 })
  await record('cost', 46_000, { account_id: '6050', vat_p: taka(6000) })
  await record('rent', 50_000, { vds_p: taka(7500), vat_p: taka(7500) })
  // Sets the clock directly to a day after the quarter, when its return has to be paid.
  company.clock.now = new Date('2027-01-10T04:00:00Z')
  const { totals } = await owner.rpc('acc.tax.summary', '2026-10-01', '2026-12-31')
  // 15,000 less 13,500, and what was kept
  expect(totals.net_p).toBe(taka(9000))
  const due = async () => {
    const { filings } = await owner.rpc('acc.overview.get')
    return filings.flatMap(({ title, amount_p }) => (amount_p ? [[title, amount_p / 100]] : []))
  }
  // The net of 9,000 holds the 7,500 kept from the landlord, which has a task of its own. The
  // return's row therefore shows the remaining 1,500, and the two add up to 9,000.
  expect(Object.fromEntries(await due())).toEqual({
    'Pay the VAT held back · Q2 FY 2026-27': 7500,
    'VAT return · Q2 FY 2026-27': 1500,
  })
  // A single payment for VAT covers both rows and closes both.
  const { id } = await record('tax', 9000, { what: 'vat', challan: 'V-1' }, '2027-01-10')
  await company.pass({ minutes: 1 })
  expect(await due()).toEqual([])
  const { tasks } = (await owner.rpc('legacy:apiKxBoot')) as ComplianceBoot
  expect(tasks.find(({ t }) => t === 'Pay the VAT held back · Q2 FY 2026-27')?.st).toBe('Done')
  // corrected, it is built as if it weren't there
  const card = { place_id: bank, amount_p: taka(8000), what: 'vat', challan: 'V-1' } as const
  // Amending to 8,000 works out the entry without its old version. Built on top of the old 9,000,
  // it would find nothing left to settle.
  await owner.rpc('acc.entry.amend', id, {
    ...{ reason: 'A typo', intent: 'tax', date: '2027-01-10', ref: '' },
    card,
  })
  await company.pass({ minutes: 1 })
  // 9,000 − 8,000 leaves one row with 1,000.
  expect((await due()).map(([, amount]) => amount)).toEqual([1000])
})

/** On paper: 15,000 of VAT on sales less 30,000 on purchases leaves a credit, and 7,500 kept from suppliers is owed. */
const keepVat = async () => {
  // The claim is larger than the VAT on sales, so the return alone would ask for nothing. That
  // makes it visible whether a payment finds the 7,500 on 2120.
  await record('sale', 115_000, { account_id: '4010', vat_bp: 1500 }, '2026-09-20')
  await record('cost', 230_000, { account_id: '6050', vat_p: taka(30_000) }, '2026-09-21')
  await record('rent', 50_000, { vds_p: taka(7500) }, '2026-09-22')
}
/**
 * The accounts that the payments below may move. 1310 isn't among them, so its 30,000 don't show
 * up in the expected figures.
 */
const TAXES = ['2110', '2120', '2130', '2140', '1340']
const taxesOwed = () =>
  Object.fromEntries(Object.entries(accountTotals(company)).filter(([account]) => TAXES.includes(account)))

test.each([
  ['advance_tax', 5000, { 1340: 5000, 2110: -15_000, 2120: -7500 }],
  ['salary_tds', 20_010, { 2110: -15_000, 2120: -7500, 2140: 20_010 }],
  ['supplier_vds', 7500, { 2110: -15_000 }],
  ['vat', 7500, { 2110: -15_000 }],
  ['vat', 8000, { 2110: -14_500 }],
] as const)('paying %s of %i settles that tax alone, once', async (what, amount, owed) => {
  // Without any payment 2110 has −15,000 and 2120 −7,500. A payment of VAT goes to 2120 first:
  // 7,500 clears it, and of 8,000 the other 500 go to 2110. Advance tax and salary tax touch their
  // own account alone.
  await keepVat()
  await record('tax', amount, { what, challan: 'T-1' }, '2026-10-14')
  expect(taxesOwed()).toEqual(owed)
})

test('payments that an earlier build took for VAT kept from suppliers are put right, and what followed from them', async () => {
  await keepVat()
  const paid = (what: Deposit, date: string, sides: Record<string, number>) =>
    company.inside(call =>
      post(
        call,
        {
          ...{
            date,
            shape: 'quick',
            intent: 'tax',
            place: bank,
            what: 'Tax',
            amount: taka(sides[1110] ?? 0),
          },
          card: { place_id: bank, amount_p: taka(-(sides[1110] ?? 0)), what, challan: 'T-1' },
        },
        Object.entries(sides).map(([account, net]) => ({
          ...{ account, net: taka(net) },
          place: account === '1110' ? bank : '',
        })),
      ),
    )
  // Besides the salary tax, this entry also moves 7,500 from 2110 to 2120, as if the VAT kept from
  // suppliers had been paid with it.
  paid('salary_tds', '2026-10-14', { 1110: -20_010, 2140: 20_010, 2110: -7500, 2120: 7500 })
  // 7,500 were kept from suppliers, and nothing else was owed
  paid('vat', '2026-10-15', { 1110: -7500, 2110: 7500 })
  const entries = () => company.inside(call => call.records(Journals).count())
  // Runs the money module's catch-up step by its key, inside the company as at a start of the
  // program.
  const catchUp = () =>
    company.inside(call =>
      call.modules.list.find(({ name }) => name === 'money')?.catchUp?.['money.keptvat']?.(call),
    )
  catchUp()
  // 2110 has −15,000 − 7,500 + 7,500 and 2120 comes to nothing, so putting the entries right has
  // to leave these balances as they are.
  expect(taxesOwed()).toEqual({ 2110: -15_000, 2140: 20_010 })
  const { withholding } = await owner.rpc('acc.tax.summary', '2026-09-10', '2026-09-30')
  // The 7,500 must count as deposited once, with nothing left to pay.
  expect(withholding).toMatchObject([{ key: 'vds', deposited_p: taka(7500), to_deposit_p: 0 }])
  const before = entries()
  // A second run finds nothing to correct and adds no journal, so the step can be repeated.
  catchUp()
  expect(entries()).toBe(before)
})

/** On paper: October keeps 10,000 and November 7,500, which are paid in December in two parts. */
test('what a period kept is deposited in the weeks after it, the oldest first', async () => {
  await record('rent', 50_000, { tds_p: taka(10_000) }, '2026-10-10')
  await record('rent', 50_000, { tds_p: taka(7500) }, '2026-11-10')
  // Gives for each kind of tax what the month kept, what of that was deposited and what is still
  // to be paid.
  const standing = async (month: string) => {
    const { withholding } = await owner.rpc('acc.tax.summary', `${month}-01`, `${month}-30`)
    return withholding.map(group => [group.deducted_p, group.deposited_p, group.to_deposit_p])
  }
  const pay = (amount: number) =>
    record('tax', amount, { what: 'supplier_tds', challan: 'T-1' }, '2026-12-01')
  // What is still to be paid includes October's 10,000, though November itself kept 7,500.
  expect(await standing('2026-11')).toEqual([[taka(7500), 0, taka(17_500)]])
  // 10,000 go to October, the older month, and 2,000 to November, which leaves 5,500.
  await pay(12_000)
  expect(await standing('2026-10')).toEqual([[taka(10_000), taka(10_000), 0]])
  expect(await standing('2026-11')).toEqual([[taka(7500), taka(2000), taka(5500)]])
  await pay(5500)
  expect(await standing('2026-11')).toEqual([[taka(7500), taka(7500), 0]])
})
