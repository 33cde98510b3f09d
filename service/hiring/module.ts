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
import { hearOfSignedContract } from './contracts/applicant-contracts'
import { beginContracts } from './contracts/begin'
import { Contracts, ContractVersions } from './contracts/contracts'
import { sendContracts, withdrawAll } from './contracts/send-contracts'
import { SentContracts } from './contracts/sent-contracts'
import { signedCopy } from './contracts/signed-copy'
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
  jobs: [removeShare, turnDownShare, turnDownLater, clearOut, clearShare, signedCopy],
  begin: beginContracts,
  on: {
    'application.sent': planTurnDown,
    'person.erased': forgetHired,
    'application.approved': (call, hired) => void sendContracts(call, hired),
    'offer.withdrawn': withdrawAll,
    'signing.ended': hearOfSignedContract,
  },
  boot: hiringOpenTo,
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
  reports: { 'hiring.candidates': 'Candidates' },
}
