/*
 * Lists courses for those who build or give them, names who may design, and archives or deletes a
 * course. Reads go through `seen(Courses)`, and `mayDesign` then decides what the caller may open
 * or change. Both changes to a course pass `designed` before they write. The list of designers
 * lives in `trainingSettings`, apart from the designers that each course keeps for itself.
 */
import type { CourseSummary } from '../../../model/training/methods'
import { GIVES_COURSES, RUNS_TRAINING } from '../../../model/training/rights'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import { everyone, withRole } from '../../people'
import { Assignments, holdersCount } from '../giving/assignments'
import { Courses, Editions, mayBuild, mayDesign, trainingSettings } from './courses'

/** The courses that the caller builds or can give; others' drafts are nobody's business. */
export function courseList(call: ReadCall) {
  // Whoever gives courses sees every record, so the filter takes out drafts that they don't
  // design. Archived courses stay in, with their flag.
  const courses = call
    .seen(Courses)
    .find({}, { by: 'title' })
    .filter(course => course.status === 'Published' || mayDesign(call, course))
  return {
    courses: courses.map((course): CourseSummary => {
      const { id, title, kind, status, archived, track, jobTitle = '', passMark, rules } = course
      return {
        ...{ id, title, kind, status, archived, track, jobTitle, passMark, rules },
        ...{ stats: holdersCount(call, id), canDesign: mayDesign(call, course) },
      }
    }),
    canCreate: mayBuild(call),
    designers: trainingSettings.get(call).designers.filter(id => everyone(call).byId.has(id)),
    managers: hasRight(call, RUNS_TRAINING) ? managers(call) : [],
  }
}

/** Who can be named as a designer; whoever runs training is one anyway. */
function managers(call: ReadCall) {
  const { byId } = everyone(call)
  const running = withRole(call, RUNS_TRAINING.role, RUNS_TRAINING.area)
  return withRole(call, GIVES_COURSES.role, GIVES_COURSES.area).flatMap(id => {
    const person = byId.get(id)
    return person && !running.includes(id) ? { id, name: person.name, jobTitle: person.jobTitle } : []
  })
}

/** Says which managers build courses beside those who run training. */
export function chooseDesigners(call: ChangeCall, designers: string[]) {
  const able = withRole(call, GIVES_COURSES.role, GIVES_COURSES.area)
  // One id without the role refuses the whole list. An empty list passes, and then only those who
  // run training can start courses. Designers already on a course keep it, as `mayDesign` doesn't
  // read this setting.
  if (designers.some(id => !able.includes(id)))
    refuse('Only managers can build courses. Change their role first.')
  trainingSettings.save(call, { designers })
}

function designed(call: ReadCall, id: string) {
  const course = call.seen(Courses).need(id)
  return mayDesign(call, course)
    ? course
    : refuse('Only its designers can do this with a course.', 'forbidden')
}

export function archiveCourse(call: ChangeCall, id: string, archived: boolean) {
  call.records(Courses).change(designed(call, id).id, { archived })
}

/** One that somebody took is kept: their results would lose what they are results of. */
export function deleteCourse(call: ChangeCall, id: string) {
  const course = designed(call, id)
  // This counts assignments that were taken back too, as it doesn't filter on `removedAt`.
  if (call.records(Assignments).count({ course: id }) > 0)
    refuse(`People have taken ${course.title || 'this course'}. Archive it instead: their results stay.`)
  // Each publishing added an edition, so a course at version 3 has `id.1`, `id.2` and `id.3` to
  // remove.
  for (const { id: edition } of call.records(Editions).find({ course: id }))
    call.records(Editions).remove(edition)
  call.records(Courses).remove(id)
}
