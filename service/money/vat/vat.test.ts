/*
 * Plays VAT workflows through on a company that is opened afresh for each test, and compares
 * registers, totals and standings with figures worked out by hand. Most steps go through
 * owner.rpc, while company.inside reads or sets records directly where a test needs a state
 * without the checks of those calls. The small builders take amounts in taka, and liveNovember
 * gives several tests the same month of entries. company.pass moves the clock, and several results
 * depend on whether a second statement comes on the same day as the first or on a later one.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { VatDate } from '../../../model/company/details'
import type { ComplianceBoot } from '../../../model/compliance/boot'
import { firstAnswers } from '../../../model/compliance/setup'
import type { EntryCard } from '../../../model/money/entry'
import type { IntentId } from '../../../model/money/intents'
import { usualVatOn, type VatDetails, type VatExemption, type VatRecord } from '../../../model/money/vat'
import { poisha } from '../../../model/poisha'
import { DETAILS_ID, Details, vatStandingOn } from '../../kernel/company-details'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { MonthEvents, Months } from '../close/month-records'
import { balances, netOf } from '../ledger/balances'
import { addPlace, openBooks } from '../testing'
import { exemptionOn } from './usual-vat'
import { storedProfile } from './vat-records'

let company: StaffedCompany
let owner: ReturnType<StaffedCompany['as']>
let bank: string
/**
 * Expected and sent amounts are in poisha, a hundred to the taka, so taka(1500) is 150,000.
 */
const taka = (amount: number) => poisha(amount * 100)
const STATEMENT = { name: 'statement.pdf', mime: 'application/pdf', b64: btoa('%PDF-1.4 statement') }

// The books begin on 10 September 2026, so September is the first month that the tests can post to
// and close. Everything here is made anew each time, so no test sees the entries of another.
beforeEach(async () => {
  company = openStaffedCompany()
  owner = company.as('ayesha')
  await openBooks(company, { books_from: '2026-09-10' })
  bank = await addPlace(company)
})
afterEach(() => company.close())

/**
 * Posts on 10 November 2026, whatever the card says. The card is spread last, so a place_id in it
 * takes the place of the bank, which the export test relies on.
 */
const record = (intent: IntentId, amount: number, card: Partial<EntryCard>) =>
  owner.rpc('acc.quick.post', intent, { place_id: bank, amount_p: taka(amount), ...card }, '2026-11-10', {
    ref: '',
  })
const book = (month = '2026-11') => owner.rpc('acc.vat.book', month)
/**
 * Takes taka and gives poisha, so an amount read back from a record has to be divided by 100
 * before it comes in here.
 */
const line = (value: number, vat: number) => ({
  ...{ description: 'Office chairs', code: '', unit: 'pcs', qty: '4', sd_p: taka(0) },
  ...{ value_p: taka(value), vat_p: taka(vat) },
})
/**
 * The default is a purchase of 10,000 with 15% VAT, the same amounts as the supplier's cost in
 * liveNovember. Whatever is in more wins, and lines are replaced as a whole.
 */
const details = (more: Partial<VatDetails> = {}): VatDetails => ({
  ...{ number: 'B-77', issued_on: '2026-11-09', cp_name: 'Green House', cp_address: 'Mirpur, Dhaka' },
  ...{ cp_bin: '000123456-0101', cp_nid: '', note: '', lines: [line(10_000, 1500)], ...more },
})
/**
 * Looks for the value without VAT, and the sign counts: something taken back at -100,000 isn't
 * found under 100,000.
 */
const find = (docs: VatRecord[], value: number) => docs.find(({ value_p }) => value_p === taka(value))

/**
 * On paper: sales of 1,00,000 and 3,00,000 carry VAT of 15,000 and 45,000, and a credit note takes 1,500 off; of
 * purchases, 1,500 and the 3,000 for a service from abroad can be claimed.
 */
async function liveNovember() {
  // The supplier's id is returned at the end, so that a test can record another purchase from the
  // same party.
  const supplier = (await owner.rpc('acc.party.add', { name: 'Green House', role: 'supplier' })).id
  // The amount has its VAT in it: 115,000 at 1500 basis points is 100,000 and 15,000 of VAT.
  await record('sale', 115_000, { account_id: '4010', vat_bp: 1500 })
  const mistaken = await record('sale', 23_000, { account_id: '4010', vat_bp: 1500 })
  // The deleted sale of 23,000 must leave no trace in the registers, which is why the tests count
  // five records and not six.
  await owner.rpc('acc.entry.delete', mistaken.id, 'It was a mistake')
  await record('cost', 11_500, { account_id: '6050', party_id: supplier, vat_p: taka(1500) })
  await record('cost', 20_000, { account_id: '6050', foreign: 'reverse_charge', rc_vat_p: taka(3000) })
  // Here the value is without VAT, unlike in the sales above. No rate is given, so the usual 15%
  // applies and 300,000 carries 45,000.
  const { id } = await owner.rpc('acc.invoice.record', {
    ...{ mushak_no: 'INV-1', issued_on: '2026-11-03', party_id: null, party_name: 'Aarong' },
    ...{ account_id: '4010', value_p: taka(300_000), vat_bp: null, service_from: null, service_to: null },
  })
  await owner.rpc('acc.invoice.credit', id, {
    ...{ mushak_no: 'CN-1', issued_on: '2026-11-05', value_p: taka(10_000), reason: 'Some came back' },
  })
  return supplier
}

// The same month is added up in three ways, from the registers, from the tax summary and from the
// ledger accounts, and they have to agree.
test('a month’s registers come to what its return and the ledger have', async () => {
  await liveNovember()
  const { docs, counts, totals, registers } = await book()
  expect(totals).toEqual({ output_vat_p: taka(60_000), input_vat_p: taka(4500) })
  expect(counts).toMatchObject({ records: 5, big: 1, flagged: 0, ready: false })
  // Two costs make up 6.1; the sale, the invoice and the credit note make up 6.2. With VAT the
  // invoice comes to 345,000 and is on 6.10, while the sale of 115,000 stays below 2 lakh.
  expect(registers.map(({ form, rows }) => [form, rows])).toEqual([
    ['6.1', 2],
    ['6.2', 3],
    ['6.10', 1],
  ])
  const declared = (await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')).totals
  expect([declared.output_p, declared.input_p]).toEqual([totals.output_vat_p, totals.input_vat_p])
  const vatOf = (side: VatRecord['side']) =>
    docs.reduce((sum, one) => sum + (one.side === side ? one.vat_p : 0), 0)
  const booked = (code: string) =>
    company.inside(call => netOf(balances(call).filter(({ account }) => account === code)))
  // The balance of 2110 is negated because VAT owed lies on the credit side and nets below zero,
  // while the claimable VAT on 1310 nets above it.
  expect([vatOf('sale'), vatOf('purchase')]).toEqual([-booked('2110'), booked('1310')])
  expect(find(docs, 300_000)).toMatchObject({
    big: true,
    missing: expect.arrayContaining(['Buyer’s address']),
  })
  expect(find(docs, 20_000)).toMatchObject({ reverse_charge: true })
  // An empty form asks for the registers together, the other two for one at a time.
  for (const form of ['', '6.1', '6.10'])
    for (const format of ['pdf', 'xlsx'] as const)
      expect((await owner.rpc('acc.vat.export', '2026-11', format, form)).b64.length).toBeGreaterThan(1000)
  // This month's registers are 6.1, 6.2 and 6.10, so asking for 6.2.1 is refused instead of giving
  // an empty file.
  expect(await outcome(owner.rpc('acc.vat.export', '2026-11', 'pdf', '6.2.1'))).toBe('error')
})

test('what is filled in stays with its entry, and is known of the next purchase', async () => {
  const supplier = await liveNovember()
  const { id = '' } = find((await book()).docs, 10_000) ?? {}
  // The entry is 11,500 with 1,500 of VAT in it, so its lines must come to 10,000. Lines of 9,000
  // contradict the books and aren't saved.
  expect(await outcome(owner.rpc('acc.vat.doc.save', id, details({ lines: [line(9000, 1500)] })))).toBe(
    'error',
  )
  await owner.rpc('acc.vat.doc.save', id, details())
  await record('cost', 2300, { account_id: '6050', party_id: supplier, vat_p: taka(300) })
  const { docs } = await book()
  expect(find(docs, 10_000)).toMatchObject({
    missing: [],
    number: 'B-77',
    credit: [{ ok: true }, { ok: true }, { ok: false }],
  })
  // 2,300 less 300 of VAT is 2,000. The BIN belongs to the supplier and carries over from the
  // details saved before, but the invoice number belongs to one purchase and stays empty.
  expect(find(docs, 2000)).toMatchObject({ cp_bin: '000123456-0101', number: '' })
})

test('what two fill in at once isn’t lost, of the books or beside them', async () => {
  await liveNovember()
  const beside = { side: 'purchase' as const, kind: 'invoice' as const }
  await owner.rpc('acc.vat.doc.add', { ...beside, ...details({ lines: [line(700, 105)] }) })
  // 10,000 is the cost in the books and 700 the purchase beside them. Their details are kept in
  // different records, so both have to notice a second writer.
  for (const value of [10_000, 700]) {
    const { id = '', rev, vat_p = 0 } = find((await book()).docs, value) ?? {}
    // Both saves send the rev that was read before either of them. The first one moves the record
    // on, so the second is stale and can't overwrite it.
    const save = (number: string) =>
      owner.rpc('acc.vat.doc.save', id, details({ number, lines: [line(value, vat_p / 100)] }), rev)
    await save('First')
    expect(await outcome(save('Second'))).toBe('stale')
    expect(find((await book()).docs, value)?.number).toBe('First')
  }
})

test('a purchase beside the books counts in the month of its invoice until it is voided', async () => {
  const purchase = { side: 'purchase', kind: 'invoice', ...details({ issued_on: '2026-10-04' }) } as const
  await owner.rpc('acc.vat.doc.add', purchase)
  // It was added in no particular month, yet November stays empty, because the date of the invoice
  // puts it into October.
  expect((await book()).docs).toEqual([])
  const { docs, totals } = await book('2026-10')
  expect([docs.length, totals.input_vat_p]).toEqual([1, taka(1500)])
  const { id = '' } = docs[0] ?? {}
  // A new date moves the purchase to another month, and its 1,500 goes along: September gets it
  // and October falls to 0, so it is never claimed in both.
  await owner.rpc('acc.vat.doc.save', id, details({ issued_on: '2026-09-28' }))
  const claimed = async () =>
    Promise.all(['2026-09', '2026-10'].map(async month => (await book(month)).totals.input_vat_p))
  expect(await claimed()).toEqual([taka(1500), 0])
  await owner.rpc('acc.vat.doc.void', id, 'Added twice')
  expect(await claimed()).toEqual([0, 0])
  // The month follows from the date of the invoice, so a purchase without one has nowhere to count
  // and is refused.
  expect(await outcome(owner.rpc('acc.vat.doc.add', { ...purchase, issued_on: null }))).toBe('error')
})

/** On paper: of 1,50,000 on October's sales and 1,000 kept in September, 90,000 were paid at customs: 61,000 are left. */
test('VAT that was paid at customs counts once, and the registers say whose the books lack', async () => {
  for (const [number, vat] of [
    ['BE-1', 90_000],
    ['BE-2', 15_000],
  ] as const)
    await owner.rpc('acc.vat.doc.add', {
      ...({ side: 'purchase', kind: 'invoice' } as const),
      ...details({ number, issued_on: '2026-10-04', lines: [line(vat / 0.15, vat)] }),
    })
  // Nothing was paid at customs yet, so the books lack both.
  expect((await book('2026-10')).unbooked).toEqual(['BE-1', 'BE-2'])
  const pay = (intent: 'cost' | 'sale' | 'tax', card: object, day = '2026-10-05') =>
    owner.rpc('acc.quick.post', intent, { place_id: bank, ...card } as never, day, { ref: '' })
  // VAT kept from a supplier, which is paid with the next VAT
  await pay('cost', { amount_p: taka(10_000), account_id: '6110', vds_p: taka(1000) }, '2026-09-20')
  // 1,150,000 at 15% is 1,000,000 and 150,000 of VAT, the October part of what is owed.
  await pay('sale', { amount_p: taka(1_150_000), account_id: '4010', vat_bp: 1500 })
  await pay('tax', { amount_p: taka(90_000), what: 'vat', challan: 'C-1' })
  // The payment names challan C-1 and neither of the two numbers, yet BE-1 is settled: what they
  // have in common is the 90,000.
  expect((await book('2026-10')).unbooked).toEqual(['BE-2'])
  const { books_due } = await owner.rpc('acc.overview.get')
  // 150,000 and 1,000 less 90,000 leave 61,000. Were BE-1 also claimed as a purchase, its 90,000
  // would come off twice, and BE-2 takes nothing off while the books lack it.
  expect(books_due.find(({ key }) => key === 'vat')).toMatchObject({ amount_p: taka(61_000) })
})

// The limit itself is still outside: 175,000 and 25,000 come to exactly 200,000 and aren't big,
// while 175,000 and 26,250 come to 201,250 and are. The values are the same, so it is the VAT that
// decides.
test('an invoice is on Mushak-6.10 once it comes to more than Tk 2 lakh with its VAT', async () => {
  for (const [value, vat] of [
    [175_000, 25_000],
    [175_000, 26_250],
  ] as const)
    await owner.rpc('acc.vat.doc.add', {
      ...({ side: 'purchase', kind: 'invoice' } as const),
      ...details({ lines: [line(value, vat)] }),
    })
  const { docs, registers } = await book()
  expect(docs.map(({ vat_p, big }) => [vat_p, big])).toEqual([
    [taka(25_000), false],
    [taka(26_250), true],
  ])
  expect(registers.find(({ form }) => form === '6.10')?.rows).toBe(1)
})

test('what is undone after its month closed comes off the next registers as it was filled in', async () => {
  const invoice = await owner.rpc('acc.invoice.record', {
    ...{ mushak_no: 'INV-1', issued_on: '2026-09-15', party_id: null, party_name: 'Aarong' },
    ...{ account_id: '4010', value_p: taka(100_000), vat_bp: null, service_from: null, service_to: null },
  })
  const [sold] = (await book('2026-09')).docs
  // Filled in while September is open. The record that takes the invoice back later has to show
  // these details without anybody entering them again.
  await owner.rpc('acc.vat.doc.save', sold?.id ?? '', details({ lines: [line(100_000, 15_000)] }))
  await owner.rpc('acc.setup.finish', 'no')
  await owner.rpc('acc.place.statement', bank, '2026-09', STATEMENT, {})
  await owner.rpc('acc.close.run', '2026-09', 'full')
  // September is closed by now, so undoing can't remove the invoice from it. The undo waits for
  // approval by a second person, who is given the rights for that below.
  await owner.rpc('undo.now', 'acc.invoice', invoice.id, 'Recorded by mistake')
  const { farhana } = company.ids
  await owner.rpc('people.access.rules', farhana, { areas: { accounting: 'admin' }, deny: [] })
  const { items } = await company.as('farhana').rpc('waits.list', 'money.approval', {})
  await company.as('farhana').rpc('acc.review.approve', items[0]?.id ?? '')
  // The reversal lands in October, the month after the closed one, with the signs of value and VAT
  // turned round. Nothing is missing, because the details came along from the invoice.
  expect((await book('2026-10')).docs).toMatchObject([
    { value_p: taka(-100_000), missing: [], lines: [{ value_p: taka(-100_000), vat_p: taka(-15_000) }] },
  ])
})

test('a sale that charged VAT while the company is exempt stands out, and the setup keeps the exemption', async () => {
  await liveNovember()
  const exemption = { sro: '147/2026', registration: '', from: '2026-11-05', to: '' }
  await owner.rpc('acc.vat.profile', { status: 'registered', kind: 'trader', exemption })
  // Leaving the exemption out, as the setup does, keeps the one that was said before. To end it,
  // null has to be sent, as further down.
  await owner.rpc('acc.vat.profile', { status: 'registered', kind: 'service' })
  const { counts, profile } = await book()
  // The one flagged is the sale of 10 November. The invoice of 3 November is from before the
  // exemption, which starts on the 5th.
  expect([counts.flagged, profile.exemption]).toEqual([1, exemption])
  // Ending a day before the sale is enough to clear it, so the sale's own date is what counts and
  // not the day on which somebody looks.
  const ended = { ...exemption, to: '2026-11-09' }
  await owner.rpc('acc.vat.profile', { status: 'registered', kind: 'service', exemption: ended })
  expect((await book()).counts.flagged).toBe(0)
  await owner.rpc('acc.vat.profile', { status: 'none', kind: 'service', exemption: null })
  // December has no registers once the company has left VAT, and its exemption is gone too.
  expect(await book('2026-12')).toMatchObject({ registers: [], profile: { exemption: null } })
})

// Statements of the same day replace one another, while one from a later day leaves the days
// before it as they were. The days that pass between the calls are therefore part of what is
// tested.
test('days that are over keep the exemption they had, unless it was put right', async () => {
  const say = (exemption: VatExemption | null) =>
    owner.rpc('acc.vat.profile', { status: 'registered', kind: 'service', exemption })
  const exempt = (sro: string, from: string, to = '') => ({ sro, registration: '', from, to })
  // Asks the stored profile itself about each day, so that earlier exemptions count as well as the
  // present one.
  const isExempt = (...days: string[]) =>
    company.inside(call => days.map(day => Boolean(exemptionOn(storedProfile.get(call), day))))
  const days = ['2026-11-10', '2026-12-20', '2027-01-15'] as const
  await say(exempt('147/2026', '2026-11-05'))
  await company.pass({ days: 60 })
  // a renewal from a later day, said too late and put right at once
  await say(exempt('12/2027', '2027-01-20'))
  await say(exempt('12/2027', '2027-01-01', '2027-01-10'))
  // The first two days are still covered by 147/2026. The renewal was corrected to end on 10
  // January, so the 15th isn't exempt, although its first wording wouldn't have covered that day
  // either.
  expect(isExempt(...days)).toEqual([true, true, false])
  await company.pass({ days: 1 })
  // A day later, null ends the exemption but doesn't unsay it: 5 January lies within the renewal
  // and stays exempt.
  await say(null)
  expect(isExempt(...days, '2027-01-05')).toEqual([true, true, false, true])
  // said by mistake
  await say(exempt('99/2027', '2026-09-10'))
  await say(null)
  expect(isExempt('2026-10-01', ...days)).toEqual([false, true, true, false])
})

test('months that are over keep the registers of what the company did then', async () => {
  const becomes = (kind: 'trader' | 'service' | 'manufacturer') =>
    owner.rpc('acc.vat.profile', { status: 'registered', kind })
  const formsOf = async (month: string) => (await book(month)).registers.map(({ form }) => form)
  // A trader has one combined register, 6.2.1, where the other kinds here have 6.1 and 6.2. 6.10
  // is there in both cases.
  const [split, combined] = [
    ['6.1', '6.2', '6.10'],
    ['6.2.1', '6.10'],
  ]
  // said while the books are set up, it holds for all that they catch up on
  await becomes('trader')
  expect(await formsOf('2026-10')).toEqual(combined)
  const thisMonth = company.clock.now.toISOString().slice(0, 7)
  // 31 days lead out of any month, so what is said next belongs to a later one.
  await company.pass({ days: 31 })
  // Replaced within the same month, manufacturer never becomes what an earlier month was.
  await becomes('manufacturer')
  await becomes('service')
  const nextMonth = company.clock.now.toISOString().slice(0, 7)
  expect([await formsOf(thisMonth), await formsOf(nextMonth)]).toEqual([combined, split])
  // The kind beside the registers is that of the month asked for, while the profile has what the
  // company does now.
  expect(await book(thisMonth)).toMatchObject({ kind: 'trader', profile: { kind: 'service' } })
})

test('whether the company is registered for VAT, or exempt, decides what invoices and sales carry', async () => {
  const invoice = {
    ...{ mushak_no: 'INV-1', issued_on: '2026-11-03', party_id: null, party_name: 'Aarong' },
    ...{ account_id: '4010', value_p: taka(1000), vat_bp: null, service_from: null, service_to: null },
  }
  // Gives the rate for an invoice of 3 November and that for a sale today, so each pair shows the
  // past next to the present. Without exemptFrom it sends null, which clears the exemption of the
  // call before.
  const usualRates = async (status: 'none' | 'registered', exemptFrom = '') => {
    const exemption = exemptFrom ? { sro: '147/2026', registration: '', from: exemptFrom, to: '' } : null
    await owner.rpc('acc.vat.profile', { status, kind: 'service', exemption })
    const [invoiced, sold] = await Promise.all([
      owner.rpc('acc.invoice.preview', invoice),
      owner.rpc('acc.entry.options'),
    ])
    return [invoiced.vat_bp, usualVatOn(sold.usual_vat, sold.today)]
  }
  // the invoice is from before the change
  expect(await usualRates('none')).toEqual([1500, 0])
  expect(await usualRates('registered')).toEqual([1500, 1500])
  // The first day of an exemption is exempt already. Starting on the 4th instead, as below, leaves
  // the invoice of the 3rd at 1500.
  expect(await usualRates('registered', '2026-11-03')).toEqual([0, 0])
  // the invoice is of the day before
  expect(await usualRates('registered', '2026-11-04')).toEqual([1500, 0])
  // from today on it sells at another rate
  const rule = { key: 'vat', setting: '500', effective_from: '2026-12-01' } as const
  await owner.rpc('acc.tax.ruleSave', { ...rule, source: 'The VAT adviser', verified: true })
  // The new rate has its own first day, so the invoice from November keeps 1500 and the sale of
  // today gets 500.
  expect(await usualRates('registered')).toEqual([1500, 500])
})

// A form can have its date changed without asking the server again, so it gets a list of rates.
// Each holds from its day until the next one begins, and the empty date stands for the time before
// the first.
test('forms know the usual VAT of every day, as registration, exemptions and the rate changed', async () => {
  const exempt = async (from: string, to: string) => {
    const exemption = { sro: '147/2026', registration: '', from, to }
    await owner.rpc('acc.vat.profile', { status: 'registered', kind: 'service', exemption })
    // Without a day in between, the second exemption would count as a correction of the first, and
    // November would lose its 0.
    await company.pass({ days: 1 })
  }
  await exempt('2026-11-01', '2026-11-30')
  await exempt('2026-12-25', '')
  await owner.rpc('legacy:apiKxCompanySave', { vatFrom: '2026-09-15' })
  const rule = { key: 'vat', setting: '500', effective_from: '2026-12-10' } as const
  await owner.rpc('acc.tax.ruleSave', { ...rule, source: 'The VAT adviser', verified: true })
  // Registration on 15 September brings 1500, the exemption of November 0, its end 1500 again, the
  // new rate 500, and the open exemption from 25 December 0.
  const usual = [
    ['', 0],
    ['2026-09-15', 1500],
    ['2026-11-01', 0],
    ['2026-12-01', 1500],
    ['2026-12-10', 500],
    ['2026-12-25', 0],
  ].map(([from, vat_bp]) => ({ from, vat_bp }))
  const known = await Promise.all([owner.rpc('acc.entry.options'), owner.rpc('acc.setup.get')])
  expect(known.map(({ usual_vat }) => usual_vat)).toEqual([usual, usual])
})

test('Compliance, Money and the registers share one VAT standing, dated by the company’s papers or by its change', async () => {
  const answers = {
    ...{
      ...firstAnswers('2026-12-01'),
      type: 'Private limited company' as const,
      incorporated: '2026-07-01',
    },
  }
  // Asks each part that depends on the standing in one go, so that a change which reaches some and
  // not others shows up in the comparison.
  const ask = async () => {
    const boot = (await owner.rpc('legacy:apiKxBoot')) as ComplianceBoot
    const usual = async (issued_on: string) => {
      const invoice = { mushak_no: 'INV-9', issued_on, party_id: null, party_name: 'Aarong' }
      const rest = { account_id: '4010', value_p: taka(100), service_from: null, service_to: null }
      return (await owner.rpc('acc.invoice.preview', { ...invoice, ...rest, vat_bp: null })).vat_bp
    }
    return {
      returns: boot.tasks.some(({ t, st }) => t.startsWith('VAT return') && st === 'To do'),
      before: await usual('2026-11-09'),
      now: await usual('2026-12-01'),
      sale: usualVatOn((await owner.rpc('acc.entry.options')).usual_vat, '2026-12-01'),
      registers: [(await book()).registers.length, (await book('2026-12')).registers.length],
      status: (await book()).profile.status,
    }
  }
  await owner.rpc('legacy:apiKxSetup', { ...answers, vat: true })
  const registered = { returns: true, before: 1500, now: 1500, sale: 1500, registers: [3, 3] }
  expect(await ask()).toEqual({ ...registered, status: 'registered' })
  await owner.rpc('legacy:apiKxSetup', { ...answers, vat: false })
  // Leaving VAT takes effect from today. An invoice of 9 November keeps its 15% and November its
  // three registers, while December has none.
  const left = { returns: false, before: 1500, now: 0, sale: 0, registers: [3, 0] }
  expect(await ask()).toEqual({ ...left, status: 'none' })
  await owner.rpc('acc.vat.profile', { status: 'registered', kind: 'service' })
  expect(await ask()).toEqual({ ...registered, status: 'registered' })
  await owner.rpc('legacy:apiKxCompanySave', { vatFrom: '2026-11-10' })
  // 9 November is the day before the registration, so its rate falls to 0. November was registered
  // for the rest of the month and keeps its registers.
  expect(await ask()).toEqual({ ...registered, before: 0, status: 'registered' })
})

test('the date of a VAT registration leaves a closed month as it was declared', async () => {
  const date = (vatFrom: string) => owner.rpc('legacy:apiKxCompanySave', { vatFrom })
  const standings = () =>
    company.inside(call => ['2026-10-05', '2026-11-05'].map(day => vatStandingOn(call, day)).join(' '))
  // Sets the month's status directly, without the steps of a real close, as nothing but the status
  // matters here.
  const october = (status: 'closed' | 'open') =>
    company.inside(call =>
      call.records(Months).put({ id: '2026-10', status, fingerprint: '', closesAgain: '' }),
    )
  october('closed')
  // a newer certificate
  await date('2026-12-01')
  // October is closed as registered, so the later date is taken for that of a newer certificate
  // and doesn't undo the standing before it.
  expect(standings()).toBe('registered registered')
  october('open')
  await date('2026-11-10')
  // With October open the same kind of date does count as the start, and both days, 5 October and
  // 5 November, fall before it.
  expect(standings()).toBe('none none')
  october('closed')
  // October is now closed as not registered. A start on the 20th would make its last days
  // registered, so the first date that leaves it alone is 1 November.
  await expect(date('2026-10-20')).rejects.toThrow(
    'October 2026 is closed, or its VAT return filed, and stays as it was. “VAT registered from” can be 1 Nov 2026 or later.',
  )
  await date('2026-11-01')
  expect(standings()).toBe('none registered')
})

/** On paper: a sale of October is declared with VAT only where the company was registered then. */
test('another date of registration changes no month with sales until somebody says what it is', async () => {
  await owner.rpc(
    'acc.quick.post',
    'sale',
    { place_id: bank, amount_p: taka(1150), account_id: '4010' },
    '2026-10-05',
    {
      ref: '',
    },
  )
  const settings = (vatFrom: string, vatDate?: VatDate) =>
    owner.rpc('legacy:apiKxCompanySave', { vatFrom }, vatDate)
  // vat_date is left out altogether when nobody said what the date is, which is the case that has
  // to be refused.
  const setup = (vat_from: string, vat_date?: VatDate) =>
    owner.rpc('onboard.step', 'basics', 'tax', 'done', {
      ...{ tin: '', vat: 'registered', bin: '', vat_from, ...(vat_date && { vat_date }) },
    })
  const october = () => company.inside(call => vatStandingOn(call, '2026-10-05'))
  // The settings and the onboarding save the same date by different calls, and both must ask the
  // same question. The last step of each round clears the date, so the next starts from the same
  // state.
  for (const date of [settings, setup]) {
    await expect(date('2026-12-01')).rejects.toThrow('depends on this date')
    await date('2026-12-01', 'newer')
    expect(october()).toBe('registered')
    // nothing was sold in between
    await date('2026-10-01')
    expect(october()).toBe('registered')
    // “right” corrects the start itself, so the sale of 5 October now falls before the
    // registration, whereas “newer” left it registered.
    await date('2026-11-20', 'right')
    expect(october()).toBe('none')
    await date('', 'right')
  }
  // the company was registered by then
  company.inside(call =>
    call.records(Months).put({ id: '2026-09', status: 'closed', fingerprint: '', closesAgain: '' }),
  )
  await expect(settings('2026-12-01')).rejects.toThrow('depends on this date')
  // Putting the date right would also take the registration away from September, which is closed,
  // so the answer that was enough before is refused. “newer” changes nothing in the past and goes
  // through.
  await expect(settings('2026-12-01', 'right')).rejects.toThrow('September 2026 is closed')
  await settings('2026-12-01', 'newer')
  expect(october()).toBe('registered')
})

test('a wrong date of registration from before months were kept is taken back, or put right', async () => {
  const date = (vatFrom: string) => owner.rpc('legacy:apiKxCompanySave', { vatFrom })
  const october = () => company.inside(call => vatStandingOn(call, '2026-10-05'))
  company.inside(call => {
    call.records(Months).put({ id: '2026-10', status: 'closed', fingerprint: '', closesAgain: '' })
    const event = { month: '2026-10', kind: 'closed', by: '', reason: '' } as const
    call.records(MonthEvents).add({ ...event, problems: [], at: call.now.toISOString() })
  })
  await company.pass({ days: 1 })
  for (const right of ['', '2019-01-01']) {
    // Written straight into the record, as the usual call would check the date against the closed
    // month.
    company.inside(call => call.records(Details).change(DETAILS_ID, { papers: { vatFrom: '2026-12-01' } }))
    expect(october()).toBe('none')
    // October is closed, yet both dates are accepted: no date at all, and one long before it, give
    // the month back the standing it was closed with.
    await date(right)
    expect(october()).toBe('registered')
  }
})

test('whoever registers again keeps the dates of their first registration', async () => {
  const register = (status: 'none' | 'registered') =>
    owner.rpc('acc.vat.profile', { status, kind: 'service' })
  await owner.rpc('legacy:apiKxCompanySave', { vatFrom: '2026-10-01' })
  company.inside(call =>
    call.records(Months).put({ id: '2026-09', status: 'closed', fingerprint: '', closesAgain: '' }),
  )
  // Leaving ends the registration today, on 1 December, and must not wipe out that it began on 1
  // October.
  await register('none')
  await company.pass({ days: 40 })
  owner = company.as('ayesha')
  await register('registered')
  const standings = company.inside(call =>
    ['2026-09-30', '2026-10-01', '2026-12-01', '2027-01-10'].map(day => vatStandingOn(call, day)),
  )
  // Two spells with a gap: from 1 October until the company left, and again from 10 January, which
  // is 40 days after that. The day before the first spell stays unregistered.
  expect(standings).toEqual(['none', 'registered', 'none', 'registered'])
})

test('a sale that is paid in foreign money is an export, which has no VAT in it', async () => {
  const card = await addPlace(company, {
    ...{ kind: 'personal', name: "Ayesha's card", currency: 'USD', holder_person_id: company.ids.ayesha },
  })
  // The place_id here replaces the bank when it is recorded. The currency of that place, USD, is
  // what makes the sale an export.
  const sale = { place_id: card, spot_rate: '120', amount_p: taka(12_000), account_id: '4010' }
  const preview = (place: Partial<EntryCard>) =>
    owner.rpc('acc.quick.preview', 'personal_account_in', { ...sale, ...place }, '2026-11-10')
  expect((await preview({})).warnings).toContain(
    'A sale paid in USD counts as an export, which is zero-rated.',
  )
  await record('personal_account_in', 12_000, sale)
  await record('sale', 500, { account_id: '4010' })
  // Both sales have no VAT, but just the one paid in taka gets a note, since a zero rate is
  // expected of an export.
  const { documents } = await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
  expect(documents.sales.rows.map(({ value_p, note }) => [value_p, note])).toEqual([
    [taka(12_000), ''],
    [taka(500), 'Sold without VAT'],
  ])
})

test('the registers lie on the task of the return, the newest in place of those before', async () => {
  // Before the compliance setup there is no return to attach anything to, so the book has no
  // deadline.
  expect((await book()).deadline).toBeNull()
  await owner.rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-12-01'), type: 'Private limited company', incorporated: '2026-07-01' },
    vat: true,
  })
  await liveNovember()
  const { deadline } = await book()
  expect(deadline).toMatchObject({ quarter: true, filed: false })
  // Attaches once more at each call and then lists what lies on the task, so calling it twice
  // shows whether the second file replaces the first.
  const attached = async () => {
    await owner.rpc('acc.vat.attach', '2026-11')
    const { files } = (await owner.rpc('legacy:apiKxBoot')) as ComplianceBoot
    return files.filter(({ task }) => task === deadline?.task_id).map(({ doc }) => doc)
  }
  expect([await attached(), await attached()]).toEqual([['VAT registers'], ['VAT registers']])
  // the return went out with these
  await owner.rpc('legacy:apiKxTask', deadline?.task_id ?? '', { st: 'Done' })
  // Once the task is done, the files that went out with the return stay, and a new export is laid
  // beside them: one from before and one new make two.
  expect(await attached()).toHaveLength(2)
})
