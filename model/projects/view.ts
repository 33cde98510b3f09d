export const FILTER_FIELD_NAMES = [
  'status',
  'assignee',
  'priority',
  'labels',
  'project',
  'milestone',
  'team',
  'creator',
  'due',
  'created',
  'updated',
  'completed',
  'subs',
  'sub',
  'blocked',
  'blocking',
  'following',
  'links',
] as const
export type FilterField = (typeof FILTER_FIELD_NAMES)[number]

export const FILTER_OPS = ['is', 'not', 'any', 'all', 'none'] as const
export type FilterOp = (typeof FILTER_OPS)[number]

export interface FilterCond {
  f: FilterField
  op: FilterOp
  v: string[]
}

export const SORTS = ['priority', 'due', 'updated', 'created', 'manual'] as const
export type WorkSort = (typeof SORTS)[number]

export interface ViewDisplay {
  layout: 'list' | 'board'
  /** `status`, `assignee`, `priority`, `project`, `team`, `due`, `none`, or `label:` and a label group */
  group: string
  sort: WorkSort
  /** sub-items as rows of their own */
  subs: boolean
  /** which finished items show: of so many last days, all or none */
  done: 'none' | '7' | '30' | 'all'
}

/** What a list of items shows, and how. */
export interface ViewState {
  conds: FilterCond[]
  q: string
  display: ViewDisplay
}

/** As it is stored; views from before version 2 are flat records of single values. */
export type WorkViewFilter = ({ v: 2 } & ViewState) | Record<string, unknown>

/** A view that somebody saved under a name. */
export interface WorkView {
  id: string
  name: string
  /** shown to everybody, not only to its maker */
  shared: boolean
  mine: boolean
  filter: WorkViewFilter
}

export interface ViewSave {
  id?: string | undefined
  name: string
  shared: boolean
  filter: WorkViewFilter
}
