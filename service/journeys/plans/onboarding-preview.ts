/*
 * Works out which courses an applicant was given, or would be given if hired. Where a plan began
 * on or after the day of the decision, its own steps answer, with days and status taken from the
 * assignments. Otherwise the journey of the job gives a forecast without days or status, for the
 * role that fits the person or the job. Both ways describe a course through `aboutCourse`, so it
 * reads the same before and after hiring.
 */
import { bdMoment } from '../../../model/dates'
import { isUndecided } from '../../../model/hiring/application'
import type { OnboardingCourse, OnboardingPreview } from '../../../model/journeys/onboarding-preview'
import { hasStarted, type Person } from '../../../model/people/person'
import { courseMinutes } from '../../../model/training/lessons'
import { Applications, Jobs, type StoredJob } from '../../hiring'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Assignments, Courses, editionOf } from '../../training'
import { Journeys } from '../design/journeys'
import { Plans, type StoredPlan, type StoredPlanStep, stepsOf } from './plans'
import { roleFor } from './role-for'
import { journeyOf, stepsFor } from './start-plan'

/** What an applicant learns once they are hired, or was given since; nothing where that holds no courses. */
export function onboardingPreview(call: ReadCall, application: string): OnboardingPreview | undefined {
  const { job, status, personId, decidedAt } = call.records(Applications).need(application)
  if (status !== 'approved' && !isUndecided(status)) return undefined
  // The moment is cut to its day, so that it compares as text with `approvedOn`: a plan begun on
  // the very day of the decision counts, one from the day before doesn't.
  const plan = decidedAt && planSince(call, personId, bdMoment(new Date(decidedAt)).slice(0, 10))
  const person = everyone(call).byId.get(personId)
  // nothing waits for those who were let in without a journey, or are gone
  if (status === 'approved' && !plan && (!person || hasStarted(person))) return undefined
  const preview = plan ? given(call, plan) : expected(call, call.records(Jobs).need(job), person)
  return preview?.courses.length ? preview : undefined
}

const given = (call: ReadCall, { id, journey }: Rec<StoredPlan>): OnboardingPreview => ({
  landed: true,
  plan: call.records(Journeys).get(journey)?.name ?? '',
  courses: stepsOf(call, id)
    .filter(({ step }) => isCourse(step))
    .map(step => givenCourse(call, step)),
})

function expected(
  call: ReadCall,
  job: Rec<StoredJob>,
  person?: Pick<Person, 'jobTitle' | 'function'>,
): OnboardingPreview | undefined {
  const journey = journeyOf(call, job)
  if (!journey) return undefined
  const { name, data } = journey
  // Once there is a person, their own title and function choose the role, as these may differ from
  // the job's.
  const hired = person ?? { jobTitle: job.title, function: job.fn }
  // Where no role fits, `undefined` makes `stepsFor` fall back to the track for everybody, so the
  // steps of single roles are left out.
  const steps = stepsFor(data, roleFor(data.roles, hired)?.id).filter(isCourse)
  const courses = steps.map(step => ({ ...aboutCourse(call, step), due: '', status: '' as const }))
  return { landed: false, plan: name, courses }
}

/** The first after they were hired: whoever comes back has earlier ones. */
const planSince = (call: ReadCall, person: string, day: string) =>
  call
    .records(Plans)
    .find({ person })
    .filter(({ approvedOn }) => approvedOn >= day)
    .sort((one, other) => one.approvedOn.localeCompare(other.approvedOn))[0]

const isCourse = ({ owner, course }: StoredPlanStep['step']) => owner === 'J' && course !== ''

/** How somebody gets on with it is for those who answer for them. */
function givenCourse(call: ReadCall, { person, step, due }: StoredPlanStep): OnboardingCourse {
  // An assignment that was taken away is passed over; without one, the step's own day and
  // `Assigned` stand in.
  const given = call.seen(Assignments).first({ course: step.course, person, removedAt: '' })
  return { ...aboutCourse(call, step), due: given?.due ?? due, status: given?.status ?? 'Assigned' }
}

function aboutCourse(call: ReadCall, { course: id, t }: StoredPlanStep['step']) {
  const course = call.records(Courses).get(id)
  const available = course?.status === 'Published' && !course.archived
  // A course that can be taken is described by the edition of its current version, another by its
  // record as it stands. Where even the record is gone, the title in the step remains, with no
  // lessons.
  const { title, lessons, blocks } = available
    ? editionOf(call, id, course.version)
    : (course ?? { title: t, lessons: [], blocks: [] })
  return { id, title: title || t, lessons: lessons.length, minutes: courseMinutes(blocks), available }
}
