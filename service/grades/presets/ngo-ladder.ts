/*
 * Offers three separate tracks whose levels carry a code and job titles, but no pay. trackOf lays
 * each row over a blank level, so whatever isn't written here comes from that one. The split is
 * the shared standardSplit.
 */
import { type Preset, trackOf } from './preset'
import { standardSplit } from './splits'

/**
 * newerPreset finds a preset by its key and compares versions, so adopters hear of a change here
 * only if the version goes up and the key stays. The letters F, P and U keep the codes of the
 * three tracks apart.
 */
export const ngoLadder: Preset = {
  key: 'ngo',
  kind: 'ngo',
  name: 'NGO ladder',
  summary:
    'Field, programme and support staff of an NGO, each on a ladder of their own. The pay bands start empty, as donors and budgets set them.',
  version: '1',
  effectiveFrom: '2026-01-01',
  data: {
    tracks: [
      trackOf('field', 'Field', [
        { code: 'F1', titles: ['Community volunteer', 'Community organiser'] },
        { code: 'F2', titles: ['Field officer', 'Field facilitator'] },
        { code: 'F3', titles: ['Senior field officer'] },
        { code: 'F4', titles: ['Area coordinator', 'Branch manager'] },
      ]),
      trackOf('programme', 'Programme', [
        { code: 'P1', titles: ['Programme assistant'] },
        { code: 'P2', titles: ['Programme officer', 'Monitoring officer'] },
        { code: 'P3', titles: ['Programme coordinator'] },
        { code: 'P4', titles: ['Programme manager'] },
        { code: 'P5', titles: ['Programme director', 'Country director'] },
      ]),
      trackOf('support', 'Support', [
        { code: 'U1', titles: ['Office assistant', 'Driver'] },
        { code: 'U2', titles: ['Finance officer', 'Admin officer'] },
        { code: 'U3', titles: ['Finance manager', 'Admin manager'] },
      ]),
    ],
    splits: [standardSplit],
    legal: false,
    notes: [
      'Whoever works for one project only has its end date in their contract; their level stays the same.',
      "Keep each donor's ceiling for salaries at hand when you fill in the bands.",
    ],
    sources: [],
    incrementPct: null,
  },
}
