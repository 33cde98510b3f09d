/*
 * Pins down the rules behind the Today page without rendering it: how leads are sorted into a day,
 * how the hour strip stretches and stacks its dots, and when an hour counts as best for calling.
 * The helpers build leads and call counts with just the fields a case needs.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { Lead } from '../../../model/leads/lead'
import type { LeadsSales } from '../../../model/leads/setup'
import { leadJourney } from '../words/lead-journey'
import { bestHours, type PickUps } from './best-hours'
import { hourStrip, placeDots } from './hour-strip'
import { planDay } from './plan-day'

// Runs after a failed test too, so the fixed clock of one test can't leak into the next.
afterEach(() => void vi.useRealTimers())

const sales = { style: 'demo', word: 'Demo', company: {} } as LeadsSales
const journey = leadJourney({ sales, setup: { done: true, sections: {}, maxTries: 5 } })

/**
 * Empty strings mean that nothing is set. `more` is spread last, so a case overrides just what it
 * is about.
 */
const lead = (id: string, more: Partial<Lead>) =>
  ({
    ...{ id, name: id, stage: '1 · New', cstep: '', doBy: '', followUp: '', demoAt: '', demoStatus: '' },
    ...{ lastOutcome: '', callsMade: 0, closed: false, cancelledOn: '', ...more },
  }) as Lead

test('a day is late leads, what comes later, what was agreed for a time, and a look at tomorrow', () => {
  // two in the afternoon in Dhaka
  vi.useFakeTimers({ now: new Date('2026-12-24T08:00:00Z') })
  const spoke = { stage: '3 · Reached', lastOutcome: '✓ Connected – call back later', callsMade: 1 }
  // Sets the agreed time and the due time alike, as a call back is due when it was promised.
  const at = (clock: string) => ({ ...spoke, followUp: `2026-12-24T${clock}`, doBy: `2026-12-24T${clock}` })
  const plan = planDay(
    [
      lead('late', { doBy: '2026-12-24T13:59:00' }),
      lead('later', { doBy: '2026-12-24T17:00:00' }),
      lead('oldest', { doBy: '2026-12-21T09:00:00' }),
      lead('any time today', at('00:00:00')),
      lead('call back', at('16:30:00')),
      lead('missed call back', at('11:00:00')),
      lead('meeting', {
        ...{ stage: '4 · Demo booked', demoStatus: 'Scheduled', demoAt: '2026-12-24T15:30:00' },
        doBy: '2026-12-24T14:30:00',
      }),
      lead('tomorrow', { doBy: '2026-12-25T00:00:00' }),
      lead('nothing due', {}),
    ],
    journey,
  )
  // Sorted by due time, not by the order above: the 21st, then 11:00 and 13:59 today. One minute
  // before the clock's 14:00 is already late.
  expect(plan.late.map(({ id }) => id)).toEqual(['oldest', 'missed call back', 'late'])
  // The meeting stands at its own 15:30, not at the 14:30 it is due. A call back at midnight has
  // no hour of its own, so it falls back to its due time, the end of the day.
  expect(plan.later.map(({ lead, at, kind }) => [lead.id, at.toISOString().slice(11, 16), kind])).toEqual([
    ['later', '17:00', 'du'],
    ['any time today', '23:59', 'cb'],
    ['call back', '16:30', 'cb'],
    ['meeting', '15:30', 'dm'],
  ])
  // What was agreed stays here after its time has passed, so the 11:00 call back is both late and
  // fixed. The one for any time today is left out, having no hour to stand at.
  expect(plan.fixed.map(({ lead, what }) => [lead.id, what])).toEqual([
    ['missed call back', 'Call back'],
    ['meeting', 'Demo'],
    ['call back', 'Call back'],
  ])
  // Midnight at the start of the 25th belongs to tomorrow, not to the end of today.
  expect(plan.tomorrow).toBe(1)
})

test('the strip takes in the last meeting, and three dots of one time', () => {
  const late = new Date('2026-12-24T22:30:00Z')
  const strip = hourStrip([9, 21], [late])
  // The call hours end at 21, but a meeting at 22:30 stretches the strip to the next full hour,
  // 23. Ticks go in steps of three from the first hour, so the last is 21.
  expect([strip.first, strip.last, strip.ticks]).toEqual([9, 23, [9, 12, 15, 18, 21]])
  const due = Array.from({ length: 11 }, (_, id) => ({
    lead: lead(`${id}`, {}),
    at: late,
    kind: 'du' as const,
  }))
  const { dots, left } = placeDots(due, strip)
  // Eleven leads at one time fill the three lanes, and the other 8 are given back as a number.
  expect([dots.map(({ lane }) => lane), left]).toEqual([[0, 1, 2], 8])
})

test('the best hours to call', () => {
  // Builds 24 pairs of calls and answered ones, with the hour as index; hours not named have no
  // calls.
  const calls = (of: Record<number, [number, number]>): PickUps =>
    Array.from({ length: 24 }, (_, hour) => of[hour] ?? [0, 0])
  const headline = (of: Record<number, [number, number]>, hour = 14) =>
    bestHours(calls(of), [9, 21], hour)?.headline
  // Nine calls in all are too few to say anything, even though each was answered.
  expect(headline({ 10: [9, 9] })).toBeUndefined()
  // Neighbouring hours are joined and their counts added: 8 and 7 make 15 of 20. The span ends at
  // 12 pm because the hour from 11 is included, and the current hour 11 falls in it.
  expect(headline({ 10: [10, 8], 11: [10, 7], 15: [10, 2] }, 11)).toBe(
    '10 am to 12 pm are the best hours to call: 15 of 20 answered. That is now.',
  )
  expect(headline({ 6: [10, 7], 23: [10, 8], 15: [10, 2] })).toMatch(/^6 am and 11 pm are/)
  // Two of two is a better rate than 8 of 20, but two calls are too few for an hour to compete.
  expect(headline({ 10: [20, 8], 11: [2, 2] })).toMatch(/^10 am is the best hour to call: 8 of 20/)
  // Ten calls in all are enough for a headline, but spread over five hours none has enough to be
  // compared.
  expect(headline({ 9: [2, 1], 10: [2, 1], 11: [2, 1], 12: [2, 1], 13: [2, 1] })).toBe(
    'No hour has enough calls yet to compare.',
  )
  // 30 and 29 calls make 59, which still counts as early. The hour 22 lies outside 9 to 21, which
  // brings in the remark on call hours.
  expect(bestHours(calls({ 10: [30, 8], 22: [29, 9] }), [9, 21], 14)?.about).toBe(
    '59 calls, in your local time. Part of that is outside your call hours (9 am to 9 pm). Early days, so treat it as a hint.',
  )
})
