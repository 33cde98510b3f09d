/*
 * Tests the profile calls from outside, through rpc as different members of a staffed company: who
 * sees and changes what, names, sealed details, managers, the directory and pictures. Before each
 * test a new company is opened and an owner fills in Rafi's details, so he is the person most
 * checks are about. Refusals are compared by the short word that `outcome` gives, such as
 * 'forbidden' or 'error'. Where a rule concerns what is stored, `company.inside` reads or writes
 * the records directly.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ProfileChanges } from '../../../model/people/profile'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { Disclosures, logFileDisclosure } from '../disclosures'
import { People } from '../people'

const NID = '1998269254321'

let company: StaffedCompany
// Filled in through people.update itself, so every test starts with plain, contact and identity
// details saved the way a form would save them. A fresh company each time lets tests change
// anything without disturbing the next.
beforeEach(async () => {
  company = openStaffedCompany()
  await company.as('ayesha').rpc('people.update', company.ids.rafi, {
    jobTitle: 'Cutter',
    phone: '01712345678',
    presentAddress: 'Gazipur',
    payBasis: 'Monthly salary',
    legalName: 'Md. Rafiqul Islam',
    nid: NID,
    emergencyContacts: [{ name: 'Rehana', relation: 'Mother', phone: '01700000000' }],
  })
})
afterEach(() => company.close())

/**
 * The keys that come and go with the scope. The others, such as name and job title, are expected
 * in every scope.
 */
const WHOLE = ['phone', 'emergency', 'presentAddress', 'payBasis', 'sensitive']
test.each([
  ['ayesha', 'all', WHOLE],
  ['farhana', 'all', WHOLE],
  ['tanvir', 'manager', ['phone', 'emergency']],
  ['nila', 'manager', ['phone', 'emergency']],
  ['rafi', 'self', WHOLE],
  ['lipi', 'directory', []],
])('%s gets Rafi in the scope "%s", and no more of him', async (who, scope, seen) => {
  const profile = await company.as(who).rpc('people.get', company.ids.rafi)
  expect(profile).toMatchObject({ scope, name: 'Rafi Islam', jobTitle: 'Cutter', reportsTo: 'Tanvir Ahmed' })
  // Filtering WHOLE by what is present checks both sides at once: a key missing from `seen` must
  // really be absent, not just empty.
  expect(WHOLE.filter(key => key in profile)).toEqual(seen)
  // Searched as text, so the full number would be found however deep it was nested, even for those
  // with the scope "all".
  expect(JSON.stringify(profile)).not.toContain(NID)
})

// Each row is one update of Rafi. A row is refused as a whole: he may change his phone, yet the
// same phone together with an nid is forbidden. 'forbidden' stands for a missing right and 'error'
// for a value that doesn't hold, such as month 13, a nine-digit nid or a manager who is Rafi
// himself. The last row needs its cast because `role` is no profile field, and the strict schema
// turns it down.
test.each<[string, ProfileChanges, string]>([
  ['rafi', { phone: '01800000000', gender: 'Male' }, 'saved'],
  ['rafi', { jobTitle: 'Director' }, 'forbidden'],
  ['rafi', { phone: '01800000000', nid: '1234567890' }, 'forbidden'],
  ['tanvir', { phone: '01800000000' }, 'forbidden'],
  ['lipi', { emergencyContacts: [] }, 'forbidden'],
  ['farhana', { team: 'Line 2', startDate: '2026-01-04', nid: '1234567890' }, 'saved'],
  ['farhana', { nid: '123456789' }, 'error'],
  ['farhana', { tin: '1234 5678 901' }, 'error'],
  ['farhana', { dateOfBirth: '2098-04-17' }, 'error'],
  ['farhana', { payBasis: 'Daily wage' }, 'forbidden'],
  ['farhana', { email: 'farhana@meghna.test' }, 'forbidden'],
  ['farhana', { worksLeads: 'Yes' }, 'forbidden'],
  ['ayesha', { payBasis: 'Daily wage', worksLeads: 'Yes', email: 'Rafi.New@mail.test' }, 'saved'],
  ['ayesha', { email: 'lipi@meghna.test' }, 'error'],
  ['ayesha', { startDate: '2026-13-01' }, 'error'],
  ['ayesha', { startDate: '0026-12-01' }, 'error'],
  ['ayesha', { phone: 'abc' }, 'error'],
  ['farhana', { reportsTo: 'nila das', alsoReportsTo: 'Lipi Akter' }, 'saved'],
  ['ayesha', { reportsTo: 'Rafi Islam' }, 'error'],
  ['ayesha', { role: 'owner' } as ProfileChanges, 'error'],
])('%s changes %j of Rafi: %s', async (who, changes, expected) => {
  // Both readings are made by an owner, who sees the whole profile. A refused change that was half
  // saved would therefore show up as a difference.
  const before = await company.as('ayesha').rpc('people.get', company.ids.rafi)
  const saved = company.as(who).rpc('people.update', company.ids.rafi, changes)
  expect(await outcome(saved.then(() => 'saved'))).toBe(expected)
  const after = await company.as('ayesha').rpc('people.get', company.ids.rafi)
  if (expected !== 'saved') expect(after).toEqual(before)
  else expect(after).not.toEqual(before)
})

// The steps build on each other, since what is saved in one still holds in the next.
test('nobody but an owner changes their own work or name, or puts anybody above an owner; nor does anybody in a circle', async () => {
  const { farhana, ayesha, nila, lipi } = company.ids
  const as = (who: string, whom: string, changes: ProfileChanges) =>
    outcome(
      company
        .as(who)
        .rpc('people.update', whom, changes)
        .then(() => 'saved'),
    )
  expect(await as('farhana', farhana, { startDate: '2020-01-01' })).toBe('forbidden')
  expect(await as('farhana', farhana, { reportsTo: 'Lipi Akter' })).toBe('forbidden')
  expect(await outcome(company.as('farhana').rpc('people.rename', farhana, 'Ayesha Rahman'))).toBe(
    'forbidden',
  )
  // An admin who may place other people still can't say whom an owner reports to; the owner
  // herself can, in the next step.
  expect(await as('farhana', ayesha, { alsoReportsTo: 'Nila Das' })).toBe('forbidden')
  expect(await as('ayesha', ayesha, { alsoReportsTo: 'Nila Das', startDate: '2020-01-01' })).toBe('saved')
  // Tanvir is below Nila by now, so putting her under him would close a circle. Lipi isn't above
  // him, so the same change is saved for her.
  expect(await as('farhana', nila, { reportsTo: 'Tanvir Ahmed' })).toBe('error')
  expect(await as('farhana', lipi, { reportsTo: 'Tanvir Ahmed' })).toBe('saved')
})

test('a colleague’s exact name is given to somebody else only where that is meant', async () => {
  const admin = company.as('farhana')
  const rename = (name: string, isMeant?: true) =>
    outcome(admin.rpc('people.rename', company.ids.rafi, name, isMeant).then(({ name }) => name))
  // Inviting is a second way to bring in a name, so it has to stop at the same check as renaming
  // does.
  const invite = (isMeant?: true) =>
    outcome(
      company
        .as('tanvir')
        .rpc('people.invite', { name: 'Nila  Das', email: 'other@mail.test', fn: 'Sales', isMeant })
        .then(() => 'invited'),
    )
  // Doubled spaces and small letters don't make a name different.
  expect([await rename('ayesha  rahman'), await invite()]).toEqual(['namesake', 'namesake'])
  // with a letter of another alphabet, one that doesn't show, an accent, and a capital i for an l
  for (const name of ['Аyesha Rahmаn', 'Ayesha\u3164Rah\u200bman', 'Ayésha Rahman.', 'Nila Das', 'NiIa Das'])
    expect([name, await rename(name)]).toEqual([name, 'namesake'])
  // The same names pass once isMeant is given. Rafi then gets his old name back without it, as
  // nobody else bears that name.
  expect([await rename('Ayesha Rahman', true), await invite(true)]).toEqual(['Ayesha Rahman', 'invited'])
  expect(await rename('Rafi Islam')).toBe('Rafi Islam')
})

test('a sealed value is masked, stays when a form leaves it empty, and shows in full with a reason that is kept', async () => {
  const { ayesha, farhana, rafi } = company.ids
  const admin = company.as('farhana')
  // The empty nid stands for a form field left blank: the stored number has to survive while
  // `father` is saved beside it.
  const { sensitive } = await admin.rpc('people.update', rafi, { nid: '', father: 'Karim' })
  // Only the last four digits show, so 1998269254321 becomes '•••• 4321'.
  expect(sensitive).toMatchObject({ legalName: 'Md. Rafiqul Islam', nid: '•••• 4321', father: 'Karim' })

  // Too short a reason and too low a role are both refused, and neither attempt may appear in the
  // log read further down.
  await expect(admin.rpc('people.reveal', rafi, 'nid', ' no ')).rejects.toThrow('Say in a few words why.')
  await expect(company.as('tanvir').rpc('people.reveal', rafi, 'nid', 'Tax return')).rejects.toThrow(/access/)
  expect(await admin.rpc('people.reveal', rafi, 'nid', 'Tax return')).toEqual({ value: NID })
  // The owner looks on as farhana here, yet the log must name the owner as the viewer.
  await company.as('ayesha', { as: farhana }).rpc('people.reveal', rafi, 'nid', 'Looking on')
  await admin.rpc('people.update', rafi, { dateOfBirth: '1998-04-17' })
  // Reads the birth date as `who` sees it, or as `who` sees it while viewing as somebody else.
  const bornAsSeen = async (who: string, as?: string) =>
    (await company.as(who, as ? { as } : {}).rpc('people.get', rafi)).sensitive?.dateOfBirth
  expect(await bornAsSeen('rafi')).toBe('1998-04-17')
  // Rafi reads his own date in full, but an admin gets it masked, and so does an owner viewing as
  // him: taking his view doesn't open what is his alone.
  expect([await bornAsSeen('farhana'), await bornAsSeen('ayesha', rafi)]).toEqual(['••••', '••••'])
  const log = company.inside(call => call.records(Disclosures).find({ person: rafi }))
  expect(log.map(({ viewer, what, reason }) => [viewer, what, reason])).toEqual([
    [farhana, 'nid', 'Tax return'],
    [ayesha, 'nid', 'Looking on'],
  ])
  // One entry written for two people. Rafi's list must hold it next to his two reveals, which
  // makes three.
  company.inside(call => logFileDisclosure(call, [rafi, farhana], 'Account number', 'Bank file'))
  const { items } = await admin.rpc('people.disclosures', rafi, {})
  // Sorted, so the order of the answer isn't tested. The stored key 'nid' comes back as its label,
  // while a text such as 'Account number' stays as it was written.
  expect(items.map(({ what, reason }) => `${what}: ${reason}`).sort()).toEqual([
    ...['Account number: Bank file', 'NID number: Looking on', 'NID number: Tax return'],
  ])
  expect(await outcome(company.as('tanvir').rpc('people.disclosures', rafi, {}))).toBe('forbidden')
})

test('two people of one name keep their own rights, and are told apart where a name has to do', async () => {
  const rahim = (email: string, jobTitle: string) =>
    company.add({ name: 'Md Rahim', email, jobTitle, role: 'manager' }).id
  // The id is kept because the name alone can't find him any more; the last line of this test
  // needs it.
  const first = rahim('one@meghna.test', 'Supervisor')
  rahim('two@meghna.test', 'Supervisor')
  const admin = company.as('farhana')
  // The job title tells them apart first. As both are supervisors, the second gets a number too.
  expect((await admin.rpc('people.boot')).team.map(({ name }) => name)).toEqual(
    expect.arrayContaining(['Md Rahim (Supervisor)', 'Md Rahim (Supervisor 2)']),
  )
  // The bare name is refused both as a person to open and as a manager to report to. The second
  // refusal points to the list that has the longer names.
  await expect(admin.rpc('people.get', 'Md Rahim')).rejects.toThrow(/More than one/)
  await expect(admin.rpc('people.update', company.ids.lipi, { reportsTo: 'Md Rahim' })).rejects.toThrow(
    /list/,
  )

  await admin.rpc('people.update', company.ids.lipi, { reportsTo: 'Md Rahim (Supervisor)' })
  // Only the one who was named gains the scope "manager" over Lipi. The other has the same name,
  // title and role, and still sees her as any colleague would.
  const scopes = ['one@meghna.test', 'two@meghna.test'].map(async email => {
    const { scope } = await company.as(email).rpc('people.get', company.ids.lipi)
    return scope
  })
  expect(await Promise.all(scopes)).toEqual(['manager', 'directory'])
  expect((await admin.rpc('people.get', first)).jobTitle).toBe('Supervisor')
})

test('only those who can approve are offered as managers, and those who have a team already', async () => {
  const { rafi, lipi } = company.ids
  // Keeps the ids of those marked with `leads`, the ones offered as managers; the empty array
  // drops the rest.
  const offered = async () =>
    (await company.as('farhana').rpc('people.boot')).team.flatMap(({ id, leads }) => (leads ? id : []))
  expect(await offered()).toContain(company.ids.tanvir)
  expect(await offered()).not.toContain(rafi)
  // Having somebody report to him is enough: Rafi is offered from then on, with no change to his
  // role.
  await company.as('farhana').rpc('people.update', lipi, { reportsTo: rafi })
  expect(await offered()).toContain(rafi)
})

test('the directory holds an address only where the caller may see it, and nobody who was taken off', async () => {
  const { rafi, tanvir } = company.ids
  // Written straight into the record, so the test covers how the directory reads a removal and not
  // how one is made.
  company.inside(call => {
    const removed = { status: 'Active', notReal: true, by: '', at: '' } as const
    call.records(People).change(company.ids.lipi, { status: 'Left', removed })
  })
  const rows = await company.as('tanvir').rpc('people.dir')
  expect(rows.map(row => row.name)).not.toContain('Lipi Akter')
  // Tanvir sees two addresses, his own and that of Rafi, who reports to him. The other rows are
  // there without one.
  expect(rows.filter(row => row.email).map(row => row.id)).toEqual([rafi, tanvir])
  expect(await outcome(company.as('adnan').rpc('people.dir'))).toBe('forbidden')
})

test('a photo is a real picture, shows on request, and gives way to the figure', async () => {
  const rafi = company.as('rafi')
  const face = async () => (await rafi.rpc('people.faces')).people.find(({ id }) => id === company.ids.rafi)
  // SVG markup under a JPEG's name and type is refused, so what the file holds counts and not just
  // what is claimed of it. The empty first argument means the caller.
  await expect(
    rafi.rpc('people.upload', '', 'photo', 'me.jpg', btoa('<svg/>'), 'image/jpeg'),
  ).rejects.toThrow(/kind/)
  await rafi.rpc('people.upload', '', 'photo', 'me.jpg', PNG, 'image/jpeg')
  expect(await face()).toMatchObject({ hasPhoto: true, photo: expect.stringMatching(/^\/f\//) })
  await rafi.rpc('people.avatar', '', { hair: 'variant01', use: 'figure' })
  // Compared exactly: `photo` must be gone while hasPhoto stays true, so the picture is kept and
  // can be chosen again.
  expect(await face()).toEqual({
    id: company.ids.rafi,
    name: 'Rafi Islam',
    g: '',
    hasPhoto: true,
    fig: { hair: 'variant01', use: 'figure' },
  })
  // Managing somebody isn't enough to change their picture, not even to clear their figure.
  await expect(company.as('tanvir').rpc('people.avatar', company.ids.rafi, null)).rejects.toThrow(/picture/)
})

/**
 * Declared below its use, which works because test bodies run only after the whole module has
 * loaded.
 */
const PNG = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='
