import type { LibraryRole, LibraryStage, LibraryStep } from '../../../model/journeys/role-library'
import type { OwnerLetter, StepKind } from '../../../model/journeys/vocabulary'

type More = Partial<Omit<LibraryStep, 'key' | 'stage' | 'owner' | 'kind' | 't'>>
type WriteStep = (key: string, owner: OwnerLetter, kind: StepKind, t: string, more?: More) => LibraryStep

/** A step as it is written down here; keys stay, as journeys know by them what they have already. */
const stepsIn =
  (stage: LibraryStage): WriteStep =>
  (key, owner, kind, t, more) => ({
    ...{ key, t, stage, kind, owner, gate: '', unlocks: '', ownerLabel: '' },
    ...{ legal: '', lawShort: '', law: '', why: '' },
    ...more,
  })

export const before = stepsIn('before')
export const day1 = stepsIn('day1')
export const week1 = stepsIn('week1')
export const weeks = stepsIn('week2_4')
export const months = stepsIn('month2_3')
export const atEnd = stepsIn('probation_end')

/** What somebody may do alone from then on; it waits for what stands before it. */
export const signOff = (t: string, unlocks: string): [OwnerLetter, StepKind, string, More] => [
  'M',
  'gate',
  t,
  { gate: 'X', unlocks, reviewer: 'M' },
]

/** Most jobs: three months, as the law has it for everybody but office staff. */
export const PROBATION: LibraryRole['probation'] = {
  months: 3,
  note: 'Three months is the usual probation of the Labour Act (section 4); office work can have six.',
}
export const OFFICE_PROBATION: LibraryRole['probation'] = {
  months: 6,
  note: 'For clerical work the Labour Act (section 4) allows six months of probation.',
}

/** Half, three quarters, then all of it. */
export const RAMP = [
  { week: 0, pct: 0.25 },
  { week: 1, pct: 0.5 },
  { week: 2, pct: 0.75 },
  { week: 3, pct: 1 },
]
