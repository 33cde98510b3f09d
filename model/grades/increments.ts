/** The yearly increments of everybody whom the viewer may raise. */
export interface IncrementPlan {
  rows: IncrementRow[]
  /** false sends them for approval */
  can: { approve: boolean }
}

export interface IncrementRow {
  /** the person's */
  id: string
  name: string
  level: string
  title: string
  /** yearly, in per cent of basic */
  rate: number | null
  note: string
  /** what keeps them out; empty where nothing does */
  skip: string
  /** ticked at first */
  selected: boolean
  /** none where the viewer doesn't see pay */
  from: { gross: number | null }
  to: { gross: number | null }
  inBand: boolean
  /** none where a percentage would tell the viewer what somebody earns */
  pctUp: number
  /** taka a month */
  delta: number | null
  /** the entry on their history that it was worked out from */
  seen: string
}

export interface IncrementsSent {
  /** `seen` as the plan said it */
  rows: { personId: string; seen?: string | undefined }[]
  effective: string
  /** one for everybody, or none for each level's own */
  pct: number | null
}

export interface IncrementsAnswer {
  approved: number
  pending: number
  skipped: { name: string; why: string }[]
}
