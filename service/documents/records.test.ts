/*
 * Runs the records, documents, search and people calls against a fresh test company, to pin down
 * who sees, adds, moves and withdraws the papers of one member's record. Each test signs in as
 * people of different standing towards that member: the member, an admin, managers above, and
 * outsiders. Most steps go through the same calls as a client would make; papers are filed or
 * altered directly in the store where a test needs a state without its usual route. Later steps
 * within a test build on earlier ones, so their order matters.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { FolderChange, RecordUpload } from '../../model/documents/records'
import { Files } from '../kernel/files/stored-file'
import { openTestCompany, type TestCompany } from '../testing'
import { Documents } from './documents'
import { fileDocument } from './file-document'
import { giveFilesToDocuments } from './older-files'

let company: TestCompany
/**
 * Set anew before each test. The helpers below read it as a default when they are called, so they
 * get the id of the current company's member.
 */
let rafi: string
/** Rafi reports to Tanvir, who reports to Nila. */
beforeEach(() => {
  company = openTestCompany()
  company.add({ name: 'Farhana Akter', role: 'admin' })
  const { id: nila } = company.add({ name: 'Nila Das', role: 'manager' })
  const { id: tanvir } = company.add({ name: 'Tanvir Ahmed', role: 'manager', managerId: nila })
  rafi = company.add({ name: 'Rafi Islam', role: 'member', managerId: tanvir }).id
  // This member and the guest have no managerId and manage nobody here, so they stand outside the
  // line above the record.
  company.add({ name: 'Lipi Akter', role: 'member' })
  company.add({ name: 'Adnan Siddiqui', role: 'guest' })
})
afterEach(() => company.close())

/** The code of a refusal. */
const refused = (call: Promise<unknown>) =>
  call.then(
    () => '',
    error => error.code as string,
  )

/**
 * Begins like a real PDF, while the text makes the bytes differ: two papers with the same text
 * count as the same file.
 */
const pdf = (text: string) => Buffer.from(`%PDF-1.4 ${text}`).toString('base64')

/**
 * The changes come last and win over the defaults. Without another b64, a second upload for the
 * same person sends the same bytes and is answered as a duplicate unless force is set.
 */
const upload = (who: string, changes: Partial<RecordUpload> = {}) =>
  company.as(who).rpc('records.upload', {
    personId: rafi,
    folder: 'certificates',
    name: 'scan.pdf',
    mime: 'application/pdf',
    b64: `data:application/pdf;base64,${pdf('one')}`,
    title: 'Forklift licence',
    force: false,
    ...changes,
  })

const record = (who: string, of = rafi) => company.as(who).rpc('records.boot', of)
const titles = async (who: string) => (await record(who)).items.map(({ title }) => title).sort()
/**
 * Relies on the record listing its latest paper first, and throws on an empty record so that a
 * test fails with a clear reason.
 */
const newest = async (who = 'farhana') => {
  const [file] = (await record(who)).items
  if (!file) throw new Error('The record is empty')
  return file
}

test('each sees their part of a record, and opens nothing beyond it', async () => {
  company.inside(call => {
    const paper = { personId: rafi, module: 'people' } as const
    fileDocument(call, { ...paper, type: 'payslip', title: 'June' })
    fileDocument(call, { ...paper, type: 'warning', title: 'Late again' })
  })
  // The clock moves on so that the upload is later than the two filed papers, and newest() below
  // picks it.
  await company.pass({ minutes: 1 })
  await upload('farhana')

  const all = ['Forklift licence', 'June', 'Late again']
  expect(await titles('ayesha')).toEqual(all)
  expect(await titles('rafi')).toEqual(all)
  // Two steps up the line, a manager gets the warning but neither the payslip nor the uploaded
  // certificate; total and folders shrink to match.
  expect(await titles('nila')).toEqual(['Late again'])
  const { folders, ...reduced } = await record('nila')
  expect(reduced).toMatchObject({ total: 1, can: { upload: false, folders: false } })
  expect(folders.map(({ key }) => key)).not.toContain('pay')
  for (const who of ['lipi', 'adnan']) expect(await refused(record(who))).toBe('forbidden')

  const { id } = await newest()
  // Even the direct manager is told notfound instead of forbidden, so the answer does not give
  // away that the paper exists.
  for (const who of ['tanvir', 'lipi'])
    expect(await refused(company.as(who).rpc('documents.open', id))).toBe('notfound')
  // The upload went in as a data URL; what comes back is the bare base64 without that prefix.
  expect(await company.as('rafi').rpc('documents.open', id)).toEqual({
    name: 'scan.pdf',
    mime: 'application/pdf',
    b64: pdf('one'),
  })
})

test('the search finds the papers that somebody may open, until they are withdrawn', async () => {
  const late = company.inside(call => {
    const paper = { personId: rafi, module: 'people' } as const
    fileDocument(call, { ...paper, type: 'payslip', title: 'Paid in June' })
    return fileDocument(call, { ...paper, type: 'warning', title: 'Late in June' }).id
  })
  const find = async (who: string) => {
    const { groups } = await company.as(who).rpc('search.all', 'june')
    return groups.flatMap(({ items }) => items.map(({ title }) => title))
  }
  expect(await find('farhana')).toEqual(['Late in June', 'Paid in June'])
  expect(await find('rafi')).toEqual(['Late in June', 'Paid in June'])
  expect(await find('nila')).toEqual(['Late in June'])
  expect([await find('lipi'), await find('adnan')]).toEqual([[], []])
  // Changes the status in the store itself, without records.withdraw, so this checks that the
  // search follows the status.
  company.inside(call => {
    call.records(Documents).change(late, {
      status: 'withdrawn',
      withdrawn: { by: '', at: call.now.toISOString(), why: 'Sent by mistake' },
    })
  })
  expect(await find('farhana')).toEqual(['Paid in June'])
})

test('a file comes in once unless somebody insists, and only where folders are shown', async () => {
  expect(await upload('rafi')).toEqual({ path: ['Training', 'Certificates'], folder: 'certificates' })
  // Same bytes under another title: the answer names the paper already there, and the new title is
  // not kept.
  expect(await upload('farhana', { title: 'Again' })).toEqual({ duplicate: { title: 'Forklift licence' } })
  expect(await upload('farhana', { title: 'Again', force: true })).toHaveProperty('path')
  // Two papers after three uploads: the one answered as a duplicate left nothing behind.
  expect(await titles('rafi')).toEqual(['Again', 'Forklift licence'])

  const page = Buffer.from('<script>alert(1)</script>').toString('base64')
  await expect(upload('rafi', { name: 'a.html', mime: 'text/html', b64: page })).rejects.toThrow(
    /kind of file/,
  )
  await expect(upload('rafi', { folder: 'nowhere' })).rejects.toThrow(/folder/)
  for (const who of ['tanvir', 'lipi']) expect(await refused(upload(who))).toBe('forbidden')
})

test('a document is moved, files itself again, gets another title and is withdrawn', async () => {
  await upload('farhana', { name: 'Passport.pdf', folder: 'id_scans', title: 'Pasport' })
  const { id } = await newest()
  const farhana = company.as('farhana')
  expect(await farhana.rpc('records.move', id, 'exit')).toEqual({ path: ['Exit'] })
  // Moving changes the folder and marks it as picked by hand, but the kind stays Passport, which
  // lets 'auto' find the way back to ID scans.
  expect(await newest()).toMatchObject({ folder: 'exit', picked: true, kindLabel: 'Passport' })
  expect(await farhana.rpc('records.move', id, 'auto')).toEqual({ path: ['Identity', 'ID scans'] })
  await farhana.rpc('documents.save', { id, title: ' Passport ' })
  expect(await newest()).toMatchObject({ title: 'Passport', folder: 'id_scans', picked: false })

  // what others added isn't theirs to change
  expect(await newest('rafi')).toMatchObject({ canMove: false, canEdit: false })
  expect(await refused(company.as('rafi').rpc('records.withdraw', id, 'Not mine'))).toBe('forbidden')
  // Two letters between spaces are too short for a reason, and the paper stays as it was for the
  // next step.
  await expect(farhana.rpc('records.withdraw', id, ' no ')).rejects.toThrow(/few words/)
  await farhana.rpc('records.withdraw', id, 'The wrong person')
  expect(await record('rafi')).toMatchObject({ total: 0, items: [] })
  expect(await refused(company.as('rafi').rpc('documents.open', id))).toBe('notfound')
  // A withdrawn paper can no longer be moved, though the admin can still open its file.
  expect(await refused(farhana.rpc('records.move', id, 'exit'))).toBe('stale')
  expect(await farhana.rpc('documents.open', id)).toMatchObject({ name: 'Passport.pdf' })
})

test('folders change for everyone, and the papers of hidden ones show above or in Other', async () => {
  await upload('farhana')
  const save = (change: FolderChange) => company.as('farhana').rpc('records.folders.save', change)
  const place = async () => (await newest()).path

  await save({ key: 'training', label: 'Learning' })
  expect(await place()).toEqual(['Learning', 'Certificates'])
  await save({ key: 'certificates', hidden: true })
  expect(await place()).toEqual(['Learning'])
  await save({ key: 'training', hidden: true })
  expect(await place()).toEqual(['Other'])
  await save({ key: 'certificates', hidden: false })
  // Certificates is visible again, but its parent is still hidden, and that alone sends the paper
  // to Other.
  expect(await place()).toEqual(['Other'])
  await save({ key: 'training', hidden: false })

  const { folders } = await save({ parent: 'training', label: 'Licences' })
  // The caller does not choose the key of a new folder, so it is looked up by the label.
  const own = folders.find(({ label }) => label === 'Licences')?.key ?? ''
  await company.as('farhana').rpc('records.move', (await newest()).id, own)
  expect(await place()).toEqual(['Learning', 'Licences'])
  // A paper in a subfolder also counts for the folder above, hence 1 for both. The arrays must
  // match in length, so this also proves that no other folder has a count.
  expect((await record('rafi')).folders.filter(({ count }) => count)).toMatchObject([
    { key: 'training', count: 1 },
    { key: own, count: 1 },
  ])

  await expect(save({ key: 'other', hidden: true })).rejects.toThrow(/stays/)
  await expect(save({ parent: own, label: 'Deeper' })).rejects.toThrow(/folders of its own/)
  expect(await refused(company.as('tanvir').rpc('records.folders.save', { parent: 'pay', label: 'x' }))).toBe(
    'forbidden',
  )
})

test('the papers of whoever never started go with them', async () => {
  const sadia = company.add({ name: 'Sadia Afrin', role: 'member', status: 'Submitted', signIn: false }).id
  await upload('farhana', { personId: sadia })
  const { id } = (await record('farhana', sadia)).items[0] ?? { id: '' }
  await company.as('ayesha').rpc('people.remove', sadia, {})
  expect(await refused(company.as('ayesha').rpc('documents.open', id))).toBe('notfound')
})

// The last value tells whether the suggestion is sure. Only the name is sent, so a camera name
// like IMG_2041.jpg can do no better than an unsure Other.
test.each([
  ['NID_front.jpg', 'id_scans', true],
  ['Offer letter Rafi.pdf', 'contracts', true],
  ['Payslip-June-2026.pdf', 'payslips', true],
  ['salary certificate.pdf', 'pay_changes', false],
  ['medical certificate.pdf', 'leave', false],
  ['IMG_2041.jpg', 'other', false],
])('%s belongs into %s', async (name, folder, sure) => {
  expect(await company.as('rafi').rpc('records.suggest', name)).toEqual({ folder, sure })
})

test.each(['sent now', 'sent to an older build'])(
  'a file %s goes with a joiner who never starts, unless it was moved to somebody else by then',
  async when => {
    const joiner = company.add({ name: 'Sadia Afrin', role: 'member', status: 'Invited' }).id
    const farhana = company.as('farhana')
    await upload('farhana', { personId: joiner, title: 'Offer' })
    // Needs bytes of its own, or it would come back as a duplicate of the offer.
    await upload('farhana', { personId: joiner, title: 'Licence', b64: pdf('two') })
    const { items } = await record('farhana', joiner)
    const licence = items.find(({ title }) => title === 'Licence')?.id ?? ''
    const file = { name: 'New.pdf', mime: 'application/pdf', b64: pdf('three') }
    const { id } = await farhana.rpc('documents.version', licence, file)
    await farhana.rpc('documents.save', { id, personId: rafi })
    // For the second case every stored file is made to belong to the joiner, New.pdf included,
    // although its document has moved on. giveFilesToDocuments has to run before the removal,
    // while those documents still exist.
    if (when !== 'sent now')
      company.inside(call => {
        for (const { id } of call.records(Files).find())
          call.records(Files).change(id, { owner: `person:${joiner}` })
        giveFilesToDocuments(call)
      })

    await farhana.rpc('people.remove', joiner)
    expect(await farhana.rpc('documents.open', id)).toMatchObject({ name: 'New.pdf' })
    expect(await farhana.rpc('documents.get', id)).toMatchObject({ title: 'Licence', canEdit: true })
    // Three files were sent, and exactly one may remain: the offer and the licence's first file
    // are gone with the joiner.
    expect(company.inside(call => call.records(Files).find())).toMatchObject([{ name: 'New.pdf' }])
  },
)
