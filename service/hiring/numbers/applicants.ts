import { addDays, dayBegins, dayOfMoment, daysBetween, monthsAfter, todayBd } from '../../../model/dates'
import type { BegunIn } from '../../../model/hiring/analytics'
import type { ApplicantSource } from '../../../model/hiring/application'
import type { JobStep } from '../../../model/hiring/steps'
import { hasStarted, hasWorkedHere, type Person } from '../../../model/people/person'
import { LONG_AGO, staffStays } from '../../../model/people/staff-stays'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { fits } from '../../kernel/store/fits'
import type { Picked } from '../../kernel/store/records'
import { everyone } from '../../people'
import { Applications, type StoredApplication } from '../applications/applications'
import { type Passing, passingOf } from '../applications/passing'
import { type JobEdition, JobEditions } from '../jobs/editions'
import { seenOfJobs } from '../sight'
import { keptRecords } from './kept-records'

/** An application with what figures ask of it. */
export interface Applicant extends ReturnType<typeof readApplication>, Passing {
  /** what it was asked to do */
  steps: JobStep[]
  /** sent, with every must-have and every mark */
  hasPassed: boolean
}

/** How it went with somebody who was hired. */
export interface Hire {
  applicant: Applicant
  /** has begun */
  hasJoined: boolean
  /** signed for work on their own in their onboarding, and through with all of it */
  isReady: boolean
  isOnboarded: boolean
  /** and was still here when the probation was over */
  hasStayed: boolean
  /** the probation is over, or they left in it */
  isKnown: boolean
}

export interface Asked extends BegunIn {
  job?: string | undefined
  source?: ApplicantSource | undefined
}

/** Tells whom the caller sees of those who began in a period. */
export function isAskedBy(call: ReadCall, { from, to, job, source }: Asked) {
  const isAsked = fits<Applicant>({
    all: [seenOfJobs(call)],
    ...{ job, source, startedAt: momentsOf({ from, to }) },
  })
  // its job was deleted, and it goes next
  const isLeft = remembered((edition: string) => call.records(JobEditions).count({ id: edition }) > 0)
  return (applicant: Applicant) => isAsked(applicant) && isLeft(applicant.edition)
}

export const isHired = ({ status }: Pick<Applicant, 'status'>) => status === 'approved'

/** How it stands today with those who were hired. */
export function hiresOf(call: ReadCall, hired: Applicant[]): Hire[] {
  const today = todayBd(call.now)
  const { byId } = everyone(call)
  const plans = call.modules.onboarded?.(call)
  return hired.map(applicant => {
    const person = byId.get(applicant.personId)
    const day = dayOfMoment(applicant.decidedAt)
    // whoever came back has a plan for each time
    const end = person && stayOf(person, day)?.to
    const plan = person && plans?.get(person.id)?.find(({ begun }) => begun >= day && (!end || begun <= end))
    const { hasJoined, hasStayed, isKnown } = person ? standingOf(person, day, today) : NOT_HERE
    const [isReady, isOnboarded] = [plan?.isReady ?? false, plan?.hasFinished ?? false]
    return { applicant, hasJoined, hasStayed, isKnown, isReady, isOnboarded }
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
  'panel',
] as const

export const allApplicants = keptRecords(Applications, COUNTED, call => {
  const editionOf = remembered((id: string) => call.records(JobEditions).get(id))
  return (picked): Applicant | undefined => {
    const application = readApplication(picked)
    const edition = editionOf(application.edition)
    // spread into a new object, so many fields would take five times as long
    return edition && Object.assign(application, judged(application, edition))
  }
})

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
  panel,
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
    panel,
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
  const stay = stayOf(person, hired)
  if (!stay || !hasWorkedHere(person) || stay.from > today) return NOT_HERE
  const isCurrent = stay.from === person.startDate
  const end = (isCurrent && person.probationEnd) || addDays(monthsAfter(stay.from, LONGEST_PROBATION), -1)
  const hasLeft = stay.to !== '' && stay.to <= end && stay.to < today
  const isOver = end < today
  return { hasJoined: true, hasStayed: isOver && (!stay.to || stay.to > end), isKnown: isOver || hasLeft }
}

/** What they were hired for: whoever was taken on again before their last day still had another stay to end. */
function stayOf(person: Readonly<Person>, hired: string) {
  const coming = { from: person.startDate, to: '' }
  const begun = staffStays(person, LONG_AGO)
  const [nearest] = (hasStarted(person) ? begun : [...begun, coming])
    .filter(({ to }) => !to || to >= hired)
    .sort((one, other) => daysApart(one.from, hired) - daysApart(other.from, hired))
  return nearest === coming ? undefined : nearest
}

const daysApart = (one: string, other: string) => Math.abs(daysBetween(one, other))
