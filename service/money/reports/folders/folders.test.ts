/*
 * Drives the audit folder methods through their rpc names, as the owner, another member or an
 * outsider, and looks into the archives that come out. Before each test a company gets books,
 * three costs, one paper and a folder that is already packed. Making a folder only queues its
 * archive, so time has to pass before a test reads the result. The company is shared by way of one
 * variable and made anew for each test, so no test sees what another saved.
 */
import { unzipSync } from 'fflate'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MOST_SAVED } from '../../../../model/money/audit-folders'
import { poisha } from '../../../../model/poisha'
import { contentOf } from '../../../kernel/files/receive-file'
import { Files } from '../../../kernel/files/stored-file'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../../testing'
import { addPlace, openBooks } from '../../testing'

let company: StaffedCompany
beforeEach(async () => {
  company = openStaffedCompany()
  const owner = company.as('ayesha')
  await openBooks(company, { books_from: '2026-10-10' })
  const bank = await addPlace(company)
  // Takes whole taka and posts poisha: 9000 becomes 900,000, paid from the bank for account 6090.
  const record = (amount: number, date: string) =>
    owner.rpc(
      'acc.quick.post',
      'cost',
      { place_id: bank, amount_p: poisha(amount * 100), account_id: '6090' },
      date,
      { ref: '' },
    )
  // The only one of the three costs that gets a paper; the other two are the 2 missing that the
  // first test expects.
  const { id } = await record(9000, '2026-10-12')
  await record(8000, '2026-11-02')
  await record(40, '2026-11-03')
  await owner.rpc('acc.entry.attach', id, {
    ...{ kind: 'receipt', name: 'paper.txt', mime: 'text/plain' },
    b64: Buffer.from('Nine thousand').toString('base64'),
  })
  // This leaves a record without a file; the minute after it lets the job run, so each test starts
  // with a ready folder.
  await owner.rpc('acc.folder.make')
  await company.pass({ minutes: 1 })
})
afterEach(() => company.close())

test('a folder holds the statements, every month’s ledger and each paper, and counts what has none', async () => {
  const { items } = await company.as('ayesha').rpc('acc.folders.list')
  expect(items).toMatchObject([
    { as_of: '2026-12-01', standing: 'ready', missing: 2, by_name: 'Ayesha Rahman' },
  ])
  const { id } = await company.as('ayesha').rpc('acc.folder.zip', items[0]?.id ?? '')
  const { stored, own } = company.inside(call => ({
    stored: call.records(Files).need(id ?? ''),
    own: call.company,
  }))
  const files = unzipSync(await contentOf(own, stored))
  // The count kept with the folder has to match the entries in the archive, or the list would
  // promise other than what is downloaded.
  expect(Object.keys(files)).toHaveLength(items[0]?.files ?? 0)
  // The books begin in October and the folder is as of 1 December, so there is a ledger each for
  // October, November and December.
  expect(Object.keys(files).filter(name => name.includes('General ledger'))).toHaveLength(3)
  const paper = Object.entries(files).find(([name]) => name.startsWith('6 Evidence/'))
  expect([paper?.[0], Buffer.from(paper?.[1] ?? []).toString()]).toEqual([
    expect.stringContaining('paper.txt'),
    'Nine thousand',
  ])
})

test('an auditor’s link opens its folder alone, until its day or until somebody stops it', async () => {
  const owner = company.as('ayesha')
  const [folder] = (await owner.rpc('acc.folders.list')).items
  // Gives the bare token out of the link's address, as the auditor's methods take it for their
  // argument.
  const share = async (days: number) => {
    const { url } = await owner.rpc('acc.folder.link', folder?.id ?? '', { label: 'Rahman & Co.', days })
    return new URL(url).searchParams.get('audit') ?? ''
  }
  // Calls as no member at all, so whatever it gets to see comes from the token.
  const outsider = company.with({})
  const token = await share(7)
  expect(await outsider.rpc('acc.audit.get', token)).toMatchObject({
    company: 'Meghna Trading',
    as_of: '2026-12-01',
  })
  // Only opening adds to the downloads; the look at the folder before it doesn't, so the count
  // below is 1.
  expect((await outsider.rpc('acc.audit.open', token)).url).toContain('/f/')
  expect((await owner.rpc('acc.folders.list')).items[0]?.links).toMatchObject([
    { label: 'Rahman & Co.', downloads: 1, by_name: 'Ayesha Rahman' },
  ])
  // A refusal comes back from outcome as a value, so these lines check that it carries none of the
  // folder's fields.
  expect(await outcome(outsider.rpc('acc.folders.list'))).not.toHaveProperty('items')
  expect(await outcome(outsider.rpc('acc.audit.get', token.slice(0, -2)))).not.toHaveProperty('company')

  // It would run for 30 days, so only the stop can be what closes it a few lines on.
  const stopped = await share(30)
  // Counts on the list giving the links in the order in which they were made.
  const [, second] = (await owner.rpc('acc.folders.list')).items[0]?.links ?? []
  await owner.rpc('acc.folder.unlink', second?.id ?? '')
  expect(await outcome(outsider.rpc('acc.audit.open', stopped))).not.toHaveProperty('url')
  // Eight days on, the link of 7 days has run out though nobody stopped it.
  await company.pass({ days: 8 })
  expect(await outcome(outsider.rpc('acc.audit.open', token))).not.toHaveProperty('url')
  // A lead in accounting is still below the right that the list asks for; the next test makes the
  // same person an admin, who has it.
  await owner.rpc('people.access.rules', company.ids.rafi, { areas: { accounting: 'lead' }, deny: [] })
  expect(await outcome(company.as('rafi').rpc('acc.folders.list'))).toBe('forbidden')
})

test('whoever leaves gives the links that they made to somebody who can stop them', async () => {
  const owner = company.as('ayesha')
  const { rafi } = company.ids
  await owner.rpc('people.access.rules', rafi, { areas: { accounting: 'admin' }, deny: [] })
  const [folder] = (await owner.rpc('acc.folders.list')).items
  await company.as('rafi').rpc('acc.folder.link', folder?.id ?? '', { label: 'Rahman & Co.', days: 7 })
  await owner.rpc('people.offboard.start', rafi, '2026-12-01', 'Dismissed')
  // Asked anew each time, because the count comes from the links that are live at that moment.
  const item = async () =>
    (await owner.rpc('people.offboard', rafi)).items.find(({ key }) => key === 'money.links')
  expect(await item()).toMatchObject({ count: 1, done: false })
  // Links pass only to people who may stop them, and this member may not, so the link stays where
  // it was.
  await expect(owner.rpc('people.offboard.pass', rafi, 'money.links', company.ids.lipi)).rejects.toThrow(
    'no access',
  )
  await owner.rpc('people.offboard.pass', rafi, 'money.links', company.ids.ayesha)
  expect(await item()).toMatchObject({ done: true })
  // Handing over changes who answers for the link; its label and its folder stay.
  const [link] = (await owner.rpc('acc.folders.list')).items[0]?.links ?? []
  expect(link).toMatchObject({ label: 'Rahman & Co.', by_name: 'Ayesha Rahman' })
})

/**
 * The file name is alike by default, so that names would clash if they were taken from the upload;
 * the place in the text keeps the contents apart.
 */
const store = (place: string, name = 's.pdf') => {
  const b64 = Buffer.from(`%PDF-1.4 ${place}`).toString('base64')
  return company
    .as('ayesha')
    .rpc('acc.place.statement', place, '2026-11', { name, mime: 'application/pdf', b64 }, {})
}

/**
 * Saves one more folder and tells how many files it holds. The list has the newest first, so the
 * first item is the one just made.
 */
async function filesNow() {
  await company.as('ayesha').rpc('acc.folder.make')
  await company.pass({ minutes: 1 })
  return (await company.as('ayesha').rpc('acc.folders.list')).items[0]?.files ?? 0
}

test('accounts that are called alike each have their statement in it, whatever the bank called the file', async () => {
  const before = await filesNow()
  const same = { name: '', bank: 'Islami Bank' }
  for (const last4 of ['9911', '9922']) await store(await addPlace(company, { ...same, last4 }))
  const { places } = await company.as('ayesha').rpc('acc.places.summary')
  // The first keeps the plain name, and the second is told apart by its last four digits.
  expect(places.slice(-2).map(({ name }) => name)).toEqual(['Islami Bank', 'Islami Bank ··9922'])
  for (const name of ['Cash credit', 'Cash credit']) await store(await addPlace(company, { name }))
  // Two accounts of each name make four statements; had one taken another's name in the archive,
  // the count would be lower.
  expect(await filesNow()).toBe(before + 4)
})

test('the statements of somebody’s own account are in it once they agreed to that', async () => {
  const owner = company.as('ayesha')
  const card = await addPlace(company, {
    kind: 'personal',
    name: 'Ayesha’s card',
    holder_person_id: company.ids.ayesha,
  })
  await store(card)
  // The statement is stored by now but not agreed to, so this count is the one to compare with.
  const without = await filesNow()
  // Agreeing to statements is enough, even with the descriptions refused.
  await owner.rpc('acc.place.consent', card, { statements: true, descriptions: false })
  expect(await filesNow()).toBe(without + 1)
})

test('a folder says why payments have no evidence, and counts them', async () => {
  const owner = company.as('ayesha')
  const before = (await owner.rpc('acc.folders.list')).items[0]?.missing
  const { places } = await owner.rpc('acc.places.summary')
  // Tries each place for both months; outcome keeps a refusal for one of them from ending the
  // test.
  for (const [place, month] of places.flatMap(
    ({ id }) =>
      [
        [id, '2026-10'],
        [id, '2026-11'],
      ] as const,
  ))
    await outcome(owner.rpc('acc.place.ack', place, month, 'The shop has closed'))
  await owner.rpc('acc.folder.make')
  await company.pass({ minutes: 1 })
  const [folder] = (await owner.rpc('acc.folders.list')).items
  // A reason explains a missing paper but doesn't replace it, so the count stays as it was.
  expect(folder?.missing).toBe(before)
  const { id } = await owner.rpc('acc.folder.zip', folder?.id ?? '')
  const { stored, own } = company.inside(call => ({
    stored: call.records(Files).need(id ?? ''),
    own: call.company,
  }))
  const files = unzipSync(await contentOf(own, stored))
  // The report is a zip of its own inside the archive, so it is unpacked a second time and its
  // parts are searched as text.
  const report = Object.entries(files).find(([name]) => name.startsWith('7 Close/'))?.[1] ?? new Uint8Array()
  const texts = Object.values(unzipSync(report)).map(part => Buffer.from(part).toString())
  expect(texts.join('')).toContain('The shop has closed')
})

test('a first year of 18 months has its folder too', async () => {
  // Needs a company of its own, as the shared one has its books open already. The hook after each
  // test doesn't know it, so the test closes it itself.
  const young = openStaffedCompany()
  const owner = young.as('ayesha')
  // July 2025 to December 2026 makes the 18 months.
  await openBooks(young, {
    ...{ first_from: '2025-07-01', first_to: '2026-12-31', books_from: '2025-07-01', fy_start: 1 },
    first_year: 'yes',
  })
  await owner.rpc('acc.folder.make')
  await young.pass({ minutes: 1 })
  expect((await owner.rpc('acc.folders.list')).items).toMatchObject([{ standing: 'ready' }])
  young.close()
})

test('one that can’t be put together says so and is tried anew; what people save makes room for what follows', async () => {
  const owner = company.as('ayesha')
  const folders = async () => (await owner.rpc('acc.folders.list')).items
  const paper = company.inside(call =>
    call
      .records(Files)
      .find()
      .find(({ name }) => name === 'paper.txt'),
  )
  // Changes which content the paper's record points to: a hash that isn't the paper's makes
  // packing fail, and the true one put back later lets it succeed.
  const setContent = (sha256: string) =>
    company.inside(call => call.records(Files).change(paper?.id ?? '', { sha256 }))
  // Keeps the failures that are meant to happen out of the test's output.
  vi.spyOn(console, 'error').mockReturnValue()
  setContent('0'.repeat(64))
  await owner.rpc('acc.folder.make')
  // While one saved by hand is on its way, the next is refused.
  expect(await outcome(owner.rpc('acc.folder.make'))).toBe('error')
  // An hour at a time, so that the job can use up its tries one after another.
  for (let tries = 0; tries < 5; tries++) await company.pass({ hours: 1 })
  const [failed] = await folders()
  expect(failed?.standing).toBe('failed')
  setContent(paper?.sha256 ?? '')
  // Packs into the same record, which is why the id below is the failed one's and there are still
  // two folders.
  await owner.rpc('acc.folder.remake', failed?.id ?? '')
  await company.pass({ minutes: 1 })
  expect(await folders()).toMatchObject([{ id: failed?.id, standing: 'ready' }, { standing: 'ready' }])

  const [, shared] = await folders()
  await owner.rpc('acc.folder.link', shared?.id ?? '', { label: 'Rahman & Co.', days: 7 })
  // Two exist already, so the count starts at 2. The last round finds MOST_SAVED of them and has
  // to remove one before it adds its own.
  for (let saved = 2; saved <= MOST_SAVED; saved++) {
    await owner.rpc('acc.folder.make')
    await company.pass({ minutes: 1 })
  }
  const kept = (await folders()).map(({ id }) => id)
  expect(kept).toHaveLength(MOST_SAVED)
  // The shared folder is the oldest but has a live link, so the next oldest, the remade one, goes
  // in its place.
  expect([kept.includes(shared?.id ?? ''), kept.includes(failed?.id ?? '')]).toEqual([true, false])
})
