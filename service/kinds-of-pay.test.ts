/*
 * Takes one salary through a month once for each case in the table, and checks that whatever tells
 * of it afterwards agrees. A case may earn a commission first, change the line before it is saved,
 * or say after saving what a bonus was; then the month is approved. Tax file, certificate, pay
 * slip, bank file, insights and ledger are read back and held against one set of expected figures.
 */
import { readSheet } from 'read-excel-file/node'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { Paper } from '../model/papers/paper'
import type { SheetLine } from '../model/payroll/salary-month'
import { inWords, type Sent } from '../model/payroll/short-names'
import { suggestMonthTds } from '../model/payroll/suggest-month-tds'
import { taxRulesFor } from '../model/payroll/tax-rules'
import { accountTotals, addPlace, openBooks } from './money/testing'
import { openPayingCompany, type PayingCompany } from './payroll/testing'

/** The clock stands in December 2026. Rafi earns ৳80,000 a month since July, and this is the first sheet here. */
const MONTH = '2026-11'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
  const { rafi } = company.ids
  await company.pay(rafi, 80_000, '2026-07-01')
  await openBooks(company)
  const bank = await addPlace(company)
  // A commission that is sent apart from the salary leaves this place: in that case 1110 goes down
  // by ৳30,000.
  await company.as('ayesha').rpc('acc.settings.save', { incentives_paid_from: bank })
})
afterEach(() => company.close())

type Line = Sent<SheetLine>
/**
 * Types ৳30,000 of bonus into the line and replaces its split by kind. The split decides both tax
 * and account: under `fest` it is income and lands in 6011, under `adv` it is none and lands in
 * 1230.
 */
const withBonus =
  (bs: Line['bs']) =>
  (line: Line): Line => ({ ...line, a: { ...line.a, bonus: 30_000 }, bs })
const asTyped = (line: Line) => line

/** Rafi earned ৳30,000 in Incentives, and an owner has approved it. */
async function earnCommission() {
  // Approved but not yet paid: the owner comes back so that the case can settle it either way,
  // with the salary or apart from it.
  const owner = company.as('ayesha')
  const entry = { kind: 'adjustment', amount: 30_000, note: 'Best seller' } as const
  await owner.rpc('inc.entry.save', { ...entry, month: MONTH, name: company.ids.rafi })
  await owner.rpc('inc.approve', MONTH)
  return owner
}

/**
 * On paper: ৳9,60,000 a year are ৳24,000 of tax, and ৳30,000 more once are ৳2,000 more of it. Eight payments are left, and
 * nobody withheld anything before: ৳3,000 or ৳3,250.
 */
const KINDS: Record<
  string,
  {
    before?: () => Promise<unknown>
    typed?: (line: Line) => Line
    /** what whoever approves the month says that the bonus was */
    said?: { adv: number }
    /**
     * `income` is what is taxed and `gross` what this sheet pays, so they part where money is paid
     * elsewhere or isn't earned: 110,000 against 80,000 for a commission sent apart, the reverse
     * for an advance.
     */
    says: { income: number; bonus: number; tax: number; gross: number; net: number }
    /**
     * By account number, debits above zero and credits below. Together they equal net and tax:
     * 80,000 + 30,000 − 30,000 = 76,750 + 3,250 where the commission was sent apart.
     */
    books: Record<number, number>
  }
> = {
  'a month like any other': {
    says: { income: 80_000, bonus: 0, tax: 3000, gross: 80_000, net: 77_000 },
    books: { 6010: 80_000 },
  },
  'a festival bonus': {
    typed: withBonus({ fest: 30_000 }),
    says: { income: 110_000, bonus: 30_000, tax: 3250, gross: 110_000, net: 106_750 },
    books: { 6010: 80_000, 6011: 30_000 },
  },
  'a performance bonus': {
    typed: withBonus({ perf: 30_000 }),
    says: { income: 110_000, bonus: 30_000, tax: 3250, gross: 110_000, net: 106_750 },
    books: { 6010: 80_000, 6012: 30_000 },
  },
  'overtime, arrears or leave paid out': {
    typed: withBonus({ other: 30_000 }),
    says: { income: 110_000, bonus: 30_000, tax: 3250, gross: 110_000, net: 106_750 },
    books: { 6010: 110_000 },
  },
  'a commission typed into the sheet': {
    typed: withBonus({ comm: 30_000 }),
    says: { income: 110_000, bonus: 30_000, tax: 3250, gross: 110_000, net: 106_750 },
    books: { 6010: 80_000, 6013: 30_000 },
  },
  'a commission that the salary pays': {
    before: async () => (await earnCommission()).rpc('inc.payWithSalary', MONTH, true),
    says: { income: 110_000, bonus: 30_000, tax: 3250, gross: 110_000, net: 106_750 },
    books: { 6010: 80_000, 6013: 30_000 },
  },
  'a commission that was sent apart from it': {
    before: async () => (await earnCommission()).rpc('inc.paid', MONTH, company.ids.rafi, '9JK4L2M8QX'),
    says: { income: 110_000, bonus: 30_000, tax: 3250, gross: 80_000, net: 76_750 },
    books: { 1110: -30_000, 6010: 80_000, 6013: 30_000 },
  },
  // income with the pay that it is kept back from
  'an advance': {
    typed: withBonus({ adv: 30_000 }),
    says: { income: 80_000, bonus: 0, tax: 3000, gross: 110_000, net: 107_000 },
    books: { 1230: 30_000, 6010: 80_000 },
  },
  'a bonus that turns out to be an advance': {
    typed: withBonus({}),
    said: { adv: 30_000 },
    says: { income: 80_000, bonus: 0, tax: 3000, gross: 110_000, net: 107_000 },
    books: { 1230: 30_000, 6010: 80_000 },
  },
  'an advance that is kept back': {
    // What is kept back lowers the net but not the income, so the tax stays: 80,000 − 3,000 −
    // 30,000 = 47,000.
    typed: line => ({ ...line, loan: 30_000 }),
    says: { income: 80_000, bonus: 0, tax: 3000, gross: 80_000, net: 47_000 },
    books: { 1230: -30_000, 6010: 80_000 },
  },
}

test.each(Object.entries(KINDS))('%s comes to the same wherever it shows', async (_kind, told) => {
  const { before, typed = asTyped, said, says, books } = told
  await before?.()
  await company.pass({ seconds: 1 })
  const { fy, hist } = await company.load(MONTH)
  const saved = await company.save(MONTH, lines =>
    lines
      .filter(({ name }) => name.startsWith('Rafi'))
      .map(line => {
        const now = typed({ ...line, tin: '481200350117' })
        const asked = { month: MONTH, yearStart: fy, soFar: hist[line.id] }
        // as the page follows it
        return { ...now, tax: suggestMonthTds(inWords(now), asked, taxRulesFor(MONTH)).m }
      }),
  )
  // Comes after saving, as it names stored lines and the run's number. The line was saved with no
  // kind, yet has to end with the very figures of an advance typed as one.
  if (said) {
    const answers = saved.lines.map(({ id }) => ({ id, bs: said }))
    await company.as('ayesha').rpc('payroll.classify', MONTH, answers, '', saved.run?.seq ?? 0)
  }
  await company.approve(MONTH)
  await company.pass({ seconds: 1 })

  const { lines, run } = await company.load(MONTH)
  expect(lines).toHaveLength(1)
  expect(run?.totals).toMatchObject({ cash: says.gross, tax: says.tax, net: says.net })
  expect(await toldElsewhere(lines[0]?.id ?? '')).toEqual({
    file: [says.bonus, says.income, says.tax],
    certificate: [says.income, says.tax],
    slip: [says.gross, says.net],
    bank: says.net,
    insights: [says.gross],
  })
  // Net pay and withheld tax are owed, so both stand below zero. They are taken out first because
  // the rest must match exactly: an account that the case doesn't list fails it.
  const { 2020: owed, 2140: tax, ...others } = accountTotals(company)
  expect([owed, tax]).toEqual([-says.net, -says.tax])
  expect(others).toEqual(books)
})

/** What everything else that tells of the month says Rafi got. */
async function toldElsewhere(id: string) {
  const farhana = company.as('farhana')
  const etds = await farhana.rpc('legacy:apiPayEtds', id, MONTH)
  const [, declared = []] = await readSheet(Buffer.from(etds.b64, 'base64'))
  const order = { id, date: '2026-12-01', paid: '', seal: false, to: '', pur: '' }
  const paper = async (kind: 'cert' | 'slip', per: string) =>
    figuresOf((await company.as('ayesha').rpc('legacy:apiPayDoc', { ...order, kind, per })).paper)
  // The certificate is asked for by 2026-07, the slip by the month itself. Their figures can agree
  // because no other month has a sheet.
  const [certificate, slip] = [await paper('cert', '2026-07'), await paper('slip', MONTH)]
  const bank = await farhana.rpc('payroll.bank.file', MONTH)
  const [, payee = []] = await readSheet(Buffer.from(bank.b64, 'base64'))
  const { pay } = await company.as('ayesha').rpc('insights.people', { months: 3 })
  return {
    file: [declared[3], declared[13], declared[14]],
    certificate: [
      certificate('Total income from salary'),
      certificate(' and deducted income tax at source of '),
    ],
    slip: [slip('Gross pay'), slip('Net pay')],
    bank: payee[1],
    insights: pay?.months.map(({ total }) => total),
  }
}

/** Reads the amount that a paper prints after these words. */
function figuresOf(paper: Paper) {
  // Texts come out in the order in which the paper holds them, so an amount is the text right
  // after its label. Dropping all but digits turns 1,10,000 into 110000; it suits whole amounts
  // only, since a decimal point would go as well.
  const texts = [...JSON.stringify(paper).matchAll(/"text":"([^"]*)"/g)].map(([, text = '']) => text)
  return (label: string) => Number(texts[texts.indexOf(label) + 1]?.replaceAll(/[^0-9]/g, ''))
}
