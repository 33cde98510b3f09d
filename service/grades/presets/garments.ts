/*
 * Describes the legal wage grades of garment workers: the floors, the way pay is split, and the
 * floors that held before. The four worker grades come from one function, as they differ only in
 * their code for now, and the apprentice is written out apart. LOWEST feeds both the floor and the
 * band of each worker grade.
 */
import { type Preset, trackOf } from './preset'
import { part } from './splits'

/** The least for any grade. What each one gets was in no gazette yet that we could read. */
const LOWEST = 17_000

/**
 * The floor and the start of the band are the same amount, so both change once a grade gets its
 * own minimum. Nulls mark what isn't known: the basic in the floor, and the middle and top of the
 * band.
 */
const worker = (code: string) => ({
  code,
  description: 'The gazette lists the jobs that belong to this grade.',
  floor: { gross: LOWEST, basic: null, ref: 'the lowest wage of any grade from 1 December 2026' },
  split: 'garments',
  pay: {
    mode: 'statutory' as const,
    basis: 'gross' as const,
    min: LOWEST,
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
  todo: "No grade may pay less than ৳17,000. This grade's own minimum and its basic are in the gazette, which wasn't out when this was written: look them up before you pay by them.",
})

/**
 * Gross and basic have to agree with the split below. For G4, 12,500 less the fixed 750, 450 and
 * 1,250 leaves 10,050; that is basic and half of it again, so basic is 6,700 and house rent 3,350.
 */
const floorOf2023 = (gross: number, basic: number) => ({ gross, basic, ref: 'the gazette of 2023' })

/**
 * The grades run from G4, the lowest, up to G1. The floors under before are keyed by these same
 * codes, so renaming a grade means renaming it there too; the apprentice has none. They count from
 * December 2023, and the ones in data from December 2026.
 */
export const garments: Preset = {
  key: 'garments',
  kind: 'legal',
  name: 'Garment workers',
  summary:
    'Garment workers earn at least ৳17,000 a month from 1 December 2026, whatever their grade. Pay under it is refused. What each grade gets is still to be added from the gazette.',
  version: '2026',
  effectiveFrom: '2026-12-01',
  data: {
    tracks: [
      trackOf('workers', 'Workers', [
        {
          code: 'APP',
          titles: ['Apprentice'],
          split: 'garments',
          probationMonths: null,
          workerClass: 'Apprentice',
          todo: 'Look up what an apprentice gets in the new gazette. Since 2023 it was ৳9,875, of it ৳4,950 basic, for 3 months and at most 3 more.',
        },
        ...['G4', 'G3', 'G2', 'G1'].map(worker),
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
        note: 'House rent is half of basic; the other allowances are the same for everybody. All as in the gazette of 2023: look up the new ones.',
      },
    ],
    legal: true,
    notes: [
      'From 1 December 2026 no garment worker earns less than ৳17,000; it is paid from January on. The wages of the higher grades, and the basic in them, are in the gazette.',
      'Basic pay rises by 9 percent a year: 5 by the wage board, and 4 more since December 2024.',
      'Office staff have a schedule of their own: ৳18,800, ৳15,950, ৳15,200 and ৳12,800 since 2023, and ৳9,950 in an apprenticeship of 6 months. Give them a track of their own, with what the new gazette says.',
    ],
    sources: [
      { title: 'Minimum Wages Board, where the gazette comes out', url: 'https://mwb.gov.bd' },
      { title: 'Reuters, AP and AFP on the new wage, 25 November 2026' },
      { title: 'Labour ministry on the yearly increment, 5 January 2025' },
    ],
    incrementPct: 9,
  },
  before: [
    {
      effectiveFrom: '2023-12-01',
      floors: {
        G4: floorOf2023(12_500, 6_700),
        G3: floorOf2023(13_550, 7_400),
        G2: floorOf2023(14_273, 7_882),
        G1: floorOf2023(15_035, 8_390),
      },
    },
  ],
}
