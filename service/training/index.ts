export { countCourses } from './giving/count-courses'
