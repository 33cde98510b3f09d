import type { TestStep } from '../../../model/hiring/steps'
import type { Applicant } from './applicants'
import { reaching, type Stage } from './shares'

/** From beginning an application to staying; with a stage for each test where it is about one job. */
export const stagesOf = (applicants: Applicant[], tests: Pick<TestStep, 'id' | 't'>[] = []): Stage[] =>
  reaching(applicants, [
    ['started', 'Started', () => true],
    ['submitted', 'Submitted', ({ submittedAt }) => submittedAt !== ''],
    ...tests.map(({ id, t }): [string, string, (applicant: Applicant) => boolean] => [
      `step:${id}`,
      t,
      ({ failed }) => !failed.some(test => test.id === id),
    ]),
    ['passed', 'Passed', ({ hasPassed }) => hasPassed],
    ['reviewed', 'Reviewed', isReviewed],
    ['approved', 'Approved', ({ status }) => status === 'approved'],
    ['joined', 'Joined', ({ hasJoined }) => hasJoined],
    ['probation', 'Past probation', ({ hasStayed }) => hasStayed],
  ])

/** Somebody scored it, took it further or decided. */
const isReviewed = ({ reviews, status, decidedBy }: Applicant) =>
  reviews > 0 || status === 'in_review' || decidedBy !== ''
