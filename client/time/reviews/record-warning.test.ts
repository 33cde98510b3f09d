/*
 * Checks the period, the reason sentence and the facts that `warningFrom` writes for days, weeks
 * and months. The entries are built from one default day, and no case passes deductions.
 */
import { expect, test } from 'vitest'
import type { RecordEntry } from '../../../model/time/reviews'
import { warningFrom } from './record-warning'

/**
 * A late check-in on a single day unless overridden; the cast lets the tests leave out fields of
 * `RecordEntry`.
 */
const entry = (changed: Partial<RecordEntry>) =>
  ({
    period: 'day',
    day: '2026-12-02',
    days: [],
    labels: ['Late check-in'],
    reason: 'In at 09:40.',
    recordedBy: 'Nusrat',
    ...changed,
  }) as RecordEntry
const week = entry({
  period: 'week',
  day: '2026-12-05',
  labels: ['Over 60 hours this week'],
  reason: '66 h worked in the week of 5 Dec (60 h at most).',
  days: [{ day: '2026-12-06', text: '11h' }],
})

// The second case passes the later day first, so it also holds the sorting. In the last one the
// month starts the period and the week ends it.
test.each([
  [[entry({})], 'Wed 2 Dec', 'On Wed 2 Dec, a check-in did not follow company policy: late check-in.'],
  [
    [entry({ day: '2026-12-09' }), entry({})],
    '2 Dec to 9 Dec',
    'On 2 days between 2 Dec and 9 Dec, check-ins did not follow company policy: late check-in.',
  ],
  [
    [week],
    '5 Dec to 11 Dec',
    'In the week of 5 Dec, attendance did not follow company policy: over 60 hours this week.',
  ],
  [
    [week, entry({ period: 'month', day: '2026-11-01' })],
    '1 Nov to 11 Dec',
    'Between 1 Nov and 11 Dec, attendance did not follow company policy: late check-in, over 60 hours this week.',
  ],
])('a warning names the time it is about: %#', (entries, period, reason) => {
  expect(warningFrom('Rafi', entries, [])).toMatchObject({ period, reason })
})

// The day gives one fact, the week its own reason and then one fact for its listed day.
test("a week's days are among the facts", () => {
  expect(warningFrom('Rafi', [entry({}), week], []).facts).toEqual([
    'Wed 2 Dec: In at 09:40. (recorded by Nusrat)',
    '66 h worked in the week of 5 Dec (60 h at most). (recorded by Nusrat)',
    'Sun 6 Dec: 11h',
  ])
})
