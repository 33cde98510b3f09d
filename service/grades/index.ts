export { currentFramework, ladders } from './frameworks/frameworks'
export { gradesNow } from './history/entries'
export { listedGrades } from './history/listed-grades'
export { isGradeAdmin } from './rights'
