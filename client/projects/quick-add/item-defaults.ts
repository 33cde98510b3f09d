import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ItemChanges } from '../../../model/projects/item'
import { findById } from '../../core/find-by-id'
import type { GroupHead } from '../lib/group-items'

/** What a new item gets from where it is added. */
export type ItemDefaults = Pick<
  ItemChanges,
  | 'teamId'
  | 'stateId'
  | 'cat'
  | 'assigneeId'
  | 'labelIds'
  | 'priority'
  | 'due'
  | 'projectId'
  | 'milestoneId'
  | 'parentId'
>

/** A team or a project that is closed to the person takes nothing new from them: what they add goes to a team of theirs. */
export function openDefaults({ teams, projects }: ProjectsBoot, defaults: ItemDefaults): ItemDefaults {
  const { teamId, stateId, projectId, milestoneId, ...others } = defaults
  const takesWork = !teamId || findById(teams, teamId)?.limited === false
  const isSeen = !projectId || findById(projects, projectId)
  return { ...others, ...(takesWork && { teamId, stateId }), ...(isSeen && { projectId, milestoneId }) }
}

export function groupDefaults(group: GroupHead): ItemDefaults {
  switch (group.kind) {
    case 'status':
      return group.stateId ? { stateId: group.stateId } : { cat: group.cat }
    case 'assignee':
      return { assigneeId: group.assignee }
    case 'priority':
      return { priority: group.priority }
    case 'project':
      return { projectId: group.projectId }
    case 'team':
      return { teamId: group.teamId }
    case 'label':
      return group.labelId ? { labelIds: [group.labelId] } : {}
    default:
      return {}
  }
}
