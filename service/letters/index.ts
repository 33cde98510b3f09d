export { companyLogo, saveLogo } from './brand/company-on-paper'
export {
  type DecidedLetter,
  issueDecidedLetter,
  letterFor,
  numberLetters,
  writeDecidedLetter,
} from './sending/decided-letters'
