/*
 * Stores milestones as records of their own, indexed by project and then by target day.
 */
import { kind } from '../../kernel/store/kind'

export const Milestones = kind<{ projectId: string; name: string; target: string }>('work_milestone', {
  area: 'projects',
  history: true,
  columns: ['projectId', 'target'],
  indexes: [['projectId', 'target']],
})
