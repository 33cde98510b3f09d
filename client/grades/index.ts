export { gradeColour, levelStrength } from './parts/grade-colours'
export { LevelChip } from './parts/level-chip'
