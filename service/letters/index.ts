export { companyOnPaper } from './brand/company-on-paper'
export { shownLetterhead } from './brand/letterheads'
export { sealState } from './brand/seal'
export { References } from './numbers/references'
export {
  type DecidedLetter,
  issueDecidedLetter,
  letterFor,
  numberLetters,
  writeDecidedLetter,
} from './sending/decided-letters'
export { letterSettings } from './settings'
