import type { CourseBlock } from '../../../model/training/blocks'
import type { Course } from '../../../model/training/course'
import type { CourseView } from '../../../model/training/progress'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { holdersCount } from '../giving/assignments'
import { type CourseEdition, Courses, editionOf, mayDesign, type StoredCourse } from './courses'

/** For those who build it, as it stands; for others what is published, as learners get it. */
export function openCourse(call: ReadCall, id: string): CourseView {
  const course = call.seen(Courses).need(id)
  if (mayDesign(call, course)) return { course: designView(call, course) }
  if (!course.version) refuse('This course isn’t published yet.', 'notfound')
  return { course: learnerCourse(id, editionOf(call, id, course.version)) }
}

/** All of a course, right answers and reviewers' notes included. */
export function designView(call: ReadCall, course: Rec<StoredCourse>): Course {
  const { id, archived, unpublished, updatedBy, rev: _rev, seq: _seq, ...rest } = course
  return {
    ...rest,
    ...{ id, canDesign: true, updatedBy: everyone(call).nameOf(updatedBy), stats: holdersCount(call, id) },
    ...(archived && { archived }),
    ...(unpublished && { unpublished }),
  }
}

/** A course as its learners get it: nothing in it tells what is right, or what reviewers listen for. */
export const learnerCourse = (
  id: string,
  { version, course: _course, ...edition }: CourseEdition,
  blocks: CourseBlock[] = edition.blocks,
): Course => ({
  ...{ id, kind: edition.kind, title: edition.title, summary: edition.summary, track: edition.track },
  ...{ passMark: edition.passMark, rules: edition.rules, lessons: edition.lessons, version },
  ...{ designers: [], status: 'Published', updatedBy: '', updatedAt: '', canDesign: false },
  blocks: blocks.map(withoutAnswers),
})

const withoutAnswers = ({ data: { reviewerNote: _note, ...data }, ...block }: CourseBlock) =>
  withoutKey({ ...block, data })

/** Reviewers get questions like this as well: they take courses themselves. */
export const withoutKey = ({ data: { options, ...data }, ...block }: CourseBlock): CourseBlock => ({
  ...block,
  data: { ...data, ...(options && { options: options.map(({ t }) => ({ t })) }) },
})
