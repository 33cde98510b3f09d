export interface DocumentsWaiting {
  /** a paper that somebody is asked for */
  'document.request': null
}
