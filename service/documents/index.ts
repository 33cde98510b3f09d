export {
  type DocumentType,
  documentKinds,
  kindsInText,
  MONEY_KINDS,
  PAY_KINDS,
  typeFromName,
} from './document-kinds'
export { type Document, Documents } from './documents'
export {
  fileDocument,
  ownerOf,
  ownFile,
  putBackDocument,
  renewDocument,
  takeBackDocument,
} from './file-document'
export { askedFor, cancelNeed, requestDocument } from './hub/requests'
export { isInBooks, isOfBooks, linkDocument, linkedTo, linksOf, takeForBooks, unlinkDocument } from './links'
export { versionIds } from './newest-version'
export { seenAmong, seenDocument } from './reach'
export { contentsOf, isReading, noteRead } from './reading/read-document'
export { readWorkbook, unreadKinds } from './reading/read-text'
export { askedWhen } from './skills/asked-when'
export { contractsOfJoiners } from './skills/contracts-of-joiners'
export { kindCalled, PAPERS_CALLED, tellingWords } from './skills/papers-called'
export { saidInPolicies } from './skills/said-in-policies'
export { NOT_WHO_RENEWS } from './skills/who-renews'
export { fileUpload } from './sorting/file-documents'
export { filingOf, isEditable } from './sorting/holds'
export { dropPlacement, placeAtRecord, recordPlacements } from './sorting/record-placements'
