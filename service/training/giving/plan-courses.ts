import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Assignments } from './assignments'
import { stopCourse } from './holders'

/** A plan asks for these no more: what they haven't begun goes, and the rest is a course like any other. */
export function letGoOfCourses(call: ChangeCall, person: string, courses: string[]) {
  for (const { id, status } of openFromPlan(call, person, courses))
    if (status === 'Assigned') stopCourse(call, id)
    else call.records(Assignments).change(id, { fromPlan: undefined, due: '' })
}

/** The step that gave it is due on another day by now. */
export function moveCourse(
  call: ChangeCall,
  person: string,
  { course, due }: { course: string; due: string },
) {
  for (const given of openFromPlan(call, person, [course]))
    if (given.due !== due) call.records(Assignments).change(given.id, { due })
}

const openFromPlan = (call: ReadCall, person: string, courses: string[]) =>
  courses.length
    ? call
        .records(Assignments)
        .find({ person, removedAt: '' })
        .filter(({ course, fromPlan, status }) => fromPlan && status !== 'Passed' && courses.includes(course))
    : []
