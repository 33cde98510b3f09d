export { fileDocument, takeBackDocument } from './file-document'
