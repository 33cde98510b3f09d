export {
  type DecidedLetter,
  issueDecidedLetter,
  letterFor,
  numberLetters,
  writeDecidedLetter,
} from './sending/decided-letters'
