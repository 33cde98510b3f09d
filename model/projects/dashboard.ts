import type { Priority, StateCategory } from './work'

export const DASHBOARD_SCOPES = ['me', 'team', 'company'] as const
export type DashboardScope = (typeof DASHBOARD_SCOPES)[number]

/** How the work of some people goes. Each count is the length of the list that its tile opens. */
export interface WorkDashboard {
  counts: {
    open: number
    overdue: number
    /** due within the next 7 days */
    week: number
    done7: number
    done7prev: number
    waiting: number
    urgent: number
    unassigned: number
    high: number
  }
  weekly: { week: string; added: number; done: number }[]
  states: { cat: StateCategory; n: number }[]
  priority: { priority: Priority; n: number }[]
  people: {
    id: string
    name: string
    open: number
    overdue: number
    done14: number
    /** in the next three weeks */
    leave: { from: string; to: string }[]
  }[]
  unassigned: number
  overdue: { id: string; key: string; title: string; due: string; assignee: string }[]
  /** in progress, and nobody touched it for 10 days */
  stale: { id: string; key: string; title: string; days: number; assignee: string }[]
}
