/** A file in transit. */
export interface FileData {
  name: string
  mime: string
  /** the content; what is sent may instead hold "part:" and the id of what went ahead in parts */
  b64: string
}

/** A part of a larger file: `id` is empty for the first, then what the part before was answered with. */
export interface FilePart {
  id: string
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
