export { fileDocument, takeBackDocument } from './documents'
