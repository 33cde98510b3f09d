export { fileDocument, takeBackDocument } from './file-document'
export { linkDocument } from './links'
