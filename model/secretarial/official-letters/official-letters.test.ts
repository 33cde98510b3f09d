/*
 * Checks letters, notices and certified copies as they would be issued, from a test book to the
 * finished paper. Most tests go through `write`, which fills in a template's defaults, lays the
 * given answers over them and returns the paper with its missing answers and its obstacle. The
 * tests of certified copies build their own view from events made by `decided`. All of them share
 * one fixed day, on which the deadlines in the expected results depend.
 */
import { expect, test } from 'vitest'
import { askDefaults } from '../answers'
import type { BookCompany, CompanyBook, CosecEvent, DecisionAnswers, OfficeRole } from '../book'
import { bookView } from '../book-view'
import type { ItemContext } from '../decision'
import { testBook } from '../decisions/testing'
import type { OfficialLetter } from '../methods'
import { certifiedCopyPaper, officialLetterPaper } from './letter-paper'
import { findLetter, OFFICIAL_LETTERS } from './official-letters'

/**
 * The border dates below are counted from here: 30 days back is 2026-11-24, 7 days on is
 * 2026-12-31 and 15 days on is 2027-01-08.
 */
const TODAY = '2026-12-24'

/** A letter as it begins, with these answers on top. */
function write(
  template: string,
  given: DecisionAnswers = {},
  { book, ...more }: Partial<OfficialLetter> & { book?: Partial<CompanyBook> } = {},
) {
  const view = bookView(testBook(book), TODAY)
  // Defaults that hang on a date start from this one: the rights offer's "Accept by" becomes
  // 2027-01-09, 16 days on.
  const context: ItemContext = { kind: 'board', no: 0, certs: [], date: TODAY }
  const spec = findLetter(template) as NonNullable<ReturnType<typeof findLetter>>
  // Given answers come last, so an empty string takes a default away. In the same way `more` can
  // replace the signer "karim" or set the letter's own address.
  const answers = { ...askDefaults(spec, {}, view, context), ...given }
  return officialLetterPaper({ template, answers, signerId: 'karim', ...more }, view, TODAY)
}

const company = (changes: Partial<BookCompany>) => ({ company: { ...testBook().company, ...changes } })

test('a letter goes out as a whole once its questions are answered', () => {
  // In the standard book "nazrul" isn't among those who may sign, so the letter counts as
  // unsigned. Missing answers and the obstacle are reported side by side.
  const began = write('bank-close', {}, { signerId: 'nazrul' })
  expect(began.missing).toEqual(['Board resolution dated', 'Send the balance to'])
  expect(began.blocked).toBe('Choose who signs it.')

  // The other enclosures have stray spaces and an empty line on purpose: they must come out as
  // "Form A" and "Form B", after the chosen ones.
  const { paper, missing, blocked } = write(
    'bank-close',
    { resolved: '2026-12-01', transferTo: 'our account no. 7 with City Bank.' },
    { enclosures: ['Certified copy of the Board resolution'], otherEnclosures: ' Form A \n\nForm B' },
  )
  expect({ missing, blocked }).toEqual({ missing: [], blocked: '' })
  expect(paper).toMatchObject({ kind: 'letter', category: 'banking', title: 'Closing of account no. 1501' })
  expect(paper.layout).toEqual({
    to: ['The Manager', 'BRAC Bank PLC', 'Gulshan Branch'],
    subject: 'Closing of account no. 1501',
    salutation: 'Dear Sir/Madam,',
    closing: 'Yours faithfully,',
    enclosures: ['Certified copy of the Board resolution', 'Form A', 'Form B'],
    sign: { kind: 'letter', pid: '', name: 'Karim Uddin', title: 'Managing Director' },
  })
  expect(paper.text).toBe(
    'Under a resolution of the Board of Directors passed on 1 December 2026, please close our account no. 1501 and transfer the balance, after your charges, to our account no. 7 with City Bank.\n\nThe unused cheque leaves are returned herewith.',
  )
})

test('a bank that the book has no account with is typed, and nothing typed for it reaches another', () => {
  // The empty `bankId` drops the bank that was chosen by default; the typed account is then used
  // and the branch is asked for.
  const typed = { bankId: '', account: '99' }
  expect(write('bank-statement', typed).missing).toEqual(['Branch', 'From', 'To'])
  const { paper } = write('bank-statement', { ...typed, branch: 'Tongi' })
  expect(paper.layout.to).toEqual(['The Manager', 'BRAC Bank PLC', 'Tongi Branch'])
  expect(paper.text).toContain('our account no. 99')

  const [bank] = testBook().settings.banks
  // The first account is closed, so the default must fall on the second. That one has no number,
  // which tempts the letter to show the typed 99, and it must not.
  const banks = [
    { ...bank, id: 'old', closed: '2025-01-01' },
    { ...bank, id: 'new', branch: 'Banani', account: '' },
  ] as CompanyBook['settings']['banks']
  const book = { settings: { ...testBook().settings, banks } }
  const chosen = write('bank-statement', { account: '99' }, { book }).paper
  expect(chosen.layout.to).toContain('Banani Branch')
  expect(chosen.text).not.toContain('99')
})

test('a letter is stopped while what it says would be out of time or wrong', () => {
  const closure = (from: string, to: string) => ['notice-register-closure', { from, to }] as const
  const cheque = (informed: string) => ['cheque-dishonour', { informed, toName: 'X', amount: '5' }] as const
  const rights = (more: DecisionAnswers) =>
    ['notice-rights', { holderId: 'rahima', total: '100', ...more }] as const
  const certificate = (certNo: string) => ['notice-lost-cert', { holderId: 'karim', certNo }] as const
  const incorporated = (day: string) => company({ incorporated: day })
  // Each case is a letter, the beginning of the expected obstacle and, where needed, changes to
  // the book. An empty text means that nothing stops the letter. The cases come mostly in pairs on
  // either side of a limit, such as a closure of 30 days and one of 31.
  const cases: [readonly [string, DecisionAnswers], string, Partial<CompanyBook>?][] = [
    [closure('2027-01-01', '2027-01-30'), ''],
    [closure('2027-01-01', '2027-01-31'), "That's 31 days."],
    [closure('2027-01-02', '2027-01-01'), 'The closing date is before the opening date.'],
    [closure('2026-12-31', '2027-01-02'), ''],
    [closure('2026-12-30', '2027-01-02'), 'The notice must be advertised at least 7 days before'],
    [cheque('2026-11-24'), ''],
    [cheque('2026-11-23'), 'More than 30 days have passed'],
    [rights({}), ''],
    [rights({ by: '2027-01-07' }), 'Give at least 15 days to accept (s.155).'],
    [rights({ holderId: 'salma' }), 'Salma Khan holds no shares.'],
    [rights({ total: '2' }), 'That leaves no whole share for Rahima Begum.'],
    [rights({}), 'Record the shareholders first.', { shares: [] }],
    [certificate('1'), ''],
    [certificate('2'), 'Certificate no. 2 is registered to Rahima Begum.'],
    [certificate('9'), "Certificate no. 9 isn't a valid certificate in the register."],
    [['nbr-startup', {}], '', incorporated('2023-07-01')],
    [['nbr-startup', {}], 'Incorporated on 30 June 2023:', incorporated('2023-06-30')],
    [['payment-demand', { toName: 'X', amount: '0' }], 'Give an amount above 0.'],
  ]
  for (const [[template, answers], expected, book = {}] of cases) {
    const { blocked } = write(template, answers, { book })
    // An expected text is compared with as many characters of the obstacle as it has itself. For
    // an empty one the length 0 becomes undefined, so the whole obstacle is compared; cutting at 0
    // would let any obstacle pass. The template's key is the message that tells which case failed.
    expect(blocked.slice(0, expected.length || undefined), template).toBe(expected)
  }
})

test('a tax circle is addressed line by line, and nobody writes to one that is half known', () => {
  // One text from the book is split at its commas into three lines below the officer's title.
  const { paper, blocked } = write(
    'tax-practitioner',
    {},
    { book: company({ taxCircle: 'Circle-12, Taxes Zone-2, Dhaka' }) },
  )
  const circle = ['The Deputy Commissioner of Taxes', 'Circle-12', 'Taxes Zone-2', 'Dhaka']
  expect(paper.layout.to).toEqual(circle)
  expect(blocked).toBe('')
  // The standard book knows no circle, so the bracketed line stays in the address and stops the
  // letter. An address typed by the writer replaces it and lifts the obstacle.
  expect(write('tax-practitioner').blocked).toBe('Complete the address: [Circle] is still open.')
  expect(write('tax-practitioner', {}, { to: circle.join('\n') }).blocked).toBe('')
})

test('amounts, shares and typed texts read as they should', () => {
  const remit = (amount: string) => write('bank-remit', { amount, currency: '' }).paper.title
  // The amount gets its grouping and two decimals, and an empty currency still reads USD. An
  // amount of 0 is shown as if none had been given.
  expect(remit('1250')).toBe('Outward remittance of USD 1,250.00')
  expect(remit('0')).toBe('Outward remittance of [amount]')
  // 37 × 4,000 / 10,000 is 14.8, and a part of a share isn't offered.
  expect(write('notice-rights', { holderId: 'rahima', total: '37' }).paper.text).toContain(
    'You hold 4,000 of the 10,000 shares issued, so you are offered **14 shares** at Tk 10 each',
  )
  // Characters that mean something in paper text must come out escaped, in the address as in the
  // body, while the blank line between paragraphs stays.
  const own = write('free', { toName: '#1 *Star*', text: '# One\n\n| two |' }).paper
  expect(own.layout.to).toEqual(['\\#1 \\*Star\\*'])
  expect(own.text).toBe('\\# One\n\n\\| two \\|')
})

test('only a letter to somebody greets, and a public notice is neither addressed nor signed', () => {
  const { paper } = write('noc-general')
  expect(paper.layout).toMatchObject({ to: ['TO WHOM IT MAY CONCERN'] })
  expect(paper.layout.salutation).toBeUndefined()
  // The greeting follows the address as it finally stands, not the template: a typed addressee
  // brings it back.
  expect(write('noc-general', {}, { to: 'City Bank' }).paper.layout.salutation).toBe('Dear Sir/Madam,')

  const notices = OFFICIAL_LETTERS.filter(({ notice }) => notice).map(({ key }) =>
    write(key, {}, { signerId: '' }),
  )
  // Without this count the loop would pass over an empty list and prove nothing.
  expect(notices).toHaveLength(3)
  for (const notice of notices) {
    // `toEqual` on the whole layout also shows that there is no addressee, subject or greeting.
    expect(notice.paper.layout).toEqual({ sign: { kind: 'none' } })
    expect(notice.paper.category).toBe('')
    expect(notice.blocked).toBe('')
  }
})

/**
 * The `id` is also the new address in the second item, so a letter's text tells which event it was
 * taken from. The third item was voted down. `more` comes last and can change the status.
 */
const decided = (id: string, date: string, more: Partial<CosecEvent> = {}): CosecEvent => ({
  ...{ id, date, kind: 'board', no: 4, title: '', status: 'held' },
  data: {
    items: [
      { key: 'custom', title: 'First', answers: {}, wording: 'RESOLVED THAT one', no: '4/05/2026' },
      { key: 'office-move', title: 'Second', answers: { address: id }, wording: 'TWO', no: '4/06/2026' },
      { key: 'custom', title: 'Third', answers: {}, wording: 'THREE', passed: false },
    ],
    meeting: { venue: 'Hotel Jamuna' },
  },
  ...more,
})

test('letters know what was decided last, and not what was undone', () => {
  // Listed from old to new, so the second must win over the first. The two later ones don't count:
  // one was undone, the other is only called. No item has an effective date, so the move counts
  // from the day of its event, 1 March.
  const events = [
    decided('Old Road', '2026-02-01'),
    decided('New Road', '2026-03-01'),
    decided('Undone Road', '2026-04-01', { status: 'undone' }),
    decided('Planned Road', '2026-12-30', { status: 'called' }),
  ]
  const { text } = write('tax-address', {}, { book: { events } }).paper
  expect(text).toContain('with effect from 1 March 2026, to:\n\nNew Road\n\n')
  expect(write('bank-close', {}, { book: { events } }).paper.text).toContain('passed on 1 March 2026')
})

test('a certified copy has the number that the minutes gave its resolution', () => {
  const events = [decided('e4', '2026-03-01'), decided('e5', '2026-04-01', { status: 'undone' })]
  const view = bookView(testBook({ events }), TODAY)
  // `item` is a position counted from 0, so 1 is "Second", with its number 4/06/2026.
  const { paper, blocked } = certifiedCopyPaper({ event: 'e4', item: 1 }, view)
  expect(blocked).toBe('')
  expect(paper.title).toBe('Certified copy: Second')
  expect(paper.text).toBe(
    [
      ':: **CERTIFIED TRUE COPY OF THE RESOLUTION**',
      ':: **PASSED AT THE 4TH MEETING OF THE BOARD OF DIRECTORS OF MEGHNA FOODS LTD. HELD ON 1 MARCH 2026 AT HOTEL JAMUNA**',
      '**Resolution No. 4/06/2026: Second**',
      'TWO',
    ].join('\n\n'),
  )
  // Three ways to have nothing to certify: the item was voted down, its event was undone, or there
  // is no such event.
  for (const copyOf of [
    { event: 'e4', item: 2 },
    { event: 'e5', item: 0 },
    { event: 'gone', item: 0 },
  ])
    expect(certifiedCopyPaper(copyOf, view).blocked).toContain('no longer in force')
  const nobody = bookView(testBook({ events, offices: [] }), TODAY)
  expect(certifiedCopyPaper({ event: 'e4', item: 0 }, nobody).blocked).toContain('Add the directors')
})

test('two people certify a copy, and nobody signs it twice', () => {
  // Gives the signers as "name, title" for a book with just these offices. The role is also the
  // office's id, so a role should appear once in a call.
  const signers = (...offices: [holderId: string, role: OfficeRole][]) => {
    const book = testBook({
      events: [decided('e4', '2026-03-01')],
      offices: offices.map(([holderId, role]) => ({ id: role, holderId, role, from: '2024-03-10', to: '' })),
    })
    const { sign } = certifiedCopyPaper({ event: 'e4', item: 0 }, bookView(book, TODAY)).paper.layout
    // Only some kinds of signature have `people`; for another kind this is false, which fails the
    // comparison.
    return 'people' in sign && sign.people.map(({ name, title }) => `${name}, ${title}`)
  }
  const manager: [string, OfficeRole] = ['karim', 'managing_director']
  // Two directors are enough, so the secretary isn't called on. With a single director the
  // secretary is the second signer, and if both offices are held by one person, that person signs
  // once.
  expect(signers(manager, ['salma', 'director'], ['nazrul', 'secretary'])).toEqual([
    'Karim Uddin, Managing Director',
    'Salma Khan, Director',
  ])
  expect(signers(manager, ['nazrul', 'secretary'])).toEqual([
    'Karim Uddin, Managing Director',
    'Nazrul Hoque, Company Secretary',
  ])
  expect(signers(manager, ['karim', 'secretary'])).toEqual(['Karim Uddin, Managing Director'])
})
