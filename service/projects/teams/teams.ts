import type { TeamAudience, WorkLabel, WorkState } from '../../../model/projects/work'
import { kind } from '../../kernel/store/kind'

/** A team whose work is in Projects; its statuses are its own. */
export interface Team {
  name: string
  key: string
  color: string
  about: string
  /** the department whose people all belong to it, or empty */
  departmentId: string
  extra: string[]
  leadId: string
  /** who sees its work beside its own people; departments by id */
  see: TeamAudience
  states: WorkState[]
  archived: boolean
}

export const Teams = kind<Team>('work_team', {
  area: 'projects',
  history: true,
  columns: ['key', 'departmentId'],
  unique: ['key'],
})

export const Labels = kind<Omit<WorkLabel, 'id'>>('work_label', { area: 'projects', columns: ['teamId'] })
