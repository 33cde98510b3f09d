/** What another service sent to an address of ours, as it came: signatures are made over the very letters. */
export interface ServiceMessage {
  body: string
  /** names in small letters */
  headers: Record<string, string>
}

/** For services that go by a public standard, which says the status and the headers as well. */
export interface ServiceAnswer {
  status: number
  headers: Record<string, string>
  body: string
}
