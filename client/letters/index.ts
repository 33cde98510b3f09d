export { LetterButtons } from './letter-buttons'
export { LetterheadChoices } from './setup/letterhead/letterhead-choices'
export { LetterheadSheet } from './setup/letterhead/letterhead-sheet'
export { LetterheadSummary } from './setup/letterhead/letterhead-summary'
