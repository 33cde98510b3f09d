/**
 * Adds undo requests to what can wait, without a record.
 */
export interface UndoWaiting {
  'undo.request': null
}
