/*
 * Plays a company's first year through its own calls, from July 2026 to June 2027, and holds the
 * outcome against figures worked out by hand. `beforeAll` plays it in order: it hires, opens the
 * books, then for each month lets things happen, trades, pays salaries and closes, before the next
 * year begins. From August on a month pays what the one before left owing, so none can be skipped
 * or moved. `moved` gathers the bank's side until the month closes, and `said` keeps the papers as
 * they were then; the tests read the finished company.
 */
import { readSheet } from 'read-excel-file/node'
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { ComplianceBoot } from '../model/compliance/boot'
import { firstAnswers } from '../model/compliance/setup'
import { isTaskOpen } from '../model/compliance/task'
import { addDays, daysOf, monthEnd, weekdayOf } from '../model/dates'
import { PAY } from '../model/money/chart'
import type { EntryCard } from '../model/money/entry'
import { FIRST_TERMS } from '../model/money/founder'
import type { IntentId } from '../model/money/intents'
import { drillOf, type ReportDataset, type ReportKind } from '../model/money/reports'
import { sumOf } from '../model/numbers'
import type { PayDocKind } from '../model/payroll/pay-documents'
import type { PayProfileDraft } from '../model/payroll/pay-profile'
import { PAY_HEADS, type PayHead } from '../model/payroll/salary-line'
import type { SheetLine } from '../model/payroll/salary-month'
import { inWords, type Sent, type SentMonth } from '../model/payroll/short-names'
import { suggestMonthTds } from '../model/payroll/suggest-month-tds'
import { taxRulesFor } from '../model/payroll/tax-rules'
import { poisha } from '../model/poisha'
import { closeMonth as closeBooks, type Moved } from './money/testing'
import { openTestCompany, type TestCompany } from './testing'
import { ACCOUNTS, FLOWS, JULY_TAX, MONTHS, type PaperMonth, PEOPLE } from './whole-year-paper'

const LEADERS = ['Bilkis Begum', 'Jahangir Alam', 'Shefali Rani']
/**
 * The leave is both a range and a list: `happenings` asks for it from its first entry to its
 * second, while `daysWorked` drops exactly the days named. A third day would have to be dealt with
 * in both.
 */
const [EID, LEAVE] = ['2027-02', ['2026-09-08', '2026-09-09']]
const taka = (amount: number) => poisha(amount * 100)

let company: TestCompany
let bank = ''
const ids: Record<string, string> = {}
/** What each month's papers said once it was closed. */
const said = new Map<string, unknown>()
/** What moved through the bank since its last statement. */
let moved: Moved[] = []

const ayesha = () => company.as('ayesha')
const farhana = () => company.as('farhana')
const kamal = () => company.as('kamal')
/** The third of the next one, when a month is done with. */
const dayInNext = (month: string) => addDays(monthEnd(`${month}-01`), 3)
/**
 * `moment` ends at the minutes, as seconds and Dhaka's offset are put on here: `2026-08-20T11:00`
 * is 05:00 UTC.
 */
const goTo = (moment: string) => {
  company.clock.now = new Date(`${moment}:00+06:00`)
  return company.pass({ seconds: 1 })
}

beforeAll(async () => {
  company = openTestCompany({ now: '2026-07-01T04:00:00Z' })
  await hire()
  await openBooks()
  for (const [at, { month }] of MONTHS.entries()) {
    await happenings[month]?.()
    await goTo(`${monthEnd(`${month}-01`)}T20:00`)
    await trade(month, MONTHS[at - 1])
    await paySalaries(month)
    if (month === '2027-06') await endYear()
    await goTo(`${dayInNext(month)}T10:00`)
    await closeMonth(month)
    said.set(month, await papersOf(month))
  }
  await approveStatements()
  await beginNextYear()
})
afterAll(() => company.close())

/** Whoever signs in has a grade; the operators come from a list, with the wage board's pay. */
async function hire() {
  // Order matters: `managerId` is read while adding, so those added before Tanvir, and he himself,
  // get none, and Rafi, Lipi and the line leaders get him.
  const add = (name: string, jobTitle: string, role: 'admin' | 'manager' | 'member' = 'member') => {
    const managerId = ids['Tanvir Ahmed'] ?? ''
    ids[name] = company.add({ name, jobTitle, role, managerId, startDate: '2026-07-01' }).id
  }
  ids['Ayesha Rahman'] = (await ayesha().rpc('people.get', '')).id
  add('Farhana Akter', 'Head of people', 'admin')
  add('Kamal Hossain', 'Accountant')
  add('Tanvir Ahmed', 'Production manager', 'manager')
  add('Rafi Islam', 'Knitting operator')
  add('Lipi Akter', 'Quality manager')
  for (const name of LEADERS) add(name, 'Line leader')
  await ayesha().rpc('legacy:apiKxPermsSet', ids['Farhana Akter'] ?? '', { perm: 'payroll', on: true })
  await ayesha().rpc('people.access.rules', ids['Kamal Hossain'] ?? '', {
    areas: { accounting: 'admin' },
    deny: [],
  })
  await ayesha().rpc('time.settings.save', { attendanceOn: true, setupDone: true })

  await ayesha().rpc('grades.preset.adopt', 'company')
  await grade('Ayesha Rahman', 'M5', 250_000)
  await grade('Farhana Akter', 'M2', 60_000)
  await grade('Kamal Hossain', 'S4', 70_000)
  await grade('Tanvir Ahmed', 'M3', 90_000)
  await grade('Rafi Islam', 'S1', 20_000)
  await grade('Lipi Akter', 'M2', 62_000)
  for (const name of LEADERS) await grade(name, 'M1', 18_000)

  // With Ayesha, the five added by name and three leaders, 111 operators make the 120 of the
  // paper. Each gets 6,700 + 3,350 + 750 + 450 + 1,250 = 12,500, together 1,387,500; the grades
  // above add 606,000, which gives July's 1,993,500. They have no `person`, so whatever looks
  // people up by `ids` passes them by.
  const operators = Array.from({ length: 111 }, (_, at) =>
    profile({
      name: `Operator ${at + 1}`,
      a: { ...NOTHING, basic: 6_700, hra: 3_350, med: 750, conv: 450, oth: 1_250 },
    }),
  )
  await ayesha().rpc('legacy:apiPayEmpSave', operators)
  await change('Ayesha Rahman', { thr: '4,50,000', tin: '100000000001' })
  await change('Farhana Akter', { thr: '4,50,000', tin: '100000000002' })
  // Kamal puts 3,000 a month into the provident fund and the company as much. Only his own part
  // lowers what is paid out, 1,993,500 − 38,209 − 3,000 = 1,952,291 in July, while both make the
  // 6,000 that `trade` pays on from account 2025.
  await change('Kamal Hossain', { inv: '1,00,000', tin: '100000000003', pfe: 3_000 }, { pf: 3_000 })
  await change('Tanvir Ahmed', { tin: '100000000004', bank: 'City Bank', acct: '1111222233' })
  await change('Lipi Akter', { tin: '100000000005' })
}

const grade = (name: string, level: string, gross: number, effective = '2026-07-01') =>
  ayesha().rpc('grades.person.set', ids[name] ?? '', {
    ...{ level, gross, effective, reason: effective === '2026-07-01' ? 'hire' : 'increment', note: '' },
  })

const NOTHING = Object.fromEntries(Object.keys(PAY_HEADS).map(head => [head, 0])) as Record<PayHead, number>
const profile = (some: Partial<Sent<PayProfileDraft>>): Sent<PayProfileDraft> => ({
  ...{ id: '', person: '', name: '', tin: '', a: NOTHING, cm: '', thr: '', inv: '', start: '', etds: true },
  ...{ st: 'Active', email: '', desig: '', sid: '', bank: '', acct: '', pfe: 0, loan: 0 },
  ...some,
})

/** Their pay profile; `a` beside what their grade pays. */
async function change(name: string, some: Partial<Sent<PayProfileDraft>>, a = {}) {
  // The profile is sent back whole, so it is loaded first and only the differences are laid over
  // it. Pay heads go in as `a`, since an `a` inside `some` would be overwritten. Somebody without
  // a profile makes `theirs.a` throw.
  const { emps } = await ayesha().rpc('legacy:apiPayLoad', '2026-07')
  const theirs = emps.find(({ person }) => person === ids[name]) as Sent<PayProfileDraft>
  await ayesha().rpc('legacy:apiPayEmpSave', [{ ...theirs, ...some, a: { ...theirs.a, ...a } }])
}

async function openBooks() {
  await ayesha().rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-07-01'), type: 'Private limited company', incorporated: '2026-07-01' },
    ...{ vat: true, vatReturns: 'monthly', salaries: true, rent: true, suppliers: true, employees: 120 },
  })
  await ayesha().rpc('acc.setup.switchOn', {
    ...{ first_from: '2026-07-01', first_to: '2027-06-30', books_from: '2026-07-01', fy_start: 7 },
    ...{ sells: ['goods'], vat_status: 'registered', first_year: 'no', start: 'new' },
  })
  const account = { kind: 'bank' as const, name: 'City Bank', bank: '', last4: '', currency: 'BDT' }
  bank = (await ayesha().rpc('acc.place.add', { ...account, holder_person_id: '' })).id
  await ayesha().rpc('acc.setup.opening', [{ place_id: bank, amount_p: taka(10_000_000) }], 'shares', '', '')
  await ayesha().rpc('acc.setup.finish', 'no')
}

/** What only one month brings, on the day somebody writes it down. */
const happenings: Record<string, () => Promise<unknown>> = {
  async '2026-07'() {
    await pay('2026-07-01', 'asset', 2_300_000, { account_id: '1030', vat_p: taka(300_000) })
  },
  async '2026-08'() {
    await goTo('2026-08-20T11:00')
    await pay('2026-08-16', 'advance', 6_000, { person_id: ids['Rafi Islam'] })
    const loan = { kind: 'director_loan', person_id: ids['Ayesha Rahman'], place_id: bank } as const
    await ayesha().rpc('acc.founder.capture', { ...loan, amount_p: taka(2_000_000), date: '2026-08-20' })
    const [{ id = '' } = {}] = (await ayesha().rpc('acc.founder.list')).instruments
    await ayesha().rpc('acc.instrument.answer', id, { ...FIRST_TERMS, lender: 'director' })
    // `pay` writes down its own movement; the loan is captured by another call, so its line for
    // the statement is added by hand.
    moved.push(['2026-08-20', 'From Ayesha', 2_000_000])
  },
  async '2026-09'() {
    await goTo('2026-09-02T11:00')
    // 2,000 held back in September, October and November pay off the advance of 6,000; December
    // sets it to 0 before its salaries are filled.
    await change('Rafi Islam', { loan: 2_000 })
    const typeId = (await company.as('rafi').rpc('time.boot')).types.find(({ paid }) => !paid)?.id ?? ''
    const [start = '', end = ''] = LEAVE
    const asked = { typeId, start, end, half: 'none', reason: 'A wedding' } as const
    const { id, rev } = await company.as('rafi').rpc('time.leave.request', asked)
    await company.as('tanvir').rpc('time.leave.decide', id, 'approve', '', { undo: false, seen: rev })
  },
  async '2026-10'() {
    await goTo('2026-10-05T11:00')
    await grade('Tanvir Ahmed', 'M3', 100_000, '2026-10-01')
  },
  async '2026-11'() {
    await goTo('2026-11-10T11:00')
    // Written down after October was closed but in force since 1 October: November pays the 4,000
    // twice, once for October, and rises from 2,003,500 to 2,011,500. December falls back to
    // 2,007,500.
    await grade('Rafi Islam', 'S1', 24_000, '2026-10-01')
  },
  async '2026-12'() {
    await goTo('2026-12-01T11:00')
    await change('Rafi Islam', { loan: 0 })
    await change('Tanvir Ahmed', { bank: 'Padma Bank', acct: '2222333344' })
    await farhana().rpc('people.update', ids['Tanvir Ahmed'] ?? '', { jobTitle: 'Factory manager' })
  },
  async '2027-01'() {
    await goTo('2027-01-20T11:00')
    const { rows } = await ayesha().rpc('acc.director.get')
    await pay('2027-01-20', 'loan_director_back', 500_000, { party_id: rows[0]?.party_id })
  },
  async '2027-03'() {
    await goTo('2027-03-16T09:00')
    const job = { role: 'member', jobTitle: 'Head of merchandising', startDate: '2027-03-16' } as const
    ids['Masum Billah'] = company.add({ name: 'Masum Billah', ...job }).id
    // From 16 March he is there for 16 of 31 days: 310,000 × 16 / 31 = 160,000, which lifts the
    // month from 2,007,500 to 2,167,500. His id has to be in `ids` first, for the grade and for
    // `daysWorked`.
    await grade('Masum Billah', 'M5', 310_000, '2027-03-16')
    await change('Masum Billah', { tin: '100000000006' })
  },
  async '2027-05'() {
    await goTo('2027-05-02T11:00')
    const lipi = ids['Lipi Akter'] ?? ''
    const { items } = await farhana().rpc('people.offboard.start', lipi, '2027-05-20', 'Moves abroad')
    await goTo('2027-05-21T10:00')
    for (const { key, auto } of items) if (!auto) await farhana().rpc('people.offboard.tick', lipi, key, true)
    await farhana().rpc('people.offboard.finish', lipi)
  },
  async '2027-06'() {
    await goTo('2027-06-05T11:00')
    await addForgottenBonus()
  },
}

/** Rafi earned 5,000 more in May, whose salaries are approved and whose books are closed. */
async function addForgottenBonus() {
  // An approved month takes a correction in this order: take back the approval, save, approve
  // anew, then have the closed month of the books reopened, which Kamal requests and Ayesha
  // approves. It all happens before June's `trade`, which pays May's net of 2,238,834 with the
  // bonus in it.
  await ayesha().rpc('undo.now', 'payroll.approval', '2027-05', 'A bonus was forgotten')
  const { run, lines } = await farhana().rpc('legacy:apiPayLoad', '2027-05')
  // Only Rafi's line is sent. The paper still has 121 people and 2,300,500 for May, so saving has
  // to leave the others' lines as they are. `bs` tells the kind of bonus: 5,000 for performance
  // end up in account 6012, apart from salaries.
  const corrected = lines
    .filter(({ name }) => name === 'Rafi Islam')
    .map(line => ({ ...line, a: { ...line.a, bonus: 5_000 }, bs: { perf: 5_000 } }))
  const sheet = { run: run?.run ?? 0, lines: corrected, off: [], make: false }
  const saved = await farhana().rpc('legacy:apiPaySave', '2027-05', sheet)
  await ayesha().rpc('payroll.approve', '2027-05', saved.run?.seq ?? 0)
  await company.pass({ minutes: 1 })
  // Salaries approved anew don't slip into a closed month: they are listed as missing until the
  // reopening is approved and another minute has passed.
  expect((await kamal().rpc('acc.sync.summary')).items).toMatchObject([{ months: ['2027-05'] }])
  expect((await kamal().rpc('acc.overview.get')).needs).toContainEqual(
    expect.objectContaining({ text: 'The salaries of May 2027 aren’t in the books' }),
  )
  await kamal().rpc('acc.period.reopenRequest', '2027-05', 'A bonus was forgotten')
  const { items } = await ayesha().rpc('waits.list', 'money.approval', {})
  await ayesha().rpc('acc.period.reopenApprove', items[0]?.id ?? '')
  await company.pass({ minutes: 1 })
  // May's papers have rightly changed, so the copy taken at closing is replaced; otherwise the
  // last test would compare with a sheet without the bonus.
  said.set('2027-05', await papersOf('2027-05'))
}

/**
 * `amount` is what leaves the bank, after any tax held back on `card`, and goes to the statement
 * with its sign turned. It is noted after the post, so a refused entry leaves nothing in `moved`.
 */
async function pay(day: string, intent: IntentId, amount: number, card: Partial<EntryCard> = {}) {
  const entry = { place_id: bank, amount_p: taka(amount), ...card }
  await kamal().rpc('acc.quick.post', intent, entry, day, { ref: '' })
  moved.push([day, intent, -amount])
}

/** What every month brings, and what the one before left to pay. */
async function trade(month: string, before?: PaperMonth) {
  const on = (day: string) => `${month}-${day}`
  if (before) {
    await pay(on('07'), 'salary', before.net)
    // The challan's name, such as `salary_tds 2026-11`, comes back in the Compliance test, in the
    // note of the task that this payment ticks off.
    const deposit = (what: EntryCard['what'], amount: number) =>
      pay(on('03'), 'tax', amount, { what, challan: `${what} ${before.month}` })
    await deposit('salary_tds', before.tax)
    await deposit('supplier_tds', 70_000)
    await deposit('supplier_vds', 30_000)
    await deposit('vat', before.vat - 30_000)
    await pay(on('03'), 'other_out', 6_000, { account_id: '2025' })
  }
  // 2,00,000 of rent and 20,00,000 of yarn, both with 15 % VAT
  const rent = { tds_p: taka(10_000), vds_p: taka(30_000), vat_p: taka(30_000) }
  // 200,000 + 30,000 VAT − 10,000 tax − 30,000 VAT held back = 190,000. The yarn: 2,000,000 +
  // 300,000 − 60,000 = 2,240,000. The taxes held back, 10,000 + 60,000, are the 70,000 that the
  // next month deposits.
  await pay(on('06'), 'rent', 190_000, rent)
  const yarn = { account_id: '5010', tds_p: taka(60_000), vat_p: taka(300_000) }
  await pay(on('12'), 'cost', 2_240_000, yarn)
  // These two are on the statement alone. `closeMonth` gives them their accounts, and so 12 ×
  // 150,000 and 12 × 500 reach accounts 6030 and 7010.
  moved.push([on('25'), 'Electricity', -150_000], [monthEnd(on('01')), 'Charges', -500])
  await sell(month)
}

/** 50,00,000 and VAT; in December the customer keeps some of the VAT, in January some of the goods come back. */
async function sell(month: string) {
  const { id } = await kamal().rpc('acc.invoice.record', {
    ...{ mushak_no: `INV-${month}`, issued_on: `${month}-10`, party_id: null, party_name: 'Dhaka Fashions' },
    ...{ account_id: '4020', value_p: taka(5_000_000), vat_bp: null, service_from: null, service_to: null },
  })
  // In the bank: 5,750,000 − 100,000 tax = 5,650,000 in an ordinary month, 5,400,000 in December,
  // and 5,535,000 in January, when 100,000 of goods and their 15,000 VAT came back.
  const kept = month === '2026-12' ? 250_000 : 0
  const back = month === '2027-01' ? 115_000 : 0
  if (back)
    await kamal().rpc('acc.invoice.credit', id, {
      ...{ mushak_no: 'CN-1', issued_on: '2027-01-18', value_p: taka(100_000), reason: 'Dropped stitches' },
    })
  const gross = 5_750_000 - back
  if (month === '2027-03') {
    // told as money that came in, it settles the same invoice
    const { party_id } = await kamal().rpc('acc.invoice.get', id)
    // This way in takes what reached the bank, 5,650,000, with the tax beside it;
    // `acc.invoice.receive` is given the gross 5,750,000 instead.
    const card = { place_id: bank, party_id, amount_p: taka(gross - 100_000), tds_p: taka(100_000) }
    await kamal().rpc('acc.quick.post', 'customer_paid', card, `${month}-25`, { ref: '' })
  } else
    await kamal().rpc('acc.invoice.receive', id, {
      ...{ place_id: bank, received_on: `${month}-25`, gross_p: taka(gross) },
      ...{ vds_p: taka(kept), tds_p: taka(100_000) },
    })
  moved.push([`${month}-25`, 'Dhaka Fashions', gross - kept - 100_000])
  if (kept) keptFrom = id
  // January's certificate belongs to December's invoice, whose id `keptFrom` carried over. It
  // makes the 250,000 count, so January's return is 435,000 − 250,000 = 185,000.
  if (back)
    await kamal().rpc('acc.invoice.certificate', keptFrom, {
      ...{ cert_no: 'C-1', received_on: '2027-01-22', amount_p: taka(250_000) },
    })
}
let keptFrom = ''

/** Farhana prepares a month and Ayesha approves it; at Eid everybody gets a basic pay more. */
async function paySalaries(month: string) {
  await importDays(month)
  const filled = await farhana().rpc('legacy:apiPayLoad', month)
  const lines = month === EID ? filled.lines.map(line => withBonus(line, filled)) : filled.lines
  const sheet = { run: 0, filledAt: filled.filledAt, lines, off: [], make: false }
  const { run } = await farhana().rpc('legacy:apiPaySave', month, sheet)
  // Approval goes by the `seq` that classifying hands back, not by the one from saving. Farhana
  // prepared the sheet, so her own try must be refused before Ayesha approves the very same `seq`.
  const { seq } = await farhana().rpc('payroll.classify', month, [], 'pf', run?.seq ?? 0)
  await expect(farhana().rpc('payroll.approve', month, seq)).rejects.toThrow('somebody else approves')
  await ayesha().rpc('payroll.approve', month, seq)
  await company.pass({ minutes: 1 })
}

/** As it's typed on the sheet, which works out the tax anew. */
function withBonus(line: Sent<SheetLine>, { fy, hist }: SentMonth) {
  // An operator gets 6,700 more, everybody together 1,115,700: February's 3,123,200 against
  // January's 2,007,500. `bs` marks it as a festival bonus. The tax that the sheet was filled with
  // knew nothing of it, so it is worked out again from the line with the bonus and the year so
  // far.
  const bonus = Number(line.a.basic)
  const paid = { ...line, a: { ...line.a, bonus }, bs: { fest: bonus } }
  const year = { month: EID, yearStart: fy, soFar: hist[line.id] }
  return { ...paid, tax: suggestMonthTds(inWords(paid), year, taxRulesFor(EID)).m }
}

/** A long list comes in in steps. */
async function importDays(month: string) {
  await ayesha().rpc('time.attendance.import', daysWorked(month))
  await company.pass({ minutes: 1 })
}

/** Nobody misses a day but for leave. */
function daysWorked(month: string) {
  const open = daysOf(`${month}-01`, monthEnd(`${month}-01`)).filter(day => weekdayOf(day) !== 5)
  // Operators are not in `ids` and so have no days. The bounds compare as text: '' sorts before
  // every date and '9' after those that begin with 2. Masum's days begin with his first, Lipi's
  // end with her last.
  return Object.keys(ids).flatMap(name => {
    const from = name === 'Masum Billah' ? '2027-03-16' : ''
    const to = name === 'Lipi Akter' ? '2027-05-20' : '9'
    const away = name === 'Rafi Islam' ? LEAVE : []
    return open
      .filter(day => day >= from && day <= to && !away.includes(day))
      .map(day => ({ who: name, day, in: '09:00', out: '18:00' }))
  })
}

/** The machines wear, the year's tax is known, and VAT that was claimed is set against that on sales. */
async function endYear() {
  const journal = async (memo: string, debit: string, credit: string, amount: number) => {
    // Kamal drafts and Ayesha approves, and `items[0]` is the right entry only while nothing else
    // waits; so each journal is approved before the next is drafted.
    const side = (account_id: string, dc: 'D' | 'C') => ({ account_id, dc, amount_p: taka(amount), text: '' })
    const lines = [side(debit, 'D'), side(credit, 'C')]
    await kamal().rpc('acc.manual.draft', { date: '2027-06-30', kind: 'adjusting', memo, lines })
    const { items } = await ayesha().rpc('waits.list', 'money.approval', {})
    await ayesha().rpc('acc.manual.approve', items[0]?.id ?? '')
  }
  await journal('Wear of the machines', '6190', '1030', 200_000)
  await journal('Income tax of the year', '7040', '2160', 1_800_000)
  // Eleven months of 330,000 and the 300,000 on July's purchase make 3,930,000; June's own 330,000
  // stays on account 1310.
  await journal('VAT claimed until May', '2110', '1310', 3_930_000)
}

/** The bank's statement knows all that was paid, and two things that nobody wrote down. */
async function closeMonth(month: string) {
  const deposited = { m: month, no: `A-${month}`, date: dayInNext(month) }
  await farhana().rpc('legacy:apiPayChallanSave', [deposited])
  const at = MONTHS.findIndex(one => one.month === month)
  // The statement starts from the paper's balance of the month before, 10,000,000 in July, and has
  // to end at this month's after everything in `moved`. The list is then emptied for the next
  // month; a movement left in would be counted twice.
  const closed = await closeBooks(kamal(), month, {
    ...{ place: bank, held: MONTHS[at - 1]?.bank ?? 10_000_000, moved },
    known: {
      Electricity: { kind: 'category', account_id: '6030' },
      Charges: { kind: 'category', account_id: '7010' },
    },
  })
  moved = []
  expect([month, closed]).toEqual([month, { held: MONTHS[at]?.bank, problems: [] }])
}

async function approveStatements() {
  await kamal().rpc('acc.snapshot.publish', 'fs', { to: '2027-06-30' })
  const [{ id = '' } = {}] = (await kamal().rpc('acc.snapshot.list', 'fs')).items
  await ayesha().rpc('acc.statements.final', id)
}

/** Everybody earns more, and Lipi is back. */
async function beginNextYear() {
  await goTo('2027-08-01T10:00')
  await farhana().rpc('people.restore', ids['Lipi Akter'] ?? '', { reason: 'Is back', rehire: true })
  const { rows } = await ayesha().rpc('grades.increments.plan', { effective: '2027-07-01', pct: 10 })
  const raised = rows.filter(({ skip }) => !skip).map(({ id }) => ({ personId: id }))
  const { approved } = await ayesha().rpc('grades.increments.submit', {
    rows: raised,
    effective: '2027-07-01',
    pct: 10,
  })
  expect(approved).toBeGreaterThan(5)
  await importDays('2027-07')
}

/**
 * The span begins in July 2026 whatever the month, so the income statement adds up over the year
 * and its profits compare with the paper's, which run since July.
 */
const report = (kind: ReportKind, month: string) =>
  kamal().rpc('acc.report.get', kind, { from: '2026-07-01', to: monthEnd(`${month}-01`) })
const valueAt = ({ lines }: ReportDataset, key: string, column = 0) =>
  (lines.find(line => line.key === key)?.values_p[column] ?? 0) / 100

/** What the books hold at the end of a month, by account. */
const accountsAt = async (month: string): Promise<Record<string, number>> => {
  const { lines } = await report('tb', month)
  // Debit less credit, in taka, so what is owed or earned is negative as on paper. Lines without a
  // code, and accounts that come to 0, are left out, or the comparison with `ACCOUNTS` would find
  // keys that it lacks.
  const sums = lines.flatMap(({ code, values_p: [debit, credit] }) =>
    code ? [[code, ((debit ?? 0) - (credit ?? 0)) / 100] as const] : [],
  )
  return Object.fromEntries(sums.filter(([, net]) => net))
}
const returnOf = (month: string) => kamal().rpc('acc.tax.summary', `${month}-01`, monthEnd(`${month}-01`))
const profiles = async () => {
  const { emps } = await farhana().rpc('legacy:apiPayYear', '2026-07')
  return Object.keys(PEOPLE).flatMap(name => emps.filter(({ person }) => person && person === ids[name]))
}
/**
 * The date is fixed: a slip made again later must equal the first one to the letter.
 */
const document = (id: string, kind: PayDocKind, per: string, by = farhana) =>
  by().rpc('legacy:apiPayDoc', {
    ...{ id, kind, per, paid: '', date: '2027-07-03', seal: false, to: '', pur: '' },
  })

/** All that people may open again: it says for good what it said when the month was closed. */
async function papersOf(month: string) {
  const { lines } = await farhana().rpc('legacy:apiPayLoad', month)
  // Whoever has no line in the month gets no slip: Masum before March, Lipi after May.
  const there = (await profiles()).filter(({ id }) => lines.some(line => line.id === id))
  return {
    sheet: lines,
    slips: await Promise.all(there.map(async ({ id }) => (await document(id, 'slip', month)).paper)),
    attendance: (await farhana().rpc('time.attendance.month', month, '')).rows,
    vat: (await returnOf(month)).documents,
    books: await Promise.all(
      (['pl', 'bs', 'tb'] as const).map(async kind => (await report(kind, month)).lines),
    ),
  }
}

test('the sheet, the books and the tax office are told the same of each month’s salaries', async () => {
  let earned = 0
  for (const { month, people, pay, tax, net } of MONTHS) {
    const { run, lines } = await farhana().rpc('legacy:apiPayLoad', month)
    expect([month, run?.totals]).toMatchObject([month, { people, cash: pay, tax, net }])
    expect([month, sumOf(lines, line => line.net ?? 0)]).toEqual([month, net])
    // The cost accounts run since July, so they are held against the running sum: 1,993,500, then
    // 3,987,000, and 26,173,900 by June. Accounts 2020 and 2140 hold one month alone, as the one
    // before was paid in the meantime.
    earned += pay
    const booked = await accountsAt(month)
    const cost = sumOf(PAY, account => booked[account] ?? 0)
    expect([month, cost, booked[2020], booked[2140]]).toEqual([month, earned, -net, -tax])
    const withheld = (await returnOf(month)).withholding.find(({ key }) => key === 'salary')
    expect([month, withheld?.deducted_p]).toEqual([month, taka(tax)])
    const declared = lines.filter(line => Number(line.tax))
    const files = await Promise.all(declared.map(({ id }) => farhana().rpc('legacy:apiPayEtds', id, month)))
    const sheets = await Promise.all(files.map(({ b64 }) => readSheet(Buffer.from(b64, 'base64'))))
    expect([month, sumOf(sheets, ([, row]) => Number(row?.[14]))]).toEqual([month, tax])
  }
})

test('everybody’s certificate and last pay slip tell of the year that they were paid', async () => {
  // Grouped the Indian way and within quotes, 3,150,000 is looked for as "31,50,000", so it can't
  // match the inside of a longer figure.
  const figure = (amount: number) => `"${amount.toLocaleString('en-IN')}"`
  const { rows } = await farhana().rpc('legacy:apiPayYear', '2026-07')
  const everybody = await profiles()
  expect(everybody).toHaveLength(Object.keys(PEOPLE).length)
  for (const profile of everybody) {
    const [income = 0, tax = 0] = PEOPLE[profile.name] ?? []
    const own = rows.filter(({ id }) => id === profile.id)
    expect([profile.name, sumOf(own, row => row.total), sumOf(own, row => row.tax)]).toEqual([
      profile.name,
      income,
      tax,
    ])
    // nobody issues their own
    const issuer = profile.person === ids['Farhana Akter'] ? ayesha : farhana
    const certificate = await document(profile.id, 'cert', '2026-07', issuer)
    expect([certificate.draft, sumOf(certificate.deposits, deposit => deposit.tax)]).toEqual([false, tax])
    // The last month that this person was paid: for Lipi it is May.
    const slip = await document(profile.id, 'slip', own.at(-1)?.m ?? '')
    expect(JSON.stringify(certificate.paper)).toContain(figure(income))
    if (tax) for (const { paper } of [certificate, slip]) expect(JSON.stringify(paper)).toContain(figure(tax))
  }
})

test('each VAT return is what the books owe, and was paid', async () => {
  for (const { month, vat } of MONTHS) {
    const { totals, kept_by_customers } = await returnOf(month)
    expect([month, kept_by_customers]).toMatchObject([month, [{ tax_adjustable_p: taka(100_000) }]])
    const booked = await accountsAt(month)
    // July: 630,000 claimed on 1310, less 750,000 on 2110 and 30,000 on 2120, is −150,000; turned
    // round it is the 150,000 of the return.
    const owed = -sumOf(['1310', '2110', '2120', '2150'], account => booked[account] ?? 0)
    const paid = month === '2027-06' ? 0 : vat
    expect([month, totals.net_p, totals.vat_deposited_p, owed]).toEqual([month, taka(vat), taka(paid), vat])
  }
})

test('the home of Money tells what is still to be paid, to the government and to people', async () => {
  const { filings, books_due, owed } = await kamal().rpc('acc.overview.get')
  const due = filings.filter(({ amount_p }) => amount_p).map(({ title, amount_p }) => [title, amount_p])
  expect(Object.fromEntries(due)).toEqual({
    'Pay salaries · Jun 2027': taka(2_193_837),
    'Pay June’s salary tax · 2027': taka(58_663),
    'Pay June’s tax from suppliers and rent · 2027': taka(70_000),
    'Pay the VAT held back · Jun 2027': taka(30_000),
    'VAT return · Jun 2027': taka(420_000),
  })
  expect(books_due).toEqual([])
  // the tasks are Ayesha's: Kamal reads what is due, and gets no link to what he may not open
  const seen = [filings, (await ayesha().rpc('acc.overview.get')).filings].map(them =>
    them.map(one => one.seen),
  )
  expect(seen.map(them => [...new Set(them)])).toEqual([[false], [true]])
  // June's salaries, and what goes into the provident fund
  expect(owed.we_owe_p).toBe(taka(2_193_837 + 6_000))
})

test('what the books show as paid needs no tick in Compliance', async () => {
  const { tasks } = (await ayesha().rpc('legacy:apiKxBoot', undefined)) as ComplianceBoot
  const paid = ['OB-001', 'OB-002', 'OB-005', 'OB-007', 'OB-008', 'OB-017']
  // Only the obligations in `paid`, and what was due before 1 August, where the clock stands. Any
  // further task on this list would mean a deposit that didn't tick off its own.
  const late = tasks.filter(task => paid.includes(task.rid) && isTaskOpen(task) && task.due < '2027-08-01')
  // June is still to be paid
  expect(late.map(({ t }) => t).sort()).toEqual([
    'Pay June’s salary tax · 2027',
    'Pay June’s tax from suppliers and rent · 2027',
    'Pay salaries · Jun 2027',
    'Pay tax deducted from suppliers and rent · Jun 2027',
    'Pay the VAT held back · Jun 2027',
    'Pay the salary tax · Jun 2027',
  ])
  const november = tasks.find(({ t }) => t === 'Pay the salary tax · Nov 2026')
  expect(november).toMatchObject({ st: 'Done', doneOn: '2026-12-03', doneBy: ids['Kamal Hossain'] })
  expect(november?.note).toMatch(/^Paid 3 Dec 2026: entry JV\/2026\/\d+, challan salary_tds 2026-11$/)
})

test('the books balance each month, and hold at the end of the year what they do on paper', async () => {
  for (const { month, bank: held, profit } of MONTHS) {
    const [pl, bs, tb] = (await Promise.all(
      (['pl', 'bs', 'tb'] as const).map(kind => report(kind, month)),
    )) as [ReportDataset, ReportDataset, ReportDataset]
    expect([month, valueAt(tb, 'total')]).toEqual([month, valueAt(tb, 'total', 1)])
    expect([month, valueAt(pl, 'profit'), valueAt(bs, 'year')]).toEqual([month, profit, profit])
    expect([month, (await accountsAt(month))[1110]]).toEqual([month, held])
    expect([pl, bs, tb].flatMap(({ checks }) => checks.filter(({ ok }) => !ok))).toEqual([])
  }
  expect(await accountsAt('2027-06')).toEqual(ACCOUNTS)
  const owed = await report('owed_we', '2027-06')
  const drills = owed.lines.flatMap(line => drillOf(owed, line, 0) ?? [])
  const behind = await Promise.all(drills.map(drill => kamal().rpc('acc.drill.summary', drill, 'account')))
  expect(behind.map(({ total_p }) => total_p)).toEqual([2_193_837, 6_000, 2_199_837].map(taka))
  const statements = await report('fs', '2027-06')
  const flows = Object.keys(FLOWS).map(label => [label, valueAt(statements, `cf:${label}`)])
  expect(Object.fromEntries(flows)).toEqual(FLOWS)
})

test('the next year begins with what the last one left, and withholds by what people earn now', async () => {
  const bs = await report('bs', '2027-07')
  // No trade is played in July 2027 and its salaries aren't approved, so the new year's profit is
  // 0.
  expect([valueAt(bs, 'earlier'), valueAt(bs, 'year')]).toEqual([MONTHS.at(-1)?.profit, 0])
  // last year's sales and costs are over; its profit is the owners'
  const tb = await report('tb', '2027-07')
  // Codes compare as text: '4020' counts, '3010' doesn't, and a line without a code becomes '' and
  // is passed over.
  expect(tb.lines.filter(({ code = '' }) => code >= '4')).toEqual([])
  expect([valueAt(tb, 'earlier', 1), valueAt(tb, 'total')]).toEqual([
    MONTHS.at(-1)?.profit,
    valueAt(tb, 'total', 1),
  ])
  const gl = await kamal().rpc('acc.report.get', 'gl', { from: '2027-07-01', to: '2027-07-31' })
  // In this report the balance is debit less credit, so the same profit stands below zero.
  expect([valueAt(gl, 'earlier'), valueAt(gl, 'total')]).toEqual([-(MONTHS.at(-1)?.profit ?? 0), 0])
  const { lines } = await farhana().rpc('legacy:apiPayLoad', '2027-07')
  const withheld = lines.flatMap(({ name, tax }) => (tax ? [[name, tax]] : []))
  expect(Object.fromEntries(withheld)).toEqual(JULY_TAX)
})

test('what a month’s papers said when it closed they say after every raise, and after the year', async () => {
  // Made anew from the company as it is now, with its raises, changed bank account and rehiring,
  // and compared with the copy in `said`; for May that is the one taken after the bonus.
  for (const { month } of MONTHS) expect([month, await papersOf(month)]).toEqual([month, said.get(month)])
})
