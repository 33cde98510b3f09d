export { currentFramework, ladders } from './frameworks/frameworks'
export { GradeEntries, gradesNow, paidGradesOn } from './history/entries'
export { listedGrades } from './history/listed-grades'
export { isGradeAdmin } from './rights'
