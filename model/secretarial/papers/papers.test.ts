import { expect, test } from 'vitest'
import { askDefaults } from '../answers'
import type { CosecEvent, DecisionAnswers, MeetingRecord, NumberedKind } from '../book'
import { bookView } from '../book-view'
import { planCertificates } from '../certificates'
import { decisionSpecOf } from '../decisions/decisions'
import { testBook } from '../decisions/testing'
import type { DecidedItem, IssueStage, PaperContext } from '../paper-spec'
import { documentSet } from './document-set'
import { resolutionNo } from './numbering'

const DATE = '2026-03-05'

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
  const items = decided.map(([key, given = {}, more], index): DecidedItem => {
    const spec = decisionSpecOf(key)
    if (!spec) throw new Error(key)
    const context = { kind, no, date: DATE, certs: [] }
    const answers = askDefaults(spec, given, C, context)
    const wording = spec.wording(answers, C, context)
    return { key, spec, answers, wording, uid: `u${index}`, title: spec.title(answers, C), ...more }
  })
  const certs = planCertificates(C, items)
  return {
    ...{ C, kind, no, date: DATE, stage, m: { time: '11:00', ...m }, items, certs, seal: false },
    prev: prev as CosecEvent | undefined,
    circulars: circulars as CosecEvent[],
  }
}

const textOf = (context: PaperContext, key: string) =>
  documentSet(context).find(paper => paper.key === key)?.text ?? ''
const keysOf = (context: PaperContext) => documentSet(context).map(({ key }) => key)

const LEAVES = ['director-leave', { holderId: 'salma', how: 'died' }] as [string, DecisionAnswers]
const BANK = ['bank-open', { bank: 'City Bank', branch: 'Tongi' }] as [string, DecisionAnswers]

test('a meeting has the papers of its stage, and what follows from what passed', () => {
  expect(keysOf(held('board', [BANK], { stage: 'call' }))).toEqual(['notice'])
  expect(keysOf(held('board', [LEAVES, BANK]))).toEqual(
    expect.arrayContaining(['notice', 'minutes', 'form-xii', 'extract-u0', 'extract-u1']),
  )
  expect(keysOf(held('board', [[...BANK, { passed: false }] as never]))).toEqual(['notice', 'minutes'])
  expect(keysOf(held('circular', [BANK], { stage: 'record' }))[0]).toBe('extract-u0')
  const egm = documentSet(held('egm', [['gm-custom', { title: 'A new object' }, { special: true }]]))
  expect(egm.map(({ key, on }) => `${key} ${on}`)).toEqual([
    ...['notice true', 'proxy true', 'consent false', 'minutes true', 'extract-u0 true'],
  ])
  const lines = [
    { holderId: 'salma', shares: '100', price: '' },
    { holderId: 'nazrul', shares: '50', price: '' },
  ]
  const titles = documentSet(held('board', [['allot', { lines }]])).map(({ title }) => title)
  expect(titles.slice(-2)).toEqual([
    'Share certificate no. 3: Salma Khan',
    'Share certificate no. 4: Nazrul Hoque',
  ])
})

test('a resolution has the number of the item that records it', () => {
  const prev = { no: 4, date: '2026-01-10' }
  const cases: [string, PaperContext, number][] = [
    ['5/06/2026', held('board', [BANK, BANK], { prev, m: { leave: ['salma'] } }), 1],
    ['5/05/2026', held('board', [BANK, BANK]), 1],
    ['1/03/2026', held('board', [BANK], { no: 1 }), 0],
    ['3/01/2026', held('circular', [BANK], { no: 3 }), 0],
    ['2/02/2026', held('agm', [['gm-accounts']], { no: 2 }), 0],
  ]
  for (const [expected, context, index] of cases) expect(resolutionNo(context, index)).toBe(expected)
  const [, context] = cases[0] as (typeof cases)[0]
  expect(textOf(context, 'minutes')).toMatch(/\*\*5\/6 Opening/)
  expect(textOf(context, 'extract-u1')).toContain('**Resolution No. 5/06/2026: Opening')
})

test('the minutes say who was there, who chaired, who disagreed and what was deferred', () => {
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
  expect(text).toContain('After discussion, the Board decided to defer the matter.')
  expect(text).toContain('ended at 12:30 PM with a vote of thanks')
  expect(text).not.toContain('The Chairman ')
})

test('Form XII tells the Registrar how the board stands, and names a circulation as one', () => {
  const text = textOf(held('circular', [LEAVES, ['director-appoint', { holderId: 'nazrul' }]]), 'form-xii')
  expect(text).toContain('| Changes decided at | Resolution by Circulation No. 5/2026, 5 March 2026 |')
  expect(text).toContain('Ceased to be a Director (death), with effect from 5 March 2026')
  const after = text.slice(text.indexOf('**Directors after'))
  expect(after).toContain('| Nazrul Hoque | Director |')
  expect(after).not.toContain('Salma')
})

test('members are called with what the law wants them to know', () => {
  const agm = held('agm', [['gm-accounts'], ['gm-directors', { appoint: ['karim'] }], ['gm-auditor']], {
    stage: 'call',
  })
  expect(textOf(agm, 'notice')).toContain(
    '4. To transact any other business with the permission of the Chair.',
  )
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
