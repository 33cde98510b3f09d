import { expect, test } from 'vitest'
import type { AwayRecord } from '../../../model/hiring/application'
import { linesApart } from './scores/everyones-scores'
import { awayRuns, awayText, wallClock } from './timeline/away-words'

test('times away read as people say them', () => {
  const times = [45_000, 61_000, 120_000, 3_600_000].map(awayText)
  expect(times).toEqual(['45 s', '1 min 1 s', '2 min', '1 h 0 min'])
  expect(['2026-12-01T00:05:09+06:00', '2026-12-01T14:30'].map(wallClock)).toEqual([
    ...['12:05:09 am', '2:30:00 pm'],
  ])
})

test('leaving the same question again belongs to the time before', () => {
  const away = ['A', 'A', 'B', 'A'].map((q, at) => ({ q, at: String(at) }) as AwayRecord)
  expect(awayRuns(away).map(run => run.length)).toEqual([2, 1, 1])
})

test('reviewers are apart on a line where two points lie between them, whoever left it out', () => {
  const criteria = ['a', 'b', 'c'].map(id => ({
    id,
    t: id,
    anchors: ['', '', ''] as [string, string, string],
  }))
  const reviews: Parameters<typeof linesApart>[1] = [
    { scores: { a: 2, b: 3, c: 5 } },
    { scores: { a: 4, b: 4 } },
  ]
  expect(linesApart(criteria, reviews)).toEqual(['a'])
})
