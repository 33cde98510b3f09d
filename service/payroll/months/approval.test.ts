/*
 * Tests who may approve a month's salaries, and what an approval then holds fast. Most of it turns
 * on one rule: pay is approved by somebody other than whoever prepared it or raised their own,
 * unless nobody else is left. The rest checks that slips, departments and the bank file keep to
 * what was approved until the month is opened again. In the helpers, Farhana saves and Ayesha, an
 * owner, approves unless a test names somebody else. The tests move the company's clock where it
 * matters which of two changes came first.
 */
import { readSheet } from 'read-excel-file/node'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import type { Sent } from '../../../model/payroll/short-names'
import type { PayoutAccount } from '../../../model/people/payout'
import { Departments, People } from '../../people'
import { outcome } from '../../testing'
import { shownPaidAs } from '../profiles/paid-as'
import { disclosuresOf, lineOf, openPayingCompany, type PayingCompany } from '../testing'
import { approvedSalaries } from './approved-salaries'

const MONTH = '2026-11'
/**
 * A bank account with nothing filled in. Tests lay the fields that they care about over it, so
 * that a whole account is sent each time.
 */
const NO_ACCOUNT: PayoutAccount = {
  ...{ method: 'bank', mfsProvider: '', mfsNumber: '', accountName: 'Theirs' },
  ...{ bank: '', branch: '', routing: '', accountNumber: '' },
}

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/**
 * Loads the month anew at each call, because what the run says under can depends on who is asking.
 */
const runOf = async (who = 'ayesha') => (await company.load(MONTH, who)).run
/**
 * The newest entry comes first, so [0] is what was done last.
 */
const history = async () => (await company.as('ayesha').rpc('payroll.history', MONTH)).items

const waitingFor = async (who: string) =>
  (await company.as(who).rpc('projects.mywork')).waiting.map(({ text }) => text)

/** Saves the month with these changes to Rafi's line. */
const saveRafi = (change: object, who = 'farhana') =>
  company.save(
    MONTH,
    lines => lines.map(line => (line.name === 'Rafi Islam' ? { ...line, ...change } : line)),
    who,
  )

// Farhana prepares the month, so Ayesha alone is asked. Once Farhana has lost her access, Ayesha
// changes a line and is the only one left: she may approve her own work, and the answer, the run
// and the history each mark it.
test('who prepared a month approves it only where nobody else can, and it says so', async () => {
  await company.save(MONTH)
  expect(await company.as('farhana').rpc('payroll.requestApproval', MONTH)).toEqual({
    asked: ['Ayesha Rahman'],
  })
  const { items } = await company.as('ayesha').rpc('notify.list', 1)
  const words = 'Farhana Akter asks you to approve the salaries of November 2026'
  expect(items[0]?.text).toBe(words)
  expect(await waitingFor('ayesha')).toEqual([words])
  // Whoever prepared the month isn't reminded of it, since they couldn't approve it.
  expect(await waitingFor('farhana')).toEqual([])

  // Leaves nobody but Ayesha who may approve. With Farhana still there, the month would have
  // somebody else to wait for.
  company.inside(call => call.records(People).change(company.ids.farhana, { compliance: [] }))
  await saveRafi({ loan: 100 }, 'ayesha')
  expect((await runOf())?.can).toMatchObject({ allowed: true, self: true, ask: false })
  expect(await company.approve(MONTH)).toEqual({ self: true })
  expect(await runOf()).toMatchObject({ selfApproved: true })
  expect(await waitingFor('ayesha')).toEqual([])
  expect((await history())[0]).toMatchObject({ action: 'approve', self: true })
})

// Three ways to take approving away from Farhana: she may only look at salaries, payroll is off
// for her, or that single right is denied. In each case Ayesha, who saved the month herself, must
// get through instead of being told to wait for Farhana.
test.each([
  { areas: { payroll: 'view' as const }, deny: [] },
  { areas: { payroll: 'off' as const }, deny: [] },
  { areas: {}, deny: ['payroll.approve'] },
])('a month waits for nobody who may not approve it: %j', async rules => {
  await company.as('ayesha').rpc('people.access.rules', company.ids.farhana, rules)
  await company.save(MONTH, undefined, 'ayesha')
  expect(await company.approve(MONTH)).toEqual({ self: true })
})

// Farhana saved the month and Ayesha changed the loan, so neither is free of it. Farhana is sent
// on to the owner, and the owner's approval is marked as self.
test('where everybody with access had a hand in a month, an owner approves it, marked as alone', async () => {
  await company.save(MONTH)
  await saveRafi({ loan: 100 }, 'ayesha')
  expect((await runOf('farhana'))?.can).toMatchObject({ allowed: false, ask: true })
  await expect(company.approve(MONTH, 'farhana')).rejects.toThrow('somebody else approves it: Ayesha Rahman')
  expect(await company.approve(MONTH)).toEqual({ self: true })
  // it still waits for somebody who hasn't seen it
  await company.as('ayesha').rpc('undo.now', 'payroll.approval', MONTH, 'The loan was wrong')
  expect((await runOf())?.can).toMatchObject({ allowed: true, self: true })
})

// Opening a month again doesn't wipe out who prepared it: Farhana is still refused while it stands
// as she left it. After Ayesha's loan of 100 there is something of somebody else's to approve, and
// Farhana may. Her own loan of 200 shuts her out again.
test('who prepared a month doesn’t approve it as it was once it is opened again, but what others put right', async () => {
  await company.save(MONTH)
  await company.approve(MONTH)
  const reopen = () => company.as('ayesha').rpc('undo.now', 'payroll.approval', MONTH, 'It pays too much')
  await reopen()
  await expect(company.approve(MONTH, 'farhana')).rejects.toThrow('somebody else approves it: Ayesha Rahman')
  await saveRafi({ loan: 100 }, 'ayesha')
  expect(await company.approve(MONTH, 'farhana')).toEqual({ self: false })
  await reopen()
  await saveRafi({ loan: 200 })
  await expect(company.approve(MONTH, 'farhana')).rejects.toThrow('somebody else approves it: Ayesha Rahman')
})

test('of two who open a month again at once, one is told that it is open', async () => {
  await company.save(MONTH)
  await company.approve(MONTH)
  const reopen = () => company.as('ayesha').rpc('undo.now', 'payroll.approval', MONTH, 'It pays too much')
  // Both calls start before either has ended, and allSettled keeps the refusal from failing the
  // test. The outcomes are sorted because either call may win.
  const settled = await Promise.allSettled([reopen(), reopen()])
  expect(settled.map(({ status }) => status).sort()).toEqual(['fulfilled', 'rejected'])
  expect((await history()).filter(({ action }) => action === 'reopen')).toHaveLength(1)
})

// Ayesha first sets a repayment of 2,000. In the first case Lipi leaves that alone and gives
// herself an extra 90,000; in the second she drops the repayment to 0, which also leaves her with
// more.
test.each([
  [90_000, 2_000],
  [0, 0],
])(
  'whoever sets an extra %d and a repayment of %d for themselves waits for somebody else to approve it once',
  async (np, loan) => {
    const { lipi } = company.ids
    company.inside(call => call.records(People).change(lipi, { compliance: ['payroll'] }))
    const own = (await company.load(MONTH)).emps.find(({ person }) => person === lipi) as Sent<PayProfile>
    await company.as('ayesha').rpc('legacy:apiPayEmpSave', [{ ...own, loan: 2_000 }])
    await company.save('2026-10')
    await company.pass({ minutes: 1 })
    // The profile was read before Ayesha's change, which raised its revision by one. Sent with the
    // old number, it would be taken for a change to something outdated.
    const changes = { loan, rev: own.rev + 1, a: { ...own.a, np } }
    await company.as('lipi').rpc('legacy:apiPayEmpSave', [{ ...own, ...changes }])
    await company.pass({ minutes: 1 })
    // a sheet from before has nothing of it, whoever approves that now
    await company.approve('2026-10')
    await company.save(MONTH)
    await expect(company.approve(MONTH, 'lipi')).rejects.toThrow('somebody else approves it: Ayesha Rahman')
    // This is the first approved sheet with what Lipi set for herself. Now that somebody else has
    // passed it, she may approve December, which holds the same pay.
    await company.approve(MONTH)
    await company.save('2026-12')
    expect(await company.approve('2026-12', 'lipi')).toEqual({ self: false })
  },
)

// 5,000 moves from house rent to basic, so the sum of the parts stays as it was. It needs
// another's approval all the same. Ayesha saves both months, so that nothing but the profile can
// stand in Farhana's way.
test('whoever makes more of their own graded pay basic waits for somebody else to approve it once', async () => {
  const own = (await company.load(MONTH)).emps.find(({ name }) => name === 'Farhana Akter')
  const { a, ...profile } = own as Sent<PayProfile>
  const parts = { ...a, basic: Number(a.basic) + 5000, hra: Number(a.hra) - 5000 }
  await company.as('farhana').rpc('legacy:apiPayEmpSave', [{ ...profile, a: parts }])
  await company.pass({ minutes: 1 })
  await company.save(MONTH, undefined, 'ayesha')
  await expect(company.approve(MONTH, 'farhana')).rejects.toThrow('somebody else approves it: Ayesha Rahman')
  await company.approve(MONTH)
  await company.save('2026-12', undefined, 'ayesha')
  expect(await company.approve('2026-12', 'farhana')).toEqual({ self: false })
})

// Lipi sets an extra 90,000 in her profile but keeps it out of sight: she is missing from
// November's sheet, and December's has her old pay. Ayesha approves both without having met the
// new figure, so it still counts as unseen when January brings it.
test('whoever pays themselves less for one month hasn’t shown anybody what they set for the next', async () => {
  const { lipi } = company.ids
  company.inside(call => call.records(People).change(lipi, { compliance: ['payroll'] }))
  const own = (await company.load(MONTH)).emps.find(({ person }) => person === lipi) as Sent<PayProfile>
  const set = { ...own, a: { ...own.a, np: 90_000 }, thr: 9_000_000 }
  await company.as('lipi').rpc('legacy:apiPayEmpSave', [set])
  await company.pass({ minutes: 1 })
  // off the sheet, then on it as before
  await company.save(MONTH, lines => lines.filter(({ id }) => id !== own.id), 'lipi')
  await company.approve(MONTH)
  const asBefore = { a: own.a, thr: '' }
  await company.save(
    '2026-12',
    lines => lines.map(line => (line.id === own.id ? { ...line, ...asBefore } : line)),
    'lipi',
  )
  await company.approve('2026-12')
  await company.save('2027-01')
  await expect(company.approve('2027-01', 'lipi')).rejects.toThrow('somebody else approves it: Ayesha Rahman')
})

test('whoever raises themselves doesn’t approve it because others changed something else of their pay', async () => {
  const { farhana } = company.ids
  // Read anew before each change, since every save gives the profile another revision.
  const own = async () =>
    (await company.load(MONTH)).emps.find(({ person }) => person === farhana) as Sent<PayProfile>
  const change = async (who: string, changes: Partial<Sent<PayProfile>>) => {
    await company.as(who).rpc('legacy:apiPayEmpSave', [{ ...(await own()), ...changes }])
    await company.pass({ minutes: 1 })
  }
  await change('farhana', { a: { ...(await own()).a, basic: 150_000 } })
  // Now the latest change to the profile is Ayesha's, but of the loan alone. Were only the last
  // hand looked at, Farhana could approve her own basic of 150,000.
  await change('ayesha', { loan: 500 })
  await company.save(MONTH, undefined, 'ayesha')
  await expect(company.approve(MONTH, 'farhana')).rejects.toThrow('somebody else approves it: Ayesha Rahman')
  await company.approve(MONTH)
  // what others add later doesn't bring it back
  await change('ayesha', { loan: 0, a: { ...(await own()).a, np: 700 } })
  await company.save('2026-12', undefined, 'ayesha')
  expect(await company.approve('2026-12', 'farhana')).toEqual({ self: false })
})

test('what somebody makes of their own bonus, or of what others said, is approved by others', async () => {
  const { lipi, rafi } = company.ids
  company.inside(call => call.records(People).change(lipi, { compliance: ['payroll'] }))
  const { emps } = await company.load(MONTH)
  const [own, others] = [lipi, rafi].map(id => emps.find(({ person }) => person === id)?.id ?? '')
  const withBonus = (bs: object) =>
    company.save(MONTH, lines => lines.map(line => ({ ...line, a: { ...line.a, bonus: 5_000 }, bs })))
  // Lipi says that the bonus on one line is for performance; the answer is whether she may still
  // approve the month afterwards. The run is loaded first because classifying needs the number of
  // the state that was seen.
  const maySettle = async (id = '') => {
    const { run } = await company.load(MONTH, 'lipi')
    await company.as('lipi').rpc('payroll.classify', MONTH, [{ id, bs: { perf: 5_000 } }], '', run?.seq ?? 0)
    return (await company.load(MONTH, 'lipi')).run?.can.allowed
  }
  await withBonus({})
  // The order matters. Settling somebody else's bonus leaves Lipi free to approve, while settling
  // her own doesn't, and that would hold for whatever came after it.
  expect([await maySettle(others), await maySettle(own)]).toEqual([true, false])
  // Begins the month anew, so that what Lipi said of her own bonus no longer counts and the next
  // refusal can come only from the advance.
  await company.as('ayesha').rpc('payroll.void', MONTH, 'Once more')
  // an advance would be given back
  await withBonus({ adv: 5_000 })
  expect(await maySettle(others)).toBe(false)
})

test('an approval is of what was on the screen, with every question answered', async () => {
  const { a } = lineOf(await company.load(MONTH), 'Rafi')
  const { run: seen } = await saveRafi({ a: { ...a, bonus: 5_000, pf: 2_000 } })
  // The bonus of 5,000 has no kind yet, and the 2,000 for funds aren't divided. Each is a question
  // that holds up the approval.
  expect(seen?.blockers.map(({ kind }) => kind)).toEqual(['bonus', 'funds'])
  await expect(company.approve(MONTH)).rejects.toThrow('2 questions to answer')

  const owner = company.as('ayesha')
  const classify = (answer: object, seq = 0) =>
    owner.rpc('payroll.classify', MONTH, [{ id: 'EMP-0005', ...answer }], 'pf', seq)
  await expect(classify({}, 1)).rejects.toThrow('This has changed since you saw it')
  // The funds go to pf except for what is named: 2,000 less 500 for gf leaves 1,500. The seq that
  // comes back is outdated as soon as the loan is saved, so the approval below is refused with it.
  // The answers themselves outlast that save, or the month couldn't be approved afterwards.
  const { seq } = await classify({ bs: { fest: 5_000 }, fs: { gf: 500 } }, seen?.seq)
  await saveRafi({ loan: 300 })
  await expect(owner.rpc('payroll.approve', MONTH, seq)).rejects.toThrow('This has changed since you saw it')
  await company.approve(MONTH)
  expect(company.inside(call => approvedSalaries(call, MONTH))).toMatchObject({ fund: 0, companyFund: 2_000 })
  expect((await history()).map(({ by, action }) => [by, action])).toEqual([
    ['Ayesha Rahman', 'approve'],
    ['Farhana Akter', 'save'],
    ['Ayesha Rahman', 'classify'],
    ['Farhana Akter', 'save'],
  ])
  // The third newest entry is the classifying. Its changes tell the bonus moving from unclassified
  // to festival, and the funds by their parts.
  expect((await history())[2]?.changes).toEqual([
    {
      name: 'Rafi Islam',
      before: { bonus_unc: 5_000 },
      after: { bonus_fest: 5_000, pf_pf: 1_500, pf_gf: 500 },
    },
  ])
})

test('an approved month keeps its departments, and opens again only with a reason', async () => {
  const [sales, stores] = company.inside(call =>
    ['Sales', 'Stores'].map(name => call.records(Departments).add({ name, headId: '' }).id),
  ) as [string, string]
  await company.save(MONTH)
  const { run } = await company.load(MONTH)
  // Once the company has departments, the sheet also asks which of them bears each person's cost.
  expect(run?.blockers.every(({ kind }) => kind === 'dept')).toBe(true)
  const farhana = company.as('farhana')
  for (const { emp } of run?.blockers ?? []) await farhana.rpc('payroll.costDept', emp, { dept: sales })
  // answering doesn't make what was reviewed another month
  await company.as('ayesha').rpc('payroll.approve', MONTH, run?.seq ?? 0)
  // Shares are in hundredths of a percent: 2,500 and 7,500 make 10,000, which is 100%. The second
  // part alone comes to 75% and is refused.
  const split = [
    { dept: sales, bp: 2_500 },
    { dept: stores, bp: 7_500 },
  ]
  const share = (parts: typeof split) =>
    farhana.rpc('payroll.costDept', 'EMP-0005', { dept: '', split: parts })
  await expect(share(split.slice(1))).rejects.toThrow('must add up to 100%')
  await share(split)
  // November was approved while Rafi's cost was borne by Sales and stays so. December isn't
  // approved and follows the new split.
  expect(lineOf(await company.load(MONTH), 'Rafi').dept).toBe('Sales')
  expect(lineOf(await company.load('2026-12'), 'Rafi').dept).toBe('Sales 25%, Stores 75%')

  // Farhana isn't an owner, so she can only ask. The run then names Ayesha, who agreed, as the one
  // who opened it, with the reason that Farhana gave.
  expect(await farhana.rpc('undo.plan', 'payroll.approval', MONTH)).toMatchObject({ can: 'ask' })
  await farhana.rpc('undo.ask', 'payroll.approval', MONTH, 'Rafi worked overtime')
  const [asked] = (await company.as('ayesha').rpc('undo.list')).items
  await company.as('ayesha').rpc('undo.approve', asked?.id ?? '')
  expect(await runOf()).toMatchObject({
    status: 'reopened',
    reopenedBy: 'Ayesha Rahman',
    reopenReason: 'Rafi worked overtime',
  })
  await saveRafi({ loan: 0, cm: 'Corrected' })
  await company.approve(MONTH)
  expect(await runOf()).toMatchObject({ status: 'approved', version: 2 })
})

// Everybody has moved to Stores before December is even saved. December still goes to Sales, where
// they were during it, and January to Stores.
test('a month is borne by the department that somebody was in then, however late it is approved', async () => {
  const everybodyIn = (name: string) =>
    company.inside(call => {
      const { id } = call.records(Departments).add({ name, headId: '' })
      for (const person of Object.values(company.ids))
        call.records(People).change(person, { departmentIds: [id] })
    })
  everybodyIn('Sales')
  await company.pass({ days: 33 })
  everybodyIn('Stores')
  await company.save('2026-12')
  await company.approve('2026-12')
  const [december, january] = [await company.load('2026-12'), await company.load('2027-01')]
  expect([lineOf(december, 'Rafi').dept, lineOf(january, 'Rafi').dept]).toEqual(['Sales', 'Stores'])
})

// Saving the same TIN again isn't a change, so seq stays. The second number ends in 0117 like the
// first: comparing the last digits alone would miss it. The history tells that the TIN changed but
// not what it is, and an approval of the earlier state is refused.
test('another TIN is a change that is told and approved, also one that ends alike', async () => {
  await saveRafi({ tin: '481200350117' })
  const { run: seen } = await company.load(MONTH)
  await saveRafi({ tin: '481200350117' })
  expect((await runOf())?.seq).toBe(seen?.seq)
  await expect(saveRafi({ tin: '999999990117' })).rejects.toThrow('Only an owner can change it')
  await saveRafi({ tin: '999999990117' }, 'ayesha')
  expect((await history())[0]?.changes).toMatchObject([{ name: 'Rafi Islam', tin: true }])
  await expect(company.as('ayesha').rpc('payroll.approve', MONTH, seen?.seq ?? 0)).rejects.toThrow(
    'This has changed since you saw it',
  )
})

test('the slip of an approved month tells as what somebody was paid then, and where to', async () => {
  const month = '2026-12'
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  const order = {
    kind: 'slip',
    per: month,
    paid: '',
    date: '2027-01-02',
    seal: false,
    to: '',
    pur: '',
  } as const
  // Changes both the job and the account, and returns a function that makes the slip only when
  // called. The bank's name gives each account its own number: City Bank has 9 letters and spaces,
  // so 91502004410001, and Prime Bank has 10, so 101502004410001.
  const change = async (jobTitle: string, bank: string) => {
    company.inside(call => call.records(People).change(rafi, { jobTitle }))
    const { emps } = await company.load(month)
    const profile = emps.find(({ person }) => person === rafi) as Sent<PayProfile>
    await owner.rpc('legacy:apiPayEmpSave', [{ ...profile, bank, acct: `${bank.length}1502004410001` }])
    return async () =>
      JSON.stringify((await owner.rpc('legacy:apiPayDoc', { ...order, id: profile.id })).paper)
  }
  await change('Clerk', 'City Bank')
  await company.pass({ days: 32 })
  await company.save(month)
  await company.approve(month)
  const slip = await change('Manager', 'Prime Bank')
  expect(await slip()).toMatch(/Clerk.*City Bank/)
  // While the month is open nothing is held fast, so the slip tells the job and the account of
  // now.
  await owner.rpc('undo.now', 'payroll.approval', month, 'They were paid elsewhere')
  expect(await slip()).toMatch(/Manager.*Prime Bank/)
})

// 1712345678 has ten digits; the 0 is put in front when the number is shown, and the stored record
// stays as it is.
test('months that were approved without the first 0 of a wallet pay it in full', () => {
  const { account } = company.inside(call => {
    const paid = { designation: '', bank: 'bKash', account: call.seal('1712345678'), accountShown: '' }
    return shownPaidAs(call, paid, 'whole')
  })
  expect(account).toBe('01712345678')
})

test('the bank file pays what was approved, to where it was approved, and tells whom it can’t pay', async () => {
  const { rafi } = company.ids
  const rafiOf = async () => (await company.load('2026-11')).emps.find(({ person }) => person === rafi)
  const payInto = async (acct: string) => {
    const profile = (await rafiOf()) as Sent<PayProfile>
    await company.as('ayesha').rpc('legacy:apiPayEmpSave', [{ ...profile, bank: 'City Bank', acct }])
  }
  await payInto('0011112222')
  await company.save('2026-11', lines => lines.map(line => ({ ...line, tax: 1000 })))
  const file = () => company.as('farhana').rpc('payroll.bank.file', '2026-11')
  await expect(file()).rejects.toThrow('Approve this month first')
  await company.approve('2026-11')
  await payInto('0033334444')
  const { b64, unpaid } = await file()
  const [, ...rows] = await readSheet(Buffer.from(b64, 'base64'))
  // 42,000 less the tax of 1,000. The account is the one from before the approval, with its zeros
  // in front, although the profile says 0033334444 by now. The three others on the sheet have no
  // account and are counted as unpaid.
  expect(rows).toEqual([['Rafi Islam', 'City Bank', null, '0011112222', 41_000, 'Salary November 2026']])
  expect(unpaid).toBe(3)
  const seen = disclosuresOf(company, rafi)
  expect(seen.at(-1)).toMatchObject({ viewer: company.ids.farhana, reason: 'Bank file, November 2026' })

  // an owner who only looks through somebody's eyes has seen them as well
  await company
    .as('ayesha')
    .rpc('legacy:apiPayEmpSave', [{ ...((await rafiOf()) as Sent<PayProfile>), tin: '123456789012' }])
  // Ayesha works as Farhana here, but the log has to name Ayesha, whose eyes saw the numbers. The
  // TIN was saved just before, because an eTDS file is refused without one.
  const looking = company.as('ayesha', { as: company.ids.farhana })
  await looking.rpc('payroll.bank.file', '2026-11')
  await looking.rpc('legacy:apiPayEtds', (await rafiOf())?.id ?? '', '2026-11')
  const seenSince = disclosuresOf(company, rafi).slice(seen.length)
  expect(seenSince.map(({ viewer, what }) => [viewer, what])).toEqual([
    [company.ids.ayesha, 'Account number'],
    [company.ids.ayesha, 'TIN'],
  ])

  // who may look at salaries alone sees no number in full, in a file either
  const onlyLooks = { areas: { payroll: 'view' as const }, deny: [] }
  await company.as('ayesha').rpc('people.access.rules', company.ids.farhana, onlyLooks)
  // The lines still load for somebody who may only look; it is the files with whole numbers that
  // are refused.
  expect((await company.as('farhana').rpc('legacy:apiPayLoad', '2026-11')).lines).not.toEqual([])
  expect(await outcome(file())).toBe('forbidden')
  const etds = company.as('farhana').rpc('legacy:apiPayEtds', (await rafiOf())?.id ?? '', '2026-11')
  expect(await outcome(etds)).toBe('forbidden')
})

test('the bank file names the branch each account is at, and pays wallets on a sheet of their own', async () => {
  // An account goes the whole way here: its owner asks for it, Farhana verifies it, Ayesha
  // approves it, and 72 hours pass before the test goes on.
  const payInto = async (who: 'rafi' | 'lipi', account: Partial<PayoutAccount>) => {
    const theirs = { ...NO_ACCOUNT, ...account }
    const [change] = await company.as(who).rpc('people.payout.request', '', theirs)
    await company.as('farhana').rpc('people.payout.verify', change?.id ?? '', 'Called them')
    await company.as('ayesha').rpc('people.payout.approve', change?.id ?? '')
    await company.pass({ hours: 72 })
  }
  const sheet = async (name: string) => {
    const { b64 } = await company.as('farhana').rpc('payroll.bank.file', MONTH)
    return (await readSheet(Buffer.from(b64, 'base64'), name)).slice(1)
  }
  const bank = { method: 'bank', bank: 'City Bank', branch: 'Gazipur', accountNumber: '0011112222' } as const
  await payInto('rafi', { ...bank, routing: '225330404' })
  await payInto('lipi', { method: 'mfs', mfsProvider: 'bKash', mfsNumber: '+8801712345678' })
  await company.save(MONTH)
  await company.approve(MONTH)
  const about = 'Salary November 2026'
  const atTheBank = (routing: string) => [
    ['Rafi Islam', 'City Bank, Gazipur', routing, '0011112222', 42_000, about],
  ]
  expect(await sheet('Bank accounts')).toEqual(atTheBank('225330404'))
  // The wallet was given as +8801712345678 and is paid in the local form, with the 0 and without
  // the country code.
  expect(await sheet('Wallets')).toEqual([['Lipi Akter', 'bKash', '01712345678', 42_000, about]])

  // a wrong routing number is put right also in what was approved; another account isn't
  await payInto('rafi', { ...bank, routing: '225330417' })
  expect(await sheet('Bank accounts')).toEqual(atTheBank('225330417'))
  // With another account in the profile, its routing number says nothing about the approved one.
  // The file goes back to 225330404, so the correction to 225330417 was read from the profile and
  // not written into the approved month.
  await payInto('rafi', { ...bank, accountNumber: '00990099', routing: '100000000' })
  expect(await sheet('Bank accounts')).toEqual(atTheBank('225330404'))
})

test('putting one person’s month right changes nobody else’s slip, and the bank file begins with what changed', async () => {
  const { rafi, lipi, tanvir } = company.ids
  const owner = company.as('ayesha')
  const profileOf = async (person: string) =>
    (await company.load(MONTH)).emps.find(one => one.person === person) as Sent<PayProfile>
  const payInto = async (person: string, bank: string, acct: string) =>
    owner.rpc('legacy:apiPayEmpSave', [{ ...(await profileOf(person)), bank, acct }])
  const reopen = () => owner.rpc('undo.now', 'payroll.approval', MONTH, 'Something was forgotten')
  const sheet = async (name: string) => {
    const { b64 } = await company.as('farhana').rpc('payroll.bank.file', MONTH)
    // Without the heading row, and sorted, so that the expected rows stand in order of name.
    return (await readSheet(Buffer.from(b64, 'base64'), name)).slice(1).sort()
  }
  // Rafi gets account 000, Lipi 001 and Tanvir 002.
  for (const [at, who] of [rafi, lipi, tanvir].entries()) await payInto(who, 'City Bank', `00${at}`)
  await company.save(MONTH, lines => lines.filter(({ name }) => !name.startsWith('Farhana')))
  await company.approve(MONTH)
  // Lipi changes her bank while the month is approved. That must not reach this month's file or
  // slip, even though the month is opened later for the sake of others.
  await payInto(lipi, 'Prime Bank', '771')

  await reopen()
  await company.save(MONTH, lines =>
    lines.flatMap(line =>
      line.name.startsWith('Tanvir') ? [] : line.name.startsWith('Rafi') ? { ...line, loan: 500 } : line,
    ),
  )
  // Leaving Tanvir out of the saved lines didn't remove him: his line is still found. He has to be
  // taken off by name, with the revision that was seen.
  const tanvirs = lineOf(await company.load(MONTH), 'Tanvir')
  const off = { run: 1, lines: [], off: [{ id: tanvirs.id, rev: tanvirs.rev }], make: false }
  await company.as('farhana').rpc('legacy:apiPaySave', MONTH, off)
  await company.approve(MONTH)
  // The amounts are what is paid now, what was approved before, and the difference. Rafi's loan of
  // 500 makes 41,500 of 42,000, Tanvir falls to 0, and Lipi isn't listed because nothing of hers
  // changed.
  expect(await sheet('What changed')).toEqual([
    ['Rafi Islam', 'City Bank', null, '000', 41_500, 42_000, -500, null],
    ['Tanvir Ahmed', 'City Bank', null, '002', 0, 42_000, -42_000, null],
  ])
  expect(await sheet('Everybody')).toEqual([
    ['Lipi Akter', 'City Bank', null, '001', 42_000, 'Salary November 2026'],
    ['Rafi Islam', 'City Bank', null, '000', 41_500, 'Salary November 2026'],
  ])
  const order = {
    kind: 'slip',
    per: MONTH,
    paid: '',
    date: '2026-12-02',
    seal: false,
    to: '',
    pur: '',
  } as const
  const { paper } = await owner.rpc('legacy:apiPayDoc', { ...order, id: (await profileOf(lipi)).id })
  expect(JSON.stringify(paper)).toContain('City Bank')

  // what is put right while the month is open holds, also where somebody is paid
  await reopen()
  await payInto(lipi, 'Dutch Bank', '990')
  await payInto(rafi, '', '')
  await company.approve(MONTH)
  // The comparison is with the approval just before, so Rafi has 41,500 on both sides and not the
  // 42,000 of the first. No amount differs, but the accounts do, and the last cell tells the
  // earlier one.
  expect(await sheet('What changed')).toEqual([
    ['Lipi Akter', 'Dutch Bank', null, '990', 42_000, 42_000, 0, 'City Bank, 001'],
    ['Rafi Islam', null, null, null, 41_500, 41_500, 0, 'City Bank, 000'],
  ])
  expect(await sheet('Everybody')).toEqual([
    ['Lipi Akter', 'Dutch Bank', null, '990', 42_000, 'Salary November 2026'],
    ['Rafi Islam', 'Without an account', null, null, 41_500, 'Salary November 2026'],
  ])

  await reopen()
  await company.approve(MONTH)
  // Approved again without a change, the sheet says so in its first cell; the seven others of that
  // row are empty.
  expect(await sheet('What changed')).toEqual([
    ['Nothing: everybody is paid as they were before', ...Array(7).fill(null)],
  ])
})
