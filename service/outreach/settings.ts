/*
 * Holds a company's one set of outreach settings and what counts until somebody saves others:
 * calls from 10:00 to 19:00 on working days, at most 50 a day, once Outreach is switched on.
 */
import type { OutreachSettings } from '../../model/outreach/plan'
import { RUNS_OUTREACH } from '../../model/outreach/rights'
import { seenWith } from '../kernel/rights'
import { single } from '../kernel/single'
import { kind } from '../kernel/store/kind'

export const Settings = kind<OutreachSettings>('outreach_settings', {
  area: 'outreach',
  seenBy: seenWith(RUNS_OUTREACH),
  history: true,
})

/** Nothing goes out of a company that never switched it on. */
export const outreachSettings = single<OutreachSettings>(Settings, 'outreach', {
  ...{ on: false, voiceOn: true, identify: true },
  ...{ callFrom: '10:00', callTo: '19:00', skipDaysOff: true, dailyCap: 50 },
})
