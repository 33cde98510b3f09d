/*
 * Gathers hiring's callable methods in one table and declares those for jobs here. The methods
 * that save a job, copy it or change its state hand the job that comes out to jobView, so that
 * their answer has the shape of an opened job; archiving and deleting pass on what their own
 * function returns. `may` is the first gate, and the functions in jobs/ look at the single job
 * after that.
 */
import { z } from 'zod'
import type { HiringMethods } from '../../model/hiring/methods'
import { IN_HIRING, RUNS_HIRING } from '../../model/hiring/rights'
import { as, flag, id } from '../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { checkRight } from '../kernel/rights'
import { applicationMethods } from './applications/methods'
import { callMethods } from './calls/methods'
import { contractHelpMethods } from './contracts/help/methods'
import { joinContractMethods } from './contracts/join-methods'
import { contractMethods } from './contracts/methods'
import { gradeMethods } from './jobs/grade-methods'
import { JOB } from './jobs/job-shape'
import { archiveJob, closeJob, pauseJob, publishJob, removeJob } from './jobs/job-states'
import { hiringTeam, jobList, jobView } from './jobs/job-view'
import { Jobs } from './jobs/jobs'
import { copyJob, saveJob } from './jobs/save-job'
import { linkMethods } from './links/methods'
import { numbersMethods } from './numbers/methods'
import { ROLE_LIBRARY } from './roles/library'

const job = id('job')

/**
 * Names must differ across the tables spread in here: of two entries with one name the later would
 * silently replace the earlier.
 */
export const methods: MethodsOf<HiringMethods> = {
  ...linkMethods,
  ...callMethods,
  ...applicationMethods,
  ...contractMethods,
  ...contractHelpMethods,
  ...joinContractMethods,
  ...gradeMethods,
  ...numbersMethods,
  'hiring.jobs': read({ title: 'See the jobs', may: IN_HIRING, takes: [], run: jobList }),
  'hiring.team': read({
    title: 'See who can take part in hiring',
    may: IN_HIRING,
    takes: [],
    run: hiringTeam,
  }),
  'hiring.templates': read({
    title: 'See the role library',
    may: IN_HIRING,
    takes: [],
    run: () => ROLE_LIBRARY,
  }),
  'hiring.job.get': read({
    title: 'Open a job',
    may: IN_HIRING,
    takes: [job],
    // `seen` narrows the jobs to those that the caller may see before the id is looked up.
    run: (call, id) => jobView(call, call.seen(Jobs).need(id)),
  }),
  'hiring.job.save': change({
    title: 'Write a job',
    may: IN_HIRING,
    takes: [as('job', JOB)],
    run(call, job) {
      // One method both makes and edits, and `may` can't tell the two apart. Without an id it's a
      // new job, which takes the stronger right; with one, saveJob asks editableJob.
      if (!job.id) checkRight(call, RUNS_HIRING)
      return jobView(call, saveJob(call, job))
    },
  }),
  'hiring.job.publish': change({
    title: 'Open a job for applications',
    may: IN_HIRING,
    takes: [job],
    run: (call, id) => jobView(call, publishJob(call, id)),
  }),
  'hiring.job.pause': change({
    title: 'Pause a job',
    may: IN_HIRING,
    takes: [job],
    run: (call, id) => jobView(call, pauseJob(call, id)),
  }),
  'hiring.job.close': change({
    title: 'Close a job',
    may: IN_HIRING,
    takes: [job],
    run: (call, id) => jobView(call, closeJob(call, id)),
  }),
  'hiring.job.duplicate': change({
    title: 'Copy a job',
    may: RUNS_HIRING,
    takes: [job],
    // A copy is a new job, so `may` asks for the right that saving without an id checks by hand.
    run: (call, id) => jobView(call, copyJob(call, id)),
  }),
  'hiring.job.archive': change({
    title: 'Archive a job, or bring it back',
    may: IN_HIRING,
    takes: [job, flag('archived')],
    run: archiveJob,
  }),
  'hiring.job.remove': danger({
    title: 'Delete a job',
    may: IN_HIRING,
    takes: [job, as('options', z.object({ withApplicants: z.boolean() }))],
    // `withApplicants` has no default in the shape above: whoever deletes a job has to say yes or
    // no to it.
    run: (call, id, { withApplicants }) => removeJob(call, id, withApplicants),
  }),
}
