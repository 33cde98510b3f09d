import type { GoalStatus, Health, ProjectStatus } from '../../../model/projects/project'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { sightOf } from '../sight'
import { workPlacesOf } from './work-counts'

/** Work toward one outcome. What its items say of it is counted when it is shown. */
export interface Project {
  name: string
  summary: string
  status: ProjectStatus
  /** the latest update's */
  health: Health | ''
  lastUpdate: string
  start: string
  target: string
  leadId: string
  teamId: string
  goalId: string
  color: string
  /** tells one version of what it is about from another; the text itself is in `Descriptions` */
  textHash: string
  archived: boolean
  createdAt: string
}

/** Those of teams that are open to the caller, and those that they lead or work on. */
function seenProjects(call: ReadCall): Where<Project> {
  const { isOwner, isStaff, open } = sightOf(call)
  if (isOwner) return {}
  const { id } = call.me
  return {
    any: isStaff
      ? [{ teamId: { in: ['', ...open] } }, { leadId: id }, { id: { in: workPlacesOf(call, id) } }]
      : [],
  }
}

export const Projects = kind<Project>('work_project', {
  area: 'projects',
  history: true,
  columns: ['goalId', 'teamId', 'leadId', 'archived'],
  indexes: [['goalId'], ['teamId'], ['leadId']],
  seenBy: seenProjects,
  foundBy: { texts: ['name', 'summary'], asHeard: true },
})

interface Update {
  projectId: string
  health: Health
  author: string
  body: string
  files: string[]
  at: string
  /** how things stood then */
  snapshot: { progress: number; diff: string }
}

export const Updates = kind<Update>('work_update', {
  area: 'projects',
  columns: ['projectId', 'author', 'at'],
  indexes: [['projectId', 'at'], ['author']],
  about: 'author',
  outlives: true,
})

export interface Goal {
  name: string
  about: string
  ownerId: string
  target: string
  status: GoalStatus
  metric: string
  from: number | null
  to: number | null
  now: number | null
  createdAt: string
}

export const Goals = kind<Goal>('work_goal', { area: 'projects', history: true, columns: ['ownerId'] })
