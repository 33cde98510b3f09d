/*
 * Draws an interview card at fixed moments and checks what it offers then. `show` lays a few
 * changes over one sample call and passes a clock that stands still, so the results don't depend
 * on when the tests run.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import type { CandidateCall } from '../../../model/careers/candidate'
import type { OwnApplication } from '../apply/use-application'
import { InterviewCard } from './interview-card'

afterEach(cleanup)

/**
 * The offset is spelled out, so this is 09:00 UTC whatever the time zone of the machine.
 */
const START = Date.parse('2026-12-03T15:00:00+06:00')
const MINUTE = 60_000
const CALL: CandidateCall = {
  ...{ id: 'c1', title: 'Video call', startsAt: '2026-12-03T15:00', startsAtMs: START, minutes: 30 },
  ...{ status: 'scheduled', mode: 'video', link: 'https://meet.example.com/a', place: '', group: '' },
  ...{ joinFromMs: START - 10 * MINUTE, rsvp: 'pending', rescheduleNote: '' },
}

/** Draws a call as it stands at a moment of the service's clock. */
const show = (now: number, more: Partial<CandidateCall> = {}) =>
  render(<InterviewCard call={{ ...CALL, ...more }} own={{ now: () => now } as OwnApplication} />)

// Both edges belong to the window: 14:49:59 is shut, 14:50:00 and 15:30:00 are open, and 15:30:01
// is shut again.
test.each([
  ['a second before it opens', START - 10 * MINUTE - 1000, false],
  ['once it opens', START - 10 * MINUTE, true],
  ['at its end', START + 30 * MINUTE, true],
  ['a second later', START + 30 * MINUTE + 1000, false],
])('the way into a call %s', (_when, now, isOpen) => {
  show(now)
  expect(screen.queryAllByRole('link', { name: 'Join' })).toHaveLength(isOpen ? 1 : 0)
  expect(screen.queryAllByText('Join opens 10 minutes before the start.')).toHaveLength(isOpen ? 0 : 1)
})

test('what was answered already isn’t offered again, and a call that is off offers nothing', () => {
  const { unmount } = show(START - 90 * MINUTE, { rsvp: 'reschedule', rescheduleNote: 'After 5 pm' })
  // `getByText` throws when it finds nothing, so these bare calls are checks too.
  screen.getByText('in 1 h 30 min')
  screen.getByText(/You asked: “After 5 pm”/)
  // Join counts as a button because the call isn't open yet. The list is compared in page order,
  // and "Ask for another time" is missing since that was the answer.
  expect(screen.getAllByRole('button').map(({ textContent }) => textContent)).toEqual([
    ...['Join', "I'll be there", 'Add to calendar', "I can't come"],
  ])
  unmount()
  show(START, { status: 'cancelled' })
  expect(screen.queryAllByRole('button')).toEqual([])
})
