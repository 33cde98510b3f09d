import type { Role } from '../access'
import type { Goal, Milestone, Project } from './project'
import type { WorkView } from './view'
import type { WorkLabel, WorkPerson, WorkTeam } from './work'

/** What every projects page needs beside the items themselves; read again whenever something changed. */
export interface ProjectsBoot {
  me: WorkMe
  /** the company's; every "today" of the module is this one */
  today: string
  /** weekdays on which the company is closed; 0 is Sunday */
  weekend: number[]
  teams: WorkTeam[]
  archivedTeams: Pick<WorkTeam, 'id' | 'name' | 'key' | 'color'>[]
  people: WorkPerson[]
  /** changes with them */
  peopleMark: string
  /** names of the departments */
  depts: string[]
  labels: WorkLabel[]
  projects: Project[]
  milestones: Milestone[]
  goals: Goal[]
  views: WorkView[]
}

/** Without people for whoever knows them by their mark: thousands of them would travel with every change of an item. */
export type ProjectsBootAnswer = Omit<ProjectsBoot, 'people'> & { people?: WorkPerson[] }

interface WorkMe {
  id: string
  name: string
  role: Role
  admin: boolean
  owner: boolean
  /** guests aren't: they see only what is given to them, and change nothing but its status */
  staff: boolean
  /** where new items and projects start, if it's a team they work in */
  homeTeam: string
  canCreateTeam: boolean
  canManageGoals: boolean
  /** may see those of the whole company */
  insights: boolean
}
