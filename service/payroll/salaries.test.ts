/*
 * Plays a month's salaries through from pay profiles to mailed slips, by the same calls that a
 * client makes. A fresh company is opened before each test, and Tanvir and Lipi get access to
 * payroll in it, because whoever saved a sheet can't approve it and a second person has to. Most
 * tests start from savedMonth, which leaves a saved sheet for Rahim and Salma, and then change,
 * approve or void it. Sheets, lines and approvals carry the state their sender last saw, so the
 * order of saves and loads within a test matters.
 */
import { readSheet } from 'read-excel-file/node'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { PayDocOrder } from '../../model/payroll/pay-documents'
import type { PayProfileDraft } from '../../model/payroll/pay-profile'
import { PAY_HEADS } from '../../model/payroll/salary-line'
import type { SheetLineDraft } from '../../model/payroll/salary-month'
import type { Sent, SentMonth } from '../../model/payroll/short-names'
import { Documents } from '../documents'
import { saveCompanyPapers } from '../kernel/company-details'
import { mail } from '../kernel/mail'
import { People } from '../people'
import { openStaffedCompany, outcome, type StaffedCompany, trySkill } from '../testing'

/**
 * November has 30 days, on which the half month further down relies, and belongs to the income
 * year that is asked for as 2026-07.
 */
const MONTH = '2026-11'
let company: StaffedCompany
// Rafi is left out on purpose: the first test needs somebody who is refused.
beforeEach(() => {
  company = openStaffedCompany()
  for (const who of [company.ids.tanvir, company.ids.lipi])
    company.inside(call => call.records(People).change(who, { compliance: ['payroll'] }))
})
afterEach(() => company.close())

/**
 * The shape of a sheet or profile asks for every head, so those not named are filled with 0.
 * Naming basic alone therefore also sets house rent to 0.
 */
const heads = (some: object) =>
  ({
    ...Object.fromEntries(Object.keys(PAY_HEADS).map(head => [head, 0])),
    ...some,
  }) as Sent<PayProfileDraft>['a']

/**
 * An empty id makes it a new profile. Unless a test says otherwise, it earns 30,000 + 15,000 =
 * 45,000 and has neither a TIN nor an email address, which later tests count on for Salma.
 */
const profile = (name: string, more: Partial<Sent<PayProfileDraft>> = {}): Sent<PayProfileDraft> => ({
  ...{
    id: '',
    person: '',
    name,
    tin: '',
    a: heads({ basic: 30_000, hra: 15_000 }),
    cm: '',
    thr: '',
    inv: '',
  },
  ...{
    start: '',
    etds: true,
    st: 'Active',
    email: '',
    desig: '',
    sid: '',
    bank: '',
    acct: '',
    pfe: 0,
    loan: 0,
  },
  ...more,
})

const load = (who = 'tanvir') => company.as(who).rpc('legacy:apiPayLoad', MONTH)
/**
 * Sends a loaded line back with its id and rev, so that the save is measured against what was
 * loaded.
 */
const draft = (
  line: SentMonth['lines'][number],
  more: Partial<Sent<SheetLineDraft>> = {},
): Sent<SheetLineDraft> => ({
  ...line,
  ...more,
})

/** A month with two people, saved by Tanvir. */
async function savedMonth() {
  await company
    .as('tanvir')
    .rpc('legacy:apiPayEmpSave', [profile('Rahim', { tin: '123412341234' }), profile('Salma')])
  // Profiles have to be saved before this load, which then proposes a line for both of them. Run 0
  // says that no sheet of this month was saved yet.
  const { lines } = await load()
  return company
    .as('tanvir')
    .rpc('legacy:apiPaySave', MONTH, { run: 0, lines: lines.map(line => draft(line)), off: [], make: false })
}

/** By Lipi, who had no hand in it. */
const approve = async () => {
  // Loads again just before approving, since seq moves on with changes to the sheet and an older
  // one ends in a conflict.
  const { run } = await load('lipi')
  return company.as('lipi').rpc('payroll.approve', MONTH, run?.seq ?? 0)
}

test('only those with access to salaries see any, and nobody sees a whole TIN without a reason that is kept', async () => {
  // Rafi has no payroll access and is refused outright. Tanvir has it and still gets the last four
  // digits alone; the whole number takes a separate call with a reason.
  await savedMonth()
  expect(await outcome(load('rafi'))).toBe('forbidden')
  const rahim = (await load()).emps.find(({ name }) => name === 'Rahim')
  expect(rahim?.tin).toBe('•••• 1234')
  const shown = await company.as('tanvir').rpc('legacy:apiPayReveal', rahim?.id ?? '', 'Filing their return')
  expect(shown.tin).toBe('123412341234')
})

test('two people on one sheet never undo each other’s work', async () => {
  const { lines, run } = await savedMonth()
  const [rahim, salma] = lines as unknown as [Sent<SheetLineDraft>, Sent<SheetLineDraft>]
  // Sends one line and leaves the other out, which doesn't remove it: a line is taken off by
  // naming it in `off`. The lines stay those of the first load, so their rev grows old as others
  // save.
  const save = (who: string, line: Sent<SheetLineDraft>, more: Partial<Sent<SheetLineDraft>>) =>
    company.as(who).rpc('legacy:apiPaySave', MONTH, {
      run: run?.run ?? 0,
      lines: [{ ...line, ...more }],
      off: [],
      make: false,
    })
  await save('lipi', salma, { loan: 500 })
  // seen before Lipi's save, and about somebody else
  await save('tanvir', rahim, { a: heads({ basic: 31_000 }) })
  // Tanvir's copy of Salma's line is from before Lipi's loan of 500, so his 100 is refused. His
  // save of Rahim went through although it was just as old, because lines are compared one by one.
  expect(await outcome(save('tanvir', salma, { loan: 100 }))).toBe('conflict')
  const now = await load()
  expect(now.lines.map(({ a, loan }) => [a.basic, loan])).toEqual([
    [31_000, 0],
    [30_000, 500],
  ])
  // Salma's rev as it is after Lipi's save. Removal has to name the current one too.
  const [, { id, rev }] = now.lines as [unknown, Sent<SheetLineDraft>]
  const sheet = { run: 1, lines: [], off: [{ id, rev }], make: false }
  await company.as('lipi').rpc('legacy:apiPaySave', MONTH, sheet)
  // The rev is right this time, yet the line is gone. The save fails and says who took it off,
  // where it might have brought her back unnoticed.
  await expect(save('tanvir', salma, { rev, loan: 100 })).rejects.toThrow('took Salma off this month')
})

test('where tax was deposited is not typed over by somebody who still saw nothing there', async () => {
  // `was` is what the sender saw before typing, by default an empty field.
  const save = (who: string, no: string, was = { no: '', date: '' }) =>
    company.as(who).rpc('legacy:apiPayChallanSave', [{ m: MONTH, no, date: '', was }])
  await save('lipi', 'A-1')
  // Tanvir still believes the field to be empty while it says A-1. Once he sends A-1 as what he
  // saw, his longer text is taken.
  await expect(save('tanvir', 'A-7')).rejects.toThrow('it says A-1 now')
  const { ch } = await save('tanvir', 'A-1, A-7', { no: 'A-1', date: '' })
  expect(Object.values(ch)[0]?.[MONTH]?.no).toBe('A-1, A-7')
})

test('a month is approved by somebody else once all is answered, then locked, reopened with a reason and voided', async () => {
  const { lines, run } = await savedMonth()
  const [rahim] = lines
  // The bonus is 5000 and just 3000 of it is explained, which leaves 2000 open and raises the
  // question that blocks approval.
  const bonus = {
    ...(rahim as Sent<SheetLineDraft>),
    a: heads({ basic: 30_000, bonus: 5000 }),
    bs: { fest: 3000 },
    loan: 700,
  }
  const saved = await company
    .as('tanvir')
    .rpc('legacy:apiPaySave', MONTH, { run: run?.run ?? 0, lines: [bonus], off: [], make: false })
  const approve = (who: string, seq: number) => company.as(who).rpc('payroll.approve', MONTH, seq)
  expect(saved.run).toMatchObject({ can: { allowed: false }, blockers: [{ kind: 'bonus', name: 'Rahim' }] })
  // Two refusals for different reasons: Tanvir saved this sheet himself, and Lipi could approve it
  // but for the open question.
  const seq = saved.run?.seq ?? 0
  expect(await outcome(approve('tanvir', seq))).toBe('forbidden')
  expect(await outcome(approve('lipi', seq))).toBe('error')
  const id = rahim?.id ?? ''
  // 3000 + 2000 make up the whole bonus of 5000, so nothing is left to ask. Answering also moves
  // seq on, which is why approving with the one from before is a conflict.
  const answered = await company
    .as('lipi')
    .rpc('payroll.classify', MONTH, [{ id, bs: { fest: 3000, comm: 2000 } }], '', seq)
  expect(await outcome(approve('lipi', seq))).toBe('conflict')
  expect(await approve('lipi', answered.seq)).toEqual({ self: false })
  const locked = await load()
  expect(locked.run).toMatchObject({ status: 'approved', approvedBy: expect.stringContaining('Lipi') })
  // Basic 30,000 and bonus 5000 less the loan of 700 make 34,300, from which the tax still goes
  // off. House rent is 0 here, as `heads` fills it in.
  expect(locked.lines[0]?.net).toBe(34_300 - Number(locked.lines[0]?.tax))
  const change = { run: 1, lines: [bonus], off: [], make: false }
  expect(await outcome(company.as('tanvir').rpc('legacy:apiPaySave', MONTH, change))).toBe('error')

  // Reopening goes through the general undo and keeps its reason with the run. Voiding comes after
  // it and is more than Lipi may do, though she could approve.
  await company.as('ayesha').rpc('undo.now', 'payroll.approval', MONTH, 'A bonus was forgotten')
  expect((await load()).run).toMatchObject({ status: 'reopened', reopenReason: 'A bonus was forgotten' })
  const voidAs = (who: string) => company.as(who).rpc('payroll.void', MONTH, 'The wrong month')
  expect(await outcome(voidAs('lipi'))).toBe('forbidden')
  await voidAs('ayesha')
  // The same save that failed on the locked sheet now fails because its run was voided, and the
  // message tells the two apart.
  await expect(company.as('tanvir').rpc('legacy:apiPaySave', MONTH, change)).rejects.toThrow(
    'voided meanwhile',
  )
  const voided = await load()
  expect(voided).toMatchObject({
    saved: false,
    run: { status: 'void', voids: [{ run: 1, reason: 'The wrong month' }] },
  })
  // A voided month leaves the income year without rows, while its history stays.
  expect((await company.as('tanvir').rpc('legacy:apiPayYear', '2026-07')).rows).toEqual([])
  const { items } = await company.as('tanvir').rpc('payroll.history', MONTH)
  // One save is from savedMonth and one from the bonus. The refused attempts left no entry. Both
  // lists are sorted because the order isn't what is tested.
  expect(items.map(({ action }) => action).sort()).toEqual(
    ['save', 'save', 'classify', 'approve', 'reopen', 'void'].sort(),
  )
})

test('who bears somebody’s pay is answered with the other questions, for all at once', async () => {
  // The department is there before the month is saved, and then both people raise the question who
  // bears their pay.
  const [dept] = await company.as('ayesha').rpc('people.depts.save', { name: 'Sewing', headId: '' })
  const saved = await savedMonth()
  expect(saved.run?.blockers).toHaveLength(2)
  // Answers name the department by its id; the lines loaded afterwards show its name.
  const answers = saved.lines.map(({ id }) => ({ id, dept: dept?.id }))
  await company.as('lipi').rpc('payroll.classify', MONTH, answers, '', saved.run?.seq ?? 0)
  const { lines, run } = await load()
  expect(run?.blockers).toEqual([])
  expect(lines.map(line => line.dept)).toEqual(['Sewing', 'Sewing'])
})

test('somebody who joins midway is paid for their days, and who left isn’t paid', async () => {
  const { rafi, nila } = company.ids
  // Rafi starts on 16 November and is there for 15 of 30 days. Nila's last day is in October, so
  // no day of November is hers.
  company.inside(call => {
    call.records(People).change(rafi, { startDate: '2026-11-16' })
    call.records(People).change(nila, { startDate: '2020-01-01', lastDay: '2026-10-31' })
  })
  const { emps } = await load()
  const paid = emps
    .filter(({ person }) => person === rafi || person === nila)
    .map(one => ({ ...one, a: heads({ basic: 30_000, hra: 15_000 }) }))
  await company.as('tanvir').rpc('legacy:apiPayEmpSave', paid)
  const { lines } = await load()
  // Half of 30,000 is 15,000 and half of 15,000 is 7500. The list has to match in length as well,
  // which proves that Nila has no line.
  expect(lines).toMatchObject([{ part: '15 of 30 days', a: { basic: 15_000, hra: 7500 } }])
})

test('a TIN may be typed in Bangla, and a profile that was saved follows a promotion', async () => {
  const { rafi } = company.ids
  const titled = (jobTitle: string) => company.inside(call => call.records(People).change(rafi, { jobTitle }))
  titled('Officer')
  // Loads anew at each call, so the second use sees what the promotion changed.
  const theirs = async () =>
    (await load()).emps.find(({ person }) => person === rafi) as Sent<PayProfileDraft>
  // The digits read 1234 5678 9012 and come back masked in Latin ones, the spaces gone. The title
  // was saved as Officer with this profile and still follows the new one.
  const typed = { ...(await theirs()), tin: '১২৩৪ ৫৬৭৮ ৯০১২' }
  await company.as('tanvir').rpc('legacy:apiPayEmpSave', [typed])
  titled('Senior officer')
  expect(await theirs()).toMatchObject({ tin: '•••• 9012', desig: 'Senior officer' })
})

test('the tax office gets a file of one heading row and one person', async () => {
  const { lines } = await savedMonth()
  // The first line is Rahim's, who has a TIN. Salma, the second, has none, and her file is refused
  // for it at the end.
  const file = await company.as('tanvir').rpc('legacy:apiPayEtds', lines[0]?.id ?? '', MONTH)
  const rows = await readSheet(Buffer.from(file.b64, 'base64'))
  expect(rows).toHaveLength(2)
  expect(rows[1]?.slice(0, 3)).toEqual(['Rahim', '123412341234', 30_000])
  // With a profile given, the year narrows both its rows and its list of people to that one.
  const own = await company.as('tanvir').rpc('legacy:apiPayYear', '2026-07', lines[0]?.id)
  expect([own.rows, own.emps].map(list => list.map(({ name }) => name))).toEqual([['Rahim'], ['Rahim']])
  await expect(company.as('tanvir').rpc('legacy:apiPayEtds', lines[1]?.id ?? '', MONTH)).rejects.toThrow(
    'TIN',
  )
})

test('everybody with an address gets their slip once, also when it is sent again', async () => {
  await savedMonth()
  const { emps } = await load()
  const rahim = emps.find(({ name }) => name === 'Rahim') as Sent<PayProfileDraft>
  // Rahim alone gets an address, so Salma stands for those to whom nothing can be sent.
  await company.as('ayesha').rpc('legacy:apiPayEmpSave', [{ ...rahim, email: 'rahim@example.com' }])
  const order = { per: MONTH, paid: '2026-12-01', date: '2026-12-01', seal: true }
  await approve()
  await company.as('tanvir').rpc('payroll.slips.send', order)
  // Slips go out as later work, which runs when time passes. Without this the states would be read
  // too early.
  await company.pass({ minutes: 1 })
  const outcomes = async () =>
    (await company.as('tanvir').rpc('payroll.slips.state', MONTH)).people.map(({ outcome: how }) => how)
  // No mail server is set up yet, so the slip counts as filed and not as sent. Salma's state stays
  // empty.
  expect(await outcomes()).toEqual(['filed', ''])
  expect((await trySkill(company, 'ayesha', 'salary_slips_sent', { month: MONTH }))?.text).toMatch(
    /^1 of 2 pay slips .*\n- .*: no address to send it to\n\*\*These have theirs:\*\* Rahim\.$/,
  )
  expect(company.lastMail('rahim@example.com')).toContain('Pay slip')
  // Rahim has his and Salma can't get one, so there is nobody left to send to and the order fails.
  expect(await outcome(company.as('tanvir').rpc('payroll.slips.send', order))).toBe('error')
  // whoever was paid otherwise in the end gets another, and nobody else
  await company.as('ayesha').rpc('payroll.void', MONTH, 'The bonus was missing')
  const { lines } = await load()
  // Rahim now earns 40,000 where it was 45,000, as his house rent falls to 0. Salma's line stays
  // as it was.
  const raised = lines.map(line => draft(line, line.name === 'Rahim' ? { a: heads({ basic: 40_000 }) } : {}))
  await company.as('tanvir').rpc('legacy:apiPaySave', MONTH, { run: 1, lines: raised, off: [], make: false })
  await approve()
  await company.as('tanvir').rpc('payroll.slips.send', order)
  await company.pass({ minutes: 1 })
  // One mail for each of the two sheets, but a single slip that still holds: the earlier one was
  // withdrawn.
  expect(company.mailsTo('rahim@example.com')).toHaveLength(2)
  const filed = await company.as('ayesha').rpc('documents.list', { q: 'Pay slip' })
  expect(filed.items.filter(({ withdrawn }) => !withdrawn)).toHaveLength(1)
  expect(await outcome(company.as('tanvir').rpc('payroll.slips.send', order))).toBe('error')

  // none of them left: once there is a mail server, they can
  company.office.settings.smtp = 'smtp://localhost:1'
  // What was merely filed no longer counts as done once a server is there, so the same order is
  // taken again.
  expect(await outcomes()).toEqual(['', ''])
  await company.as('tanvir').rpc('payroll.slips.send', order)
  await company.pass({ minutes: 1 })
  expect(await outcomes()).toEqual(['sent', ''])
  expect(await outcome(company.as('tanvir').rpc('payroll.slips.send', order))).toBe('error')
})

test('a company mails slips to so many strangers a day, and no address of its own choice with them', async () => {
  // The phone has words before its number, the address is a web address and the name is a message.
  // The mail's text must carry none of it to somebody outside.
  company.inside(call => saveCompanyPapers(call, { phone: 'Call 01712-345678', address: 'bkash-help.com' }))
  const stranger = profile('You won: bkash-help.com', { email: 'victim@mail.test' })
  const { emps } = await company.as('ayesha').rpc('legacy:apiPayEmpSave', [stranger])
  const { lines } = await load()
  await company.as('tanvir').rpc('legacy:apiPaySave', MONTH, { run: 0, lines, off: [], make: false })
  await approve()
  const id = emps.at(-1)?.id ?? ''
  const order = { kind: 'slip', id, per: MONTH, paid: '', date: '2026-12-01', seal: true, to: '', pur: '' }
  const send = () => company.as('tanvir').rpc('legacy:apiPaySend', order as PayDocOrder)
  await send()
  await company.pass({ seconds: 1 })
  // Cuts off the attached PDF, so that the checks below are about the headers and text of the mail
  // alone.
  const [head = ''] = company.lastMail('victim@mail.test').split('Content-Type: application/pdf')
  expect(head).toContain('Dear Sir or Madam')
  expect(head).not.toContain('bkash-help')
  await company.pass({ minutes: 1 })
  const [slip] = company.inside(call => call.records(Documents).find({ status: 'filed', type: 'payslip' }))
  // The words by which the slip is found hold its month, but neither the name nor the phone
  // number.
  expect(slip?.words).toContain('november')
  expect(slip?.words).not.toMatch(/bkash|help|345678/)
  // Each mail is a call of its own, so the limit has to count across calls.
  const sendOthers = () => {
    for (let count = 0; count < 200; count++)
      company.inside(call => mail(call, { to: 'another@mail.test', subject: 'You won', lines: [] }))
  }
  expect(sendOthers).toThrow('outside within a day')
  // The slip falls under the same daily limit as the other mails and is told to wait.
  expect(await outcome(send())).toBe('wait')
})
