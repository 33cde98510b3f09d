import type { Traits } from '../traits'
import type { Journey, JourneyData } from './journey'
import type { JoinerBoard, JoinerPlan, OnboardingPlan, WorkingHours } from './plan'
import type { RoleLibrary } from './role-library'

export interface JourneyMethods extends DesignMethods, PlanMethods {}

export const journeyTraits = {
  'onb.templates': 'read',
  'onb.library': 'read',
  'onb.plan': 'read',
} as const satisfies Traits<JourneyMethods>

interface DesignMethods {
  'onb.templates'(): JourneysAnswer
  /** without an id it makes a new one */
  'onb.template.save'(journey: JourneySave): JourneysAnswer & { saved: string }
  'onb.template.archive'(journey: string, archived: boolean): JourneysAnswer
  'onb.template.delete'(journey: string): void
  /** empty for none */
  'onb.template.default'(journey: string): JourneysAnswer
  /** exactly these jobs give it from now on */
  'onb.template.jobs'(journey: string, jobs: string[]): JourneysAnswer
  'onb.library'(): RoleLibrary
  /** a role of the library, or `essentials` */
  'onb.role.add'(journey: string, role: string): JourneysAnswer & RoleAdded
  'onb.role.remove'(journey: string, role: string): JourneysAnswer
  'hiring.onboarding.options'(): { plans: JourneyOption[]; courses: { id: string; title: string }[] }
}

interface PlanMethods {
  'onb.board'(): JoinerBoard
  'onb.plan'(person: string): JoinerPlan
  /** without a track the role follows from their job title or function */
  'onb.start'(person: string, chosen: { templateId: string; track?: string | undefined }): JoinerPlan
  'onb.plan.update'(plan: string, change: PlanChange): JoinerPlan
  'onb.plan.end'(plan: string, reason: string): JoinerPlan
  /** the course behind a step, given to whoever asks if they don't have it yet */
  'onb.task.open'(step: string): { courseId: string; assignmentId: string }
  'onb.task.done'(
    step: string,
    said: { note: string; with: string; outcome: string },
  ): { plan: Pick<OnboardingPlan, 'status'> }
  /** `since` tells which answer was looked at: a newer one is looked at first */
  'onb.task.review'(step: string, decision: 'approve' | 'send back', note: string, since?: string): void
}

export interface JourneysAnswer {
  templates: Journey[]
  canCreate: boolean
  courses: { id: string; title: string; status: string }[]
  /** the jobs of Hiring, each with the journey that it gives */
  jobs: { id: string; title: string; status: string; journeyId: string }[]
  maxStages: number
  /** whether the company works with leads */
  leads: boolean
  functions: string[]
}

export interface JourneySave {
  id?: string | undefined
  version?: number | undefined
  name: string
  data: Pick<JourneyData, 'tasks' | 'roles' | 'ramp'> & Partial<Pick<JourneyData, 'stages'>>
}

export interface RoleAdded {
  /** the role, or `all` where its steps are for everybody */
  added: string
  steps: number
  draftCourses: number
}

/** One change at a time. */
export interface PlanChange {
  /** a step, with the reason */
  skip?: string | undefined
  reason?: string | undefined
  /** people by id; empty for none */
  manager?: string | undefined
  reviewer?: string | undefined
  buddy?: string | undefined
  workingHours?: Partial<WorkingHours> | undefined
  /** a share at which the target stays; null lets it grow again */
  ramp?: { hold: number | null; reason?: string | undefined; override?: null | undefined } | undefined
}

/** What the editor of a job tells of a journey. */
export interface JourneyOption {
  id: string
  name: string
  stages: number
  steps: number
  courses: { id: string; title: string; published: boolean }[]
  isDefault: boolean
}
