export { LetterButtons } from './letter-buttons'
