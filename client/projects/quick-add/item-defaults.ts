import type { ItemChanges } from '../../../model/projects/item'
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
