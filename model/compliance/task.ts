import { daysBetween } from '../dates'

export const TASK_STATES = ['To do', 'In progress', 'Waiting on someone', 'Done', 'Not needed'] as const
export type TaskState = (typeof TASK_STATES)[number]

/** Something that the company has to file, pay or hold by a day. People are ids, empty for nobody. */
export interface ComplianceTask {
  id: string
  /** the obligation it came from: "OB-012"; empty for one of its own */
  rid: string
  /** ends with " · " and the period where it comes back */
  t: string
  /** the area */
  cat: string
  owner: string
  /** moved off weekends and holidays already */
  due: string
  /** the day from which the work can start */
  opens?: string
  st: TaskState
  doneOn: string
  doneBy: string
  createdBy: string
  /** was pending when the company began to use this */
  backlog: boolean
  /** the period it covers, as people read it */
  per: string
  note: string
  /** a link or a reference */
  proof: string
  /** what was paid, in taka */
  amt?: number | undefined
  details: string
  /** places of the guide's steps that are ticked */
  sd: number[]
}

export const isTaskOpen = ({ st }: Pick<ComplianceTask, 'st'>) => st !== 'Done' && st !== 'Not needed'

/** "Monthly salary" of "Monthly salary · Jan 2026" */
export const taskName = (title: string) => title.split(' · ')[0] as string

export const TASK_STATUS = {
  backlog: { t: 'Backlog', rank: 0 },
  late: { t: 'Late', rank: 1 },
  soon: { t: 'Due soon', rank: 2 },
  upcoming: { t: 'Upcoming', rank: 3 },
  later: { t: 'Later', rank: 4 },
  done: { t: 'Done', rank: 5 },
  na: { t: 'Not needed', rank: 6 },
}
export type TaskStatus = keyof typeof TASK_STATUS

type Judged = Pick<ComplianceTask, 'st' | 'backlog' | 'due'>

export function taskStatus(task: Judged, today: string): TaskStatus {
  if (task.st === 'Done') return 'done'
  if (task.st === 'Not needed') return 'na'
  if (task.backlog) return 'backlog'
  const days = daysUntil(task.due, today)
  if (days < 0) return 'late'
  if (days <= 7) return 'soon'
  return days <= 30 ? 'upcoming' : 'later'
}

/** Late, or missed before the company began here. */
export const isBehind = (task: Judged, today: string) => ['late', 'backlog'].includes(taskStatus(task, today))

/** Far away where there is no day. */
export const daysUntil = (day: string, today: string) => (day ? daysBetween(today, day) : 9999)

export function countTaskStatuses(tasks: Judged[], today: string) {
  const counts = Object.fromEntries(Object.keys(TASK_STATUS).map(key => [key, 0])) as Record<
    TaskStatus,
    number
  >
  for (const task of tasks) counts[taskStatus(task, today)]++
  return counts
}

export const byDue = (one: Pick<ComplianceTask, 'due'>, other: Pick<ComplianceTask, 'due'>) =>
  one.due < other.due ? -1 : one.due > other.due ? 1 : 0
