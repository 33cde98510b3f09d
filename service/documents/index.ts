export { typeFromName } from './document-kinds'
export { Documents } from './documents'
export { fileDocument, ownerOf, ownFile, putBackDocument, takeBackDocument } from './file-document'
export { linkDocument } from './links'
