import { IN_HIRING } from '../../model/hiring/rights'
import type { Module } from '../kernel/module'
import { AnswerSheets } from './applications/answer-sheets'
import { Applications } from './applications/applications'
import { turnDownShare } from './applications/decide'
import { forgetHired } from './applications/forget-hired'
import { removeShare } from './applications/remove-applicants'
import { clearOut, clearShare } from './applications/retention'
import { Reviews } from './applications/reviews'
import { Trail } from './applications/trail'
import { planTurnDown, turnDownLater } from './applications/turn-down-later'
import { Calls } from './calls/calls'
import { relistSites, Sites } from './careers/site'
import { Contracts, ContractVersions } from './contracts/contracts'
import { SentContracts } from './contracts/sent-contracts'
import { JobEditions } from './jobs/editions'
import { jobsToHandOver } from './jobs/hand-over'
import { Jobs } from './jobs/jobs'
import { Links, Visits } from './links/links'
import { methods } from './methods'
import { CountedAnswers, countEarlierAnswers } from './numbers/counted-answers'
import { hiredInYear } from './numbers/year'
import { hiringOpenTo } from './open-to'
import { applicantSearch, jobSearch } from './search'
import { skills } from './skills'

export const hiring: Module = {
  name: 'hiring',
  methods,
  kinds: [
    ...[Jobs, JobEditions, Links, Visits, Sites],
    ...[Applications, AnswerSheets, Reviews, Trail, Calls, CountedAnswers],
    ...[Contracts, ContractVersions, SentContracts],
  ],
  jobs: [removeShare, turnDownShare, turnDownLater, clearOut, clearShare],
  on: {
    'application.sent': planTurnDown,
    'person.erased': forgetHired,
  },
  catchUp: { 'hiring.countedAnswers': countEarlierAnswers },
  boot: hiringOpenTo,
  search: [applicantSearch, jobSearch],
  skills,
  year: hiredInYear,
  relist: relistSites,
  notifies: {
    hiring: {
      'hiring.applied': { label: 'Somebody applies for a job of yours', may: IN_HIRING },
      'hiring.withdrawn': { label: 'Somebody withdraws their application', may: IN_HIRING },
    },
  },
  handOvers: [jobsToHandOver],
  meetings: {
    candidate: { openedBy: 'hiring.app.get', need: (call, id) => call.seen(Applications).need(id) },
    job: { openedBy: 'hiring.job.get', need: (call, id) => call.seen(Jobs).need(id) },
  },
  reports: { 'hiring.candidates': 'Candidates', 'hiring.analytics': 'Hiring analytics' },
}
