import type { GradeFrameworkData, GradeLevel, GradeTrack, LevelPay, PayBasis } from './framework'

export const levelsOf = ({ tracks }: Pick<GradeFrameworkData, 'tracks'>) =>
  tracks.flatMap(({ levels }) => levels)

export const isSameCode = (one: string, other: string) => one.toUpperCase() === other.toUpperCase()

/** A level with its place, by its code in any letter case. */
export function findLevel({ tracks }: Pick<GradeFrameworkData, 'tracks'>, code: string) {
  for (const [tone, track] of tracks.entries()) {
    const index = track.levels.findIndex(level => isSameCode(level.code, code))
    const level = track.levels[index]
    if (level) return { level, track, tone, rank: index + 1, above: track.levels[index + 1] }
  }
  return undefined
}

export const levelTitle = ({ titles, code }: GradeLevel) => titles[0] || code

/** "S3 Senior officer"; a level without a title goes by its code */
export const codeAndTitle = (code: string, title: string) => (title === code ? code : `${code} ${title}`)

/** From the lowest to the highest pay of a level; either end may be open. */
export const rangeOf = ({ min, max, steps }: LevelPay) => ({
  min: min ?? steps[0] ?? null,
  max: max ?? steps.at(-1) ?? null,
})

export const legalMinimum = ({ floor }: GradeLevel, basis: PayBasis) => floor?.[basis] ?? null

/** The amount at which a level's split is shown. */
export const previewAmount = (level: GradeLevel) =>
  level.pay.mid ?? level.pay.min ?? level.pay.steps[0] ?? legalMinimum(level, level.pay.basis)

/** The law sets its pay: only its steps can be filled in. */
export const isLocked = ({ legal }: Pick<GradeFrameworkData, 'legal'>, { floor }: GradeLevel) =>
  legal && floor !== null

/** Yearly, in per cent of basic. */
export const incrementOf = ({ incrementPct }: Pick<GradeFrameworkData, 'incrementPct'>, level: GradeLevel) =>
  level.incrementPct ?? incrementPct

export const splitOf = (
  { splits }: Pick<GradeFrameworkData, 'splits'>,
  { split }: Pick<GradeLevel, 'split'>,
) => splits.find(({ key }) => key === split) ?? splits[0]

export type BandPosition = 'below' | 'in' | 'above'

export function bandPosition(
  amount: number | null,
  min: number | null,
  max: number | null,
): BandPosition | undefined {
  if (amount === null || (min === null && max === null)) return undefined
  if (min !== null && amount < min) return 'below'
  return max !== null && amount > max ? 'above' : 'in'
}

/** A level to go on a track's top, like the one that is there now. */
export function blankLevel(track: GradeTrack, framework: GradeFrameworkData): GradeLevel {
  const last = track.levels.at(-1)
  return {
    code: freeCode(track, framework),
    titles: [],
    description: '',
    floor: null,
    split: last?.split ?? framework.splits[0]?.key ?? 'standard',
    pay: {
      mode: last?.pay.mode === 'steps' ? 'steps' : 'band',
      basis: last?.pay.basis ?? 'gross',
      min: null,
      mid: null,
      max: null,
      steps: [],
      stepPct: last?.pay.stepPct ?? null,
    },
    probationMonths: last ? last.probationMonths : 6,
    noticeEmployee: last ? last.noticeEmployee : 60,
    noticeEmployer: last ? last.noticeEmployer : 120,
    workerClass: last?.workerClass ?? '',
    incrementPct: null,
    benefits: { ...(last?.benefits ?? USUAL_BENEFITS) },
    todo: '',
    status: '',
  }
}

const USUAL_BENEFITS: GradeLevel['benefits'] = {
  pf: false,
  pfPct: null,
  gratuity: true,
  festival: true,
  overtime: false,
  car: false,
  phone: false,
  insurance: false,
}

function freeCode({ levels }: GradeTrack, framework: GradeFrameworkData) {
  const prefix = /^[a-z]+/i.exec(levels.at(-1)?.code ?? '')?.[0].toUpperCase() ?? 'L'
  const taken = new Set(levelsOf(framework).map(({ code }) => code.toUpperCase()))
  let number = levels.length + 1
  while (taken.has(`${prefix}${number}`)) number++
  return `${prefix}${number}`
}

/** A table of yearly steps from its first one; rounded to tens, but raised from what wasn't rounded. */
export function filledSteps(pay: LevelPay, first: number, count: number): LevelPay {
  const stepPct = pay.stepPct || 5
  const length = Math.min(40, Math.max(1, Math.trunc(count) || 10))
  const steps = Array.from(
    { length },
    (_, year) => Math.round((first * (1 + stepPct / 100) ** year) / 10) * 10,
  )
  return { ...pay, steps, stepPct, min: steps[0] ?? null, max: steps.at(-1) ?? null }
}
