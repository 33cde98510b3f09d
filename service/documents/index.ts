export { typeFromName } from './document-kinds'
export { Documents } from './documents'
export { fileDocument, ownFile, putBackDocument, takeBackDocument } from './file-document'
export { linkDocument } from './links'
