import type { TestStep } from '../../../model/hiring/steps'
import type { Applicant } from './applicants'
import { reaching, type Stage } from './shares'

/**
 * From beginning an application to staying; with a stage for each test where it is about one job. Whoever was hired got
 * past the tests, whatever their marks.
 */
export const stagesOf = (applicants: Applicant[], tests: Pick<TestStep, 'id' | 't'>[] = []): Stage[] =>
  reaching(applicants, [
    ['started', 'Started', () => true],
    ['submitted', 'Submitted', ({ submittedAt }) => submittedAt !== ''],
    ...tests.map(({ id, t }): [string, string, (applicant: Applicant) => boolean] => [
      `step:${id}`,
      t,
      applicant => isHired(applicant) || !applicant.failed.some(test => test.id === id),
    ]),
    ['passed', 'Passed', applicant => isHired(applicant) || applicant.hasPassed],
    ['reviewed', 'Reviewed', isReviewed],
    ['approved', 'Approved', isHired],
    ['joined', 'Joined', ({ hasJoined }) => hasJoined],
    ['probation', 'Past probation', ({ hasStayed }) => hasStayed],
  ])

const isHired = ({ status }: Applicant) => status === 'approved'

/** Somebody scored it, took it further or decided. */
const isReviewed = ({ reviews, status, decidedBy }: Applicant) =>
  reviews > 0 || status === 'in_review' || decidedBy !== ''
