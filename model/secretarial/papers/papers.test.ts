/*
 * Tests the papers of board meetings, general meetings and circular resolutions from the decisions
 * down to their text. Each context comes from `held`, which fills in the answers of catalogue
 * decisions and words them against the test book; `documentSet` then turns it into papers, which
 * the tests look up by key. Some tests compare a whole paper, so a change of wording, blank lines
 * or spacing in a template shows up here; others look only for the sentence that a rule decides.
 */
import { expect, test } from 'vitest'
import { askDefaults } from '../answers'
import type { CosecEvent, DecisionAnswers, MeetingRecord, NumberedKind } from '../book'
import { bookView } from '../book-view'
import { planCertificates } from '../certificates'
import { decisionSpecOf } from '../decisions/decisions'
import { testBook } from '../decisions/testing'
import type { DecidedItem, IssueStage, PaperContext } from '../event-paper'
import { documentSet } from './document-set'
import { resolutionNo } from './numbering'

/**
 * Serves as the day of the view and of every meeting here. The expected weekday, the year in
 * resolution numbers and the days on which offices change all follow from it, so it can't be moved
 * alone.
 */
const DATE = '2026-03-05'

/**
 * What a test may vary about a meeting. Events are partial, so a test gives only the fields that
 * matter to it; `held` casts them to whole ones.
 */
interface Held {
  no?: number
  stage?: IssueStage
  m?: MeetingRecord
  prev?: Partial<CosecEvent>
  circulars?: Partial<CosecEvent>[]
  book?: Parameters<typeof testBook>[0]
}

/** A meeting of the test company that decided these, by their keys in the catalogue. */
function held(
  kind: NumberedKind,
  decided: [key: string, answers?: DecisionAnswers, more?: Partial<DecidedItem>][],
  { no = 5, stage = 'both', m = {}, prev, circulars = [], book }: Held = {},
): PaperContext {
  const C = bookView(testBook(book), DATE)
  // An item can't see the others while it is worded here: its context carries no certificates and
  // no earlier items.
  const items = decided.map(([key, given = {}, more], index): DecidedItem => {
    const spec = decisionSpecOf(key)
    // Fails with the key itself, so that a key no longer in the catalogue is easy to find.
    if (!spec) throw new Error(key)
    const context = { kind, no, date: DATE, certs: [] }
    const answers = askDefaults(spec, given, C, context)
    const wording = spec.wording(answers, C, context)
    // The position gives the uid, and so the paper keys that tests ask for: the second decision's
    // extract is `extract-u1`. `more` comes last so that it can override anything, such as
    // `passed` or `special`.
    return { key, spec, answers, wording, uid: `u${index}`, title: spec.title(answers, C), ...more }
  })
  // Has to wait for the finished items, because certificates are planned from all of them
  // together.
  const certs = planCertificates(C, items)
  // The time is only a default: `m` is spread after it and may replace it. Without one, the date
  // line would leave out "at 11:00 AM".
  return {
    ...{ C, kind, no, date: DATE, stage, m: { time: '11:00', ...m }, items, certs, seal: false },
    prev: prev as CosecEvent | undefined,
    circulars: circulars as CosecEvent[],
  }
}

/**
 * A paper that isn't in the set reads as empty text, which satisfies any `not.toContain`. Pair
 * such a check with one for text that must be there.
 */
const textOf = (context: PaperContext, key: string) =>
  documentSet(context).find(paper => paper.key === key)?.text ?? ''
const keysOf = (context: PaperContext) => documentSet(context).map(({ key }) => key)

/**
 * The casts keep these as pairs; otherwise TypeScript would infer arrays of mixed elements, which
 * `held` doesn't accept.
 */
const LEAVES = ['director-leave', { holderId: 'salma', how: 'died' }] as [string, DecisionAnswers]
const BANK = ['bank-open', { bank: 'City Bank', branch: 'Tongi' }] as [string, DecisionAnswers]

test('a meeting has the papers of its stage, and what follows from what passed', () => {
  expect(keysOf(held('board', [BANK], { stage: 'call' }))).toEqual(['notice'])
  // Only these papers are required, in any order, and others may be there too. A director leaving
  // is what calls for Form XII.
  expect(keysOf(held('board', [LEAVES, BANK]))).toEqual(
    expect.arrayContaining(['notice', 'minutes', 'form-xii', 'extract-u0', 'extract-u1']),
  )
  // A decision that didn't pass has no extract, though the meeting keeps its notice and minutes.
  expect(keysOf(held('board', [[...BANK, { passed: false }] as never]))).toEqual(['notice', 'minutes'])
  expect(keysOf(held('circular', [BANK], { stage: 'record' }))[0]).toBe('extract-u0')
  // `on` is checked along with the key: the consent to short notice is in the set but not on, as
  // this meeting's record has no `shortNotice`.
  const egm = documentSet(held('egm', [['gm-custom', { title: 'A new object' }, { special: true }]]))
  expect(egm.map(({ key, on }) => `${key} ${on}`)).toEqual([
    ...['notice true', 'proxy true', 'consent false', 'minutes true', 'extract-u0 true'],
  ])
  const lines = [
    { holderId: 'salma', shares: '100', price: '' },
    { holderId: 'nazrul', shares: '50', price: '' },
  ]
  // Each line of the allotment gets a certificate of its own, numbered on from 3 in the order of
  // the lines, and these come last in the set.
  const titles = documentSet(held('board', [['allot', { lines }]])).map(({ title }) => title)
  expect(titles.slice(-2)).toEqual([
    'Share certificate no. 3: Salma Khan',
    'Share certificate no. 4: Nazrul Hoque',
  ])
})

test('whoever left by a decision certifies nothing of that meeting, unless they leave later', () => {
  // Reads the extract of the bank decision, not of the leaving itself, to show that the rule
  // covers the other decisions of the same meeting.
  const certifiersOf = (more: DecisionAnswers) => {
    const context = held('board', [['director-leave', { holderId: 'karim', how: 'died', ...more }], BANK])
    const { sign } = documentSet(context).find(({ key }) => key === 'extract-u1')?.layout ?? {}
    return sign?.kind === 'certify' ? sign.people.map(({ name }) => name) : []
  }
  // Karim is the managing director and would certify first. With him gone the chair, Rahima, comes
  // first, and the next director who stays, Salma, is second.
  expect(certifiersOf({})).toEqual(['Rahima Begum', 'Salma Khan'])
  // Resigning on 31 March leaves him in office on 5 March, the day of the meeting.
  expect(certifiersOf({ how: 'resigned', effective: '2026-03-31' })).toContain('Karim Uddin')
})

test('a resolution has the number of the item that records it', () => {
  const prev = { no: 4, date: '2026-01-10' }
  // A board's first decision is item 3, plus one each for leave, for minutes to confirm and for
  // circulars to note. The first case has leave and minutes, so 3 + 1 + 1 = 5, and index 1 makes
  // it 06. The second has minutes only, as `no` is above 1, so 4 + 1 = 05. The first meeting has
  // neither and starts at 03. A circular starts at 01 and a general meeting at 02.
  const cases: [string, PaperContext, number][] = [
    ['5/06/2026', held('board', [BANK, BANK], { prev, m: { leave: ['salma'] } }), 1],
    ['5/05/2026', held('board', [BANK, BANK]), 1],
    ['1/03/2026', held('board', [BANK], { no: 1 }), 0],
    ['3/01/2026', held('circular', [BANK], { no: 3 }), 0],
    ['2/02/2026', held('agm', [['gm-accounts']], { no: 2 }), 0],
  ]
  for (const [expected, context, index] of cases) expect(resolutionNo(context, index)).toBe(expected)
  const [, context] = cases[0] as (typeof cases)[0]
  // The first case again, now in the papers: the minutes number the item 5/6, without padding or
  // year, and the extract must point to that same item.
  expect(textOf(context, 'minutes')).toMatch(/\*\*5\/6 Opening/)
  expect(textOf(context, 'extract-u1')).toContain('**Resolution No. 5/06/2026: Opening')
})

test('the minutes say who was there, who chaired, who disagreed and what was deferred', () => {
  // Rahima, the Chairman, is on leave and Karim takes the Chair, so the minutes must explain his
  // election. The quorum of two comes from the settings, overridden here while the others stay as
  // the test book has them. As meeting no. 1 it has no earlier minutes to confirm.
  const text = textOf(
    held(
      'board',
      [['bank-open', { ...BANK[1], dissent: ['salma'] }], [...LEAVES, { passed: false }] as never],
      {
        no: 1,
        m: { present: ['karim', 'salma'], leave: ['rahima'], chairId: 'karim', end: '12:30' },
        book: { settings: { ...testBook().settings, boardQuorum: 2 } },
      },
    ),
    'minutes',
  )
  expect(text).toContain('| Karim Uddin (in the Chair) | Managing Director |')
  expect(text).toContain(
    'In the absence of the Chairman, Rahima Begum, the directors present elected Karim Uddin to chair the meeting. Karim Uddin took the Chair and, two of the three directors being present and constituting the quorum of two fixed by the Articles of Association, called the meeting to order at 11:00 AM.',
  )
  expect(text).toContain('resolved as follows, Salma Khan dissenting:')
  // The leaving didn't pass, so it is minuted as deferred.
  expect(text).toContain('After discussion, the Board decided to defer the matter.')
  expect(text).toContain('ended at 12:30 PM with a vote of thanks')
  // Nobody may act as "The Chairman" here, since the one who chairs doesn't hold that office. The
  // capital and the trailing space let "the absence of the Chairman," through.
  expect(text).not.toContain('The Chairman ')
})

test('Form XII tells the Registrar how the board stands, and names a circulation as one', () => {
  // Salma's leaving has no effective day among its answers, so the form gives the day of the
  // decision, 5 March.
  const text = textOf(held('circular', [LEAVES, ['director-appoint', { holderId: 'nazrul' }]]), 'form-xii')
  expect(text).toContain('| Changes decided at | Resolution by Circulation No. 5/2026, 5 March 2026 |')
  expect(text).toContain('Ceased to be a Director (death), with effect from 5 March 2026')
  // Salma is rightly named earlier on the form as the one who left, so only the part from this
  // heading on is checked for her absence.
  const after = text.slice(text.indexOf('**Directors after'))
  expect(after).toContain('| Nazrul Hoque | Director |')
  expect(after).not.toContain('Salma')
  // Appointing a new managing director changes two lines: Karim stays on the board as a plain
  // director, and Nazrul, who takes over, is listed too.
  const handedOver = textOf(held('board', [['md-appoint', { holderId: 'nazrul' }]]), 'form-xii')
  expect(handedOver).toContain('| Karim Uddin | Director |')
  expect(handedOver).toContain('| Nazrul Hoque | Managing Director |')
})

test('members are called with what the law wants them to know', () => {
  const agm = held(
    'agm',
    [['gm-accounts'], ['gm-name', { newName: 'Meghna Group Ltd.' }, { special: true }]],
    {
      stage: 'call',
      no: 2,
    },
  )
  // The business is numbered straight through both headings, and the closing item takes the next
  // number. Only the special item brings the note on the explanatory statement and the annex after
  // the page break.
  expect(textOf(agm, 'notice')).toBe(
    `:: **NOTICE OF THE 2ND ANNUAL GENERAL MEETING**

**Date of meeting:** Thursday, 5 March 2026 at 11:00 AM

Notice is hereby given that the 2nd Annual General Meeting of Meghna Foods Ltd. will be held on **Thursday, 5 March 2026 at 11:00 AM** at **House 7, Road 11, Gulshan, Dhaka** to transact the following business:

**Ordinary business**

1. To receive, consider and adopt the audited financial statements of the Company for the year ended 30 June 2025, together with the Directors' Report and the Auditor's Report thereon.

**Special business**

2. To consider and, if thought fit, pass the following as a **special resolution**:

RESOLVED THAT, subject to the approval of the Registrar of Joint Stock Companies and Firms, the name of the Company be changed from Meghna Foods Ltd. to Meghna Group Ltd., and that the name Meghna Foods Ltd. wherever it occurs in the Memorandum and Articles of Association be replaced by Meghna Group Ltd.

3. To transact any other business with the permission of the Chair.

By order of the Board

**Notes**

1. A member entitled to attend and vote at the meeting may appoint a proxy to attend and vote instead. The proxy form, duly signed and stamped (Tk 100 revenue stamp), must reach the registered office at least 48 hours before the meeting.
2. The members whose names are in the Register of Members on the date of the meeting are entitled to attend and vote.
3. An explanatory statement setting out the material facts of the special business is annexed.

<<page>>

## Explanatory statement on the special business

### Change of name to Meghna Group Ltd.

The Board proposes to change the name of the Company to Meghna Group Ltd. The name has been cleared with the Registrar of Joint Stock Companies and Firms.

None of the directors is concerned or interested in the special business except as a member of the Company.

The Memorandum and Articles of Association and the papers relating to the special business may be inspected at the registered office between 10:00 AM and 1:00 PM on any working day until the date of the meeting.`,
  )
  // One special item among ordinary ones is enough to require the consent of all the members and
  // to bring in section 87(2); without it an EGM would need 95% of the votes.
  const egm = held(
    'egm',
    [
      ['gm-custom', { title: 'A', text: 'B' }],
      ['gm-name', {}, { special: true }],
    ],
    {
      stage: 'call',
      m: { shortNotice: true },
    },
  )
  const notice = textOf(egm, 'notice')
  expect(notice.indexOf('**Business**')).toBeLessThan(notice.indexOf('**Special business**'))
  expect(notice).toMatch(/4\. The meeting is called .* all the members .* \(Act s\.85\(1\) and s\.87\(2\)\)/)
  expect(textOf(egm, 'consent')).toContain('section 85(1) and section 87(2)')
})

test('the managing director signs what the board approved', () => {
  const context = held('circular', [['md-appoint', { holderId: 'nazrul', pay: '250000', term: 'two years' }]])
  const paper = documentSet(context).find(({ key }) => key === 'agreement-u0')
  // Nazrul can't sign for both sides, so the chair, Rahima, signs for the company.
  expect(paper?.layout.sign).toMatchObject({
    people: [
      { name: 'Rahima Begum', title: 'For and on behalf of Meghna Foods Ltd.' },
      { name: 'Nazrul Hoque', title: 'Managing Director' },
    ],
  })
  expect(paper?.text).toContain(
    'By Resolution by Circulation No. 5/2026 passed on 5 March 2026, the Company has',
  )
  // The term runs from the day of the decision, as no other day was given.
  expect(paper?.text).toContain('runs from 5 March 2026 for two years, unless it ends earlier')
  // Pay is typed as bare digits; the paper groups them the Indian way, 250000 as 2,50,000, and
  // repeats the sum in words.
  expect(paper?.text).toContain('pays the Managing Director Tk 2,50,000 (Taka Two Lakh Fifty Thousand only)')
})

test('a circular tells the directors what to answer, by when, and what passes it', () => {
  // The return date isn't given: the paper sets it seven days after circulation, from 1 March to 8
  // March.
  const m = { noticeDate: '2026-03-01' }
  expect(
    textOf(held('circular', [['policy', { what: 'the Lease' }]], { no: 3, stage: 'call', m }), 'circular'),
  ).toBe(
    `:: **RESOLUTION BY CIRCULATION NO. 3/2026**

**To:** All Directors of Meghna Foods Ltd.

**Date of circulation:** 1 March 2026  \u00a0**Please return by:** 8 March 2026

With the approval of the Chairman, the resolution below is circulated to the directors for approval by circulation, as the Articles of Association permit. Please mark your assent or dissent against the resolution, sign and date below, and return this paper by 8 March 2026. A signed scan sent by email is accepted. A director who is interested in a matter is to say so and does not vote on it.

The resolution is passed when assented to in writing by not less than two directors entitled to vote. It will be noted with its full text at the next meeting of the Board (BSS-6), and lapses if it is not passed by the return date.

## 1. Approval of the Lease

*Background:* The Lease is circulated with this resolution. The Board is asked to approve it.

RESOLVED THAT the Lease, in the form circulated to the Directors with this resolution, be and is hereby approved, and that Karim Uddin, Managing Director, be and is hereby authorised to sign it and any related documents on behalf of the Company.

## Directors' responses

| Director | Assent or dissent | Interested? |
| --- | --- | --- |
| Salma Khan |  |  |
| Karim Uddin |  |  |
| Rahima Begum |  |  |`,
  )
})
