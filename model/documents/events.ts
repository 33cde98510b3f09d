export interface DocumentEvents {
  /** somebody sent the paper that a record of another module needs */
  'document.sent': { document: string; need: string }
  /** an upload left To sort, or what is said of a filed document changed */
  'document.filed': { document: string }
  /** somebody agreed that it belongs to a record of another module, or said that it doesn't */
  'document.placed': { document: string; record: string }
  /** refused by somebody who said that it doesn't belong there; otherwise only its filing was taken back */
  'document.unplaced': { document: string; record: string; isRefused: boolean }
}
