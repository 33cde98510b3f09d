import type { RichDoc } from '../rich/rich-doc'
import type { StoredFile, WorkActivity } from './item'

export const PROJECT_STATUS_LABELS = {
  planned: 'Planned',
  started: 'In progress',
  paused: 'Paused',
  done: 'Done',
  canceled: 'Cancelled',
} as const
export type ProjectStatus = keyof typeof PROJECT_STATUS_LABELS

export const HEALTH_VALUES = ['on_track', 'at_risk', 'off_track'] as const
export type Health = (typeof HEALTH_VALUES)[number]
export const HEALTH_LABELS: Record<Health, string> = {
  on_track: 'On track',
  at_risk: 'At risk',
  off_track: 'Off track',
}
export const NO_UPDATE = 'No update yet'

/** Work of any team toward one outcome by a date. */
export interface Project {
  id: string
  name: string
  /** what "done" looks like, in a line */
  summary: string
  status: ProjectStatus
  /** as the latest update says; empty before the first */
  health: Health | ''
  start: string
  target: string
  createdAt: string
  /** per cent of its items done */
  progress: number
  done: number
  total: number
  /** open items past their date */
  late: number
  /** when the latest update was posted, or empty */
  lastUpdate: string
  archived: boolean
  teamId: string
  leadId: string
  goalId: string
  members: string[]
  color: string
}

/** A checkpoint on a project's way. */
export interface Milestone {
  id: string
  projectId: string
  name: string
  target: string
  progress: number
  done: number
  total: number
}

export interface ProjectDetail extends Project {
  doc?: RichDoc | undefined
  /** an older plain text in place of `doc` */
  about: string
  canManage: boolean
  canDelete: boolean
  canPost: boolean
  milestones: Milestone[]
  /** newest first */
  updates: ProjectUpdate[]
  activity: WorkActivity[]
  burnup: BurnupPoint[]
  /** the first that are open past their date */
  lateItems: { id: string; key: string; title: string; due: string; assigneeName: string }[]
}

export interface ProjectUpdate {
  id: string
  health: Health
  authorId: string
  authorName: string
  at: string
  body: string
  files: StoredFile[]
  /** how things stood when it was posted, and what had changed since the update before */
  snapshot?: { progress: number; diff: string } | undefined
}

/** Items made and done by the end of a week, named by its Monday. */
export interface BurnupPoint {
  week: string
  scope: number
  done: number
}

export interface ProjectSave {
  id?: string | undefined
  name?: string | undefined
  summary?: string | undefined
  teamId?: string | undefined
  leadId?: string | undefined
  start?: string | undefined
  target?: string | undefined
  goalId?: string | undefined
  color?: string | undefined
  status?: ProjectStatus | undefined
  archived?: boolean | undefined
  doc?: RichDoc | undefined
}

export interface MilestoneSave {
  id?: string | undefined
  projectId: string
  name: string
  target: string
}

export const GOAL_STATUSES = ['active', 'done', 'dropped'] as const
export type GoalStatus = (typeof GOAL_STATUSES)[number]

/** What the company aims for by a date: a number, or the work of the projects that lead there. */
export interface Goal {
  id: string
  name: string
  about: string
  ownerId: string
  target: string
  status: GoalStatus
  /** by a number; else by its projects' work */
  measured: boolean
  metric: string
  from: number | null
  to: number | null
  now: number | null
  progress: number
  /** per cent of its time gone; null where that can't be told */
  expected: number | null
}

export interface GoalSave {
  id?: string | undefined
  name?: string | undefined
  about?: string | undefined
  ownerId?: string | undefined
  target?: string | undefined
  status?: GoalStatus | undefined
  metric?: string | undefined
  from?: number | null | undefined
  to?: number | null | undefined
  now?: number | null | undefined
}
