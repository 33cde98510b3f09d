import { newCourse } from '../../../model/training/course'
import type { ChangeCall } from '../../kernel/call'
import { Courses } from './courses'
import { saveCourse } from './save-course'

/** A course that somebody is to write: one of the same name is taken instead. Answers whether it is new. */
export function draftCourse(call: ChangeCall, title: string) {
  const known = call.records(Courses).first({ title, archived: false })
  if (known) return { id: known.id, isNew: false }
  const {
    id: _id,
    designers: _d,
    status: _s,
    version: _v,
    updatedBy: _b,
    updatedAt,
    canDesign: _c,
    ...content
  } = newCourse()
  const saving = { readAt: updatedAt, publish: false, fix: false }
  return { id: saveCourse(call, '', { ...content, title }, saving).id, isNew: true }
}
