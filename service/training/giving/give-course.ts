import { dayMonthShort, todayBd } from '../../../model/dates'
import { inShares } from '../../../model/in-shares'
import { hasStarted } from '../../../model/people/person'
import { isOpen, workdayAfter } from '../../../model/time/leave'
import type { Giving } from '../../../model/training/methods'
import { plural } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone, People, reachOf } from '../../people'
import { companyCalendar } from '../../time'
import { type CourseEdition, Courses, editionOf } from '../courses/courses'
import { linkToCourse } from '../scoring/tell'
import { type Assignment, Assignments } from './assignments'

const AT_ONCE = 100

/** Gives a published course to those who don't have it yet; answers how many those are. */
export function giveCourse(call: ChangeCall, { courseId, due, ...whom }: Giving) {
  const course = call.seen(Courses).need(courseId)
  if (course.status !== 'Published' || course.archived)
    refuse('Publish this course before you give it to anybody.')
  const wanted = meant(call, whom)
  const has = new Set(
    call
      .records(Assignments)
      .pick({ person: { in: wanted }, course: courseId, removedAt: '' }, ['person', 'isVoid'])
      .flatMap(([, person, isVoid]) => (isVoid ? [] : person)),
  )
  const people = wanted.filter(id => !has.has(id))
  const given = {
    ...{ course: courseId, by: call.me.id, due },
    usualDue: due || usualDue(call, editionOf(call, courseId, course.version)),
  }
  if (people.length) {
    const text = `A course was given to ${plural(people.length, 'person', 'people')}.`
    call.tell('channels.told', { kind: 'assigned', text, link: 'training.home' })
  }
  const [only, ...others] = people
  if (only && !others.length) return { assigned: 1, id: giveToOne(call, only, given).id }
  const shares = inShares(people, AT_ONCE)
  // thousands are given it in steps, so that nobody else's saves wait
  if (shares.length > 1)
    call.inSteps(
      giveToShare,
      shares.map(share => ({ ...given, people: share })),
      { key: randomText() },
    )
  else for (const person of people) giveToOne(call, person, given)
  return { assigned: people.length }
}

interface Given {
  course: string
  by: string
  /** as whoever gives it chose, or empty */
  due: string
  /** by the rules of the course where nobody chose, counted from today */
  usualDue?: string
  fromPlan?: true
}

export const giveToShare = job<Given & { people: string[] }>('training.giveToShare', {
  run(call, { people, ...given }) {
    for (const person of people) giveToOne(call, person, given)
  },
})

/** Answers how they have the course now: nobody gets it twice. */
export function giveToOne(
  call: ChangeCall,
  person: string,
  { course, by, due, usualDue = due, fromPlan }: Given,
) {
  const assignments = call.records(Assignments)
  const before = assignments.first({ course, person, removedAt: '' })
  if (before && !before.isVoid)
    // one that an earlier plan gave belongs to this one
    return fromPlan && !before.assignedBy ? assignments.change(before.id, { fromPlan, due }) : before
  if (before) assignments.change(before.id, { removedAt: call.now.toISOString() })
  const isHere = hasStarted(call.records(People).need(person))
  const assignment = assignments.add({
    ...{ course, person, assignedBy: by, assignedAt: call.now.toISOString() },
    ...{ version: call.records(Courses).need(course).version, due: isHere ? usualDue : due },
    ...{ status: 'Assigned', score: null, attempts: 0, extra: 0, startedAt: '', passedAt: '' },
    ...{ note: '', cooldownUntil: '', removedAt: '', certificate: '', fromPlan },
  })
  if (isHere) tellOfCourse(call, assignment)
  return assignment
}

/** `mailed` where a mail that welcomes them names it; the steps of a plan have mails of their own. */
function tellOfCourse(call: ChangeCall, assignment: Rec<Assignment>, mailed = assignment.fromPlan) {
  const { person, assignedBy: by, due, course, version } = assignment
  notify(call, {
    mailed,
    ...{ to: person, by, kind: 'assigned', event: 'training.given' },
    text: `You have a new course: ${editionOf(call, course, version).title}${due && `, due ${dayMonthShort(due)}`}`,
    link: linkToCourse(assignment),
  })
}

const waitingFor = (call: ReadCall, person: string) =>
  call
    .records(Assignments)
    .find({ person, removedAt: '' })
    .filter(({ status }) => status === 'Assigned')

/** Courses given to somebody who was still joining begin on the day they are let in. */
export function beginCourses(call: ChangeCall, person: string) {
  for (const assignment of waitingFor(call, person)) {
    const due = assignment.due || usualDue(call, editionOf(call, assignment.course, assignment.version))
    tellOfCourse(call, call.records(Assignments).change(assignment.id, { due }), true)
  }
}

/** For the mail that welcomes them. */
export const coursesToBegin = (call: ReadCall, person: string) =>
  waitingFor(call, person).map(
    ({ course, version, due }) =>
      `Course: ${editionOf(call, course, version).title}${due && `, due ${dayMonthShort(due)}`}`,
  )

/** Those who work here, as far as the caller answers for them. */
function meant(call: ChangeCall, { pids, fn, title }: Pick<Giving, 'pids' | 'fn' | 'title'>) {
  const reach = reachOf(call, 'training')?.in
  const named = new Set(pids)
  const here = everyone(call).list.filter(({ status }) => status === 'Active' || status === 'Submitted')
  const wanted = here.filter(
    person =>
      named.has(person.id) ||
      (fn && person.function === fn) ||
      (title?.trim() && person.jobTitle === title.trim()),
  )
  const own = reach ? wanted.filter(({ id }) => reach.includes(id)) : wanted
  if (wanted.length && !own.length)
    refuse(
      'You give courses to yourself and those who report to you. Ask a People admin for others.',
      'forbidden',
    )
  return own.map(({ id }) => id)
}

/** So many working days from today as the course allows, by the company's week and holidays. */
function usualDue(call: ReadCall, { rules: { dueDays } }: Pick<CourseEdition, 'rules'>) {
  const calendar = companyCalendar(call)
  return dueDays ? workdayAfter(todayBd(call.now), dueDays, day => isOpen(day, calendar)) : ''
}
