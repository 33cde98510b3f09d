/*
 * Joins the incentive code into the one `Module` object that describes it to the kernel: methods,
 * record kinds, jobs, sample and notifications. `boot` and `badges` are functions of a call, so
 * they are worked out for whoever makes it. Several strings here are shared with other code and
 * must change together: `askAbout` sends the kind 'review' with the event 'incentives.asked',
 * which is the path to its label under `notifies`.
 */
import { IN_INCENTIVES } from '../../model/incentives/rights'
import type { Module } from '../kernel/module'
import { isShown } from './earners/is-shown'
import { Switches } from './earners/switches'
import { methods } from './methods'
import { questionsToAnswer } from './questions/ask'
import { Questions } from './questions/question-records'
import { sampleIncentives } from './sample'
import { needScheme, Schemes, Versions } from './schemes/scheme-records'
import { checkSeesStatement } from './sight'
import { skills } from './skills'
import { tellTotals } from './statements/approve-month'
import { Entries } from './statements/entry-records'
import { ApprovedMonths, FixedStatements } from './statements/month-records'
import { owesIncentives, unpaidStatements } from './statements/unpaid-statements'

export const incentives: Module = {
  name: 'incentives',
  methods,
  kinds: [Schemes, Versions, Switches, Entries, ApprovedMonths, FixedStatements, Questions],
  jobs: [tellTotals],
  skills,
  sample: [sampleIncentives],
  meetings: {
    scheme: { openedBy: 'inc.scheme.get', need: needScheme },
    statement: {
      openedBy: 'inc.statement',
      // The key is a month and a person's id joined by a dot: '2025-03.p7' splits into '2025-03'
      // and 'p7', and the second is checked. A key without a dot gives the check an empty id
      // instead of undefined.
      need: (call, monthAndPerson) => checkSeesStatement(call, monthAndPerson.split('.')[1] ?? ''),
    },
  },
  boot: call => ({ incentives: { show: isShown(call) } }),
  // Counts open questions from others for an owner and is 0 for everybody else. The key is the
  // same string that `askAbout` sends as its link.
  badges: call => ({ 'incentives.disputes': questionsToAnswer(call) }),
  dues: unpaidStatements,
  owes: owesIncentives,
  reports: { 'incentives.month': 'Incentives', 'incentives.statement': 'Incentive statement' },
  notifies: {
    general: { 'incentives.rules': { label: 'An incentive scheme of yours changes', may: IN_INCENTIVES } },
    review: {
      'incentives.asked': {
        label: 'Somebody asks about their incentives',
        may: { ...IN_INCENTIVES, role: 'owner' },
      },
    },
    decision: {
      'incentives.approved': { label: 'Your incentives for a month are approved', may: IN_INCENTIVES },
      'incentives.unpaid': { label: 'Your incentives aren’t paid yet after all', may: IN_INCENTIVES },
      'incentives.answered': { label: 'An owner answers your question about incentives', may: IN_INCENTIVES },
    },
  },
}
