/*
 * Runs the catalogue's decisions against a test book on one fixed date and checks what they put on
 * paper. The tests go through decide, which views the book, fills in default answers, plans
 * certificates and then asks the spec for its texts, letters, effects and checks, so that a test
 * states just what matters to it. The first test sweeps the whole catalogue for broken sentences
 * and unescaped input, later ones pin exact wording, and tables at the end pin what blocks a
 * decision and what needs a meeting. Many expected numbers rest on testBook, so a change there
 * shifts them.
 */
import { expect, test } from 'vitest'
import { askDefaults, needsMeeting } from '../answers'
import type { CompanyBook, DecisionAnswers, NumberedKind } from '../book'
import { bookView } from '../book-view'
import { planCertificates } from '../certificates'
import type { DecisionQuestion, ItemContext } from '../decision'
import { DECISIONS, decisionSpecOf } from './decisions'
import { testBook } from './testing'

/**
 * The book is viewed on this day, and it is the meeting's date too unless a test overrides that.
 * Another date in the circumstances moves the meeting but not the view.
 */
const DATE = '2026-03-05'

/**
 * What differs from the ordinary case. A list given in book stands in for the whole list, which is
 * why tests spread testBook() to keep the rest; the other fields override the meeting's context,
 * such as before, the items decided earlier at the same meeting.
 */
interface Circumstances extends Partial<ItemContext> {
  book?: Partial<CompanyBook>
}

/** All that one decision puts on paper, with the defaults for what isn't answered. */
function decide(key: string, given: DecisionAnswers = {}, { book, ...change }: Circumstances = {}) {
  const spec = decisionSpecOf(key)
  // A misspelt key stops the test here, with the key as the message.
  if (!spec) throw new Error(key)
  const view = bookView(testBook(book), DATE)
  // Without a kind of its own, a board decision is taken at a board meeting and any other at an
  // AGM; change is spread last below, so a test can still ask for a circular or an EGM.
  const kind: NumberedKind = spec.body === 'board' ? 'board' : 'agm'
  const context = { kind, date: DATE, no: 5, certs: [], ...change }
  // The defaults come first because the certificate plan needs complete answers. They therefore
  // see an empty certs list, and the texts further down get the planned one.
  const answers = askDefaults(spec, given, view, context)
  // The plan gets this one item alone, so items in before use up no certificate numbers here.
  const certs = planCertificates(view, [{ key, answers }])
  const planned = { ...context, certs }
  // Members that a spec may leave out become an empty list or an empty string, so that tests can
  // match on them directly.
  const letters = spec.follow?.(answers, view, planned) ?? []
  return {
    answers,
    title: spec.title(answers, view),
    note: spec.note(answers, view, planned),
    minute: spec.minute(answers, view, planned),
    agenda: spec.agenda?.(answers, view, planned) ?? '',
    wording: spec.wording(answers, view, planned),
    letters,
    bodies: letters.map(({ letter }) => letter.body),
    effects: spec.effects?.(answers, view) ?? [],
    missing: spec.missing?.(answers, view, planned) ?? '',
    warning: spec.warn?.(answers, view) ?? '',
    needsMeeting: needsMeeting(spec, answers, view),
  }
}

test('every decision reads well with nothing answered, with the defaults, and with whatever people type', () => {
  // Holds characters with a meaning in the paper's markup: emphasis marks and the bar that would
  // split a table cell.
  const typed = 'a*b_c|d'
  const escaped = 'a\\*b\\_c\\|d'
  // Names carry the same characters, since they reach the paper by other ways than typed answers
  // do.
  const people = testBook().people.map(person => ({ ...person, name: `${person.name} ${typed}` }))
  // Gives one plausible answer for each kind of question. A select takes its last option, which
  // exercises another branch than the default wherever the default isn't the last.
  const answerTo = ({ kind, options }: DecisionQuestion) =>
    ({
      text: typed,
      long: typed,
      select: options?.at(-1),
      date: '2026-05-01',
      money: '2500000',
      number: '20',
      person: 'nazrul',
      people: ['nazrul', 'karim'],
      director: 'salma',
      directors: ['salma'],
      member: 'karim',
      bank: '',
      charge: '',
      lines: [{ holderId: 'nazrul', shares: '50', price: '' }],
    })[kind]

  for (const { key, asks, body } of DECISIONS) {
    const answers = Object.fromEntries(asks.map(question => [question.key, answerTo(question)]))
    // Empty strings are answers that were given, unlike the empty object below, which leaves the
    // defaults to fill the gaps.
    const unanswered = Object.fromEntries(asks.map(question => [question.key, '']))
    // Three sets of answers times two kinds of meeting make six runs for each decision.
    for (const given of [unanswered, {}, answers])
      for (const kind of body === 'board' ? (['board', 'circular'] as const) : (['agm', 'egm'] as const)) {
        const { title, note, minute, agenda, wording, letters, bodies, effects, missing, warning } = decide(
          key,
          given,
          { kind, book: { people } },
        )
        // These texts are markup, so typed text must be escaped in them, the lines of a letter's
        // address included.
        const paper = [
          note,
          minute,
          agenda,
          wording,
          ...bodies,
          ...letters.flatMap(({ letter }) => letter.to),
        ]
        // These are shown as plain text. They must read well too, but are left out of the escaping
        // check below.
        const plain = [title, missing, warning, ...effects, ...letters.map(({ letter }) => letter.subject)]
        // Catches a missing value printed as a word, doubled full stops or commas, and a space
        // before another space, a comma or a full stop, all signs of an empty answer inside a
        // sentence. A bar before the spaces is exempt, because an empty table cell looks like
        // that.
        expect([...paper, ...plain].join('\n'), key).not.toMatch(
          /undefined|null|NaN|\[object|\.\.|[^|] [ ,.]|,,/,
        )
        // Once the fully escaped text is taken out, what still matches was left raw, or had its
        // star escaped but not the characters after it.
        expect(paper.join('\n').replaceAll(escaped, ''), key).not.toMatch(/a\\?\*b/)
      }
  }
})

test('a change of signatories names the resolution that it changes, and who signs from then on', () => {
  // The number serves as the month as well, so 2 gives the 2nd meeting on 10 February 2025; it
  // works for single digits only.
  const opened = (no: number, answers: DecisionAnswers) => ({
    id: `event-${no}`,
    kind: 'board' as const,
    no,
    title: '',
    date: `2025-0${no}-10`,
    status: 'signed' as const,
    data: { items: [{ key: 'bank-open', title: '', wording: '', answers }], meeting: {} },
  })
  const savings = { bank: 'BRAC Bank PLC', branch: 'Gulshan', accountType: 'savings' }
  // Both events open an account at the same bank and branch and differ only in its type. The
  // book's account is a current one, so the 2nd meeting must be cited and not the 1st.
  const events = [opened(1, savings), opened(2, { ...savings, accountType: 'current' })]
  const { wording, bodies, warning } = decide(
    'bank-signatories',
    { add: ['nazrul'], remove: ['rahima'] },
    { book: { events } },
  )
  expect(
    wording,
  ).toBe(`RESOLVED THAT, in partial modification of the resolution passed at the 2nd meeting of the Board held on 10 February 2025, with effect from 5 March 2026, the authority of **Rahima Begum** to operate the Company's current account no. 1501 with BRAC Bank PLC, Gulshan Branch, be and is hereby withdrawn, and **Nazrul Hoque** be and is hereby added as an authorised signatory, and that the account be operated from that date jointly by both of the following authorised signatories:

| Name | Designation |
| --- | --- |
| Karim Uddin | Managing Director |
| Nazrul Hoque | Authorised Signatory |

FURTHER RESOLVED THAT Karim Uddin, Managing Director, be and is hereby authorised to inform the Bank, to sign the specimen signature cards and all papers the Bank may require, and to give the Bank a certified copy of this resolution.`)
  expect(bodies[0]).toContain('Rahima Begum (Chairman) will no longer sign on the account. Nazrul Hoque')
  expect(warning).toMatch(/^Nazrul Hoque holds no office/)

  // With Salma Khan added three people sign, and "any two" means something. With the rule alone
  // there are still two signatories, so the resolution says "both".
  const rule = { mode: 'Jointly by any two of them' }
  const added = decide('bank-signatories', { ...rule, add: ['salma'] })
  expect(added.wording).toContain('jointly by any two of the following')
  const onlyTheRule = decide('bank-signatories', rule)
  // A dot doesn't match a line break, so the pattern steps over the blank line, the table's head
  // and its rule to find Karim Uddin in the first row.
  expect(onlyTheRule.wording).toMatch(/the mode of operation of .* jointly by both of .*\n\n.*\n.*\n\| Karim/)
  expect(onlyTheRule.bodies[0]).toContain('jointly by any two of the authorised signatories')
})

test.each([
  [
    { add: ['karim'], remove: ['salma'] },
    /^Nothing .* Karim Uddin and Salma Khan: .* and Rahima Begum sign /,
  ],
  [{ add: ['salma'], remove: ['karim'] }, /^$/],
  [{ bankId: '', bank: 'City Bank', remove: ['salma'] }, /^$/],
])('warns of a change of signatories that changes nothing: %j', (answers, warning) => {
  // Karim Uddin signs already and Salma Khan doesn't, so the first change is idle. The second is a
  // real one. In the third the account isn't in the book, so there is nothing to compare with and
  // no warning.
  expect(decide('bank-signatories', answers).warning).toMatch(warning)
})

test("who else signs on an account that the book doesn't hold isn't made up", () => {
  // An empty bankId means that the account is typed out by hand. The branch ends in "Branch" and
  // prior in a full stop, and neither may show up twice or in mid-sentence.
  const typed = { bankId: '', bank: 'City Bank', branch: 'Banani Branch', account: '77', add: ['salma'] }
  const { wording, effects } = decide('bank-signatories', {
    ...typed,
    prior: 'Board resolution dated 1 April 2019.',
  })
  expect(wording.split('\n\n')[0]).toBe(
    "RESOLVED THAT, in partial modification of Board resolution dated 1 April 2019, with effect from 5 March 2026, **Salma Khan** be and is hereby added as an authorised signatory for the Company's account no. 77 with City Bank, Banani Branch.",
  )
  expect(effects[0]).toContain('nothing is recorded there')
})

test('an allotment says that money came, and that shares are paid up, only when it is so', () => {
  // Two lines make two letters, one with the price left blank and one at Tk 12.
  const lines = ['', '12'].map(price => ({ holderId: 'nazrul', shares: '100', price }))
  const told = (answers: DecisionAnswers) => {
    // The order matters to the indexes used below: 2 is the wording, 3 and 4 are the letters for
    // the two lines.
    const { note, minute, wording, bodies } = decide('allot', { lines, ...answers })
    return [note, minute, wording, ...bodies]
  }
  const inKind = { paidFor: 'otherwise than in cash' }

  for (const text of told({})) expect(text).toMatch(/full subscription money|fully paid up/)
  for (const text of told({ money: 'due' })) expect(text).toMatch(/still due/)
  // Shares that aren't for cash can't claim to be paid either while the money is due, so both
  // combinations are tried.
  for (const text of [...told({ money: 'due' }), ...told({ money: 'due', ...inKind })])
    expect(text).not.toMatch(/full subscription|fully paid|money has been received/)
  // The second letter covers 100 shares at Tk 12, hence Tk 1,200.
  expect(told({ money: 'due' })[4]).toContain('The subscription money of Tk 1,200 is still due.')
  expect(told(inKind)[2]).toMatch(/credited as fully paid up[\s\S]*with the contract under which/)
})

test('each line of an allotment has a certificate of its own', () => {
  const line = { holderId: 'nazrul', shares: '100', price: '' }
  // The same person twice must not be merged into one certificate, and the third line, without a
  // holder, gets no numbers, no certificate and no letter.
  const { wording, letters, effects } = decide('allot', { lines: [line, line, { ...line, holderId: '' }] })
  expect(wording).toContain(`shown:

| Allottee | Shares | Distinctive numbers | Certificate no. |
| --- | --- | --- | --- |
| Nazrul Hoque | 100 | 10001 to 10100 | 3 |
| Nazrul Hoque | 100 | 10101 to 10200 | 4 |

FURTHER RESOLVED THAT share certificates be issued`)
  expect(letters.map(({ key }) => key)).toEqual(['allotment-1', 'allotment-2'])
  expect(letters[1]?.letter.body).toContain(
    'numbers 10101 to 10200.\n\nYour share certificate (no. 4) is enclosed.',
  )
  expect(effects[0]).toBe('Nazrul Hoque: +100 shares in the register of members, with a new certificate.')
})

test('a transfer out of part of a certificate leaves a balance certificate', () => {
  // Karim Uddin's certificate no. 1 covers 6,000 shares. Ten go to Salma Khan under no. 3, and the
  // remaining 5,990 need no. 4, as no. 1 is cancelled as a whole.
  const { wording } = decide('transfer', {
    fromId: 'karim',
    toId: 'salma',
    shares: '10',
    consideration: '500',
  })
  expect(
    wording,
  ).toBe(`RESOLVED THAT the transfer of 10 ordinary shares of Tk 10 each, bearing distinctive numbers 1 to 10, from **Karim Uddin** to **Salma Khan**, for a consideration of Tk 500, under the instrument of transfer dated 5 March 2026, be and is hereby approved.

FURTHER RESOLVED THAT, upon Karim Uddin confirming the signature in person before the Registrar of Joint Stock Companies and Firms under section 38(3A) of the Companies Act, 1994, the transfer be entered in the Register of Members, share certificate no. 1 be cancelled, share certificate no. 3 be issued to Salma Khan and a balance certificate no. 4 for 5,990 shares be issued to Karim Uddin.`)
})

test('what was decided by circulation was never placed before a meeting', () => {
  const circulated = { kind: 'circular', no: 3 } as const
  const account = decide('bank-open', {}, circulated)
  expect(account.bodies[0]).toMatch(
    /^The Board of Directors, by Resolution by Circulation No. 3\/2026 passed on 5 March 2026, resolved to open/,
  )
  expect(decide('authorise', {}, circulated).bodies[0]).toContain(
    'authorised by Resolution by Circulation No. 3/2026',
  )
  const policy = decide('policy', { what: 'The leave policy' }, circulated)
  expect(policy.note + policy.wording).not.toMatch(/meeting/)
  expect(decide('seal-adopt', {}, circulated).wording).not.toMatch(/minutes/)
})

test('a new managing director takes over, and signs no agreement with themselves', () => {
  // Karim Uddin is managing director in the test book. He signs the agreement because the newcomer
  // can't, and he is called Director there since he has just ceased to hold the higher office.
  const { wording, effects } = decide('md-appoint', {
    holderId: 'rahima',
    term: 'until the Board decides otherwise',
  })
  expect(wording).toContain(
    'as the Managing Director of the Company with effect from 5 March 2026, to hold office until the Board decides otherwise, in place of **Karim Uddin**, who ceases',
  )
  expect(wording).toContain(
    'FURTHER RESOLVED THAT Karim Uddin, Director, be and is hereby authorised to sign the agreement',
  )
  expect(effects).toEqual([
    'Records Rahima Begum as Managing Director (Karim Uddin ceases to be Managing Director).',
  ])
  expect(decide('md-appoint', { holderId: 'rahima', terms: 'without remuneration' }).wording).not.toContain(
    'agreement',
  )
})

test('an election tells those who seek it again from new directors', () => {
  // The test gives no answer on who retires, so Karim Uddin and Rahima Begum come from the
  // defaults. They are named as seeking re-election only if they are among those appointed.
  const agenda = (...appoint: string[]) => decide('gm-directors', { appoint }).agenda
  expect(agenda('karim', 'nazrul', 'rahima')).toBe(
    'To elect directors in place of those retiring by rotation: Karim Uddin and Rahima Begum, who retire by rotation and, being eligible, seek re-election; and to elect Nazrul Hoque as a director.',
  )
  expect(agenda('nazrul')).toBe(
    'To elect directors in place of those retiring by rotation: to elect Nazrul Hoque as a director.',
  )
})

test("the auditor's fee is read from what was typed, and the same firm is known again", () => {
  // The firm differs from the book's auditor only in its capitals, which must still count as a
  // re-appointment. The fee isn't given, so it comes from the default.
  const { answers, wording, minute } = decide('gm-auditor', { firm: 'HAQUE & CO., chartered accountants' })
  expect(answers.fee).toBe('50000')
  expect(wording).toMatch(/, at a fee of Tk 50,000 plus VAT\.$/)
  expect(minute).toContain('had offered itself for re-appointment')
  expect(decide('gm-auditor', { firm: 'Rahman & Co.' }).minute).toBe(
    'The meeting considered the appointment of Rahman & Co., Chartered Accountants in place of the retiring auditor, Haque & Co., Chartered Accountants.',
  )
})

test('capital is counted in shares of Tk 10 where the book knows no value', () => {
  // With no nominal value, Tk 10 is used: 25,00,000 makes 2,50,000 shares, the present 10,00,000
  // makes 1,00,000, and the difference is the 1,50,000 new ones.
  const settings = { ...testBook().settings, nominal: 0 }
  const { wording, note } = decide('gm-capital', { authorised: '2500000' }, { book: { settings } })
  expect(wording).toContain(
    'to Tk 25,00,000 (Taka Twenty-Five Lakh only) divided into 2,50,000 ordinary shares of Tk 10 each, by the creation of 1,50,000 new ordinary shares',
  )
  expect(note).toMatch(/^The authorised capital is Tk 10,00,000, of which/)
})

/**
 * Leaves two directors, Salma Khan among them, so that one more departure breaks the minimum of
 * two.
 */
const twoDirectors = { offices: testBook().offices.slice(1) }
/**
 * Her end date lies after DATE, so she is still a director on the day but no longer counts among
 * those who stay.
 */
const salmaLeaves = {
  offices: testBook().offices.map(office => ({
    ...office,
    to: office.holderId === 'salma' ? '2026-04-01' : '',
  })),
}
/**
 * Nazrul Hoque's office begins after DATE, so he isn't a director yet although his appointment is
 * recorded.
 */
const nazrulComes = {
  offices: [
    ...testBook().offices,
    { id: 'next', holderId: 'nazrul', role: 'director' as const, from: '2026-04-01', to: '' },
  ],
}
const repaid = {
  id: 'repaid',
  holder: 'BRAC Bank',
  amount: 5,
  date: '',
  kind: '',
  property: '',
  satisfied: '2025-05-01',
}
/**
 * Serves both as the item under test and as an earlier item in before.
 */
const newcomer = { key: 'director-appoint', answers: { holderId: 'nazrul' } }
test.each(['overdraft', 'an overdraft', 'Overdraft facility.', 'an overdraft facility'])(
  'a facility typed as "%s" has its words once',
  facility => {
    const { note } = decide('charge', { holder: 'City Bank', amount: '100000', facility })
    expect(note).toMatch(/^City Bank has sanctioned an overdraft facility of up to Tk 1,00,000 /i)
  },
)

test('an article and a clause have their word once, with or without it typed', () => {
  for (const article of ['45', 'Article 45'])
    expect(decide('gm-articles', { article, how: 'deleted' })).toMatchObject({
      title: 'Alteration of Article 45',
      wording: expect.stringMatching(/^RESOLVED THAT Article 45 of the Articles/),
    })
  for (const clause of ['VI', 'Clause VI'])
    expect(decide('gm-capital', { authorised: '2000000', clause }).wording).toContain(
      ' that clause VI of the ',
    )
})

/**
 * Incorporated 31 days before DATE, which still lets the board appoint the first auditor; the test
 * book's own company is past that.
 */
const young = { company: { ...testBook().company, incorporated: '2026-02-02' } }
const firstAuditor = { why: 'the first auditor of the Company' }
/**
 * The book has 1,00,000 authorised shares and 10,000 issued, so 90,000 are free. After these
 * 60,000 only 30,000 remain, and a further 50,000 must be refused.
 */
const sixty = { key: 'allot', answers: { lines: [{ holderId: 'nazrul', shares: '60000', price: '' }] } }
/**
 * Karim Uddin's 6,000 shares allow this once; 2,000 are left for a second sale at the same
 * meeting.
 */
const sale = { fromId: 'karim', toId: 'salma', shares: '4000' }

// Each row gives what missing must say, the decision, the answers and any circumstances; an empty
// pattern means that nothing stands in the way. Pairs of rows mark a limit from both sides. An AGM
// on 26 March leaves 20 clear days after 5 March, one on 27 March leaves 21. An earlier item with
// passed false must not count, so that newcomer doesn't make up the number.
test.each<[missing: RegExp, key: string, answers: DecisionAnswers, Circumstances?]>([
  [/^Salma Khan is already a director\.$/, 'director-appoint', { holderId: 'salma' }],
  [/appointed already/, 'director-appoint', newcomer.answers, { before: [newcomer] }],
  [/appointed already/, 'director-appoint', newcomer.answers, { book: nazrulComes }],
  [/^$/, 'director-leave', { holderId: 'salma' }],
  [/^Nazrul Hoque isn't a director/, 'director-leave', { holderId: 'nazrul' }],
  [/leaves already/, 'director-leave', { holderId: 'salma' }, { book: salmaLeaves }],
  [/s\.90\(2\)/, 'director-leave', { holderId: 'rahima' }, { book: salmaLeaves }],
  [/on 1 May 2025 already/, 'charge-satisfy', { chargeId: 'repaid' }, { book: { charges: [repaid] } }],
  [/s\.90\(2\)/, 'director-leave', { holderId: 'salma' }, { book: twoDirectors }],
  [/^$/, 'director-leave', { holderId: 'salma' }, { book: twoDirectors, before: [newcomer] }],
  [
    /s\.90/,
    'director-leave',
    { holderId: 'salma' },
    { book: twoDirectors, before: [{ ...newcomer, passed: false }] },
  ],
  [/s\.90\(2\)/, 'gm-directors', { retire: ['salma', 'karim'] }],
  [/Pick one/, 'bank-signatories', { bankId: 'main', add: ['salma'], remove: ['salma'] }],
  [/^$/, 'gm-directors', { retire: ['salma', 'karim'], appoint: ['nazrul'] }],
  [/^Salma Khan is either re-elected or not/, 'gm-directors', { retire: ['salma'], appoint: ['salma'] }],
  [/^$/, 'allot', { lines: [{ holderId: 'nazrul', shares: '90000', price: '' }] }],
  [/\(Tk 10,00,000\)/, 'allot', { lines: [{ holderId: 'nazrul', shares: '90001', price: '' }] }],
  [/as a number/, 'allot', { lines: [{ holderId: 'nazrul', shares: '5', price: '1.2.3' }] }],
  [/at least .*\(Tk 10\)/, 'allot', { lines: [{ holderId: 'nazrul', shares: '5', price: '9' }] }],
  [/worth first/, 'allot', sixty.answers, { book: { settings: { ...testBook().settings, nominal: 0 } } }],
  [/^Karim Uddin holds 6,000 shares\.$/, 'transfer', { fromId: 'karim', toId: 'salma', shares: '6001' }],
  [
    /\(Tk 10,00,000\)/,
    'allot',
    { lines: [{ holderId: 'nazrul', shares: '50000', price: '' }] },
    { before: [sixty] },
  ],
  [/^Karim Uddin holds 2,000 shares\.$/, 'transfer', sale, { before: [{ key: 'transfer', answers: sale }] }],
  [/^$/, 'transfer', { ...sale, fromId: 'nazrul' }, { before: [sixty] }],
  [/different people/, 'transfer', { fromId: 'karim', toId: 'karim', shares: '1' }],
  [/in full/, 'office-move', { address: 'Banani ' }],
  [/21 clear days/, 'accounts-approve', { agmDate: '2026-03-26' }],
  [/^$/, 'accounts-approve', { agmDate: '2026-03-27' }],
  [/^$/, 'auditor-appoint', firstAuditor, { book: young }],
  [/s\.210\(6\)/, 'auditor-appoint', firstAuditor],
  [/^$/, 'auditor-appoint', {}],
  [/quorum \(2\)/, 'interest', { holderId: 'salma', nature: 'a lease' }, { book: twoDirectors }],
  [
    /^$/,
    'interest',
    { holderId: 'salma', nature: 'a lease', recuse: 'took part (the Articles allow it)' },
    { book: twoDirectors },
  ],
  [/above Tk 10,00,000/, 'gm-capital', { authorised: '1000000' }],
  [/^$/, 'gm-articles', { article: 'Article 45', how: 'deleted' }],
  [/new wording/, 'gm-articles', { article: 'Article 45' }],
])('asks %s of %s %j', (missing, key, answers, circumstances) => {
  expect(decide(key, answers, circumstances).missing).toMatch(missing)
})

// Karim Uddin is the managing director, so his departure needs a meeting while Salma Khan's
// doesn't. The custom row shows that an answer can demand one as well.
test.each<[boolean, string, DecisionAnswers]>([
  [true, 'director-leave', { holderId: 'karim' }],
  [false, 'director-leave', { holderId: 'salma' }],
  [true, 'director-appoint', { as: 'a director to fill a casual vacancy' }],
  [false, 'director-appoint', {}],
  [true, 'custom', { meetingOnly: 'yes' }],
])('whether only a meeting decides it: %s for %s %j', (expected, key, answers) => {
  expect(decide(key, answers).needsMeeting).toBe(expected)
})
