/*
 * Describes hiring to the kernel as one `Module` object: its records, methods, background jobs,
 * reactions to events, notifications and what it adds to search, badges and reports. Little is
 * worked out here; most entries name a function from the folders beside it, and the kernel decides
 * when to call it. What ties the entries together are their names. An event under `on`, a
 * notification or a method in `openedBy` is found by its text, so a renamed one must change at
 * both ends.
 */
import { IN_HIRING } from '../../model/hiring/rights'
import type { Module, NotifyEvent } from '../kernel/module'
import { AnswerSheets } from './applications/answer-sheets'
import { Applications } from './applications/applications'
import { turnDownShare } from './applications/decide'
import { eraseApplicantAgain } from './applications/erase-applicant'
import { eraseHired, eraseHiredBefore, forgetHired } from './applications/forget-hired'
import { shownInDownload } from './applications/in-downloads'
import { keepPromised, noteEarlierPromised } from './applications/promised-grade'
import { relistCandidates } from './applications/relist-candidates'
import { forgetEarlierRemoved, removeShare } from './applications/remove-applicants'
import { clearOut, clearShare } from './applications/retention'
import { Reviews } from './applications/reviews'
import { countToJudge } from './applications/to-judge'
import { Trail } from './applications/trail'
import { planTurnDown, turnDownLater } from './applications/turn-down-later'
import { endEarlierOffers, withdrawOfferTo } from './applications/withdraw-offer'
import { interviewTasks } from './calls/call-tasks'
import { Calls } from './calls/calls'
import { interviewsToHandOver, openTakenOver } from './calls/hand-over'
import { Invites } from './calls/invites'
import { relistSites, Sites } from './careers/site'
import { hearOfSignedContract } from './contracts/applicant-contracts'
import { beginContracts } from './contracts/begin'
import { Contracts, ContractVersions } from './contracts/contracts'
import { ContractHelps, forgetHelp } from './contracts/help/contract-helps'
import { readPart } from './contracts/help/read-part'
import { tellOfOutdatedLeader } from './contracts/outdated-leader'
import { ownLetter } from './contracts/own-letter'
import { sendContracts, withdrawAll } from './contracts/send-contracts'
import { SentContracts } from './contracts/sent-contracts'
import { applicationOfCopy, signedCopy } from './contracts/signed-copy'
import { hireOf } from './hire'
import { JobEditions } from './jobs/editions'
import { jobsToHandOver } from './jobs/hand-over'
import { Jobs } from './jobs/jobs'
import { Links, Visits } from './links/links'
import { methods } from './methods'
import { hiringAnalytics } from './numbers/analytics'
import { CountedAnswers, countEarlierAnswers } from './numbers/counted-answers'
import { hiredInYear } from './numbers/year'
import { hiringOpenTo } from './open-to'
import { applicantSearch, jobSearch } from './search'
import { applicantSkills } from './skills/applicant-skills'
import { forHiringTeam } from './skills/for-hiring-team'
import { jobSkills } from './skills/job-skills'
import { standingSkills } from './skills/standing-skills'
import { whereApplicantsStandSkills } from './skills/where-applicants-stand-skills'

/** Most people never meet an applicant: their settings offer them nothing of it. */
const TAKES_PART: Pick<NotifyEvent, 'may' | 'concerns'> = {
  may: IN_HIRING,
  // Asks whether the key is there, not what it holds: a `hiring` that is present but false would
  // still count. The same hiringOpenTo answers `boot`, so what the app opens to somebody and the
  // notifications offered to them rest on one decision.
  concerns: call => 'hiring' in hiringOpenTo(call),
}

/**
 * Several entries lean on code elsewhere. 'hiring.managed' stands under `assigned` because
 * tellManager sends it with that kind and that event. The two `meetings` look their record up
 * through `seen`, so a meeting leads nobody to an applicant or a job that they couldn't open
 * themselves. A new kind of record belongs in `kinds`, next to those it is used with. The arrow
 * around sendContracts drops its result, so that the listener gives nothing back.
 */
export const hiring: Module = {
  name: 'hiring',
  methods,
  // Asks the widest question, without a beginning, job or source, and throws the answer away. What
  // remains is what was kept on the way, such as the list of jobs behind listedJob, which later
  // and narrower questions can use as well. It runs as the person of the call, whose id is part of
  // the name that the figures are kept under.
  readAhead: call => void hiringAnalytics(call, {}, '', ''),
  kinds: [
    ...[Jobs, JobEditions, Links, Visits, Sites],
    ...[Applications, AnswerSheets, Reviews, Trail, Calls, Invites, CountedAnswers],
    ...[Contracts, ContractVersions, SentContracts, ContractHelps],
  ],
  jobs: [removeShare, turnDownShare, turnDownLater, clearOut, clearShare, signedCopy, readPart, forgetHelp],
  begin: beginContracts,
  erases: { applicant: eraseApplicantAgain },
  on: {
    'application.sent': planTurnDown,
    'person.joined': keepPromised,
    'person.uninvited': withdrawOfferTo,
    'person.erased': forgetHired,
    'person.forgetting': eraseHired,
    'person.left': tellOfOutdatedLeader,
    'application.approved': (call, hired) => void sendContracts(call, hired),
    'offer.withdrawn': withdrawAll,
    'signing.ended': hearOfSignedContract,
  },
  catchUp: {
    'hiring.countedAnswers': countEarlierAnswers,
    'hiring.takenOver': openTakenOver,
    'hiring.formerColleagues': eraseHiredBefore,
    'hiring.earlierRemoved': forgetEarlierRemoved,
    'hiring.deletedJoiners': endEarlierOffers,
    'hiring.promised': noteEarlierPromised,
  },
  boot: hiringOpenTo,
  search: [applicantSearch, jobSearch],
  skills: [
    ...jobSkills,
    // of an applicant who is only named, the first that takes one tells
    ...[...applicantSkills, ...standingSkills, ...whereApplicantsStandSkills].map(forHiringTeam),
  ],
  year: hiredInYear,
  hire: hireOf,
  ownLetter,
  opensPaper: applicationOfCopy,
  shownInDownload,
  tasks: interviewTasks,
  // Counted for the person of the call, so two colleagues can see different numbers. The key is
  // the same as that of the candidates report below.
  badges: call => ({ 'hiring.candidates': countToJudge(call) }),
  // One after the other in the same call: if relistSites throws, the candidates aren't relisted
  // either.
  relist(call) {
    relistSites(call)
    relistCandidates(call)
  },
  notifies: {
    assigned: {
      'hiring.managed': { label: 'You become the hiring manager of a job', ...TAKES_PART },
    },
    hiring: {
      'hiring.applied': { label: 'Somebody applies for a job of yours', ...TAKES_PART },
      'hiring.withdrawn': { label: 'Somebody withdraws their application', ...TAKES_PART },
      'hiring.contract': { label: 'A contract to be signed names somebody who has left', ...TAKES_PART },
    },
    interview: {
      'interview.booked': { label: 'You are to meet an applicant', ...TAKES_PART },
      'interview.moved': { label: 'An interview of yours is moved', ...TAKES_PART },
      'interview.cancelled': { label: 'An interview of yours is cancelled', ...TAKES_PART },
      'interview.confirmed': { label: 'An applicant says that they come', ...TAKES_PART, email: false },
      'interview.declined': {
        label: "An applicant can't come, or asks for another time",
        ...TAKES_PART,
      },
    },
  },
  handOvers: [jobsToHandOver, interviewsToHandOver],
  meetings: {
    candidate: { openedBy: 'hiring.app.get', need: (call, id) => call.seen(Applications).need(id) },
    job: { openedBy: 'hiring.job.get', need: (call, id) => call.seen(Jobs).need(id) },
  },
  reports: { 'hiring.candidates': 'Candidates', 'hiring.analytics': 'Hiring analytics' },
}
