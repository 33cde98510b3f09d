/** A file in transit. */
export interface FileData {
  name: string
  mime: string
  b64: string
}

/** A stored file; its link begins with `/f/` and expires. */
export interface FileRef {
  id?: string
  name: string
  mime: string
  size: number
  url: string
}
