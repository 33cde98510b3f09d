export { Documents } from './documents'
export { fileDocument, ownFile, takeBackDocument } from './file-document'
export { linkDocument } from './links'
