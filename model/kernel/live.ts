/** The number of the last change in each data area of a company. */
export type AreaVersions = Record<string, number>

/** Stands among the areas: when the company was last brought back from a copy. */
export const BROUGHT_BACK = 'brought back'

export interface PresencePerson {
  id: string
  name: string
  typing?: boolean
}

/** How far a long job is. */
export interface Progress {
  total: number
  done: number
  /** steps that failed for good, however often they were tried */
  failed: number
}

/** A line of those who run VexoKX to everybody; whoever closed one sees the next, as that has another id. */
export interface Announced {
  id?: string
  text: string
  link?: string
}

/** What the service tells open pages whatever the module, by the event's `t`. */
export interface KernelLiveEvents {
  /** `missed`: what happened while the page was away is no longer known here, so it reads again */
  hello: { missed?: true }
  changed: { v: AreaVersions; areas: string[] }
  v: { v: AreaVersions }
  presence: { key: string; people: PresencePerson[] }
  /** how far a long job is that this person wants to hear of */
  progress: { job: string } & Progress
  tick: object
  /** the one that is up from now on; none when it was taken down or its last day is over */
  announcement: { announcement: Announced | null }
  /** too many pages are open: this one rests until somebody looks at it */
  full: object
}
