import type { Traits } from '../traits'
import type { ProjectsBootAnswer } from './boot'
import type { DashboardScope, WorkDashboard } from './dashboard'
import type { CommentReactions, ItemChanges, ItemDetail, ItemSave, RelationChoice, StoredFile } from './item'
import type { MyWorkAnswer, ProjectsHome } from './my-work'
import type { GoalSave, Health, MilestoneSave, ProjectDetail, ProjectSave } from './project'
import type { ViewSave } from './view'
import type { WorkVisibility } from './visibility'
import type { StateCategory, TeamAudience, WorkItem, WorkLabel } from './work'

export interface ProjectMethods extends ItemMethods, PortfolioMethods, WorkSetupMethods {
  /** gives a company its first team; asked once before the first boot */
  'projects.start'(): void
  'projects.boot'(peopleMark?: string): ProjectsBootAnswer
  /** everything that waits for the caller, from every module */
  'projects.mywork'(): MyWorkAnswer
  /** `team` narrows the scope of that name to one team */
  'projects.dashboard'(scope: DashboardScope, team?: string): WorkDashboard
  'projects.home'(): ProjectsHome
}

interface ItemMethods {
  /** a page of them, what changed since a mark, some by their ids, or somebody's: each question has its own answer */
  'projects.issues'(asked: ItemsAsked): ItemsPage | ItemsSince | WorkItem[]
  /** by id, or by key as people type it */
  'projects.issue'(id: string): ItemDetail
  /** answers the key of a new item, and of one that has a new key */
  'projects.issue.save'(item: ItemSave): { id: string; key?: string }
  /** all of them or none */
  'projects.issue.bulk'(ids: string[], changes: Omit<ItemChanges, 'doc'>): void
  /** with its steps */
  'projects.issue.delete'(id: string): void
  'projects.issue.watch'(id: string, yes: boolean): void
  /** the other item by id, or by key as people type it */
  'projects.issue.relate'(id: string, other: string, kind: RelationChoice, yes?: boolean): void
  'projects.upload'(content: string, name: string, mime: string): StoredFile
  'projects.comment'(item: string, text: string, files?: string[]): { id: string }
  'projects.comment.edit'(id: string, text: string): void
  'projects.comment.delete'(id: string): void
  /** adds the caller's reaction, or takes it back */
  'projects.comment.react'(id: string, emoji: string): { reactions: CommentReactions }
}

interface PortfolioMethods {
  'projects.project'(id: string): ProjectDetail
  'projects.project.save'(project: ProjectSave): { id: string }
  /** its milestones and updates go with it; its items stay */
  'projects.project.delete'(id: string): void
  'projects.milestone.save'(milestone: MilestoneSave): void
  'projects.milestone.delete'(id: string): void
  'projects.update.draft'(project: string): { body: string; health: Health }
  'projects.update.post'(project: string, health: Health, text: string, files?: string[]): void
  'projects.goal.save'(goal: GoalSave): { id: string }
  'projects.goal.delete'(id: string): void
}

interface WorkSetupMethods {
  'projects.view.save'(view: ViewSave): { id: string }
  'projects.view.delete'(id: string): void
  'projects.team.save'(team: TeamSave): { id: string }
  'projects.team.archive'(id: string, yes?: boolean): void
  'projects.state.save'(state: StateSave): void
  /** answers the status that took its items */
  'projects.state.delete'(id: string): { movedTo: string }
  'projects.label.save'(label: LabelSave): { id: string }
  'projects.label.delete'(id: string): void
  /** for owners, who decide whose work who can open */
  'projects.visibility'(): WorkVisibility
  /** makes a team for each department that has none */
  'projects.visibility.deptTeams'(): { made: string[] }
}

export const projectTraits = {
  // pages of a long list, and what changed since a mark that is soon old
  'projects.issues': 'read apart',
  'projects.update.draft': 'read anew',
} as const satisfies Traits<ProjectMethods>

/** Every open item, and those finished within so many days; `of` asks for what one person has to do, as far as it's seen; empty, for what nobody took. `isDone` asks for what is finished in a project, and not for what is open. `saying` asks for those in which most of several words stand, each in any of its spellings. */
export type ItemsAsked =
  | { of: string }
  | { dueBefore: string }
  | { project: string; isDone?: true | undefined }
  | { doneDays: number; limit?: number | undefined; cursor?: string | null | undefined }
  | { doneDays: number; since: string; cursor?: string | null | undefined }
  | { ids: string[] }
  | { doneDays: number; saying: string[][] }

export interface ItemsPage {
  rows: WorkItem[]
  next?: string | undefined
  /** marks what was known when this was read */
  at: string
}

/** A page of what changed since a mark: archived items leave the list. */
export interface ItemsSince extends ItemsPage {
  /** ids of what was deleted since, or is no longer theirs to see */
  gone: string[]
  /** how many the whole list holds now */
  total: number
}

export interface TeamSave {
  id?: string | undefined
  name?: string | undefined
  key?: string | undefined
  color?: string | undefined
  about?: string | undefined
  dept?: string | undefined
  extra?: string[] | undefined
  leadId?: string | undefined
  see?: TeamAudience | undefined
}

export interface StateSave {
  id?: string | undefined
  teamId: string
  name: string
  cat: StateCategory
}

export type LabelSave = Partial<WorkLabel> & Pick<WorkLabel, 'name'>
