/*
 * Plays a company's first period through the rpc calls its people would make, then compares
 * reports with figures worked out by hand. The setup runs once and the tests only read what it
 * left, so they share one company. Events are played in order of date, because each step moves the
 * clock before it posts. One report is taken midway and kept for a later test.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { JournalDraftLine } from '../../model/money/close'
import type { EntryCard } from '../../model/money/entry'
import type { IntentId } from '../../model/money/intents'
import type { ReportKind } from '../../model/money/reports'
import { poisha } from '../../model/poisha'
import { openStaffedCompany, type StaffedCompany } from '../testing'
import { addPlace, openBooks } from './testing'

/**
 * The first period of a software company, from 15 November 2026 to the end of 2027, as its accountant works it out on
 * paper: VAT returns by quarter, a service that is earned over months, a supplier abroad, a loan and its interest, a
 * credit note, a dividend, and computers that wear.
 */
const ACCOUNTS = {
  ...{ 1010: 160_000, 1110: 2_648_800, 1310: 45_000, 1330: 48_200 },
  ...{ 2040: -750_000, 2110: -30_000, 2130: -20_000, 2150: -15_000, 3010: -2_000_000, 3040: 200_000 },
  ...{ 4010: -482_000, 6050: 100_000, 6150: 20_000, 6160: 40_000, 7010: 5_000, 7020: 30_000 },
}
/**
 * Income of 482,000 less costs of 100,000, 20,000, 40,000, 5,000 and 30,000.
 */
const PROFIT = 287_000
/**
 * The first is 27,300 on the sale less 30,000 on the computers. The second starts from 45,000 on
 * sales after the credit note; the VAT on the foreign service is both owed and claimed, so it
 * cancels out. The certificate takes off 27,300 and the earlier surplus 2,700, which leaves
 * 15,000.
 */
const RETURNS = [
  { from: '2026-11-15', to: '2026-12-31', net: -2_700, paid: 0 },
  { from: '2027-01-01', to: '2027-03-31', net: 15_000, paid: 15_000 },
]
/**
 * These add up to 648,800, which is the bank's 2,648,800 less the 2,000,000 it opened with. The
 * dividend counts in full, with the 20,000 of tax kept from it.
 */
const FLOWS = {
  'Received from customers': 478_800,
  'Paid to suppliers': -130_000,
  'VAT and withheld tax': -15_000,
  'Interest and bank charges': -5_000,
  'Bought to keep for years, less sold': -200_000,
  'Shares, less dividends': -200_000,
  Borrowings: 720_000,
}

let company: StaffedCompany
let bank = ''
/** What the statements are about while the first period runs. */
let running = {}
/**
 * Amounts in this test are in taka, while the calls take poisha: 5 becomes 500.
 */
const taka = (amount: number) => poisha(amount * 100)
const owner = () => company.as('ayesha')
const farhana = () => company.as('farhana')
/**
 * Eleven in the morning at +06:00 is 05:00 UTC, so the date is the same in both.
 */
const goTo = (day: string) => {
  company.clock.now = new Date(`${day}T11:00:00+06:00`)
  return company.pass({ seconds: 1 })
}

const record = async (day: string, intent: IntentId, amount: number, card: Partial<EntryCard> = {}) => {
  await goTo(day)
  // The card is spread last, so a caller can replace the place or the amount too.
  const entry = { place_id: bank, amount_p: taka(amount), ...card }
  return owner().rpc('acc.quick.post', intent, entry, day, { ref: '' })
}

/**
 * The value is without VAT. Passing months spreads the income over the service; without them both
 * ends are null. The id returned is what receipts, credit notes and certificates refer to.
 */
const invoice = async (day: string, mushak_no: string, value: number, months = {}) => {
  await goTo(day)
  const customer = { party_id: null, party_name: 'Aarong', account_id: '4010', vat_bp: null }
  const service = { service_from: null, service_to: null, ...months }
  const sent = { mushak_no, issued_on: day, value_p: taka(value) }
  return (await owner().rpc('acc.invoice.record', { ...sent, ...customer, ...service })).id
}

async function journal(day: string, memo: string, sides: Partial<JournalDraftLine>[], amount: number) {
  await goTo(day)
  // The first side is the debit and the later ones are credits, each with the whole amount, so
  // this balances for exactly two sides.
  const lines = sides.map((side, at) => ({
    ...{ account_id: '', text: '', amount_p: taka(amount), dc: at ? ('C' as const) : ('D' as const) },
    ...side,
  }))
  await owner().rpc('acc.manual.draft', { date: day, kind: 'adjusting', memo, lines })
  await approve()
}

/**
 * Works through whatever waits for approval, so nothing else should be waiting when it is called.
 * A request to reopen a month needs another call than a drafted journal does.
 */
async function approve() {
  const { items } = await farhana().rpc('waits.list', 'money.approval', {})
  for (const { id, record } of items) {
    const isReopening = record && 'kind' in record && record.kind === 'reopen'
    await farhana().rpc(isReopening ? 'acc.period.reopenApprove' : 'acc.manual.approve', id)
  }
}

beforeAll(async () => {
  company = openStaffedCompany()
  await goTo('2026-11-15')
  await openBooks(company, {
    ...{ first_from: '2026-11-15', first_to: '2027-12-31', books_from: '2026-11-15', fy_start: 1 },
    ...{ sells: ['software'], first_year: 'yes' },
  })
  bank = await addPlace(company)
  // Farhana approves what the owner drafts, so she gets her rights before the first approval in
  // live.
  await owner().rpc('people.access.rules', company.ids.farhana, { areas: { accounting: 'admin' }, deny: [] })
  // This is the 2,000,000 of share capital expected on 3010.
  await owner().rpc('acc.setup.opening', [{ place_id: bank, amount_p: taka(2_000_000) }], 'shares', '', '')
  await owner().rpc('acc.setup.finish', 'yes')
  await live()
}, 60_000)
afterAll(() => company.close())

async function live() {
  const party = async (name: string, role: 'lender' | 'supplier' | 'shareholder') =>
    (await owner().rpc('acc.party.add', { name, role })).id
  const lender = await party('Padma Finance', 'lender')
  await record('2026-11-20', 'loan_in', 1_000_000, { party_id: lender })
  // The amount includes the VAT, so 200,000 goes to 1010 and 30,000 to 1310.
  await record('2026-12-01', 'asset', 230_000, { account_id: '1010', vat_p: taka(30_000) })
  // a thousand a day, for 182 days
  const yearly = await invoice('2026-12-15', 'S-1', 182_000, {
    ...{ service_from: '2026-12-01', service_to: '2027-05-31' },
  })
  await goTo('2026-12-20')
  // Of 209,300 the customer keeps 27,300 and 18,200, so 163,800 reaches the bank.
  await owner().rpc('acc.invoice.receive', yearly, {
    ...{ place_id: bank, received_on: '2026-12-20', gross_p: taka(209_300) },
    ...{ vds_p: taka(27_300), tds_p: taka(18_200) },
  })
  await reopenNovember()
  // Has to be read before the clock moves on: the test expects a report that ends on the day
  // reached here.
  running = (await report('fs')).params
  await goTo('2027-01-10')
  const certificate = { cert_no: 'C-1', received_on: '2027-01-10', amount_p: taka(27_300) }
  await owner().rpc('acc.invoice.certificate', yearly, certificate)
  // The tax isn't deducted from the supplier, so the bank pays the full 100,000 and the 20,000
  // becomes a cost of its own on 6150.
  await record('2027-01-12', 'cost', 100_000, {
    ...{ party_id: await party('Nordic Hosting AB', 'supplier'), account_id: '6050', deducted: false },
    ...{ tds_p: taka(20_000), foreign: 'reverse_charge', rc_vat_p: taka(15_000) },
  })
  const second = await invoice('2027-02-05', 'S-2', 400_000)
  await goTo('2027-02-20')
  await owner().rpc('acc.invoice.credit', second, {
    ...{ mushak_no: 'CN-1', issued_on: '2027-02-20', value_p: taka(100_000), reason: 'A module came late' },
  })
  await goTo('2027-03-10')
  // The credit note left 300,000 of this invoice, which is 345,000 with VAT.
  await owner().rpc('acc.invoice.receive', second, {
    ...{ place_id: bank, received_on: '2027-03-10', gross_p: taka(345_000) },
    ...{ vds_p: taka(0), tds_p: taka(30_000) },
  })
  // The interest is added to the loan: 1,000,000 and 30,000 less the 280,000 paid back leaves
  // 750,000.
  const interest = [{ account_id: '7020' }, { account_id: '2040', party_id: lender }]
  await journal('2027-03-31', 'Interest of the loan', interest, 30_000)
  await record('2027-03-31', 'loan_paid_back', 280_000, { party_id: lender })
  // Paid in April, yet expected in the return that ends with March.
  await record('2027-04-12', 'tax', 15_000, { what: 'vat', challan: 'T-1' })
  await record('2027-04-12', 'tax', 20_000, { what: 'supplier_tds', challan: 'T-2' })
  const holder = await party('Ayesha Rahman (shares)', 'shareholder')
  await record('2027-05-20', 'dividend', 180_000, { party_id: holder, tds_p: taka(20_000) })
  await journal('2027-12-31', 'Wear of computers', [{ account_id: '6160' }, { account_id: '1010' }], 40_000)
  await goTo('2028-01-20')
}

/** Its month is closed when somebody finds a charge of the bank that nobody wrote down. */
async function reopenNovember() {
  await goTo('2026-12-22')
  const file = { name: 's.pdf', mime: 'application/pdf', b64: Buffer.from('%PDF-1.4 s').toString('base64') }
  await owner().rpc('acc.place.statement', bank, '2026-11', file, {})
  expect(await owner().rpc('acc.close.run', '2026-11', 'full')).toEqual({ ok: true, problems: [] })
  await owner().rpc('acc.period.reopenRequest', '2026-11', 'A charge was forgotten')
  await approve()
  const charge = { place_id: bank, amount_p: taka(5000) }
  // Posted directly and not through record, which would turn the clock back to November.
  await owner().rpc('acc.quick.post', 'bank_charge', charge, '2026-11-30', { ref: '' })
  // Nobody closes the month again by hand; after eight days it is expected to be closed.
  await company.pass({ days: 8 })
  const { months } = await owner().rpc('acc.close.list')
  expect(months.find(({ id }) => id === '2026-11')?.status).toBe('closed')
}

const report = (kind: ReportKind, params = {}) => owner().rpc('acc.report.get', kind, params)

test('the books hold at the end of the first period what they do on paper', async () => {
  const { lines, checks } = await report('tb', { from: '2026-11-15', to: '2027-12-31' })
  // Debits count as positive and credits as negative, in taka. Lines without a code are left out.
  const held = lines.flatMap(({ code, values_p: [debit, credit] }) =>
    code ? [[code, ((debit ?? 0) - (credit ?? 0)) / 100] as const] : [],
  )
  // Accounts that came back to zero are dropped, such as 1320, where the certificate cleared the
  // VAT that was kept.
  expect(Object.fromEntries(held.filter(([, net]) => net))).toEqual(ACCOUNTS)
  // Comparing the failed checks with an empty list shows which ones failed.
  expect(checks.filter(({ ok }) => !ok)).toEqual([])
})

test('the statements are of the whole first period, and the next year begins with what it left', async () => {
  expect(running).toEqual({ from: '2026-11-15', to: '2026-12-30' })
  const { lines, checks, params, extra } = await report('fs')
  expect(params).toEqual({ from: '2026-11-15', to: '2027-12-31' })
  // A line that is missing reads as 0.
  const figure = (key: string) => (lines.find(line => line.key === key)?.values_p[0] ?? 0) / 100
  expect([figure('pl:Depreciation'), figure('pl:profit')]).toEqual([-40_000, PROFIT])
  const flows = lines.filter(({ key, level }) => key.startsWith('cf:') && level === 2)
  expect(
    Object.fromEntries(flows.map(({ label, values_p: [value] }) => [label, (value ?? 0) / 100])),
  ).toEqual(FLOWS)
  expect(checks.filter(({ ok }) => !ok)).toEqual([])
  // A first period has no year before it, so a single block is expected.
  const [changes, ...earlier] = extra?.soce.blocks ?? []
  expect(earlier).toEqual([])
  expect(changes?.rows.map(({ values_p }) => (values_p.at(-1) ?? 0) / 100)).toEqual([
    ...[0, PROFIT, -200_000, 2_000_000, 2_087_000],
  ])
  const next = await report('bs', { to: '2028-01-15' })
  // The profit has moved to the earlier years without the dividend taken off, and the new year has
  // none yet.
  const left = ['earlier', 'year'].map(key => next.lines.find(line => line.key === key)?.values_p[0] ?? 0)
  expect(left).toEqual([taka(PROFIT), 0])
})

test('each quarter’s VAT return is what it comes to on paper', async () => {
  const { items } = await owner().rpc('acc.taxperiods.list')
  for (const { from, to, net, paid } of RETURNS) {
    // Looked up by its last day, so the start comes from the books where they have the period.
    const period = items.find(item => item.to === to)
    const { totals } = await owner().rpc('acc.tax.summary', period?.from ?? from, to)
    expect([to, totals.net_p, totals.vat_deposited_p]).toEqual([to, taka(net), taka(paid)])
  }
})
