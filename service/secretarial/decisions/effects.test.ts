/*
 * Checks what decisions do to the company book, and that undoing them leaves it as it was. Each
 * test gets a fresh company with four people, their offices and one bank account. The table runs
 * one decision per row, looks at the single part of the book that it should change, then undoes it
 * and compares nearly the whole book. Two more tests cover a decision that builds on an earlier
 * one, and an undo after a correction by hand.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { CompanyBook, DecisionAnswers } from '../../../model/secretarial/book'
import { bookView } from '../../../model/secretarial/book-view'
import { openTestCompany, type TestCompany } from '../../testing'
import { companyBook } from '../book/company-book'
import { decide } from '../testing'

/**
 * The day on which the views are taken. It has to agree with the test company's own day, since a
 * charge satisfied by a decision is expected to carry this date.
 */
const TODAY = '2026-12-01'
let company: TestCompany
/** Ids by first name: Ayesha is managing director, Karim and Rahima are directors, and Salma is nothing yet. */
let ids: Record<string, string>
// People come first, because offices and signatories refer to their ids.
beforeEach(async () => {
  company = openTestCompany()
  const owner = company.as('ayesha')
  ids = {}
  for (const name of ['ayesha', 'karim', 'rahima', 'salma'])
    ids[name] = (await owner.rpc('cosec.person.save', { name })).id
  for (const [name, role] of [
    ['ayesha', 'director'],
    ['ayesha', 'managing_director'],
    ['karim', 'director'],
    ['rahima', 'director'],
  ] as const)
    await owner.rpc('cosec.setup.office', { holderId: ids[name] as string, role, from: '2020-01-05' })
  // The empty id makes saving add the account. The id that it was given is then read back from the
  // book and kept as `brac`, for the cases that change its signatories.
  const bank = { id: '', bank: 'BRAC Bank', branch: 'Gulshan', type: 'current', account: '', since: '' }
  const banks = [{ ...bank, signatories: ['ayesha', 'karim'].map(idOf), mode: 'Singly', closed: '' }]
  await owner.rpc('cosec.settings.save', { nominal: 10, authorised: 1000, banks })
  ids.brac = book().settings.banks[0]?.id ?? ''
})
afterEach(() => company.close())

/**
 * Reads the book anew each time, so a result taken before a decision can be compared with one
 * taken after it.
 */
const book = () => company.inside(companyBook)
/** However often its accounts were saved. */
const contentOf = ({ settings, ...others }: CompanyBook) => ({
  ...others,
  settings: { ...settings, banks: settings.banks.map(({ rev: _rev, ...account }) => account) },
})
const idOf = (name: string) => ids[name] as string
/**
 * Sorted, so that the expected names don't depend on the order in which the book lists people.
 */
const namesIn = (people: { name: string }[]) => people.map(({ name }) => name).sort()

/** What a case looks at, with people by their names. */
const LOOKS: Record<string, (now: CompanyBook) => unknown> = {
  // The view is taken for a given day, not simply of all offices in the book, so somebody who has
  // left or hasn't begun doesn't count.
  board: now => namesIn(bookView(now, TODAY).directors),
  md: now => bookView(now, TODAY).md?.name,
  chair: now => bookView(now, TODAY).chair?.name,
  secretary: now => bookView(now, TODAY).secretary?.name,
  signatories: now =>
    now.settings.banks.map(({ signatories }) =>
      namesIn(now.people.filter(({ id }) => signatories.includes(id))),
    ),
  // `satisfied` is empty as long as the charge stands, and holds a date afterwards.
  charges: now => now.charges.map(({ holder, amount, satisfied }) => [holder, amount, satisfied]),
  interests: now => now.interests.map(({ nature }) => nature),
  // The auditor is kept in the settings and also printed from the company's details, so a decision
  // has to reach both.
  auditor: now => [now.settings.auditor.firm, now.company.auditor],
  address: now => now.company.address,
  seal: now => now.settings.seal,
  authorised: now => now.settings.authorised,
}

// Answers are functions because the table is built before `beforeEach` has made any ids. Some rows
// expect that little or nothing happens: an appointment effective on 2027-01-05 leaves today's
// board alone, a mandate for a bank without `bankId` changes no account, and appointing Karim, a
// director already, doesn't list him twice. Amounts are answered as text and expected as numbers:
// '50000' becomes 50000. The row number in the title tells apart cases with the same key.
test.each<[key: string, answers: (id: typeof idOf) => DecisionAnswers, look: string, expected: unknown]>([
  ['director-appoint', id => ({ holderId: id('salma') }), 'board', ['ayesha', 'karim', 'rahima', 'salma']],
  [
    'director-appoint',
    id => ({ holderId: id('salma'), effective: '2027-01-05' }),
    'board',
    ['ayesha', 'karim', 'rahima'],
  ],
  ['director-leave', id => ({ holderId: id('ayesha') }), 'board', ['karim', 'rahima']],
  ['director-leave', id => ({ holderId: id('ayesha') }), 'md', undefined],
  ['md-appoint', id => ({ holderId: id('karim') }), 'md', 'karim'],
  ['md-appoint', id => ({ holderId: id('karim') }), 'board', ['ayesha', 'karim', 'rahima']],
  ['chair-appoint', id => ({ holderId: id('rahima') }), 'chair', 'rahima'],
  ['secretary-appoint', id => ({ holderId: id('salma') }), 'secretary', 'salma'],
  [
    'gm-directors',
    id => ({ appoint: [id('karim'), id('salma')], retire: [id('rahima')] }),
    'board',
    ['ayesha', 'karim', 'salma'],
  ],
  [
    'bank-open',
    id => ({ bank: 'City Bank', signatories: [id('rahima')] }),
    'signatories',
    [['ayesha', 'karim'], ['rahima']],
  ],
  [
    'bank-signatories',
    id => ({ bankId: id('brac'), add: [id('rahima')], remove: [id('karim')] }),
    'signatories',
    [['ayesha', 'rahima']],
  ],
  [
    'bank-signatories',
    id => ({ bank: 'Another', add: [id('rahima')] }),
    'signatories',
    [['ayesha', 'karim']],
  ],
  ['charge', () => ({ holder: 'City Bank', amount: '50000' }), 'charges', [['City Bank', 50_000, '']]],
  ['interest', id => ({ holderId: id('karim'), nature: 'The lease' }), 'interests', ['The lease']],
  ['auditor-appoint', () => ({ firm: 'Haque & Co.' }), 'auditor', ['Haque & Co.', 'Haque & Co.']],
  ['gm-auditor', () => ({ firm: 'Haque & Co.' }), 'auditor', ['Haque & Co.', 'Haque & Co.']],
  ['office-move', () => ({ address: '7 Lake Road' }), 'address', '7 Lake Road'],
  ['seal-adopt', () => ({}), 'seal', true],
  ['gm-capital', () => ({ authorised: '500000' }), 'authorised', 500_000],
])('%s %#: the book has it, and undoing it puts all back', async (key, answers, look, expected) => {
  const before = book()
  const { id } = decide(company, { key, answers: answers(idOf) })
  expect(LOOKS[look]?.(book())).toEqual(expected)

  await company.as('ayesha').rpc('undo.now', 'cosec.decision', id, 'Recorded by mistake')
  // The list of events and the next numbers aren't expected to return to what they were, so both
  // sides get the earlier ones. All the rest has to be equal, including people, offices, papers
  // and tasks.
  const { events, next } = before
  expect(contentOf({ ...book(), events, next })).toEqual(contentOf(before))
})

// The second decision needs the id of the charge that the first one made, so it is read from the
// book in between.
test('a charge is satisfied on the day of the decision', () => {
  decide(company, { key: 'charge', answers: { holder: 'City Bank', amount: '50000' } })
  decide(company, { key: 'charge-satisfy', answers: { chargeId: book().charges[0]?.id } })
  expect(LOOKS.charges?.(book())).toEqual([['City Bank', 50_000, TODAY]])
})

test('what was corrected by hand since keeps nobody from undoing the decision', async () => {
  const before = book()
  const { banks } = before.settings
  const { id } = decide(company, { key: 'bank-open', answers: { bank: 'City Bank', signatories: [] } })
  // The new account comes after the one from the setup, so it is second in the list.
  const [, opened] = book().settings.banks
  // Besides filling in the account number, this puts the new account first, which moves the old
  // one to second place. Undoing must still take away the new one. The old one keeps its changed
  // `place`, but that never shows in the settings, and `contentOf` drops its `rev`, so the
  // comparison holds.
  const corrected = [{ ...opened, account: '1501 2345' }, ...banks] as typeof banks
  await company.as('ayesha').rpc('cosec.settings.save', { banks: corrected })
  await company.as('ayesha').rpc('undo.now', 'cosec.decision', id, 'It was never opened')
  expect(contentOf(book()).settings).toEqual(contentOf(before).settings)
})
