export { fileDocument } from './documents'
