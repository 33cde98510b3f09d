import { addDays, dayMonthShort, todayBd } from '../../../model/dates'
import { inShares } from '../../../model/in-shares'
import { isOpen } from '../../../model/time/leave'
import type { Giving } from '../../../model/training/methods'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { everyone, reachOf } from '../../people'
import { companyCalendar } from '../../time'
import { Courses, editionOf } from '../courses/courses'
import { linkToCourse } from '../scoring/tell'
import { Assignments } from './assignments'

const AT_ONCE = 100

/** Gives a published course to those who don't have it yet; answers how many those are. */
export function giveCourse(call: ChangeCall, { courseId, due, ...whom }: Giving) {
  const course = call.seen(Courses).need(courseId)
  if (course.status !== 'Published' || course.archived)
    refuse('Publish this course before you give it to anybody.')
  const has = new Set(
    call
      .records(Assignments)
      .find({ course: courseId, removedAt: '' })
      .map(({ person }) => person),
  )
  const people = meant(call, whom).filter(id => !has.has(id))
  const { rules } = editionOf(call, courseId, course.version)
  const given = {
    course: courseId,
    by: call.me.id,
    due: due || (rules.dueDays ? workday(call, rules.dueDays) : ''),
  }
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
  due: string
  fromPlan?: true
}

export const giveToShare = job<Given & { people: string[] }>('training.giveToShare', {
  run(call, { people, ...given }) {
    for (const person of people) giveToOne(call, person, given)
  },
})

/** Answers how they have the course now: nobody gets it twice. */
export function giveToOne(call: ChangeCall, person: string, { course, by, due, fromPlan }: Given) {
  const assignments = call.records(Assignments)
  const own = assignments.first({ course, person, removedAt: '' })
  if (own) return own
  const { version, title } = call.records(Courses).need(course)
  const assignment = assignments.add({
    ...{ course, version, person, due, assignedBy: by, assignedAt: call.now.toISOString() },
    ...{ status: 'Assigned', score: null, attempts: 0, extra: 0, startedAt: '', passedAt: '' },
    ...{ note: '', cooldownUntil: '', removedAt: '', certificate: '', fromPlan },
  })
  notify(call, {
    ...{ to: person, by, kind: 'progress', event: 'training.given', about: assignment.id },
    text: `You have a new course: ${title}${due && `, due ${dayMonthShort(due)}`}`,
    link: linkToCourse(assignment),
  })
  return assignment
}

/** Those who work here, as far as the caller answers for them. */
function meant(call: ChangeCall, { pids, fn, title }: Pick<Giving, 'pids' | 'fn' | 'title'>) {
  const reach = reachOf(call, 'training')?.in
  const here = everyone(call).list.filter(({ status }) => status === 'Active' || status === 'Submitted')
  const wanted = here.filter(
    person =>
      pids?.includes(person.id) ||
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

/** So many working days from today, by the company's week and holidays. */
function workday(call: ChangeCall, days: number) {
  const calendar = companyCalendar(call)
  let day = todayBd(call.now)
  for (let left = days; left > 0; ) {
    day = addDays(day, 1)
    if (isOpen(day, calendar)) left--
  }
  return day
}
