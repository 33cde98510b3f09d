/*
 * Fills a sample company with grades through named calls, each made as a certain person at a
 * certain moment. First the ladder is adopted, widened and saved, then people get a starting entry
 * and, after a year or more, a raise, and last two changes are proposed. The order matters: many
 * people go on levels such as S3 or M1, which come with the widened ladder. BANDS is tied to the
 * levels by their codes, and JOBS to people by their job titles.
 */
import { monthStart, todayBd } from '../../model/dates'
import { levelsOf } from '../../model/grades/levels'
import type { ReadCall } from '../kernel/call'
import type { Sample, SampleStep } from '../kernel/sample'
import { everyone } from '../people'
import { presetOf } from './presets'

const OWNER = 'ayesha@padma.example'
const SET_UP = '2026-06-20T05:00:00Z'
const LAST_RAISE = '2026-01-01'

/** Bottom and top of each band, gross a month. */
const BANDS: Record<string, [number, number]> = {
  S1: [18_000, 28_000],
  S2: [26_000, 42_000],
  S3: [38_000, 60_000],
  S4: [52_000, 84_000],
  S5: [75_000, 125_000],
  M1: [34_000, 52_000],
  M2: [55_000, 88_000],
  M3: [80_000, 130_000],
  M4: [95_000, 160_000],
  M5: [150_000, 260_000],
}

/** What people of each job are on, and start with. */
const JOBS: Record<string, [level: string, gross: number]> = {
  'Head of people': ['M4', 98_000],
  'Head of merchandising': ['M4', 110_000],
  'Production manager': ['M3', 88_000],
  'Quality manager': ['M2', 62_000],
  'Accounts manager': ['M2', 66_000],
  'Sales manager': ['M2', 60_000],
  'Sewing supervisor': ['M1', 36_000],
  'Cutting supervisor': ['M1', 35_000],
  'Store manager': ['M1', 38_000],
  'Maintenance engineer': ['S4', 54_000],
  'Senior merchandiser': ['S4', 58_000],
  Merchandiser: ['S3', 40_000],
  Accountant: ['S3', 42_000],
  'People officer': ['S3', 41_000],
  'Payroll officer': ['S2', 33_000],
  'Accounts officer': ['S2', 31_000],
  'Procurement officer': ['S2', 30_000],
  'Sales executive': ['S2', 28_000],
  'Sample developer': ['S2', 27_000],
  'Quality inspector': ['S1', 20_500],
  'Store keeper': ['S1', 18_500],
  'Customer care': ['S1', 19_000],
  Driver: ['S1', 19_500],
  'Line leader': ['G1', 20_000],
  Cutter: ['G2', 18_600],
  'Sewing operator': ['G3', 17_600],
  'Ironing operator': ['G4', 17_000],
}

/** The legal ladder for workers with two of its own for everybody else, on which most people have stood for years. */
export const sampleGrades: SampleStep = {
  key: 'grades',
  async run(sample) {
    await setUpLadder(sample)
    // The list is drawn up as of SET_UP, the same moment under which the entries are recorded.
    for (const { id, jobTitle, startDate } of sample.inside(SET_UP, staff)) {
      const [level, gross] = JOBS[jobTitle] ?? []
      // Somebody whose job title isn't in JOBS stays without a grade.
      if (!level || !gross) continue
      const entry = { level, note: '', effective: startDate }
      await sample.call(OWNER, SET_UP, 'grades.person.set', id, { ...entry, reason: 'hire', gross })
      // Counts calendar years, not full ones: a start in December 2025 gives 1, and so a raise in
      // January 2026. A start in 2026 gives 0 and keeps the starting pay.
      const years = Number(LAST_RAISE.slice(0, 4)) - Number(startDate.slice(0, 4))
      if (years < 1) continue
      // Three percent for each year, compounded, to the nearest 100. A driver who started in 2023
      // has 3 years: 19,500 grows to 21,308 and is recorded as 21,300.
      const raised = Math.round((gross * 1.03 ** years) / 100) * 100
      const raise = { ...entry, reason: 'increment' as const, effective: LAST_RAISE, gross: raised }
      await sample.call(OWNER, SET_UP, 'grades.person.set', id, raise)
    }
    await proposeSome(sample)
  },
}

const staff = (call: ReadCall) => everyone(call).list.filter(({ status }) => status === 'Active')

async function setUpLadder(sample: Sample) {
  const framework = await sample.call(OWNER, SET_UP, 'grades.preset.adopt', 'garments')
  // The copy is needed because the loop below writes bands into these levels. Without it they
  // would land in the preset itself, which presetOf hands to everybody who asks.
  const { tracks, splits } = structuredClone(presetOf('company').data)
  for (const { code, pay } of levelsOf({ tracks })) {
    // A code without a band gives an empty pair, and its level keeps the pay of the preset.
    const [min, max] = BANDS[code] ?? []
    if (min && max) Object.assign(pay, { min, max })
  }
  // The adopted tracks stay first and the others follow. The splits are joined too, as a level
  // names its split by key.
  const data = {
    ...framework.data,
    tracks: [...framework.data.tracks, ...tracks],
    splits: [...framework.data.splits, ...splits],
  }
  // Saves over the adopted framework, as its other fields are passed back unchanged. This has to
  // end before anybody is put on a level that was added.
  await sample.call(OWNER, SET_UP, 'grades.framework.save', { ...framework, name: 'Padma grades', data })
}

/** A promotion that waits, and an increment that counts from next month. */
async function proposeSome(sample: Sample) {
  // The proposals are dated 26 hours back, and the people are looked up as of that same moment.
  const at = new Date(sample.now.getTime() - 26 * 3_600_000)
  const idOf = (name: string) =>
    sample.inside(at, call => everyone(call).list.find(person => person.name === name)?.id ?? '')
  // The first day of the month after the sample's today, for both proposals.
  const effective = monthStart(todayBd(sample.now), 1)
  await sample.call('imran@padma.example', at, 'grades.change.propose', idOf('Rakib Hasan'), {
    kind: 'promotion',
    effective,
    gross: null,
    title: 'Senior merchandiser',
    reason: 'Runs the two largest accounts alone since spring.',
  })
  await sample.call(OWNER, at, 'grades.change.propose', idOf('Nadia Islam'), {
    kind: 'increment',
    effective,
    gross: null,
    title: '',
    reason: 'Yearly review',
  })
}
