import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkItem, WorkLabel, WorkPerson, WorkTeam } from '../../../model/projects/work'

/** A Wednesday. */
export const TODAY = '2025-11-05'

/**
 * One object that the teams built here share, so a test must not change it in place.
 */
const everyone = { mode: 'everyone' as const, depts: [], roles: [], profiles: [], people: [] }

/**
 * State ids start with the team's id, while names and categories are the same in each team:
 * ops-doing and web-doing are both 'At work'. That lets a test match a state across teams.
 */
export const team = (id: string, fields: Partial<WorkTeam> = {}): WorkTeam => ({
  id,
  name: id,
  key: id.toUpperCase(),
  color: 'blue',
  about: '',
  dept: '',
  extra: [],
  leadId: '',
  members: [],
  states: [
    { id: `${id}-later`, name: 'Someday', cat: 'backlog', position: 0 },
    { id: `${id}-todo`, name: 'To do', cat: 'todo', position: 1 },
    { id: `${id}-doing`, name: 'At work', cat: 'doing', position: 2 },
    { id: `${id}-done`, name: 'Shipped', cat: 'done', position: 3 },
  ],
  canManage: false,
  limited: false,
  see: everyone,
  ...fields,
})

export const person = (id: string, name: string): WorkPerson => ({
  id,
  name,
  dept: '',
  reportsTo: '',
  leave: [],
})

export const label = (id: string, name: string, group = ''): WorkLabel => ({
  id,
  name,
  group,
  color: 'gray',
  kind: 'issue',
  teamId: '',
  about: '',
})

export const project = (id: string, name: string): ProjectsBoot['projects'][number] => ({
  id,
  name,
  summary: '',
  status: 'started',
  health: '',
  start: '',
  target: '',
  createdAt: '',
  progress: 0,
  done: 0,
  total: 0,
  late: 0,
  lastUpdate: '',
  archived: false,
  teamId: 'ops',
  leadId: '',
  goalId: '',
  members: [],
  color: '',
})

/**
 * By default me is neither admin nor owner and leads no team. The same id stands in people too, so
 * that it can be looked up like anybody else's.
 */
export const bootOf = (fields: Partial<ProjectsBoot> = {}): ProjectsBoot => ({
  me: {
    id: 'me',
    name: 'Ayesha Rahman',
    role: 'member',
    admin: false,
    owner: false,
    staff: true,
    homeTeam: 'ops',
    canCreateTeam: false,
    canManageGoals: false,
    insights: false,
  },
  today: TODAY,
  weekend: [5, 6],
  teams: [team('ops'), team('web')],
  archivedTeams: [],
  people: [person('me', 'Ayesha Rahman'), person('tanvir', 'Tanvir Hasan')],
  peopleMark: '',
  depts: [],
  labels: [],
  projects: [],
  milestones: [],
  goals: [],
  views: [],
  ...fields,
})

/**
 * Items share their dates and a sort of 0 unless told otherwise, so in a sorting test they tie and
 * keep the order given.
 */
export const item = (id: string, fields: Partial<WorkItem> = {}): WorkItem => ({
  id,
  key: `OPS-${id}`,
  no: 1,
  teamId: 'ops',
  title: id,
  preview: '',
  stateId: 'ops-todo',
  priority: 3,
  assigneeId: '',
  assigneeName: '',
  creatorId: 'me',
  creatorName: 'Ayesha Rahman',
  projectId: '',
  milestoneId: '',
  parentId: '',
  labelIds: [],
  due: '',
  repeat: '',
  links: [],
  watchers: [],
  sort: 0,
  startedAt: '',
  doneAt: '',
  canceledAt: '',
  archived: false,
  createdAt: '2025-10-01T04:00:00.000Z',
  updatedAt: '2025-10-01T04:00:00.000Z',
  subs: 0,
  subsDone: 0,
  comments: 0,
  ...fields,
})
