export { typeFromName } from './document-kinds'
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
export { isInBooks, linkDocument, linkedTo, unlinkDocument } from './links'
export { versionIds } from './newest-version'
export { seenAmong, seenDocument } from './reach'
export { isReading } from './reading/read-document'
export { readWorkbook, unreadKinds } from './reading/read-text'
