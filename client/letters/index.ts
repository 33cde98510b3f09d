export { LetterButtons } from './letter-buttons'
export { LetterheadSummary } from './setup/letterhead/letterhead-summary'
