import { type Preset, trackOf } from './preset'
import { part } from './splits'

const GAZETTE = 'Minimum wages of the garment industry, 2023'

const worker = (code: string, gross: number, basic: number) => ({
  code,
  description: 'The gazette lists the jobs that belong to this grade.',
  floor: { gross, basic, ref: `${GAZETTE}, grade ${code.slice(1)}` },
  split: 'garments',
  pay: {
    mode: 'statutory' as const,
    basis: 'gross' as const,
    min: gross,
    mid: null,
    max: null,
    steps: [],
    stepPct: null,
  },
  probationMonths: 3,
  workerClass: 'Permanent' as const,
  benefits: {
    pf: false,
    pfPct: null,
    gratuity: true,
    festival: true,
    overtime: true,
    car: false,
    phone: false,
    insurance: true,
  },
  status: 'verified' as const,
})

export const garments: Preset = {
  key: 'garments',
  kind: 'legal',
  name: 'Garment workers',
  summary:
    'The minimum wages of garment workers by the wage board of 2023, with its split into basic and allowances. Pay under them is refused.',
  version: '2023',
  effectiveFrom: '2023-12-01',
  data: {
    tracks: [
      trackOf('workers', 'Workers', [
        {
          code: 'APP',
          titles: ['Apprentice'],
          split: 'garments',
          probationMonths: null,
          workerClass: 'Apprentice',
          todo: "Add the apprentice's allowance and the length of the apprenticeship from the gazette.",
        },
        worker('G4', 12_500, 6_700),
        worker('G3', 13_550, 7_400),
        worker('G2', 14_273, 7_882),
        worker('G1', 15_035, 8_390),
      ]),
    ],
    splits: [
      {
        key: 'garments',
        name: 'Wage board',
        components: [
          part('basic', 'balance'),
          part('hra', 'pct_basic', 50),
          part('medical', 'fixed', 750),
          part('conveyance', 'fixed', 450),
          part('food', 'fixed', 1_250),
        ],
        basicMinPct: 50,
        note: 'House rent is half of basic; the other allowances are the same for everybody.',
      },
    ],
    legal: true,
    notes: [
      'The gazette has a schedule for office staff as well. Give them a track of their own.',
      'Basic pay rises by at least 5 percent a year. Look up whether a later order asks for more.',
    ],
    sources: [{ title: `${GAZETTE}, Minimum Wages Board`, url: 'https://mwb.gov.bd' }],
    incrementPct: 5,
  },
}
