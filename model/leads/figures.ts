/** What a sales team did in some days, and what came of the leads that came in then. */
export interface LeadsFigures {
  calls: { day: string; reached: number; missed: number }[]
  total: number
  answered: number
  /** minutes from coming in to the first call, in the middle of all; nothing without one */
  firstCall: number | null
  /** of the leads that came in: how far they got */
  funnel: Record<FunnelKey, number>
  sources: { source: string; count: number; meetings: number; won: number }[]
  lost: { reason: string; count: number }[]
  meetings: { joined: number; missed: number }
  people: PersonFigures[]
  /** the newest first, of one person */
  latest: { lead: string; name: string; when: string; outcome: string; note: string }[]
}

export type FunnelKey = 'in' | 'reached' | 'booked' | 'held' | 'trial' | 'paid'

export interface PersonFigures {
  /** empty for leads that nobody works */
  id: string
  calls: number
  answered: number
  worked: number
  /** meetings in those days, and how many of theirs were ever held */
  demos: number
  demosDone: number
  won: number
  lost: number
  /** moment of their last call, whenever that was */
  last: string
}
