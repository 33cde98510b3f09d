/*
 * Declares what hiring adds to the client: its pages, its entries in the navigation, the detail
 * pages below them and what search can find. Nothing is drawn here; the shell gets one object and
 * reads the parts it needs. Pages are tied together by their string names, so renaming one means
 * changing it in each of these parts, and in the tours keyed by the same name.
 */
import { BriefcaseBusiness, UserRoundSearch } from 'lucide-react'
import { RUNS_HIRING } from '../../model/hiring/rights'
import type { ClientModule } from '../core/client-module'
import { MANAGES_HIRING, MEETS_APPLICANTS, OPENS_APPLICANTS, OPENS_JOBS } from './needs'

/**
 * The needs are functions of the person and the boot data, not fixed flags. The parent entry asks
 * for the wider `MEETS_APPLICANTS`, since somebody who is only on a panel must still reach
 * Interviews below it, while its other children ask for `MANAGES_HIRING`.
 */
export const hiring: ClientModule = {
  name: 'hiring',
  pages: {
    hiring: {
      may: { area: 'hiring', module: 'hiring' },
      // Each page is imported only when `load` is called, which keeps its code out of the first
      // download. The `then` picks the named export, so the promise yields the component itself
      // and not the module.
      load: () => import('./home/hiring-home').then(({ HiringHome }) => HiringHome),
    },
    'hiring.analytics': {
      load: () =>
        import('./analytics/hiring-analytics-page').then(({ HiringAnalyticsPage }) => HiringAnalyticsPage),
    },
    'hiring.candidate': {
      // Its subpage asks for `OPENS_APPLICANTS`, which is wider than the need of the Candidates
      // list it sits under: somebody for whom only `hosts` is set meets the first and not the
      // second.
      load: () => import('./applications/application-page').then(({ ApplicationPage }) => ApplicationPage),
    },
    'hiring.candidates': {
      load: () => import('./candidates/candidates-page').then(({ CandidatesPage }) => CandidatesPage),
    },
    'hiring.job': {
      keepsStill: true,
      fillsWindow: true,
      load: () => import('./editor/job-editor-loader').then(({ JobEditorLoader }) => JobEditorLoader),
    },
    'hiring.careers': {
      may: RUNS_HIRING,
      keepsStill: true,
      // Here `may` asks for the right to run hiring, while the menu entry asks for
      // `MANAGES_HIRING`, which also takes in those who manage or review a single job.
      load: () =>
        import('./careers/careers-settings-page').then(({ CareersSettingsPage }) => CareersSettingsPage),
    },
    'hiring.interviews': {
      load: () => import('./calls/interviews-page').then(({ InterviewsPage }) => InterviewsPage),
    },
    'hiring.jobs': { load: () => import('./jobs/jobs-page').then(({ JobsPage }) => JobsPage) },
  },
  navigation: [
    {
      section: 'Talent',
      at: 1,
      id: 'hiring',
      label: 'Hiring',
      icon: BriefcaseBusiness,
      desc: 'Jobs, applicants, interviews and analytics',
      need: MEETS_APPLICANTS,
      children: [
        { at: 1, id: 'h-home', label: 'Overview', page: 'hiring.home', need: MANAGES_HIRING },
        { at: 2, id: 'h-jobs', label: 'Jobs', page: 'hiring.jobs', need: MANAGES_HIRING },
        { at: 3, id: 'h-cands', label: 'Candidates', page: 'hiring.candidates', need: MANAGES_HIRING },
        { at: 4, id: 'h-calls', label: 'Interviews', page: 'hiring.interviews', need: MEETS_APPLICANTS },
        { at: 5, id: 'h-analytics', label: 'Analytics', page: 'hiring.analytics', need: MANAGES_HIRING },
        { at: 6, id: 'h-careers', label: 'Careers page', page: 'hiring.careers', need: MANAGES_HIRING },
      ],
    },
  ],
  subpages: {
    'hiring.candidate': {
      ...{ under: 'hiring.candidates', detail: 'Applicant', noun: 'the applicant', need: OPENS_APPLICANTS },
      found: { icon: UserRoundSearch, tone: 'violet' },
    },
    'hiring.job': {
      ...{ under: 'hiring.jobs', detail: 'Job', noun: 'the job', need: MANAGES_HIRING },
      found: { icon: BriefcaseBusiness, tone: 'good' },
    },
  },
  search: {
    actions: [
      {
        ...{ at: 8, label: 'New job', words: 'hire recruit vacancy opening hiring', need: OPENS_JOBS },
        ...{ page: 'hiring.jobs', params: { new: '1' } },
      },
      {
        ...{ at: 9, label: 'Review applications', words: 'candidates applicants hiring' },
        ...{ page: 'hiring.candidates', params: { status: 'open' }, need: MANAGES_HIRING },
      },
    ],
    pages: [
      { at: 70, label: 'Hiring', words: 'recruitment overview', page: 'hiring.home' },
      { at: 71, label: 'Jobs', words: 'hiring vacancies openings', page: 'hiring.jobs' },
      { at: 72, label: 'Candidates', words: 'hiring applicants applications', page: 'hiring.candidates' },
      { at: 73, label: 'Interviews', words: 'hiring live calls', page: 'hiring.interviews' },
      { at: 74, label: 'Hiring analytics', words: 'funnel sources numbers', page: 'hiring.analytics' },
      { at: 75, label: 'Careers page', words: 'hiring site', page: 'hiring.careers' },
    ],
  },
}
