/*
 * Checks which papers of an event are listed, and in what order.
 */
import { expect, test } from 'vitest'
import { samplePaper } from '../testing'
import { papersOfEvent } from './papers-of-event'

test('a corrected paper stands in the place of the withdrawn one', () => {
  const papers = [
    samplePaper({ id: 'first minutes', ref: 'PT/BM/2026/7', void: true }),
    samplePaper({ id: 'minutes', ref: 'PT/BM/2026/7' }),
    samplePaper({ id: 'consent', kind: 'consent', ref: 'PT/BM/2026/8', void: true }),
    samplePaper({ id: 'scan', kind: 'upload' }),
    samplePaper({ id: 'wrong scan', kind: 'upload', void: true }),
    samplePaper({ id: 'of another', eventId: 'b2' }),
  ]
  // The first minutes give way to the paper with the same reference. The withdrawn consent stays,
  // as no standing paper has its reference, and it moves ahead of the minutes.
  expect(papersOfEvent(papers, 'b1').map(({ id }) => id)).toEqual([
    'consent',
    'minutes',
    'scan',
    'wrong scan',
  ])
})
