/*
 * Exercises the accounting reports, packs, exports and saved versions end to end: a test books
 * entries in a newly opened company, asks for the results as a staff member, and compares them
 * with figures worked out by hand or with the ledger lines. `company` and `owner` are shared by
 * the tests and replaced before each one, so no test sees another's entries. Figures travel in
 * poisha, and the helpers convert from and to taka. Beyond single figures, many tests also open
 * the drill behind a figure and require the same total, and require that a report's own checks
 * raise nothing.
 */
import { strFromU8, unzipSync } from 'fflate'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { firstAnswers } from '../../../model/compliance/setup'
import { accountOf } from '../../../model/money/chart'
import type { EntryCard } from '../../../model/money/entry'
import { INTENTS } from '../../../model/money/intents'
import { PACKS, type PackKind } from '../../../model/money/packs'
import { drillOf, REPORTS, type ReportDataset, type ReportKind } from '../../../model/money/reports'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import { readWorkbook } from '../../documents'
import { openStaffedCompany, outcome, randomNumbers, type StaffedCompany } from '../../testing'
import { booksChecks } from '../close/books-checks'
import { Lines } from '../ledger/ledger-records'
import { post, reverse } from '../ledger/post'
import { addPlace, bookJournal, openBooks } from '../testing'

/**
 * Both variables are assigned again before each test, so a helper that reads them must be called
 * inside a test and not while the file loads.
 */
let company: StaffedCompany
let owner: ReturnType<StaffedCompany['as']>
/**
 * Converts whole taka to poisha, so `taka(100)` is 10,000. Report values are divided by 100 where
 * a test compares them in taka.
 */
const taka = (amount: number) => poisha(amount * 100)

// The books must be open before anything can be posted. They start on 15 March 2025, inside a
// first year that ends on 30 June 2025, and the dates in the tests are chosen around these days.
beforeEach(async () => {
  company = openStaffedCompany()
  owner = company.as('ayesha')
  await openBooks(company, { first_from: '2024-07-01', first_to: '2025-06-30', books_from: '2025-03-15' })
})
afterEach(() => company.close())

const place = (kind: 'bank' | 'cash', name: string) => addPlace(company, { kind, name })
const party = async (name: string, role: 'supplier' | 'customer' | 'director') =>
  (await owner.rpc('acc.party.add', { name, role })).id

/**
 * A line that is missing and a cell that is null both read as 0. An expected 0 therefore doesn't
 * prove that the line exists, while an expected amount does. Column 0 is the report's first
 * figure.
 */
const valueAt = ({ lines }: ReportDataset, key: string, column = 0) =>
  lines.find(line => line.key === key)?.values_p[column] ?? 0

/** Two years of random events, some of them undone. */
async function randomBooks() {
  const random = randomNumbers(11)
  // `random(n)` serves as an index here, so it has to give a whole number from 0 to n − 1. The
  // cast is needed because indexed access may be typed as possibly undefined.
  const pick = <Item>(list: readonly Item[]) => list[random(list.length)] as Item
  const places = [await place('bank', 'City Bank'), await place('cash', 'Cash box')]
  const others = [await party('Green House', 'supplier'), await party('Aarong', 'customer')]
  const director = await party('Rahima Khatun', 'director')
  const [bank = ''] = places
  await owner.rpc('acc.setup.opening', [{ place_id: bank, amount_p: taka(500_000) }], 'not_sure', '', '')
  const intents = INTENTS.filter(
    ({ id }) => !['owner_put_in', 'personal_account', 'personal_account_in'].includes(id),
  )
  const posted: string[] = []
  // The cards are filled without regard to what the chosen intent needs, so some rounds are
  // refused. That is accepted: the loop wants variety, and the count after it makes sure enough
  // was booked.
  for (let round = 0; round < 250; round++) {
    const { id, asks } = pick(intents)
    const amount = poisha(1 + random(90_000_000))
    // Two times out of three nothing is withheld. Otherwise it is less than a twentieth of the
    // amount: for 1,000 poisha, 0 to 49. `Math.max` keeps the range at 1 or more when the amount
    // is below 20 poisha, where the division would give 0.
    const small = () =>
      random(3) ? undefined : (poisha(random(Math.max(1, Math.floor(amount / 20)))) as Poisha)
    const card: EntryCard = {
      ...{
        place_id: pick(places),
        to_place_id: pick(places),
        amount_p: amount,
        vat_bp: pick([0, 500, 1500]),
      },
      ...{ tds_p: small(), vds_p: small(), vat_p: small(), deducted: Boolean(random(2)), what: 'vat' },
      party_id: asks.includes('director') || asks.includes('who_paid') ? director : pick(others),
      ...{ person_id: company.ids.rafi, who: pick(['director', 'staff'] as const) },
      account_id: asks.includes('asset')
        ? '1010'
        : pick(['4010', '5010', '6020', '6090', '7035', '1220', '2028', '2160']),
    }
    // The dates lie on edges: the first day of the books, the last day of one year and the first
    // of the next, and month ends. Mistakes in how a period is cut show up there first.
    const date = pick(['2025-03-15', '2025-06-30', '2025-07-01', '2026-02-28', '2026-10-09', '2026-11-30'])
    // A refused card gives undefined and leaves nothing to delete later. Only ids of entries that
    // were really booked go into `posted`.
    const entry = await owner.rpc('acc.quick.post', id, card, date, { ref: '' }).catch(() => undefined)
    if (entry) posted.push(entry.id)
    // About one round in five undoes an earlier entry. `splice` takes its id out of the list as
    // well, so the same entry isn't deleted twice.
    if (posted.length && !random(5))
      await owner.rpc(
        'acc.entry.delete',
        posted.splice(random(posted.length), 1)[0] ?? '',
        'It was a mistake',
      )
  }
  // Counts the entries that are left after the deletions. Without this floor, the tests built on
  // these books could pass with next to nothing in them.
  expect(posted.length).toBeGreaterThan(80)
  return { others, director }
}

test('a year before the books isn’t shown as one without sales', async () => {
  const compared = async (from: string, to: string) => {
    const { columns, basis } = await owner.rpc('acc.report.get', 'pl', { from, to, compare: 'year' })
    return [columns.length, basis.includes('Nothing to compare with')]
  }
  // The year before the first span would begin in March 2024, ahead of the books, so a single
  // column stays and the basis says why. The second span's year before begins on 1 July 2025,
  // which the books cover, so three columns come back.
  expect(await compared('2025-03-15', '2025-06-30')).toEqual([1, true])
  expect(await compared('2026-07-01', '2026-09-30')).toEqual([3, false])
})

test('all reports agree with the ledger and with each other, whatever was recorded', async () => {
  const {
    others: [supplier = '', customer = ''],
  } = await randomBooks()
  // entries go on naming who was merged into another contact
  await owner.rpc('acc.party.merge', customer, supplier, 'The same company')
  // what is owed to staff together, and to somebody by name, on one account
  await bookJournal(company, '2026-10-09', { 7035: 5000, 2028: -5000 })
  await bookJournal(company, '2026-10-09', { 7035: 700, 2028: -700 }, supplier)

  // The spans cross year ends, and one begins before the books do. Some compare and some split by
  // month, because each choice adds columns whose figures must hold as well. The first `fs`
  // request leaves even the date to the service.
  const asked: [ReportKind, object][] = [
    ['pl', { from: '2025-07-01', to: '2026-10-15', compare: 'prior' }],
    ['pl', { from: '2026-10-05', to: '2026-11-30', by: 'month' }],
    ['bs', { to: '2026-10-09', compare: 'year' }],
    ['bs', { to: '2025-06-30', compare: 'prior' }],
    ['cash', { from: '2026-02-10', to: '2026-12-01', compare: 'year' }],
    ['cash', { from: '2025-01-01', to: '2025-08-31', by: 'month' }],
    ['tb', { to: '2026-11-29', compare: 'year' }],
    ['gl', { from: '2025-06-30', to: '2026-10-31' }],
    ['owed_us', { to: '2026-11-30' }],
    ['owed_we', { to: '2026-10-20' }],
    ['directors', { to: '2026-11-30' }],
    ['fs', {}],
    ['fs', { to: '2026-11-30' }],
  ]
  for (const [kind, params] of asked) {
    const dataset = await owner.rpc('acc.report.get', kind, params)
    // `kind` and `params` stand on both sides of the comparison so that a failure names the report
    // it came from. The same habit is used for line keys and account codes further on.
    expect([kind, params, dataset.checks.filter(({ ok }) => !ok)]).toEqual([kind, params, []])
    for (const line of dataset.lines)
      for (const [column, value] of line.values_p.entries()) {
        // A column without a drill, or a line for which `drillOf` gives nothing, has no entries to
        // open and is skipped.
        const spec = dataset.columns[column]?.drill && drillOf(dataset, line, column)
        // what is shown on the other side of a trial balance is no figure of this one
        if (!spec || value === null) continue
        // The entries behind a figure are added up separately and must come to exactly what the
        // report shows, in every column that can be opened.
        const { total_p } = await owner.rpc('acc.drill.summary', spec, 'account')
        expect([kind, line.key, column, total_p]).toEqual([kind, line.key, column, value])
      }
  }

  const get = (kind: ReportKind, to: string, from?: string) =>
    owner.rpc('acc.report.get', kind, { to, ...(from && { from }) })
  const to = '2026-10-20'
  // `Promise.all` keeps the order of its calls, so the names on the left must follow the order of
  // the requests: `pl`, then `bs` and `tb`, then `cash` and `gl`, then the last three. The cast
  // restores the eight places that the spread arrays lose, and it wouldn't notice two that were
  // swapped.
  const [pl, bs, tb, cash, gl, us, we, fs] = (await Promise.all([
    get('pl', to, '2026-07-01'),
    ...(['bs', 'tb'] as const).map(kind => get(kind, to)),
    ...(['cash', 'gl'] as const).map(kind => get(kind, to, '2026-07-01')),
    ...(['owed_us', 'owed_we', 'fs'] as const).map(kind => get(kind, to)),
  ])) as [
    ReportDataset,
    ReportDataset,
    ReportDataset,
    ReportDataset,
    ReportDataset,
    ReportDataset,
    ReportDataset,
    ReportDataset,
  ]
  /** as the lines themselves have it, without any balance that is kept of them */
  const bookedSince = (from: string) =>
    company.inside(call =>
      call
        .records(Lines)
        .find()
        .filter(({ date }) => from <= date && date <= to)
        .reduce(
          (sums, { account, net }) => sums.set(account, (sums.get(account) ?? 0) + net),
          new Map<string, number>(),
        ),
    )
  const [byAccount, thisYear] = [bookedSince(''), bookedSince('2026-07-01')]
  // Nets are signed, debits above zero and credits below, so what is owed comes out negative. An
  // account without lines counts as 0.
  const booked = (...codes: string[]) => codes.reduce((sum, code) => sum + (byAccount.get(code) ?? 0), 0)
  // Income and expense accounts start again each year, while the others carry their balance on. A
  // code the chart doesn't know has no type and is treated as carried on.
  const isOfYear = (code: string) => /income|expense/.test(accountOf(code)?.type ?? '')
  // The trial balance puts a balance in its debit or its credit column, so credit is taken from
  // debit to get the signed net. The ledger report has the same net in column 2. Income and
  // expenses are compared with this year's lines only, the other accounts with their full balance.
  for (const [code, all] of byAccount) {
    const net = isOfYear(code) ? (thisYear.get(code) ?? 0) : all
    const [debit, credit] = tb.lines.find(line => line.code === code)?.values_p ?? []
    expect([code, (debit ?? 0) - (credit ?? 0)]).toEqual([code, net])
    expect([code, valueAt(gl, code, 2)]).toEqual([code, net])
  }
  expect(valueAt(tb, 'total')).toBe(valueAt(tb, 'total', 1))
  const profit = [...byAccount.keys()].filter(isOfYear)
  // Profit is a credit in the ledger, hence the minus. Earlier years and the current one together
  // must make up all income and expenses booked so far, so that nothing is lost at a year's end.
  expect(valueAt(bs, 'earlier') + valueAt(bs, 'year')).toBe(-booked(...profit))
  expect(valueAt(bs, 'year')).toBe(valueAt(pl, 'profit'))
  expect(valueAt(fs, 'pl:profit')).toBe(valueAt(pl, 'profit'))
  expect(valueAt(cash, 'closing')).toBe(booked('1110', '1120', '1130', '1140'))
  expect(valueAt(fs, 'cf:closing')).toBe(valueAt(cash, 'closing'))
  expect(valueAt(us, 'total')).toBe(booked('1210', '1220', '1230'))
  // Accounts below zero appear among the loans. The random books must really contain such a one,
  // or the next comparison would say nothing about overdrafts.
  const overdrawn = valueAt(bs, 'loans:other')
  expect(overdrawn).toBeGreaterThan(0)
  // The liabilities are negative in `booked`, so subtracting them adds them. With 100 overdrawn
  // and −40 on the accounts, 140 is owed.
  expect(valueAt(we, 'total')).toBe(overdrawn - booked('2010', '2015', '2028', '2040', '2210'))
  // The first column is the whole debt and the rest split it by age, so the rest must add up to
  // the first on each line, with null as 0.
  for (const { values_p } of [...us.lines, ...we.lines])
    expect(values_p.slice(1).reduce<number>((sum, value) => sum + (value ?? 0), 0)).toBe(values_p[0])
  const checks = company.inside(call => booksChecks(call, { from: '2025-01-01', to: '2026-11-30' }))
  expect(checks.find(({ monitor }) => monitor === 'M13')).toMatchObject({ problems: [] })
  // no account is left out of a sum, or in it twice
  const linesOf = (dataset: ReportDataset) => dataset.lines.filter(({ kind }) => kind === 'line')
  const sumOf = (lines: ReportDataset['lines']) =>
    lines.reduce((sum, { values_p }) => sum + (values_p[0] ?? 0), 0)
  // Only rows of kind `line` are added, since subtotals would count the same money again. Costs
  // must carry a minus for this sum to be the profit.
  expect(sumOf(linesOf(pl))).toBe(valueAt(pl, 'profit'))
  const [owned, owing] = [bs.lines.findIndex(({ key }) => key === 'assets'), linesOf(bs)]
  expect(sumOf(bs.lines.slice(0, owned).filter(({ kind }) => kind === 'line'))).toBe(valueAt(bs, 'assets'))
  // This list has the lines of the whole sheet, the assets as well as what they are financed with.
  // Both sides are equal, so the sum is twice the assets.
  expect(sumOf(owing)).toBe(2 * valueAt(bs, 'assets'))
  // The setting belongs to the company and not to one request, so the statements are fetched again
  // after each change. Grouping costs differently must not move the profit.
  for (const by of ['nature', 'function'] as const) {
    await owner.rpc('acc.statements.settings', { expenses_by: by })
    const drawn = await get('fs', to)
    expect(sumOf(drawn.lines.filter(({ key, kind }) => kind === 'line' && key.startsWith('pl:')))).toBe(
      valueAt(pl, 'profit'),
    )
  }
})

/** On paper: 5 % of the 1,00,000 that were earned is the workers’, and 20,000 of what is left the government’s. */
test('the workers’ share of the profit is no cost of staff: it comes off before the tax, and is owed', async () => {
  const place_id = await place('bank', 'City Bank')
  const sale = { place_id, amount_p: taka(100_000), account_id: '4010', vat_bp: 0 }
  await owner.rpc('acc.quick.post', 'sale', sale, '2026-10-09', { ref: '' })
  // `bookJournal` takes taka, with debits positive, and the amounts of one journal cancel out:
  // 5,000 and 20,000 of cost against the same two sums owed.
  await bookJournal(company, '2026-10-31', { 7035: 5000, 2028: -5000, 7040: 20_000, 2160: -20_000 })
  const span = { from: '2026-10-01', to: '2026-10-31' } as const
  const profit = await owner.rpc('acc.report.get', 'pl', { ...span, compare: 'none', by: 'total' })
  expect(['pbw', 'pbt', 'profit'].map(key => valueAt(profit, key) / 100)).toEqual([100_000, 95_000, 75_000])
  expect(valueAt(profit, 'g:emp')).toBe(0)
  const owed = await owner.rpc('acc.report.get', 'owed_we', { to: span.to, compare: 'none' })
  // The 20,000 of tax isn't part of this total, which would otherwise be 25,000.
  expect(valueAt(owed, 'total')).toBe(taka(5000))
  // paid as what it is, it is no cost once more
  const paid = { place_id, amount_p: taka(6000), account_id: '7035' }
  await owner.rpc('acc.quick.post', 'cost', paid, '2026-11-20', { ref: '' })
  const later = await owner.rpc('acc.report.get', 'tb', { to: '2026-11-30', compare: 'none' })
  // Of the 6,000 paid, 5,000 clear what was owed and 1,000 are new cost, so `7035` goes from 5,000
  // to 6,000. Booking the whole payment as cost would have made it 11,000.
  expect(['2028', '7035'].map(code => valueAt(later, code))).toEqual([0, taka(6000)])
})

/**
 * On paper: September's return owes 4,500 and claims 15,000, so that 10,500 are carried on; October's owes 15,000 less
 * these, and is paid in November, which sells with 1,500 and buys with 300.
 */
test('returns that are over set VAT off, and the running one’s stands on both sides', async () => {
  const bank = await place('bank', 'City Bank')
  const record = (intent: 'sale' | 'asset' | 'cost' | 'tax', date: string, amount: number, card = {}) =>
    owner.rpc('acc.quick.post', intent, { place_id: bank, amount_p: taka(amount), ...card }, date, {
      ref: '',
    })
  // The amount includes the 15 % VAT: 34,500 is 30,000 and 4,500, 115,000 is 100,000 and 15,000,
  // and 11,500 is 10,000 and 1,500.
  const sell = (date: string, amount: number) =>
    record('sale', date, amount, { account_id: '4010', vat_bp: 1500 })
  // The monthly returns are set up before the first sale, as the expected figures depend on each
  // month being closed by a return of its own.
  await owner.rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-09-01'), type: 'Private limited company', incorporated: '2024-07-01' },
    ...{ vat: true, vatReturns: 'monthly' },
  })
  await sell('2026-09-10', 34_500)
  await record('asset', '2026-09-12', 115_000, { account_id: '1030', vat_p: taka(15_000) })
  await sell('2026-10-10', 115_000)
  await sell('2026-11-05', 11_500)
  await record('cost', '2026-11-05', 2300, { account_id: '6050', vat_p: taka(300) })
  await record('tax', '2026-11-10', 4500, { what: 'vat', challan: 'T-1' })

  // Before it returns the claim and the debt in taka, this requires that no check fails, that each
  // figure with a drill equals the entries behind it, and that the balance sheet and the
  // statements agree on both sides.
  const standing = async (to: string) => {
    const bs = await owner.rpc('acc.report.get', 'bs', { to })
    const fs = await owner.rpc('acc.report.get', 'fs', { to })
    expect([...bs.checks, ...fs.checks].filter(({ ok }) => !ok)).toEqual([])
    for (const dataset of [bs, fs])
      for (const line of dataset.lines) {
        const spec = drillOf(dataset, line, 0)
        if (!spec) continue
        const opened = await owner.rpc('acc.drill.summary', spec, 'month')
        expect([line.key, opened.total_p]).toEqual([line.key, line.values_p[0]])
      }
    const sides = [valueAt(bs, 'claim'), valueAt(bs, 'taxes')]
    expect([
      valueAt(fs, 'fp:Tax and VAT recoverable'),
      valueAt(fs, 'fp:Withheld tax and VAT payable'),
    ]).toEqual(sides)
    return sides.map(value => value / 100)
  }
  expect(await standing('2026-09-30')).toEqual([10_500, 0])
  // In the middle of October its return is still running, so the 10,500 carried on and the 15,000
  // of new VAT stand side by side.
  expect(await standing('2026-10-15')).toEqual([10_500, 15_000])
  // On the last day of the month the two are set off: 15,000 − 10,500 leaves 4,500 to pay and
  // nothing to claim.
  expect(await standing('2026-10-31')).toEqual([0, 4500])
  // The 4,500 were paid on 10 November, so only the running month is left, with 300 against 1,500.
  // Its end turns them into 1,200.
  expect(await standing('2026-11-15')).toEqual([300, 1500])
  expect(await standing('2026-11-30')).toEqual([0, 1200])
})

/** On paper: Yellow owes 2,30,000, Aarong is owed 1,85,000; a supplier 90,000, and another one has 50,000 too much. */
test('whoever paid too much makes nobody else’s debt smaller', async () => {
  // Positive amounts are owed to the company and negative ones by it. Each contact is booked on
  // the usual account of its role, also when the balance lies on the unusual side.
  const contacts = { Yellow: 230_000, Aarong: -185_000, 'Green House': -90_000, 'Square Yarn': 50_000 }
  for (const [name, net] of Object.entries(contacts)) {
    const isCustomer = name === 'Yellow' || name === 'Aarong'
    const id = await party(name, isCustomer ? 'customer' : 'supplier')
    await bookJournal(company, '2026-10-20', { [isCustomer ? 1210 : 2010]: net, 4090: -net }, id)
  }
  // Lines are looked up by label because the two reports use different keys. A label that isn't
  // found reads as 0.
  const figures = async (kind: 'fs' | 'bs', ...labels: string[]) => {
    const { lines } = await owner.rpc('acc.report.get', kind, { to: '2026-11-30' })
    return labels.map(label => (lines.find(line => line.label === label)?.values_p[0] ?? 0) / 100)
  }
  // Netting within each group would show customers at 230,000 − 185,000 = 45,000 and suppliers at
  // 40,000. Kept apart, the assets are 230,000 + 50,000 = 280,000.
  const full = [230_000, 50_000, 90_000, 185_000, 280_000]
  const [advances, ahead] = ['Other receivables and advances', 'Paid ahead by customers']
  expect(await figures('fs', 'Trade receivables', advances, 'Trade payables', ahead, 'Total assets')).toEqual(
    full,
  )
  const [theyOwe, weOwe] = ['Suppliers who were paid too much', 'Customers who paid too much']
  expect(await figures('bs', 'Customers', theyOwe, 'Suppliers', weOwe, 'Total assets')).toEqual(full)
})

/**
 * On paper: 10,00,000 lie in the current account; the cash credit holds 2,00,000 until 52,00,000 are drawn from it on
 * 20 October, 8,00,000 of them for rent. Lenders are owed 50,00,000 from then on, and 54,00,000 lie in the current one.
 */
test('an overdrawn account is owed to its bank, and makes no other one smaller', async () => {
  const [current, credit] = [await place('bank', 'Current'), await place('bank', 'Cash credit')]
  const held = [
    { place_id: current, amount_p: taka(1_000_000) },
    { place_id: credit, amount_p: taka(200_000) },
  ]
  await owner.rpc('acc.setup.opening', held, 'not_sure', '', '')
  const draw = (intent: 'move' | 'cost', amount: number, more: object) =>
    owner.rpc('acc.quick.post', intent, { place_id: credit, amount_p: taka(amount), ...more }, '2026-10-20', {
      ref: '',
    })
  // Moving money also changes the receiving account: the current one rises from 10,00,000 to
  // 54,00,000, while the credit falls from 2,00,000 to −42,00,000 and, with the rent, to
  // −50,00,000.
  await draw('move', 4_400_000, { to_place_id: current })
  await draw('cost', 800_000, { account_id: '6020' })
  const standing = async (to: string) => {
    const drawn = await Promise.all(
      (['bs', 'fs', 'owed_we', 'cash'] as const).map(kind => owner.rpc('acc.report.get', kind, { to })),
    )
    for (const dataset of drawn) {
      expect(dataset.checks.filter(({ ok }) => !ok)).toEqual([])
      for (const line of dataset.lines) {
        const spec = drillOf(dataset, line, 0)
        const opened = spec && (await owner.rpc('acc.drill.summary', spec, 'month'))
        if (opened) expect([line.key, opened.total_p]).toEqual([line.key, line.values_p[0]])
      }
    }
    // The order of names must match the order of kinds requested above, as the cast can't tell one
    // report from another.
    const [bs, fs, owed, cash] = drawn as [ReportDataset, ReportDataset, ReportDataset, ReportDataset]
    // Takes the first figure of each row from the notes that have a table, in the order of the
    // notes. Notes without a table add nothing.
    const notes = fs.extra?.notes.flatMap(({ table }) => table?.rows.map(({ values_p }) => values_p[0]) ?? [])
    const { sections } = await owner.rpc('acc.pack.get', 'lender', { to })
    return {
      cash: [valueAt(bs, 'cash'), valueAt(fs, 'fp:Cash and cash equivalents')].map(value => value / 100),
      parts: ['closing', 'parts:held', 'parts:overdrawn'].map(key => valueAt(cash, key) / 100),
      owed: [valueAt(bs, 'loans:other'), valueAt(fs, 'fp:Bank overdrafts'), valueAt(owed, 'total')].map(
        value => value / 100,
      ),
      notes: notes?.map(value => (value ?? 0) / 100),
      pack: sections[0]?.figures.slice(0, 3).map(({ value_p, text }) => text ?? (value_p ?? 0) / 100),
    }
  }
  expect(await standing('2026-10-19')).toEqual({
    ...{
      cash: [1_200_000, 1_200_000],
      parts: [1_200_000, 0, 0],
      owed: [0, 0, 0],
      notes: [1_000_000, 200_000, 1_200_000],
    },
    pack: [1_200_000, 0, 'Not yet'],
  })
  // The cash report still closes at the net 54,00,000 − 50,00,000 = 4,00,000 and shows the two
  // parts, while the balance sheet keeps them on opposite sides. The pack's cover is 54 / 50,
  // which is 108.0 %.
  expect(await standing('2026-10-20')).toEqual({
    ...{ cash: [5_400_000, 5_400_000], parts: [400_000, 5_400_000, -5_000_000] },
    owed: [5_000_000, 5_000_000, 5_000_000],
    ...{ notes: [5_400_000, 0, 5_400_000, 5_000_000], pack: [5_400_000, 5_000_000, '108.0%'] },
  })
  // where people look first
  expect((await owner.rpc('acc.overview.get')).owed.we_owe_p).toBe(taka(5_000_000))
  // An overdrawn account has no contact, so `party_id` is empty and the account's name stands in.
  // The sign is negative in this list, whereas the overview gives the same debt as a positive
  // amount.
  expect((await owner.rpc('acc.owed.get')).we_owe).toEqual([
    { party_id: '', name: 'Cash credit, overdrawn', net_p: taka(-5_000_000), last: '2026-10-20' },
  ])
  // borrowed money makes none last: of the 4,00,000 left, a month's costs are a third of 8,00,000
  const { sections } = await owner.rpc('acc.pack.get', 'investor', { to: '2026-11-01' })
  expect(sections[0]?.figures.at(-1)).toMatchObject({ label: 'Cash would last', text: '1.5 months' })
})

test('a pack shows what its reports show, and none of them fails a check', async () => {
  await randomBooks()
  for (const kind of Object.keys(PACKS) as PackKind[]) {
    const { sections, checks, params } = await owner.rpc('acc.pack.get', kind, { to: '2026-11-30' })
    expect([kind, checks.filter(({ ok }) => !ok)]).toEqual([kind, []])
    const profit = sections.flatMap(({ figures }) => figures).find(({ label }) => label === 'Profit')
    // Without a start of its own, a pack is compared from 1 July 2026, the first day of the year
    // in which 30 November falls.
    const from = params.from ?? '2026-07-01'
    const pl = await owner.rpc('acc.report.get', 'pl', { from, to: '2026-11-30' })
    // A pack without a profit figure fails here too, because undefined isn't equal to the number
    // `valueAt` returns.
    expect([kind, profit?.value_p]).toEqual([kind, valueAt(pl, 'profit')])
    expect((await owner.rpc('acc.pack.pdf', kind, {})).b64.length).toBeGreaterThan(1000)
    expect((await owner.rpc('acc.pack.xlsx', kind, {})).b64.length).toBeGreaterThan(1000)
  }
})

test('a pack hides what people cost from whoever may not see salaries, and the books don’t', async () => {
  await bookJournal(company, '2026-10-31', {
    ...{ 6010: 300_000, 6020: 45_000, 2020: -288_000, 2110: -57_000 },
    ...{ 7035: 5000, 2028: -5000 },
  })
  // The order counts: `labels` filters this list and keeps its order, and the result is compared
  // as a whole.
  const ofPeople = [
    ...['Salaries', 'Workers’ share of the profit (WPPF)'],
    ...['Salaries to pay', 'Workers’ share of the profit to pay'],
  ]
  const { rafi } = company.ids
  // Even with the highest access used here for accounting, he gets the pack without the figures on
  // people.
  await owner.rpc('people.access.rules', rafi, { areas: { accounting: 'admin' }, deny: [] })
  const labels = async (who: string) => {
    const { sections, hides_people } = await company.as(who).rpc('acc.pack.get', 'mgmt', { to: '2026-10-31' })
    const rows = sections.flatMap(({ tables }) => tables.flatMap(({ rows }) => rows))
    // what stands above them comes to the totals, whoever reads it
    for (const { rows, title } of sections.flatMap(({ tables }) => tables)) {
      const last = rows.findLast(({ key }) => ['profit', 'sources', 'total'].includes(key))
      // In the balance sheet the last total covers only the lines after the assets, so adding
      // starts there. The other tables are added from their first row.
      const first = title === 'Balance sheet' ? rows.findIndex(({ key }) => key === 'assets') : 0
      const lines = rows.slice(first).filter(({ kind }) => kind === 'line')
      // Hidden rows must not leave a gap: what they held has to be in the lines that are still
      // shown, or the sum would miss the total. Tables without one of the three totals are passed
      // over.
      if (last && title !== 'Cash summary')
        expect([title, totalOf(lines, ({ values_p }) => values_p[0] ?? poisha(0))]).toEqual([
          title,
          last.values_p[0],
        ])
    }
    return [hides_people, ...['Rent', ...ofPeople].filter(name => rows.some(({ label }) => label === name))]
  }
  expect(await labels('ayesha')).toEqual([false, 'Rent', ...ofPeople])
  expect(await labels('rafi')).toEqual([true, 'Rent'])
  const { lines } = await company
    .as('rafi')
    .rpc('acc.report.get', 'pl', { from: '2026-10-01', to: '2026-10-31' })
  expect(lines.map(({ label }) => label)).toContain('Salaries')
})

test('bills are as late as what is still open of the newest ones, and what was undone is not among them', async () => {
  const supplier = await party('Green House', 'supplier')
  // A positive amount is credited to the supplier as a bill, and a negative one is a payment that
  // lowers the debt.
  const owe = (amount: number, date: string, account = '2010') =>
    company.inside(call =>
      post(call, { date, shape: 'quick', what: 'Yarn', amount: taka(amount) }, [
        { account: '5010', net: taka(amount) },
        { account, party: supplier, net: taka(-amount) },
      ]),
    )
  owe(100, '2026-05-01')
  owe(200, '2026-09-15')
  owe(300, '2026-10-20')
  const mistaken = owe(999, '2026-11-20')
  company.inside(call => reverse(call, mistaken, 'It was a mistake'))
  owe(50, '2026-11-25')
  owe(-150, '2026-11-25')
  // a loan has no day on which it is late
  owe(7000, '2025-09-01', '2040')
  const { lines } = await owner.rpc('acc.report.get', 'owed_we', { to: '2026-12-01' })
  // The bills less the 150 paid leave 500 open. Taken from the newest back, that is 50, then 300,
  // then 150 of the 200 from September, and nothing from May. The 7,000 loan joins the 50 in the
  // first age column, which gives 7,050 and a total of 7,500. `value &&` keeps null as null.
  expect(lines[0]).toMatchObject({
    label: 'Green House',
    values_p: [7500, 7050, 300, 150, null, null].map(value => value && taka(value)),
  })
})

/** Worked out on paper first. */
test('an invoice is as late as it is, whatever was paid or credited on newer ones', async () => {
  const bank = await place('bank', 'City Bank')
  const invoice = (party_name: string, mushak_no: string, issued_on: string) =>
    owner.rpc('acc.invoice.record', {
      ...{ mushak_no, issued_on, party_id: null, party_name, account_id: '4010' },
      ...{ value_p: taka(100_000), vat_bp: 1500, service_from: null, service_to: null },
    })
  await invoice('Aarong', 'A-1', '2026-09-01')
  const { id: paid } = await invoice('Aarong', 'A-2', '2026-11-10')
  // The payment settles the newer invoice in full, so the one from 1 September stays open. Ageing
  // by the newest amounts would wrongly call the remaining 115,000 recent.
  await owner.rpc('acc.invoice.receive', paid, {
    ...{ place_id: bank, received_on: '2026-11-25', gross_p: taka(115_000) },
    ...{ vds_p: taka(0), tds_p: taka(0) },
  })
  await invoice('Bata', 'B-1', '2026-09-01')
  const { id: credited } = await invoice('Bata', 'B-2', '2026-11-10')
  await owner.rpc('acc.invoice.credit', credited, {
    ...{ mushak_no: 'CN-1', issued_on: '2026-11-25', value_p: taka(10_000), reason: 'Some came back' },
  })

  const ages = async (to: string) => {
    const { lines } = await owner.rpc('acc.report.get', 'owed_us', { to })
    return Object.fromEntries(
      lines.map(({ label, values_p }) => [label, values_p.map(value => (value ?? 0) / 100)]),
    )
  }
  // By 1 December the September invoices are 91 days old. Bata's newer one is down by 10,000 and
  // its VAT: 115,000 − 11,500 = 103,500.
  expect(await ages('2026-12-01')).toEqual({
    Aarong: [115_000, 0, 0, 0, 115_000, 0],
    Bata: [218_500, 103_500, 0, 0, 115_000, 0],
    Total: [333_500, 103_500, 0, 0, 230_000, 0],
  })
  // nothing was paid or credited by then
  expect(await ages('2026-11-24')).toMatchObject({ Total: [460_000, 230_000, 0, 230_000, 0, 0] })
  const { owed } = await owner.rpc('acc.overview.get')
  const { overdue_p } = await owner.rpc('acc.invoices.overview')
  expect([owed.to_us_overdue_p, overdue_p]).toEqual([taka(230_000), taka(230_000)])
})

test('what a customer is paid as a supplier is no invoice of theirs', async () => {
  const both = await party('Aarong', 'customer')
  const book = (date: string, account: string, other: string) =>
    company.inside(call =>
      post(call, { date, shape: 'quick', what: 'Yarn', amount: taka(100) }, [
        { account, party: both, net: taka(100) },
        { account: other, net: taka(-100) },
      ]),
    )
  book('2026-09-10', '1210', '4010')
  book('2026-11-25', '2010', '5010')
  const { lines } = await owner.rpc('acc.report.get', 'owed_us', { to: '2026-12-01' })
  // The 100 stays at the age of the sale of 10 September. Had the payment of 25 November on `2010`
  // counted as an invoice, the debt would look only days old.
  expect(lines[0]).toMatchObject({
    label: 'Aarong',
    values_p: [100, null, null, 100, null, null].map(value => value && taka(value)),
  })
})

test('Finance downloads every report as a document and a spreadsheet; others look', async () => {
  await randomBooks()
  const { rafi } = company.ids
  await owner.rpc('people.access.rules', rafi, { areas: { accounting: 'view' }, deny: [] })
  const reader = company.as('rafi')
  for (const kind of Object.keys(REPORTS) as ReportKind[]) {
    const params = { from: '2026-07-01', to: '2026-11-30' }
    const pdf = await owner.rpc('acc.export.pdf', kind, params, null)
    // The file is recognised by its opening bytes, which say nothing about its pages.
    expect(Buffer.from(pdf.b64, 'base64').subarray(0, 5).toString()).toBe('%PDF-')
    const sheet = await owner.rpc('acc.export.report', kind, params, null)
    // A spreadsheet in this format is a zip archive with one XML file for each sheet, so it can be
    // checked without a reader.
    const files = unzipSync(Buffer.from(sheet.b64, 'base64'))
    const texts = Object.entries(files)
      .filter(([name]) => name.includes('worksheets'))
      .map(([, bytes]) => strFromU8(bytes))
    expect(texts.join('')).toContain('Meghna Trading')
    const names = [...strFromU8(files['xl/workbook.xml'] as Uint8Array).matchAll(/sheet name="([^"]*)"/g)]
    // Spreadsheet programs need sheet names that differ. A repeated name would make the set
    // smaller than the number of sheets.
    expect(new Set(names.map(([, name]) => name)).size).toBe(texts.length)
    expect(await outcome(reader.rpc('acc.report.get', kind, params))).toMatchObject({ kind })
    expect(await outcome(reader.rpc('acc.export.pdf', kind, params, null))).toBe('forbidden')
    expect(await outcome(reader.rpc('acc.export.report', kind, params, null))).toBe('forbidden')
  }
})

test('spreadsheets have dates and amounts to work with, and open where there is nothing to tell', async () => {
  const bank = await place('bank', 'City Bank')
  const sale = { place_id: bank, amount_p: taka(23_000), account_id: '4010', vat_bp: 0 }
  await owner.rpc('acc.quick.post', 'sale', sale, '2026-10-09', { ref: '' })
  // Puts the rows of all sheets into one list, so a row can be found without knowing its sheet.
  const rowsOf = async ({ b64 }: { b64: string }) =>
    (await readWorkbook(Buffer.from(b64, 'base64'))).flatMap(({ data }) => data)
  const rowWith = (rows: unknown[][], text: string) =>
    rows.find(row => row.some(cell => String(cell).includes(text)))
  const span = { from: '2026-10-01', to: '2026-10-31' }
  const ledger = await rowsOf(await owner.rpc('acc.export.report', 'gl', span, null))
  // The cell must hold a real date and the amounts below real numbers in taka. Text that only
  // looks like them couldn't be sorted or added.
  expect(rowWith(ledger, 'JV/')?.[0]).toEqual(new Date('2026-10-09'))
  const audit = await rowsOf(await owner.rpc('acc.pack.xlsx', 'audit', { to: span.to }))
  expect(rowWith(audit, 'Revenue')?.[1]).toBe(23_000)
  expect(rowWith(audit, '4010  Services')?.[2]).toBe(23_000)

  const unregistered = openStaffedCompany()
  await openBooks(unregistered, { vat_status: 'not_registered' })
  const nothing = await unregistered.as('ayesha').rpc('acc.tax.export', span.from, span.to)
  expect(rowWith(await rowsOf(nothing), 'no VAT registration')).toBeDefined()
  // `afterEach` closes only the shared company, so this second one is closed here.
  unregistered.close()
})

test('a saved version keeps its figures, and says when later entries change them', async () => {
  const bank = await place('bank', 'City Bank')
  const sell = (amount: number, date: string) =>
    owner.rpc(
      'acc.quick.post',
      'sale',
      { place_id: bank, amount_p: taka(amount), account_id: '4010' },
      date,
      { ref: '' },
    )
  await sell(100, '2026-08-10')
  await owner.rpc('acc.snapshot.publish', 'fs', { to: '2026-10-31' })
  const versions = async () => (await owner.rpc('acc.snapshot.list', 'fs')).items
  const id = (await versions())[0]?.id ?? ''
  // This sale lies after the version's last day, 31 October, so the version isn't stale. The next
  // one, dated 10 September, falls inside its period and makes it so.
  await sell(7, '2026-11-02')
  expect(await versions()).toMatchObject([{ stale: 0, provisional: true, status: 'published' }])
  await sell(50, '2026-09-10')
  expect(await versions()).toMatchObject([{ stale: 1 }])
  // A version that later entries have overtaken can't be made final until it is drawn again.
  expect(await outcome(owner.rpc('acc.statements.final', id))).toBe('error')

  const { report } = await owner.rpc('acc.snapshot.get', id)
  expect(valueAt(report, 'pl:profit')).toBe(taka(100))
  const profit = report.lines.find(({ key }) => key === 'pl:profit')
  // Opening a saved figure must lead to the entries as they were: still 100, although the ledger
  // has 150 for the period by now.
  const behind = profit && drillOf(report, profit, 0)
  expect(behind && (await owner.rpc('acc.drill.summary', behind, 'month')).total_p).toBe(taka(100))

  expect((await owner.rpc('acc.snapshot.regenerate', id)).changed).toBeGreaterThan(3)
  // The newest version comes first. The old one stays in the list as superseded, and from then on
  // it can't be made void.
  const [renewed, old] = await versions()
  expect([renewed, old]).toMatchObject([{ stale: 0 }, { id, status: 'superseded' }])
  await owner.rpc('acc.statements.final', renewed?.id ?? '')
  expect((await versions())[0]?.final).toMatchObject({ by: 'Ayesha Rahman' })
  expect(await outcome(owner.rpc('acc.snapshot.void', id, 'Not needed'))).toBe('stale')
  await owner.rpc('acc.snapshot.void', renewed?.id ?? '', 'Not needed')
  expect((await versions())[0]).toMatchObject({ status: 'void', status_reason: 'Not needed' })
})

test('a company whose year begins in January has its profit by that year', async () => {
  const dates = { first_from: '2025-03-15', first_to: '2025-12-31', books_from: '2025-03-15', fy_start: 1 }
  await owner.rpc('acc.setup.rebase', dates, 'The board keeps the calendar year')
  const bank = await place('bank', 'City Bank')
  for (const [date, amount] of [
    ['2025-10-01', 100],
    ['2026-02-01', 20],
    ['2026-08-01', 3],
  ] as const) {
    const card = { place_id: bank, amount_p: taka(amount), account_id: '4010', vat_bp: 0 }
    await owner.rpc('acc.quick.post', 'sale', card, date, { ref: '' })
  }
  const to = '2026-11-30'
  const [bs, fs] = [
    await owner.rpc('acc.report.get', 'bs', { to }),
    await owner.rpc('acc.report.get', 'fs', { to }),
  ]
  // Only the 100 of 2025 are from an earlier year, and 20 + 3 belong to 2026. With a year from
  // July, the split would have been 120 and 3.
  expect([valueAt(bs, 'earlier'), valueAt(bs, 'year'), valueAt(fs, 'pl:profit')]).toEqual([
    taka(100),
    taka(23),
    taka(23),
  ])
  // Only the last day was asked for, so the first one comes from the company's own year.
  expect(fs.params).toEqual({ from: '2026-01-01', to })
})
