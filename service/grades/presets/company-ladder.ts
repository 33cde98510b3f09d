/*
 * Offers a general ladder as a starting point for a company's own framework, with one track for
 * staff and one for management. It is plain data: trackOf builds each track from its levels, and
 * standardSplit says how pay is divided. No level sets a band or a floor, so nothing here holds
 * pay to a minimum.
 */
import { type Preset, trackOf } from './preset'
import { standardSplit } from './splits'

/**
 * Levels stand from the lowest to the highest. A level is looked up elsewhere by its code alone,
 * without its track, so a code has to be unique across both tracks: a second S1 under Management
 * would be ambiguous. With legal false and incrementPct null, the preset claims no law behind it
 * and suggests no yearly percentage.
 */
export const companyLadder: Preset = {
  key: 'company',
  kind: 'company',
  name: 'Company ladder',
  summary:
    'Two ladders that meet: one for people who are good at their craft, one for people who lead. The pay bands start empty: type your own, or let them be suggested from what you pay today.',
  version: '1',
  effectiveFrom: '2026-01-01',
  data: {
    tracks: [
      trackOf('staff', 'Staff', [
        {
          code: 'S1',
          titles: ['Assistant', 'Trainee'],
          description: 'Learns the work and does it under guidance.',
        },
        { code: 'S2', titles: ['Officer', 'Executive'], description: 'Does the daily work alone.' },
        {
          code: 'S3',
          titles: ['Senior officer', 'Senior executive'],
          description: 'Takes on what is difficult, and shows others how.',
        },
        {
          code: 'S4',
          titles: ['Specialist'],
          description: 'Answers for a field of work that others rely on.',
        },
        {
          code: 'S5',
          titles: ['Senior specialist'],
          description: 'Sets how the whole company works in their field.',
        },
      ]),
      trackOf('management', 'Management', [
        {
          code: 'M1',
          titles: ['Team leader', 'Supervisor'],
          description: 'Leads a few people and works along.',
        },
        { code: 'M2', titles: ['Manager'], description: 'Answers for a team and its budget.' },
        { code: 'M3', titles: ['Senior manager'], description: 'Leads several teams, or one that is large.' },
        { code: 'M4', titles: ['Head of department'], description: 'Answers for a department and its plan.' },
        { code: 'M5', titles: ['Director'], description: 'Decides with the owners where the company goes.' },
      ]),
    ],
    splits: [standardSplit],
    legal: false,
    notes: [
      'Most people begin on the Staff ladder. Whoever wants to lead changes over; nobody has to, to earn more.',
      'Terms are those of the Labour Act for permanent workers until you change them.',
    ],
    sources: [],
    incrementPct: null,
  },
}
