/*
 * Turns stored courses into search hits that open the course page; the second line tells
 * evaluation from course and shows “Archived” in place of the status.
 */
import type { SearchSource } from '../kernel/module'
import { Courses, type StoredCourse } from './courses/courses'

export const courseSearch: SearchSource<StoredCourse> = {
  key: 'courses',
  label: 'Courses',
  listedBy: 'training.courses',
  kind: Courses,
  among: () => [{}],
  last: { archived: true },
  hit: (_call, { id, title, kind, status, archived }) => ({
    id,
    title: title || 'Untitled course',
    sub: [kind === 'evaluation' ? 'Evaluation' : 'Course', archived ? 'Archived' : status].join(' · '),
    page: 'training.course',
    params: { id },
  }),
}
