import { OPEN_STATES } from '../../../model/hiring/application'
import { isCallStep, type JobStep } from '../../../model/hiring/steps'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Applications } from '../applications/applications'
import { mayHire } from './job-view'
import { Jobs } from './jobs'
import { tellManager } from './tell-manager'

/** Nobody but its hiring manager decides on a job's applicants: whoever leaves gives theirs to somebody else. */
export const jobsToHandOver = {
  key: 'hiring.jobs',
  label: 'Jobs they hire for',
  count: (call: ReadCall, person: string) => jobsOf(call, person).length,
  takers: mayHire,
  pass(call: ChangeCall, from: string, to: string) {
    const passed = jobsOf(call, from).map(({ id, reviewers, steps }) =>
      call.records(Jobs).change(id, {
        managerId: to,
        reviewers: reviewers.filter(one => one !== to),
        steps: steps.map(step => withoutOne(step, from, to)),
      }),
    )
    tellManager(call, to, passed)
  },
}

/** Whoever takes the job over also sits on the panels of its calls. */
const withoutOne = (step: JobStep, from: string, to: string): JobStep =>
  isCallStep(step) && step.panel?.includes(from)
    ? { ...step, panel: [...new Set(step.panel.map(one => (one === from ? to : one)))] }
    : step

/** Those that run, and closed ones whose applicants still wait. */
const jobsOf = (call: ReadCall, managerId: string) =>
  call
    .records(Jobs)
    .find({ managerId })
    .filter(
      ({ id, status }) =>
        status !== 'closed' || call.records(Applications).count({ job: id, status: { in: OPEN_STATES } }) > 0,
    )
