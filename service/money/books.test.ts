/*
 * Drives the money books through the calls a signed-in person makes, and compares the totals per
 * account with sums done by hand. Before each test a new company gets its books, two places and
 * three contacts, and their ids go into variables that the tests share. Tests post entries through
 * one helper, read the totals through another, and look at overviews, reports or dues where a
 * figure should show as well. Payroll tests first set up one person's pay, then prepare a month
 * and approve it in two steps, so that a payment can come between.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ComplianceBoot } from '../../model/compliance/boot'
import { firstAnswers } from '../../model/compliance/setup'
import { todayBd } from '../../model/dates'
import type { EntryCard } from '../../model/money/entry'
import { INTENTS, type IntentId } from '../../model/money/intents'
import type { PayProfile } from '../../model/payroll/pay-profile'
import { PAY_HEADS, type PayHead } from '../../model/payroll/salary-line'
import type { SheetLine } from '../../model/payroll/salary-month'
import type { Sent } from '../../model/payroll/short-names'
import { type Poisha, poisha } from '../../model/poisha'
import { Departments } from '../people'
import { openStaffedCompany, outcome, randomNumbers, type StaffedCompany } from '../testing'
import { financialYear } from './books'
import { balances, netOf } from './ledger/balances'
import { Lines } from './ledger/ledger-records'
import { tickPaidTasks } from './ledger/tick-paid-tasks'
import { accountTotals, addPlace, bookJournal, openBooks } from './testing'

let company: StaffedCompany
let bank: string
let cash: string
let supplier: string
let customer: string
let director: string
beforeEach(async () => {
  company = openStaffedCompany()
  const owner = company.as('ayesha')
  await openBooks(company)
  bank = await place('bank', 'City Bank')
  cash = await place('cash', 'Cash box')
  const party = async (name: string, role: 'supplier' | 'customer' | 'director') =>
    (await owner.rpc('acc.party.add', { name, role })).id
  supplier = await party('Green House', 'supplier')
  customer = await party('Aarong', 'customer')
  director = await party('Rahima Khatun', 'director')
})
afterEach(() => company.close())

/**
 * Makes poisha of whole taka: 500 becomes 50,000. Amounts in dollars go through it as well, where
 * it gives cents, so taka(1000) beside a dollar account is 1,000 dollars.
 */
const taka = (amount: number) => poisha(amount * 100)

const place = (kind: 'bank' | 'cash' | 'personal', name: string, more = {}) =>
  addPlace(company, { kind, name, ...more })

/**
 * The card is spread after the bank's id, so a card that names a place of its own wins over City
 * Bank. Without a date the entry falls on 10 November 2026, which the tests about duplicates and
 * confirmed balances count on.
 */
const record = (
  intent: IntentId,
  card: Omit<EntryCard, 'place_id'> & { place_id?: string },
  date = '2026-11-10',
  ref = '',
) => company.as('ayesha').rpc('acc.quick.post', intent, { place_id: bank, ...card }, date, { ref })

/**
 * Whole taka by account code, with debits above 0 and credits below, so what a test expects in
 * full adds up to 0. An account that comes back to 0 is not in the answer, which is how toEqual
 * shows that a debt was settled.
 */
const accounts = () => accountTotals(company)

/** Worked out on paper first. */
test('a few months of a small company come to what its accountant expects', async () => {
  const owner = company.as('ayesha')
  await owner.rpc('acc.setup.opening', [{ place_id: bank, amount_p: taka(500_000) }], 'loan', director, '')
  // the customer owed 1,15,000 with 15 % VAT in it, and kept 10,000 VAT, and 5,000 tax that counts towards the year's
  await record('sale', {
    ...{ amount_p: taka(100_000), party_id: customer, account_id: '4010', vat_bp: 1500 },
    ...{ tds_p: taka(5000), vds_p: taka(10_000) },
  })
  // The supplier gets 45,000 and the 2,250 kept as tax comes on top, which makes the rent a cost
  // of 47,250. Paying the kept tax two entries later brings what is owed for it back to 0, so no
  // account for it is expected below.
  await record('rent', { amount_p: taka(45_000), party_id: supplier, tds_p: taka(2250) })
  await record('move', { amount_p: taka(20_000), to_place_id: cash })
  await record('tax', { amount_p: taka(2250), what: 'supplier_tds', challan: 'T-1' })
  const card = await place('personal', "Ayesha's card", {
    currency: 'USD',
    holder_person_id: company.ids.ayesha,
  })
  await owner.rpc('acc.fx.override', {
    cur: 'USD',
    on_date: '2026-11-10',
    rate: '122.50',
    reason: 'the bank said so',
  })
  await record('personal_account', { place_id: card, amount_p: poisha(10_000), account_id: '6050' })

  // City Bank: 500,000 + 100,000 − 45,000 − 20,000 − 2,250 = 532,750. The sale brings in 100,000,
  // as much as it is worth without VAT, because the 15,000 of VAT equals the 10,000 and 5,000 that
  // the customer kept. The card's 100 dollars at 122.50 are 12,250.
  expect(accounts()).toEqual({
    ...{ 1110: 532_750, 1130: 20_000, 1170: -12_250, 1320: 10_000, 1330: 5000 },
    ...{ 2030: -500_000, 2110: -15_000, 4010: -100_000, 6020: 47_250, 6050: 12_250 },
  })
  const { places, cash_p, held_by_directors_p } = await owner.rpc('acc.places.summary')
  expect([cash_p, held_by_directors_p]).toEqual([taka(552_750), taka(-12_250)])
  expect(places.find(({ id }) => id === card)).toMatchObject({ fc_p: -10_000, currency: 'USD' })
  const figures = await owner.rpc('acc.overview.get')
  expect(figures.result).toMatchObject({ month: '2026-11-01', profit_p: taka(40_500) })
  expect((await owner.rpc('acc.director.get')).rows).toMatchObject([
    { name: 'Ayesha Rahman', current_p: taka(12_250), net_p: taka(12_250) },
    { name: 'Rahima Khatun', loan_p: taka(500_000) },
  ])
})

test('what a director and the company pay back settles what their own account holds or paid', async () => {
  const owner = company.as('ayesha')
  const card = await place('personal', "Ayesha's card", {
    ...{ currency: 'USD', holder_person_id: company.ids.ayesha },
  })
  const [{ party_id = '' } = {}] = (await owner.rpc('acc.director.get')).rows
  const held = async () => {
    const { places, warnings } = await owner.rpc('acc.places.summary')
    const { balance_p, fc_p } = places.find(({ id }) => id === card) ?? {}
    return [balance_p, fc_p, warnings.length]
  }
  const own = { place_id: card, spot_rate: '120' }
  // Here the amount is in taka, and the rate turns it into dollars: 12,000 / 120 = 100. Spending
  // from the same account further down takes cents instead, 10,000 for the same 100 dollars.
  await record('personal_account_in', { ...own, amount_p: taka(12_000), account_id: '4010' })
  expect(await held()).toEqual([taka(12_000), 10_000, 1])
  await record('director_paid_back', { amount_p: taka(12_000), party_id })
  expect(await held()).toEqual([0, 0, 0])
  await record('personal_account', { ...own, amount_p: poisha(10_000), account_id: '6050' })
  // The company owes her 100 dollars at 120, so 12,000. Of the 13,000 paid, the last 1,000 has no
  // debt to settle and goes to the account named here, which is why the preview shows three
  // effects and 6080 ends at 1,000.
  const paidBack = {
    place_id: bank,
    amount_p: taka(13_000),
    party_id,
    who: 'director' as const,
    account_id: '6080',
  }
  const { effects } = await owner.rpc('acc.quick.preview', 'paid_back', paidBack, '2026-11-10')
  expect(effects.map(({ key }) => key)).toEqual(['place_out', 'we_owe_less', 'up'])
  await record('paid_back', paidBack)
  expect([await held(), accounts()]).toEqual([
    [0, 0, 0],
    { 1110: -1000, 4010: -12_000, 6050: 12_000, 6080: 1000 },
  ])
})

test('whoever paid for the company gets back what the books owe them; the rest is a cost they don’t know yet', async () => {
  const owner = company.as('ayesha')
  const own = await place('personal', "Ayesha's wallet", { holder_person_id: company.ids.ayesha })
  const [{ party_id = '' } = {}] = (await owner.rpc('acc.director.get')).rows
  await record('personal_account', { place_id: own, amount_p: taka(500), account_id: '6050' })
  const back = { amount_p: taka(800), party_id, who: 'director' as const }
  // The books owe 500 and 800 is paid, so 300 needs a cost account, and without one the entry is
  // refused. When exactly 500 goes back, as below, nothing is left over and no account is asked
  // for.
  await expect(record('paid_back', back)).rejects.toThrow('Pick which kind it is.')
  const { id } = await record('paid_back', { ...back, account_id: '6080' })
  expect(accounts()).toEqual({ 1110: -800, 6050: 500, 6080: 300 })
  await owner.rpc('acc.entry.delete', id, 'It was a mistake')
  await record('paid_back', { ...back, amount_p: taka(500) })
  expect(accounts()).toEqual({ 1110: -500, 6050: 500 })

  const { rafi } = company.ids
  await record('paid_back', { amount_p: taka(1200), who: 'staff', person_id: rafi, account_id: '6070' })
  expect(accounts()).toEqual({ 1110: -1700, 6050: 500, 6070: 1200 })
})

/** On paper: 1,000 dollars for 1,20,000 taka; 600 of them, and then 500, are spent at 125, so that 100 are owed. */
test('an account in dollars has taka only as long as it has dollars; the rest is a rate difference', async () => {
  const card = await place('personal', "Ayesha's card", {
    ...{ currency: 'USD', holder_person_id: company.ids.ayesha },
  })
  const held = async () => {
    const { places } = await company.as('ayesha').rpc('acc.places.summary')
    const { balance_p = 0, fc_p = 0 } = places.find(({ id }) => id === card) ?? {}
    return [balance_p / 100, fc_p / 100]
  }
  const send = (amount: number, dollars: number) =>
    record('move', { amount_p: taka(amount), to_place_id: card, cur_amount_p: taka(dollars) })
  const spend = (dollars: number) =>
    record('personal_account', {
      ...{ place_id: card, spot_rate: '125', amount_p: taka(dollars), account_id: '6050' },
    })
  await send(120_000, 1000)
  const mistaken = await spend(200)
  await company.as('ayesha').rpc('acc.entry.delete', mistaken.id, 'It was a mistake')
  expect(await held()).toEqual([120_000, 1000])
  // 600 dollars cost 75,000 at 125 but leave the account at the 120 they came for, 72,000; the
  // 3,000 between them is a gain, and so a credit on 7030.
  await spend(600)
  expect([await held(), accounts()[7030]]).toEqual([[48_000, 400], -3000])
  // Only 400 dollars are left: they take the remaining 48,000 along and add 400 × 5 = 2,000 to the
  // gain. The other 100 are owed at the day's 125, hence −12,500.
  await spend(500)
  expect([await held(), accounts()[7030]]).toEqual([[-12_500, -100], -5000])
  // The 100 owed stood at 12,500, and 12,700 is sent for them, so 200 of the gain is lost: −5,000
  // + 200 = −4,800.
  await send(12_700, 100)
  expect([await held(), accounts()]).toEqual([[0, 0], { 1110: -132_700, 6050: 137_500, 7030: -4800 }])
  // all that the company sent there went to its owner
  const { why } = await company.as('ayesha').rpc('acc.overview.get')
  expect(why.steps.map(({ label, value_p }) => [label, value_p])).toEqual([
    ['Owners and loans', taka(-132_700)],
  ])
})

// The 1,000 dollars came in at 120,000 taka. Passing them on for 125,000 is a gain of 5,000, a
// credit and so negative; 115,000 gives a loss of 5,000.
test.each([
  [125_000, -5000],
  [115_000, 5000],
])(
  'dollars that arrived with a director and are passed on for %i taka leave nothing open',
  async (passed, differs) => {
    const holder_person_id = company.ids.ayesha
    const place_id = await place('personal', 'PayPal', { currency: 'USD', holder_person_id })
    const sale = { amount_p: taka(120_000), account_id: '4010', vat_bp: 0, spot_rate: '120' }
    await record('personal_account_in', { place_id, ...sale })
    const { rows } = await company.as('ayesha').rpc('acc.director.get')
    const dollars = { party_id: rows[0]?.party_id, cur_amount_p: taka(1000) }
    await record('director_paid_back', { amount_p: taka(passed), ...dollars })
    expect(accounts()).toEqual({ 1110: passed, 4010: -120_000, 7030: differs })
    expect(await outcome(record('director_paid_back', { amount_p: taka(passed), ...dollars }))).toBe('error')
  },
)

test('nothing is recorded on a day that hasn’t come, or before the books start', async () => {
  const pay = (day: string) => outcome(record('cost', { amount_p: taka(100), account_id: '6050' }, day))
  expect([await pay('2026-12-02'), await pay('2026-06-30')]).toEqual(['error', 'error'])
  expect(accounts()).toEqual({})
})

test('nothing moves through an account that is closed, by undoing either', async () => {
  const owner = company.as('ayesha')
  const old = await place('bank', 'Old bank', {})
  const cost = await record('cost', { place_id: old, amount_p: taka(100), account_id: '6050' })
  // Brings the old account from −100 back to 0 before it is closed. Deleting the cost would then
  // move 100 through a closed account, so that is refused until the account is open again.
  await record('move', { to_place_id: old, amount_p: taka(100) })
  await owner.rpc('acc.place.close', old, 'We left that bank')
  const undo = () => owner.rpc('acc.entry.delete', cost.id, 'It was a mistake')
  await expect(undo()).rejects.toThrow('Old bank is closed')
  await owner.rpc('acc.place.reopen', old, 'One payment was wrong')
  await undo()
})

test('opening balances can be put right until setup is finished, and move with the day the books start', async () => {
  const owner = company.as('ayesha')
  const open = (amount: number) =>
    owner.rpc('acc.setup.opening', [{ place_id: bank, amount_p: taka(amount) }], 'not_sure', '', '')
  await open(50_000)
  const opening = async () => (await owner.rpc('acc.place.get', bank, null, { changes: false })).lines
  const [typo] = await opening()
  await owner.rpc('acc.entry.delete', typo?.journal_id ?? '', 'A zero is missing')
  await open(500_000)
  // An empty list keeps the 500,000 and changes only what it is held against: from 3060, where
  // 'not_sure' puts it, to 3010 for shares.
  await owner.rpc('acc.setup.opening', [], 'shares', '', '')
  const dates = { first_from: '2026-07-01', first_to: '2027-06-30', books_from: '2026-09-01', fy_start: 7 }
  await owner.rpc('acc.setup.rebase', dates, 'We begin with September')
  expect(accounts()).toEqual({ 1110: 500_000, 3010: -500_000 })
  // The totals above cover the whole time, so they can't show where the opening sits. This takes
  // the months before September alone, where nothing may remain once the books begin later. Months
  // are compared as text, which works because the year comes first and months have two digits.
  const before = company.inside(call =>
    netOf(balances(call).filter(row => row.month < '2026-09' && row.account === '3010')),
  )
  expect(before).toBe(0)
  await owner.rpc('acc.setup.finish', 'no')
  const [right] = await opening()
  expect(await outcome(owner.rpc('acc.entry.delete', right?.journal_id ?? '', 'Too late'))).toBe('error')
})

test('an account can have been overdrawn as the books began', async () => {
  const overdrawn = [{ place_id: bank, amount_p: taka(-50_000) }]
  await company.as('ayesha').rpc('acc.setup.opening', overdrawn, 'not_sure', '', '')
  expect(accounts()).toEqual({ 1110: -50_000, 3060: 50_000 })
})

test('founder money that was typed wrongly is corrected, and stays founder money', async () => {
  const owner = company.as('ayesha')
  const { id } = await owner.rpc('acc.founder.capture', {
    ...{ kind: 'director_loan', person_id: company.ids.ayesha, place_id: bank },
    ...{ amount_p: taka(5000), date: '2026-11-05' },
  })
  // Place, day and amount all differ from what was captured. The account on the card is one for
  // sales; with founder money it has no effect, as the loan still lands on 2030.
  const correct = (intent: IntentId) =>
    owner.rpc('acc.entry.amend', id, {
      ...{ reason: 'The bank says 50,000', intent, date: '2026-11-04', ref: '' },
      card: { place_id: cash, amount_p: taka(50_000), account_id: '4010' },
    })
  expect(await outcome(correct('sale'))).toBe('error')
  await correct('owner_put_in')
  expect(accounts()).toEqual({ 1130: 50_000, 2030: -50_000 })
  const [loan] = (await owner.rpc('acc.founder.list')).instruments
  expect(loan?.receipts).toMatchObject([{ date: '2026-11-04', amount_p: taka(50_000) }])
})

test('a holder has confirmed their balance until the books change it', async () => {
  const owner = company.as('ayesha')
  const card = await place('personal', "Ayesha's card", { holder_person_id: company.ids.ayesha })
  const spend = (day?: string) =>
    record('personal_account', { place_id: card, amount_p: taka(300), account_id: '6050' }, day)
  await spend()
  await owner.rpc('acc.place.confirm', card, '2026-11-10')
  const confirmed = async () => (await owner.rpc('acc.holder.mine')).items[0]?.last_confirmed?.as_of
  // A later day leaves the balance of 10 November as it was, so the confirmation stands. The
  // spending after it has the default date, 10 November itself, and changes the confirmed figure.
  await spend('2026-11-20')
  expect(await confirmed()).toBe('2026-11-10')
  await spend()
  expect(await confirmed()).toBeUndefined()
})

test('money is recorded with contacts that are there, and taken by directors alone', async () => {
  const owner = company.as('ayesha')
  const took = (party_id: string) => outcome(record('director_took', { amount_p: taka(50), party_id }))
  expect([await took(customer), await took('nobody')]).toEqual(['error', 'notfound'])
  await owner.rpc('acc.party.remove', customer, 'Never came')
  const sold = record('sale', { amount_p: taka(50), account_id: '4010', party_id: customer })
  expect(await outcome(sold)).toBe('notfound')
  const again = (await owner.rpc('acc.party.add', { name: 'Rahima K', role: 'director' })).id
  await owner.rpc('acc.party.merge', director, again, 'The same person')
  await record('director_took', { amount_p: taka(50), party_id: director })
  expect((await owner.rpc('acc.director.get')).rows).toMatchObject([{ name: 'Rahima K', owes_p: taka(50) }])
})

test('what a director agreed to is held against the entries of all contacts that are them', async () => {
  const owner = company.as('ayesha')
  const again = (await owner.rpc('acc.party.add', { name: 'Rahima K', role: 'director' })).id
  await record('director_took', { amount_p: taka(50), party_id: director })
  await owner.rpc('acc.director.assert', {
    ...{ party_id: director, as_of: '2026-11-30', amount_p: taka(-60), source: 'Signed letter' },
  })
  await owner.rpc('acc.party.merge', director, again, 'The same person')
  const [row] = (await owner.rpc('acc.director.get')).rows
  // The director took 50, so the books say −50; the agreed figure is −60, and −60 − (−50) = −10.
  // Both the entry and the agreement were made under the id that was merged away, and have to meet
  // under the other.
  expect(row?.assertion).toMatchObject({ amount_p: taka(-60), variance_p: taka(-10) })
  const { lines } = await owner.rpc('acc.report.get', 'directors', { to: '2026-11-30' })
  expect(lines[0]?.agreed?.variance_p).toBe(taka(-10))
})

test('tax kept from a dividend is owed to the government, and part of the dividend', async () => {
  await record('dividend', { amount_p: taka(80_000), tds_p: taka(20_000) })
  const { farhana } = company.ids
  await company.as('ayesha').rpc('people.access.rules', farhana, { areas: { accounting: 'admin' }, deny: [] })
  const card = { place_id: bank, amount_p: taka(1000) }
  const own = company.as('farhana').rpc('acc.quick.post', 'dividend', card, '2026-11-10', { ref: '' })
  expect(await outcome(own)).toBe('forbidden')
  expect(accounts()).toEqual({ 1110: -80_000, 2130: -20_000, 3040: 100_000 })
})

test('a correction undoes the entry, takes its papers along, and can’t be made twice', async () => {
  const owner = company.as('ayesha')
  const { id } = await record('rent', { amount_p: taka(4500), party_id: supplier }, '2026-11-10', 'B-7')
  const sides = (await owner.rpc('acc.entry.get', id)).lines.map(({ code, label }) => `${code} ${label}`)
  expect(sides).toEqual(['1110 City Bank', '6020 Rent'])
  const b64 = Buffer.from('%PDF-1.4 receipt').toString('base64')
  await owner.rpc('acc.entry.attach', id, {
    kind: 'receipt',
    name: 'receipt.pdf',
    mime: 'application/pdf',
    b64,
  })
  // A supplier's reference can be used once, and capitals make no difference. The correction below
  // may carry B-7 again, because the entry it replaces doesn't count against it.
  for (const ref of ['B-7', 'b-7'])
    expect(await outcome(record('rent', { amount_p: taka(1), party_id: supplier }, '2026-11-11', ref))).toBe(
      'error',
    )
  const change = {
    ...{ reason: 'Typed a zero too few', intent: 'rent' as const, date: '2026-11-10', ref: 'B-7' },
    card: { place_id: bank, amount_p: taka(45_000), party_id: supplier },
  }
  // Correcting posts the new entry and undoes the first, so the 4,500 disappears from both
  // accounts. 'carried' tells that the attached paper went to the new entry.
  expect(await owner.rpc('acc.entry.amend', id, change)).toMatchObject({ carried: true })
  expect(accounts()).toEqual({ 1110: -45_000, 6020: 45_000 })
  expect(await outcome(owner.rpc('acc.entry.amend', id, change))).toBe('error')
  const { lines, hidden } = await owner.rpc('acc.place.get', bank, null, { changes: false })
  expect([lines.map(({ amount_p, attachments }) => [amount_p, attachments]), hidden]).toEqual([
    [[taka(-45_000), 1]],
    2,
  ])
  const { flows } = await owner.rpc('acc.overview.get')
  // What undid the first entry must not show as money in: the month has 0 in and 45,000 out, not
  // 4,500 in and 49,500 out.
  expect(flows.find(({ month }) => month === '2026-11')).toMatchObject({ in_p: 0, out_p: taka(45_000) })
})

test('a change is weighed as if the entry it replaces weren’t there', async () => {
  const owner = company.as('ayesha')
  await record('interest_in', { amount_p: taka(1000) }, '2026-11-01')
  const { id, no } = await record('cost', { amount_p: taka(900), account_id: '6090' })
  const warned = async (amount: number, replaces?: string) => {
    const card = { place_id: bank, amount_p: taka(amount), account_id: '6090' }
    return (await owner.rpc('acc.quick.preview', 'cost', card, '2026-11-10', replaces)).warnings
  }
  expect(await warned(900)).toEqual([
    expect.stringContaining(`${no} has the same amount`),
    'City Bank would stand at −৳800.00.',
  ])
  // Without the replaced 900 the bank has 1,000: 900 and 950 fit, while 1,100 leaves −100. Nor
  // does the replaced entry count as one with the same amount.
  expect([await warned(900, id), await warned(950, id)]).toEqual([[], []])
  expect(await warned(1100, id)).toEqual(['City Bank would stand at −৳100.00.'])
  const other = await record('cost', { amount_p: taka(50), account_id: '6090' })
  expect(await warned(50, id)).toEqual([expect.stringContaining(`${other.no} has the same amount`)])

  // what it settles is open again, too
  await bookJournal(company, '2026-10-31', { 6010: 100, 2020: -100 })
  const paid = await record('salary', { amount_p: taka(100) })
  const salary = { place_id: bank, amount_p: taka(100) }
  const { effects } = await owner.rpc('acc.quick.preview', 'salary', salary, '2026-11-10', paid.id)
  expect(effects.map(({ key, label }) => [key, label])).toEqual([
    ['place_out', 'City Bank'],
    ['down', 'Salaries to pay'],
  ])
})

test('the tax in a rent is of all of it, also where its VAT was kept as well', async () => {
  const owner = company.as('ayesha')
  const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Meghna', role: 'supplier' })
  // 50,000 and 7,500 VAT, less the VAT and 5,000 tax
  const card = { place_id: bank, amount_p: taka(45_000), party_id, vat_p: taka(7500), vds_p: taka(7500) }
  // The card has just what was paid and the VAT, so the rent has to be found backwards: 45,000 is
  // 90 % of 50,000, and the tax 10 % of that. Taking 10 % of what was paid would give 4,500.
  const { suggest } = await owner.rpc('acc.quick.preview', 'rent', card, '2026-11-10')
  expect(suggest.kept?.tds_p).toBe(taka(5000))
  // of 450 dollars it is in taka
  const own = { kind: 'personal', currency: 'USD', holder_person_id: company.ids.ayesha } as const
  const dollars = { place_id: await addPlace(company, own), amount_p: taka(450), spot_rate: '100', party_id }
  const abroad = { ...dollars, account_id: '6020' }
  const paid = await owner.rpc('acc.quick.preview', 'personal_account', abroad, '2026-11-10')
  expect(paid.suggest.kept?.tds_p).toBe(taka(5000))
})

/** On paper: of 1,00,000 sold with 15,000 VAT, a customer keeps the VAT of a service, and 10 % of the value; of goods 5 %. */
test.each([
  ['sale', '4010', 90_000, { tds_p: 10_000, vds_p: 15_000, note: '10% under section 90, and the VAT' }],
  ['sale', '4020', 110_000, { tds_p: 5000, vds_p: 0, note: '5% under section 89' }],
  ['rent', '', 45_000, { tds_p: 5000, vds_p: 0, note: '10%, Rent (office, studio)' }],
  ['cost', '6080', 45_000, undefined],
] as const)(
  'what is kept of a %s on %s follows from what was paid',
  async (intent, account_id, amount, kept) => {
    const owner = company.as('ayesha')
    const role = intent === 'sale' ? 'customer' : 'supplier'
    const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Meghna', role })
    const card = {
      ...{ place_id: bank, amount_p: taka(amount), party_id },
      ...(account_id && { account_id }),
      ...(intent === 'sale' && { vat_bp: 1500 }),
    }
    const { suggest } = await owner.rpc('acc.quick.preview', intent, card, '2026-11-10')
    if (!kept) return expect(suggest.kept).toBeUndefined()
    const amounts = { tds_p: taka(kept.tds_p), vds_p: taka(kept.vds_p) }
    expect(suggest.kept).toEqual({ ...amounts, note: kept.note })
    // Posting with the suggested amounts checks that they lead back to the full value: 90,000 +
    // 10,000 + 15,000 is 115,000, of which 15,000 is VAT and 100,000 the sale.
    await record(intent, { ...card, ...amounts })
    expect(accounts()).toMatchObject(
      intent === 'sale' ? { 2110: -15_000, [account_id]: -100_000 } : { 6020: 50_000 },
    )
  },
)

test('only a level in Money opens the books, whatever somebody’s role is', async () => {
  const { farhana, rafi } = company.ids
  const give = (person: string, accounting: 'view' | 'lead' | 'admin') =>
    company.as('ayesha').rpc('people.access.rules', person, { areas: { accounting }, deny: [] })
  const sees = (who: string) =>
    outcome(
      company
        .as(who)
        .rpc('acc.overview.get')
        .then(() => 'sees'),
    )
  const records = (who: string) =>
    outcome(
      company
        .as(who)
        .rpc(
          'acc.quick.post',
          'cost',
          { place_id: cash, amount_p: taka(10), account_id: '6090' },
          '2026-11-10',
          { ref: '' },
        )
        .then(() => 'records'),
    )
  const closes = (who: string) =>
    outcome(
      company
        .as(who)
        .rpc('acc.place.close', bank, 'No longer used')
        .then(() => 'closes'),
    )
  // Farhana is People admin
  expect([await sees('farhana'), await sees('rafi')]).toEqual(['forbidden', 'forbidden'])
  await give(farhana, 'view')
  await give(rafi, 'lead')
  expect([await sees('farhana'), await records('farhana'), await closes('farhana')]).toEqual([
    'sees',
    'forbidden',
    'forbidden',
  ])
  expect([await records('rafi'), await closes('rafi')]).toEqual(['records', 'forbidden'])
  await company
    .as('ayesha')
    .rpc('acc.setup.opening', [{ place_id: cash, amount_p: taka(5) }], 'not_sure', '', '')
  const needs = async () => (await company.as('rafi').rpc('acc.overview.get')).needs.map(({ key }) => key)
  expect(await needs()).toEqual([])
  await give(rafi, 'admin')
  expect(await needs()).toEqual(['opening'])
  expect(await closes('rafi')).toBe('closes')
})

/** Random events: after each the books balance, and figures agree with the entries behind them. */
test('whatever is recorded, corrected and deleted, every figure agrees with the entries', async () => {
  const owner = company.as('ayesha')
  // A fixed seed gives the same run of choices at each start, so a failure can be repeated. Adding
  // or moving a call to random changes the choices that follow it.
  const random = randomNumbers(7)
  const pick = <Item>(list: readonly Item[]) => list[random(list.length)] as Item
  const intents = INTENTS.filter(
    ({ id }) => !['owner_put_in', 'personal_account', 'personal_account_in'].includes(id),
  )
  const standing: string[] = []
  for (let round = 0; round < 300; round++) {
    const intent = pick(intents)
    const amount = poisha(1 + random(90_000_000))
    // Two times in three there is no such amount; otherwise it stays below a twentieth of the
    // whole, so that what is kept doesn't outgrow what is paid. Math.max matters for amounts under
    // 20, where the twentieth rounds down to 0: the choice is then among one number, 0.
    const small = () =>
      random(3) ? undefined : (poisha(random(Math.max(1, Math.floor(amount / 20)))) as Poisha)
    const card: EntryCard = {
      ...{ place_id: pick([bank, cash]), amount_p: amount, vat_bp: pick([0, 500, 1500]) },
      ...{
        tds_p: small(),
        vds_p: small(),
        vat_p: small(),
        rc_vat_p: small(),
        foreign: pick(['none', 'reverse_charge'] as const),
      },
      deducted: Boolean(random(2)),
      party_id:
        intent.asks.includes('director') || intent.asks.includes('who_paid')
          ? director
          : pick([supplier, customer]),
      ...{ person_id: company.ids.rafi, who: pick(['director', 'staff'] as const), what: 'vat' },
      account_id: intent.asks.includes('asset') ? '1010' : pick(['4010', '6020', '6090', '1220', '2160']),
      to_place_id: pick([bank, cash]),
    }
    const date = pick(['2026-07-01', '2026-09-30', '2026-10-01', '2026-11-30'])
    // Cards are put together blindly, and can ask for a move from the bank to the bank, so a
    // refusal is simply passed over. The count after the loop makes sure that enough entries got
    // through for the comparison to mean something.
    const posted = await record(intent.id, card, date).catch(() => undefined)
    if (posted) standing.push(posted.id)
    if (standing.length && !random(4)) {
      // splice takes the id out of the list, so no entry is deleted twice. This call has no catch:
      // an entry that was accepted must also be deletable, or the test fails.
      const [id = ''] = standing.splice(random(standing.length), 1)
      await owner.rpc('acc.entry.delete', id, 'It was a mistake')
    }
  }
  expect(standing.length).toBeGreaterThan(100)
  // Reads the same money two ways, from the balances and from the single lines, in total and
  // account by account. The balances are sorted by code because the two lists are compared in
  // order.
  const sums = company.inside(call => ({
    books: netOf(balances(call)),
    lines: call.records(Lines).sum('net'),
    perLine: call
      .records(Lines)
      .totals(['account'], { sum: 'net' })
      .map(({ account, sum }) => [account, sum]),
    perBalance: [...new Set(balances(call).map(({ account }) => account))]
      .sort()
      .map(code => [code, netOf(balances(call).filter(({ account }) => account === code))]),
  }))
  expect([sums.books, sums.lines]).toEqual([0, 0])
  expect(sums.perBalance).toEqual(sums.perLine)

  const { results } = await owner.rpc('acc.monitors.run')
  expect(results.flatMap(({ ok, problems }) => (ok ? [] : problems))).toEqual([])

  // cash is renamed because the variable outside holds the cash box's id. The opening and the
  // steps must reach the closing, that must be the cash held, and so must the sum of what went in
  // and out over the months.
  const { why, cash: held, where_all, flows } = await owner.rpc('acc.overview.get')
  const steps = why.steps.reduce((sum, { value_p }) => sum + value_p, 0)
  expect(why.opening_p + steps).toBe(why.closing_p)
  expect(why.closing_p).toBe(held.total_p)
  expect(flows.reduce((sum, { in_p, out_p }) => sum + in_p - out_p, 0)).toBe(held.total_p)
  // Each figure carries a key to the entries behind it. Whether these are grouped by account,
  // contact or month, or listed by page, they must come to the figure itself; an entry missing
  // from one grouping would show here.
  for (const { value_p, drill } of [...why.steps, ...where_all.rows])
    for (const by of ['account', 'party', 'month'] as const) {
      const { total_p, rows } = await owner.rpc('acc.drill.summary', drill, by)
      expect([total_p, rows.reduce((sum, row) => sum + row.value_p, 0)]).toEqual([value_p, value_p])
      expect((await owner.rpc('acc.drill.page', drill, null)).total_p).toBe(value_p)
    }
})

test('approved salaries are a cost once, whether they are paid before or after, and go with their approval', async () => {
  const owner = company.as('ayesha')
  await payRafi()
  // Prepares and approves in one go. October is done in two steps instead, so its salary is paid
  // while the sheet is there but not approved.
  const approve = async (month: string) => (await prepareRafi(month))()
  await record('advance', { amount_p: taka(10_000), person_id: company.ids.rafi }, '2026-10-02')
  const approveOctober = await prepareRafi('2026-10')
  await record('salary', { amount_p: taka(28_000) }, '2026-10-31')
  await approveOctober()
  expect((await owner.rpc('acc.owed.get')).to_us).toMatchObject([{ name: 'Rafi Islam', net_p: taka(8000) }])
  expect((await owner.rpc('acc.overview.get')).result).toMatchObject({ lacks_salaries: true, change_p: null })
  await record('salary', { amount_p: taka(28_000) }, '2026-11-30')
  // October's debt is settled, so November's 28,000 stands as a debit on 2020, paid ahead of its
  // approval: it is no cost yet, and 6010 holds October's 30,000 alone. The bank has paid 10,000 +
  // 28,000 + 28,000.
  expect(accounts()).toMatchObject({ 1110: -66_000, 1230: 8000, 2020: 28_000, 6010: 30_000 })
  await approve('2026-11')
  expect(accounts()).toEqual({ 1110: -66_000, 1230: 6000, 6010: 60_000 })
  await owner.rpc('undo.now', 'payroll.approval', '2026-11', 'A bonus was forgotten')
  await company.pass({ minutes: 1 })
  expect(accounts()).toMatchObject({ 2020: 28_000, 6010: 30_000 })
  // two sheets kept 2,000 back each, and what he gives back himself leaves 500 for the next
  await record('staff_paid_back', { amount_p: taka(5500), person_id: company.ids.rafi }, '2026-11-30')
  const { lines } = await owner.rpc('legacy:apiPayLoad', '2026-12')
  expect(lines.find(({ name }) => name === 'Rafi Islam')).toMatchObject({ loan: 500 })
})

test('a salary advance is owed by whoever got it until it is kept back, and is no cost', async () => {
  await payRafi()
  // The bonus of 15,000 is 5,000 under perf, which is a cost, and 10,000 under adv, which Rafi
  // owes. With nothing kept back, 30,000 + 15,000 = 45,000 is to be paid.
  const october = await prepareRafi('2026-10', ({ a }) => ({
    ...{ a: { ...a, bonus: 15_000 }, bs: { perf: 5000, adv: 10_000 }, loan: 0 },
  }))
  await october()
  expect(accounts()).toEqual({ 1230: 10_000, 2020: -45_000, 6010: 30_000, 6012: 5000 })
  const { to_us } = await company.as('ayesha').rpc('acc.owed.get')
  expect(to_us).toMatchObject([{ name: 'Rafi Islam', net_p: taka(10_000) }])
  const { rafi } = company.ids
  await company.as('ayesha').rpc('people.offboard.start', rafi, '2026-12-31', 'Resigned')
  const duesSeenBy = async (who: string) =>
    (await company.as(who).rpc('people.offboard', rafi)).items.flatMap(({ dues = [] }) => dues)
  // the sheets of November and December will keep back 2,000 each
  const advance = '৳6,000 still to give back, of what they were lent'
  expect(await duesSeenBy('ayesha')).toContain(advance)
  // she looks after people, and has no access to Money
  expect(await duesSeenBy('farhana')).not.toContain(advance)
  // Keeping the whole 10,000 back at once leaves 20,000 to pay, so what is owed on 2020 goes from
  // 45,000 to 65,000, and the advance is gone from the books and from the dues.
  const november = await prepareRafi('2026-11', () => ({ loan: 10_000 }))
  await november()
  expect(accounts()).toEqual({ 2020: -65_000, 6010: 60_000, 6012: 5000 })
  expect(await duesSeenBy('ayesha')).not.toContain(advance)
})

/** On paper: 50,000 in cash, of which 20,000 are a bonus of five parts, and 3,000 that the company adds for two funds. */
test('each part of a month’s pay has its own account, and each cost the departments that bear it', async () => {
  const owner = company.as('ayesha')
  await payRafi()
  const [one = '', other = ''] = company.inside(call =>
    ['Sales', 'Stores'].map(name => call.records(Departments).add({ name, headId: '' }).id),
  )
  const rafi = (await owner.rpc('legacy:apiPayLoad', '2026-10')).emps.find(
    ({ name }) => name === 'Rafi Islam',
  )
  const split = [
    { dept: one, bp: 6667 },
    { dept: other, bp: 3333 },
  ]
  await owner.rpc('payroll.costDept', rafi?.id ?? '', { dept: '', split })
  const october = await prepareRafi('2026-10', ({ a }) => ({
    ...{ a: { ...a, bonus: 20_000, pf: 3000 }, pfe: 1500, loan: 0 },
    ...{ bs: { fest: 8000, perf: 2000, comm: 5000, other: 1000, adv: 4000 }, fs: { gf: 1000 } },
  }))
  await october()
  // The 1,000 under other joins the basic 30,000 on 6010. Of the 50,000 in cash Rafi's own 1,500
  // goes to a fund, so 48,500 is to be paid; 2025 holds that 1,500 and 2,000 from the company,
  // 2026 the company's other 1,000. Both sides come to 53,000.
  expect(accounts()).toEqual({
    ...{ 6010: 31_000, 6011: 8000, 6012: 2000, 6013: 5000, 6015: 3000, 1230: 4000 },
    ...{ 2020: -48_500, 2025: -3500, 2026: -1000 },
  })
  const costs = company.inside(call => call.records(Lines).find({ account: { in: ['6011', '6015'] } }))
  // These are poisha: 8,000 taka are 800,000, of which 66.67 % is 533,360 and the rest 266,640.
  // The shares of a split must add up to the whole cost.
  expect(costs.map(({ account, dept, net }) => [account, dept, net])).toEqual([
    ...[
      ['6011', one, 533_360],
      ['6011', other, 266_640],
    ],
    ...[
      ['6015', one, 200_010],
      ['6015', other, 99_990],
    ],
  ])
  const { lines } = await owner.rpc('acc.report.get', 'pl', { from: '2026-10-01', to: '2026-10-31' })
  expect(lines.find(({ key }) => key === 'g:emp')?.values_p).toEqual([taka(-49_000)])
  // a festival bonus is paid apart from the month's salaries
  await record('cost', { amount_p: taka(8000), account_id: '6011' }, '2026-11-01')
  // The bonus is already a cost through the approval, so paying it lowers what is owed, 48,500 −
  // 8,000 = 40,500, though the card names a cost account.
  expect(accounts()).toMatchObject({ 2020: -40_500, 6011: 8000 })
})

test('salaries of a month before the first that is kept here are a cost, as are those of one that was voided', async () => {
  await payRafi()
  await prepareRafi('2026-10')
  const pay = (date: string) => record('salary', { amount_p: taka(40_000) }, date)
  // September's, then October's, whose approval will be its cost
  await pay('2026-10-07')
  expect(accounts()).toMatchObject({ 6010: 40_000 })
  await pay('2026-10-28')
  // The second 40,000 waits as a debit on 2020, since October has a sheet that may still be
  // approved. Voiding that sheet takes away what it waits for, and it joins the costs, as does the
  // third payment: 3 × 40,000 = 120,000.
  expect(accounts()).toMatchObject({ 6010: 40_000, 2020: 40_000 })
  await company.as('ayesha').rpc('payroll.void', '2026-10', 'We only tried it')
  await company.pass({ minutes: 1 })
  await pay('2026-10-29')
  expect(accounts()).toEqual({ 1110: -120_000, 6010: 120_000 })
})

test('what is paid before its month has a sheet is no cost beside the approved one, and pays that month', async () => {
  await payRafi()
  const owner = company.as('ayesha')
  await owner.rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-10-01'), type: 'Private limited company', incorporated: '2026-07-01' },
    ...{ salaries: true, employees: 1 },
  })
  const paidOn = async (month: string) => {
    const { tasks } = (await owner.rpc('legacy:apiKxBoot', undefined)) as ComplianceBoot
    return tasks.find(({ rid, per }) => rid === 'OB-001' && per === month)?.doneOn
  }
  // September's, which no sheet ever has
  await record('salary', { amount_p: taka(25_000) }, '2026-10-07')
  await record('salary', { amount_p: taka(28_000) }, '2026-10-28')
  expect(accounts()).toEqual({ 1110: -53_000, 6010: 53_000 })
  await company.pass({ minutes: 1 })
  expect([await paidOn('Sep 2026'), await paidOn('Oct 2026')]).toEqual(['2026-10-07', '2026-10-28'])
  await (await prepareRafi('2026-10'))()
  await (await prepareRafi('2026-11'))()
  // The job's first half runs before the payment exists and its second half after, as can happen
  // when an entry is posted in between. November's task must be ticked all the same, from what the
  // books hold when run is reached.
  const knownBefore = company.inside(call => tickPaidTasks.prepare?.(call, null))
  await record('salary', { amount_p: taka(28_000) }, '2026-11-30')
  const prepared = (await knownBefore) as NonNullable<Awaited<typeof knownBefore>>
  company.inside(call => tickPaidTasks.run(Object.assign(call, { prepared }), null))
  expect(await paidOn('Nov 2026')).toBe('2026-11-30')
  await company.pass({ minutes: 1 })
  // 6010 has September's 25,000 and 30,000 for each approved sheet; October's 28,000 has moved
  // from there to its sheet's debt. The sheets kept back 2,000 each though no loan was entered in
  // these books, hence −4,000 on 1230.
  expect(accounts()).toEqual({ 1110: -81_000, 1230: -4000, 6010: 85_000 })
  expect([await paidOn('Sep 2026'), await paidOn('Oct 2026'), await paidOn('Nov 2026')]).toEqual([
    ...['2026-10-07', '2026-10-28', '2026-11-30'],
  ])
})

test('of what was paid before a sheet, that settles no more than it owes, and papers stay with their payment', async () => {
  await payRafi()
  const { id } = await record('salary', { amount_p: taka(28_000) }, '2026-10-28')
  const b64 = Buffer.from('%PDF-1.4 bank slip').toString('base64')
  const slip = { kind: 'receipt', name: 'slip.pdf', mime: 'application/pdf', b64 } as const
  await company.as('ayesha').rpc('acc.entry.attach', id, slip)
  await record('salary', { amount_p: taka(5000) }, '2026-10-29')
  await (await prepareRafi('2026-10'))()
  // The sheet owes 30,000 − 2,000 = 28,000, and the first payment covers that. The 5,000 paid a
  // day later finds nothing left to settle and stays a cost: 30,000 + 5,000.
  expect(accounts()).toEqual({ 1110: -33_000, 1230: -2000, 6010: 35_000 })
  const { lines } = await company.as('ayesha').rpc('acc.place.get', bank, null, { changes: false })
  expect(lines.map(({ amount_p, attachments }) => [amount_p, attachments])).toEqual([
    [taka(-5000), 0],
    [taka(-28_000), 1],
  ])
})

test('books that begin after an approved month take its payment as a cost, until their first day is put right', async () => {
  // The company made before each test has its books open already, and this test needs a month
  // approved before that. The new one takes its place in the shared variable, so the helpers use
  // it and afterEach closes it.
  company.close()
  company = openStaffedCompany()
  const owner = company.as('ayesha')
  await payRafi()
  await (await prepareRafi('2026-11'))()
  // late enough to be December's, were that prepared
  await company.pass({ hours: 23 * 24 })
  expect(await owner.rpc('acc.setup.get')).toMatchObject({ on: false, incorporated: '2026-11-01' })
  const today = company.inside(call => todayBd(call.now))
  const dates = { first_from: today, first_to: '2027-06-30', books_from: today, fy_start: 7 }
  await openBooks(company, dates)
  bank = await place('bank', 'City Bank')
  await record('salary', { amount_p: taka(28_000) }, today)
  expect(accounts()).toEqual({ 1110: -28_000, 6010: 28_000 })

  // Starting on 1 November, the books take in that month's approval: 30,000 is the cost, 2,000 is
  // kept back, and the payment settles the other 28,000. Starting today leaves the approval out,
  // and the payment is the cost again.
  const beginOn = async (day: string) => {
    await owner.rpc('acc.setup.rebase', { ...dates, first_from: day, books_from: day }, 'It began that day')
    await company.pass({ minutes: 1 })
  }
  await beginOn('2026-11-01')
  expect(accounts()).toEqual({ 1110: -28_000, 1230: -2000, 6010: 30_000 })
  const { lines } = await owner.rpc('acc.report.get', 'pl', { from: '2026-11-01', to: '2026-11-30' })
  expect(lines.find(({ key }) => key === 'g:emp')?.values_p).toEqual([taka(-30_000)])
  await beginOn(today)
  expect(accounts()).toEqual({ 1110: -28_000, 6010: 28_000 })
})

/** He earns 30,000 a month, and pays 2,000 of a loan back with each. */
async function payRafi() {
  const owner = company.as('ayesha')
  // Sets each pay head to 0 before basic is given, so nothing the profile came with slips into the
  // sums: 30,000 less 2,000 is 28,000 to be paid each month.
  const a = Object.fromEntries(Object.keys(PAY_HEADS).map(head => [head, 0])) as Record<PayHead, number>
  const { emps } = await owner.rpc('legacy:apiPayLoad', '2026-10')
  const rafi = emps.find(({ person }) => person === company.ids.rafi) as Sent<PayProfile>
  await owner.rpc('legacy:apiPayEmpSave', [{ ...rafi, a: { ...a, basic: 30_000 }, loan: 2000 }])
}

/** Saves a month's salaries, his alone; what it answers approves them. */
async function prepareRafi(
  month: string,
  change: (line: Sent<SheetLine>) => Partial<Sent<SheetLine>> = () => ({}),
) {
  const owner = company.as('ayesha')
  const { lines } = await owner.rpc('legacy:apiPayLoad', month)
  // Other people's lines are dropped, so the totals are Rafi's alone. What change returns replaces
  // whole fields: a caller who wants one pay head different must spread the line's own a into it,
  // or the other heads are lost.
  const paid = lines.filter(({ name }) => name === 'Rafi Islam').map(line => ({ ...line, ...change(line) }))
  const { run } = await owner.rpc('legacy:apiPaySave', month, { run: 0, lines: paid, off: [], make: false })
  // Nothing is approved until this is called, which lets a test pay in between. It must be
  // awaited: the minute that passes inside comes before the totals are read.
  return async () => {
    await owner.rpc('payroll.approve', month, run?.seq ?? 0)
    await company.pass({ minutes: 1 })
  }
}

test('the books follow when the financial year changes, and leave those that are over', async () => {
  await company.as('ayesha').rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-12-01'), type: 'Private limited company', incorporated: '2020-03-01' },
  })
  // Moves today into March 2027, inside the financial year that began in July 2026, which is
  // therefore the one that a change can still cut short.
  await company.pass({ days: 100 })
  const years = async (yearEnd: string) => {
    await company.as('ayesha').rpc('legacy:apiKxCompanySave', { yearEnd })
    return company.inside(call =>
      ['2026-07-15', '2027-03-11', '2028-03-11'].map(day => {
        const { from, to } = financialYear(call, day)
        return `${from} ${to}`
      }),
    )
  }
  expect(await years('31 December')).toEqual([
    '2026-07-01 2026-12-31',
    '2027-01-01 2027-12-31',
    '2028-01-01 2028-12-31',
  ])
  // it was a mistake
  const [july, march] = ['2026-07-01 2027-06-30', '2027-07-01 2028-06-30']
  // Put back, the two pieces are one year again, so 15 July 2026 and 11 March 2027 both give the
  // first of these, and 11 March 2028 the one after.
  expect(await years('30 June')).toEqual([july, july, march])
})

test.each([
  ['soon, and has whole years', 0, '2026-07-01 2026-12-31', '2027-01-01 2027-12-31'],
  ['after years by others', 600, '2026-07-01 2027-06-30', '2028-07-01 2028-12-31'],
])('the books take the years that Compliance hears of first: %s', async (_, days, first, later) => {
  // 600 days lead into July 2028. The years up to June 2028 are over by then, and the first keeps
  // its twelve months; the one to be cut is that which began on 1 July 2028, so it ends after six.
  await company.pass({ days })
  await company.as('ayesha').rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-12-01'), type: 'Private limited company', incorporated: '2020-03-01' },
    yearEnd: '31 December',
  })
  const years = company.inside(call =>
    ['2026-07-15', days ? '2028-07-24' : '2027-07-24'].map(day => {
      const { from, to } = financialYear(call, day)
      return `${from} ${to}`
    }),
  )
  expect(years).toEqual([first, later])
})
