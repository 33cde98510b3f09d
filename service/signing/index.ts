export { canSign, createSignRequest } from './create-sign-request'
export { signingState, stopSigning } from './open-requests'
export { ownPicture, ownSignature } from './signatures'
export { signedPaper } from './signed-paper'
