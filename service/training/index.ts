export { Courses } from './courses/courses'
export { draftCourse } from './courses/draft-course'
export { Assignments } from './giving/assignments'
export { giveToOne } from './giving/give-course'
