/*
 * Turns a table of twenty rows into the levels of one pay track, ready to be adopted as a
 * framework. Each row becomes a level of basic pay between a first and a last step, and its place
 * in the table gives its code. trackOf fills in what a row leaves open, and the single split
 * divides the pay into basic, house rent and medical allowance.
 */
import { type Preset, trackOf } from './preset'
import { part } from './splits'

/** Basic pay a month by grade: the first and the last step, and by how many percent it rises a year. */
const GRADES: [first: number, last: number, pct: number, isUnsure?: 'unsure'][] = [
  [156_000, 156_000, 0],
  [132_000, 153_000, 2.75],
  [113_000, 148_800, 3.5],
  [100_000, 142_400, 3.5],
  [86_000, 139_700, 4, 'unsure'],
  [71_000, 134_000, 5],
  [58_000, 126_800, 5, 'unsure'],
  [46_000, 110_800, 5],
  [44_000, 105_900, 5],
  [32_000, 77_300, 5, 'unsure'],
  [25_000, 60_500, 5, 'unsure'],
  [24_300, 58_700, 5],
  [24_000, 58_000, 5],
  [23_500, 56_800, 5],
  [22_800, 55_200, 5],
  [21_900, 52_900, 5],
  [21_400, 51_900, 5],
  [21_000, 50_900, 5],
  [20_500, 49_600, 5],
  [20_000, 48_400, 5],
]

export const governmentScale: Preset = {
  key: 'government',
  kind: 'government',
  name: 'Government pay scale',
  summary:
    'The twenty grades of the pay scale of 2026, from their first to their last step, on basic pay. For public bodies, and for companies whose pay follows the scale.',
  version: '2026',
  effectiveFrom: '2026-07-01',
  data: {
    tracks: [
      trackOf(
        'scale',
        'National scale',
        GRADES.map(([first, last, pct, isUnsure], index) => ({
          code: `G${index + 1}`,
          split: 'government',
          pay: {
            mode: 'steps' as const,
            basis: 'basic' as const,
            min: first,
            mid: null,
            max: last,
            steps: first === last ? [first] : [],
            stepPct: pct || null,
          },
          incrementPct: pct || null,
          ...(isUnsure
            ? { todo: 'Copies of the order differ in the last step. Look it up in the gazette.' }
            : { status: 'verified' as const }),
        })).toReversed(),
      ),
    ],
    splits: [
      {
        key: 'government',
        name: 'Government',
        components: [part('basic', 'balance'), part('hra', 'pct_basic'), part('medical', 'fixed')],
        basicMinPct: 50,
        note: 'House rent is a share of basic that depends on the basic and on the city. Fill in the one that holds for you, and the medical allowance.',
      },
    ],
    legal: false,
    notes: [
      'The rise over the scale of 2015 comes in parts. Grades 1 to 9 get 40 percent of it from July 2026 and 70 percent from January 2027, grades 10 to 20 get 50 and 75 percent; everybody gets all of it from July 2027.',
      'Fill in the yearly steps from the order before you pay by them: how they are rounded differs from grade to grade.',
    ],
    sources: [
      {
        title: 'Services (Pay and Allowances) Order 2026, SRO 347 of 17 September 2026, Finance Division',
        url: 'https://mof.gov.bd',
      },
    ],
    incrementPct: 5,
  },
}
