/** The number of the last change in each data area of a company. */
export type AreaVersions = Record<string, number>

export interface PresencePerson {
  id: string
  name: string
  typing?: boolean
}

/** What the service tells open pages whatever the module, by the event's `t`. */
export interface KernelLiveEvents {
  /** `missed`: what happened while the page was away is no longer known here, so it reads again */
  hello: { missed?: true }
  changed: { v: AreaVersions; areas: string[] }
  v: { v: AreaVersions }
  presence: { key: string; people: PresencePerson[] }
  tick: object
  /** too many pages are open: this one rests until somebody looks at it */
  full: object
}
