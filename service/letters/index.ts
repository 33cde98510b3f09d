export { LETTER_DOC, LETTERHEAD_DESIGN, LETTERHEAD_USE } from './arguments'
export { companyLogo, companyOnPaper, saveLogo } from './brand/company-on-paper'
export { shownLetterhead } from './brand/letterheads'
export { pictureUrl, readPicture, replacePicture, SEAL, SIGNATURE } from './brand/pictures'
export { drawnSignature } from './brand/sample-brand'
export { sealState } from './brand/seal'
export { signatories } from './brand/signatories'
export { References } from './numbers/references'
export {
  type DecidedLetter,
  issueDecidedLetter,
  letterFor,
  numberLetters,
  withdrawDecidedLetter,
  writeDecidedLetter,
} from './sending/decided-letters'
export { letterSettings } from './settings'
export { CONFIRMS, papersCalled } from './skills/own-letter-skills'
export { remindReaders, whatIsUnread } from './skills/reading-skills'
export { saidAgreed, saidRead, saidReadIt } from './skills/said-read'
export { unreadDocuments, unreadText } from './skills/unread-documents'
export { builtInLetter } from './templates/built-in'
export { heading, points, rows, steps, wording } from './templates/built-in/wording'
