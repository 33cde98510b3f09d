/*
 * Drives the documents RPCs as different members of one staffed company, and checks who may see,
 * file, change, replace, archive, delete, ask for and pack papers. Steps mostly run through
 * `company.as(who).rpc`, while `company.inside` works on the records directly where a test needs a
 * state it can't or needn't reach by RPC. `outcome` turns a refusal into its code, such as
 * 'notfound' or 'forbidden', so that it compares like a result. `company.pass` moves the clock, on
 * which expiry, legal keeping and the pace of ZIPs depend.
 */
import { unzipSync } from 'fflate'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { bdMoment } from '../../../model/dates'
import type { DocumentUpload } from '../../../model/documents/hub'
import { MB } from '../../kernel/files/receive-file'
import { Files } from '../../kernel/files/stored-file'
import { Disclosures } from '../../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { Documents } from '../documents'
import { fileDocument } from '../file-document'
import { linkDocument } from '../links'
import { hideUnfiledPapers } from './change-documents'

/**
 * Replaced before each test, so papers, requests and counted downloads don't carry over. The
 * helpers below read it when called and work only inside a test.
 */
let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * The text is what makes two files differ. The same text gives the same bytes, which count as a
 * duplicate when the same person sends them again.
 */
const pdf = (text: string) => Buffer.from(`%PDF-1.4 ${text}`).toString('base64')
/**
 * The name is also the content unless `more` brings its own `b64`, so adding one name twice sends
 * the same file twice. The result is the new id, or the title of the paper that was there already.
 */
const add = async (who: string, name: string, more: Partial<DocumentUpload> = {}) => {
  const file = { name, mime: 'application/pdf', b64: pdf(name), ...more }
  const added = await company.as(who).rpc('documents.upload', file)
  return 'id' in added ? added.id : added.duplicate.title
}
/**
 * Sorted, so expected titles are written in alphabetical order and say nothing about the order of
 * the list itself. Tests of the order read `items` instead.
 */
const titles = async (who: string, filter = {}) =>
  (await company.as(who).rpc('documents.list', filter)).items.map(({ title }) => title).sort()

test('each finds what they may see, in lists, counts, details, ZIPs and by id alike', async () => {
  const { rafi, lipi, farhana } = company.ids
  // `fileDocument` skips the upload and its review: each paper is filed at once, under the module
  // and person given, and shows in the default view.
  company.inside(call => {
    const own = { module: 'hub', personId: '' } as const
    fileDocument(call, { ...own, type: 'policy', title: 'Handbook' })
    fileDocument(call, { ...own, type: 'trade_licence', title: 'Trade licence' })
    fileDocument(call, { ...own, type: 'lease', title: 'Lease' })
    fileDocument(call, { ...own, type: 'minutes', title: 'Minutes' })
    fileDocument(call, { module: 'time', personId: rafi, type: 'warning', title: "Rafi's warning" })
    fileDocument(call, { module: 'payroll', personId: rafi, type: 'payslip', title: "Rafi's payslip" })
    fileDocument(call, { module: 'people', personId: lipi, type: 'nid', title: "Lipi's NID" })
    fileDocument(call, { module: 'payroll', personId: farhana, type: 'payslip', title: "Farhana's payslip" })
    fileDocument(call, { ...own, personId: farhana, type: 'audit', title: 'What we found at Farhana' })
  })
  // Ayesha's list is the yardstick for the others. Its length is checked first, since an empty
  // list would let the expectation derived from it for Farhana pass with nothing in it.
  const everything = await titles('ayesha')
  expect(everything).toHaveLength(9)
  const seen = {
    farhana: everything.filter(title => !['Minutes', 'What we found at Farhana'].includes(title)),
    tanvir: ['Handbook', "Rafi's warning", 'Trade licence'],
    rafi: ['Handbook', "Rafi's payslip", "Rafi's warning"],
    lipi: ['Handbook', "Lipi's NID"],
  }
  // The ids come from Ayesha, so that each person is also asked about papers that their own list
  // leaves out.
  const all = (await company.as('ayesha').rpc('documents.list', {})).items
  for (const [who, expected] of Object.entries(seen)) {
    const asked = company.as(who)
    expect(await titles(who)).toEqual(expected)
    const { counts, shelves } = await asked.rpc('documents.boot')
    // The counts must follow the same reach as the list. Farhana sees 9 - 2 = 7 papers, so both
    // the total and the sum over her shelves are 7; a larger number would tell her that something
    // is hidden.
    expect(counts.all).toBe(expected.length)
    expect(shelves.reduce((sum, { count }) => sum + count, 0)).toBe(expected.length)
    for (const { id, title } of all) {
      // A paper out of reach answers as if it didn't exist. 'forbidden' would confirm that the id
      // is a real one.
      const isSeen = expected.includes(title)
      expect(await outcome(asked.rpc('documents.get', id).then(({ title }) => title))).toBe(
        isSeen ? title : 'notfound',
      )
    }
  }
  expect(await outcome(company.as('adnan').rpc('documents.list', {}))).toBe('forbidden')

  // whoever has People closed finds nobody's papers but their own
  for (const [who, own] of [
    ['farhana', ["Farhana's payslip", 'Handbook', 'Lease', 'Trade licence']],
    ['tanvir', ['Handbook', 'Trade licence']],
  ] as const) {
    // Just People is closed, and still papers of other modules go with it: Farhana falls from
    // seven to four and loses Rafi's payslip too, while her own payslip stays.
    const rules = { areas: { people: 'off' as const }, deny: [] }
    await company.as('ayesha').rpc('people.access.rules', company.ids[who], rules)
    expect(await titles(who)).toEqual(own)
  }
})

test('an upload waits for whoever sorts, is filed by what they say, and is never shown wider by that', async () => {
  // No type is given. The title is the file name without its extension, and the type is suggested
  // from the upload, as the item below shows.
  const id = await add('rafi', 'Fire licence 2026.pdf')
  expect(await titles('farhana', { view: 'review' })).toEqual(['Fire licence 2026'])
  for (const who of ['tanvir', 'lipi']) expect(await titles(who, { view: 'review' })).toEqual([])
  const [item] = (await company.as('farhana').rpc('documents.list', { view: 'review' })).items
  expect(item).toMatchObject({ type: 'fire_licence', status: 'review', suggest: { confidence: 0.7 } })

  // The same bytes from the same sender add nothing and lead back to the first paper.
  expect(await add('rafi', 'Fire licence 2026.pdf')).toBe('Fire licence 2026')
  // Lipi's copy is a new paper with an id of its own. Calling it a duplicate would tell her the
  // title of a paper she can't see.
  expect(await add('lipi', 'Fire licence 2026.pdf')).not.toBe('Fire licence 2026')

  // Saving files the paper as well, so it leaves the review and shows in views of filed papers.
  // Lipi's own copy still waits there and doesn't add to the results below.
  await company.as('farhana').rpc('documents.save', { id, expires: '2026-12-20', access: 'everyone' })
  expect(await titles('lipi', { view: 'expiring' })).toEqual(['Fire licence 2026'])
  // The company's clock stands at 1 December 2026, as the next filter by the day of adding shows.
  // The default 30 days reach 31 December and include the 20th; 7 days reach the 8th and don't.
  expect(await titles('lipi', { view: 'expiring', within: 7 })).toEqual([])
  // The same day at both ends still finds the paper, because `to` counts as a whole day.
  expect(await titles('lipi', { shelf: 'licences', from: '2026-12-01', to: '2026-12-01' })).toHaveLength(1)
  // Access for everyone lets Lipi read the paper, not change it. Rafi, who sent it, can't move it
  // either once Farhana has filed it.
  expect(await outcome(company.as('lipi').rpc('documents.save', { id, title: 'Mine' }))).toBe('forbidden')
  expect(await outcome(company.as('rafi').rpc('documents.save', { id, personId: company.ids.lipi }))).toBe(
    'forbidden',
  )
})

test('a new version takes the place of the old one, which stays beside it', async () => {
  const id = await add('farhana', 'Lease.pdf')
  const farhana = company.as('farhana')
  // Accepting files it. In review it would be missing from the default list that is checked below.
  await farhana.rpc('documents.accept', [id])
  // The star and the link are both set on the first version, to see whether they follow to later
  // ones.
  await farhana.rpc('documents.star', id, true)
  company.inside(call => linkDocument(call, id, { kind: 'cosec_event', ref: 'june', label: 'June meeting' }))
  await company.pass({ minutes: 1 })
  const file = { name: 'Lease 2.pdf', mime: 'application/pdf', b64: pdf('two') }
  const { id: second } = await farhana.rpc('documents.version', id, file)
  await company.pass({ minutes: 1 })
  // an old screen still shows the first one
  const { id: third } = await farhana.rpc('documents.version', id, { ...file, b64: pdf('three') })
  // Although it was sent for the first id, the third file joins the end of the row and doesn't
  // start a second branch. The list shows just that newest one.
  expect((await farhana.rpc('documents.list', {})).items.map(item => item.id)).toEqual([third])
  // Both filters answer with the id of the newest version, which was itself neither starred nor
  // linked.
  for (const filter of [{ view: 'starred' as const }, { link: 'cosec_event:june' }])
    expect((await farhana.rpc('documents.list', filter)).items).toMatchObject([{ id: third }])
  const { versions, activity, canEdit } = await farhana.rpc('documents.get', second)
  // its form would write what it said then over the newest one
  expect(canEdit).toBe(false)
  expect(await farhana.rpc('documents.get', third)).toMatchObject({ canEdit: true })
  // Asking for the middle version gives the whole row, oldest first, with the numbers running on
  // from 1.
  expect(versions.map(({ version, id }) => [version, id])).toEqual([
    [1, id],
    [2, second],
    [3, third],
  ])
  // The activity belongs to the version asked for, newest first: the second was added, then
  // replaced by the third.
  expect(activity.map(({ text }) => text)).toEqual(['Replaced by a newer version', 'Added'])
  // Deleting by the id of one version takes the others along, so the first is gone too.
  await farhana.rpc('documents.delete', second, 'The flat is given up')
  expect(await outcome(farhana.rpc('documents.get', id))).toBe('notfound')
})

test.each(['the newest', 'an old'])(
  'whoever may no longer see a document has lost each of its versions, when %s screen says so',
  async screen => {
    // Rafi is the one who loses sight of the paper, and Lipi the one it is moved to.
    const { rafi, lipi } = company.ids
    const [farhana, member] = [company.as('farhana'), company.as('rafi')]
    // Three ways to lose a paper: its access shrinks to `hr`, it becomes somebody else's, or it is
    // withdrawn. Each takes whichever id the screen shows.
    const changes = {
      narrowed: (id: string) => farhana.rpc('documents.save', { id, access: 'hr' }),
      moved: (id: string) => farhana.rpc('documents.save', { id, personId: lipi }),
      withdrawn: (id: string) => farhana.rpc('records.withdraw', id, 'A wrong paper'),
    }
    for (const [name, change] of Object.entries(changes)) {
      const first = await add('farhana', `${name}.pdf`)
      // The paper to be narrowed belongs to no person, so Rafi sees it through its access alone.
      // The other two start as his own.
      const personId = name === 'narrowed' ? '' : rafi
      await farhana.rpc('documents.save', { id: first, type: 'certificate', personId, access: 'everyone' })
      const file = { name: 'New.pdf', mime: 'application/pdf', b64: pdf(`new ${name}`) }
      const { id: newest } = await farhana.rpc('documents.version', first, file)
      // Rafi can open the older version before the change. Without this check, the refusals below
      // could have another cause.
      expect(await outcome(member.rpc('documents.open', first))).toMatchObject({ name: `${name}.pdf` })
      await change(screen === 'an old' ? first : newest)
      for (const id of [first, newest]) {
        expect(await outcome(member.rpc('documents.open', id))).toBe('notfound')
        expect(await outcome(member.rpc('documents.get', id))).toBe('notfound')
        // Packing leaves out what the caller can't see and refuses when no file remains. That
        // refusal has no code of its own, hence 'error' where the others say 'notfound'.
        expect(await outcome(member.rpc('documents.pack', [id]))).toBe('error')
      }
    }
  },
)

test('what somebody else has filed stays the file they saw, whoever sent it', async () => {
  const [farhana, member] = [company.as('farhana'), company.as('rafi')]
  const other = { name: 'Other.pdf', mime: 'application/pdf', b64: pdf('other') }
  const [handbook, contract] = [await add('rafi', 'Handbook.pdf'), await add('rafi', 'Contract.pdf')]
  // While the paper waits in review, its sender may still replace it.
  await member.rpc('documents.version', handbook, other)
  // The replacement has an id of its own, which `add` never returned. It is found by the word
  // "handbook", although its file is called Other.pdf.
  const [{ id = '' } = {}] = (await farhana.rpc('documents.list', { view: 'review', q: 'handbook' })).items
  await farhana.rpc('documents.save', { id, type: 'policy', access: 'everyone' })
  // One paper is filed as the company's and the other as Rafi's own, so neither having sent a
  // paper nor being its subject lets him change what Farhana filed.
  await farhana.rpc('documents.save', { id: contract, type: 'contract', personId: company.ids.rafi })
  for (const filed of [id, contract]) {
    expect((await member.rpc('documents.get', filed)).canEdit).toBe(false)
    expect(await outcome(member.rpc('documents.version', filed, other))).toBe('forbidden')
    expect(await outcome(member.rpc('documents.delete', filed, 'Not needed'))).toBe('forbidden')
  }
})

test("a member's policy is nobody's before somebody who answers for the company's papers files it", async () => {
  const [farhana, member] = [company.as('farhana'), company.as('rafi')]
  // Rafi names the type himself. Policies are papers that everybody reads once filed, so his word
  // alone must not publish one.
  const id = await add('rafi', 'No leave in June.pdf', { type: 'policy' })
  const other = await add('rafi', 'Lease.pdf', { type: 'lease' })
  await company.pass({ minutes: 1 })
  const isSeen = async () => (await titles('lipi')).includes('No leave in June')
  // Four ways to get a paper filed: saving it, saving it with wider access, accepting it, and
  // accepting what the router suggests. A way added later belongs in this list.
  for (const file of [
    (): Promise<unknown> => member.rpc('documents.save', { id, title: 'No leave in June' }),
    () => member.rpc('documents.save', { id: other, access: 'everyone' }),
    () => member.rpc('documents.accept', [id]),
    () => member.rpc('documents.router.accept', id),
  ])
    expect(await outcome(file())).toBe('forbidden')
  // Bringing back a paper that isn't in the archive is refused as 'stale', so this is no way
  // around the filing either.
  expect(await outcome(member.rpc('documents.archive', id, false))).toBe('stale')
  expect(await isSeen()).toBe(false)

  // the archive shows it to nobody else either
  const archived = (who: string) => titles(who, { view: 'archived' })
  // It must not matter who archives it: sender and sorter both find it there, and Lipi doesn't.
  // Rafi brings it back at the end of each round, so the next one starts from the review again.
  for (const archiver of [member, farhana]) {
    await archiver.rpc('documents.archive', id, true)
    const seen = await Promise.all(['farhana', 'rafi', 'lipi'].map(archived))
    expect(seen).toEqual([['No leave in June'], ['No leave in June'], []])
    await member.rpc('documents.archive', id, false)
  }
  // The contrast: once Farhana has accepted it, Lipi sees the policy, and goes on seeing it in the
  // archive.
  await farhana.rpc('documents.accept', [id])
  expect(await isSeen()).toBe(true)
  await farhana.rpc('documents.archive', id, true)
  expect(await archived('lipi')).toEqual(['No leave in June'])
})

test('what was archived unfiled before it was kept from others is kept from them now', async () => {
  const [unfiled, filed] = [await add('rafi', 'Policy one.pdf'), await add('farhana', 'Policy two.pdf')]
  const farhana = company.as('farhana')
  // Just one of the two is filed before both go to the archive. That is the difference the later
  // step has to find.
  await farhana.rpc('documents.accept', [filed])
  for (const id of [unfiled, filed]) await farhana.rpc('documents.archive', id, true)
  // Clearing the mark gives the record the shape of one that was archived before the mark existed.
  // Lipi then sees both policies.
  company.inside(call => call.records(Documents).change(unfiled, { neverFiled: undefined }))
  const shown = () => titles('lipi', { view: 'archived' })
  expect(await shown()).toEqual(['Policy one', 'Policy two'])
  // Works out from what is stored which paper was never filed, and hides that one. The filed
  // policy has to stay in Lipi's archive.
  company.inside(hideUnfiledPapers)
  expect(await shown()).toEqual(['Policy two'])
})

test.each(['review', 'filed'] as const)(
  'what is brought back from the archive is %s as before',
  async status => {
    const farhana = company.as('farhana')
    const id = await add('farhana', 'Scan.pdf')
    if (status === 'filed') await farhana.rpc('documents.accept', [id])
    await farhana.rpc('documents.archive', id, true)
    // The new version arrives while the paper is archived and has its own id. It must take over
    // what the paper was before, or bringing it back would file an unsorted scan or send a filed
    // one to review again.
    const newest = await farhana.rpc('documents.version', id, {
      name: 'Scan 2.pdf',
      mime: 'application/pdf',
      b64: pdf('2'),
    })
    await farhana.rpc('documents.archive', newest.id, false)
    expect((await farhana.rpc('documents.get', newest.id)).status).toBe(status)
  },
)

test('whoever a paper was moved to learns nothing of what it was before', async () => {
  const { rafi, lipi } = company.ids
  const farhana = company.as('farhana')
  const id = await add('farhana', 'Scan.pdf')
  // The first version holds what Lipi must not learn: a title about Rafi, and that the paper was
  // his.
  await farhana.rpc('documents.save', { id, title: "Rafi's theft", type: 'certificate', personId: rafi })
  const file = { name: 'Training.pdf', mime: 'application/pdf', b64: pdf('new') }
  const { id: newest } = await farhana.rpc('documents.version', id, file)
  // This one save moves and renames the paper, so its entry in the activity would name the earlier
  // title.
  await farhana.rpc('documents.save', { id: newest, title: 'Training', personId: lipi })
  await farhana.rpc('documents.save', { id: newest, title: 'Fire training' })
  // Lipi gets the adding of this version and the renaming after the move. The entry of the move is
  // left out, and so is the version that was Rafi's.
  const detail = await company.as('lipi').rpc('documents.get', newest)
  expect(detail.activity.map(({ text }) => text)).toEqual(['Renamed from “Training”', 'Added'])
  expect(detail.versions.map(({ name }) => name)).toEqual(['Training.pdf'])
  // Nothing is erased: Farhana still finds three entries, namely the adding, the move with its new
  // title, and the last renaming.
  expect((await farhana.rpc('documents.get', newest)).activity).toHaveLength(3)
})

test('whoever opens an identity paper is noted, whatever it is called at the time', async () => {
  const farhana = company.as('farhana')
  // Counts the disclosures about Rafi, whoever the viewer was.
  const noted = () => company.inside(call => call.records(Disclosures).count({ person: company.ids.rafi }))
  const id = await add('rafi', 'NID.pdf', { from: { person: company.ids.rafi } })
  await farhana.rpc('documents.open', id)
  expect(noted()).toBe(1)
  // Calling it something else doesn't end the noting, or changing the type first would be a way to
  // look without a trace.
  await farhana.rpc('documents.save', { id, type: 'other' })
  await farhana.rpc('documents.open', id)
  expect(noted()).toBe(2)
  // Rafi opening his own paper adds nothing, so the count stays at 2.
  await company.as('rafi').rpc('documents.open', id)
  expect(noted()).toBe(2)
})

test.each(['the company', 'farhana'])(
  'whoever moves an identity paper to %s and opens it there is noted by whoever it was of',
  async place => {
    const { rafi, farhana } = company.ids
    const id = await add('rafi', 'NID.pdf', { from: { person: rafi } })
    const admin = company.as('farhana')
    // The move comes before the first opening, so the note can't rely on whose paper it is by
    // then. It still names Rafi, and Farhana as the viewer.
    await admin.rpc('documents.save', { id, personId: place === 'farhana' ? farhana : '' })
    await admin.rpc('documents.open', id)
    expect(company.inside(call => call.records(Disclosures).find())).toMatchObject([
      { person: rafi, viewer: farhana },
    ])
  },
)

test('what the law wants kept is archived and not deleted, until its years are over', async () => {
  const farhana = company.as('farhana')
  const [bill = '', articles = ''] = [
    await add('farhana', 'Bill.pdf'),
    await add('farhana', 'Memorandum.pdf'),
  ]
  await farhana.rpc('documents.save', { id: bill, type: 'bill', issued: '2015-01-01' })
  await farhana.rpc('documents.save', { id: articles, type: 'articles', issued: '2001-01-01' })
  // Both are refused at first, the bill as well, although it was issued in 2015. The law's refusal
  // is matched by its words.
  for (const id of [bill, articles])
    await expect(farhana.rpc('documents.delete', id, 'Not needed')).rejects.toThrow(/The law wants/)
  await farhana.rpc('documents.archive', articles, true)
  expect(await titles('farhana', { view: 'archived' })).toEqual(['Memorandum'])
  // From 1 December 2026 this leads into the next year, when the years of the bill are over and it
  // may go.
  await company.pass({ days: 60 })
  await farhana.rpc('documents.delete', bill, 'Not needed')
  // a wrong file that somebody only put away was never the company's
  const wrong = await add('rafi', 'Contract.pdf', { type: 'contract' })
  const member = company.as('rafi')
  // Archiving doesn't turn an unfiled paper into one that must be kept, so its sender can still
  // delete it from there.
  await member.rpc('documents.archive', wrong, true)
  await member.rpc('documents.delete', wrong, 'Somebody else’s')
})

test.each([
  ['another type', { type: 'other' }],
  ['an earlier date', { issued: '2001-01-01' }],
  ['its filing taken back', undefined],
])('what the law wants kept is kept, also with %s', async (_, changes) => {
  const farhana = company.as('farhana')
  const id = await add('farhana', 'Statement.pdf')
  // Filing it as a bill is what starts the duty to keep it. Each case then tries to shake that
  // off.
  await farhana.rpc('documents.save', { id, type: 'bill' })
  // Another type might carry no duty, and a date in 2001 would make the years look over. The case
  // without changes takes the filing back instead.
  if (changes) await farhana.rpc('documents.save', { id, ...changes })
  else await farhana.rpc('documents.sort.reclaim', id)
  await expect(farhana.rpc('documents.delete', id, 'Not needed')).rejects.toThrow(/The law wants/)
})

test('a manager asks their people, who answer with a file; only those who wait hear of it', async () => {
  const { rafi, lipi } = company.ids
  const asked = { people: [rafi], type: 'certificate', title: '', note: '', due: '2026-12-20' }
  const manager = company.as('tanvir')
  // One person whom Tanvir doesn't manage stops the whole request. The check runs before anything
  // is added, so Rafi has none from this attempt.
  expect(await outcome(manager.rpc('documents.ask', { ...asked, people: [rafi, lipi] }))).toBe('forbidden')
  // a guest has no way to send one
  const { askable } = await company.as('farhana').rpc('documents.boot')
  expect(askable.map(({ name }) => name)).not.toContain('Adnan Siddiqui')
  // The title was left blank, so the label of the type stands in for it: the request reads
  // "Certificate".
  expect(await manager.rpc('documents.ask', asked)).toMatchObject({ asked: 1 })
  const [request] = (await company.as('rafi').rpc('documents.boot')).asks
  expect(request).toMatchObject({ title: 'Certificate', by_name: 'Tanvir Ahmed', due: '2026-12-20' })
  const askId = request?.id ?? ''
  const waits = () => company.as('rafi').rpc('waits.list', 'document.request', {})
  expect((await waits()).items).toMatchObject([
    { title: 'Tanvir Ahmed asks you for a document: Certificate' },
  ])

  // The request is Rafi's to answer. For Lipi it doesn't exist, even with the right id.
  expect(await outcome(add('lipi', 'a.pdf', { askId }))).toBe('notfound')
  // The camera's file name says nothing, so title, type and person come from the request, as the
  // list below confirms.
  const id = await add('rafi', 'IMG_2041.pdf', { askId })
  expect((await waits()).total).toBe(0)
  // the other side of it
  await add('rafi', 'IMG_2042.pdf', { askId })
  expect((await manager.rpc('documents.boot')).asked).toEqual([])
  // An answer that has come can't be called off any more.
  expect(await outcome(manager.rpc('documents.ask.cancel', askId))).toBe('stale')
  // Sorted by adding, newest first, so the front of the card is the last item.
  const { items } = await company.as('farhana').rpc('documents.list', { view: 'review', sort: 'added' })
  expect(items).toHaveLength(2)
  expect(items.at(-1)).toMatchObject({ id, title: 'Certificate', type: 'certificate', personId: rafi })
  // whoever asked opens it before it is filed, unless papers of its kind aren't for them
  expect(await manager.rpc('documents.get', id)).toMatchObject({ canEdit: false })
  // Having asked doesn't widen anyone's reach: an identity paper stays closed to Tanvir even
  // though he requested it.
  await manager.rpc('documents.ask', { ...asked, type: 'nid' })
  const [nid] = (await company.as('rafi').rpc('documents.boot')).asks
  const card = await add('rafi', 'IMG_2043.pdf', { askId: nid?.id ?? '' })
  expect(await outcome(manager.rpc('documents.get', card))).toBe('notfound')
})

test('whoever takes a wrong answer back is still asked, and one that was filed stays answered', async () => {
  const { rafi } = company.ids
  const [manager, member] = [company.as('tanvir'), company.as('rafi')]
  // The ids show whether the same request is open again, and not a new one in its place.
  const asks = async () => (await member.rpc('documents.boot')).asks.map(({ id }) => id)
  await manager.rpc('documents.ask', { people: [rafi], type: 'certificate', title: '', note: '', due: '' })
  const [askId = ''] = await asks()
  const blurred = await add('rafi', 'IMG_1.pdf', { askId })
  const file = { name: 'IMG_2.pdf', mime: 'application/pdf', b64: pdf('blurred too') }
  // Replacing the answer leaves the request answered. Deleting the second version must then reopen
  // it, though the first file was the one that answered.
  const { id: second } = await member.rpc('documents.version', blurred, file)
  expect(await asks()).toEqual([])
  // by way of the archive, too
  await member.rpc('documents.archive', second, true)
  await member.rpc('documents.delete', second, 'Blurred')
  expect(await asks()).toEqual([askId])
  expect((await manager.rpc('documents.boot')).asked).toHaveLength(1)
  // Here Farhana deletes the answer, so Rafi has to be told. The notices below, newest first, hold
  // nothing about the time he took one back himself.
  await company.as('farhana').rpc('documents.delete', await add('rafi', 'IMG_2b.pdf', { askId }), '')
  const told = (await member.rpc('notify.list', 9)).items.map(({ text }) => text)
  expect(told).toEqual([
    'Farhana Akter can’t use the file you sent, and asks you again: Certificate',
    'Tanvir Ahmed asks you for a document: Certificate',
  ])

  const sharp = await add('rafi', 'IMG_3.pdf', { askId })
  // A save without changes is enough to file it. Deleting it afterwards removes a paper that had
  // served its purpose, so nobody is asked again.
  await member.rpc('documents.save', { id: sharp })
  await member.rpc('documents.delete', sharp, 'Out of date')
  expect(await asks()).toEqual([])

  await manager.rpc('documents.ask', { people: [rafi], type: 'nid', title: '', note: '', due: '' })
  // Once Rafi has left, the open request drops off Tanvir's list, as no answer can come.
  company.inside(call => call.tell('person.left', { person: rafi }))
  expect((await manager.rpc('documents.boot')).asked).toEqual([])
})

test('a ZIP holds each file that the caller may see once, under names of their own', async () => {
  // The second scan needs other bytes. As a duplicate it would give back a title in place of an
  // id.
  const ids = [await add('rafi', 'Scan.pdf'), await add('rafi', 'Scan.pdf', { b64: pdf('other') })]
  const hidden = await add('lipi', 'Lipi.pdf')
  // Lipi's paper is passed over in silence, so the count is 2 for three ids. The second "Scan.pdf"
  // finds its name taken and becomes "Scan (2).pdf".
  const zip = await company.as('rafi').rpc('documents.pack', [...ids, hidden])
  expect(zip.count).toBe(2)
  expect(Object.keys(unzipSync(Buffer.from(zip.b64, 'base64')))).toEqual(['Scan.pdf', 'Scan (2).pdf'])
  expect(await outcome(company.as('rafi').rpc('documents.pack', [hidden]))).toBe('error')
})

test('a company packs only so much in a minute, as each large ZIP fills the memory until it has left', async () => {
  const id = await add('rafi', 'Film.pdf')
  // Just the recorded size is raised, because the pace is reckoned from that. The content stays a
  // few bytes.
  company.inside(call => {
    const { file } = call.records(Documents).need(id)
    call.records(Files).change(file, { size: 150 * MB })
  })
  const pack = () => outcome(company.as('rafi').rpc('documents.pack', [id]))
  // Each pack counts 150 / 10 = 15 units of the 40 allowed in a minute. Two make 30, and the third
  // runs out after ten more. They are awaited one after another, so it is the third that waits.
  expect([await pack(), await pack(), await pack()]).toEqual([expect.any(Object), expect.any(Object), 'wait'])
  await company.pass({ minutes: 1 })
  expect(await pack()).toBeTypeOf('object')
})

test('a withdrawn paper is kept for those who answer for it, with who and why', async () => {
  const id = await add('farhana', 'Notice.pdf')
  await company.as('farhana').rpc('documents.save', { id, type: 'policy', access: 'everyone' })
  // The star is set while Rafi can see the paper, to check that it gives him no way back
  // afterwards.
  await company.as('rafi').rpc('documents.star', id, true)
  expect(await titles('rafi', { view: 'starred' })).toEqual(['Notice'])
  await company.as('farhana').rpc('records.withdraw', id, 'A wrong name')
  // He doesn't find it under 'withdrawn' either: that view is limited by reach like the others.
  for (const view of ['all', 'starred', 'withdrawn'] as const)
    expect(await titles('rafi', { view })).toEqual([])
  const [item] = (await company.as('farhana').rpc('documents.list', { view: 'withdrawn' })).items
  expect(item?.withdrawn).toMatchObject({
    by: 'Farhana Akter',
    why: 'A wrong name',
    at: bdMoment(company.clock.now),
  })
})

test("nobody fills everybody's list of types", async () => {
  const addType = (name: string) => company.as('rafi').rpc('documents.type.add', name)
  const first = await addType('Type 1')
  // With the first one above, this makes a hundred types by the same person, and the next new name
  // is refused.
  for (let nth = 2; nth <= 100; nth++) await addType(`Type ${nth}`)
  await expect(addType('Type 101')).rejects.toThrow('Choose the closest one')
  // A name that exists gives back its type, even at the limit and in other capitals.
  expect(await addType('type 1')).toEqual(first)
})
