import { IN_HIRING } from '../../model/hiring/rights'
import type { Module } from '../kernel/module'
import { AnswerSheets } from './applications/answer-sheets'
import { Applications } from './applications/applications'
import { removeShare } from './applications/remove-applicants'
import { Reviews } from './applications/reviews'
import { Trail } from './applications/trail'
import { Calls } from './calls/calls'
import { relistSites, Sites } from './careers/site'
import { Contracts, ContractVersions } from './contracts/contracts'
import { SentContracts } from './contracts/sent-contracts'
import { JobEditions } from './jobs/editions'
import { jobsToHandOver } from './jobs/hand-over'
import { Jobs } from './jobs/jobs'
import { Links, Visits } from './links/links'
import { methods } from './methods'
import { hiringOpenTo } from './open-to'

export const hiring: Module = {
  name: 'hiring',
  methods,
  kinds: [
    ...[Jobs, JobEditions, Links, Visits, Sites],
    ...[Applications, AnswerSheets, Reviews, Trail, Calls],
    ...[Contracts, ContractVersions, SentContracts],
  ],
  jobs: [removeShare],
  boot: hiringOpenTo,
  relist: relistSites,
  notifies: {
    hiring: {
      'hiring.applied': { label: 'Somebody applies for a job of yours', may: IN_HIRING },
      'hiring.withdrawn': { label: 'Somebody withdraws their application', may: IN_HIRING },
    },
  },
  handOvers: [jobsToHandOver],
}
