/** A company's grades: ladders of levels with their pay. Older ones are kept, so that people's history still reads. */
export interface GradeFramework {
  id: string
  name: string
  /** counts the saves: history names the one of its day */
  version: number
  presetKey: string
  presetVersion: string
  effectiveFrom: string
  data: GradeFrameworkData
  /** people and jobs on each level, by its code; a job on a range counts at both its ends, and once among all */
  usage: { people: Record<string, number>; jobs: Record<string, number>; allJobs: number }
  checks: { text: string }[]
  /** of the preset it came from */
  newer?: { name: string; version: string; effectiveFrom: string } | undefined
  /** false where the viewer doesn't see pay: the amounts are left out */
  amounts: boolean
}

export interface GradeFrameworkData {
  tracks: GradeTrack[]
  splits: PaySplit[]
  /** nobody is paid less than a level's floor */
  legal: boolean
  notes: string[]
  sources: { title: string; url?: string | undefined }[]
  /** yearly, in per cent of basic, for levels that set none of their own */
  incrementPct: number | null
}

export interface GradeTrack {
  key: string
  name: string
  /** the most junior first */
  levels: GradeLevel[]
}

export interface GradeLevel {
  /** unique within the framework, in any letter case */
  code: string
  titles: string[]
  description: string
  floor: LegalFloor | null
  /** key of the split of its pay */
  split: string
  pay: LevelPay
  probationMonths: number | null
  /** days */
  noticeEmployee: number | null
  noticeEmployer: number | null
  workerClass: WorkerClass | ''
  incrementPct: number | null
  benefits: LevelBenefits
  /** what its source still has to say; empty once it's complete */
  todo: string
  status: string
}

export const PAY_MODES = ['band', 'steps', 'statutory'] as const
export const PAY_BASES = ['gross', 'basic'] as const
export type PayBasis = (typeof PAY_BASES)[number]

export interface LevelPay {
  /** statutory: the legal minimum itself */
  mode: (typeof PAY_MODES)[number]
  basis: PayBasis
  min: number | null
  mid: number | null
  max: number | null
  /** one amount for each year */
  steps: number[]
  /** by which each step rises */
  stepPct: number | null
}

/** A minimum by law, in taka a month. */
export interface LegalFloor {
  gross: number
  basic: number | null
  ref: string
  /** what the law calls a level to which the company gave another code */
  of?: string | undefined
}

export interface LevelBenefits {
  pf: boolean
  /** of basic, matched by the company */
  pfPct: number | null
  gratuity: boolean
  festival: boolean
  overtime: boolean
  car: boolean
  phone: boolean
  insurance: boolean
}

export const WORKER_CLASSES = [
  'Permanent',
  'Probationer',
  'Temporary',
  'Casual',
  'Substitute',
  'Seasonal',
  'Apprentice',
  'Managerial',
] as const
export type WorkerClass = (typeof WORKER_CLASSES)[number]

/** How a salary divides into basic and allowances. */
export interface PaySplit {
  key: string
  name: string
  components: SplitPart[]
  /** a basic below this share of gross draws a warning, as everything else is worked out on it */
  basicMinPct: number
  note: string
}

export interface SplitPart {
  code: SplitPartCode
  label: string
  rule: SplitRule
  /** per cent or taka by its rule; none where the rule needs none, or while it is to be filled in */
  value: number | null
}

export const SPLIT_PART_CODES = {
  basic: 'Basic',
  hra: 'House rent',
  medical: 'Medical',
  conveyance: 'Conveyance',
  food: 'Food',
  other: 'Other allowance',
} as const
export type SplitPartCode = keyof typeof SPLIT_PART_CODES

export const SPLIT_RULES = {
  pct_gross: '% of gross',
  pct_basic: '% of basic',
  fixed: 'Fixed ৳',
  remainder: "What's left",
  balance: 'Balance (basic)',
} as const
export type SplitRule = keyof typeof SPLIT_RULES

export const PRESET_KINDS = {
  company: 'Company',
  government: 'Government',
  legal: 'Legal floors',
  ngo: 'NGO',
} as const

export interface GradePreset {
  key: string
  kind: keyof typeof PRESET_KINDS
  name: string
  summary: string
  effectiveFrom: string
  counts: { levels: number; verified: number; derived: number; toComplete: number }
  data?: Pick<GradeFrameworkData, 'tracks' | 'notes' | 'sources'> | undefined
}

export interface FrameworkSummary {
  id: string
  name: string
  active: boolean
  archived: boolean
  effectiveFrom: string
  people: number
}

export interface GradesBoot {
  current: GradeFramework | null
  frameworks: FrameworkSummary[]
  presets: GradePreset[]
  /** why somebody's grade changed */
  reasons: { key: string; label: string }[]
  can: { edit: boolean }
}
