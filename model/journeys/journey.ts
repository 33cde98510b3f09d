import type { CheckpointLetter, OwnerLetter, ReviewerLetter, StepKind } from './vocabulary'

/** What new people follow from before their first day to the end of their probation. */
export interface Journey {
  id: string
  name: string
  /** counts its saves: one from an older copy is refused */
  version: number
  /** whether whoever asked may change it */
  canDesign: boolean
  /** nobody new gets it */
  archived: boolean
  /** for those whose job gives none */
  isDefault: boolean
  /** the jobs that give it */
  jobs: JourneyJob[]
  /** who follows it now, or finished it lately */
  people: { pid: string; name: string; status: 'Active' | 'Done' }[]
  data: JourneyData
}

interface JourneyJob {
  id: string
  title: string
  status: string
}

export interface JourneyData {
  /** in the order in which they are gone through */
  stages: JourneyStage[]
  /** their order counts within a stage, wherever in the list its steps stand */
  tasks: JourneyStep[]
  roles: JourneyRole[]
  /** that of the role `sales` */
  ramp?: RampPoint[] | undefined
}

export interface JourneyStage {
  id: string
  t: string
  hint: string
}

/** A step for everybody, or for one role alone: that is its `track`. */
export interface JourneyStep {
  key: string
  /** `all`, or the id of a role */
  track: string
  owner: OwnerLetter
  type: StepKind
  /** the moment from which `due` counts; without one, and with no days, it can be done at any time */
  anchor: DueAnchor | ''
  /** days from there; before it where negative */
  due: number
  /** working days or all days */
  unit: 'work' | 'cal'
  /** keys of the steps that must be done before it opens */
  deps: string[]
  t: string
  /** id of a course, or empty: passing that is the step */
  course: string
  /** how often it is done, for what is practised */
  count: number
  /** somebody checks it before the next one opens */
  review: boolean
  reviewer: ReviewerLetter
  /** what signing it opens; empty where it's no checkpoint */
  gate: CheckpointLetter | ''
  optional: boolean
  stage: string
  /** what a checkpoint means that opens nothing */
  unlocks?: string | undefined
  why?: string | undefined
  /** what comes from the role library, and stays as it was written there */
  ownerLabel?: string | undefined
  legal?: LegalBasis | '' | undefined
  lawShort?: string | undefined
  law?: string | undefined
  appliesWhen?: string | undefined
  checklist?: string[] | undefined
  /** its key there */
  from?: string | undefined
}

/** `offer` and `gate_H` are in older journeys alone. */
export type DueAnchor = 'start' | 'approved' | 'offer' | 'gate_L' | 'gate_H' | 'probation_end'

export type LegalBasis = 'required' | 'required-if' | 'good-practice'

/** Steps of its own for those whose job title or function says so. */
export interface JourneyRole {
  id: string
  t: string
  /** one of `ROLE_ICONS` */
  icon: string
  family: string
  /** whoever works in one of these functions gets it */
  functions: string[]
  /** words of job titles, which count before functions */
  titles: string[]
  metric?: RoleTarget | undefined
  /** for those whose record names no end of it */
  probation?: { months: 3 | 6; note: string } | undefined
  /** where people who are new in it tend to go wrong */
  mistakes: string[]
  /** the role of the library that it came from, or empty */
  from: string
}

/** A number a day, which grows week by week once somebody works on their own. */
export interface RoleTarget {
  name: string
  unit: string
  base: number
  /** `leads` takes the full number from the settings of Leads */
  source: 'leads' | ''
  ramp: RampPoint[]
  note?: string | undefined
}

export interface RampPoint {
  /** whole weeks since they began to work on their own */
  week: number
  /** a share of the full number, from 0 to 1 */
  pct: number
}

export const EVERYONE_TRACK = 'all'
export const MOST_STAGES = 12
