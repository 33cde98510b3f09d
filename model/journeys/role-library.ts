import type { JourneyRole, JourneyStep, LegalBasis, RoleTarget } from './journey'
import type { CheckpointLetter, OwnerLetter, StepKind } from './vocabulary'

/** Roles with the steps that their trade needs, ready to be copied into a journey. */
export interface RoleLibrary {
  roles: LibraryRole[]
  families: { id: string; t: string; icon: string }[]
  /** ids of roles that fit the company's industry */
  suggested: string[]
  /** what every company has to do when somebody joins */
  essentials: { t: string; blurb?: string; steps: LibraryStep[] }
}

export interface LibraryRole
  extends Pick<JourneyRole, 'id' | 't' | 'icon' | 'family' | 'titles' | 'functions' | 'mistakes'> {
  blurb: string
  metric?: RoleTarget
  /** why it has no number a day */
  metricNote?: string
  probation?: JourneyRole['probation']
  steps: LibraryStep[]
}

export interface LibraryStep {
  key: string
  t: string
  stage: LibraryStage
  kind: StepKind
  gate: CheckpointLetter | ''
  unlocks: string
  owner: OwnerLetter
  ownerLabel: string
  legal: LegalBasis | ''
  lawShort: string
  law: string
  appliesWhen?: string
  checklist?: string[]
  course?: { title: string }
  why: string
  count?: number
  optional?: true
  reviewer?: JourneyStep['reviewer']
}

/** The headings under which the library lists steps, in their order. */
export const LIBRARY_STAGES = {
  before: 'Before day 1',
  day1: 'Day 1',
  week1: 'Week 1',
  week2_4: 'Weeks 2–4',
  month2_3: 'Months 2–3',
  probation_end: 'End of probation',
} as const
export type LibraryStage = keyof typeof LIBRARY_STAGES
