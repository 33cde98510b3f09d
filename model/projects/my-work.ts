import type { WaitingAct } from '../waiting'

/** Everything that waits for one person, from every module. */
export interface MyWorkAnswer {
  items: MyWorkTask[]
  waiting: WaitingCard[]
}

const TASK_SOURCES = [
  'projects',
  'compliance',
  'onboarding',
  'hiring',
  'time',
  'checkin',
  'leads',
  'notices',
] as const
type TaskSource = (typeof TASK_SOURCES)[number]

/** Something to do; it opens where it lives, and leaves the list once it's finished there. */
export interface MyWorkTask {
  source: TaskSource
  id: string
  /** of a work item */
  key?: string | undefined
  title: string
  due: string
  /** the moment at which it happens, for what is set at a time */
  when: string
  /** in its module's words */
  status: string
  page: string
  params: Record<string, string>
}

/** A decision that waits, or anything else that wants a look. */
export interface WaitingCard {
  key: string
  icon: string
  tone: string
  text: string
  /** on the button that leads to the page */
  verb: string
  page: string
  params: Record<string, string>
  /** what decides it on the spot */
  act?: WaitingAct | undefined
  urgent?: boolean | undefined
  /** the day by which it wants an answer, if any */
  due?: string | undefined
  /** how many things it stands for, where it isn't one */
  count?: number
}

/** The person's own week on Home, and the projects that need a look. */
export interface ProjectsHome {
  empty: boolean
  mine: { overdue: number; today: number; week: number; doing: number; done7: number }
  risk: {
    id: string
    name: string
    progress: number
    late: number
    target: string
    health: 'on_track' | 'at_risk' | 'off_track' | ''
  }[]
}
