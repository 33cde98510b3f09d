/*
 * Checks the wording and the small calculations that reviewers read: times away, runs of leaving a
 * question, lines on which scores differ and reasons to wait with hiring. The functions are called
 * directly, without drawing a component.
 */
import { expect, test } from 'vitest'
import type { AwayRecord } from '../../../model/hiring/application'
import { linesApart } from './scores/everyones-scores'
import { awayRuns, awayText, wallClock } from './timeline/away-words'
import { whyEarly } from './why-early'

test('times away read as people say them', () => {
  const times = [45_000, 61_000, 120_000, 3_600_000].map(awayText)
  expect(times).toEqual(['45 s', '1 min 1 s', '2 min', '1 h 0 min'])
  expect(['2026-12-01T00:05:09+06:00', '2026-12-01T14:30'].map(wallClock)).toEqual([
    ...['12:05:09 am', '2:30:00 pm'],
  ])
})

test('leaving the same question again belongs to the time before', () => {
  // A run ends as soon as the question changes, so the last A starts a run of its own instead of
  // joining the first two.
  const away = ['A', 'A', 'B', 'A'].map((q, at) => ({ q, at: String(at) }) as AwayRecord)
  expect(awayRuns(away).map(run => run.length)).toEqual([2, 1, 1])
})

test('reviewers are apart on a line where two points lie between them, whoever left it out', () => {
  const criteria = ['a', 'b', 'c'].map(id => ({
    id,
    t: id,
    anchors: ['', '', ''] as [string, string, string],
  }))
  // Line a has 2 and 4, two apart, and is named. Line b has 3 and 4, only one apart, and c has a
  // single score, so there is nothing to compare.
  const reviews: Parameters<typeof linesApart>[1] = [
    { scores: { a: 2, b: 3, c: 5 } },
    { scores: { a: 4, b: 4 } },
  ]
  expect(linesApart(criteria, reviews)).toEqual(['a'])
})

// Too few reviewers are reported ahead of the average: 1 of 2 speaks against hiring even with 80
// points. Twenty points make one out of five, so 68 reads 3.4 and the pass mark of 70 reads 3.5.
// The empty pattern matches only an empty text.
test.each([
  [0, 1, null, /^Nobody has scored them so far, and this job asks for 1 reviewer\.$/],
  [1, 2, 80, /^1 person has scored them so far, and this job asks for 2 reviewers\.$/],
  [2, 2, 68, /^Their average score is 3\.4, and 3\.5 counts as a pass\.$/],
  // it reads 3.5 as well
  [2, 2, 69, /^$/],
  // theirs is hidden until one's own is saved
  [2, 2, null, /^$/],
])(
  '%i of %i reviewers and %s points: what speaks against hiring yet',
  (scorers, minReviewers, reviewScore, text) => {
    const review = { scorers, job: { minReviewers, passScore: 70 }, row: { reviewScore } }
    expect(whyEarly(review as Parameters<typeof whyEarly>[0])).toMatch(text)
  },
)
