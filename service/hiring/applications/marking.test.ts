/*
 * Checks how answers to steps are marked, how marks add up to a score, and when a rule on a form
 * question is met. Cases stand in tables: a row gives the input and the expected outcome, and one
 * body below runs them. Numbers come in Bangla and Latin digits, with currency signs and grouping,
 * since both marking and rules have to read them as people type them.
 */
import { expect, test } from 'vitest'
import type { JobQuestion } from '../../../model/hiring/job'
import type { StepBlock } from '../../../model/hiring/steps'
import { markOf, scoreOf } from './marking'
import { metRules } from './question-rules'

/**
 * Without `pts` here, the choice goes by `ok`: a and b must both be picked, and c, which has none,
 * must not.
 */
const options = [
  { id: 'a', t: '', ok: true },
  { id: 'b', t: '', ok: true },
  { id: 'c', t: '' },
]
/**
 * The order matters: `markOf` reads the first option as the right number and the second as how far
 * off an answer may be.
 */
const number = (right: string, near?: string) => [{ t: right, ok: true }, ...(near ? [{ t: near }] : [])]
/**
 * Ten words, so 30 seconds make 20 words a minute: 10 / (30 / 60).
 */
const PASSAGE = 'one two three four five six seven eight nine ten'

// The scenario goes by `pts`: b has 2 of the best 4, so it gets half of the 2 points.
test.each<[Partial<StepBlock>, Parameters<typeof markOf>[1], [number, number] | undefined]>([
  [{ type: 'quiz', kind: 'multi', options, points: 2 }, ['b', 'a'], [2, 2]],
  [{ type: 'quiz', kind: 'multi', options, points: 2 }, ['a'], [0, 2]],
  [{ type: 'quiz', kind: 'multi', options }, ['a', 'b', 'c'], [0, 1]],
  [
    {
      type: 'scenario',
      options: [
        { id: 'a', t: '', pts: 4 },
        { id: 'b', t: '', pts: 2 },
      ],
      points: 2,
    },
    ['b'],
    [1, 2],
  ],
  [{ type: 'number', options: number('2730') }, '৳ ২,৭৩০', [1, 1]],
  [{ type: 'number', options: number('2730') }, 'Tk. 2,730/-', [1, 1]],
  [{ type: 'number', options: number('150000') }, 'Tk.1,50,000', [1, 1]],
  [{ type: 'number', options: number('0.5') }, '.5', [1, 1]],
  [{ type: 'number', options: number('56') }, '5 to 6', [0, 1]],
  [{ type: 'number', options: number('2.05', '0.01') }, '2.06', [1, 1]],
  [{ type: 'number', options: number('2.05', '0.01') }, '2.07', [0, 1]],
  [{ type: 'number', options: number('5') }, '', [0, 1]],
  // twenty words a minute, all right: in full for 20, half for 25, nothing for 30
  [{ type: 'typing', text: PASSAGE, targetWpm: 20, points: 2 }, { text: PASSAGE, seconds: 30 }, [2, 2]],
  [{ type: 'typing', text: PASSAGE, targetWpm: 25, points: 2 }, { text: PASSAGE, seconds: 30 }, [1, 2]],
  [{ type: 'typing', text: PASSAGE, targetWpm: 30, points: 2 }, { text: PASSAGE, seconds: 30 }, [0, 2]],
  [{ type: 'typing', text: PASSAGE, lang: 'bn' }, { text: '', seconds: 1, cantType: true }, undefined],
  [{ type: 'written' }, 'Anything', undefined],
])('an answer is marked (%#)', (block, answer, mark) => {
  expect(markOf({ id: 'b', type: 'quiz', q: '', ...block }, answer)).toEqual(mark)
})

test('a score counts points, not questions, and there is none where nothing was marked', () => {
  // 1 of 3 points is 33, where counting questions would give 50. The unmarked one adds nothing to
  // either side.
  expect(scoreOf([[1, 1], [0, 2], undefined])).toBe(33)
  expect(scoreOf([undefined])).toBeNull()
})

test.each<[JobQuestion['kind'], string, string | string[] | undefined, boolean]>([
  ['yesno', 'no', 'no', true],
  ['yesno', 'no', undefined, false],
  ['text', 'empty', ' ', true],
  ['number', '<1', '০', true],
  ['number', '<1', '1', false],
  ['number', '>=25000', '30,000', true],
  ['select', 'None yet', 'None yet', true],
  ['multi', 'any:Mirpur|Uttara', ['Gulshan', 'Uttara'], true],
  ['multi', 'none:Mirpur|Uttara', ['Gulshan'], true],
  ['multi', 'none:Mirpur|Uttara', [], false],
])('a rule is met or not (%#)', (kind, when, answer, isMet) => {
  const question: JobQuestion = { id: 'f', kind, label: '', required: true, rules: [{ when, reason: '' }] }
  expect(metRules(question, answer).length > 0).toBe(isMet)
})

test.each<[string, 'turned down' | 'pointed out' | 'fine']>([
  ['0', 'turned down'],
  ['০ বছর', 'turned down'],
  ['5 years', 'fine'],
  ['৫ বছর', 'fine'],
  // neither a year nor none
  ['6 months', 'pointed out'],
  ['2-3', 'pointed out'],
  ['none', 'pointed out'],
  ['1k', 'pointed out'],
])('of “%s” years where one is a must, somebody is %s', (answer, outcome) => {
  const rules = [{ when: '<1', reason: 'Too new' }]
  const question = { id: 'f', kind: 'number', label: 'Years at a shop?', bn: 'কত বছর?' } as const
  // The rule given here has no `flag`, so where one shows up, `metRules` has set it.
  const [met] = metRules({ ...question, required: true, rules }, answer)
  expect(met ? (met.flag ? 'pointed out' : 'turned down') : 'fine').toBe(outcome)
})
