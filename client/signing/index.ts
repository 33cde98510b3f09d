export { MySignature } from './my-signature'
