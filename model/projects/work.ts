/** What all teams' statuses share, so that counts and charts compare them. */
export const STATE_CATEGORIES = ['backlog', 'todo', 'doing', 'waiting', 'done', 'canceled'] as const
export type StateCategory = (typeof STATE_CATEGORIES)[number]

export const STATE_LABELS: Record<StateCategory, string> = {
  backlog: 'Backlog',
  todo: 'To do',
  doing: 'In progress',
  waiting: 'Waiting',
  done: 'Done',
  canceled: 'Cancelled',
}

export const OPEN_CATEGORIES: readonly StateCategory[] = ['backlog', 'todo', 'doing', 'waiting']
/** Work in hand first: how lists are grouped by status. */
export const CATEGORY_ORDER: readonly StateCategory[] = [
  'doing',
  'waiting',
  'todo',
  'backlog',
  'done',
  'canceled',
]

export const PRIORITIES = [
  { value: 1, name: 'Urgent', hint: 'Drop other work. Needs a date in the next two days.' },
  { value: 2, name: 'High', hint: 'Next up.' },
  { value: 3, name: 'Normal', hint: 'The usual.' },
  { value: 4, name: 'Low', hint: "When there's time." },
  { value: 0, name: 'No priority', hint: '' },
] as const
export type Priority = (typeof PRIORITIES)[number]['value']

export const priorityName = (value: number) =>
  PRIORITIES.find(priority => priority.value === value)?.name ?? 'No priority'

export const REPEATS = ['', 'daily', 'weekly', 'monthly', 'quarterly', 'yearly'] as const
export type Repeat = (typeof REPEATS)[number]

export const REPEAT_LABELS: Record<Repeat, string> = {
  '': "Doesn't repeat",
  daily: 'Every day',
  weekly: 'Every week',
  monthly: 'Every month',
  quarterly: 'Every 3 months',
  yearly: 'Every year',
}

/** One item as lists hold it. Empty texts stand for none; times are ISO texts, dates `YYYY-MM-DD`. */
export interface WorkItem {
  id: string
  /** the team's key and the item's number, such as OPS-12; another one once the item moves to another team */
  key: string
  no: number
  teamId: string
  title: string
  /** how the description begins, as plain text */
  preview: string
  stateId: string
  priority: Priority
  assigneeId: string
  assigneeName: string
  creatorId: string
  creatorName: string
  projectId: string
  milestoneId: string
  /** the item it is a step of */
  parentId: string
  labelIds: string[]
  due: string
  repeat: Repeat
  links: WebLink[]
  /** ids of those who follow it */
  watchers: string[]
  /** the place in a list that people order by hand: lower first */
  sort: number
  startedAt: string
  doneAt: string
  canceledAt: string
  archived: boolean
  createdAt: string
  updatedAt: string
  subs: number
  subsDone: number
  comments: number
  /** open items that it waits for, and that wait for it */
  blocked?: number
  blocking?: number
}

export interface WebLink {
  url: string
  title: string
}

export interface WorkState {
  id: string
  /** the team's own words */
  name: string
  cat: StateCategory
  position: number
}

export interface WorkTeam {
  id: string
  name: string
  /** the upper-case code that numbers its items */
  key: string
  /** a name of the palette or a hex colour */
  color: string
  about: string
  /** a department whose people all belong to it */
  dept: string
  /** people added beyond the department */
  extra: string[]
  leadId: string
  members: string[]
  states: WorkState[]
  canManage: boolean
  /** seen only through single items of it: nothing new is made there */
  limited: boolean
  see: TeamAudience
}

/** Who sees a team's work beside its own people. */
export interface TeamAudience {
  mode: 'everyone' | 'members' | 'custom'
  depts: string[]
  roles: ('admin' | 'manager' | 'member')[]
  /** the company's own roles */
  profiles: string[]
  people: string[]
}

export interface WorkLabel {
  id: string
  name: string
  color: string
  kind: 'issue' | 'project'
  /** empty for a label that every team shares */
  teamId: string
  /** an item carries at most one label of a group */
  group: string
  about: string
}

export interface WorkPerson {
  id: string
  name: string
  dept: string
  /** all of them, for somebody in several */
  depts?: string[]
  reportsTo: string
  leave: { from: string; to: string }[]
}
