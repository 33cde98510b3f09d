/** What an app reads of what it asked for. */
export interface Told {
  text: string
  failed?: boolean
}
