/** The number of the last change in each data area of a company. */
export type AreaVersions = Record<string, number>

export interface PresencePerson {
  id: string
  name: string
  typing?: boolean
}

/** One event of `/live/stream`. */
export type LiveEvent =
  | { t: 'hello' }
  | { t: 'changed'; v: AreaVersions; areas: string[] }
  | { t: 'v'; v: AreaVersions }
  | { t: 'bell' }
  | { t: 'presence'; key: string; people: PresencePerson[] }
  | { t: 'tick' }
