/**
 * Carries a document's name and its bytes together to the viewers.
 */
export interface OfficeFile {
  name: string
  blob: Blob
}
