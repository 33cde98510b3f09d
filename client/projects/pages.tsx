import { type ComponentType, lazy } from 'react'
import type { Params } from './page-params'

export interface ProjectsPageProps {
  params: Params
  /** in place; without any, all of them go */
  setParams(next?: Record<string, string | undefined>): void
}

/** What draws each page below the header that all of them share. */
const LOAD: Record<string, () => Promise<ComponentType<ProjectsPageProps>>> = {
  'projects.mywork': () => import('./my-work/my-work-page').then(({ MyWorkPage }) => MyWorkPage),
  'projects.issues': () => import('./items/items-page').then(({ ItemsPage }) => ItemsPage),
  'projects.calendar': () => import('./calendar/calendar-page').then(({ CalendarPage }) => CalendarPage),
  'projects.insights': () => import('./insights/insights-page').then(({ InsightsPage }) => InsightsPage),
  'projects.settings': () =>
    import('./settings/teams-and-labels-page').then(({ TeamsAndLabelsPage }) => TeamsAndLabelsPage),
  'projects.list': () => import('./portfolio/projects-page').then(({ ProjectsPage }) => ProjectsPage),
  'projects.project': () => import('./portfolio/project-page').then(({ ProjectPage }) => ProjectPage),
  'projects.goals': () => import('./portfolio/goals-page').then(({ GoalsPage }) => GoalsPage),
  'projects.issue': () => import('./item/item-route').then(({ ItemRoute }) => ItemRoute),
}

const pages = new Map(
  Object.entries(LOAD).map(([page, load]) => [
    page,
    lazy(() => load().then(Content => ({ default: Content }))),
  ]),
)

/** A key that names no page leads to My work. */
export const pageContent = (page: string) => pages.get(page) ?? pages.get('projects.mywork')
