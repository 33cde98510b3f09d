/*
 * Checks how raw history lines turn into readable timeline entries, and where coming in is placed
 * among them. The helpers number the lines by minute, so they are given oldest first and expected
 * back newest first.
 */
import { expect, test } from 'vitest'
import { aLead } from '../../testing'
import { buildLeadTimeline } from './timeline'

/**
 * Minute 3 gives 2026-12-01T10:03:00; the padding matters because times are compared as text.
 */
const at = (minute: number) => `2026-12-01T10:${String(minute).padStart(2, '0')}:00`
/**
 * Empty parts are dropped before joining, so an entry without detail ends after its title.
 */
const told = (...lines: [what: string, detail: string][]) =>
  buildLeadTimeline(
    aLead(),
    lines.map(([what, detail], minute) => ({ what, detail, at: at(minute), who: 'Rafi' })),
  ).map(({ title, detail, kind }) => [kind, title, detail].filter(Boolean).join(' | '))

test('what happened reads as people say it, the newest first', () => {
  // The second call has two separators: only the first splits outcome from note, so “Wants 200 ·
  // in blue” must stay whole.
  const lines = told(
    ['Call 1 logged', '✕ No answer'],
    ['Call 2 logged', '✓ Connected – interested · Wants 200 · in blue'],
    ['Email opened', 'First message'],
    ['Site visit rebooked', 'Wed 2 Dec, 11:00 am'],
    ['Site visit logged', 'No-show'],
    ['Assigned', 'To Nila (was Rafi) · Speaks their dialect'],
    ['Call 2 corrected', 'It said: ✕ No answer'],
    ['Closed: lost', 'Price too high'],
  )
  expect(lines).toEqual([
    'closed | Closed as lost | Price too high',
    'note | Call 2 corrected | It said: ✕ No answer',
    'owner | Assigned to Nila (was Rafi) | Speaks their dialect',
    'demo | Site visit: didn’t join',
    'demo | Site visit rebooked | For Wed 2 Dec, 11:00 am',
    'msg | Email drafted | First message',
    'reach | Call 2: Connected – interested | Wants 200 · in blue',
    'miss | Call 1: No answer',
    'in | Came in | Facebook',
  ])
})

test('who asked again came in after what happened before', () => {
  // The call is at 10:00 and the lead came in at 10:30, so “Came in” goes on top instead of at the
  // bottom.
  const history = [{ what: 'Call 1 logged', detail: '✕ No answer', at: at(0), who: 'Rafi' }]
  const titles = buildLeadTimeline(aLead({ cameIn: at(30) }), history).map(({ title }) => title)
  expect(titles).toEqual(['Came in', 'Call 1: No answer'])
})
