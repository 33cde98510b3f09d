/*
 * Pins the days on which the board is reminded to meet, counted back from a fixed today. 75 days
 * is still quiet, 76 reminds and 91 is late.
 */
import { expect, test } from 'vitest'
import { addDays } from '../../../model/dates'
import type { CosecEvent } from '../../../model/secretarial/book'
import { bookView } from '../../../model/secretarial/book-view'
import { sampleBook, sampleEvent } from '../testing'
import { boardGap } from './board-gap'

const TODAY = '2026-12-20'
/**
 * A negative number lies ahead: held(-5) is 25 December 2026.
 */
const held = (daysAgo: number, changes: Partial<CosecEvent> = {}) =>
  sampleEvent({ date: addDays(TODAY, -daysAgo), ...changes })

// Cases without a gap expect undefined. In the last one only the meeting 80 days ago counts.
test.each([
  { why: 'the board never met', events: [] },
  { why: 'it met 75 days ago', events: [held(75)] },
  { why: '76 days ago', events: [held(76)], gap: { days: 76, isLate: false } },
  { why: '91 days ago', events: [held(91)], gap: { days: 91, isLate: true } },
  {
    why: 'later ones were only called, or cancelled, or of the members',
    events: [held(-5, { status: 'called' }), held(3, { status: 'void' }), held(4, { kind: 'agm' }), held(80)],
    gap: { days: 80, isLate: false },
  },
])('the board is reminded to meet: $why', ({ events, gap }) => {
  expect(boardGap(bookView(sampleBook({ events }), TODAY))).toEqual(gap)
})
