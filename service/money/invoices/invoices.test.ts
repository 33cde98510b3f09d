/*
 * Runs invoices, payments, credit notes and their undoing through the same calls that people's
 * screens use, and checks the outcome in two places: what each invoice says is owed, and what the
 * ledger's accounts come to. Each test gets a company of its own with open books and one bank,
 * records documents with the helpers below, and then moves the clock, closes July or has a second
 * person approve what waits. Where a state can't be reached through those calls, a test writes
 * records directly inside the company. The amounts are in taka here and become poisha on their way
 * in, and the two views have to agree wherever nothing waits for approval.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { EntryCard } from '../../../model/money/entry'
import type { IntentId } from '../../../model/money/intents'
import type { InvoiceInput } from '../../../model/money/invoices'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { Months } from '../close/month-records'
import { balances, fingerprintOf, netOf } from '../ledger/balances'
import { Journals } from '../ledger/ledger-records'
import { post, reverse } from '../ledger/post'
import { TaxRuleRows } from '../tax/tax-rules'
import { tellOfKeptTax } from '../tax/tell-of-kept-tax'
import { addPlace, bookJournal, bookJournalWith, openBooks } from '../testing'
import { freeAhead } from './free-ahead'
import { InvoiceReceipts, Invoices, Releases } from './invoice-records'
import { settle } from './settle'
import { spendAllFreeMoney, spendOverpaid } from './spend-free-money'

let company: StaffedCompany
let owner: ReturnType<StaffedCompany['as']>
let bank: string
/**
 * Rounding is needed because a product like 0.07 * 100 comes to 7.000000000000001 in floating
 * point, while an amount has to be a whole number of poisha.
 */
const taka = (amount: number) => poisha(Math.round(amount * 100))
const DAY = '2026-10-20'
const NOTHING_KEPT = { vds_p: poisha(0), tds_p: poisha(0) }

// Each test starts from an empty company, so invoice numbers such as INV-1 can be used again in
// each of them, and an expected balance holds nothing that another test booked. The bank is added
// once the books are open, and its id is what the tests pass as place_id.
beforeEach(async () => {
  company = openStaffedCompany()
  owner = company.as('ayesha')
  await openBooks(company)
  bank = await addPlace(company)
})
afterEach(() => company.close())

/**
 * By default this is an invoice of 1,00,000 dated 5 October, with no rate typed, so that the rate
 * of the day applies and 1,15,000 are owed. What a test passes comes last and wins. To bill a
 * customer that exists, tests hand over party_id, mostly with an empty party_name beside it.
 */
const record = (more: Partial<InvoiceInput> = {}) =>
  owner.rpc('acc.invoice.record', {
    ...{ mushak_no: 'INV-1', issued_on: '2026-10-05', party_id: null, party_name: 'Aarong' },
    ...{ account_id: '4010', value_p: taka(100_000), vat_bp: null, service_from: null, service_to: null },
    ...more,
  })

/**
 * Gives the net of each account in taka, debits above zero and credits below. Accounts that come
 * to zero are left out, so an empty object means that all entries cancel each other out, and a
 * single account that is settled reads as undefined, not as 0. That is why many expectations below
 * end in undefined.
 */
const accounts = () =>
  company.inside(call =>
    Object.fromEntries(
      [...new Set(balances(call).map(({ account }) => account))]
        .sort()
        .map(code => [code, netOf(balances(call).filter(({ account }) => account === code)) / 100])
        .filter(([, net]) => net),
    ),
  )

/**
 * Runs the pass over all customers' free money by hand, and then lets a second go by before a test
 * looks at the result. Tests that first put records into the state of an earlier build call this
 * to see what becomes of them, and one calls it twice to see that nothing is posted again.
 */
async function openInThisBuild() {
  company.inside(spendAllFreeMoney)
  await company.pass({ seconds: 1 })
}

/**
 * From here on, whatever is dated in July waits for an approval. The setup has to be finished and
 * July's bank statement handed in before the month is closed. The check is part of the helper, so
 * that a month that didn't close stops the test here and not at some later balance.
 */
async function closeJuly() {
  await owner.rpc('acc.setup.finish', 'no')
  const b64 = Buffer.from('%PDF-1.4 s').toString('base64')
  await owner.rpc('acc.place.statement', bank, '2026-07', { name: 's.pdf', mime: 'application/pdf', b64 }, {})
  expect(await owner.rpc('acc.close.run', '2026-07', 'full')).toMatchObject({ ok: true })
}

/**
 * What the owner sent is approved by somebody else, who needs the accounting area for it first.
 * The list is read once before the loop, so anything that comes to wait because of an approval
 * isn't approved by the same call. An approval that is refused makes the whole helper throw, which
 * one test relies on.
 */
async function approveAll() {
  await owner.rpc('people.access.rules', company.ids.farhana, { areas: { accounting: 'admin' }, deny: [] })
  const { items } = await company.as('farhana').rpc('waits.list', 'money.approval', {})
  for (const item of items) await company.as('farhana').rpc('acc.review.approve', item.id)
}

/**
 * The counterpart of approveAll: the same person turns down all that waits, and each time gives a
 * reason.
 */
async function declineAll() {
  await owner.rpc('people.access.rules', company.ids.farhana, { areas: { accounting: 'admin' }, deny: [] })
  const { items } = await company.as('farhana').rpc('waits.list', 'money.approval', {})
  for (const item of items) await company.as('farhana').rpc('acc.review.discard', item.id, 'It was right')
}

/** Worked out on paper first. */
test('an invoice is owed until it is paid; what the customer kept for the government is the company’s', async () => {
  // 15 % of 1,00,000 is 15,000, so the customer owes 1,15,000 on 1210, of which 15,000 are VAT due
  // on 2110 and 1,00,000 are sales on 4010.
  const { id } = await record()
  expect(accounts()).toEqual({ 1210: 115_000, 2110: -15_000, 4010: -100_000 })
  expect(await owner.rpc('acc.invoices.overview')).toMatchObject({
    owed_p: taka(115_000),
    overdue_p: taka(115_000),
  })

  // Half of the invoice is paid, so the 57,500 are 50,000 of value and 7,500 of VAT. This customer
  // keeps the VAT, 7,500, and 10 % of the value as income tax, 5,000.
  const payment = { gross_p: taka(57_500), received_on: '2026-11-02' }
  const kept = await owner.rpc('acc.receipt.preview', id, { ...payment, vds_customer: true })
  expect(kept).toMatchObject({ vds_p: taka(7500), tds_p: taka(5000), section: '90', tax_final: false })
  const receive = (more: object = {}) =>
    owner.rpc('acc.invoice.receive', id, {
      ...{ place_id: bank, ...payment, vds_p: kept.vds_p, tds_p: kept.tds_p, ...more },
    })
  // 57,000 of VAT and 5,000 of tax are more than the 57,500 that they are taken from.
  expect(await outcome(receive({ vds_p: taka(57_000) }))).toBe('error')
  expect(await outcome(receive({ vds_p: taka(15_002) }))).toBe('error')
  await receive()
  expect(await outcome(receive({ vds_p: taka(7502) }))).toBe('error')
  // The bank gets 57,500 - 7,500 - 5,000 = 45,000, while the customer's debt falls by the full
  // 57,500. What they kept becomes something that the company has with the government, on 1320 and
  // 1330.
  expect(accounts()).toMatchObject({ 1110: 45_000, 1210: 57_500, 1320: 7500, 1330: 5000 })
  // The cash report follows the money that arrived, not the amount settled: 45,000, in a single
  // step.
  const { lines } = await owner.rpc('acc.report.get', 'cash', { to: '2026-11-30' })
  const steps = lines.filter(({ key }) => key.startsWith('step:'))
  expect(steps.map(({ label, values_p }) => [label, values_p[0]])).toEqual([
    ['Sales and customers', taka(45_000)],
  ])

  // A certificate can cover no more than the VAT kept on the invoice. One poisha above 7,500 is
  // refused, and once 7,500 are certified not even 1 taka is left to certify.
  const certify = (amount: number) =>
    owner.rpc('acc.invoice.certificate', id, {
      ...{ cert_no: 'C-1', received_on: '2026-11-20', amount_p: taka(amount) },
    })
  expect(await outcome(certify(7500.01))).toBe('error')
  await certify(7500)
  expect(await outcome(certify(1))).toBe('error')
  // The certificate lets the kept VAT count against the VAT due: 2110 goes from 15,000 to 7,500,
  // and 1320 is used up.
  expect(accounts()).toMatchObject({ 2110: -7500 })
  expect(accounts()[1320]).toBeUndefined()
  // The payment brought in the VAT that the certificate now covers. Undoing it would leave the
  // certificate with nothing beneath it, so it is blocked until the certificate is undone.
  const { receipts } = await owner.rpc('acc.invoice.get', id)
  const bounced = owner.rpc('undo.now', 'acc.journal', receipts[0]?.journal_id ?? '', 'It bounced')
  expect(await outcome(bounced)).toBe('blocked')

  // Credit notes may add up to the value of the invoice and no further. After 33,333.33 there are
  // 66,666.67 left, so 66,666.68 fail by one poisha and the exact rest passes. CN-1 is refused a
  // second time for its number alone, as 1 taka would fit.
  const credit = (mushak_no: string, value: number) =>
    owner.rpc('acc.invoice.credit', id, {
      ...{ mushak_no, issued_on: '2026-11-21', value_p: taka(value), reason: 'Some came back' },
    })
  await credit('CN-1', 33_333.33)
  expect(await outcome(credit('CN-1', 1))).toBe('error')
  expect(await outcome(credit('CN-2', 66_666.68))).toBe('error')
  await credit('CN-2', 66_666.67)
  // All 1,15,000 are credited, VAT included, though 57,500 were paid, so now the company owes the
  // customer those 57,500. On 2110 the 7,500 still due become 15,000 - 7,500 = 7,500 the other
  // way. The invoice can't be cancelled while payments and credit notes hang on it.
  const invoice = await owner.rpc('acc.invoice.get', id)
  expect(invoice).toMatchObject({ owed_p: taka(-57_500), vds_kept_p: taka(7500), can: { cancel: false } })
  expect(accounts()).toMatchObject({ 1210: -57_500, 2110: 7500 })
  expect(accounts()[4010]).toBeUndefined()
})

test('of goods customers keep less tax than of services; what a company calls final is a cost, which owners hear of once it may be none', async () => {
  // With this setting, tax kept under section 89 is final, which means it is booked as a cost and
  // not as something to set against the company's tax later.
  await owner.rpc('acc.tax.ruleSave', {
    ...{ key: 'tds_final', setting: '89', source: 'An SRO', effective_from: '2026-11-01', verified: true },
  })
  // On 4020 the preview picks section 89 and keeps 5 % of the 50,000, which is 2,500. On 4010 the
  // test above had section 90 and 10 %.
  const { id } = await record({ account_id: '4020' })
  const payment = { gross_p: taka(57_500), received_on: '2026-11-02' }
  const { tds_p, ...kept } = await owner.rpc('acc.receipt.preview', id, { ...payment, vds_customer: false })
  expect([tds_p, kept]).toMatchObject([taka(2500), { section: '89', tax_final: true }])
  await owner.rpc('acc.invoice.receive', id, { place_id: bank, ...payment, vds_p: taka(0), tds_p })
  // 57,500 - 2,500 = 55,000 reach the bank, and the 2,500 land on 7040. Account 1330, which took
  // the kept tax in the test above, isn't used.
  expect(accounts()).toMatchObject({ 1110: 55_000, 7040: 2500 })

  // Each call runs the check anew and then counts the owner's notices with this amount in them. So
  // it shows both that nothing is told while the setting stands and that it is told once when the
  // setting is gone.
  const told = async () => {
    company.inside(tellOfKeptTax)
    const { items } = await owner.rpc('notify.list', 9)
    return items.filter(({ text }) => text.includes('৳2,500 of tax since 1 July 2026')).length
  }
  expect(await told()).toBe(0)
  // as older builds booked it without being told
  company.inside(call => {
    // Without its saved rules the company has no word of its own that section 89 is final, while
    // the 2,500 stay booked as a cost. This is the state that owners should hear of.
    for (const rule of call.records(TaxRuleRows).find()) call.records(TaxRuleRows).remove(rule.id)
  })
  expect(await told()).toBe(1)
})

test('a payment that two people record from the same screen counts once', async () => {
  const { id } = await record()
  // The owed amount that a screen showed goes along with each payment. The first payment brings it
  // from 1,15,000 down to 65,000, so the second one still carries 1,15,000, no longer matches, and
  // is turned away as stale.
  const { owed_p } = await owner.rpc('acc.invoice.get', id)
  const payment = { place_id: bank, received_on: '2026-11-02', ...NOTHING_KEPT, owed_p }
  const pay = (gross: number) =>
    outcome(owner.rpc('acc.invoice.receive', id, { ...payment, gross_p: taka(gross) }))
  // The elements of the array are awaited one after the other, so the second payment is sent only
  // after the first is booked. Two payments of 50,000 would both fit into 1,15,000, which is why
  // the amount alone couldn't tell them apart.
  expect([await pay(50_000), await pay(50_000)]).toEqual([null, 'stale'])
  expect(accounts()).toMatchObject({ 1110: 50_000, 1210: 65_000 })
})

test('what was paid ahead is earned day by day, as each month ends', async () => {
  // The clock is set within November, so that at the time of recording only October is over, and
  // November's end can be watched below.
  company.clock.now = new Date('2026-11-20T04:00:00Z')
  // The service runs for 15 + 30 + 31 + 15 = 91 days, which makes 1,000 a day. October's 15,000
  // are earned with the invoice, as that is its month of issue, and 76,000 go to 2210.
  const service = { service_from: '2026-10-17', service_to: '2027-01-15' }
  const { id } = await record({ ...service, value_p: taka(91_000), issued_on: '2026-10-17', vat_bp: 0 })
  // 15 days of October, 30 of November, 31 of December, 15 of January
  expect(accounts()).toEqual({ 1210: 91_000, 2210: -76_000, 4010: -15_000 })
  // Eleven days from 20 November it is 1 December, and November's 30 days are earned: 2210 falls
  // from 76,000 to 46,000, and sales grow from 15,000 to 45,000.
  await company.pass({ days: 11 })
  expect(accounts()).toMatchObject({ 2210: -46_000, 4010: -45_000 })
  const { schedule } = await owner.rpc('acc.invoice.get', id)
  // October isn't in the schedule, as it was earned with the invoice and never put off.
  expect(schedule.map(({ month, released }) => [month, released])).toEqual([
    ['2026-11', true],
    ['2026-12', false],
    ['2027-01', false],
  ])
  // The close of a month lists the parts that belong to it, whether they are booked yet or not:
  // 30,000 for November, done, and 31,000 for December, still to come.
  const releases = await Promise.all(
    ['2026-11', '2026-12'].map(async month => (await owner.rpc('acc.close.get', month)).releases),
  )
  expect(releases.flat()).toMatchObject([
    { done: true, amount_p: taka(30_000) },
    { done: false, amount_p: taka(31_000) },
  ])
  // Undoing the invoice has to take the part already released along with it, and keep the
  // remaining months from being earned. Sixty days later December is over, and still nothing may
  // have come back into the books.
  await owner.rpc('undo.now', 'acc.invoice', id, 'Recorded by mistake')
  await company.pass({ days: 60 })
  expect(accounts()).toEqual({})
})

test('a credit note on what was paid ahead takes what isn’t earned yet, and gives it back when it goes', async () => {
  // 92 days at 1,000 a day. November is the month of issue, so its 30,000 are earned at once, and
  // 31,000 each wait for December and January.
  const service = { service_from: '2026-11-01', service_to: '2027-01-31' }
  const { id } = await record({ ...service, value_p: taka(92_000), issued_on: '2026-11-01', vat_bp: 0 })
  expect(accounts()).toEqual({ 1210: 92_000, 2210: -62_000, 4010: -30_000 })
  // The credit note takes from what isn't earned: 62,000 - 41,000 leave 21,000 on 2210, and the
  // 30,000 of sales stay as they are. The last month gives way first: January's 31,000 go
  // entirely, and 10,000 of December's.
  await owner.rpc('acc.invoice.credit', id, {
    ...{ mushak_no: 'CN-1', issued_on: '2026-11-21', value_p: taka(41_000), reason: 'Ends in December' },
  })
  expect(accounts()).toEqual({ 1210: 51_000, 2210: -21_000, 4010: -30_000 })
  // The tax summary keeps the two documents apart. The sales still show the full 92,000, and the
  // 41,000 stand under the credit notes.
  const { totals, documents } = await owner.rpc('acc.tax.summary', '2026-11-01', '2026-11-30')
  expect([totals.sales_value_p, documents.credit_notes.value_p]).toEqual([taka(92_000), taka(41_000)])
  const schedule = async () =>
    (await owner.rpc('acc.invoice.get', id)).schedule.map(({ month, value_p, released }) => [
      ...[month, value_p / 100, released],
    ])
  // nothing is left for January
  expect(await schedule()).toEqual([['2026-12', 21_000, false]])
  // After 70 days both months are over. December brings in only the 21,000 left to it, and January
  // nothing, so 51,000 are earned in all.
  await company.pass({ days: 70 })
  expect(await schedule()).toEqual([['2026-12', 21_000, true]])
  expect(accounts()).toEqual({ 1210: 51_000, 4010: -51_000 })
  // As the credit note goes, its 41,000 are owed again. The months that they belonged to have
  // ended by now, so they are earned at once and don't stay on 2210.
  const { credits } = await owner.rpc('acc.invoice.get', id)
  await owner.rpc('undo.now', 'acc.invoice', credits[0]?.id ?? '', 'It went on after all')
  expect(accounts()).toEqual({ 1210: 92_000, 4010: -92_000 })
})

test('a month whose earning was undone is earned with the last one', async () => {
  // October has 31 days, November 30 and December 31, again at 1,000 a day. As the clock of a new
  // company stands, November is already over and December isn't, so November's part has an entry
  // from the start.
  const service = { service_from: '2026-10-01', service_to: '2026-12-31' }
  const { id } = await record({ ...service, value_p: taka(92_000), issued_on: '2026-10-01', vat_bp: 0 })
  const [november] = company.inside(call => call.records(Releases).find({ invoice: id }))
  // The release is undone by its own entry, and the invoice stays. Its 30,000 go back to 2210
  // beside December's 31,000, and the schedule shows November as not released.
  await owner.rpc('undo.now', 'acc.journal', november?.journal ?? '', 'Not done in November')
  expect(accounts()).toMatchObject({ 2210: -61_000, 4010: -31_000 })
  expect((await owner.rpc('acc.invoice.get', id)).schedule[0]?.released).toBe(false)
  // November isn't earned again on its own. When December ends, its 31,000 bring the 30,000 along,
  // so that nothing is left on 2210 once the service is over.
  await company.pass({ days: 40 })
  expect(accounts()).toEqual({ 1210: 92_000, 4010: -92_000 })
})

test('while an invoice of a closed month waits for approval, nothing is left behind that hangs on it', async () => {
  // July and August have 31 days each and September 30, at 1,000 a day. The clock stands in
  // August, so July can be closed while the later parts are still to be earned.
  company.clock.now = new Date('2026-08-20T04:00:00Z')
  const service = { service_from: '2026-07-01', service_to: '2026-09-30' }
  const { id } = await record({ ...service, value_p: taka(92_000), issued_on: '2026-07-01', vat_bp: 0 })
  await closeJuly()
  // The invoice is dated in the closed July, so its undoing waits. Until somebody decides, the
  // invoice is valid and goes on as usual: on 1 September August's 31,000 are earned, which makes
  // 62,000 of sales and leaves 30,000.
  await owner.rpc('undo.now', 'acc.invoice', id, 'Recorded by mistake')
  await company.pass({ days: 12 })
  expect(accounts()).toEqual({ 1210: 92_000, 2210: -30_000, 4010: -62_000 })

  // This second invoice is dated in the closed month as well and waits for its own approval. Until
  // then no payment can be recorded on it, since the payment would hang on something that may yet
  // be declined.
  const late = await record({ issued_on: '2026-07-20', mushak_no: 'INV-2' })
  const came = { place_id: bank, received_on: '2026-09-01', gross_p: taka(115_000), ...NOTHING_KEPT }
  expect(await outcome(owner.rpc('acc.invoice.receive', late.id, came))).toBe('error')

  // One call approves both: the first invoice is cancelled together with August's part, which was
  // booked while it waited, and the second one enters the books. Forty days later September is
  // over too, and nothing of the first has come back.
  await approveAll()
  await company.pass({ days: 40 })
  expect(accounts()).toEqual({ 1210: 115_000, 2110: -15_000, 4010: -100_000 })
  // The same payment that was refused above goes through now that its invoice is approved.
  await owner.rpc('acc.invoice.receive', late.id, came)
})

test('a service earns nothing until its invoice is approved, and then all months that are over', async () => {
  // July is closed before the invoice is sent, so the invoice waits, and neither a debt nor a sale
  // is in the books.
  await closeJuly()
  const service = { issued_on: '2026-07-01', service_from: '2026-07-01', service_to: '2026-09-30' }
  const send = () => record({ ...service, value_p: taka(92_000), vat_bp: 0 })
  await send()
  expect(accounts()).toEqual({})
  // A declined invoice leaves nothing behind, not even its number: the same INV-1 can be sent once
  // more right after.
  await declineAll()
  expect(accounts()).toEqual({})
  await send()
  // All three months are over by the time of the approval, so the whole 92,000 are earned at once
  // and 2210 ends at zero.
  await approveAll()
  expect(accounts()).toEqual({ 1210: 92_000, 4010: -92_000 })
})

test.each(['approved', 'declined'])(
  'what a customer pays while an invoice waits to be cancelled is lost from none once that is %s',
  async decision => {
    // The invoice to be cancelled is one of July. Closing the month before the undoing is what
    // makes the undoing wait, and leaves time for a payment in between.
    const wrong = await record({ issued_on: '2026-07-10' })
    const { party_id } = await owner.rpc('acc.invoice.get', wrong.id)
    await closeJuly()
    expect(await owner.rpc('undo.plan', 'acc.invoice', wrong.id)).toMatchObject({ needsApproval: true })
    await owner.rpc('undo.now', 'acc.invoice', wrong.id, 'It was 2,00,000')
    const came = { place_id: bank, amount_p: taka(115_000), party_id }
    // The money is recorded on no invoice while the only one of this customer is about to go. It
    // has to stay free until the decision, as the invoice's empty list of receipts shows below.
    await owner.rpc('acc.quick.post', 'customer_paid', came, '2026-09-10', { ref: '' })
    const onIt = { place_id: bank, received_on: '2026-09-10', gross_p: taka(1000), ...NOTHING_KEPT }
    const credit = { mushak_no: 'CN-1', issued_on: '2026-09-10', value_p: taka(1000), reason: 'Came back' }
    // Neither a payment nor a credit note can be put on the invoice itself in the meantime. Either
    // of them would hang on it and be in the way of the cancelling.
    expect(await outcome(owner.rpc('acc.invoice.receive', wrong.id, onIt))).toBe('error')
    expect(await outcome(owner.rpc('acc.invoice.credit', wrong.id, credit))).toBe('error')
    const waiting = { cancelling: true, receipts: [], credits: [] }
    expect(await owner.rpc('acc.invoice.get', wrong.id)).toMatchObject(waiting)

    // If the cancelling is approved, the 1,15,000 are free for the next invoice. If it is
    // declined, the old invoice stands again and takes them.
    if (decision === 'approved') await approveAll()
    else await declineAll()
    await company.pass({ seconds: 1 })
    // With 15 % of VAT this one comes to 2,30,000. After an approval the waiting 1,15,000 pay half
    // of it. After a refusal they have paid the first invoice, and all of this one is open. The
    // first owes nothing either way, and 1210 equals what the invoices say.
    const right = { mushak_no: 'INV-2', issued_on: '2026-09-20', value_p: taka(200_000), party_id }
    const { id } = await record(right)
    const owed = [wrong.id, id].map(async one => (await owner.rpc('acc.invoice.get', one)).owed_p / 100)
    const isRight = decision === 'approved'
    expect(await Promise.all(owed)).toEqual([0, isRight ? 115_000 : 230_000])
    expect(accounts()[1210]).toBe(isRight ? 115_000 : 230_000)
  },
)

test('a payment whose undoing waits stays while a certificate that came since covers its VAT', async () => {
  // The customer pays all 1,15,000 and keeps the 15,000 of VAT. The payment is of July, so after
  // the close its undoing has to wait.
  const { id } = await record({ issued_on: '2026-07-10' })
  const came = { gross_p: taka(115_000), vds_p: taka(15_000), tds_p: poisha(0) }
  await owner.rpc('acc.invoice.receive', id, { place_id: bank, received_on: '2026-07-20', ...came })
  await closeJuly()
  const { receipts } = await owner.rpc('acc.invoice.get', id)
  await owner.rpc('undo.now', 'acc.journal', receipts[0]?.journal_id ?? '', 'It bounced')
  // While the undoing waits, the payment still counts, and so a certificate for its VAT is
  // accepted.
  const certificate = { cert_no: 'C-1', received_on: '2026-09-20', amount_p: taka(15_000) }
  await owner.rpc('acc.invoice.certificate', id, certificate)
  // What was allowed when it was asked for is checked once more at the approval: the certificate
  // has come in between, and the payment must not go from under it. The request isn't lost by
  // this, and the second approveAll finds it again.
  await expect(approveAll()).rejects.toThrow('Undo that certificate first.')
  const { certificates } = await owner.rpc('acc.invoice.get', id)
  await owner.rpc('undo.now', 'acc.journal', certificates[0]?.journal_id ?? '', 'Not theirs')
  await approveAll()
  // With the certificate and the payment both gone, only the invoice is left in the books.
  expect(accounts()).toEqual({ 1210: 115_000, 2110: -15_000, 4010: -100_000 })
})

test('a number stands once, until it is cancelled; what hangs on an invoice goes first, and by an owner', async () => {
  const { rafi } = company.ids
  // Rafi may work in accounting but is no owner, which is what the refusals below depend on.
  await owner.rpc('people.access.rules', rafi, { areas: { accounting: 'lead' }, deny: [] })
  const { id } = await record()
  // Numbers are compared without regard to upper and lower case, so inv-1 is the same as INV-1.
  expect(await outcome(record({ mushak_no: 'inv-1' }))).toBe('error')
  await owner.rpc('acc.invoice.receive', id, {
    ...{ place_id: bank, received_on: '2026-11-02', gross_p: taka(115_000) },
    ...{ vds_p: poisha(0), tds_p: poisha(0) },
  })
  const clerk = company.as('rafi')
  // The plan names two separate hurdles. Rafi can only ask for the undoing, and it is blocked as
  // well, because a payment stands on the invoice.
  expect(await clerk.rpc('undo.plan', 'acc.invoice', id)).toMatchObject({
    can: 'ask',
    blocked: expect.any(String),
  })
  const { receipts } = await clerk.rpc('acc.invoice.get', id)
  const journal = receipts[0]?.journal_id ?? ''
  // Deleting the payment's entry fails for Rafi as an error and undoing it as forbidden. There is
  // no way around the owner by choosing the other call.
  expect(await outcome(clerk.rpc('acc.entry.delete', journal, 'A mistake'))).toBe('error')
  expect(await outcome(clerk.rpc('undo.now', 'acc.journal', journal, 'A mistake'))).toBe('forbidden')
  // The order matters: first the payment, which makes the invoice owed in full again, and then the
  // invoice itself.
  await owner.rpc('undo.now', 'acc.journal', journal, 'It bounced')
  expect(await owner.rpc('acc.invoice.get', id)).toMatchObject({ owed_p: taka(115_000), receipts: [] })
  await owner.rpc('undo.now', 'acc.invoice', id, 'Recorded by mistake')
  expect(accounts()).toEqual({})
  // The cancelled invoice stays in the list with its number, and the number is free for a new one.
  // Both appear under all, with the newer one first, while the list of owed ones holds just the
  // new one.
  const again = await record()
  const { items } = await owner.rpc('acc.invoices.list', { filter: 'all' })
  expect(items.map(row => [row.id, row.status])).toEqual([
    [again.id, 'recorded'],
    [id, 'cancelled'],
  ])
  expect((await owner.rpc('acc.invoices.list', { filter: 'owed' })).items).toHaveLength(1)
})

test('a payment recorded on no invoice pays the customer’s oldest ones, until it is undone', async () => {
  // The newer invoice is typed first and the older one second, so the order of payment can be told
  // from the order of typing. The invoice of 1 October is older than both but belongs to another
  // customer, and must stay as it is.
  const newer = await record({ mushak_no: 'INV-2', issued_on: '2026-10-09' })
  const { party_id } = await owner.rpc('acc.invoice.get', newer.id)
  const older = await record({ party_id, party_name: '' })
  const other = await record({ mushak_no: 'INV-3', issued_on: '2026-10-01', party_name: 'Bata' })
  const owed = () =>
    Promise.all(
      [older, newer, other].map(async ({ id }) => (await owner.rpc('acc.invoice.get', id)).owed_p / 100),
    )
  const came = (amount: number, more = {}) => ({ place_id: bank, amount_p: taka(amount), party_id, ...more })
  // 1,30,000 of money and 20,000 of kept VAT settle 1,50,000. The invoice of 5 October takes
  // 1,15,000, and the other 35,000 bring the one of 9 October down to 80,000.
  const first = came(130_000, { vds_p: taka(20_000) })
  const { id } = await owner.rpc('acc.quick.post', 'customer_paid', first, '2026-11-02', { ref: '' })
  expect(await owed()).toEqual([0, 80_000, 115_000])
  // The kept VAT is divided as well. The 5,000 on the newer invoice are what is left of the 20,000
  // after the 15,000 of VAT on the older one.
  expect(await owner.rpc('acc.invoice.get', newer.id)).toMatchObject({ vds_kept_p: taka(5000) })
  expect(accounts()).toMatchObject({ 1110: 130_000, 1210: 195_000, 1320: 20_000 })

  const certificate = { cert_no: 'C-1', received_on: '2026-11-20', amount_p: taka(5000) }
  // A certificate on one of the invoices is enough to hold the whole payment, since its entry
  // can't be deleted in part.
  await owner.rpc('acc.invoice.certificate', newer.id, certificate)
  expect(await outcome(owner.rpc('acc.entry.delete', id, 'A mistake'))).toBe('error')
  const { certificates } = await owner.rpc('acc.invoice.get', newer.id)
  await owner.rpc('undo.now', 'acc.journal', certificates[0]?.journal_id ?? '', 'Not theirs')

  // The correction pays anew from the oldest invoice on, with 1,00,000 and no kept VAT: 15,000
  // stay open on the older one, and the newer one gets nothing.
  const change = { intent: 'customer_paid' as const, date: '2026-11-02', ref: '', reason: 'It was less' }
  await owner.rpc('acc.entry.amend', id, { ...change, card: came(100_000) })
  expect(await owed()).toEqual([15_000, 115_000, 115_000])
  const { receipts } = await owner.rpc('acc.invoice.get', older.id)
  // Undone from one invoice, the payment goes as a whole. With all three invoices open, 1210 is
  // back at 3 x 1,15,000.
  await owner.rpc('undo.now', 'acc.journal', receipts[0]?.journal_id ?? '', 'It bounced')
  expect(await owed()).toEqual([115_000, 115_000, 115_000])
  expect(accounts()).toMatchObject({ 1210: 345_000 })
})

test('such a payment counts once, also where it or its correction waits for a closed month', async () => {
  company.clock.now = new Date('2026-08-20T04:00:00Z')
  const { id } = await record({ issued_on: '2026-07-01' })
  const { party_id } = await owner.rpc('acc.invoice.get', id)
  // The pair is what the invoice says and what the ledger says. They may differ only while an
  // entry waits for approval.
  const standing = async () => [(await owner.rpc('acc.invoice.get', id)).owed_p / 100, accounts()[1210]]
  const card = (amount: number) => ({ place_id: bank, amount_p: taka(amount), party_id })
  const pay = (amount: number) =>
    owner.rpc('acc.quick.post', 'customer_paid', card(amount), '2026-07-20', { ref: '' })
  const amend = (entry: string, amount: number) =>
    owner.rpc('acc.entry.amend', entry, {
      ...{ intent: 'customer_paid', card: card(amount), date: '2026-07-20', ref: '', reason: 'It was less' },
    })

  // The payment is booked in July before the close, and its correction comes after it. The
  // correction waits, so the old 20,000 count until it is approved, and the 40,000 take their
  // place then, not on top of them.
  const before = await pay(20_000)
  await closeJuly()
  await amend(before.id, 40_000)
  expect(await standing()).toEqual([95_000, 95_000])
  await approveAll()
  expect(await standing()).toEqual([75_000, 75_000])

  // A payment typed into the closed month counts on the invoice right away, but not yet in the
  // ledger: 65,000 against 75,000. This way nobody asks the customer for money that has already
  // come.
  const { id: mistaken } = await pay(10_000)
  expect(await standing()).toEqual([65_000, 75_000])
  // While a payment waits, it can be deleted without an approval of its own, as it was never in
  // the ledger.
  await owner.rpc('acc.entry.delete', mistaken, 'A mistake')
  expect(await standing()).toEqual([75_000, 75_000])
  // The same holds for a correction: the 5,000 that wait become 15,000, and the invoice shows
  // 75,000 - 15,000. The approval then brings the ledger to the same 60,000, and the invoice
  // doesn't move a second time.
  await amend((await pay(5000)).id, 15_000)
  expect(await standing()).toEqual([60_000, 75_000])
  await approveAll()
  expect(await standing()).toEqual([60_000, 60_000])
})

/** 1,15,000 each; goods for 20,000 and their VAT came back. */
test.each(['on the invoice', 'as money in', 'before the credit note is recorded'])(
  'a customer who takes a credit note off their next payment leaves nothing open: paid %s',
  async how => {
    const first = await record()
    const { party_id } = await owner.rpc('acc.invoice.get', first.id)
    const next = await record({ mushak_no: 'INV-2', party_id, party_name: '' })
    const pay = (id: string, gross: number) =>
      owner.rpc('acc.invoice.receive', id, {
        ...{ place_id: bank, received_on: '2026-11-02', gross_p: taka(gross), ...NOTHING_KEPT },
      })
    const credit = () =>
      owner.rpc('acc.invoice.credit', first.id, {
        ...{ mushak_no: 'CN-1', issued_on: '2026-11-01', value_p: taka(20_000), reason: 'Came back' },
      })
    // Gives what each of the two invoices owes, and then account 1210, which has to be their sum.
    const standing = async () => {
      const seen = await Promise.all([first, next].map(({ id }) => owner.rpc('acc.invoice.get', id)))
      return [...seen.map(({ owed_p }) => owed_p / 100), accounts()[1210]]
    }
    // The first invoice is paid in full, so the credit note of 20,000 and 3,000 of VAT leaves the
    // customer with 23,000 to their good. They then pay 1,15,000 - 23,000 = 92,000 on the next
    // one.
    await pay(first.id, 115_000)
    // In this order the payment leaves 23,000 open on the next invoice, and the credit note that
    // comes afterwards has to close them.
    if (how.startsWith('before')) {
      await pay(next.id, 92_000)
      await credit()
    } else {
      await credit()
      // Before the payment the 23,000 aren't set off against the next invoice, though it is open.
      // It takes a payment that leaves the same amount open.
      expect(await standing()).toEqual([-23_000, 115_000, 92_000])
      const card = { place_id: bank, party_id, amount_p: taka(92_000) }
      if (how === 'as money in')
        await owner.rpc('acc.quick.post', 'customer_paid', card, '2026-11-02', { ref: '' })
      else await pay(next.id, 92_000)
    }
    expect(await standing()).toEqual([0, 0, undefined])
    // The set-off stands among the receipts as a line of its own and names the invoice that it
    // came from, so the 92,000 stay the amount that the bank shows.
    const { receipts } = await owner.rpc('acc.invoice.get', next.id)
    expect(receipts.map(({ place, gross_p }) => [place, gross_p / 100])).toEqual([
      ['City Bank', 92_000],
      ['Set off with invoice INV-1', 23_000],
    ])
    // A set-off can be undone without touching the payment. Both invoices are open again by 23,000
    // in opposite directions, which is zero on 1210.
    await owner.rpc('undo.now', 'acc.journal', receipts[1]?.journal_id ?? '', 'They want it paid back')
    expect(await standing()).toEqual([-23_000, 23_000, undefined])
  },
)

/** On paper: 11,500 and 23,000 are owed, and 34,500 came. */
test.each([
  'typed before it',
  'typed after it',
  'typed after its month was closed',
  'left open by an earlier build',
])('a payment typed on one invoice that covers the next one pays both, %s', async how => {
  // With VAT the two invoices come to 11,500 and 23,000. The payment of 34,500 is the sum of both
  // but is typed on the first alone, which leaves 23,000 too much there.
  const first = await record({ value_p: taka(10_000) })
  const { party_id } = await owner.rpc('acc.invoice.get', first.id)
  const recordNext = () =>
    record({ mushak_no: 'INV-2', value_p: taka(20_000), party_id, party_name: '', issued_on: '2026-10-09' })
  // In two of the cases the next invoice doesn't exist yet when the payment is recorded, so the
  // rest has to wait on the first one and be found when the second is typed.
  const typed = how.startsWith('typed after') ? undefined : await recordNext()
  await owner.rpc('acc.invoice.receive', first.id, {
    ...{ place_id: bank, received_on: '2026-11-02', gross_p: taka(34_500), ...NOTHING_KEPT },
  })
  // The month's record is written directly, without a statement or a run of the close, as the test
  // needs no more than a November that counts as closed.
  if (how.endsWith('closed'))
    company.inside(call =>
      call.records(Months).put({ id: '2026-11', status: 'closed', fingerprint: '', closesAgain: '' }),
    )
  const next = typed ?? (await recordNext())
  const standing = async () => {
    const seen = await Promise.all([first, next].map(({ id }) => owner.rpc('acc.invoice.get', id)))
    return [...seen.map(({ owed_p }) => owed_p / 100), accounts()[1210]]
  }
  // To get the state of an earlier build, the set-offs are removed and each invoice is worked out
  // again from the receipts that are left. That leaves -23,000 and 23,000, which the ledger
  // doesn't show, as they cancel out on 1210.
  if (how.startsWith('left')) {
    company.inside(call => {
      for (const { id, invoice, setOffWith } of call.records(InvoiceReceipts).find()) {
        if (setOffWith) call.records(InvoiceReceipts).remove(id)
        settle(call, invoice)
      }
    })
    expect(await standing()).toEqual([-23_000, 23_000, undefined])
    company.inside(spendOverpaid)
    await company.pass({ seconds: 1 })
  }
  expect(await standing()).toEqual([0, 0, undefined])
  // The part that reached the next invoice carries the day on which the money came, also when that
  // day's month has been closed since. The case of the earlier build makes no such demand.
  const { receipts } = await owner.rpc('acc.invoice.get', next.id)
  if (!how.startsWith('left')) expect(receipts).toMatchObject([{ received_on: '2026-11-02' }])
})

/** On paper: of 60,000 and 70,000, 1,00,000 pays the first, and 40,000 of the second. */
test.each(['on the first invoice', 'on the second one', 'as money in'])(
  'a payment beyond one invoice pays the next as far as it reaches: recorded %s',
  async how => {
    // Both invoices have the same date and no VAT, so that the sums are easy to follow: 1,30,000
    // are owed and 1,00,000 come.
    const older = { value_p: taka(60_000), vat_bp: 0, issued_on: '2026-09-05' }
    const first = await record(older)
    const { party_id } = await owner.rpc('acc.invoice.get', first.id)
    const next = await record({
      ...older,
      value_p: taka(70_000),
      mushak_no: 'INV-2',
      party_id,
      party_name: '',
    })
    // A second passes before each look. The last value is the money held as paid ahead, which has
    // to be none: all of the payment is on the two invoices.
    const standing = async () => {
      await company.pass({ seconds: 1 })
      const seen = await Promise.all([first, next].map(({ id }) => owner.rpc('acc.invoice.get', id)))
      return [...seen.map(({ owed_p }) => owed_p / 100), accounts()[1210], accounts()[2210]]
    }
    const amount_p = taka(100_000)
    if (how === 'as money in')
      await owner.rpc('acc.quick.post', 'customer_paid', { place_id: bank, party_id, amount_p }, DAY, {
        ref: '',
      })
    else
      await owner.rpc('acc.invoice.receive', (how.includes('second') ? next : first).id, {
        ...{ place_id: bank, received_on: DAY, gross_p: amount_p, ...NOTHING_KEPT },
      })
    // The invoice that the payment is typed on is served first. On the second one it pays 70,000,
    // and the other 30,000 go to the first, which keeps 30,000 open. In the other cases the first
    // is paid off, and the second keeps 30,000.
    const owed = how.includes('second') ? [30_000, 0] : [0, 30_000]
    expect(await standing()).toEqual([...owed, 30_000, undefined])
    // The three ways of recording lead to different calls, so the entry is looked up by its day,
    // direction and amount.
    const payment = company.inside(call =>
      call
        .records(Journals)
        .find({ date: DAY })
        .find(({ amount, dir }) => dir === 'in' && amount === amount_p),
    )
    // Undoing the one payment also takes back what it had paid on the other invoice, and leaves
    // nothing as paid ahead.
    await owner.rpc('undo.now', 'acc.journal', payment?.id ?? '', 'It was another customer')
    expect(await standing()).toEqual([60_000, 70_000, 130_000, undefined])
  },
)

/** On paper, each time with 70,000 open beside it, and 1,00,000 paid for the 60,000 unless said. */
test.each([
  { how: 'all of it went back', back: 40_000, open: [0, 70_000] },
  { how: 'a part of it went back', back: 15_000, open: [0, 45_000] },
  { how: 'more than it went back', back: 50_000, open: [0, 70_000] },
  { how: 'it is what somebody rounded up', paid: 60_000.4, open: [-0.4, 70_000] },
  { how: 'it waits for approval while 5,000 come', waits: true, open: [-40_000, 65_000] },
])('what a payment has beyond its invoice leaves $open open where $how', async how => {
  // The money beyond the invoice is 1,00,000 - 60,000 = 40,000. What is paid back comes off that
  // first, and only the rest pays the next invoice: with 15,000 back, 25,000 bring the 70,000 down
  // to 45,000. If 50,000 go back, the next invoice simply stays open in full.
  const { back, paid = 100_000, waits, open } = how
  const older = { vat_bp: 0, issued_on: '2026-09-05' }
  const first = await record({ ...older, value_p: taka(60_000) })
  const { party_id } = await owner.rpc('acc.invoice.get', first.id)
  const named = { mushak_no: 'INV-2', party_id, party_name: '' }
  const next = await record({ ...older, ...named, value_p: taka(70_000) })
  const pay = (id: string, amount: number, received_on: string) =>
    owner.rpc('acc.invoice.receive', id, {
      ...{ place_id: bank, received_on, gross_p: taka(amount), ...NOTHING_KEPT },
    })
  // With October closed, the payment of 20 October waits. Its 40,000 too much show on the first
  // invoice but don't move on, so the second one falls only by the 5,000 paid on it in November.
  if (waits)
    company.inside(call =>
      call.records(Months).put({ id: '2026-10', status: 'closed', fingerprint: '', closesAgain: '' }),
    )
  // In the case of 60,000.4 the 0.4 stay on the first invoice, and no set-off is made for so small
  // a rest.
  await pay(first.id, paid, '2026-10-20')
  if (waits) await pay(next.id, 5000, '2026-11-20')
  const card = { place_id: bank, party_id, account_id: '2210' }
  if (back)
    await owner.rpc('acc.quick.post', 'other_out', { ...card, amount_p: taka(back) }, DAY, { ref: '' })
  const seen = await Promise.all([first, next].map(({ id }) => owner.rpc('acc.invoice.get', id)))
  expect(seen.map(({ owed_p }) => owed_p / 100)).toEqual(open)
})

test('what was set off in a month that is closed by now is undone for good', async () => {
  company.clock.now = new Date('2026-08-20T04:00:00Z')
  // The credit note of 23,000 with its VAT closes what the payment of 92,000 left open on the next
  // invoice, all within July. So the set-off lies in the month that is closed afterwards.
  const first = await record({ issued_on: '2026-07-01' })
  const { party_id } = await owner.rpc('acc.invoice.get', first.id)
  const next = await record({ issued_on: '2026-07-02', mushak_no: 'INV-2', party_id, party_name: '' })
  for (const [id, gross] of [[first.id, 115_000] as const, [next.id, 92_000] as const])
    await owner.rpc('acc.invoice.receive', id, {
      ...{ place_id: bank, received_on: '2026-07-10', gross_p: taka(gross), ...NOTHING_KEPT },
    })
  await owner.rpc('acc.invoice.credit', first.id, {
    ...{ mushak_no: 'CN-1', issued_on: '2026-07-12', value_p: taka(20_000), reason: 'Came back' },
  })
  await closeJuly()
  const owed = async () => {
    await company.pass({ seconds: 1 })
    const seen = await Promise.all([first, next].map(({ id }) => owner.rpc('acc.invoice.get', id)))
    return seen.map(({ owed_p }) => owed_p / 100)
  }
  // After the close the set-off still holds, and its undoing needs an approval, since it belongs
  // to July.
  expect(await owed()).toEqual([0, 0])
  const { receipts } = await owner.rpc('acc.invoice.get', next.id)
  await owner.rpc('undo.now', 'acc.journal', receipts[1]?.journal_id ?? '', 'They want it paid back')
  await approveAll()
  expect(await owed()).toEqual([-23_000, 23_000])
  // whatever else happens with them
  const card = { place_id: bank, party_id, amount_p: taka(500) } as EntryCard
  // Another entry for the same customer is posted and deleted, which gives the books a reason to
  // look at their open invoices again. The 23,000 fit each other exactly, and must still not be
  // set off anew after somebody undid that.
  const { id } = await owner.rpc('acc.quick.post', 'paid_ahead', card, '2026-08-10', { ref: '' })
  await owner.rpc('acc.entry.delete', id, 'A mistake')
  expect(await owed()).toEqual([-23_000, 23_000])
})

test('what a customer paid ahead pays their next invoices, and comes back when either is undone', async () => {
  const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
  // The advance is worth 1,50,000: 1,35,000 of money and 15,000 of kept VAT. The first invoice
  // uses 1,15,000 of it as it is typed, and the next one the remaining 35,000, which leaves 80,000
  // open.
  const ahead = { place_id: bank, party_id, amount_p: taka(135_000), vds_p: taka(15_000) }
  const { id: paid } = await owner.rpc('acc.quick.post', 'paid_ahead', ahead, '2026-10-01', { ref: '' })
  const first = await record({ party_id, party_name: '' })
  const next = await record({ mushak_no: 'INV-2', party_id, party_name: '' })
  const standing = async () => {
    const seen = await Promise.all([first, next].map(({ id }) => owner.rpc('acc.invoice.get', id)))
    return [...seen.map(({ owed_p }) => owed_p / 100), accounts()[1210], accounts()[2210]]
  }
  expect(await standing()).toEqual([0, 80_000, 80_000, undefined])
  // Kept VAT travels with the advance to the invoice, and so it can be certified there. 11,500 is
  // the share of the 15,000 that goes with 1,15,000 of the 1,50,000. From then on the advance
  // can't be deleted.
  const certificate = { cert_no: 'C-1', received_on: '2026-11-20', amount_p: taka(11_500) }
  await owner.rpc('acc.invoice.certificate', first.id, certificate)
  expect(await outcome(owner.rpc('acc.entry.delete', paid, 'It bounced'))).toBe('error')
  const { receipts, certificates } = await owner.rpc('acc.invoice.get', first.id)
  await owner.rpc('undo.now', 'acc.journal', certificates[0]?.journal_id ?? '', 'Not theirs')
  // Undoing the receipt doesn't undo the advance: its 1,15,000 are the customer's money again, on
  // 2210. They don't move on to the next invoice either, though 80,000 are open there.
  await owner.rpc('undo.now', 'acc.journal', receipts[0]?.journal_id ?? '', 'It was for another order')
  expect(await standing()).toEqual([115_000, 80_000, 195_000, -115_000])
  // Once the advance itself is deleted, the 35,000 on the next invoice go too, and both are owed
  // in full.
  await owner.rpc('acc.entry.delete', paid, 'It bounced')
  expect(await standing()).toEqual([115_000, 115_000, 230_000, undefined])
})

/** On paper: of 50,000 ahead an invoice took 40,000; a credit note of 15,000 makes 25,000 theirs. */
test('whoever pays a customer back hears when that is more than they have with the company', async () => {
  const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
  const card = (amount: number) => ({ place_id: bank, party_id, amount_p: taka(amount), account_id: '2210' })
  await owner.rpc('acc.quick.post', 'paid_ahead', card(50_000), '2026-10-01', { ref: '' })
  const { id } = await record({ party_id, party_name: '', value_p: taka(40_000), vat_bp: 0 })
  // Asks for the preview only, so nothing is booked between the questions. The parameter replaces
  // stands for an entry that is being corrected, whose own amount mustn't count against the
  // customer.
  const warned = async (amount: number, replaces?: string, more = {}) => {
    const paid = { ...card(amount), ...more }
    const { warnings } = await owner.rpc('acc.quick.preview', 'other_out', paid, DAY, replaces)
    return warnings.some(text => text.includes('theirs to get back'))
  }
  // 50,000 - 40,000 leave 10,000, and the warning begins one taka above that. The credit note then
  // adds its 15,000, which moves the limit to 25,000.
  expect([await warned(10_000), await warned(10_001)]).toEqual([false, true])
  const credit = { mushak_no: 'CN-1', issued_on: DAY, value_p: taka(15_000), reason: 'Some came back' }
  await owner.rpc('acc.invoice.credit', id, credit)
  expect([await warned(25_000), await warned(25_001)]).toEqual([false, true])
  // With 25,000 paid back nothing is left, so even 1 taka warns. Where that same entry is being
  // corrected, its 25,000 are available again, and the limit is back at 25,000.
  const back = await owner.rpc('acc.quick.post', 'other_out', card(25_000), DAY, { ref: '' })
  expect([await warned(1), await warned(25_000, back.id), await warned(25_001, back.id)]).toEqual([
    ...[true, false, true],
  ])
  // The amount of the replaced entry is given back to its own customer only. Moving the payment to
  // Yellow, who has nothing with the company, has to warn.
  const other = await owner.rpc('acc.party.add', { name: 'Yellow', role: 'customer' })
  expect(await warned(25_000, back.id, { party_id: other.id })).toBe(true)
  // 5,000 more than was theirs went back
  await owner.rpc('acc.entry.delete', back.id, 'It was more')
  // The 30,000 were 5,000 too much from the start. Correcting that entry must not raise the limit
  // to what it paid, so 30,000 still warn and 25,000 don't.
  const more = await owner.rpc('acc.quick.post', 'other_out', card(30_000), DAY, { ref: '' })
  expect([await warned(30_000, more.id), await warned(25_000, more.id)]).toEqual([true, false])
})

/** On paper: 50,000 of each 1,00,000 went back, and the rest is the invoice; without one payment 50,000 is owed, without both 1,00,000. */
test.each([
  ['payment', 'refund', 'more'],
  ['refund', 'payment', 'more'],
  ['refund', 'more', 'payment'],
  ['payment', 'more', 'refund'],
  ['more', 'payment', 'refund'],
  ['more', 'refund', 'payment'],
] as const)('what came in twice and went back once leaves no invoice open: %s, %s, %s', async (...order) => {
  // All three ways in which the second amount can be entered run in the same company, so each gets
  // its own customer and its own invoice number.
  for (const intent of ['paid_ahead', 'customer_paid', 'other_in'] as const) {
    const { id: party_id } = await owner.rpc('acc.party.add', { name: `Aarong ${intent}`, role: 'customer' })
    await record({ mushak_no: intent, party_id, vat_bp: 0, value_p: taka(50_000) })
    const money = (way: IntentId, date: string) => {
      const card = { place_id: bank, party_id, amount_p: taka(50_000), account_id: '2210' }
      return owner.rpc('acc.quick.post', way, card, date, { ref: '' })
    }
    // The dates are fixed, and only the order of typing changes from case to case. Whatever that
    // order is, the result has to be the same.
    const typed = {
      payment: () => money('customer_paid', '2026-10-08'),
      more: () => money(intent, '2026-10-10'),
      refund: () => money('other_out', '2026-10-15'),
    }
    // Adds up what this customer still owes on open invoices, and what they have free with the
    // company. The second figure falls below zero when more went back to them than they had.
    const standing = async () => {
      await company.pass({ seconds: 1 })
      return company.inside(call => ({
        open: call.records(Invoices).sum('owed', { party: party_id, isOpen: true }) / 100,
        ahead: freeAhead(call, party_id).reduce((sum, { left }) => sum + left, 0) / 100,
      }))
    }
    const entries: Record<string, string> = {}
    for (const what of order) entries[what] = (await typed[what]()).id
    // 1,00,000 came and 50,000 went back, so the other 50,000 are exactly the invoice.
    expect(await standing()).toEqual({ open: 0, ahead: 0 })
    await owner.rpc('acc.entry.delete', entries.more ?? '', 'It was another customer')
    const { open, ahead } = await standing()
    // With one payment gone, 50,000 came and 50,000 went back. Either the invoice is open, or it
    // is paid and the refund has nothing behind it. Both are right, so only the difference is
    // checked.
    expect(open - ahead).toBe(50_000)
    await owner.rpc('acc.entry.delete', entries.payment ?? '', 'It was another customer')
    // Without either payment just the refund is left: the invoice is open, and the customer has
    // 50,000 that weren't theirs.
    expect(await standing()).toEqual({ open: 50_000, ahead: -50_000 })
  }
})

test('what somebody paid ahead under another name pays their invoice for as long as both are one contact', async () => {
  const add = async (name: string) => (await owner.rpc('acc.party.add', { name, role: 'customer' })).id
  // The money is on one contact and the invoice on the other. As long as they are two, neither
  // knows of the other: 1,15,000 are owed and 1,15,000 lie on 2210.
  const [party_id, double] = [await add('Aarong'), await add('Aarong Ltd')]
  const ahead = { place_id: bank, party_id: double, amount_p: taka(115_000) }
  await owner.rpc('acc.quick.post', 'paid_ahead', ahead, '2026-10-01', { ref: '' })
  const { id } = await record({ party_id, party_name: '' })
  const standing = async () => {
    await company.pass({ seconds: 1 })
    return [(await owner.rpc('acc.invoice.get', id)).owed_p / 100, accounts()[2210]]
  }
  const merge = () => owner.rpc('acc.party.merge', double, party_id, 'They are one')
  expect(await standing()).toEqual([115_000, -115_000])
  // Merging lets the advance pay the invoice, and parting them takes that back completely. The
  // second merge shows that the undoing by a split isn't remembered as a person's decision to keep
  // the two apart.
  await merge()
  expect(await standing()).toEqual([0, undefined])
  await owner.rpc('acc.party.unmerge', double, 'They are two')
  expect(await standing()).toEqual([115_000, -115_000])
  await merge()
  expect(await standing()).toEqual([0, undefined])
})

test.each([
  { how: 'picked as something else', owed: 0 },
  { how: 'entered by a journal', from: 3060, owed: 0 },
  { how: 'a sale that a journal puts off', from: 4010, owed: 50_000 },
  { how: 'billed ahead by a journal', from: 1210, owed: 50_000 },
])('$how, money ahead leaves $owed of the next invoice open', async ({ from, owed }) => {
  const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
  const card = { place_id: bank, party_id, amount_p: taka(50_000), account_id: '2210' }
  // Each case puts 50,000 on 2210, but only money may pay an invoice. Against the bank or 3060 it
  // counts as money. Against sales (4010) or the customers' debts (1210) it is a sale put off or
  // billed ahead, which nobody has paid.
  if (from) await bookJournal(company, '2026-10-01', { [from]: 50_000, 2210: -50_000 }, party_id)
  else await owner.rpc('acc.quick.post', 'other_in', card, '2026-10-01', { ref: '' })
  const { id } = await record({ party_id, party_name: '', value_p: taka(50_000), vat_bp: 0 })
  expect(await owner.rpc('acc.invoice.get', id)).toMatchObject({ owed_p: taka(owed) })
  // Where the amount isn't money, it must also stay on 2210, to be earned later.
  expect(accounts()[2210]).toBe(owed ? -50_000 : undefined)
})

test('what was paid ahead pays the oldest invoices of its day or later, also those typed before it', async () => {
  // The invoice of 1 October gets the number INV-1 and is typed first, while the one of 4
  // September follows, so neither typing nor number gives the order away.
  const first = await record({ issued_on: '2026-10-01' })
  const { party_id } = await owner.rpc('acc.invoice.get', first.id)
  const named = { party_id, party_name: '' }
  const older = await record({ mushak_no: 'INV-0', issued_on: '2026-09-04', ...named })
  const owed = async (...sent: { id: string }[]) =>
    Promise.all(sent.map(async ({ id }) => (await owner.rpc('acc.invoice.get', id)).owed_p / 100))
  const ahead = { place_id: bank, party_id, amount_p: taka(115_000) } as EntryCard
  const warned = async (day: string) =>
    (await owner.rpc('acc.quick.preview', 'paid_ahead', ahead, day)).warnings.some(text =>
      text.includes('pays their open invoices'),
    )
  // The preview tells of open invoices that the advance will pay. On 5 September there is one of a
  // later day, that of 1 October. On 2 October both are older than the advance, and no warning
  // comes.
  expect([await warned('2026-09-05'), await warned('2026-10-02')]).toEqual([true, false])
  const { id: paid } = await owner.rpc('acc.quick.post', 'paid_ahead', ahead, '2026-09-05', { ref: '' })
  // The invoice of 4 September is a day older than the advance and is passed over, although it is
  // the oldest one.
  expect(await owed(older, first)).toEqual([115_000, 0])

  // for another order: it stays off, whatever happens to the payment
  const { receipts } = await owner.rpc('acc.invoice.get', first.id)
  // The correction replaces the advance by one of 1,20,000, yet the decision that it isn't meant
  // for this invoice has to outlive the old entry. So both invoices stay open after it.
  await owner.rpc('undo.now', 'acc.journal', receipts[0]?.journal_id ?? '', 'It was for another order')
  await owner.rpc('acc.entry.amend', paid, {
    ...{ intent: 'paid_ahead', date: '2026-09-05', ref: '', reason: 'It was more' },
    card: { ...ahead, amount_p: taka(120_000) },
  })
  await company.pass({ seconds: 1 })
  expect(await owed(older, first)).toEqual([115_000, 115_000])
  // The advance itself is still usable: an invoice that is typed now is paid from it at once.
  const next = await record({ mushak_no: 'INV-2', ...named })
  expect(await owed(older, first, next)).toEqual([115_000, 115_000, 0])
})

test.each(['before the invoice', 'after it'])(
  'an advance typed twice, %s as well, still pays an older invoice once the first is deleted',
  async when => {
    const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
    const ahead = { place_id: bank, party_id, amount_p: taka(115_000) }
    // Both advances have the same day and the same amount, so only the order of typing tells them
    // apart. The invoice is dated 5 October, before the advance of the 10th.
    const pay = () => owner.rpc('acc.quick.post', 'paid_ahead', ahead, '2026-10-10', { ref: '' })
    const first = await pay()
    if (when === 'before the invoice') await pay()
    const { id } = await record({ party_id, party_name: '' })
    if (when === 'after it') await pay()
    // The first advance goes together with what it paid. The second has to step in, although the
    // invoice is older than it and may have been there before it, or the customer would be asked
    // for 1,15,000 that are in the bank.
    await owner.rpc('acc.entry.delete', first.id, 'Typed twice')
    await company.pass({ seconds: 1 })
    expect(await owner.rpc('acc.invoice.get', id)).toMatchObject({ owed_p: 0 })
    // One advance in the bank, the VAT and the sale, and nothing left on 1210 or 2210.
    expect(accounts()).toEqual({ 1110: 115_000, 2110: -15_000, 4010: -100_000 })
  },
)

test('an advance of a closed month that is deleted pays nothing from its approval on, and the one beside it takes over', async () => {
  company.clock.now = new Date('2026-08-20T04:00:00Z')
  const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
  const pay = (amount: number) => {
    const card = { place_id: bank, party_id, amount_p: taka(amount) }
    return owner.rpc('acc.quick.post', 'paid_ahead', card, '2026-07-03', { ref: '' })
  }
  // The mistaken advance pays the July invoice in full, so the second one of 1,20,000 lies unused
  // when the month is closed.
  const mistaken = await pay(115_000)
  const older = await record({ issued_on: '2026-07-05', party_id, party_name: '' })
  await pay(120_000)
  await closeJuly()
  // After the approval the second advance takes over the July invoice with 1,15,000. That leaves
  // 5,000 for the invoice of August, of which 1,10,000 stay open, and nothing stays on 2210.
  await owner.rpc('acc.entry.delete', mistaken.id, 'Typed twice')
  await approveAll()
  const next = await record({ issued_on: '2026-08-15', mushak_no: 'INV-2', party_id, party_name: '' })
  const owed = [older, next].map(async ({ id }) => (await owner.rpc('acc.invoice.get', id)).owed_p / 100)
  expect([await Promise.all(owed), accounts()[1210], accounts()[2210]]).toEqual([
    [0, 110_000],
    110_000,
    undefined,
  ])
})

test('what came onto a director’s own account twice pays once the first is deleted', async () => {
  const { id } = await record({ vat_bp: 0 })
  const { party_id } = await owner.rpc('acc.invoice.get', id)
  // A personal place with a currency of its own: the money goes through personal_account_in and
  // needs a rate, while the amount of 1,00,000 is already in taka.
  const place_id = await addPlace(company, {
    ...{ kind: 'personal', name: 'Ayesha’s card', currency: 'USD', holder_person_id: company.ids.ayesha },
  })
  const card = { place_id, party_id, amount_p: taka(100_000), spot_rate: '120', account_id: '2210' }
  const pay = () => owner.rpc('acc.quick.post', 'personal_account_in', card, '2026-11-02', { ref: '' })
  // The invoice needs only one of the two payments. After the first is deleted the second has to
  // cover it, and the next invoice shows that it isn't used a second time: its 1,00,000 are open
  // in full.
  const first = await pay()
  await pay()
  await owner.rpc('acc.entry.delete', first.id, 'Typed twice')
  await company.pass({ seconds: 1 })
  expect(await owner.rpc('acc.invoice.get', id)).toMatchObject({ owed_p: 0 })
  const next = await record({ mushak_no: 'INV-2', party_id, party_name: '', vat_bp: 0 })
  expect(await owner.rpc('acc.invoice.get', next.id)).toMatchObject({ owed_p: taka(100_000) })
})

test('contacts stay one while a certificate covers the VAT that one kept of the other’s invoice', async () => {
  const add = async (name: string) => (await owner.rpc('acc.party.add', { name, role: 'customer' })).id
  const [party_id, double] = [await add('Aarong'), await add('Aarong Ltd')]
  // The contacts are one when the payment comes, so what is recorded under the second name pays
  // the invoice of the first: 1,00,000 and 15,000 of kept VAT are the full 1,15,000.
  await owner.rpc('acc.party.merge', double, party_id, 'They are one')
  const { id } = await record({ party_id, party_name: '' })
  const card = { place_id: bank, party_id: double, amount_p: taka(100_000), vds_p: taka(15_000) }
  await owner.rpc('acc.quick.post', 'customer_paid', card, '2026-11-02', { ref: '' })
  const certificate = { cert_no: 'C-1', received_on: '2026-11-20', amount_p: taka(15_000) }
  await owner.rpc('acc.invoice.certificate', id, certificate)
  // Parting the contacts would take that payment off the invoice, and with it the VAT that the
  // certificate covers. So it is refused until the certificate is undone, just like deleting the
  // payment would be.
  const part = () => owner.rpc('acc.party.unmerge', double, 'They are two')
  await expect(part()).rejects.toThrow('Undo that certificate first')
  const { certificates } = await owner.rpc('acc.invoice.get', id)
  await owner.rpc('undo.now', 'acc.journal', certificates[0]?.journal_id ?? '', 'Not theirs')
  await part()
  // After the split the payment is the other contact's alone, and the whole invoice is open.
  expect(await owner.rpc('acc.invoice.get', id)).toMatchObject({ owed_p: taka(115_000) })
})

test('once a payment of a closed month is approved, what was paid beside it pays the next invoice', async () => {
  company.clock.now = new Date('2026-08-20T04:00:00Z')
  // July is closed with this invoice open. Of the two payments that follow, the one dated in July
  // waits for approval, and the one of August is booked at once.
  const first = await record({ issued_on: '2026-07-01' })
  const { party_id } = await owner.rpc('acc.invoice.get', first.id)
  await closeJuly()
  const pay = (day: string) => {
    const card = { place_id: bank, party_id, amount_p: taka(115_000) }
    return owner.rpc('acc.quick.post', 'customer_paid', card, day, { ref: '' })
  }
  await pay('2026-07-20')
  await pay('2026-08-10')
  const next = await record({ mushak_no: 'INV-2', issued_on: '2026-08-15', party_id, party_name: '' })
  const standing = async () => {
    await company.pass({ seconds: 1 })
    return [(await owner.rpc('acc.invoice.get', next.id)).owed_p / 100, accounts()[1210]]
  }
  // While one payment waits, the next invoice stays open in full. The ledger has two invoices and
  // one payment, so 1,15,000 are owed there too.
  expect(await standing()).toEqual([115_000, 115_000])
  // With the approval both payments stand in the books. They cover both invoices, so the next one
  // is paid without anybody recording it there.
  await approveAll()
  expect(await standing()).toEqual([0, undefined])
})

test('what a journal takes off a customer’s debt is open on no invoice either', async () => {
  const { id } = await record()
  const { party_id } = await owner.rpc('acc.invoice.get', id)
  // paid ahead, and back again: none of it is left for an invoice
  const ahead = { place_id: bank, party_id, amount_p: taka(20_000) }
  // The invoice of 5 October is older than this advance, so it isn't paid by it. A day later the
  // money goes back, and the new invoice has to stay open in full.
  await owner.rpc('acc.quick.post', 'paid_ahead', ahead, '2026-10-06', { ref: '' })
  const back = { ...ahead, account_id: '2210' }
  await owner.rpc('acc.quick.post', 'other_out', back, '2026-10-07', { ref: '' })
  const next = await record({ mushak_no: 'INV-2', party_id, party_name: '' })
  expect(await owner.rpc('acc.invoice.get', next.id)).toMatchObject({ owed_p: taka(115_000) })
  await owner.rpc('undo.now', 'acc.invoice', next.id, 'Recorded by mistake')
  const side = { amount_p: taka(115_000), text: '' }
  await owner.rpc('people.access.rules', company.ids.farhana, { areas: { accounting: 'admin' }, deny: [] })
  // The journal writes the debt off: a cost on 6190 against 1210, with the customer named on that
  // line. The customer is what lets it find the invoice.
  await owner.rpc('acc.manual.draft', {
    ...{ date: '2026-11-30', kind: 'manual', memo: 'They closed: nobody will pay' },
    lines: [
      { ...side, account_id: '6190', dc: 'D' },
      { ...side, account_id: '1210', dc: 'C', party_id },
    ],
  })
  const owed = async () => (await owner.rpc('acc.invoice.get', id)).owed_p / 100
  // As a draft the journal changes nothing. Only when a second person approves it does the invoice
  // count as settled.
  expect(await owed()).toBe(115_000)
  const { items } = await company.as('farhana').rpc('waits.list', 'money.approval', {})
  await company.as('farhana').rpc('acc.manual.approve', items[0]?.id ?? '')
  expect(await owed()).toBe(0)
  // The journal shows up among the receipts like a payment and can be undone from there. The
  // 20,000 that came and went leave no trace in the balances.
  const { receipts } = await owner.rpc('acc.invoice.get', id)
  await owner.rpc('undo.now', 'acc.journal', receipts[0]?.journal_id ?? '', 'They pay after all')
  expect([await owed(), accounts()]).toEqual([115_000, { 1210: 115_000, 2110: -15_000, 4010: -100_000 }])
})

/** On paper: 20,000 too much, which the company keeps; of the next invoice 80,000 are paid, and 20,000 are owed. */
test('what a customer paid too much is due to them no more once a journal moved it', async () => {
  // The invoice is 1,00,000 without VAT, and 1,20,000 come, so 20,000 are due to the customer
  // until the journal books them as the company's own on 4090.
  const first = await record({ vat_bp: 0 })
  const { party_id = '' } = await owner.rpc('acc.invoice.get', first.id)
  const receive = (id: string, amount: number) =>
    owner.rpc('acc.invoice.receive', id, {
      ...{ place_id: bank, received_on: '2026-10-20', gross_p: taka(amount), ...NOTHING_KEPT },
    })
  await receive(first.id, 120_000)
  await bookJournal(company, '2026-10-31', { 1210: 20_000, 4090: -20_000 }, party_id)
  const next = await record({ mushak_no: 'INV-2', party_id, party_name: '', vat_bp: 0 })
  await receive(next.id, 80_000)
  const owed = async () =>
    Promise.all([first, next].map(async ({ id }) => (await owner.rpc('acc.invoice.get', id)).owed_p / 100))
  // Had the 20,000 still counted as the customer's, they would have closed the rest of the next
  // invoice. As it is, 1,00,000 - 80,000 are open, and 1210 says the same.
  expect([await owed(), accounts()[1210]]).toEqual([[0, 20_000], 20_000])
  const { receipts } = await owner.rpc('acc.invoice.get', first.id)
  // The journal stands on the invoice as a receipt below zero, which brings 1,20,000 back to the
  // 1,00,000 that were billed.
  expect(receipts.map(({ place, gross_p }) => [place, gross_p / 100])).toEqual([
    ['City Bank', 120_000],
    ['Entry JV/2026/0003', -20_000],
  ])
  // Undoing the journal makes the 20,000 due to the customer again. They stay beside the open
  // 20,000 of the next invoice, and on 1210 the two cancel out.
  await owner.rpc('undo.now', 'acc.journal', receipts[1]?.journal_id ?? '', 'They want it back')
  expect([await owed(), accounts()[1210]]).toEqual([[-20_000, 20_000], undefined])
})

/** On paper: 92,000 - 30,000 + 1,00,000 are sold, 1,32,000 stay in the bank, and 30,000 of the last invoice are owed. */
test.each(['after its credit note', 'before it'])(
  'what a customer is paid back as a service ends early isn’t due to them any more, typed %s',
  async when => {
    const term = { issued_on: '2026-10-01', service_from: '2026-10-01', service_to: '2027-03-31' }
    const { id } = await record({ ...term, value_p: taka(92_000), vat_bp: 0 })
    const { party_id } = await owner.rpc('acc.invoice.get', id)
    const card = (amount: number) => ({
      ...{ place_id: bank, party_id, amount_p: taka(amount), account_id: '2210' },
    })
    // The invoice is paid in full first. The credit note of 30,000 then leaves that much due to
    // the customer, and the refund comes out of it.
    await owner.rpc('acc.quick.post', 'customer_paid', card(92_000), '2026-10-10', { ref: '' })
    const credit = () =>
      owner.rpc('acc.invoice.credit', id, {
        ...{ mushak_no: 'CN-1', issued_on: '2026-11-01', value_p: taka(30_000), reason: 'Ends early' },
      })
    if (when.startsWith('after')) await credit()
    const payBack = (amount: number) =>
      owner.rpc('acc.quick.post', 'other_out', card(amount), '2026-11-05', { ref: '' })
    // 20,000 go back at first. Whether the credit note is there already or follows, 30,000 -
    // 20,000 = 10,000 have to be due afterwards. In the second order the refund has nothing to
    // stand on until the credit note comes.
    const back = await payBack(20_000)
    if (when.startsWith('before')) await credit()
    expect(await owner.rpc('acc.invoice.get', id)).toMatchObject({ owed_p: taka(-10_000) })
    const more = { intent: 'other_out' as const, date: '2026-11-05', ref: '', reason: 'It was more' }
    // Corrected to 30,000, the refund uses up the credit note, and it appears on the invoice as a
    // receipt below zero that names the bank.
    await owner.rpc('acc.entry.amend', back.id, { ...more, card: card(30_000) })
    const { owed_p, receipts } = await owner.rpc('acc.invoice.get', id)
    expect([owed_p, receipts.at(-1)]).toMatchObject([
      0,
      { place: 'Paid back from City Bank', gross_p: taka(-30_000) },
    ])
    // from the invoice, all of it is undone
    await owner.rpc('undo.now', 'acc.journal', receipts.at(-1)?.journal_id ?? '', 'It never left')
    // The undoing takes the corrected refund as a whole, not just the last 10,000: 30,000 are due
    // again, and the bank is back at 92,000.
    expect([(await owner.rpc('acc.invoice.get', id)).owed_p, accounts()[1110]]).toEqual([
      taka(-30_000),
      92_000,
    ])
    // The refund is typed once more, so that the next invoice is recorded with nothing left to the
    // customer's good. Its 1,00,000 less the 70,000 paid leave 30,000.
    await payBack(30_000)

    const right = { mushak_no: 'INV-2', issued_on: '2026-11-10', party_id, party_name: '', vat_bp: 0 }
    const next = await record(right)
    const came = { place_id: bank, received_on: '2026-11-20', gross_p: taka(70_000), ...NOTHING_KEPT }
    await owner.rpc('acc.invoice.receive', next.id, came)
    expect(await owner.rpc('acc.invoice.get', next.id)).toMatchObject({ owed_p: taka(30_000) })
    // By then the service is over. The bank has 92,000 - 30,000 + 70,000 = 1,32,000, and sales are
    // 62,000 + 1,00,000 = 1,62,000, with nothing left on 2210.
    await company.pass({ days: 120 })
    expect(accounts()).toEqual({ 1110: 132_000, 1210: 30_000, 4010: -162_000 })
  },
)

test.each(['first', 'last'])(
  'what a customer paid for nothing, and got back, pays no invoice: the payment is typed %s',
  async when => {
    const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
    const card = { place_id: bank, party_id, amount_p: taka(35_000) }
    // The dates stay the same in both cases, and only the order of typing is turned round. So the
    // refund may be in the books before the payment that it returns.
    const steps = [
      () => owner.rpc('acc.quick.post', 'customer_paid', card, '2026-10-02', { ref: '' }),
      () =>
        owner.rpc('acc.quick.post', 'other_out', { ...card, account_id: '2210' }, '2026-10-03', { ref: '' }),
    ]
    for (const step of when === 'first' ? steps : steps.toReversed()) await step()
    expect(accounts()).toEqual({})
    const [paid] = company.inside(call => call.records(Journals).find({ intent: 'customer_paid' }))
    // The correction makes the payment an advance, which would normally pay the next invoice. It
    // has been paid back already, so the invoice below has to stay open with its full 1,15,000.
    await owner.rpc('acc.entry.amend', paid?.id ?? '', {
      ...{ intent: 'paid_ahead', card, date: '2026-10-02', ref: '', reason: 'It was for an order' },
    })
    await company.pass({ seconds: 1 })
    const { id } = await record({ party_id, party_name: '' })
    expect(await owner.rpc('acc.invoice.get', id)).toMatchObject({ owed_p: taka(115_000) })
    expect(accounts()).toEqual({ 1210: 115_000, 2110: -15_000, 4010: -100_000 })
  },
)

/** On paper: 50,000 came and went. The 30,000 that a journal puts off are earned in December, and pay nothing. */
test('a sale that a journal puts off is no money of the customer, whatever they are paid back', async () => {
  const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
  const card = { place_id: bank, party_id, amount_p: taka(50_000), account_id: '2210' }
  // On 2210 there are 50,000 of money and 30,000 of a sale put off. The refund has to take the
  // money, so the 30,000 that remain there mustn't be mistaken for an advance when the invoice is
  // typed.
  await owner.rpc('acc.quick.post', 'paid_ahead', card, '2026-10-01', { ref: '' })
  await bookJournal(company, '2026-10-02', { 4010: 30_000, 2210: -30_000 }, party_id)
  await owner.rpc('acc.quick.post', 'other_out', card, '2026-10-03', { ref: '' })
  const { id } = await record({ party_id, party_name: '', value_p: taka(50_000), vat_bp: 0 })
  expect(await owner.rpc('acc.invoice.get', id)).toMatchObject({ owed_p: taka(50_000) })
})

/** On paper: the 60,000 that a journal bills are earned by others, 10,000 at a time. */
test('what journals earn of what another one billed takes nothing that the customer has with the company', async () => {
  const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
  const pay = (intent: IntentId, amount: number) => {
    const card = { place_id: bank, party_id, amount_p: taka(amount) }
    return owner.rpc('acc.quick.post', intent, card, '2026-10-03', { ref: '' })
  }
  // Books 10,000 from 2210 to sales, as somebody does by hand each month. On 2210 this looks much
  // like a refund, but no money leaves.
  const earn = (date: string) => bookJournal(company, date, { 2210: 10_000, 4010: -10_000 }, party_id)
  const invoice = (mushak_no: string) =>
    record({ mushak_no, party_id, party_name: '', value_p: taka(30_000), vat_bp: 0 })
  const owed = async ({ id }: { id: string }) => (await owner.rpc('acc.invoice.get', id)).owed_p / 100
  // The billed 60,000 lie on 2210 beside the 30,000 paid ahead. The 10,000 that are earned come
  // off the billed part, so the advance is still whole and pays INV-1 completely.
  await bookJournal(company, '2026-10-01', { 1210: 60_000, 2210: -60_000 }, party_id)
  await earn('2026-10-31')
  await pay('paid_ahead', 30_000)
  expect(await owed(await invoice('INV-1'))).toBe(0)

  // This payment settles the 60,000 that the journal billed, so none of it is free for INV-2. That
  // one gets 40,000 for its 30,000, which leaves 10,000 due to the customer.
  await pay('customer_paid', 60_000)
  const overpaid = await invoice('INV-2')
  const came = { place_id: bank, received_on: '2026-11-02', gross_p: taka(40_000), ...NOTHING_KEPT }
  await owner.rpc('acc.invoice.receive', overpaid.id, came)
  // Earning another 10,000 is the same amount as the one due, and must not use it up. The invoice
  // and 1210 both stay at -10,000.
  await earn('2026-11-30')
  await company.pass({ seconds: 1 })
  expect([await owed(overpaid), accounts()[1210]]).toEqual([-10_000, -10_000])
})

/** On paper: Aarong is due 10,000, which pays their next invoice; Yellow is billed 20,000, which pays nothing. */
test.each(['this build', 'an earlier one', 'an earlier one, which sent the next invoices too'])(
  'a journal that moves what one customer is due, and bills another, does so for each of them, approved in %s',
  async build => {
    const first = await record({ vat_bp: 0 })
    const { party_id: due = '' } = await owner.rpc('acc.invoice.get', first.id)
    // open all the while
    await record({ mushak_no: 'OTHER', party_id: due, party_name: '', vat_bp: 0 })
    const { id: billed } = await owner.rpc('acc.party.add', { name: 'Yellow', role: 'customer' })
    const came = { place_id: bank, received_on: '2026-10-20', gross_p: taka(100_000), ...NOTHING_KEPT }
    // The invoice is paid in full and then credited by 10,000, which is what this customer is due
    // when the journal is booked.
    await owner.rpc('acc.invoice.receive', first.id, came)
    await owner.rpc('acc.invoice.credit', first.id, {
      ...{ mushak_no: 'CN-1', issued_on: '2026-10-25', value_p: taka(10_000), reason: 'Came back' },
    })
    // Both lines have the same form, 1210 against 2210, but they mean different things. The first
    // moves money that is due to Aarong to what is paid ahead. The second bills Yellow, who has
    // paid nothing. So the meaning has to be found for each customer, not for the entry as a
    // whole.
    await bookJournalWith(company, '2026-10-31', [
      { party_id: due, sides: { 1210: 10_000, 2210: -10_000 } },
      { party_id: billed, sides: { 1210: 20_000, 2210: -20_000 } },
    ])
    const recordNext = () =>
      Promise.all(
        [due, billed].map((party_id, index) =>
          record({
            ...{ mushak_no: `NEXT-${index}`, issued_on: '2026-11-10', value_p: taka(30_000), vat_bp: 0 },
            ...{ party_id, party_name: '' },
          }),
        ),
      )
    // Takes the mark off the entries, as they would be without it in a company from an earlier
    // build. What the journal moved must then be worked out again.
    const forget = () =>
      company.inside(call => {
        const marked = call.records(Journals).find()
        for (const { id, movesDue } of marked)
          if (movesDue) call.records(Journals).change(id, { movesDue: undefined })
      })
    if (build !== 'this build') forget()
    // In the last case the invoices are there before the new build opens the company, and it has
    // to pay them afterwards. In the others they are typed later and are paid as they come.
    const sentThere = build.endsWith('too') ? await recordNext() : undefined
    if (build !== 'this build') await openInThisBuild()
    const owed = (sentThere ?? (await recordNext())).map(
      async ({ id }) => (await owner.rpc('acc.invoice.get', id)).owed_p / 100,
    )
    // 30,000 - 10,000 for Aarong, and the full 30,000 for Yellow.
    expect(await Promise.all(owed)).toEqual([20_000, 30_000])
  },
)

/** On paper: each is due 10,000 that a journal moves. Aarong pays an invoice twice later, and still has theirs. */
test('what a journal moved stays the customer’s, whatever they pay until another build opens the company', async () => {
  const invoice = (party_name: string, mushak_no: string) =>
    record({ mushak_no, party_name, value_p: taka(20_000), vat_bp: 0 })
  const pay = (id: string, amount: number) =>
    owner.rpc('acc.invoice.receive', id, {
      ...{ place_id: bank, received_on: '2026-10-20', gross_p: taka(amount), ...NOTHING_KEPT },
    })
  const both = [await invoice('Aarong', 'INV-1'), await invoice('Yellow', 'INV-2')]
  const contacts: { party_id: string; sides: Record<string, number> }[] = []
  // Each customer pays 30,000 on an invoice of 20,000, so each has 10,000 that the one journal
  // below moves from 1210 to 2210.
  for (const { id } of both) {
    await pay(id, 30_000)
    const { party_id = '' } = await owner.rpc('acc.invoice.get', id)
    contacts.push({ party_id, sides: { 1210: 10_000, 2210: -10_000 } })
  }
  await bookJournalWith(company, '2026-10-31', contacts)
  // Lists the free money of each customer, with the entries that it comes from, so the comparison
  // at the end covers more than the sum.
  const ahead = () => company.inside(call => contacts.map(({ party_id }) => freeAhead(call, party_id)))
  const before = ahead()
  expect(before.map(([money]) => money?.left)).toEqual([taka(10_000), taka(10_000)])
  // Aarong pays another 5,000 on an invoice that is already paid. When the build then looks
  // through the books, this mustn't change what the journal of 31 October is taken to have moved:
  // the 10,000 stay as they were.
  await pay(both[0]?.id ?? '', 5000)
  await openInThisBuild()
  expect(ahead()).toEqual(before)
})

/** On paper: of 1,15,000 another 35,000 are paid, so 80,000 are owed. */
test.each(['on an invoice', 'beside all invoices'])(
  'what a customer paid too much %s still pays their next one after a journal moved it to what is paid ahead',
  async how => {
    const { id } = await record()
    const { party_id = '' } = await owner.rpc('acc.invoice.get', id)
    // The 35,000 too much come either within one payment of 1,50,000 on the invoice, or as a
    // payment of their own that fits no invoice. The journal has to find them in both cases.
    const onIt = (amount: number) =>
      owner.rpc('acc.invoice.receive', id, {
        ...{ place_id: bank, received_on: '2026-10-20', gross_p: taka(amount), ...NOTHING_KEPT },
      })
    const card = { place_id: bank, party_id, amount_p: taka(35_000) }
    await onIt(how === 'on an invoice' ? 150_000 : 115_000)
    if (how !== 'on an invoice')
      await owner.rpc('acc.quick.post', 'customer_paid', card, '2026-10-21', { ref: '' })
    // The journal moves the 35,000 from 1210 to 2210. They are still the customer's money there,
    // so the next invoice of 1,15,000 takes them and leaves 80,000 open, and 2210 is empty again.
    await bookJournal(company, '2026-10-31', { 1210: 35_000, 2210: -35_000 }, party_id)
    const next = await record({ mushak_no: 'INV-2', issued_on: '2026-11-10', party_id, party_name: '' })
    const owed = [id, next.id].map(async one => (await owner.rpc('acc.invoice.get', one)).owed_p / 100)
    expect([await Promise.all(owed), accounts()[1210], accounts()[2210]]).toEqual([
      [0, 80_000],
      80_000,
      undefined,
    ])
  },
)

test('a contact that gets another name takes none that somebody else has', async () => {
  await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
  const { id } = await owner.rpc('acc.party.add', { name: 'Yellow', role: 'customer' })
  const rename = (name: string) => outcome(owner.rpc('acc.party.update', id, { name }))
  // Names are compared without regard to case, so aarong is taken. A contact's own name in other
  // letters is no clash with itself, and the change from Yellow to yellow passes.
  expect([await rename('aarong'), await rename('yellow')]).toEqual(['error', null])
})

test('what pays an open invoice isn’t taken for another sale without a word', async () => {
  const { id } = await record({ vat_bp: 0 })
  const { party_id } = await owner.rpc('acc.invoice.get', id)
  // The place is a director's own card in another currency, which is why the cards for it carry a
  // rate.
  const card = await addPlace(company, {
    ...{ kind: 'personal', name: 'Ayesha’s card', currency: 'USD', holder_person_id: company.ids.ayesha },
  })
  const paid = { amount_p: taka(100_000), party_id }
  // Returns the whole text and not just whether there is one, as the three ways of entering the
  // money each need different advice.
  const warned = async (intent: IntentId, more: Partial<EntryCard>) => {
    const { warnings } = await owner.rpc('acc.quick.preview', intent, { ...paid, ...more } as EntryCard, DAY)
    return warnings.find(text => text.includes('open invoices'))
  }
  const abroad = { place_id: card, spot_rate: '120' }
  // An amount that matches the open invoice, entered as a sale on 4010, would count the sale
  // twice. The last of the three is the right way, on 2210, and its text says what the money will
  // pay.
  expect([
    await warned('sale', { place_id: bank, account_id: '4010' }),
    await warned('personal_account_in', { ...abroad, account_id: '4010' }),
    await warned('personal_account_in', { ...abroad, account_id: '2210' }),
  ]).toEqual(['A customer paid', 'Paid ahead', 'This pays'].map(text => expect.stringContaining(text)))
  // as it says
  const ahead = { ...paid, ...abroad, account_id: '2210' }
  // Booked that way, the invoice is paid and sales stay at 1,00,000. With no open invoice left,
  // the same amount can be entered as a sale without a warning.
  await owner.rpc('acc.quick.post', 'personal_account_in', ahead, DAY, { ref: '' })
  expect(await owner.rpc('acc.invoice.get', id)).toMatchObject({ owed_p: 0 })
  expect(accounts()).toEqual({ 1170: 100_000, 4010: -100_000 })
  expect(await warned('sale', { place_id: bank, account_id: '4010' })).toBeUndefined()
})

test('what a customer has with us counts on an invoice of a closed month once that one is approved', async () => {
  company.clock.now = new Date('2026-08-20T04:00:00Z')
  const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
  const ahead = { place_id: bank, party_id, amount_p: taka(115_000) }
  // The advance is of 1 August, so it is booked at once. The invoice is dated in the closed July
  // and has to wait.
  await owner.rpc('acc.quick.post', 'paid_ahead', ahead, '2026-08-01', { ref: '' })
  await closeJuly()
  const { id } = await record({ issued_on: '2026-07-20', party_id, party_name: '' })
  const standing = async () => [(await owner.rpc('acc.invoice.get', id)).owed_p / 100, accounts()[2210]]
  // An invoice that isn't approved yet takes no money: the advance stays on 2210 in full. With the
  // approval it is used, although the invoice has the earlier date.
  expect(await standing()).toEqual([115_000, -115_000])
  await approveAll()
  expect(await standing()).toEqual([0, undefined])
})

test('an invoice that an earlier build left open beside the money for it is paid, and nothing is posted', async () => {
  const { id } = await record()
  const { party_id } = await owner.rpc('acc.invoice.get', id)
  const card = { place_id: bank, party_id, amount_p: taka(115_000) }
  await owner.rpc('acc.quick.post', 'customer_paid', card, '2026-11-02', { ref: '' })
  // Only the link between payment and invoice is removed. The entry of the payment stays, so the
  // ledger is settled while the invoice says that 1,15,000 are owed.
  const posted = company.inside(call => {
    for (const receipt of call.records(InvoiceReceipts).find({ invoice: id }))
      call.records(InvoiceReceipts).remove(receipt.id)
    settle(call, id)
    return call.records(Journals).count()
  })
  expect(await owner.rpc('acc.invoice.get', id)).toMatchObject({ owed_p: taka(115_000) })
  // What was missing is the link, so just that is made again. Another entry would take the same
  // money off 1210 twice, hence the count of entries before and after.
  await openInThisBuild()
  expect(await owner.rpc('acc.invoice.get', id)).toMatchObject({ owed_p: 0 })
  expect(company.inside(call => call.records(Journals).count())).toBe(posted)
})

/** On paper: 20,000 ahead, 30,000 on the invoice and 65,000 on none are 1,15,000, which pay the right invoice. */
test.each([
  { what: 'payments and money ahead', paid: [30_000, 65_000], owed: 0 },
  { what: 'money ahead', paid: [], owed: 95_000 },
])('$what that an earlier build left on a cancelled invoice pay the next one', async ({ paid, owed }) => {
  const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
  const pay = (intent: IntentId, amount: number) => {
    const card = { place_id: bank, party_id, amount_p: taka(amount) }
    return owner.rpc('acc.quick.post', intent, card, '2026-10-03', { ref: '' })
  }
  // The invoice takes the 20,000 paid ahead. In the first case 30,000 on it and 65,000 beside it
  // follow, which makes 1,15,000 and pays it off.
  await pay('paid_ahead', 20_000)
  const wrong = await record({ party_id, party_name: '' })
  const [onIt, beside] = paid
  if (onIt && beside) {
    const received = { place_id: bank, received_on: '2026-10-10', gross_p: taka(onIt), ...NOTHING_KEPT }
    await owner.rpc('acc.invoice.receive', wrong.id, received)
    await pay('customer_paid', beside)
  }
  // The invoice's entry is reversed directly, without the steps that undoing an invoice takes. So
  // the payments and the advance stay tied to an invoice that no longer counts.
  company.inside(call => {
    const { journal } = call.records(Invoices).need(wrong.id)
    reverse(call, call.records(Journals).need(journal), 'It was another customer’s')
  })
  const right = await record({ mushak_no: 'INV-2', party_id, party_name: '' })
  // a month that was closed since stays as it was, and nothing is done twice
  const october = () => company.inside(call => fingerprintOf(call, '2026-10'))
  // October holds the entries that have to be put right, and it is closed with its fingerprint
  // taken. Whatever is posted to free the money has to go into another month.
  const closed = company.inside(call => {
    call.records(Months).put({ id: '2026-10', status: 'closed', fingerprint: '', closesAgain: '' })
    return fingerprintOf(call, '2026-10')
  })
  await openInThisBuild()
  const posted = company.inside(call => call.records(Journals).count())
  // The second run must find nothing left to do: neither the closed month nor the number of
  // entries may change.
  await openInThisBuild()
  expect([october(), company.inside(call => call.records(Journals).count())]).toEqual([closed, posted])
  // In the first case all 1,15,000 pay the right invoice. In the second only the 20,000 are there,
  // and 95,000 stay open.
  expect(await owner.rpc('acc.invoice.get', right.id)).toMatchObject({ owed_p: taka(owed) })
  expect([accounts()[1210] ?? 0, accounts()[2210]]).toEqual([owed, undefined])
})

test('money that came before its invoice was typed pays it, unless it paid a debt from before', async () => {
  const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
  const pay = (amount: number) => {
    const card = { place_id: bank, party_id, amount_p: taka(amount) }
    return owner.rpc('acc.quick.post', 'customer_paid', card, '2026-11-02', { ref: '' })
  }
  const owedOn = async (mushak_no: string) => {
    const { id } = await record({ mushak_no, party_id, party_name: '' })
    return (await owner.rpc('acc.invoice.get', id)).owed_p / 100
  }
  // 1,20,000 come before there is any invoice. INV-1 takes 1,15,000 of them as it is typed, and
  // INV-2 the remaining 5,000, which leaves 1,10,000. The array awaits them in this order.
  await pay(120_000)
  expect([await owedOn('INV-1'), await owedOn('INV-2')]).toEqual([0, 110_000])
  await pay(110_000)
  // This debt of 50,000 has no invoice, only an entry on 1210. It is posted directly, and stands
  // for what the customer owed from before.
  company.inside(call =>
    post(call, { date: '2026-07-01', shape: 'manual', what: 'Owed before', amount: taka(50_000) }, [
      { account: '1210', party: party_id, net: taka(50_000) },
      { account: '3040', net: taka(-50_000) },
    ]),
  )
  // The payment settles that debt, so it isn't free any more when INV-3 is typed. Both the invoice
  // and 1210 then show the full 1,15,000.
  await pay(50_000)
  expect([await owedOn('INV-3'), accounts()[1210]]).toEqual([115_000, 115_000])
})

/** Worked out on paper first: 1,15,000 of which 65,000 was paid by June, and a year of support at 1,000 a day. */
test('what customers owed as the books began is owed in them, and neither sold nor declared once more', async () => {
  const older = { issued_on: '2026-05-20', party_name: 'Aarong' }
  // No more can be owed from before than the invoice's total, so one poisha above 1,15,000 is
  // refused.
  expect(await outcome(record({ ...older, owed_p: taka(115_000.01) }))).toBe('error')
  const { id } = await record({ ...older, owed_p: taka(50_000) })
  // Only what is still owed enters the books, against 3040. The sale and its VAT belong to the
  // time before, so neither 4010 nor 2110 is touched, and the 65,000 paid by then are kept on the
  // invoice alone.
  expect(accounts()).toEqual({ 1210: 50_000, 3040: -50_000 })
  expect(await owner.rpc('acc.invoice.get', id)).toMatchObject({
    ...{ owed_p: taka(50_000), paid_before_p: taka(65_000), overdue: true },
  })
  const { lines } = await owner.rpc('acc.report.get', 'owed_us', { to: '2026-07-10' })
  // late by 21 days on 10 July, though in the books for 9
  expect(lines[0]?.values_p.slice(0, 3)).toEqual([taka(50_000), null, taka(50_000)])
  expect((await owner.rpc('acc.tax.summary', '2026-07-01', '2026-07-31')).totals.output_p).toBe(0)

  // From here on it is paid like any other invoice: the bank takes the place of the debt, and 3040
  // stays.
  await owner.rpc('acc.invoice.receive', id, {
    ...{ place_id: bank, received_on: '2026-07-15', gross_p: taka(50_000), ...NOTHING_KEPT },
  })
  expect(await owner.rpc('acc.invoice.get', id)).toMatchObject({ owed_p: 0 })
  expect(accounts()).toEqual({ 1110: 50_000, 3040: -50_000 })

  const dates = { first_from: '2026-07-01', first_to: '2027-06-30', fy_start: 7 }
  // With the beginning moved to May, the invoice of 20 May would lie within the books, though its
  // sale isn't in them. The move is refused with this invoice there.
  const earlier = { ...dates, first_from: '2026-05-01', books_from: '2026-05-01' }
  expect(await outcome(owner.rpc('acc.setup.rebase', earlier, 'We began in May'))).toBe('error')

  // No owed amount is given, so all 3,65,000 are owed. January to June are 181 days, whose
  // 1,81,000 go to 3040 and not to sales. The other 184 days are for the books to earn, as
  // invoiceTerms leaves out the months before they began.
  const support = { service_from: '2026-01-01', service_to: '2026-12-31', value_p: taka(365_000), vat_bp: 0 }
  await record({ ...support, mushak_no: 'INV-2', issued_on: '2026-01-01' })
  // 181 days were earned before July, and those until November since
  expect(accounts()).toMatchObject({ 1210: 365_000, 3040: -50_000 - 181_000 })
  const { documents } = await owner.rpc('acc.tax.summary', '2026-07-01', '2026-07-31')
  expect(documents.sales).toMatchObject({ count: 0, value_p: 0 })
})

test.each(['an open month', 'a closed month'])(
  'money ahead that is corrected still pays the invoices that it paid before, in %s',
  async month => {
    company.clock.now = new Date('2026-08-20T04:00:00Z')
    const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
    const card = { place_id: bank, party_id, amount_p: taka(150_000) }
    const { id: paid } = await owner.rpc('acc.quick.post', 'paid_ahead', card, '2026-07-01', { ref: '' })
    // The advance of 1,50,000 pays the first invoice and 35,000 of the second, so 80,000 are open
    // before the correction.
    const sent = [
      await record({ issued_on: '2026-07-10', party_id, party_name: '' }),
      await record({ issued_on: '2026-07-11', party_id, party_name: '', mushak_no: 'INV-2' }),
    ]
    const standing = async () => {
      const seen = await Promise.all(sent.map(({ id }) => owner.rpc('acc.invoice.get', id)))
      return [...seen.map(({ owed_p }) => owed_p / 100), accounts()[1210], accounts()[2210]]
    }
    expect(await standing()).toEqual([0, 80_000, 80_000, undefined])
    if (month === 'a closed month') await closeJuly()
    // With 1,20,000 the first invoice stays paid, and 5,000 are left for the second, which then
    // owes 1,10,000. The new entry has to take the old one's place on the same invoices and not
    // leave them open beside an unused advance.
    await owner.rpc('acc.entry.amend', paid, {
      ...{ intent: 'paid_ahead', date: '2026-07-01', ref: '', reason: 'It was 1,20,000' },
      card: { ...card, amount_p: taka(120_000) },
    })
    // In a closed month the correction takes effect only with its approval. The result has to be
    // the same as in an open one.
    if (month === 'a closed month') await approveAll()
    expect(await standing()).toEqual([0, 110_000, 110_000, undefined])
  },
)

test('whoever types an invoice hears that its month is closed, or that it can have no VAT', async () => {
  // The preview records nothing, so the same number can be asked about for one day after another.
  // The rate of 15 % is typed each time, which is what the warning about VAT is for.
  const warnings = async (issued_on: string) =>
    (
      await owner.rpc('acc.invoice.preview', {
        ...{ mushak_no: '?', issued_on, party_id: null, party_name: 'Aarong', account_id: '4010' },
        ...{ value_p: taka(100), vat_bp: 1500, service_from: null, service_to: null },
      })
    ).warnings
  // The company is registered from 16 October. An invoice of the day before can have no VAT, and
  // one of the day itself can.
  await owner.rpc('legacy:apiKxCompanySave', { vatFrom: '2026-10-16' })
  expect(await warnings('2026-10-15')).toEqual([expect.stringContaining('no VAT in it')])
  expect(await warnings('2026-10-16')).toEqual([])
  await owner.rpc('legacy:apiKxCompanySave', { vatFrom: '' })
  // July brings no warning while it is open. The same question after the close does, so it is the
  // close that makes the difference.
  expect(await warnings('2026-07-10')).toEqual([])
  await closeJuly()
  expect(await warnings('2026-07-10')).toEqual([expect.stringContaining('July 2026 is closed.')])
})
