/*
 * Builds complete plans and boot data for tests, so a test spells out only what it cares about.
 */
import type { OutreachBoot } from '../../model/outreach/methods'
import type { SeenPlan } from '../../model/outreach/plan'

/**
 * more is spread last and wins, but only at the top level: a given stats replaces the whole
 * object, so it needs all three counts.
 */
export const aPlan = (more: Partial<SeenPlan> = {}): SeenPlan => ({
  ...{ id: 'p1', rev: 4, name: 'New leads', audience: 'leads', active: true, canStart: true },
  auto: { on: false, jobs: [], sources: [] },
  steps: [{ id: 's1', channel: 'call', waitMin: 180, onlyIf: 'always', purpose: 'Say hello' }],
  ...{ stats: { active: 3, done: 0, stopped: 0 }, reach: { calls: 7, reached: 3 } },
  ...more,
})

/**
 * Outreach is off by default, so a test that needs it on has to pass full settings. The default
 * plan is built anew on each call and not shared between tests.
 */
export const aBoot = (more: Partial<OutreachBoot> = {}): OutreachBoot => ({
  settings: {
    ...{ on: false, voiceOn: true, identify: true, callFrom: '10:00', callTo: '19:00' },
    ...{ skipDaysOff: true, dailyCap: 50 },
  },
  ...{ plans: [aPlan()], channels: [], providers: [], jobs: [], sources: [], isAdmin: true },
  ...more,
})
