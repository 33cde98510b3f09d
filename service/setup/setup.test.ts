/*
 * Plays the setup through the methods that people call, and checks what arrives in Compliance,
 * Money and Documents. Each test starts with its own staffed company, and the answers below are
 * spread with changes where a test needs others. The store is entered directly only to imitate
 * what a call wouldn't leave, such as data of an older build or a paper filed by another module.
 * Who asks matters: an owner, a People admin and a plain member see and may do different things.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ComplianceBoot } from '../../model/compliance/boot'
import type { ComplianceRule } from '../../model/compliance/rule'
import { firstAnswers } from '../../model/compliance/setup'
import type { VatStatus } from '../../model/money/setup'
import { poisha } from '../../model/poisha'
import type { StandAnswer, WorkAnswer } from '../../model/setup/setup'
import { Tasks } from '../compliance'
import { fileDocument } from '../documents'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'
import { keepAnswer } from './answers'
import { openWhatIsUsed } from './in-use'
import { recountReturns } from './recount-returns'

const IDENTITY = {
  legal_name: 'Meghna Trading Limited',
  legal_form: 'Private limited company',
  reg_no: 'C-123456/2024',
  incorporated: '2024-03-10',
  year_end: '30 June',
}
const TAX = { tin: '123456789012', vat: 'registered', bin: '000123456-0101', vat_from: '2024-04-01' } as const
const WORK: WorkAnswer = { sells: ['goods'], employees: 12, salaries: true, rent: true, suppliers: true }
/**
 * Has one of each form that a last filing can take: a date, unknown, never and blank.
 */
const STAND: StandAnswer = { vat_return: '2026-08', tax_return: 'unknown', agm: 'never', audit: '' }

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * Goes through Money's own method, because no setup step switches the books on; the step for the
 * books refuses until this has happened.
 */
const switchMoneyOn = (vat_status: VatStatus = 'registered') =>
  company.as('ayesha').rpc('acc.setup.switchOn', {
    ...{ first_from: '2026-07-01', first_to: '2027-06-30', books_from: '2026-07-01', fy_start: 7 },
    ...{ sells: ['goods'], vat_status, first_year: 'no' },
  })

const state = (who = 'ayesha') => company.as(who).rpc('onboard.get')

/**
 * Leaves out the contact details, which aren't needed for the basics to count as answered.
 */
async function answerBasics(who = 'ayesha') {
  const { rpc } = company.as(who)
  await rpc('onboard.step', 'basics', 'identity', 'done', IDENTITY)
  await rpc('onboard.step', 'basics', 'tax', 'done', TAX)
  return rpc('onboard.step', 'basics', 'work', 'done', WORK)
}

test('a new company is let in nowhere, and whoever waits learns only how far it is', async () => {
  const { sections, can } = await state()
  expect(Object.values(sections).map(({ open }) => open)).toEqual([false, false, false, false])
  expect(can).toEqual({ answer: ['basics', 'money', 'compliance', 'documents'], open_anyway: true })
  await answerBasics()
  const seen = await state('rafi')
  expect(seen).toMatchObject({ can: { answer: [], open_anyway: false }, company: { fields: {} }, file: [] })
  // Someone who may not answer still gets the progress, but an empty list of steps and so none of
  // the answers.
  expect(seen.sections.documents).toEqual({ open: false, progress: 38, why: '', steps: [] })
  expect(await outcome(company.as('rafi').rpc('onboard.open', 'documents'))).toBe('forbidden')
  // Money and Compliance ask for more than a role
  expect((await state('farhana')).can.answer).toEqual(['basics', 'documents'])
})

test('the answers become the company’s calendar, with what it missed, and stay for the next visit', async () => {
  const { rpc } = company.as('ayesha')
  await answerBasics()
  // There is no calendar yet, so this answer is only kept; the tracking step below turns it into
  // tasks.
  await rpc('onboard.step', 'compliance', 'stand', 'done', STAND)
  await rpc('onboard.step', 'compliance', 'vat', 'done', { returns: 'monthly', division: 'Gulshan' })
  const { sections, company: about } = await rpc('onboard.step', 'compliance', 'track', 'done', {
    track_from: '2026-12-01',
  })
  expect(sections.compliance).toMatchObject({ open: true, why: 'answered' })
  const stateOf = (id: string) => sections.compliance.steps.find(step => step.id === id)
  // Nobody answered this one. It isn't needed, so the part opened without it and openModule put it
  // off.
  expect(stateOf('registrations')?.state).toBe('later')
  expect(stateOf('stand')?.data).toEqual(STAND)
  expect(stateOf('track')?.data).toEqual({ track_from: '2026-12-01' })
  expect(about.fields).toMatchObject({
    'Company name': 'Meghna Trading Limited',
    'VAT registered': 'Yes',
    'VAT returns': 'Monthly',
    Employees: '12',
    'Pays rent': 'Yes',
  })

  const boot = (await rpc('legacy:apiKxBoot')) as ComplianceBoot
  expect(boot.setup.answers).toMatchObject({
    type: IDENTITY.legal_form,
    vat: true,
    employees: 12,
    rent: true,
  })
  const missed = boot.tasks.filter(({ id }) => id.startsWith('missed.'))
  // Sorting compares each row as text, which makes the order independent of how the tasks are
  // stored. VAT was last filed for August 2026, hence September and October; the unknown tax
  // return becomes a question, and the blank audit yields no task.
  expect(missed.map(({ t, details, backlog }) => [t, details, backlog]).sort()).toEqual([
    ['Ask your adviser which income tax returns were filed', expect.stringMatching(/2025/), false],
    // the return of October was due in November; that of November is still to come
    ['Catch up: 1 annual general meeting', 'Missed so far: 2025.', true],
    ['Catch up: 2 VAT returns', 'Missed so far: Sep 2026 to Oct 2026.', true],
  ])
  expect(boot.tasks.filter(({ due }) => due < '2026-12-01')).toEqual([])

  // The calendar exists by now, so this answer counts at once. October covers the VAT returns and
  // August 2025 the general meeting, which leaves only the question about tax returns to do.
  await rpc('onboard.step', 'compliance', 'stand', 'done', {
    ...STAND,
    vat_return: '2026-10',
    agm: '2025-08-01',
  })
  const after = (await rpc('legacy:apiKxBoot')) as ComplianceBoot
  expect(after.tasks.filter(({ id, st }) => id.startsWith('missed.') && st === 'To do')).toHaveLength(1)
})

test.each([
  // for the year until June 2025 an owner's return was due in December 2025, that of the others in March 2026
  ['Sole proprietorship', '30 June', '2025', undefined],
  ['Sole proprietorship', '30 June', '2024', 'Missed so far: 2025.'],
  ['Partnership', '30 June', '2025', undefined],
  ['Partnership', '30 June', '2024', 'Missed so far: 2026.'],
  ['Partnership', '31 December', '2025', undefined],
  ['Private limited company', '30 June', '2025', undefined],
])('a %s whose year ends on %s, with its return of %s filed, has missed: %s', async (...row) => {
  // The answer names the year in which the accounts end, the task the year in which the return
  // fell due. A partnership that filed 2024 lacks the accounts to June 2025, whose return was due
  // in March 2026, so its task says 2026. Where undefined is expected, there must be no such task.
  const [legal_form, year_end, tax_return, missed] = row
  const { rpc } = company.as('ayesha')
  await rpc('onboard.step', 'basics', 'identity', 'done', { ...IDENTITY, legal_form, year_end })
  // VAT and the general meeting are blank, so the tax return is the only filing whose date differs
  // between the rows.
  await rpc('onboard.step', 'compliance', 'stand', 'done', { ...STAND, vat_return: '', agm: '', tax_return })
  await rpc('onboard.step', 'compliance', 'track', 'done', { track_from: '2026-12-01' })
  const { tasks } = (await rpc('legacy:apiKxBoot')) as ComplianceBoot
  expect(tasks.find(({ id }) => id === 'missed.tax_return')?.details).toBe(missed)
})

test('a return that was taken for missed is asked for no longer', async () => {
  const { rpc } = company.as('ayesha')
  // The kind of business matters, because recountReturns passes over all but partnerships and sole
  // proprietorships.
  await rpc('onboard.step', 'basics', 'identity', 'done', { ...IDENTITY, legal_form: 'Partnership' })
  await rpc('onboard.step', 'compliance', 'stand', 'done', { ...STAND, tax_return: '2024' })
  await rpc('onboard.step', 'compliance', 'track', 'done', { track_from: '2026-12-01' })
  const tasks = company.inside(call => {
    const open = call.records(Tasks).need('missed.tax_return')
    // as an older build left it
    keepAnswer(call, 'compliance', 'stand', { state: 'done', data: { ...STAND, tax_return: '2025' } })
    // Writing the answer directly didn't touch the task. Only this recount compares again, and
    // finds that 2025 covers what was missing.
    recountReturns(call)
    // Fetched again by its id, to show that the task is closed and not deleted.
    return [open, call.records(Tasks).need(open.id)]
  })
  expect(tasks).toMatchObject([{ isOpen: true }, { st: 'Not needed', isOpen: false }])
})

test('Money opens once its books are on, and nobody asks again what they know', async () => {
  const { rpc } = company.as('ayesha')
  await answerBasics()
  await rpc('onboard.step', 'money', 'start', 'done', { how: 'tb' })
  // Planning the start switches nothing on, so beginning with cash is still refused.
  expect(await outcome(rpc('onboard.step', 'money', 'books', 'done', {}))).toBe('error')
  await switchMoneyOn()
  await rpc('onboard.step', 'money', 'places', 'done', {})
  // The accountant is still unanswered throughout this loop, so Money has to stay closed after
  // each reply.
  for (const step of ['opening', 'tax', 'invoices', 'statements'])
    expect((await rpc('onboard.step', 'money', step, 'later', {})).sections.money.open).toBe(false)
  // The last open question; 'na' settles it as well as 'done' would.
  const { money } = (await rpc('onboard.step', 'money', 'accountant', 'na', {})).sections
  expect(money).toMatchObject({ open: true, why: 'answered' })

  // The tax question was put off above. Setting the kind in Money itself is enough to turn it to
  // 'done', with Money's value as its data.
  await rpc('acc.vat.profile', { status: 'registered', kind: 'manufacturer', exemption: null })
  const tax = (await state()).sections.money.steps.find(({ id }) => id === 'tax')
  expect(tax).toMatchObject({ state: 'done', data: { kind: 'manufacturer' } })
})

test('Money asks for no opening balances once somebody said that there are none', async () => {
  const { rpc } = company.as('ayesha')
  await switchMoneyOn()
  await rpc('onboard.step', 'money', 'opening', 'na', {})
  expect(await rpc('acc.setup.get')).toMatchObject({ opening: null, starts_at_zero: true })
  await rpc('onboard.step', 'money', 'opening', 'later', {})
  expect(await rpc('acc.setup.get')).toMatchObject({ starts_at_zero: false })
})

test('that the books start at zero is taken only as long as they hold nothing from before', async () => {
  const { rpc } = company.as('ayesha')
  await switchMoneyOn()
  await rpc('onboard.step', 'money', 'books', 'done', {})
  const [cash] = (await rpc('acc.opening.get')).places
  // Takes whole or broken taka and sends poisha: 475,000.50 taka goes out as 47,500,050.
  const hold = (taka: number) =>
    rpc('acc.setup.opening', [{ place_id: cash?.id ?? '', amount_p: poisha(taka * 100) }], 'shares', '', '')
  const startsAtZero = async () => (await rpc('acc.setup.get')).starts_at_zero
  const opening = async () => (await state()).sections.money.steps.find(({ id }) => id === 'opening')?.state

  await rpc('onboard.step', 'money', 'opening', 'na', {})
  await hold(475_000.5)
  expect([await startsAtZero(), await opening()]).toEqual([false, 'done'])
  await expect(rpc('onboard.step', 'money', 'opening', 'na', {})).rejects.toThrow('set each of them to 0')
  await hold(0)
  await rpc('onboard.step', 'money', 'opening', 'na', {})
  expect([await startsAtZero(), await opening()]).toEqual([true, 'na'])
})

test('a company under turnover tax switches Money on, and sells without VAT', async () => {
  const { rpc } = company.as('ayesha')
  // The number and date in TAX are sent along, but save leaves them out for a company that isn't
  // registered.
  await rpc('onboard.step', 'basics', 'tax', 'done', { ...TAX, vat: 'enlisted' })
  await switchMoneyOn('enlisted')
  expect(await rpc('acc.setup.get')).toMatchObject({ vat: 'enlisted', usual_vat: [{ from: '', vat_bp: 0 }] })
})

test('a company under turnover tax asks when its return is due, and gets tasks once it knows', async () => {
  const { rpc } = company.as('ayesha')
  await rpc('onboard.step', 'basics', 'identity', 'done', IDENTITY)
  await rpc('onboard.step', 'basics', 'tax', 'done', { ...TAX, vat: 'enlisted' })
  await rpc('onboard.step', 'compliance', 'track', 'done', { track_from: '2026-12-01' })
  const boot = async () => (await rpc('legacy:apiKxBoot')) as ComplianceBoot
  // Reads the tasks anew on each use, and only those of the rule about turnover tax returns.
  const tasks = async () => (await boot()).tasks.filter(({ rid }) => rid === 'OB-043')
  const returns = async () => (await tasks()).map(({ t }) => t)
  const question = 'Ask the VAT office when your turnover tax return is due'
  expect(await returns()).toEqual([question])
  // a wrong click loses no question, but whoever needs none isn't asked again
  const [asked] = await tasks()
  // Switches to registered and back, and returns the states seen in between followed by those
  // afterwards. The first reading has to come before the switch back.
  const mistake = async () => {
    await rpc('onboard.step', 'basics', 'tax', 'done', TAX)
    const meanwhile = (await tasks()).map(({ st }) => st)
    await rpc('onboard.step', 'basics', 'tax', 'done', { ...TAX, vat: 'enlisted' })
    return [...meanwhile, ...(await tasks()).map(({ st }) => st)]
  }
  expect(await mistake()).toEqual(['Not needed', 'To do'])
  // The same id and due day show that the old task was reopened and no second one was made.
  expect(await tasks()).toMatchObject([{ id: asked?.id, due: asked?.due, doneOn: '' }])
  await rpc('legacy:apiKxTask', asked?.id ?? '', { st: 'Not needed' })
  // This time a person had closed the task, so returning to turnover tax must not open it again.
  expect(await mistake()).toEqual(['Not needed', 'Not needed'])

  const {
    needs: _needs,
    ns: _ns,
    since: _since,
    ...rule
  } = (await boot()).rules.find(({ id }) => id === 'OB-043') as ComplianceRule
  await rpc('legacy:apiKxRuleSave', { ...rule, rep: 'Quarterly', rule: 'Q+1 D15' })
  // The question stays and four returns join it, starting with the second quarter of the year from
  // July 2026, in which tracking began.
  expect(await returns()).toEqual([
    question,
    expect.stringContaining('Q2 FY 2026-27'),
    ...Array(3).fill(expect.any(String)),
  ])
})

test('opened early, a part keeps its questions for later', async () => {
  const { sections } = await company.as('ayesha').rpc('onboard.open', 'documents')
  expect(sections.documents).toMatchObject({ open: true, why: 'anyway' })
  // No question was answered, so all four are put off, even the checklist, which takes only 'done'
  // from a person.
  expect(sections.documents.steps.map(({ state }) => state)).toEqual(['later', 'later', 'later', 'later'])
  expect(sections.basics.steps.every(({ state }) => !state)).toBe(true)
})

test('a People admin answers as well, and changes nothing that Money and Compliance go by', async () => {
  const admin = company.as('farhana')
  await answerBasics('farhana')
  // From here on a People admin's answers are compared with what was said; the basics above were
  // saved while both parts were still closed.
  await company.as('ayesha').rpc('onboard.open', 'compliance')
  // Sending the same details again changes nothing, so it passes.
  await admin.rpc('onboard.step', 'basics', 'identity', 'done', IDENTITY)
  const renamed = { ...IDENTITY, legal_name: 'Farhana Trading' }
  expect(await outcome(admin.rpc('onboard.step', 'basics', 'identity', 'done', renamed))).toBe('forbidden')
  // The comparison runs after the save, so this also shows that a refusal undoes what was written.
  expect((await state()).company.fields['Company name']).toBe('Meghna Trading Limited')
})

test('a statement that Money filed is no paper that somebody dropped', async () => {
  const { rpc } = company.as('ayesha')
  const dropped = async () => (await state()).sections.documents.steps.find(({ id }) => id === 'drop')?.state
  const paper = { personId: '', type: 'statement', access: 'owners' } as const
  // The question about dropped papers looks for the module 'hub', so one filed by 'accounting'
  // leaves it unanswered.
  company.inside(call => fileDocument(call, { ...paper, title: 'Statement', module: 'accounting' }))
  expect(await dropped()).toBeUndefined()
  const lease = await rpc('documents.upload', {
    name: 'Lease.txt',
    mime: 'text/plain',
    b64: 'TGVhc2U=',
  })
  // An upload alone isn't filed yet, and the question counts filed papers only. The check for an
  // id narrows the reply to the case in which a document was made.
  await rpc('documents.accept', 'id' in lease ? [lease.id] : [])
  expect(await dropped()).toBe('done')
})

test('a sole proprietorship is asked for no papers of a company', async () => {
  const papersOf = async (legal_form: string) => {
    await company.as('ayesha').rpc('onboard.step', 'basics', 'identity', 'done', { ...IDENTITY, legal_form })
    return (await state()).file.map(({ key }) => key)
  }
  // No paper is there yet, so the list shows what is asked for: all twelve kinds for a company.
  expect(await papersOf('Private limited company')).toHaveLength(12)
  const own = await papersOf('Sole proprietorship')
  // Three of the twelve come only with a registered company. They are incorporation, articles and
  // the RJSC return, which stand first, so nine are left and the list begins with the e-TIN.
  expect([own.length, own[0]]).toEqual([9, 'tin'])
})

test('papers that are missing wait in Documents until they come', async () => {
  const { rpc } = company.as('ayesha')
  const asked = async () => (await rpc('documents.boot')).asks.map(({ title }) => title)
  const items = { tin: 'ask', lease: 'dont', insurance: 'na', incorporation: 'have' } as const
  // The second round finds both requests open already and must not add them again.
  for (const _ of ['once', 'again']) await rpc('onboard.step', 'documents', 'checklist', 'done', { items })
  expect(await asked()).toEqual(['e-TIN certificate', 'Office lease'])
  // The lease is no longer missing but still asked for, so its request is withdrawn while the
  // other stays.
  await rpc('onboard.step', 'documents', 'checklist', 'done', { items: { ...items, lease: 'na' } })
  expect(await asked()).toEqual(['e-TIN certificate'])
})

test('a company of an earlier build goes on with what it uses, without a question', async () => {
  const owner = company.as('ayesha')
  await switchMoneyOn()
  // Left without being accepted, because for Documents to count as used a paper in any state is
  // enough.
  await owner.rpc('documents.upload', { name: 'Lease.txt', mime: 'text/plain', b64: 'TGVhc2U=' })
  company.inside(openWhatIsUsed)
  const { sections } = await state()
  expect([sections.money, sections.compliance, sections.documents].map(({ why }) => why)).toEqual([
    'in_use',
    '',
    'in_use',
  ])
  await owner.rpc('legacy:apiKxSetup', { ...firstAnswers('2026-12-01'), type: 'Partnership' })
  // Running it again is harmless to Money and Documents, which are open already; only Compliance
  // is new, as it has answers now.
  company.inside(openWhatIsUsed)
  expect((await state('rafi')).sections.compliance.open).toBe(true)
  // what it said then needn't be said again
  expect((await state()).sections.basics.open).toBe(true)
})
