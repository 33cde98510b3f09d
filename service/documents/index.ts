export { Documents } from './documents'
export { fileDocument, ownerOf, ownFile, takeBackDocument } from './file-document'
export { linkDocument } from './links'
