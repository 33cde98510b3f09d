import type { LetterRequest } from './requests'

export interface LettersWaiting {
  /** a document that asks its reader to confirm that they have read it */
  'docs.confirm': null
  /** somebody needs a letter */
  'docs.request': LetterRequest
}
