import type { ViewDisplay, WorkSort } from '../../../model/projects/view'

export const DISPLAY_DEFAULTS: ViewDisplay = {
  layout: 'list',
  group: 'status',
  sort: 'priority',
  subs: true,
  done: '7',
}

/** Groups of labels come on top of these, as `label:` and the group's name. */
export const GROUP_OPTIONS = {
  status: 'Status',
  assignee: 'Assignee',
  priority: 'Priority',
  project: 'Project',
  team: 'Team',
  due: 'Due date',
  none: 'No grouping',
}

export const SORT_OPTIONS: Record<WorkSort, string> = {
  priority: 'Priority',
  due: 'Due date',
  updated: 'Last updated',
  created: 'Newest first',
  manual: 'Manual',
}
