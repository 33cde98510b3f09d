/*
 * Plays the joining of new people against a whole test company, from the invitation to the first
 * sign-in or the removal. A fresh company is opened before each test and closed after it, so no
 * person and no mail carries over. Staff act through company.as, joiners through company.with({})
 * and the key from their mailed link. The helpers build on one another: invited gives the key that
 * fillIn and sign need. Some tests set the status to Submitted directly, to reach the approval
 * without the steps.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ChangeCall } from '../../kernel/call'
import { saveCompanyPapers } from '../../kernel/company-details'
import { Files } from '../../kernel/files/stored-file'
import type { Kind } from '../../kernel/store/kind'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { Disclosures } from '../disclosures'
import { LockedFiles } from '../locked-file'
import { People } from '../people'

const EMAIL = 'sadia@mail.test'
const INVITATION = { name: 'Sadia  Afrin', email: EMAIL, fn: 'Production', title: 'Inspector' }
/**
 * Answers that step 0 accepts. The NID has 13 digits once its spaces are gone (4 + 4 + 5), one of
 * the lengths allowed, and with it the passport may stay empty.
 */
const ABOUT_YOU = {
  consent: true,
  legalName: 'Sadia Afrin',
  nameBangla: '',
  preferredName: '',
  dateOfBirth: '1998-04-17',
  gender: 'Female',
  father: '',
  mother: '',
  maritalStatus: '',
  spouse: '',
  nationality: 'Bangladeshi',
  nid: '1998 2692 54321',
  passport: '',
  bloodGroup: '',
  religion: '',
  education: '',
  lastEmployer: '',
} as const
/**
 * A row of the form that was left blank. FAMILY has one before the emergency contact and one after
 * the reference, so blank rows have to be tolerated in either place.
 */
const nobody = { name: '', relation: '', phone: '' }
const FAMILY = {
  phone: '01712345678',
  whatsapp: '',
  presentAddress: 'Uttara, Dhaka',
  permanentAddress: 'Uttara, Dhaka',
  emergency: [nobody, { name: 'Rehana', relation: 'Mother', phone: '01700000000' }],
  references: [{ name: 'Kazi Anwar', relation: 'Manager', phone: '' }, nobody],
  nominees: [],
}
/**
 * The account name has two spaces where the legal name has one, and the approver's check
 * payoutNameMatches is still expected to be true.
 */
const GET_PAID = {
  payout: {
    method: 'mfs',
    mfsProvider: 'bKash',
    mfsNumber: '01712345678',
    bank: '',
    branch: '',
    routing: '',
    accountName: 'Sadia  Afrin',
  },
  tin: '',
} as const
const PNG = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/** The key in the newest joining link that was mailed. */
async function mailedKey() {
  // The invitation is looked for after the clock has moved on a second. If the newest mail holds
  // no joining link, the key is '' and the calls that use it fail.
  await company.pass({ seconds: 1 })
  return /[?&]join=([\w.]+)/.exec(company.lastMail(EMAIL))?.[1] ?? ''
}

async function invited(by = 'farhana') {
  await company.as(by).rpc('people.invite', INVITATION)
  return mailedKey()
}

/**
 * Goes through the three steps that have to be done before signing, and returns the record as the
 * last save answers it. The optional portrait is left out, which is why has.photo is false later
 * on.
 */
async function fillIn(key: string) {
  const joiner = company.with({})
  await joiner.rpc('join.save', key, 0, ABOUT_YOU)
  for (const side of ['nidFront', 'nidBack'] as const) {
    await joiner.rpc('join.upload', key, side, 'nid.jpg', PNG, 'image/jpeg')
    // phones drop the page between the two
    expect((await joiner.rpc('join.load', key)).has[side]).toBe(true)
  }
  await joiner.rpc('join.save', key, 1, FAMILY)
  return joiner.rpc('join.save', key, 2, GET_PAID)
}

/**
 * Asks for a code, takes its six digits from the subject of the mail and signs with them. The
 * default name differs from the saved one in capitals and spacing, so each signing with it also
 * shows that neither matters.
 */
async function sign(key: string, name = 'sadia  afrin') {
  await company.with({}).rpc('join.code', key)
  const code = /Subject: (\d{6})/.exec(company.lastMail(EMAIL))?.[1] ?? ''
  return company.with({}).rpc('join.sign', key, name, code, true)
}

/**
 * The first row of the list as this person sees it, or undefined when the list holds nobody for
 * them. The tests have one joiner at a time, so the first row is enough.
 */
const joining = async (who: string) => (await company.as(who).rpc('people.joining'))[0]
/** Of another module, whose files stay its own. */
const kindOf = (call: ChangeCall, name: string) => call.modules.kinds.find(kind => kind.name === name) as Kind

/**
 * Searches by the first address. Once that has been corrected, this finds nobody and gives '', so
 * tests that change the address take the id beforehand.
 */
const idOfJoiner = () => company.inside(call => call.records(People).first({ email: EMAIL })?.id ?? '')
const continueSignIn = () => company.with({}).rpc('auth.continue', EMAIL)

test('somebody invited fills in their steps, signs, is sent back, signs again and is let in', async () => {
  const key = await invited()
  // The legal name is saved after the invitation went out, and the joiner still sees it: it is
  // looked up when the steps are opened.
  company.inside(call => saveCompanyPapers(call, { legalName: 'Meghna Trading Limited' }))
  expect(company.lastMail(EMAIL)).toContain('Farhana Akter wrote from farhana@meghna.test')
  expect(await company.with({}).rpc('join.load', key)).toMatchObject({
    step: 0,
    consent: false,
    email: EMAIL,
    // whom they agree with
    company: { name: 'Meghna Trading', legalName: 'Meghna Trading Limited' },
  })
  // A code was mailed and is right, yet the unfinished steps are what the refusal names, because
  // completeness is checked before the code.
  await expect(sign(key)).rejects.toThrow(/first three steps/)
  // Saved numbers come back with their last four digits: 1998 2692 54321 as 4321 and 01712345678
  // as 5678. The joiner's own link doesn't show them in full.
  expect(await fillIn(key)).toMatchObject({
    step: 3,
    consent: true,
    data: { s0: true, s1: true, s2: true, s3: false },
    saved: {
      legalName: 'Sadia Afrin',
      nid: '•••• 4321',
      payout: { mfsProvider: 'bKash', number: '•••• 5678' },
    },
    has: { nidFront: true, nidBack: true, photo: false },
  })
  await company.pass({ minutes: 1 })
  await sign(key)
  // While the details wait for approval, the link is refused with a sentence that says where they
  // are. That differs from 'expired', which follows once they are sent back.
  await expect(company.with({}).rpc('join.load', key)).rejects.toThrow(/with Meghna Trading/)
  // One reference counts, as the second row is blank.
  expect(await joining('farhana')).toMatchObject({
    name: 'Sadia Afrin',
    status: 'Submitted',
    step: 4,
    submittedAt: '2026-12-01',
    checks: { nidPhotos: true, payoutNameMatches: true, signed: true, references: 1 },
  })

  // Sending back ends the old link and mails a new one. Until the joiner signs again, approval is
  // refused.
  const id = idOfJoiner()
  await company.as('farhana').rpc('people.sendBack', id, ['Address'], 'Add your postcode, please.')
  expect(await outcome(company.with({}).rpc('join.load', key))).toBe('expired')
  await expect(company.as('farhana').rpc('people.approve', id, 1)).rejects.toThrow('asked to correct their')
  const newKey = await mailedKey()
  expect(await company.with({}).rpc('join.load', newKey)).toMatchObject({
    step: 3,
    sentBack: { fields: ['Address'], note: 'Add your postcode, please.' },
  })
  await company.pass({ minutes: 1 })
  // Signing works without filling in anything again: the earlier answers were kept, and step 3 is
  // where the new link opens.
  await sign(newKey)

  // Ayesha approves because Farhana sent the invitation. The revision is read after the second
  // signing, so it covers what was sent last.
  const seen = (await joining('ayesha'))?.rev
  await company.as('ayesha').rpc('people.approve', id, seen, '2019-03-01')
  await company.pass({ minutes: 1 })
  expect(company.lastMail(EMAIL)).toContain('Welcome to Meghna Trading')
  expect(await continueSignIn()).toMatchObject({ mode: 'signin' })
  // from now on their pay goes elsewhere only as colleagues' does
  expect(await outcome(company.with({}).rpc('join.save', newKey, 2, GET_PAID))).toBe('expired')
  expect(await company.as(EMAIL).rpc('people.get', '')).toMatchObject({
    status: 'Active',
    scope: 'self',
    startDate: '2019-03-01',
  })
  // Approving changed the record, so the revision that was right a moment ago is now out of date.
  expect(await outcome(company.as('farhana').rpc('people.approve', id, seen))).toBe('stale')

  // The signed agreement and both NID photos are in the new colleague's documents. Titles and
  // paths are sorted first, so the order of the list plays no part in this comparison.
  const { items } = await company.as(EMAIL).rpc('records.boot', id)
  expect(items.map(({ title, path }) => [title, ...path]).sort()).toEqual([
    ['Joining agreement', 'Employment', 'Contracts'],
    ['NID, back', 'Identity', 'ID scans'],
    ['NID, front', 'Identity', 'ID scans'],
  ])
  // Both people open all three documents, but two disclosures are expected: Farhana's looks at the
  // NID photos. Owners looking at their own papers leave no entry, and neither does the agreement.
  for (const who of [EMAIL, 'farhana'])
    for (const { id } of items) await company.as(who).rpc('documents.open', id)
  expect(company.inside(call => call.records(Disclosures).find({ person: id }))).toMatchObject([
    { what: 'NID, front', viewer: company.ids.farhana },
    { what: 'NID, back', viewer: company.ids.farhana },
  ])
})

// Whoever brought somebody in doesn't approve them while another approver is there. Sending the
// link again doesn't free the first inviter, and changing the address of somebody invited binds
// whoever changed it. Ayesha may approve her own invitation once Farhana has no sign-in, and the
// record then says that she did so alone.
test.each([
  ['farhana', 'nobody else', 'farhana', 'forbidden'],
  ['farhana', 'nobody else', 'ayesha', 'approved'],
  ['farhana', 'ayesha sends the link again', 'farhana', 'forbidden'],
  ['ayesha', 'nobody else', 'ayesha', 'forbidden'],
  ['tanvir', 'ayesha changes the address', 'ayesha', 'forbidden'],
  ['ayesha', 'farhana has no sign-in', 'ayesha', 'approved alone'],
])('%s invites somebody, %s, and %s is answered: %s', async (inviter, more, approver, expected) => {
  await company.as(inviter).rpc('people.invite', INVITATION)
  const id = idOfJoiner()
  const owner = company.as('ayesha')
  // Words in the second column choose what happens: 'again', 'address' or 'sign-in'. A row with
  // 'nobody else' matches none of them, so rewording a row can silently drop its step.
  if (more.includes('again')) await owner.rpc('people.resend', id)
  if (more.includes('address')) await owner.rpc('people.update', id, { email: 'spare@mail.test' })
  if (more.includes('sign-in')) await owner.rpc('legacy:apiTeamOff', company.ids.farhana)
  company.inside(call => call.records(People).change(id, { status: 'Submitted' }))

  // The list has to foretell the answer: waits is set just where approval would be forbidden, and
  // the badge counts the joiner just where it would succeed.
  const { rev, waits } = (await joining(approver)) ?? {}
  expect(Boolean(waits)).toBe(expected === 'forbidden')
  const { pages } = await company.as(approver).rpc('badges.summary')
  expect(pages['people.joining']).toBe(expected.startsWith('approved') ? 1 : 0)
  const approve = () => company.as(approver).rpc('people.approve', id, rev)
  // The first word of the last column is the outcome, and the rest is checked by the flag below.
  // For 'approved alone', the outcome is 'approved' and approvedAlone has to be set.
  expect(await outcome(approve().then(() => 'approved'))).toBe(expected.split(' ')[0])
  const { approvedAlone } = await owner.rpc('people.get', id)
  expect(Boolean(approvedAlone)).toBe(expected.includes('alone'))
})

test('nobody lets in what they have not seen: details that were sent back and sent again', async () => {
  const key = await invited()
  await fillIn(key)
  await sign(key)
  const seen = await joining('ayesha')
  await company.as('farhana').rpc('people.sendBack', idOfJoiner(), ['Payout account'], 'Is it yours?')
  const newKey = await mailedKey()
  // The payout number changes between the two signings, from 01712345678 to 01799999999. Approving
  // by the earlier view would let in an account that the approver hasn't seen.
  const payout = { ...GET_PAID.payout, mfsNumber: '01799999999' }
  await company.with({}).rpc('join.save', newKey, 2, { ...GET_PAID, payout })
  await sign(newKey)
  const approve = (rev?: number) => outcome(company.as('ayesha').rpc('people.approve', idOfJoiner(), rev))
  // The revision is an optional argument, but leaving it out is no way around the check: both
  // calls are refused as stale.
  expect([await approve(seen?.rev), await approve()]).toEqual(['stale', 'stale'])
})

// Spaces and hyphens are allowed in an account number: '1234 567-8901' is taken and shows 8901 at
// its end. Step 2 is saved here before steps 0 and 1, so the order of saving is free.
test('a joiner writes account numbers as their cheque book does', async () => {
  const key = await invited()
  const bank = { method: 'bank', bank: 'Shapla Bank', accountNumber: '1234 567-8901' } as const
  const payout = { ...GET_PAID.payout, ...bank }
  const { saved } = await company.with({}).rpc('join.save', key, 2, { ...GET_PAID, payout })
  expect(saved.payout).toMatchObject({ bank: 'Shapla Bank', number: '•••• 8901' })
})

test('no script fills a company with what a joiner changes', async () => {
  const joiner = company.with({})
  const key = await invited()
  // The education differs with each call, so no save repeats the one before it.
  const save = (place: number) => joiner.rpc('join.save', key, 0, { ...ABOUT_YOU, education: `${place}` })
  // Places 0 to 99 make a hundred saves that go through, and the next one is told to wait. A day
  // later saving works again, and the link is still good, as it lasts 72 hours.
  for (let place = 0; place < 100; place++) await save(place)
  await expect(save(100)).rejects.toMatchObject({ code: 'wait' })
  await company.pass({ days: 1 })
  expect((await save(101)).saved.education).toBe('101')
})

test('a joining link works for 72 hours, and a new one ends it', async () => {
  const key = await invited()
  await company.pass({ hours: 71 })
  expect(await company.with({}).rpc('join.load', key)).toBeTruthy()
  // The first link is about 71 hours old here and would still work, so it is the new link that
  // ends it, not its age.
  await company.as('farhana').rpc('people.resend', idOfJoiner())
  expect(await outcome(company.with({}).rpc('join.load', key))).toBe('expired')
  const newKey = await mailedKey()
  await company.pass({ hours: 72 })
  expect(await outcome(company.with({}).rpc('join.load', newKey))).toBe('expired')
})

// Correcting the address does two things at once: the link sent to the old address stops working,
// and a new one goes to the corrected address.
test('an invitation follows its corrected address', async () => {
  const key = await invited()
  await company.as('ayesha').rpc('people.update', idOfJoiner(), { email: 'sadia.afrin@mail.test' })
  expect(await outcome(company.with({}).rpc('join.load', key))).toBe('expired')
  await company.pass({ seconds: 1 })
  expect(company.lastMail('sadia.afrin@mail.test')).toContain('?join=')
})

test('an address that is corrected while details wait for approval is the one they sign in with, however long it takes', async () => {
  await invited()
  const [id, owner, email] = [idOfJoiner(), company.as('ayesha'), 'sadia.afrin@mail.test']
  company.inside(call => call.records(People).change(id, { status: 'Submitted' }))
  // Ayesha changes the address after the details were submitted and may still approve them. In the
  // table above she changes it before that, and is refused.
  await owner.rpc('people.update', id, { email })
  // Five days is longer than a joining link lasts. The approval has to mail a sign-in key of its
  // own, found under k= instead of join=.
  await company.pass({ days: 5 })
  await owner.rpc('people.approve', id, (await joining('ayesha'))?.rev)
  await company.pass({ seconds: 1 })
  const key = /[?&]k=([\w.]+)/.exec(company.lastMail(email))?.[1] ?? ''
  const { token } = await company.with({}).rpc('auth.key', key)
  expect((await company.with({ t: token }).rpc('boot')).me).toMatchObject({ id, email })
})

test('whoever comes back begins after the time that they worked here before', async () => {
  await invited()
  const [id, owner] = [idOfJoiner(), company.as('ayesha')]
  const formerStays = [{ from: '2024-01-07', to: '2026-06-30' }]
  company.inside(call => call.records(People).change(id, { status: 'Submitted', formerStays }))
  // The revision is read anew for each try, so the first refusal comes from the start date and not
  // from an outdated view.
  const approve = async (since: string) =>
    owner.rpc('people.approve', id, (await joining('ayesha'))?.rev, since)
  await expect(approve('2024-01-07')).rejects.toThrow('worked here until 30 Jun 2026 before')
  await approve('2026-12-01')
  expect(await owner.rpc('people.get', id)).toMatchObject({ status: 'Active', startDate: '2026-12-01' })
})

test('the address of somebody who left goes to whoever comes next once an admin says so; their record stays theirs', async () => {
  // Karim left with the very address that the invitation uses, so inviting runs into his record.
  const left = { status: 'Left', signIn: false, lastDay: '2026-11-20' } as const
  const { id } = company.add({ name: 'Karim Uddin', role: 'member', email: EMAIL, ...left })
  const [admin, manager] = [company.as('farhana'), company.as('tanvir')]
  expect(await outcome(admin.rpc('people.invite', INVITATION))).toBe('former')
  await expect(manager.rpc('people.invite', INVITATION)).rejects.toThrow('ask a People admin')
  expect(await outcome(manager.rpc('people.address.release', EMAIL))).toBe('forbidden')
  // Tanvir still works here, so his address can't be released, not even by an admin.
  expect(await outcome(admin.rpc('people.address.release', 'tanvir@meghna.test'))).toBe('error')

  await admin.rpc('people.address.release', EMAIL)
  await admin.rpc('people.invite', INVITATION)
  const key = await mailedKey()
  expect(await company.with({}).rpc('join.load', key)).toMatchObject({ title: 'Inspector' })
  // Releasing empties the address in the old record and leaves the name and the status as they
  // were.
  expect(await admin.rpc('people.get', id)).toMatchObject({ name: 'Karim Uddin', email: '', status: 'Left' })

  // he comes back, and gets no access by an address that is hers by now
  await admin.rpc('people.restore', id, { reason: 'Back from Dubai', rehire: true })
  const letIn = () => outcome(company.as('ayesha').rpc('legacy:apiTeamLink', id))
  // After his return Karim has no address, so no sign-in link can be made for him. Taking back the
  // old one is refused, as it belongs to the new joiner, and one of his own solves it.
  expect(await letIn()).toBe('error')
  expect(await outcome(company.as('ayesha').rpc('people.update', id, { email: EMAIL }))).toBe('error')
  await company.as('ayesha').rpc('people.update', id, { email: 'karim@mail.test' })
  expect(await letIn()).toBeNull()
})

test('whoever is still joining gets their link again at sign-in, or is told to wait', async () => {
  await invited()
  // The sentence shown at sign-in must not name the company, as whoever types an address may not
  // be its owner.
  expect(await continueSignIn()).toMatchObject({
    mode: 'invite',
    line: expect.not.stringContaining('Meghna'),
  })
  const key = await mailedKey()
  await fillIn(key)
  await sign(key)
  expect(await continueSignIn()).toMatchObject({ mode: 'waiting' })
})

test('who is invited to a paused company hears so by mail, and founds their own where it was closed', async () => {
  await invited()
  // The sign-in answers as before while the company is paused, and the mail tells of the pause.
  // Once the company is closed, the invitation no longer counts and the address may sign up.
  company.become('suspended')
  expect(await continueSignIn()).toMatchObject({ mode: 'invite' })
  await company.pass({ seconds: 1 })
  expect(company.lastMail(INVITATION.email)).toContain('VexoKX is paused for')
  company.become('closed')
  expect(await continueSignIn()).toMatchObject({ mode: 'signup' })
})

test('a manager invites people to their own team and sees them without what only approvers check', async () => {
  const tanvir = company.as('tanvir')
  // A manager may not set the employment type. The refused try leaves nobody behind, or the next
  // invitation to the same address would fail.
  expect(await outcome(tanvir.rpc('people.invite', { ...INVITATION, type: 'Full-time' }))).toBe('forbidden')
  // Asking for another manager isn't refused but has no effect: the joiner reports to Tanvir, who
  // invited them.
  await tanvir.rpc('people.invite', { ...INVITATION, reportsTo: 'Nila Das' })
  const row = await joining('tanvir')
  expect(row).toMatchObject({ status: 'Invited', invitedBy: 'Tanvir Ahmed', step: 0 })
  expect(row).not.toHaveProperty('checks')
  expect((await tanvir.rpc('people.get', row?.id)).reportsTo).toBe('Tanvir Ahmed')
  company.add({ name: 'Imran Khan', role: 'manager' })
  // Imran is a manager too, but the joiner isn't in his team, so his list is empty.
  expect(await joining('imran')).toBeUndefined()
  for (const who of ['lipi', 'adnan'])
    expect(await outcome(company.as(who).rpc('people.invite', INVITATION))).toBe('forbidden')
  await expect(company.as('farhana').rpc('people.invite', INVITATION)).rejects.toThrow(
    /already has this address/,
  )
})

test('managers and their team hear who joins them, and nobody else does', async () => {
  await company.as('tanvir').rpc('people.invite', INVITATION)
  const key = await mailedKey()
  await fillIn(key)
  await sign(key)
  const seen = (await joining('farhana'))?.rev
  await company.as('farhana').rpc('people.approve', idOfJoiner(), seen)
  // Other kinds of notice are left out, such as the one asking Farhana to review the details.
  const told = async (who: string) =>
    (await company.as(who).rpc('notify.list')).items.flatMap(({ kind, text }) =>
      kind === 'team' ? text : [],
    )
  for (const who of ['tanvir', 'rafi'])
    expect(await told(who)).toEqual(['Sadia Afrin joins your team as Inspector.'])
  for (const who of [EMAIL, 'nila', 'lipi', 'farhana']) expect(await told(who)).toEqual([])
})

// Step 1 of the title is place 0 in join.save. A name of spaces counts as none, 2027 lies after
// the test's own day, and 12345 has five digits.
test.each([
  [{ ...ABOUT_YOU, legalName: ' ' }, 'Add your full name as on your NID.'],
  [{ ...ABOUT_YOU, dateOfBirth: '2027-01-01' }, 'Check the year in the date of birth.'],
  [{ ...ABOUT_YOU, nid: '' }, 'Add your NID or passport number.'],
  [{ ...ABOUT_YOU, nid: '12345' }, 'An NID number has 10, 13 or 17 digits.'],
])('a joiner is told what step 1 still needs (%#)', async (answers, sentence) => {
  const key = await invited()
  await expect(company.with({}).rpc('join.save', key, 0, answers)).rejects.toThrow(sentence)
})

test('numbers typed with a Bangla keyboard are taken as numbers', async () => {
  const key = await invited()
  const joiner = company.with({})
  // Ten digits once the spaces are gone (4 + 3 + 3), which is an accepted length, so the Bangla
  // digits are counted like Latin ones.
  await joiner.rpc('join.save', key, 0, { ...ABOUT_YOU, nid: '১৯৯৮ ২৬৯ ২৫৪' })
  const emergency = [{ name: 'Rehana', relation: 'Mother', phone: '০১৭০০-০০০০০০' }]
  await joiner.rpc('join.save', key, 1, { ...FAMILY, phone: '০১৭১২৩৪৫৬৭৮', emergency })
  const payout = { ...GET_PAID.payout, mfsNumber: '০১৭১২৩৪৫৬৭৮' }
  await joiner.rpc('join.save', key, 2, { payout, tin: '১২৩৪৫৬৭৮৯০১২' })
  const { saved } = await joiner.rpc('join.load', key)
  expect(JSON.stringify(saved)).not.toMatch(/[০-৯]/)
})

test('who never started is deleted with everything they sent', async () => {
  const key = await invited()
  await fillIn(key)
  await sign(key)
  const id = idOfJoiner()
  // Farhana's look at the photo makes the disclosure that has to outlive the removal.
  const { src } = await company.as('farhana').rpc('people.photo', id, 'nidFront')
  expect(src).toMatch(/^\/f\//)
  company.inside(call => {
    // The reason holds the joiner's address, so the search through the history below also covers
    // what another module wrote about them.
    const granted = { typeId: 'annual', year: 2026, days: 2, reason: `For ${EMAIL}`, by: '', at: '' }
    call.records(kindOf(call, 'leave_adjustment')).add({ personId: id, ...granted })
  })
  await company.as('farhana').rpc('people.remove', id)

  expect(await outcome(company.with({}).rpc('join.load', key))).toBe('expired')
  company.inside(call => {
    // The second record is read when the first is gone, so this passes only if both are.
    expect(call.records(People).get(id) ?? call.records(LockedFiles).get(id)).toBeUndefined()
    expect(call.records(Files).count({ owner: `person:${id}` })).toBe(0)
    expect(call.records(kindOf(call, 'leave_adjustment')).count()).toBe(0)
    // who looked at their identity card stays told
    expect(call.records(Disclosures).find({ person: id })).toMatchObject([{ viewer: company.ids.farhana }])
    // Looks for the id and for the address inside recorded changes, since a record of another kind
    // has an id of its own.
    expect(
      call.company.db.all('SELECT * FROM history WHERE id = ? OR change LIKE ?', id, `%${EMAIL}%`),
    ).toEqual([])
  })
  expect((await company.as('farhana').rpc('notify.list')).items).toEqual([])
  await company.pass({ seconds: 1 })
  expect(company.office.accounts.companiesOf(EMAIL)).toEqual([])
  // With everything gone, the same address can be invited again without a refusal.
  await invited()
})
