/*
 * Checks the hiring figures on small records made by hand, with results that can be worked out on
 * paper. Most tests go the way of the real figures: a count function first, then the function that
 * turns its counts into figures. No store or call is needed, since lookups such as seconds, gender
 * and sending time are passed in as functions. Several records are cast and hold only some fields,
 * so the compiler won't tell when the code under test begins to read another one.
 */
import { expect, test } from 'vitest'
import type { StepBlock, TestStep } from '../../../model/hiring/steps'
import { quantile } from '../../../model/numbers'
import { type Applicant, isHired, judged, standingOf } from './applicants'
import { countFairness, fairnessFigures } from './fairness'
import { lastStagesOf, stagesOf } from './funnel'
import { countReviewers, reviewerFigures } from './reviewers'
import { withShares } from './shares'
import { Answers, countQuestions, countSteps, questionFigures, stepFigures } from './tests'

const block = (id: string, points = 1): StepBlock => ({ id, type: 'quiz', q: id, points })
/**
 * Shared by the question and the funnel tests: other points or another pass mark change the
 * expected numbers in both.
 */
const TEST: TestStep = {
  id: 's1',
  t: 'Test',
  kind: 'assessment',
  passMark: 60,
  blocks: ['easy', 'tells', 'misleads', 'hard'].map(id => block(id)),
}

/** Ten applicants, the best first, and which of the four questions each got right. */
const TEN = ['110-', '1110', '1100', '1010', '1100', '1000', '1010', '1100', '1010', '1010'].map(
  (right, place) => ({
    ...{ id: String(place), job: 'j', steps: [TEST], autoScore: 100 - place * 10 },
    marks: Object.fromEntries(
      TEST.blocks.flatMap(({ id }, at) => (right[at] === '-' ? [] : [[id, Number(right[at])]])),
    ),
  }),
)

test('a question tells how much more often the best three of ten get it right than the last three', () => {
  // Has no time for `hard`, so the 0 that applicant 9 has there isn't counted. With the dash of
  // the first one, that leaves 8 of ten.
  const seconds = { easy: 10, tells: 20, misleads: 30 }
  const figures = questionFigures(countQuestions(TEN, id => (id === '9' ? seconds : undefined)))
  expect(
    figures.map(({ blockId, n, pctRight, discrimination, flag }) => [
      blockId,
      n,
      pctRight,
      discrimination,
      flag,
    ]),
  ).toEqual([
    // all of them: the best are no better at it
    ['easy', 10, 100, 0, 'easy'],
    // 3 of 3, and 1 of 3
    ['tells', 10, 50, 0.67, undefined],
    // 1 of 3, and 2 of 3
    ['misleads', 10, 50, -0.33, undefined],
    // the first wasn't asked, and the last had no time left
    ['hard', 8, 0, 0, 'hard'],
  ])
  // Only applicant 9 has times. Were the other nine taken as 0 seconds, the first average would be
  // 1 instead of 10.
  expect(figures.map(({ avgSeconds }) => avgSeconds)).toEqual([10, 20, 30, null])
})

// In the first case one of the two at 90 is right and the one at 50 isn't: 0.5 - 0. Where all
// scores are alike, or there is one answer, nobody is stronger than anybody else, and the result
// is null rather than 0.
test.each<[number | null, [number, boolean][]]>([
  // two share the highest score: both are strong
  [
    0.5,
    [
      [90, true],
      [90, false],
      [50, false],
    ],
  ],
  [
    null,
    [
      [70, true],
      [70, false],
      [70, false],
    ],
  ],
  [null, [[70, true]]],
])('where scores are alike, no order decides who is strong (%j)', (expected, given) => {
  const answers = new Answers()
  // The right answer goes in first among equal scores: if order broke ties, the second case would
  // find a strong one who is right and a weak one who is wrong.
  for (const [score, isRight] of given) answers.add(score, isRight)
  expect(answers.discrimination()).toBe(expected)
})

test('reviewers are as far apart as their scores of the same people', () => {
  // Each score is held against the mean of the others for the same applicant. Only asma scored c,
  // so it counts for her average, (80 + 80 + 38) / 3 = 66, but not for her spread. The hidden one
  // counts among badal's three, yet its 0 stays out of his average of 60.
  const given: [string, string, number][] = [
    ['asma', 'a', 80],
    ['badal', 'a', 60],
    ['chitra', 'a', 100],
    ['asma', 'b', 80],
    ['badal', 'b', 60],
    ['asma', 'c', 38],
    // still to be scored by whoever looks
    ['badal', 'hidden', 0],
  ]
  // Each review comes as many hours after sending as its place in the list. Those of badal are at
  // 1, 4 and 6, so his median is 4, with the hidden one included. Month 11 is December, as months
  // count from 0.
  const reviews = given.map(([reviewer, application, total], place) => ({
    ...{ reviewer, application, total, verdict: 'yes' as const },
    at: new Date(Date.UTC(2026, 11, 2, place)).toISOString(),
  }))
  const counts = countReviewers(
    reviews,
    id => id !== 'hidden',
    () => '2026-12-02T00:00:00Z',
  )
  const figures = reviewerFigures(counts, id => id)
  expect(
    figures.map(({ id, reviewed, avg, spread, medianHours }) => [id, reviewed, avg, spread, medianHours]),
  ).toEqual([
    // |80 - 80| and |80 - 60|: 10
    ['asma', 3, 66, 10, 3],
    // |60 - 90| and |60 - 80|: 25
    ['badal', 3, 60, 25, 4],
    ['chitra', 1, 100, 30, 2],
  ])
})

/**
 * The first `approved` of them are hired and the rest get `status`. The id begins with the gender,
 * which `fairness` cuts off at the first space, so it has to be one word.
 */
const sent = (gender: string, approved: number, of: number, status = 'rejected') =>
  Array.from({ length: of }, (_, place) => ({
    ...{ id: `${gender} ${status} ${place}`, submittedAt: '2026-12-01' },
    status: (place < approved ? 'approved' : status) as Applicant['status'],
  }))
const fairness = (...some: ReturnType<typeof sent>[]) =>
  fairnessFigures(countFairness(some.flat(), id => id.split(' ')[0]?.replace('-', '')))

test('groups are compared once there are enough, and an answer that few gave is left out', () => {
  // 8 + 11 = 19, one short of the 20 that are needed.
  expect(fairness(sent('Woman', 2, 8), sent('Man', 5, 11))).toEqual({
    hidden: true,
    n: 19,
    groups: [],
    fourFifths: null,
  })
  // The four of the third group are left out but still count in n. 25 per cent is below four
  // fifths of 50, which is 40.
  expect(fairness(sent('Woman', 2, 8), sent('Man', 5, 10), sent('Another', 1, 4))).toEqual({
    ...{ hidden: false, n: 22 },
    groups: [
      { gender: 'Man', applicants: 10, approved: 5, rate: 50 },
      { gender: 'Woman', applicants: 8, approved: 2, rate: 25 },
    ],
    fourFifths: false,
  })
  // 40 per cent is four fifths of 50
  expect(fairness(sent('Woman', 4, 10), sent('Man', 5, 10)).fourFifths).toBe(true)
  // With a highest rate of 0, each group would reach four fifths of it, and the answer would
  // wrongly be true.
  expect(fairness(sent('Woman', 0, 10), sent('Man', 0, 10)).fourFifths).toBeNull()
  // whoever is still reviewed isn't counted, and whoever didn't say isn't compared
  expect(fairness(sent('Woman', 5, 5), sent('Woman', 0, 9, 'submitted'), sent('-', 1, 10))).toMatchObject({
    groups: [
      { gender: 'not given', rate: 10 },
      { gender: 'Woman', applicants: 5, rate: 100 },
    ],
    fourFifths: null,
  })
})

// Values between two places are interpolated. Sorted, the four are 2, 4, 10, 20: the middle lies
// at place 1.5, so 7, and three quarters at place 2.25, so 10 + 0.25 * 10 = 12.5.
test.each([
  [[], 0.5, null],
  [[7], 0.75, 7],
  [[20, 2, 10, 4], 0.5, 7],
  [[20, 2, 10, 4], 0.75, 12.5],
])('the middle and the slowest quarter of %j', (numbers, share, value) => {
  expect(quantile(numbers, share)).toBe(value)
})

/**
 * Passing comes from the real `judged`, so marks, sending and knock-out decide it as they do in
 * the figures. It is spread last and would win over a `hasPassed` or `failed` given in `more`.
 */
const applicant = (more: Partial<Applicant>) => {
  const one = { marks: {}, submittedAt: '2026-12-01', knockedOut: false, reached: ['s1'], ...more }
  const steps = [TEST, { ...TEST, id: 's2', t: 'Second', blocks: [] }]
  return {
    job: 'j',
    reviews: 0,
    status: 'submitted',
    decidedBy: '',
    ...{ ...one, ...judged(one, { steps, settings: {} }) },
  } as unknown as Applicant
}

const hasJoined = (one: Applicant) => ({
  ...{ applicant: one, hasJoined: true, hasStayed: false, isKnown: false },
  ...{ isReady: false, isOnboarded: false },
})

test('each stage counts whoever reached all before it, and a test those who finished it', () => {
  const all = [
    applicant({ marks: { easy: 1, hard: 0 }, status: 'approved', decidedBy: 'x' }),
    applicant({
      marks: { easy: 1, hard: 1 },
      reached: ['s1', 's2'],
      status: 'approved',
      decidedBy: 'x',
    }),
    applicant({ marks: { easy: 1, hard: 1 }, knockedOut: true, reviews: 1 }),
    applicant({ submittedAt: '', status: 'started', reached: ['s1', 's2'] }),
    applicant({ submittedAt: '', status: 'started' }),
  ]
  // The first has 1 of 2 points, below the mark of 60, and gets past the test only by being hired.
  // The third passes it but is knocked out, so their review doesn't count under reviewed. Both
  // hires joined, and neither has stayed.
  const stages = [...stagesOf(all, [TEST]), ...lastStagesOf(all.filter(isHired).map(hasJoined))]
  expect(stages.map(({ n }) => n)).toEqual([5, 3, 3, 2, 2, 2, 2, 0])
  expect(
    withShares([{ key: 'views', label: 'Views', n: 0 }, ...stages])
      .map(({ conv, drop }) => [conv, drop])
      .slice(0, 4),
  ).toEqual([
    [null, null],
    [null, null],
    [60, 40],
    [100, 0],
  ])
  // The fourth finished s1 by reaching s2, but never sent it and has no marks: completed and
  // unmarked. So 4 of 5 completed, and 2 of the 3 with marks passed.
  expect(stepFigures(countSteps(all))).toMatchObject([
    { stepId: 's1', started: 5, completed: 4, unmarked: 1, passed: 2, completion: 80, passRate: 67 },
    { stepId: 's2', started: 2, completed: 1, unmarked: 0, passed: 1 },
  ])
})

// Without a written end, probation from 1 January ends on 30 June. Leaving on that very day isn't
// staying, while leaving on 1 July is. A former stay doesn't use the written end, which belongs to
// the current one.
test.each([
  ['2026-06-30', '', {}, [true, true, true]],
  ['2026-12-31', '', {}, [true, false, false]],
  // nobody wrote down when it ends
  ['', '', {}, [true, true, true]],
  ['2026-06-30', '2026-06-30', {}, [true, false, true]],
  ['2026-12-31', '2026-06-30', {}, [true, false, true]],
  ['2026-06-30', '2026-07-01', {}, [true, true, true]],
  ['', '', { status: 'Invited' }, [false, false, false]],
  // left, and came back: the first stay is what this hire came to
  [
    '2026-12-31',
    '',
    { startDate: '2026-11-01', formerStays: [{ from: '2026-01-01', to: '2026-02-01' }] },
    [true, false, true],
  ],
  [
    '2026-12-31',
    '',
    { startDate: '2026-11-01', formerStays: [{ from: '2026-01-01', to: '2026-09-01' }] },
    [true, true, true],
  ],
  // hired again before their last day: what they did until then tells nothing of this hire
  [
    '2026-12-31',
    '',
    { startDate: '2026-01-05', formerStays: [{ from: '2024-01-01', to: '2025-12-31' }] },
    [true, false, false],
  ],
  [
    '',
    '',
    { status: 'Invited', formerStays: [{ from: '2024-01-01', to: '2025-12-31' }] },
    [false, false, false],
  ],
])(
  'a hire of January with a probation until %j who left on %j (%#)',
  (probationEnd, lastDay, more, [joined, stayed, known]) => {
    const person = {
      startDate: '2026-01-01',
      status: lastDay ? 'Left' : 'Active',
      formerStays: [],
      probationEnd,
      lastDay,
      ...more,
    }
    // They are hired before they begin, so the stay is found by the nearest first day, not by an
    // equal one.
    expect(standingOf(person as never, '2025-12-20', '2026-12-01')).toEqual({
      hasJoined: joined,
      hasStayed: stayed,
      isKnown: known,
    })
  },
)
