export interface LettersWaiting {
  /** a document that asks its reader to confirm that they have read it */
  'docs.confirm': null
}
