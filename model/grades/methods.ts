import type { Page, PageAsked } from '../page'
import type { Traits } from '../traits'
import type { GradeFramework, GradeFrameworkData, GradePreset, GradesBoot } from './framework'
import type { ChangeAsked, ChangeProposal, ChangeStatus, GradeChange, GradeChangeDraft } from './grade-change'
import type { IncrementPlan, IncrementsAnswer, IncrementsSent } from './increments'
import type { MigrationPlan, RangeSuggestion } from './migration'
import type { GradeRecording, LevelPeople, PersonGrade, PersonRaises } from './person-grade'

export interface GradeMethods extends FrameworkMethods, PersonGradeMethods, ChangeMethods {}

interface FrameworkMethods {
  'grades.boot'(): GradesBoot
  /** with what they hold */
  'grades.presets'(): GradePreset[]
  'grades.framework.get'(id: string): GradeFramework
  /** makes it the current framework */
  'grades.preset.adopt'(key: string): GradeFramework
  'grades.framework.save'(framework: FrameworkSave): GradeFramework
  'grades.framework.activate'(id: string): void
  'grades.framework.archive'(id: string, archived?: boolean): void
  'grades.suggest'(
    id: string,
    track: string,
    ends?: { entry?: number | null; top?: number | null },
  ): RangeSuggestion
  /** the people on it whom the caller may see */
  'grades.level.people'(framework: string, level: string, asked?: PageAsked): LevelPeople
  /** on the current framework: people without a grade, hired onto it on the day named or the one they started */
  'grades.level.add'(
    level: string,
    people: string[],
    entry: Pick<GradeRecording, 'effective' | 'gross'>,
  ): void
  /** empties a level, so that it can go */
  'grades.level.move'(
    framework: string,
    from: string,
    to: string,
    options?: { note?: string },
  ): { people: number; jobs: number }
  /** onto the current framework unless another is named */
  'grades.framework.migration'(from: string, to?: string): MigrationPlan
  'grades.framework.migrate'(
    from: string,
    to: string,
    move: { map: Record<string, string>; effective: string },
  ): { people: number; jobs: number; raised: number }
}

interface PersonGradeMethods {
  'grades.person.get'(person: string): PersonGrade
  /** of everybody the caller answers for, between two days */
  'grades.raises.list'(from: string, to: string): PersonRaises[]
  'grades.person.set'(person: string, entry: GradeRecording): PersonGrade & { warnings: { text: string }[] }
  /** it stays on their history, struck through */
  'grades.history.remove'(person: string, entry: string, why: string): PersonGrade
}

interface ChangeMethods {
  'grades.change.draft'(person: string, asked: ChangeAsked): GradeChangeDraft
  /** approves it at once where the caller may */
  'grades.change.propose'(
    person: string,
    proposal: ChangeProposal,
  ): { status: 'approved' | 'pending'; grade: PersonGrade }
  /** all of them or none */
  /** with `undo`, nothing comes of approving one person's before these seconds have passed */
  'grades.change.decide'(
    changes: string[],
    decision: { approve: boolean; note?: string; undo?: boolean },
  ): { undoSeconds: number } | null
  'grades.change.undo'(change: string): void
  'grades.change.withdraw'(change: string): void
  /** the newest first */
  'grades.change.list'(asked?: ChangesAsked): Page<GradeChange>
  'grades.increments.plan'(asked: Pick<IncrementsSent, 'effective' | 'pct'>): IncrementPlan
  'grades.increments.submit'(increments: IncrementsSent): IncrementsAnswer
}

export const gradeTraits = {
  'grades.presets': 'read',
  'grades.suggest': 'read anew',
  'grades.level.people': 'read',
  'grades.framework.migration': 'read anew',
  'grades.change.draft': 'read anew',
  'grades.increments.plan': 'read anew',
} as const satisfies Traits<GradeMethods>

export interface FrameworkSave {
  id: string
  /** the one that was changed: refused once somebody else saved */
  version: number
  name?: string
  data: GradeFrameworkData
  /** old level code to new */
  renames?: Record<string, string>
}

export interface ChangesAsked extends PageAsked {
  status?: ChangeStatus | 'all'
}
