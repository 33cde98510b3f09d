export { JobGradeCard } from './job/job-grade-card'
export { gradeColour, levelStrength } from './parts/grade-colours'
export { LevelChip } from './parts/level-chip'
