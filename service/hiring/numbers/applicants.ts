import { addDays, dayBegins, dayOfMoment, monthsAfter, todayBd } from '../../../model/dates'
import type { BegunIn } from '../../../model/hiring/analytics'
import type { ApplicantSource } from '../../../model/hiring/application'
import type { JobStep } from '../../../model/hiring/steps'
import { hasWorkedHere, type Person } from '../../../model/people/person'
import { LONG_AGO, staffStays } from '../../../model/people/staff-stays'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import type { Picked } from '../../kernel/store/records'
import { everyone } from '../../people'
import { Applications, type StoredApplication } from '../applications/applications'
import { type Passing, passingOf } from '../applications/passing'
import { type JobEdition, JobEditions } from '../jobs/editions'

/** An application with what figures ask of it. */
export interface Applicant extends ReturnType<typeof readApplication>, Passing {
  /** what it was asked to do */
  steps: JobStep[]
  /** sent, with every must-have and every mark */
  hasPassed: boolean
  /** hired, and has begun */
  hasJoined: boolean
  /** and was still here when the probation was over */
  hasStayed: boolean
  /** the probation is over, or they left in it */
  isKnown: boolean
}

export interface Asked extends BegunIn {
  job?: string | undefined
  source?: ApplicantSource | undefined
}

/** All that the caller sees of those who began in a period, as they stand today. */
export function applicantsOf(call: ReadCall, { from, to, job, source }: Asked): Applicant[] {
  const today = todayBd(call.now)
  const editionOf = remembered((id: string) => call.records(JobEditions).get(id))
  const { byId } = everyone(call)
  return call
    .seen(Applications)
    .pick({ job, source, startedAt: momentsOf({ from, to }) }, COUNTED)
    .flatMap(picked => {
      const application = readApplication(picked)
      const { personId, status, decidedAt } = application
      const edition = editionOf(application.edition)
      // its job was deleted, and it goes next
      if (!edition) return []
      const person = status === 'approved' ? byId.get(personId) : undefined
      // spread into a new object, so many fields would take five times as long
      return Object.assign(
        application,
        judged(application, edition),
        person ? standingOf(person, dayOfMoment(decidedAt), today) : NOT_HERE,
      )
    })
}

const COUNTED = [
  'job',
  'edition',
  'source',
  'link',
  'device',
  'status',
  'stage',
  'reached',
  'startedAt',
  'submittedAt',
  'decidedAt',
  'decidedBy',
  'dow',
  'hour',
  'knockedOut',
  'autoScore',
  'marks',
  'reviewScore',
  'reviews',
  'scoredBy',
  'personId',
] as const

function readApplication([
  id,
  job,
  edition,
  source,
  link,
  device,
  status,
  stage,
  reached,
  startedAt,
  submittedAt,
  decidedAt,
  decidedBy,
  dow,
  hour,
  knockedOut,
  autoScore,
  marks,
  reviewScore,
  reviews,
  scoredBy,
  personId,
]: Picked<StoredApplication, typeof COUNTED>) {
  return {
    id,
    job,
    edition,
    source,
    link,
    device,
    status,
    stage,
    reached,
    startedAt,
    submittedAt,
    decidedAt,
    decidedBy,
    dow,
    hour,
    knockedOut,
    autoScore,
    marks,
    reviewScore,
    reviews,
    scoredBy,
    personId,
  }
}

/** From the first moment of a day in Dhaka to the last one of another. */
export const momentsOf = ({ from = LONG_AGO, to }: BegunIn) => ({
  from: dayBegins(from),
  ...(to && { to: dayBegins(addDays(to, 1)) }),
})

export function judged(
  application: Pick<StoredApplication, 'submittedAt' | 'knockedOut' | 'marks'>,
  edition: Pick<JobEdition, 'steps' | 'settings'>,
) {
  const { steps } = edition
  // nothing is marked before
  if (!application.submittedAt) return { steps, ...UNMARKED }
  const passing = passingOf(application, edition)
  const hasPassed = !application.knockedOut && !passing.failed.length && !passing.isTooLow
  return { steps, ...passing, hasPassed }
}

const UNMARKED = { scores: {}, failed: [], isTooLow: false, hasPassed: false }

const NOT_HERE = { hasJoined: false, hasStayed: false, isKnown: false }

/** By law a probation is over after half a year, where nobody wrote down when it ends. */
const LONGEST_PROBATION = 6

/** How it went with somebody who was hired on a day, also if they left since, or came back. */
export function standingOf(person: Readonly<Person>, hired: string, today: string) {
  const stay = staffStays(person, LONG_AGO).find(({ to }) => !to || to >= hired)
  if (!stay || !hasWorkedHere(person) || stay.from > today) return NOT_HERE
  const isCurrent = stay.from === person.startDate
  const end = (isCurrent && person.probationEnd) || addDays(monthsAfter(stay.from, LONGEST_PROBATION), -1)
  const hasLeft = stay.to !== '' && stay.to <= end && stay.to < today
  const isOver = end < today
  return { hasJoined: true, hasStayed: isOver && (!stay.to || stay.to > end), isKnown: isOver || hasLeft }
}
