import type { TestStep } from '../../../model/hiring/steps'
import { type Applicant, type Hire, isHired } from './applicants'
import { reaching, type Stage } from './shares'

/**
 * From beginning an application to being chosen; with a stage for each test where it is about one job. Whoever was hired got
 * past the tests, whatever their marks.
 */
export const stagesOf = (applicants: Applicant[], tests: Pick<TestStep, 'id' | 't'>[] = []): Stage[] =>
  reaching(applicants, [
    ['started', 'Started', () => true],
    ['submitted', 'Submitted', isSent],
    ...tests.map(({ id, t }): [string, string, (applicant: Applicant) => boolean] => [
      `step:${id}`,
      t,
      applicant => isHired(applicant) || !applicant.failed.some(test => test.id === id),
    ]),
    ['passed', 'Passed', applicant => isHired(applicant) || applicant.hasPassed],
    ['reviewed', 'Reviewed', isReviewed],
  ])

/** And from there to staying. */
export const lastStagesOf = (hires: Hire[]): Stage[] =>
  reaching(
    hires.filter(({ applicant }) => isSent(applicant) && isReviewed(applicant)),
    [
      ['approved', 'Approved', () => true],
      ['joined', 'Joined', ({ hasJoined }) => hasJoined],
      ['probation', 'Past probation', ({ hasStayed }) => hasStayed],
    ],
  )

const isSent = ({ submittedAt }: Applicant) => submittedAt !== ''

/** Somebody scored it, took it further or decided. */
const isReviewed = ({ reviews, status, decidedBy }: Applicant) =>
  reviews > 0 || status === 'in_review' || decidedBy !== ''
