/*
 * Ties the grade methods of a job to the functions that do the work, with the right and the
 * arguments each one needs. Those that write answer with the grade read again afterwards, so the
 * caller gets the stored result.
 */
import { z } from 'zod'
import type { JobGradeMethods } from '../../../model/grades/job-grade'
import { RUNS_GRADES } from '../../../model/grades/rights'
import { IN_HIRING } from '../../../model/hiring/rights'
import { jobGrade, reviewOffer, setJobGrade } from '../../grades'
import { as, id } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { payChecked } from '../applications/promised-grade'
import { editableJob } from './job-view'

const job = id('job')
const code = z.string().max(20)
/**
 * The offer may be null but can't be left out; a number must be whole, from 0 to 100,000,000.
 */
const GRADE = z.object({
  ...{ from: code, to: code, reason: z.string().max(500) },
  offer: z.number().int().min(0).max(1e8).nullable(),
})

export const gradeMethods: MethodsOf<JobGradeMethods> = {
  'grades.job.get': read({
    title: "See a job's grade",
    may: IN_HIRING,
    takes: [job],
    // editableJob comes first, so whoever may not change the job is refused before its grade is
    // read.
    run: (call, id) => jobGrade(call, editableJob(call, id).id),
  }),
  'grades.job.set': change({
    title: 'Put a job on a grade, with an offer',
    may: IN_HIRING,
    takes: [job, as('grade', GRADE)],
    run(call, id, grade) {
      setJobGrade(call, editableJob(call, id), grade)
      return jobGrade(call, id)
    },
  }),
  'grades.job.review': change({
    title: 'Check why an offer is outside its band',
    may: RUNS_GRADES,
    takes: [job, as('revision seen', z.int())],
    // Access rests on RUNS_GRADES here, where the other methods go through editableJob.
    run(call, id, seen) {
      reviewOffer(call, id, seen)
      payChecked(call, id)
      return jobGrade(call, id)
    },
  }),
}
