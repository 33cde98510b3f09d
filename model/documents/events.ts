export interface DocumentEvents {
  /** somebody sent the paper that a record of another module needs */
  'document.sent': { document: string; need: string }
}
