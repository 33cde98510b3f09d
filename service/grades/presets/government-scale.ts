import { type Preset, trackOf } from './preset'
import { part } from './splits'

/** Basic pay a month by grade: the first and the last step, and by how many percent each one rises. */
const GRADES: [first: number, last: number, pct: number][] = [
  [78_000, 78_000, 0],
  [66_000, 76_490, 3.75],
  [56_500, 74_400, 4],
  [50_000, 71_200, 4],
  [43_000, 69_850, 4.5],
  [35_500, 67_010, 5],
  [29_000, 63_410, 5],
  [23_000, 55_470, 5],
  [22_000, 53_060, 5],
  [16_000, 38_640, 5],
  [12_500, 30_230, 5],
  [11_300, 27_300, 5],
  [11_000, 26_590, 5],
  [10_200, 24_680, 5],
  [9_700, 23_490, 5],
  [9_300, 22_490, 5],
  [9_000, 21_800, 5],
  [8_800, 21_310, 5],
  [8_500, 20_570, 5],
  [8_250, 20_010, 5],
]

export const governmentScale: Preset = {
  key: 'government',
  kind: 'government',
  name: 'Government pay scale',
  summary:
    'The twenty grades of the National Pay Scale of 2015 with their yearly steps, on basic pay. For public bodies, and for companies whose pay follows the scale.',
  version: '2015',
  effectiveFrom: '2015-07-01',
  data: {
    tracks: [
      trackOf(
        'scale',
        'National scale',
        GRADES.map(([first, last, pct], index) => ({
          code: `G${index + 1}`,
          split: 'government',
          pay: {
            mode: 'steps' as const,
            basis: 'basic' as const,
            min: first,
            mid: null,
            max: last,
            steps: stepsOf(first, last, pct),
            stepPct: pct || null,
          },
          incrementPct: pct || null,
          status: pct ? ('derived' as const) : ('verified' as const),
        })).toReversed(),
      ),
    ],
    splits: [
      {
        key: 'government',
        name: 'Government',
        components: [part('basic', 'balance'), part('hra', 'pct_basic'), part('medical', 'fixed', 1_500)],
        basicMinPct: 50,
        note: 'House rent is a share of basic that depends on the basic and on the city. Fill in the one that holds for you.',
      },
    ],
    legal: false,
    notes: [
      'Each step is the one before with its yearly increment, rounded up to ten taka. Hold them against the order before you pay by them.',
      'Look up whether a newer scale or an extra allowance is in force since.',
    ],
    sources: [{ title: 'National Pay Scale 2015, Finance Division', url: 'https://mof.gov.bd' }],
    incrementPct: 5,
  },
}

function stepsOf(first: number, last: number, pct: number) {
  const steps = [first]
  for (let step = first; step < last; ) {
    // hundredths of a percent, so that no fraction of a taka rounds a step up
    step = Math.ceil((step * (10_000 + pct * 100)) / 100_000) * 10
    steps.push(step)
  }
  return steps
}
