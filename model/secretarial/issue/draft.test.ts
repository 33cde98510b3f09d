/*
 * Checks which board meeting counts as the previous one when numbers and dates run in different
 * orders.
 */
import { expect, test } from 'vitest'
import type { CosecEvent } from '../book'
import { testBook } from '../testing'
import { type IssueDraft, sinceLastMeeting } from './draft'

const held = (no: number, date: string): CosecEvent => ({
  id: `board-${no}`,
  kind: 'board',
  no,
  title: '',
  date,
  status: 'held',
  data: { items: [], meeting: {} },
})

// In the second case meetings 4 and 5 share a day, so the higher number wins. In the third, 5
// shares the day but has a higher number than 4, and 3 was held later, so none is left.
test.each([
  ['a new one after a meeting that was called early and held late', '', '2026-02-01', 3],
  ['that meeting itself', 'board-3', '2026-01-20', 5],
  ['one put right after another was held on its day', 'board-4', '2026-01-10', undefined],
])('the meeting before %s is the last one held until then', (_, eventId, date, no) => {
  const events = [held(3, '2026-01-20'), held(4, '2026-01-10'), held(5, '2026-01-10')]
  const book = testBook({ events, next: { board: 6, circular: 1, agm: 1, egm: 1 } })
  const draft: IssueDraft = { kind: 'board', stage: 'both', items: [], meeting: {}, eventId, date }
  expect(sinceLastMeeting(book, draft).prev?.no).toBe(no)
})
