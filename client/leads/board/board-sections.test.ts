/*
 * Runs boardSections on a small set of leads and bookings with the time held still. The helpers
 * below build leads and meetings from a few fields, and one test then checks sections, order and
 * counts together.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { STAGES } from '../../../model/leads/journey'
import type { Lead } from '../../../model/leads/lead'
import { setServerClock } from '../../core/bd-clock'
import { leadJourney } from '../words/lead-journey'
import { boardSections } from './board-sections'

beforeEach(() => {
  // Fake time doesn't move by itself, so the half-hour limit below can be tested to the minute.
  // The server clock reads 10:00 for the moment that is 04:00 in UTC.
  vi.useFakeTimers({ now: new Date('2026-12-24T04:00:00Z') })
  setServerClock('2026-12-24T10:00:00')
})
afterEach(() => vi.useRealTimers())

const journey = leadJourney({
  sales: { style: 'meeting', word: 'Visit', company: { name: '' } },
  setup: { maxTries: 5 },
} as Parameters<typeof leadJourney>[0])

/**
 * `more` is spread last, so it overrides the defaults of an untouched lead.
 */
const lead = (id: string, more: Partial<Lead> = {}) =>
  ({
    ...{ id, stage: STAGES.fresh, cstep: '', closed: false, demoAt: '', demoStatus: '', lastOutcome: '' },
    ...{ callsMade: 0, cancelledOn: '' },
    ...more,
  }) as Lead
const booked = (id: string, demoAt: string) =>
  lead(id, { demoAt, stage: '4 · Visit booked', demoStatus: 'Scheduled' })
const booking = (id: string, at: string) => ({ id, at, by: 'rafi', name: id, biz: '' })

// With the clock at 10:00, "over" began 31 minutes ago and drops out, while "on" began 29 minutes
// ago and stays.
test('leads stand on their step, meetings by their time, with those of colleagues that are still to come', () => {
  const leads = [lead('new'), booked('later', '2026-12-26T10:00:00'), booked('sooner', '2026-12-25T10:00:00')]
  const others = [
    booking('over', '2026-12-24T09:29:00'),
    booking('on', '2026-12-24T09:31:00'),
    booking('later', '2026-12-26T10:00:00'),
  ]
  // `rest` is empty because the customer phase gets no section.
  const [reach, visit, ...rest] = boardSections(journey, leads, others)
  expect(rest).toEqual([])
  expect(reach?.columns.find(({ id }) => id === 'first')?.leads.map(({ id }) => id)).toEqual(['new'])
  const coming = visit?.columns.find(({ id }) => id === 'demo')
  // The leads went in as later, sooner and come out by time. The booking "later" is left out, as
  // its lead is already among the open ones, so n is 2 + 1.
  expect([coming?.leads.map(({ id }) => id), coming?.bookings.map(({ id }) => id), coming?.n]).toEqual([
    ['sooner', 'later'],
    ['on'],
    3,
  ])
})
