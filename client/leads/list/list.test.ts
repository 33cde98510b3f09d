/*
 * Checks how long a lead is said to have waited, and which leads the filters and the search let
 * through. Waiting times and the "today" range depend on the present moment, so the clocks are set
 * before each test and real timers return after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { STAGES } from '../../../model/leads/journey'
import type { Lead } from '../../../model/leads/lead'
import { setServerClock } from '../../core/bd-clock'
import { rangeFromPreset } from '../../core/date-ranges'
import { leadJourney } from '../words/lead-journey'
import { waitingOf } from '../words/waiting-text'
import { activeFilters, filterLeads, type LeadFilter, noFilter } from './filter-leads'

beforeEach(() => {
  // The same moment twice: 04:00 UTC is 10:00 at UTC+6, the local form in which the leads' times
  // below are written.
  vi.useFakeTimers({ now: new Date('2026-12-24T04:00:00Z') })
  setServerClock('2026-12-24T10:00:00')
})
afterEach(() => vi.useRealTimers())

// Pins the rounding and the limit: 89 minutes read as 1 hour and 90 as 2, a time 5 minutes ahead
// as 0 min, and at 121 minutes the wait counts as long though the text still says 2 hours.
test.each([
  ['2026-12-24T10:05:00', '0 min', false],
  ['2026-12-24T08:31:00', '1 hour', false],
  ['2026-12-24T08:30:00', '2 hours', false],
  ['2026-12-24T07:59:00', '2 hours', true],
  ['2026-12-23T10:01:00', '24 hours', true],
  ['2026-12-22T10:00:00', '2 days', true],
])('a lead that came in at %s waits %s', (cameIn, text, isLong) => {
  expect(waitingOf({ cameIn })).toEqual({ text, isLong })
})

test('filters narrow down to the leads that are meant', () => {
  const journey = leadJourney({
    sales: { style: 'meeting', word: '', company: { name: '' } },
    setup: { maxTries: 5 },
  } as Parameters<typeof leadJourney>[0])
  // Later spreads win, so each lead states only what sets it apart.
  const lead = (name: string, more: Partial<Lead>) =>
    ({
      ...{ id: name, name, biz: '', phone: '', stage: STAGES.fresh, cstep: '', demoAt: '', demoStatus: '' },
      ...{
        lastOutcome: '',
        callsMade: 0,
        cancelledOn: '',
        owner: '',
        cameFrom: '',
        cameIn: '',
        heat: 'Cold',
      },
      ...more,
    }) as Lead
  const leads = [
    lead('Rahim', { owner: 'lipi', heat: 'Hot', cameFrom: 'Website', cameIn: '2026-12-24T09:00:00' }),
    lead('Karim', { phone: '01711000001', cameIn: '2026-12-01T09:00:00' }),
    lead('মো. সালাম', { owner: 'rafi', stage: '5 · Meeting done', demoStatus: 'Attended' }),
  ]
  const found = (filter: Partial<LeadFilter>, typed = '') =>
    filterLeads(journey, leads, { ...noFilter(), ...filter }, typed).map(({ name }) => name)
  // Only Rahim came in today: Karim is from 1 December and the third lead has no time. The phone
  // search also shows that spaces around the text don't matter.
  expect([
    found({ owner: 'unassigned' }),
    found({ owner: 'lipi', hot: true }),
    found({ source: 'Not recorded', phase: 'demo' }),
    found({ cameIn: rangeFromPreset('today') }),
    found({}, ' 0171100 '),
    found({}, 'সালাম'),
  ]).toEqual([['Karim'], ['Rahim'], ['মো. সালাম'], ['Rahim'], ['Karim'], ['মো. সালাম']])
  expect(activeFilters({ ...noFilter(), hot: true, owner: 'lipi' })).toBe(2)
})
