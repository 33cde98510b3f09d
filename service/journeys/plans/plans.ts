import { addDays } from '../../../model/dates'
import type { JourneyRole, JourneyStage, JourneyStep } from '../../../model/journeys/journey'
import type {
  GateStep,
  PlanRisk,
  PlanScores,
  PlanStatus,
  StepEvidence,
  StepStatus,
  WorkingHours,
} from '../../../model/journeys/plan'
import type { CheckpointLetter } from '../../../model/journeys/vocabulary'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import { everyone, reachOf } from '../../people'

/** Somebody's first weeks: a copy of a journey, with days and people of its own. */
export interface StoredPlan {
  person: string
  /** id of the journey, which may be gone */
  journey: string
  /** a role of it, or `all` */
  track: string
  role: Pick<JourneyRole, 't' | 'mistakes' | 'metric' | 'probation'> | null
  stages: JourneyStage[]
  status: PlanStatus
  /** when People approved them, or somebody began it by hand */
  approvedOn: string
  /** as People had them when the plan was last looked over */
  startDate: string
  probationEnd: string
  endedOn: string
  endReason: string
  /** by id, or empty: then the People admins review, and the manager stands in for a buddy */
  reviewer: string
  buddy: string
  workingHours?: WorkingHours | undefined
  /** the share at which a manager keeps the target */
  hold?: { pct: number; reason: string } | undefined
  /** the days on which checkpoints were signed, by what they open */
  signed: Partial<Record<CheckpointLetter, string>>
  /** the checkpoint until which most of the app is closed to them, or empty: what was opened once stays open */
  closedUntil: string
  /** what they did with leads before it began, and go on with: these checkpoints of it close nothing */
  keeps?: CheckpointLetter[]
  standing: Standing
}

/** How a plan stands; counted anew with each change, and every night. */
export interface Standing {
  /** `done` behind the last one */
  stage: string
  since: string
  pct: number
  done: number
  total: number
  pending: number
  sentBack: number
  late: number
  risk: PlanRisk
  scores: PlanScores
  /** key of the checkpoint that opens live leads, and what it waits for */
  leadsGate: string
  gateTasks: GateStep[]
  /** working days until live leads opened */
  daysToLive: number | null
}

export const Plans = kind<StoredPlan>('onboarding_plan', {
  area: 'training',
  scoped: true,
  about: 'person',
  seenBy: call => seenAs(call, [{ buddy: call.me.id }, { reviewer: call.me.id }]),
  history: true,
  columns: ['person', 'status', 'journey', 'buddy', 'reviewer', 'endedOn', 'closedUntil'],
  indexes: [['person', 'status'], ['status', 'endedOn'], ['journey'], ['buddy'], ['reviewer']],
  opens: ['closedUntil'],
})

export interface StoredPlanStep {
  plan: string
  person: string
  /** among the steps of the plan */
  place: number
  /** as the journey had it when the plan began */
  step: JourneyStep
  status: StepStatus
  due: string
  /** who does it and who checks it: a person, a group of them, or empty */
  doer: string
  judge: string
  /** since when it waits for a review */
  sentAt: string
  doneAt: string
  /** of whoever sent it back, or why it was skipped */
  note: string
  evidence: StepEvidence[]
}

export const PlanSteps = kind<StoredPlanStep>('onboarding_step', {
  area: 'training',
  scoped: true,
  about: 'person',
  seenBy: call => seenAs(call, [{ doer: call.me.id }, { judge: call.me.id }]),
  columns: ['plan', 'person', 'place', 'status', 'due', 'doer', 'judge', 'sentAt'],
  indexes: [['plan', 'place'], ['person'], ['doer', 'status'], ['judge', 'status'], ['status', 'due']],
})

/** Whoever answers for somebody, and those who have a part in their plan. */
function seenAs<Condition>(call: ReadCall, parts: Condition[]) {
  const person = reachOf(call, 'training')
  return person ? { any: [{ person }, ...parts] } : {}
}

export const stepsOf = (call: ReadCall, plan: string) =>
  call.records(PlanSteps).find({ plan }, { by: 'place' })

/** Those of somebody that ended in the year before a day, since they last came to the company; the oldest first. */
export const plansBefore = (call: ReadCall, person: string, day: string) =>
  call
    .records(Plans)
    .find({ person, endedOn: { from: addDays(day, -365), to: day } })
    .filter(({ approvedOn }) => approvedOn > cameBackAfter(call, person))
    .sort((one, other) => one.seq - other.seq)

/** The last day of their earlier time here, or empty. */
export const cameBackAfter = (call: ReadCall, person: string) =>
  everyone(call).byId.get(person)?.formerStays.at(-1)?.to ?? ''
