export { Documents } from './documents'
export { fileDocument, takeBackDocument } from './file-document'
export { linkDocument } from './links'
