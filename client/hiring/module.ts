import { BriefcaseBusiness } from 'lucide-react'
import { RUNS_HIRING } from '../../model/hiring/rights'
import type { ClientModule } from '../core/client-module'
import { MANAGES_HIRING, MEETS_APPLICANTS } from './needs'

export const hiring: ClientModule = {
  name: 'hiring',
  pages: {
    hiring: { may: { area: 'hiring', module: 'hiring' } },
    'hiring.candidate': {
      load: () => import('./applications/application-page').then(({ ApplicationPage }) => ApplicationPage),
    },
    'hiring.candidates': {
      load: () => import('./candidates/candidates-page').then(({ CandidatesPage }) => CandidatesPage),
    },
    'hiring.job': {
      keepsStill: true,
      fillsWindow: true,
      load: () => import('./editor/job-page').then(({ JobPage }) => JobPage),
    },
    'hiring.careers': {
      may: RUNS_HIRING,
      keepsStill: true,
      load: () => import('./careers/careers-page').then(({ CareersPage }) => CareersPage),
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
        { at: 2, id: 'h-jobs', label: 'Jobs', page: 'hiring.jobs', need: MANAGES_HIRING },
        { at: 6, id: 'h-careers', label: 'Careers page', page: 'hiring.careers', need: MANAGES_HIRING },
        { at: 4, id: 'h-calls', label: 'Interviews', page: 'hiring.interviews', need: MEETS_APPLICANTS },
        { at: 3, id: 'h-cands', label: 'Candidates', page: 'hiring.candidates', need: MANAGES_HIRING },
      ],
    },
  ],
  subpages: {
    'hiring.candidate': {
      ...{ under: 'hiring.candidates', detail: 'Candidate', noun: 'the applicant', need: MEETS_APPLICANTS },
    },
    'hiring.job': { under: 'hiring.jobs', detail: 'Job', noun: 'the job', need: MANAGES_HIRING },
  },
}
