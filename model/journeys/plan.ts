import type { JourneyStage, RampPoint } from './journey'
import type { OwnerLetter, StepKind } from './vocabulary'

/** Somebody's first weeks, as whoever asked may see and change them. */
export interface JoinerPlan {
  plan: OnboardingPlan | null
  /** whoever asked may start one for them */
  canStart: boolean
  /** whoever asked hears how they get on */
  watching: boolean
  /** what can be started */
  journeys?: JourneyChoice[]
}

export interface JourneyChoice {
  id: string
  name: string
  isDefault: boolean
  roles: { id: string; t: string }[]
}

export type PlanStatus = 'Active' | 'Done' | 'Ended'
export type StepStatus = 'To do' | 'Pending review' | 'Sent back' | 'Done' | 'Skipped' | 'Locked'

export const isFinished = ({ status }: { status: string }) => status === 'Done' || status === 'Skipped'

/**
 * Whether a step that was finished by mistake can be opened again. A passed course stays passed, and what a checkpoint opened
 * open; an optional step keeps no plan from its end.
 */
export const opensAgain = (
  plan: Pick<OnboardingPlan, 'status'>,
  { status, owner, gate, courseId, optional }: Finishable,
) =>
  (plan.status === 'Active' || (plan.status === 'Done' && !optional)) &&
  !gate &&
  owner !== 'Sys' &&
  (status === 'Skipped' || (status === 'Done' && !courseId))
type Finishable = Pick<PlanStep, 'status' | 'owner' | 'gate' | 'courseId' | 'optional'>

/** What whoever asked may do with a plan; `other` only reads. */
export type PlanScope = 'admin' | 'manager' | 'self' | 'other'

export interface OnboardingPlan {
  id: string
  name: string
  /** nothing where they follow the steps for everybody alone */
  role: { t: string; mistakes: string[] } | null
  startDate: string
  status: PlanStatus
  endReason: string
  stage: string
  stageTitle: string
  /** working days; 0 on the first */
  daysInStage: number
  pct: number
  done: number
  total: number
  /** steps that wait for a review, that were sent back, and that are past their day */
  pending: number
  sentBack: number
  late: number
  scope: PlanScope
  /** names; an empty reviewer means the People admins */
  manager: string
  reviewer: string
  buddy: string
  /** the same people by id, where there are any */
  managerId: string
  reviewerId: string
  buddyId: string
  workingHours?: WorkingHours
  metric?: PlanMetric
  scores: PlanScores
  risk: PlanRisk
  stages: JourneyStage[]
  tasks: PlanStep[]
  /** key of the checkpoint that opens live leads, and the day on which it was signed */
  leadsGate: string
  gateL: string
  gateTasks: GateStep[]
  /** key of the checkpoint that opens the rest of the app, which is closed to them until then */
  accessKey: string
  locked: boolean
}

export type GateStep = Pick<PlanStep, 'key' | 'title' | 'status'>

export interface PlanStep {
  id: string
  key: string
  title: string
  type: StepKind
  stage: string
  status: StepStatus
  owner: OwnerLetter
  /** who does it, where that is known */
  ownerName: string
  /** whoever asked is to do it */
  isMine: boolean
  gate: string
  unlocks: string
  deps: string[]
  /** a day, or empty */
  due: string
  late: boolean
  optional: boolean
  courseId: string
  count: number
  evidence: StepEvidence[]
  review: boolean
  /** letters of who checks it */
  reviewer: string
  /** of whoever sent it back, or why it was skipped */
  note: string
  why: string
  checklist: string[]
}

/** What was noted when it was done. */
export interface StepEvidence {
  at: string
  e: {
    /** one time of several */
    log?: true
    /** who was there, and what came of it */
    with?: string
    outcome?: string
    note?: string
    /** the course that finished it by being passed, with its score */
    auto?: string
    score?: number
  }
}

export const timesLogged = ({ evidence }: Pick<PlanStep, 'evidence'>) =>
  evidence.filter(({ e }) => e.log).length

export interface PlanRisk {
  level: 'green' | 'amber' | 'red'
  /** the worst first */
  signals: RiskSignal[]
}

export interface RiskSignal {
  level: 'amber' | 'red'
  why: string
  /** with whom the cause lies */
  on: 'company' | 'joiner'
}

export interface PlanMetric {
  name: string
  unit: string
  /** the full number */
  base: number
  started: boolean
  /** today's */
  target: number
  liveWeek: number
  /** this week's share of the full number */
  pct: number
  ramp: RampPoint[]
  held: boolean
  note: string
}

/** Per cent of what was tested and of what people scored so far. */
export interface PlanScores {
  quiz: number | null
  pitch: number | null
}

export interface WorkingHours {
  on: boolean
  from: string
  to: string
  days: string
  note: string
}

export interface JoinerBoard {
  plans: JoinerBoardRow[]
  stages: { id: string; t: string }[]
  /** how much the caller has to review */
  waitingOnYou: number
}

export interface JoinerBoardRow
  extends Pick<
    OnboardingPlan,
    | 'id'
    | 'name'
    | 'manager'
    | 'startDate'
    | 'stage'
    | 'stageTitle'
    | 'daysInStage'
    | 'pct'
    | 'done'
    | 'total'
    | 'pending'
    | 'status'
    | 'risk'
    | 'scores'
    | 'leadsGate'
    | 'gateL'
    | 'gateTasks'
  > {
  pid: string
  /** a role of the journey, or `all` */
  track: string
  role?: { t: string }
  /** working days from their first day until live leads opened */
  daysToLive: number | null
}

/** A step that waits for the caller's word, or a checkpoint for their signature. */
export interface StepToReview {
  /** of the step */
  id: string
  kind: 'task' | 'gate'
  name: string
  pid: string
  /** title of its stage */
  stage: string
  title: string
  since: string
  overdue: boolean
  waitedH: number
  task: Pick<PlanStep, 'id' | 'title' | 'deps' | 'gate' | 'evidence'> & { doneAt: string }
}
