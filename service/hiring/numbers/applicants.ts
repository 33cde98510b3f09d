import { addDays, dayBegins, dayOfMoment, monthsAfter, todayBd } from '../../../model/dates'
import type { BegunIn } from '../../../model/hiring/analytics'
import type { ApplicantSource } from '../../../model/hiring/application'
import { isCallStep, type StepBlock, type TestStep } from '../../../model/hiring/steps'
import { hasWorkedHere, type Person } from '../../../model/people/person'
import { LONG_AGO, staffStays } from '../../../model/people/staff-stays'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Applications, type StoredApplication } from '../applications/applications'
import { type JobEdition, JobEditions } from '../jobs/editions'

/** An application with what figures ask of it. */
export interface Applicant extends Rec<StoredApplication> {
  /** the tests that it was asked to do, in their order */
  tests: TestStep[]
  /** of a hundred, by test; only once it was sent, and where something was marked */
  scores: Record<string, number>
  /** tests below their pass mark */
  failed: string[]
  /** sent, with every must-have and every pass mark */
  hasPassed: boolean
  /** hired, and has begun */
  hasJoined: boolean
  /** and was still here when the probation was over */
  hasStayed: boolean
}

export interface Asked extends BegunIn {
  job?: string | undefined
  source?: ApplicantSource | undefined
}

/** All that the caller sees of those who began in a period, as they stand today. */
export function applicantsOf(call: ReadCall, { from, to, job, source }: Asked): Applicant[] {
  const today = todayBd(call.now)
  const editionOf = remembered((id: string) => call.records(JobEditions).need(id))
  const testsOf = remembered((id: string) =>
    editionOf(id).steps.filter((step): step is TestStep => !isCallStep(step)),
  )
  const { byId } = everyone(call)
  return call
    .seen(Applications)
    .findMany({ job, source, startedAt: momentsOf({ from, to }) })
    .map(application => {
      const { edition, personId, status, decidedAt } = application
      const person = status === 'approved' ? byId.get(personId) : undefined
      return Object.assign(
        application,
        judged(application, testsOf(edition), editionOf(edition).settings.autoPassMark),
        person ? standingOf(person, dayOfMoment(decidedAt), today) : NOT_HERE,
      )
    })
}

/** From the first moment of a day in Dhaka to the last one of another. */
export const momentsOf = ({ from = LONG_AGO, to }: BegunIn) => ({
  from: dayBegins(from),
  ...(to && { to: dayBegins(addDays(to, 1)) }),
})

export function judged(
  {
    marks,
    submittedAt,
    knockedOut,
    autoScore,
  }: Pick<Applicant, 'marks' | 'submittedAt' | 'knockedOut' | 'autoScore'>,
  tests: TestStep[],
  autoPassMark: JobEdition['settings']['autoPassMark'] = 0,
): Pick<Applicant, 'tests' | 'scores' | 'failed' | 'hasPassed'> {
  if (!submittedAt) return { tests, ...UNMARKED }
  const scores: Applicant['scores'] = {}
  const failed: string[] = []
  for (const { id, blocks, passMark = 0 } of tests) {
    const score = testScore(blocks, marks)
    if (score === undefined) continue
    scores[id] = score
    if (score < passMark) failed.push(id)
  }
  const hasPassed = !knockedOut && !failed.length && (autoScore ?? autoPassMark) >= autoPassMark
  return { tests, scores, failed, hasPassed }
}

const UNMARKED = { scores: {}, failed: [], hasPassed: false }

function testScore(blocks: StepBlock[], marks: StoredApplication['marks']) {
  let [got, most] = [0, 0]
  for (const { id, points = 1 } of blocks) {
    const mark = marks[id]
    if (mark === undefined) continue
    got += mark * points
    most += points
  }
  return most ? (got / most) * 100 : undefined
}

const NOT_HERE = { hasJoined: false, hasStayed: false }

/** By law a probation is over after half a year, where nobody wrote down when it ends. */
const LONGEST_PROBATION = 6

/** How it went with somebody who was hired on a day, also if they left since, or came back. */
export function standingOf(person: Readonly<Person>, hired: string, today: string) {
  const stay = staffStays(person, LONG_AGO).find(({ to }) => !to || to >= hired)
  if (!stay || !hasWorkedHere(person) || stay.from > today) return NOT_HERE
  const isCurrent = stay.from === person.startDate
  const end = (isCurrent && person.probationEnd) || addDays(monthsAfter(stay.from, LONGEST_PROBATION), -1)
  return { hasJoined: true, hasStayed: end < today && (!stay.to || stay.to > end) }
}
