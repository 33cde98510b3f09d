export { createSignRequest } from './create-sign-request'
export { ownPicture } from './signatures'
