export { MONEY_KINDS, typeFromName } from './document-kinds'
export { type Document, Documents } from './documents'
export {
  fileDocument,
  ownerOf,
  ownFile,
  putBackDocument,
  renewDocument,
  takeBackDocument,
} from './file-document'
export { askedFor, requestDocument } from './hub/requests'
export { isInBooks, linkDocument, linkedTo, takeForBooks, unlinkDocument } from './links'
export { versionIds } from './newest-version'
export { seenAmong, seenDocument } from './reach'
export { readWorkbook } from './reading/read-text'
