import type { ProjectsBoot } from '../../../model/projects/boot'
import { OPEN_CATEGORIES, type StateCategory, type WorkItem } from '../../../model/projects/work'
import { findById } from '../../core/find-by-id'

type Placed = Pick<WorkItem, 'teamId' | 'stateId'>

export function stateOf(boot: ProjectsBoot, item: Placed) {
  const team = findById(boot.teams, item.teamId)
  return team && findById(team.states, item.stateId)
}

/** What no status of its team says is still to do. */
export const categoryOf = (boot: ProjectsBoot, item: Placed): StateCategory =>
  stateOf(boot, item)?.cat ?? 'todo'

export const isOpen = (boot: ProjectsBoot, item: Placed) => OPEN_CATEGORIES.includes(categoryOf(boot, item))
