/*
 * Runs papers through the calls that people use: linking and unlinking, statements of accounts,
 * asking for what is missing, and suggested links. Each test gets a company of its own with open
 * books and one bank account, and acts as different people to compare what they may do and see.
 * Several tests go on from their own earlier steps, such as a link that is then taken off, so the
 * order inside a test matters.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { DocumentAccess } from '../../../model/documents/hub'
import type { RecordLink } from '../../../model/money/papers'
import type { Paper } from '../../../model/money/proof'
import { poisha } from '../../../model/poisha'
import { Documents, fileDocument } from '../../documents'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { addPlace, openBooks } from '../testing'

/**
 * The bytes depend on the words alone: the same words give the same file again, and other words
 * another file. Tests about storing a file once rest on this.
 */
const PDF = (words: string) => ({
  ...{ name: `${words}.pdf`, mime: 'application/pdf' },
  b64: Buffer.from(`%PDF-1.4 ${words}`).toString('base64'),
})

let company: StaffedCompany
let bank: string
// Money is opened to two people besides the owner: farhana may record in it, rafi may only look.
// The others, such as lipi and nila, get no access to it here.
beforeEach(async () => {
  company = openStaffedCompany()
  const owner = company.as('ayesha')
  await openBooks(company, { books_from: '2026-10-01' })
  bank = await place('bank', 'City Bank')
  for (const [person, accounting] of [
    [company.ids.farhana, 'lead'],
    [company.ids.rafi, 'view'],
  ] as const)
    await owner.rpc('people.access.rules', person, { areas: { accounting }, deny: [] })
})
afterEach(() => company.close())

const place = (kind: 'bank' | 'personal', name: string, holder_person_id = '') =>
  addPlace(company, { kind, name, holder_person_id })

/**
 * Takes whole taka and posts poisha, so 9000 goes in as 900,000. The entry has no reference, so no
 * paper can match it by number.
 */
const pay = (date: string, taka: number) =>
  company
    .as('farhana')
    .rpc(
      'acc.quick.post',
      'cost',
      { place_id: bank, amount_p: poisha(taka * 100), account_id: '6090' },
      date,
      {
        ref: '',
      },
    )

/**
 * Reads as the given person, so it also checks that this person may see the papers of the record.
 */
const papersOf = async (who: string, record: RecordLink) =>
  (await company.as(who).rpc('acc.docs.list', record)).items.map(({ title }) => title)

test('a paper is kept once, proves what it is linked to, and comes off again with a reason', async () => {
  const accountant = company.as('farhana')
  const { id: entry } = await pay('2026-11-10', 9000)
  const { id: loan } = await accountant.rpc('acc.founder.capture', {
    ...{ kind: 'director_loan', person_id: company.ids.ayesha, place_id: bank },
    ...{ amount_p: poisha(1_000_000), date: '2026-11-02' },
  })
  // The loan has two ids: capture gives that of the entry by which the money came in, the list
  // that of the instrument. The agreement is linked to the instrument.
  const [instrument] = (await accountant.rpc('acc.founder.list')).instruments
  expect(instrument?.receipts).toMatchObject([{ id: loan }])
  const proven: RecordLink = `acc_journal:${entry}`
  const records: RecordLink[] = [proven, `acc_instrument:${instrument?.id}`]
  // The same file is sent four times. The answer tells of the link and not of the file: the second
  // record gets false at first, though the file is known by then.
  for (const record of records) {
    expect(await accountant.rpc('acc.docs.link', record, PDF('agreement'))).toEqual({ already: false })
    expect(await accountant.rpc('acc.docs.link', record, PDF('agreement'))).toEqual({ already: true })
    expect(await papersOf('rafi', record)).toHaveLength(1)
  }
  // One item with both links shows that the file became a single document, not one for each
  // record.
  const { items } = await company.as('ayesha').rpc('documents.list', { module: 'accounting' })
  expect(items.map(({ links }) => links.map(({ kind }) => kind).sort())).toEqual([
    ['acc_instrument', 'acc_journal'],
  ])

  const document = items[0]?.id ?? ''
  expect(await outcome(company.as('rafi').rpc('acc.docs.unlink', proven, document, 'Wrong'))).toBe(
    'forbidden',
  )
  // Each link is taken off by itself. The entry is then asked once more, since it keeps its own
  // view of its documents.
  for (const record of records) await accountant.rpc('acc.docs.unlink', record, document, 'Another month')
  expect(await Promise.all(records.map(record => papersOf('farhana', record)))).toEqual([[], []])
  expect((await accountant.rpc('acc.entry.get', entry)).documents).toEqual([])
})

test('a file that Documents has already becomes Money’s, and isn’t stored twice', async () => {
  // The file is in Documents first. Money then gets the same bytes twice, as a statement and as
  // proof of an entry, and has to find that document both times: the id stays, the module changes,
  // and there are two links.
  const owner = company.as('ayesha')
  const added = await owner.rpc('documents.upload', { ...PDF('statement'), type: 'bank_statement' })
  const id = 'id' in added ? added.id : ''
  await owner.rpc('documents.accept', [id])
  const { id: entry } = await pay('2026-11-10', 9000)
  await owner.rpc('acc.place.statement', bank, '2026-10', PDF('statement'), {})
  await owner.rpc('acc.docs.link', `acc_journal:${entry}`, PDF('statement'))
  const { items } = await owner.rpc('documents.list', {})
  expect(items.map(({ id, module, links }) => [id, module, links.length])).toEqual([[id, 'accounting', 2]])
})

test.each<[DocumentAccess, seen: boolean]>([
  ['everyone', true],
  ['managers', false],
])('a paper for %s that proves an entry is there for its readers again afterwards', async (access, seen) => {
  // Filed directly and without a file, as only access matters here. It is linked by its id further
  // down.
  const { id } = company.inside(call =>
    fileDocument(call, { title: 'Tea policy', type: 'policy', personId: '', module: 'hub', access }),
  )
  // Counts what lipi and nila find, in that order. Only nila reads what is for managers, so the
  // counts start as 1 and 1 for everyone's paper, and as 0 and 1 for a managers' paper.
  const readers = async () => {
    const found = await Promise.all(
      ['lipi', 'nila'].map(who => company.as(who).rpc('documents.list', { q: 'Tea' })),
    )
    // nor do they learn what it proves
    expect(found.flatMap(({ items }) => items.flatMap(({ links }) => links))).toEqual([])
    return found.map(({ items }) => items.length)
  }
  const before = await readers()
  expect(before).toEqual([Number(seen), 1])
  const accountant = company.as('farhana')
  const entries: RecordLink[] = []
  // Two entries are needed to show that taking off one link doesn't give the paper back while the
  // other still holds it.
  for (const taka of [120, 130]) entries.push(`acc_journal:${(await pay('2026-11-10', taka)).id}`)
  for (const entry of entries) {
    await accountant.rpc('acc.docs.link', entry, { doc_id: id })
    // Rafi sees the paper through the entry, also when it was for managers only: whoever reads the
    // entry reads its proof.
    expect(await papersOf('rafi', entry)).toEqual(['Tea policy'])
  }
  // A paper for everyone stays as readable as it was. One for managers is hidden even from them
  // while an entry holds it.
  const whileLinked = seen ? before : [0, 0]
  expect(await readers()).toEqual(whileLinked)
  // Even the owner can't delete it while it is linked; the two kinds of access differ only in how
  // the call fails.
  expect(await outcome(company.as('ayesha').rpc('documents.delete', id, 'Old'))).toBe(
    seen ? 'error' : 'forbidden',
  )

  const [first, last] = entries as [RecordLink, RecordLink]
  await accountant.rpc('acc.docs.unlink', first, id, 'Wrong')
  expect(await readers()).toEqual(whileLinked)
  await accountant.rpc('acc.docs.unlink', last, id, 'Wrong')
  // With the last link gone the counts are those from before, so the earlier access was kept and
  // not replaced for good.
  expect(await readers()).toEqual(before)
})

test('a managers’ paper becomes Money’s whichever way it is linked, also as the same file or once it was everyone’s', async () => {
  const owner = company.as('ayesha')
  const { id: entry } = await pay('2026-11-10', 9000)
  const link = (paper: Paper) => owner.rpc('acc.docs.link', `acc_journal:${entry}`, paper)
  const file = async (words: string, access: DocumentAccess) => {
    const added = await owner.rpc('documents.upload', { ...PDF(words), type: 'policy' })
    const id = 'id' in added ? added.id : ''
    await owner.rpc('documents.save', { id, access })
    return id
  }
  const readByManager = async () =>
    (await company.as('nila').rpc('documents.list', {})).items.map(({ id }) => id)
  // Two papers for two ways of linking: rent is sent again as a file, tea is named by its id.
  const [same, open] = [await file('rent', 'managers'), await file('tea', 'everyone')]
  // Compared as sets, because the order of the list doesn't matter here.
  expect(new Set(await readByManager())).toEqual(new Set([same, open]))
  await link(PDF('rent'))
  await link({ doc_id: open })
  // Rent is hidden from the manager though it was linked by its bytes alone. Tea is everyone's and
  // stays.
  expect(await readByManager()).toEqual([open])
  // Narrowing the access of a linked paper has to hide it at once, as if it had been a managers'
  // paper when it was linked.
  await owner.rpc('documents.save', { id: open, access: 'managers' })
  expect(await readByManager()).toEqual([])
  // Only rent comes off the entry, so only rent comes back; tea is still linked.
  await owner.rpc('acc.docs.unlink', `acc_journal:${entry}`, same, 'Wrong')
  expect(await readByManager()).toEqual([same])
})

test('a newer version of what proves an entry comes off it as the first one would', async () => {
  const owner = company.as('ayesha')
  const { id } = company.inside(call =>
    fileDocument(call, {
      ...{ title: 'Tea', type: 'policy', personId: '', module: 'hub', access: 'everyone' },
    }),
  )
  // The link is made with the first version, and the second arrives afterwards. The list then
  // shows the second under an id of its own, and unlinking by that id has to clear the entry of
  // both.
  const entry: RecordLink = `acc_journal:${(await pay('2026-11-10', 120)).id}`
  await owner.rpc('acc.docs.link', entry, { doc_id: id })
  await owner.rpc('documents.version', id, PDF('tea 2'))
  const [shown] = (await owner.rpc('acc.docs.list', entry)).items
  expect(shown?.id).not.toBe(id)
  await owner.rpc('acc.docs.unlink', entry, shown?.id ?? '', 'Wrong')
  expect(await papersOf('ayesha', entry)).toEqual([])
  expect((await owner.rpc('acc.entry.get', entry.split(':')[1] ?? '')).documents).toEqual([])
})

test('what Money took from everybody before is given back', async () => {
  const { id } = company.inside(call =>
    fileDocument(call, { title: 'Tea', type: 'policy', personId: '', module: 'hub', access: 'everyone' }),
  )
  const { id: entry } = await pay('2026-11-10', 120)
  await company.as('farhana').rpc('acc.docs.link', `acc_journal:${entry}`, { doc_id: id })
  const found = async () => (await company.as('lipi').rpc('documents.list', { q: 'Tea' })).items.length
  // Linking leaves everyone's paper readable, so the hidden state has to be written by hand before
  // it can be mended.
  company.inside(call => call.records(Documents).change(id, { module: 'accounting', access: 'owners' }))
  expect(await found()).toBe(0)
  // If the module or its step had another name, the optional calls would do nothing, and the count
  // below would stay 0 and fail the test.
  company.inside(call =>
    call.modules.list.find(({ name }) => name === 'documents')?.catchUp?.['documents.taken']?.(call),
  )
  expect(await found()).toBe(1)
})

test('an account shows the statements of its months, the last one first', async () => {
  // Stored with the older month first, so the expected order can't come from the order of storing.
  for (const month of ['2026-10', '2026-11'])
    await company.as('farhana').rpc('acc.place.statement', bank, month, PDF(month), {})
  expect(await papersOf('rafi', `acc_place:${bank}`)).toEqual([
    'Statement of November 2026 · City Bank',
    'Statement of October 2026 · City Bank',
  ])
  expect(await outcome(company.as('lipi').rpc('acc.docs.list', `acc_place:${bank}`))).toBe('forbidden')
  // The answer carries the link under which Documents finds the same papers; both statements have
  // to turn up there too.
  const { in_documents } = await company.as('farhana').rpc('acc.docs.list', `acc_place:${bank}`)
  const found = await company.as('farhana').rpc('documents.list', { link: in_documents })
  expect(found.items).toHaveLength(2)
})

test('what the books need is asked for once, and is proof as soon as somebody sends it', async () => {
  const { ayesha, lipi } = company.ids
  const card = await place('personal', 'Personal card', ayesha)
  // Of the three payments only this one is missed as a receipt; those of 100 and 200 taka are not.
  // All three are in November, and only that month's statements are missed, one for each account.
  const { id: entry } = await pay('2026-11-10', 9000)
  await pay('2026-11-11', 100)
  const cost = { place_id: card, amount_p: poisha(20_000), account_id: '6090' }
  await company.as('farhana').rpc('acc.quick.post', 'personal_account', cost, '2026-11-12', { ref: '' })
  const accountant = company.as('farhana')
  const missing = async () =>
    (await accountant.rpc('acc.docs.gaps.list')).items.map(({ title, asked }) => [title, asked.length])
  const receipt = 'Receipt or bill · Office supplies'
  expect(await missing()).toEqual([
    ['Statement of November 2026 · City Bank', 0],
    ['Statement of November 2026 · Personal card', 0],
    [receipt, 0],
  ])
  const ask = (who: string, record: RecordLink, people: string[]) =>
    outcome(company.as(who).rpc('acc.docs.ask', record, { people, note: '' }))
  // A month of an account is a record too, named by the place and the month, so that its statement
  // can be asked for before there is one.
  const ownMonth: RecordLink = `acc_month:${card}:2026-11`
  // Rafi may only look, so he can't ask. Lipi can't be asked for the statement of a card that
  // ayesha holds.
  expect(await ask('rafi', ownMonth, [ayesha])).toBe('forbidden')
  expect(await ask('farhana', ownMonth, [lipi])).toBe('forbidden')
  // The second time the same person is asked for the same thing nothing new is made, so each gap
  // counts one request in the end.
  for (const record of [ownMonth, `acc_month:${bank}:2026-11`, `acc_journal:${entry}`] as const) {
    const person = record === ownMonth ? ayesha : lipi
    expect(await ask('farhana', record, [person])).toEqual({ asked: true })
    expect(await ask('farhana', record, [person])).toEqual({ asked: false })
  }
  expect((await missing()).map(([, asked]) => asked)).toEqual([1, 1, 1])

  // Each person answers the requests found at their own start. The title goes into the file, so
  // the two that lipi sends are different files.
  for (const who of ['ayesha', 'lipi']) {
    const { asks } = await company.as(who).rpc('documents.boot')
    for (const { id: askId, title } of asks)
      await company.as(who).rpc('documents.upload', { ...PDF(title), askId })
  }
  expect(await missing()).toEqual([])
  expect((await accountant.rpc('acc.entry.get', entry)).documents).toMatchObject([{ title: receipt }])
  // The entry has its proof by now, so asking again is refused as out of date.
  expect(await ask('farhana', `acc_journal:${entry}`, [lipi])).toBe('stale')
  const { items } = await accountant.rpc('documents.list', { module: 'accounting' })
  // People sent these, but the papers carry no person's name: they belong to the books, not to
  // somebody's record.
  expect(items.map(({ status, personName }) => [status, personName])).toEqual(Array(3).fill(['filed', '']))
})

test('others store the statements of somebody’s own account only while its holder lets them', async () => {
  const card = await place('personal', 'Personal card', company.ids.lipi)
  const agree = (who: string, statements: boolean) =>
    outcome(company.as(who).rpc('acc.place.consent', card, { statements, descriptions: false }))
  const store = (who: string) =>
    outcome(company.as(who).rpc('acc.place.statement', card, '2026-10', PDF('card'), { redacted: true }))
  // What the page offers is compared with what the call allows, so that a button and its refusal
  // can't drift apart.
  const offered = async () =>
    (await company.as('farhana').rpc('acc.place.get', card, null, { changes: false })).can.statement
  expect([await store('farhana'), await offered()]).toEqual(['forbidden', false])
  // Not even the owner of the company can agree for the holder; to her the account's consent isn't
  // there.
  expect(await agree('ayesha', true)).toBe('notfound')
  // the holder needs no access to Money for this
  expect(await agree('lipi', true)).not.toBe('forbidden')
  expect([await offered(), await store('farhana')]).toEqual([true, null])
  // The title says that other lines were hidden, so readers of Money know the statement isn't
  // whole.
  expect(await papersOf('rafi', `acc_place:${card}`)).toEqual([
    'Statement of October 2026 · Personal card (other lines hidden)',
  ])
  // Consent can be taken back, and storing is refused again from then on.
  await agree('lipi', false)
  expect(await store('farhana')).toBe('forbidden')
})

test('a bill over the amount of a payment is suggested for it, until it is linked or refused', async () => {
  const { id: entry } = await pay('2026-11-10', 9000)
  // A payment of 9,100 for the last two bills to match, so that they are kept out by their date
  // and by their reader, not for lack of an entry.
  await pay('2026-11-10', 9100)
  const bill = (title: string, amount: string, issued: string, by = company.ids.farhana) =>
    company.inside(call =>
      fileDocument(call, {
        ...{ title, type: 'bill', personId: '', module: 'hub', access: 'owners', by },
        ...{ issued, fields: { amount } },
      }),
    ).id
  // Weighs 70 - 2 = 68 against the payment of 9,000.
  const right = bill('Bill 12', '9,000.00', '2026-11-08')
  // Also fits that payment, but 9 days apart it weighs only 61, so it waits behind Bill 12.
  bill('Bill 13', '9,000.00', '2026-11-01')
  // Its date is a year off, far outside the 20 days in which an amount is looked for, and it has
  // no number to be found by.
  bill('Bill of last year', '9,100', '2025-11-10')
  // not theirs to see
  bill('Bill of the owner', '9,100', '2026-11-10', company.ids.ayesha)
  const accountant = company.as('farhana')
  const suggested = async () =>
    (await accountant.rpc('acc.docs.links.list')).items.map(({ document, reason, isReady }) => {
      // the amount alone makes nothing sure enough to be approved with all others
      expect(isReady).toBe(false)
      return [document.title, reason]
    })
  expect(await suggested()).toEqual([['Bill 12', 'The same amount, 2 days apart']])
  await accountant.rpc('acc.docs.link.reject', `acc_journal:${entry}`, right)
  // Refusing Bill 12 concerns that pair alone: the payment still waits, and the next best bill
  // moves up.
  expect(await suggested()).toEqual([['Bill 13', 'The same amount, 9 days apart']])
  // A refused paper can still be linked by hand. The payment then has its bill, and Bill 13 is no
  // longer suggested.
  await accountant.rpc('acc.docs.link', `acc_journal:${entry}`, { doc_id: right })
  expect(await suggested()).toEqual([])
})
