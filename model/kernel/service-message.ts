/** What another service sent to an address of ours, as it came: signatures are made over the very letters. */
export interface ServiceMessage {
  body: string
  /** names in small letters */
  headers: Record<string, string>
}
