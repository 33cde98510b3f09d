/*
 * Follows papers from upload through filing into Money, and checks who sees them there and what
 * they get linked to. Most tests post a payment with pay, upload a text that fits it, accept the
 * paper as some colleague, and then look at it from both sides: the entry's documents and the
 * paper's own state. The dates matter, as the books open on 2026-10-01 and the entries and bills
 * fall in November 2026. Each test starts with a new company from beforeEach, so nothing carries
 * over.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { addPlace, openBooks } from '../testing'

let company: StaffedCompany
let place_id: string
beforeEach(async () => {
  company = openStaffedCompany()
  const owner = company.as('ayesha')
  await openBooks(company, { books_from: '2026-10-01' })
  place_id = await addPlace(company)
  // Finance that has no say in Documents
  await owner.rpc('people.access.rules', company.ids.lipi, { areas: { accounting: 'lead' }, deny: [] })
})
afterEach(() => company.close())

/**
 * Posts as Lipi, who gets her rights over accounting in beforeEach, and returns the id of the
 * entry. The amount is given in taka and stored in poisha: 480 becomes 48,000. A ref is what a
 * bill's own number can match later.
 */
const pay = async (taka: number, date: string, ref = '') =>
  (
    await company
      .as('lipi')
      .rpc('acc.quick.post', 'cost', { place_id, amount_p: poisha(taka * 100), account_id: '6090' }, date, {
        ref,
      })
  ).id

const upload = async (who: string, text: string) => {
  const file = { name: 'scan.txt', mime: 'text/plain', b64: Buffer.from(text).toString('base64') }
  const added = await company.as(who).rpc('documents.upload', file)
  await company.pass({ minutes: 1 })
  return 'id' in added ? added.id : ''
}

/**
 * Day first: 10/11/2026 is 10 November, the date of the payment of 480 in the first test.
 */
const TEA = 'Cash memo\nTea and biscuits for Rafi Islam\nDate: 10/11/2026\nTotal: Tk 480.00'

const landed = async (who: string, id: string) =>
  (await company.as(who).rpc('acc.docs.landed', [id])).items[0]

test('a tea bill that a colleague sends is Money’s once it is filed, and proves its payment there', async () => {
  const entry = await pay(480, '2026-11-10')
  const bill = await upload('rafi', TEA)
  await company.as('rafi').rpc('documents.accept', [bill])
  // Rafi learns that his bill is in Money, but the lists of links stay empty for him, although the
  // accountant is offered an entry for the same paper further down.
  expect(await landed('rafi', bill)).toMatchObject({ in_money: true, proposed: [], links: [], auto: [] })
  const accountant = company.as('lipi')
  const { items } = await accountant.rpc('documents.list', { module: 'accounting' })
  expect(items).toMatchObject([{ id: bill, personId: '', type: 'bill' }])
  // For a colleague who neither sent it nor works in Money, the paper is as good as absent: the
  // outcome is notfound, not forbidden.
  expect(await outcome(company.as('nila').rpc('documents.get', bill))).toBe('notfound')

  // to follow the button books nothing twice
  const route = await accountant.rpc('acc.docs.route.get', bill)
  // The route points to the payment that is already booked, so following it links the bill and
  // drafts no second cost.
  expect(route).toMatchObject({ suggested: 'entry', found: entry })
  expect(route.entries[0]?.id).toBe(entry)
  expect((await accountant.rpc('acc.docs.facts.get', bill)).suggestions).toMatchObject([
    { record: `acc_journal:${entry}`, waits: true },
  ])
  await accountant.rpc('acc.docs.use', bill, { as: 'entry', journal_id: entry })
  expect((await accountant.rpc('acc.entry.get', entry)).documents).toMatchObject([{ id: bill }])
  expect(await accountant.rpc('acc.docs.route.get', bill)).toMatchObject({
    ...{ suggested: 'entry', found: '' },
    proves: [expect.stringContaining('Office supplies')],
  })
  // whoever sent it sees it still, and nothing of the books
  expect(await company.as('rafi').rpc('documents.get', bill)).toMatchObject({ links: [], canEdit: false })
  expect(await outcome(company.as('rafi').rpc('acc.docs.route.get', bill))).toBe('forbidden')
})

test('a paper is linked to none of the invoices that were cancelled', async () => {
  const owner = company.as('ayesha')
  const record = (mushak_no: string) =>
    owner.rpc('acc.invoice.record', {
      ...{ mushak_no, issued_on: '2026-11-05', party_id: null, party_name: 'Aarong', account_id: '4010' },
      ...{ value_p: poisha(100_000), vat_bp: 0, service_from: null, service_to: null },
    })
  // Two invoices alike but for their number, so that being cancelled is all that can keep the
  // second from being offered.
  const [{ id }, { id: wrong }] = [await record('INV-1'), await record('INV-2')]
  await owner.rpc('undo.now', 'acc.invoice', wrong, 'A mistake')
  const paper = await upload('ayesha', 'Order of Aarong')
  expect((await owner.rpc('acc.docs.route.get', paper)).invoices.map(one => one.id)).toEqual([id])
})

// The ref B-118 equals the number on the bill, which is enough to link without asking, though the
// bill is dated two days before the payment.
test('its number on an entry links a bill by itself, until somebody takes that back', async () => {
  const entry = await pay(9000, '2026-11-10', 'B-118')
  const bill = await upload('lipi', 'Bill\nBill no. B-118\nDate: 08/11/2026\nGrand total Tk 9,000.00')
  await company.as('lipi').rpc('documents.accept', [bill])
  const papers = async () =>
    (await company.as('lipi').rpc('acc.entry.get', entry)).documents.map(({ id }) => id)
  expect(await papers()).toEqual([bill])
  // The link that was made by itself has an id of its own. It is what gets undone below, and the
  // paper's filing stays.
  const [auto] = (await landed('lipi', bill))?.auto ?? []
  expect(auto?.label).toContain('Office supplies')
  expect((await company.as('ayesha').rpc('documents.router.list')).filed).toContainEqual(
    expect.objectContaining({ target: 'money', docId: bill, status: 'filed', can: true }),
  )
  // Rafi may not undo it, and isn't told that it exists.
  expect(await outcome(company.as('rafi').rpc('documents.router.undo', auto?.id ?? ''))).toBe('notfound')
  await company.as('lipi').rpc('documents.router.undo', auto?.id ?? '')
  expect(await papers()).toEqual([])
  // it stays Money's, and isn't linked there once more
  await company.as('lipi').rpc('documents.save', { id: bill, title: 'Paper for the office' })
  expect(await landed('lipi', bill)).toMatchObject({ in_money: true, auto: [], proposed: [] })
})

// Bill and payment are the same as in the test before; the sender alone differs. Rafi's acceptance
// files the paper, but the link waits in review until Ayesha accepts it.
test('a bill from somebody who doesn’t record money waits for whoever does, however sure it is', async () => {
  const entry = await pay(9000, '2026-11-10', 'B-118')
  const bill = await upload('rafi', 'Bill\nBill no. B-118\nDate: 08/11/2026\nGrand total Tk 9,000.00')
  await company.as('rafi').rpc('documents.accept', [bill])
  const papers = async () => (await company.as('ayesha').rpc('acc.entry.get', entry)).documents
  expect(await papers()).toEqual([])
  const [waiting] = (await company.as('ayesha').rpc('documents.router.list')).review
  expect(waiting).toMatchObject({ docId: bill, area: 'Money', can: true })
  await company.as('ayesha').rpc('documents.router.accept', waiting?.id ?? '')
  // by names Ayesha, who accepted the link, and not Rafi, who sent the bill.
  expect(await papers()).toMatchObject([{ id: bill, by: 'Ayesha Rahman' }])
})

// Amount and date fit, but the payment has no ref, so the link is proposed for review and not
// made.
test('a likely one waits for whoever records money, and a number that comes later links as well', async () => {
  const entry = await pay(9000, '2026-11-10')
  const owner = company.as('ayesha')
  const bill = await upload('ayesha', 'Bill\nBill no. B-119\nDate: 08/11/2026\nGrand total Tk 9,000.00')
  await owner.rpc('documents.accept', [bill])
  const waiting = async () => (await owner.rpc('documents.router.list')).review
  const [place] = await waiting()
  expect(place).toMatchObject({ docId: bill, area: 'Money', can: true })
  // Refusing the pair in Money also clears it from the review list in Documents. The id taken
  // before that is out of date, which is why rejecting it there gives stale.
  await owner.rpc('acc.docs.link.reject', `acc_journal:${entry}`, bill)
  expect(await waiting()).toEqual([])
  expect(await outcome(owner.rpc('documents.router.reject', place?.id ?? '', ''))).toBe('stale')
  expect((await owner.rpc('acc.docs.facts.get', bill)).suggestions).toEqual([])

  // The number is matched whatever its case: b-119 on the new entry finds B-119 on the bill. The
  // refusal above holds for the first entry alone, so the counts end as 0 and 1.
  const numbered = await pay(9000, '2026-11-20', 'b-119')
  await company.pass({ minutes: 1 })
  const papers = (id: string) => owner.rpc('acc.entry.get', id).then(({ documents }) => documents.length)
  expect([await papers(entry), await papers(numbered)]).toEqual([0, 1])
})

test('a filing is taken back with what rested on it, and comes again with it', async () => {
  const entry = await pay(9000, '2026-11-10', 'B-118')
  const bill = await upload('ayesha', 'Bill\nBill no. B-118\nDate: 08/11/2026\nGrand total Tk 9,000.00')
  const owner = company.as('ayesha')
  await owner.rpc('documents.accept', [bill])
  // Undone by the id of the document, not of a link, so the whole filing goes: the paper returns
  // to review in the hub and its link is removed with it.
  await owner.rpc('documents.router.undo', bill)
  expect(await owner.rpc('documents.get', bill)).toMatchObject({ status: 'review', module: 'hub', links: [] })
  expect((await owner.rpc('acc.entry.get', entry)).documents).toEqual([])
  // Accepting it once more links it again. Undoing a filing is no refusal of the pair, unlike
  // undoing the link itself.
  await owner.rpc('documents.accept', [bill])
  expect((await owner.rpc('acc.entry.get', entry)).documents).toMatchObject([{ id: bill }])
})

test('an upload can go from To sort straight into Money, to be recorded or as a statement', async () => {
  const accountant = company.as('lipi')
  const [bill, statement] = [
    await upload('lipi', 'Tea 480'),
    await upload('lipi', 'City Bank, lines of November'),
  ]
  expect(await accountant.rpc('acc.docs.route.get', bill)).toMatchObject({ suggested: 'receipt', found: '' })
  // Neither paper was accepted first. Using the bill as a receipt files it under accounting at
  // once, though so far there is just a draft.
  expect(await accountant.rpc('acc.docs.use', bill, { as: 'receipt' })).toMatchObject({
    draft: { dir: 'out', paper: { id: bill } },
  })
  expect(await accountant.rpc('documents.get', bill)).toMatchObject({ status: 'filed', module: 'accounting' })
  const use = { as: 'statement', place_id, month: '2026-11' } as const
  expect(await accountant.rpc('acc.docs.use', statement, use)).toEqual({
    import: { place_id },
    evidence: true,
  })
  // The statement hangs on the place and its month together, the form of record that a month's
  // papers are linked by.
  const { items } = await accountant.rpc('acc.docs.list', `acc_month:${place_id}:2026-11`)
  expect(items).toMatchObject([{ id: statement }])
})

test('a paper for managers becomes Money’s with the entry that is drafted from it, not before', async () => {
  const owner = company.as('ayesha')
  const paper = await upload('ayesha', 'Plan for the new office')
  await owner.rpc('documents.save', { id: paper, type: 'policy', access: 'managers' })
  // Unlike the plain upload above, a policy for managers stays in the hub with its access
  // unchanged while there is no more than a draft; linking it to an entry is what moves it.
  const { draft } = await owner.rpc('acc.docs.use', paper, { as: 'receipt' })
  expect(await owner.rpc('documents.get', paper)).toMatchObject({ module: 'hub', access: 'managers' })
  const entry = await pay(480, '2026-11-10')
  await owner.rpc('acc.docs.link', `acc_journal:${entry}`, { doc_id: draft?.paper.id ?? '' })
  expect((await owner.rpc('documents.get', paper)).module).toBe('accounting')
})

test('bills that were filed before Money was switched on, or before they were its own, follow', async () => {
  // A company of its own, as the shared one has its books open from the start. Here the bill is
  // accepted first, stays in the hub, and moves when openBooks runs. afterEach doesn't know this
  // company, so the test closes it.
  const other = openStaffedCompany()
  const file = { name: 'Bill.txt', mime: 'text/plain', b64: Buffer.from(TEA).toString('base64') }
  const added = await other.as('ayesha').rpc('documents.upload', { ...file, type: 'bill' })
  const id = 'id' in added ? added.id : ''
  await other.as('ayesha').rpc('documents.accept', [id])
  expect((await other.as('ayesha').rpc('documents.get', id)).module).toBe('hub')
  await openBooks(other)
  expect((await other.as('ayesha').rpc('documents.get', id)).module).toBe('accounting')
  other.close()
})

test('a paper that says the number of an account names it, also with its first digits hidden', async () => {
  await addPlace(company, { name: 'Payroll account', last4: '1133' })
  const accountsOn = async (text: string) =>
    (await company.as('lipi').rpc('acc.docs.facts.get', await upload('lipi', text))).facts.accounts
  // The last four digits decide, whether the rest is printed or masked, but they must stand as an
  // account number: the same 1133 after the word Room names no account.
  expect(await accountsOn('Debit advice\nA/C 1501204411133\nTk 900.00')).toEqual(['Payroll account'])
  expect(await accountsOn('Debit advice\nA/C xxxxxxxx1133\nTk 901.00')).toEqual(['Payroll account'])
  expect(await accountsOn('Debit advice\nRoom 1133\nTk 902.00')).toEqual([])
})

test('payments that nothing proves show among what still needs a paper, for those alone who see them', async () => {
  await pay(900, '2026-11-10')
  const needed = async (who: string) =>
    (await company.as(who).rpc('documents.router.list')).needs.find(({ key }) => key === 'payments')?.count
  // Lipi sees one payment without proof. For Rafi the item is left out altogether, hence undefined
  // and not 0, which would still tell him that such a list exists.
  expect([await needed('lipi'), await needed('rafi')]).toEqual([1, undefined])
})
