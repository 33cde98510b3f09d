export { extractSignatureInk } from './extract-ink'
export { MySignature } from './my-signature'
export { SignaturePad } from './signature-pad'
export { INK_ON_SCREEN } from './signature-preview'
