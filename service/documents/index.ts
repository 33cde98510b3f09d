export { typeFromName } from './document-kinds'
export { Documents } from './documents'
export {
  fileDocument,
  ownerOf,
  ownFile,
  putBackDocument,
  renewDocument,
  takeBackDocument,
} from './file-document'
export { askedFor, requestDocument } from './hub/requests'
export { linkDocument, linkedTo, linksOf, unlinkDocument } from './links'
export { seenAmong, seenDocument } from './reach'
export { readWorkbook } from './reading/read-text'
