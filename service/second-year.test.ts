/*
 * Plays a company's second year, July 2027 to June 2028, through a test company and holds what the
 * service reports to the figures of second-year-paper. One long beforeAll sets up staff, books and
 * a commission, then walks through MONTHS: what the month alone brings, its trade, its salaries,
 * the tax paper and the closing against the bank. The months must go in order, as each pays the
 * tax, VAT and salaries left by the one before and starts from its bank balance. The tests then
 * ask about that single run, with the help of what it left in ids, dues and certificate.
 */
import { readSheet } from 'read-excel-file/node'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { firstAnswers } from '../model/compliance/setup'
import { addDays, monthEnd } from '../model/dates'
import { emptyAudience } from '../model/incentives/scheme'
import { EVERYONE_TRACK } from '../model/journeys/journey'
import { newStep } from '../model/journeys/new-step'
import { DEFAULT_STAGES } from '../model/journeys/vocabulary'
import type { EntryCard } from '../model/money/entry'
import type { IntentId } from '../model/money/intents'
import type { ReportKind } from '../model/money/reports'
import { sumOf } from '../model/numbers'
import type { PayDocKind } from '../model/payroll/pay-documents'
import { PAY_HEADS, type PayHead } from '../model/payroll/salary-line'
import type { SheetLine } from '../model/payroll/salary-month'
import type { Sent } from '../model/payroll/short-names'
import { poisha } from '../model/poisha'
import { newCourse } from '../model/training/course'
import { connectedApp } from './ai-apps/testing'
import { saveCompanyPapers } from './kernel/company-details'
import { startReceiver } from './kernel/outside/testing'
import { pagesOf } from './kernel/pdf/read-pdf'
import { closeMonth, type Moved } from './money/testing'
import { ACCOUNTS, BEGAN_WITH, JULY_TAX, MONTHS, type PaperMonth, PEOPLE } from './second-year-paper'
import { openDoors, openTestCompany, type TestCompany, trySkill } from './testing'
import { aJob, joinerDetails } from './testing-hiring'

// Vitest lifts this above the imports, so whatever loads public-address gets the module of
// startReceiver in its place.
vi.mock('./kernel/outside/public-address', () => import('./kernel/outside/testing'))

const MASUM = 'masum@mail.test'
/**
 * The paper figures are in taka and the books take poisha, so 60,000 becomes 6,000,000 here.
 */
const taka = (amount: number) => poisha(amount * 100)

let company: TestCompany
/** The shop's own system, which hears of new customers. */
let shop: Awaited<ReturnType<typeof startReceiver>>
let doors: Awaited<ReturnType<typeof openDoors>>
/**
 * The id of the one bank account, set by goOnWithBooks. Payments, receipts and closings all name
 * it, so none can run before.
 */
let bank = ''
/**
 * Person ids by full name. goOnWithStaff fills it, and September adds Masum once he is hired.
 */
const ids: Record<string, string> = {}
/** What moved through the bank since its last statement. */
let moved: Moved[] = []
/** Masum as he applies. */
let candidate: ReturnType<TestCompany['with']>
let application = ''
let certificate = ''
/** The invoice of the customer whom Lipi won. */
let northern = ''
/**
 * Read while Shefali's offboarding is still open, and compared in a test long after it is
 * finished.
 */
let dues: string[] = []

const ayesha = () => company.as('ayesha')
const farhana = () => company.as('farhana')
const kamal = () => company.as('kamal')
const tanvir = () => company.as('tanvir')
const lipi = () => company.as('lipi')
/**
 * Takes a moment of Bangladesh time without seconds, such as 2027-07-31T20:00, which is 14:00 UTC.
 * Wait for its promise, since the second that passes belongs to the move.
 */
const goTo = (moment: string) => {
  company.clock.now = new Date(`${moment}:00+06:00`)
  return company.pass({ seconds: 1 })
}

beforeAll(async () => {
  shop = await startReceiver(() => ({ status: 200 }))
  company = openTestCompany({ now: '2027-07-01T04:00:00Z' })
  doors = await openDoors(company)
  await goOnWithStaff()
  await goOnWithBooks()
  await sellForCommission()
  // The clock runs forward within a round: first the days of the month's own event, then its last
  // evening, then the third of the next month.
  for (const [at, { month }] of MONTHS.entries()) {
    await happenings[month]?.()
    // By the last evening the dates that trade books, from the 3rd to the 25th, lie in the past.
    await goTo(`${monthEnd(`${month}-01`)}T20:00`)
    // July has nothing before it, so MONTHS[-1] gives undefined and trade skips the payments of an
    // earlier month.
    await trade(month, MONTHS[at - 1])
    await paySalaries(month)
    // Three days after the end is the 3rd of the next month: 2027-08-03 for July, the same day on
    // which August's trade pays July's tax.
    await goTo(`${addDays(monthEnd(`${month}-01`), 3)}T10:00`)
    await farhana().rpc('legacy:apiPayChallanSave', [
      { m: month, no: `A-${month}`, date: addDays(monthEnd(`${month}-01`), 3) },
    ])
    // The closing starts from the balance on paper of the month before, or from the opening sum in
    // July.
    const held = MONTHS[at - 1]?.bank ?? BEGAN_WITH
    const closed = await closeMonth(kamal(), month, { place: bank, held, moved })
    // The month stands on both sides so that a failure says which of the twelve rounds broke.
    expect([month, closed]).toEqual([month, { held: MONTHS[at]?.bank, problems: [] }])
    // Emptied only after the closing, so that each statement carries the movements of one month
    // and none twice.
    moved = []
  }
})
afterAll(async () => {
  await doors.close()
  shop.close()
  company.close()
})

/** Those who sign in have a grade; the operators come from a list, with the wage board's pay. */
async function goOnWithStaff() {
  // An empty id answers with whoever asks, here Ayesha herself, who came with the test company.
  ids['Ayesha Rahman'] = (await ayesha().rpc('people.get', '')).id
  // The manager is looked up at each call, so the order below matters: Farhana, Kamal and Tanvir
  // are added before Tanvir has an id and get none, and those after him report to him.
  const add = (name: string, jobTitle: string, more: Partial<Parameters<TestCompany['add']>[0]> = {}) => {
    const managerId = ids['Tanvir Ahmed'] ?? ''
    ids[name] = company.add({
      name,
      jobTitle,
      role: 'member',
      managerId,
      startDate: '2026-07-01',
      ...more,
    }).id
  }
  add('Farhana Akter', 'Head of people', { role: 'admin' })
  add('Kamal Hossain', 'Accountant')
  add('Tanvir Ahmed', 'Production manager', { role: 'manager' })
  add('Bilkis Begum', 'Line leader')
  add('Rafi Islam', 'Knitting operator')
  add('Lipi Akter', 'Sales executive', { leads: 'Caller' })
  add('Shefali Rani', 'Merchandiser')
  // Farhana prepares every salary sheet later on, which is why she gets this before anything else
  // happens.
  await ayesha().rpc('legacy:apiKxPermsSet', ids['Farhana Akter'] ?? '', { perm: 'payroll', on: true })
  await ayesha().rpc('people.access.rules', ids['Kamal Hossain'] ?? '', {
    areas: { accounting: 'admin' },
    deny: [],
  })

  await ayesha().rpc('grades.preset.adopt', 'company')
  // A level and a monthly gross in taka. Later figures are worked out from these: Shefali's 58,000
  // gives the 20,000 for her last ten days, and Lipi's 80,000 stands beside her commission.
  const GRADES = {
    'Ayesha Rahman': ['M5', 250_000],
    'Farhana Akter': ['M2', 60_000],
    'Kamal Hossain': ['S4', 70_000],
    'Tanvir Ahmed': ['M3', 100_000],
    'Bilkis Begum': ['M1', 20_000],
    'Rafi Islam': ['S1', 15_000],
    'Lipi Akter': ['S4', 80_000],
    'Shefali Rani': ['S3', 58_000],
  } as const
  for (const [name, [level, gross]] of Object.entries(GRADES))
    await ayesha().rpc('grades.person.set', ids[name] ?? '', {
      ...{ level, gross, effective: '2027-07-01', reason: 'hire', note: '' },
    })
  // Comes to 12,500 a month: 6,700 + 3,350 + 750 + 450 + 1,250. NOTHING is declared further down,
  // which works because this runs in beforeAll, after the whole module has loaded.
  const a = { ...NOTHING, basic: 6_700, hra: 3_350, med: 750, conv: 450, oth: 1_250 }
  // With the eight above they make 120 people, the number the compliance answers give too. They
  // have an empty person, so they are on the payroll without being in ids.
  const operators = Array.from({ length: 112 }, (_, at) => ({ ...PROFILE, name: `Operator ${at + 1}`, a }))
  await ayesha().rpc('legacy:apiPayEmpSave', operators)
  await saveProfiles(['Ayesha Rahman', 'Farhana Akter', 'Bilkis Begum', 'Lipi Akter', 'Shefali Rani'], {
    thr: '5,00,000',
  })
  // One save for each name, as every number differs in its last digit. A name that is not on the
  // payroll yet matches nothing, and its save carries an empty list.
  for (const [at, name] of Object.keys(PEOPLE).entries())
    await saveProfiles([name], { tin: `10000000000${at}` })
}

/**
 * Every pay head at nought, so that a profile can name the few it uses and still hold all of them.
 */
const NOTHING = Object.fromEntries(Object.keys(PAY_HEADS).map(head => [head, 0])) as Record<PayHead, number>
const PROFILE = {
  ...{ id: '', person: '', name: '', tin: '', cm: '', thr: '', inv: '', start: '', etds: true },
  ...{ st: 'Active' as const, email: '', desig: '', sid: '', bank: '', acct: '', pfe: 0, loan: 0 },
}

/**
 * Loads the profiles afresh and lays the change over each, so a second call keeps what the first
 * one saved: the tin is added without losing thr.
 */
async function saveProfiles(names: string[], change: Partial<typeof PROFILE>) {
  const { emps } = await ayesha().rpc('legacy:apiPayLoad', '2027-07')
  const theirs = emps.filter(({ name }) => names.includes(name))
  await ayesha().rpc(
    'legacy:apiPayEmpSave',
    theirs.map(one => ({ ...one, ...change })),
  )
}

async function goOnWithBooks() {
  await ayesha().rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2027-07-01'), type: 'Private limited company', incorporated: '2026-07-01' },
    ...{ vat: true, vatReturns: 'monthly', salaries: true, employees: 120 },
  })
  // The first year ended on 2027-06-30 and was kept elsewhere than in these books, which begin the
  // day after with opening balances.
  await ayesha().rpc('acc.setup.switchOn', {
    ...{ first_from: '2026-07-01', first_to: '2027-06-30', books_from: '2027-07-01', fy_start: 7 },
    ...{ sells: ['goods'], vat_status: 'registered', first_year: 'no', start: 'tb' },
  })
  const account = { kind: 'bank' as const, name: 'City Bank', bank: '', last4: '', currency: 'BDT' }
  // The account has to exist before the opening balance, which refers to it by id.
  bank = (await ayesha().rpc('acc.place.add', { ...account, holder_person_id: '' })).id
  const began = { place_id: bank, amount_p: taka(BEGAN_WITH) }
  await ayesha().rpc('acc.setup.opening', [began], 'earned', '', '')
  await ayesha().rpc('acc.setup.finish', 'no')
}

/** Five per cent of what a new customer pays, also told to the shop's own system. */
async function sellForCommission() {
  // The settings are read first and spread into the save, so that the products are replaced and
  // the rest stays as it was.
  const prices = await ayesha().rpc('leads.settings.get')
  const product = { name: 'Sweaters for a season', price: 1_200_000, billing: 'once', commission: 5 } as const
  await ayesha().rpc('leads.settings.save', { ...prices, products: [product] })
  // Asked for after the product is saved, as the rates are keyed by the plans these options list.
  // Without options there would be no rates and no commission.
  const { options } = await farhana().rpc('inc.schemes')
  const rates = Object.fromEntries((options?.prices ?? []).map(({ plan }) => [plan, 5]))
  const { id } = await farhana().rpc('inc.scheme.save', '', {
    ...{ name: 'Sales commission', template: 'plan_rate', payout: 'monthly', summary: '' },
    audience: { ...emptyAudience, worksLeads: true },
    parts: [{ id: 'p1', label: 'Commission', kind: 'plan_rate', rates, timing: 'every', months: 12 }],
  })
  await ayesha().rpc('inc.scheme.publish', id, '2027-07', '')
  await ayesha().rpc('inc.eligibility.set', ids['Lipi Akter'] ?? '', true, '2027-07', '')
  // Listens for won leads alone, so the one sale in November should be all the shop ever hears.
  await ayesha().rpc('connectors.target.save', {
    ...{ kind: 'webhook', name: 'Shop', url: `${shop.url}/new`, events: ['lead.won'], enabled: true },
  })
}

/** What only one month brings, on the day somebody does it. */
const happenings: Record<string, () => Promise<unknown>> = {
  // The plan comes first because the job names it, and the job before the application because its
  // slug is what Masum applies to. He is approved on the 20th for a start on 16 October.
  async '2027-09'() {
    await goTo('2027-09-01T11:00')
    const slug = await openMerchandisersJob(await designOnboarding())
    await goTo('2027-09-10T21:00')
    await apply(slug)
    await goTo('2027-09-20T11:00')
    const [applicant] = (await tanvir().rpc('hiring.apps', {})).items
    const { personId } = await tanvir().rpc('hiring.decide', applicant?.id ?? '', 'approve', {
      start: '2027-10-16',
    })
    // Kept under his name so that the joining in October and the tests find him like anybody else.
    ids['Masum Billah'] = personId
  },
  // He signs on the 12th, ahead of his start, and learns on the 16th, his first day, for which the
  // course is planned.
  async '2027-10'() {
    await goTo('2027-10-12T11:00')
    await join()
    await goTo('2027-10-16T10:00')
    await learn()
  },
  // Lipi's sale counts for November because the lead is marked paid on the 12th, although the
  // customer's money reaches the bank in December.
  async '2027-11'() {
    await goTo('2027-11-12T15:00')
    const lead = { name: 'Northern Retail', phone: '01711000001', channel: 'Referral' }
    const { id = '' } = await lipi().rpc('leads.add', lead)
    // The plan has to be spelled like the product saved in sellForCommission. The payment is set
    // an hour before the clock, so it is not in the future.
    await lipi().rpc('legacy:apiFunnel', id, 'paid', {
      plan: 'Sweaters for a season',
      at: '2027-11-12T14:00',
    })
    // Only recorded here. trade receives it in its December round, so the id has to outlive this
    // month.
    northern = await invoice('INV-N', '2027-11-12', 'Northern Retail', 1_200_000)
  },
  // Her last day is the 10th, and the offboarding is finished on the 11th, when that day is over.
  // February's salaries come after it, with her leave pay.
  async '2028-02'() {
    const shefali = ids['Shefali Rani'] ?? ''
    await goTo('2028-02-01T11:00')
    await farhana().rpc('people.offboard.start', shefali, '2028-02-10', 'Moves abroad')
    await goTo('2028-02-11T11:00')
    const { items } = await farhana().rpc('people.offboard', shefali)
    dues = items.flatMap(item => item.dues ?? [])
    // Steps marked auto are left alone; the others are ticked by hand before the offboarding is
    // finished.
    for (const { key, auto } of items)
      if (!auto) await farhana().rpc('people.offboard.tick', shefali, key, true)
    await farhana().rpc('people.offboard.finish', shefali)
  },
}

/** A course on the first day. */
async function designOnboarding() {
  // The blocks are taken out of the new course because the save takes them as an argument of their
  // own.
  const { blocks: _none, ...blank } = { ...newCourse(), title: 'Fire drill' }
  // learn answers this block by its id, r, so the two have to change together.
  const reading = { id: 'r', lesson: 'l1', type: 'reading' as const, data: { t: 'Where the exits are' } }
  const { course } = await farhana().rpc('training.course.save', blank, [reading], true, false, false)
  const step = newStep('course', { stage: 'day1', track: EVERYONE_TRACK, stages: DEFAULT_STAGES, taken: [] })
  // The task points at the saved course by id, so the course must be saved before the template.
  const tasks = [{ ...step, t: 'Learn the exits', course: course.id }]
  return (await farhana().rpc('onb.template.save', { name: 'Welcome', data: { tasks, roles: [] } })).saved
}

/**
 * Returns the slug under which the job is open to applicants. The grade and its offer of 93,000
 * are set before publishing, and join finds that sum in the contract.
 */
async function openMerchandisersJob(planId: string) {
  company.inside(call => saveCompanyPapers(call, { address: 'Fatullah, Narayanganj' }))
  const { templates } = await ayesha().rpc('hiring.contracts')
  const templateId = templates.find(({ kind }) => kind === 'appointment')?.id ?? ''
  const terms = {
    department: 'Merchandising',
    workingHours: '9 to 6',
    location: 'Fatullah',
    noticePeriod: '60 days',
  }
  // The onboarding plan travels with the job, which is how the course reaches whoever is hired for
  // it.
  const settings = { contract: { templateId, terms }, onboarding: { courses: [], planId } }
  const { id } = await ayesha().rpc(
    'hiring.job.save',
    aJob(ids['Tanvir Ahmed'] ?? '', { title: 'Merchandiser', settings }),
  )
  await tanvir().rpc('grades.job.set', id, { from: 'S4', to: '', offer: 93_000, reason: '' })
  return (await ayesha().rpc('hiring.job.publish', id)).slug
}

/**
 * Goes the way of an outsider: a mailed code, a token for it, then form, step, answer and
 * submission in that order. It leaves candidate and application behind for join and learn.
 */
async function apply(job: string) {
  const stranger = company.with({})
  await stranger.rpc('cand.auth.start', MASUM)
  // Six digits out of the last mail to him. Without such a mail the code is empty.
  const code = /(\d{6}) is your/.exec(company.lastMail(MASUM))?.[1] ?? ''
  candidate = company.with({ t: (await stranger.rpc('cand.auth.verify', MASUM, code)).token })
  // Written with a hyphen here; the bank file in November has the number as 01712345678.
  await candidate.rpc('cand.profile', 'Masum Billah', '01712-345678')
  const agreed = { agree: true, age: true, device: 'android' }
  application = (await candidate.rpc('cand.apply', 'meghna-trading', job, '', agreed)).id
  await candidate.rpc('cand.form.save', application, { f1: 'yes' })
  await candidate.rpc('cand.step.start', application, 's1')
  await candidate.rpc('cand.answer', application, 'b1', 0, 5)
  await candidate.rpc('cand.submit', application)
}

/**
 * Needs the approval of September. Masum fills in his details without signing in, known by the key
 * alone, and Farhana then approves him.
 */
async function join() {
  const { token: key } = await candidate.rpc('cand.join', application)
  const { rpc } = company.with({})
  // The position of each set of details is its step number. The third, step 2, also carries a tin
  // ending in 0009, which the salary sheet later shows masked.
  for (const [step, details] of joinerDetails('Masum Billah').entries())
    await rpc('join.save', key, step, { ...details, ...(step === 2 && { tin: '100000000009' }) })
  const [contract] = await rpc('join.contract', key)
  expect(contract?.summary).toContainEqual({ label: 'Gross salary a month', value: 'BDT 93,000' })
  // He accepts by the contract's id and hash, so his yes belongs to the text he was shown.
  await rpc('join.accept', key, { [contract?.id ?? '']: contract?.hash ?? '' }, true)
  const joiner = (await farhana().rpc('people.joining')).find(({ id }) => id === ids['Masum Billah'])
  // The rev read with the joiner goes along with the approval.
  await farhana().rpc('people.approve', joiner?.id ?? '', joiner?.rev)
  await company.pass({ minutes: 1 })
}

/**
 * Signs in as an employee through his application, opens the first task that is next, reads the
 * one block and submits. The certificate this earns is kept for the test that checks it.
 */
async function learn() {
  const { rpc } = company.with({ t: (await candidate.rpc('cand.enter', application)).token })
  const [step] = (await rpc('training.me')).next
  const { assignmentId } = await rpc('onb.task.open', step?.id ?? '')
  await rpc('training.answer', assignmentId, 'r', { seen: true })
  await rpc('training.submit', assignmentId)
  certificate = (await rpc('cert.list', '')).certificates[0]?.id ?? ''
}

/** What every month brings, and what the one before left to pay. */
async function trade(month: string, before?: PaperMonth) {
  const on = (day: string) => `${month}-${day}`
  if (before) {
    // Posted on the 3rd with a challan that names the month owed for: in August it reads
    // salary_tds 2027-07.
    const deposit = (what: EntryCard['what'], amount: number) =>
      pay(on('03'), 'tax', amount, { what, challan: `${what} ${before.month}` })
    await deposit('salary_tds', before.tax)
    await deposit('vat', before.vat)
    // Net pay leaves the bank on the 7th of the next month, so at each month's end that month's
    // salaries are still owed in the books.
    await pay(on('07'), 'salary', before.net)
  }
  // 4,000,000 and 15 per cent VAT on it make the 4,600,000 received.
  await receive(await invoice(`INV-${month}`, on('10'), 'Dhaka Fashions', 4_000_000), on('25'), 4_600_000)
  // 1,200,000 with 180,000 VAT is 1,380,000, of which the customer keeps 60,000, so 1,320,000
  // arrives.
  if (month === '2027-12') await receive(northern, on('20'), 1_380_000, 60_000)
}

/**
 * Books money going out and notes it for the statement. The amount is given as positive and turned
 * negative in moved alone.
 */
async function pay(day: string, intent: IntentId, amount: number, card: Partial<EntryCard> = {}) {
  await kamal().rpc('acc.quick.post', intent, { place_id: bank, amount_p: taka(amount), ...card }, day, {
    ref: '',
  })
  moved.push([day, intent, -amount])
}

async function invoice(mushak_no: string, issued_on: string, party_name: string, value: number) {
  const { id } = await kamal().rpc('acc.invoice.record', {
    ...{ mushak_no, issued_on, party_id: null, party_name, account_id: '4020', value_p: taka(value) },
    ...{ vat_bp: null, service_from: null, service_to: null },
  })
  return id
}

/** The customer may keep some of it as tax. */
async function receive(id: string, received_on: string, gross: number, kept = 0) {
  // The books get the whole sum and the tax kept from it separately; the statement below gets what
  // is left.
  const received = { place_id: bank, received_on, gross_p: taka(gross), vds_p: taka(0), tds_p: taka(kept) }
  await kamal().rpc('acc.invoice.receive', id, received)
  moved.push([received_on, 'Customer', gross - kept])
}

/** Farhana prepares a month and Ayesha approves it. November waits for what Lipi earned in it. */
async function paySalaries(month: string) {
  // filledAt goes back unchanged with the save, beside the lines it came with.
  const { filledAt, lines } = await farhana().rpc('legacy:apiPayLoad', month)
  const paid = month === '2028-02' ? lines.map(withLeavePay) : lines
  await farhana().rpc('legacy:apiPaySave', month, { run: 0, filledAt, lines: paid, off: [], make: false })
  // The clock moves past November before its commission is approved. The approval has to come
  // before payWithSalary, and both before the salaries are approved.
  if (month === '2027-11') {
    await goTo('2027-12-01T11:00')
    await approveByApp(month)
    await ayesha().rpc('inc.payWithSalary', month, true)
  }
  // Loaded once more, since the approval names the run by its seq and the lines above were read
  // before it was saved.
  const { run } = await farhana().rpc('legacy:apiPayLoad', month)
  await ayesha().rpc('payroll.approve', month, run?.seq ?? 0)
  await company.pass({ minutes: 1 })
}

/** Ayesha asks her AI app to, which waits until she says yes to the very sum. */
async function approveByApp(month: string) {
  const app = await connectedApp(company, doors.origin, 'ayesha')
  await app.use('more', { tool: 'incentives_approve', values: { month } })
  // Asking through the app decides nothing yet: the request waits here, and its total is checked
  // before the yes.
  const [held] = (await ayesha().rpc('ai.overview')).waiting
  expect(held?.shown).toContainEqual({ k: 'Total', v: '৳60,000' })
  await ayesha().rpc('ai.confirm.decide', held?.id ?? '', true)
}

/**
 * 19 days of unused leave at a thirtieth of her basic: 34,800 / 30 = 1,160, times 19 is 22,040.
 * Every other line passes through unchanged.
 */
const withLeavePay = (line: Sent<SheetLine>) =>
  line.name === 'Shefali Rani' ? { ...line, a: { ...line.a, bonus: 22_040 }, bs: { other: 22_040 } } : line

/**
 * Starts at the first day of the year in which the given day falls. Dates compare as text:
 * 2028-06-30 sorts before 2028-07, while 2028-07-31 sorts after it.
 */
const books = async (kind: ReportKind, to: string) => {
  const from = to < '2028-07' ? '2027-07-01' : '2028-07-01'
  return (await kamal().rpc('acc.report.get', kind, { from, to })).lines
}
/**
 * Balances in taka by account code, debit less credit, so what the company owes comes out
 * negative. Lines without a code are dropped.
 */
const accountsOn = async (day: string): Promise<Record<string, number>> => {
  const sums = (await books('tb', day)).flatMap(({ code, values_p: [debit, credit] }) =>
    code ? [[code, ((debit ?? 0) - (credit ?? 0)) / 100] as const] : [],
  )
  return Object.fromEntries(sums)
}
/**
 * Gives undefined for somebody who is not on that month's sheet, which the test of the leaver
 * relies on.
 */
const lineOf = async (name: string, month: string) =>
  (await farhana().rpc('legacy:apiPayLoad', month)).lines.find(line => line.name === name)
/**
 * Groups digits the Indian way, as the papers do: 23959960 becomes 2,39,59,960.
 */
const figure = (amount: number) => amount.toLocaleString('en-IN')

/** What somebody's slip of a month or certificate of a year says. */
async function paperOf(name: string, kind: PayDocKind, per: string) {
  const { emps } = await farhana().rpc('legacy:apiPayYear', '2027-07')
  const { id = '' } = emps.find(({ person }) => person === ids[name]) ?? {}
  const order = { id, kind, per, paid: '', date: '2028-07-03', seal: false, to: '', pur: '' }
  // Flattened to text, so a test can look for a figure wherever on the paper it stands.
  return JSON.stringify((await farhana().rpc('legacy:apiPayDoc', order)).paper)
}

test('each month’s salaries are the same on the sheet, in the books and in insights', async () => {
  const { pay } = await ayesha().rpc('insights.people', { months: 24 })
  // The accounts for salaries run on from July, so the sheets are added up to compare with them.
  let earned = 0
  for (const paper of MONTHS) {
    const { month, people, tax, net } = paper
    const { run } = await farhana().rpc('legacy:apiPayLoad', month)
    expect([month, run?.totals]).toMatchObject([month, { people, cash: paper.pay, tax, net }])
    expect(pay?.months).toContainEqual({ month, people, total: paper.pay })
    earned += paper.pay
    // Commission is booked apart from salaries but belongs to the month's pay, so the two are put
    // together again below.
    const { 6010: salaries = 0, 6013: commission = 0, ...booked } = await accountsOn(monthEnd(`${month}-01`))
    // 2020 and 2140 hold one month each, not a running sum, because the month before was paid out
    // on the 3rd and the 7th. They are debts, hence the minus.
    expect([month, salaries + commission, booked[2020], booked[2140]]).toEqual([month, earned, -net, -tax])
  }
})

test('whoever was hired through the careers site is paid from their first day what their contract says', async () => {
  const masum = ids['Masum Billah'] ?? ''
  expect(await lineOf('Masum Billah', '2027-10')).toMatchObject({ part: '16 of 31 days', start: '2027-10' })
  expect(await lineOf('Masum Billah', '2027-11')).toMatchObject({ tin: '•••• 0009' })
  // From the 16th to the 31st are 16 days: 93,000 × 16 / 31 = 48,000.
  expect(await paperOf('Masum Billah', 'slip', '2027-10')).toContain(figure(48_000))
  expect(await paperOf('Masum Billah', 'slip', '2027-11')).toContain(figure(93_000))
  expect(await ayesha().rpc('grades.person.get', masum)).toMatchObject({
    ...{ current: { level: 'S4', effective: '2027-10-16' }, money: { split: { gross: 93_000 } } },
  })
})

test('onboarding gave him its course, whose certificate anybody can check, and his manager sees how it went', async () => {
  // Asked by a caller who has not signed in.
  expect(await company.with({}).rpc('cert.check', certificate)).toMatchObject({
    ...{ name: 'Masum Billah', course: 'Fire drill', company: 'Meghna Trading', revoked: false },
  })
  const [applicant] = (await tanvir().rpc('hiring.apps', {})).items
  expect((await tanvir().rpc('hiring.app.get', applicant?.id ?? '')).onboarding).toMatchObject({
    ...{ landed: true, courses: [{ title: 'Fire drill', status: 'Passed' }] },
  })
})

test('the commission of a won customer is paid and taxed with its month, and everybody is told the same of it', async () => {
  expect(await lineOf('Lipi Akter', '2027-11')).toMatchObject({
    incentive: 60_000,
    bs: { comm: 60_000 },
    tax: 1_667,
  })
  // Her gross of 80,000 and 5 per cent of 1,200,000, which is 60,000.
  expect(await paperOf('Lipi Akter', 'slip', '2027-11')).toContain(figure(140_000))
  expect((await accountsOn('2027-11-30'))[6013]).toBe(60_000)
  expect((await lipi().rpc('inc.home', '2027-11')).total).toBe(60_000)
  const months = { from: '2027-07', to: '2028-06' }
  expect((await lipi().rpc('leads.commission', months)).people).toMatchObject([{ total: 60_000 }])
  const earned = await trySkill(company, 'lipi', 'incentives_earned', { month: '2027-11' })
  expect(earned?.text).toContain('৳60,000')
  // The lists must be equally long to match, so a second delivery of the same event would fail
  // here.
  expect(shop.received.map(({ body }) => JSON.parse(`${body}`))).toMatchObject([
    { event: 'lead.won', data: { name: 'Northern Retail', paid_on: '2027-11-12', seller: 'Lipi Akter' } },
  ])
})

test('whoever leaves is told what they are still owed, and paid it with their last days', async () => {
  // February 2028 has 29 days, so ten of them are 58,000 × 10 / 29 = 20,000. The basic is 60 per
  // cent of the 58,000.
  expect(dues).toEqual([
    '19 days of unused leave',
    '৳34,800 of gratuity for 1 full year',
    '৳20,000 pay until 10 Feb 2028, not on a salary sheet yet',
    '৳58,000 in a usual month, of it ৳34,800 basic',
  ])
  // 20,000 for the ten days and 22,040 for the leave.
  expect(await lineOf('Shefali Rani', '2028-02')).toMatchObject({ part: '10 of 29 days', net: 42_040 })
  expect(await lineOf('Shefali Rani', '2028-03')).toBeUndefined()
})

test('certificates tell of the income year, whatever of it somebody was there', async () => {
  const { rows } = await farhana().rpc('legacy:apiPayYear', '2027-07')
  for (const [name, [income, tax]] of Object.entries(PEOPLE)) {
    const own = rows.filter(row => row.name === name)
    expect([name, sumOf(own, row => row.total), sumOf(own, row => row.tax)]).toEqual([name, income, tax])
    const certificate = await paperOf(name, 'cert', '2027-07')
    // A tax of nought is not looked for: a bare 0 would be found in almost any paper and prove
    // nothing.
    for (const amount of tax ? [income, tax] : [income]) expect(certificate).toContain(figure(amount))
  }
})

test('a year in review is a calendar year', async () => {
  const year = async (of: number) => (await ayesha().rpc('year.summary', of)).company
  // The books begin in July, so each calendar year holds six of the twelve months. What Masum and
  // Northern Retail brought falls into 2027.
  expect(await year(2027)).toMatchObject({ hired: 1, joined: 1, customers: 1, courses: 1, months: 6 })
  expect(await year(2028)).toMatchObject({ hired: 0, joined: 0, customers: 0, courses: 0, months: 6 })
})

test('a month’s salaries come to the same on every paper and in every answer', async () => {
  // The fifth of the months from July, November, the one with the commission in it.
  const { pay, tax, net } = MONTHS[4] as PaperMonth
  const { b64 } = await farhana().rpc('payroll.sheet.pdf', '2027-11')
  const printed: string[] = []
  // The text of a printed line comes in pieces, joined by spaces so that the total can be compared
  // as one string.
  for await (const lines of pagesOf(Buffer.from(b64, 'base64')))
    printed.push(...lines.map(line => line.map(({ text }) => text).join(' ')))
  expect(printed.find(line => line.startsWith('Total'))).toContain([pay, tax, 0, net].map(figure).join(' '))
  const file = await farhana().rpc('payroll.bank.file', '2027-11')
  // The first row is the heading.
  const rows = (await readSheet(Buffer.from(file.b64, 'base64'))).slice(1)
  // of those who said where their pay goes, he is the one who isn't paid in cash
  expect(rows).toEqual([['Masum Billah', 'bKash', '01712345678', 92_025, 'Salary November 2027']])
  // The 121 people are the 120 of July and Masum.
  const told = await trySkill(company, 'farhana', 'salary_month', { month: '2027-11' })
  // she does the salaries and sees no books, which know whether they were paid out
  const sum = `121 people, **৳${figure(pay)}** in all before tax and deductions: ৳${figure(net)} by the sheet and ৳${figure(tax)} of tax`
  expect(told?.text).toContain(sum)
  const app = await connectedApp(company, doors.origin, 'farhana', 'read')
  expect(await app.use('more', { tool: 'salary_month', values: { month: '2027-11' } })).toContain(sum)
})

test('VAT on what the won customer bought is due with its month, and paid', async () => {
  for (const { month, vat } of MONTHS) {
    const { totals } = await kamal().rpc('acc.tax.summary', `${month}-01`, monthEnd(`${month}-01`))
    // Each month's VAT is paid in the round of the next one. June has no round after it, so its
    // VAT is still owed.
    const paid = month === '2028-06' ? 0 : vat
    expect([month, totals.net_p, totals.vat_deposited_p]).toEqual([month, taka(vat), taka(paid)])
  }
})

test('the books hold at the end of the year what they do on paper, and the third begins with it', async () => {
  for (const { month, bank: held, profit } of MONTHS) {
    const day = monthEnd(`${month}-01`)
    // Profit since 1 July, not of the month alone, as books starts at the beginning of the year.
    const made = (await books('pl', day)).find(({ key }) => key === 'profit')?.values_p[0]
    expect([month, (await accountsOn(day))[1110], made]).toEqual([month, held, taka(profit)])
  }
  expect(await accountsOn('2028-06-30')).toEqual(ACCOUNTS)
  // A day in July 2028 makes the report start with the third year, so the second year's profit now
  // stands under earlier.
  const opened = await books('bs', '2028-07-31')
  const equity = Object.fromEntries(opened.map(({ key, values_p }) => [key, values_p[0]]))
  expect(equity).toMatchObject({
    3040: taka(BEGAN_WITH),
    earlier: taka(23_959_960),
    equity: taka(40_522_560),
  })
  // The same 23,959,960 as above, in words for Kamal and grouped the Indian way.
  const told = await trySkill(company, 'kamal', 'money_profit', {
    when: { from: '2027-07-01', to: '2028-06-30' },
  })
  expect(told?.text).toContain('৳2,39,59,960')
})

test('the third year withholds by what people earn in it', async () => {
  // Moves the shared clock, so it stays behind the tests that expect it where the setup left it.
  await goTo('2028-07-31T20:00')
  const { lines } = await farhana().rpc('legacy:apiPayLoad', '2028-07')
  // Those without tax are left out, so anybody withheld from by mistake would show up as an extra
  // name.
  const withheld = lines.flatMap(({ name, tax }) => (tax ? [[name, tax]] : []))
  expect(Object.fromEntries(withheld)).toEqual(JULY_TAX)
})
