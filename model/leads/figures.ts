import type { LeadsSales } from './setup'

/** What a sales team did in some days, and what came of the leads that came in then. */
export interface LeadsFigures {
  /** the day of the first lead that the company keeps, if any */
  began?: string | undefined
  /** of a long time the latest days */
  days: { day: string; cameIn: number; reached: number; missed: number }[]
  /** calls, and how many of them were answered */
  total: number
  answered: number
  /** calls of the days that were asked for as `before` */
  totalBefore: number
  /** minutes from coming in to the first call, in the middle of all; nothing without one */
  firstCall: number | null
  /** of the leads that came in: how far they got */
  funnel: Record<FunnelKey, number>
  sources: { source: string; count: number; meetings: number; won: number }[]
  lost: { reason: string; count: number }[]
  /** whose time lies in those days, and how they went */
  meetings: { booked: number; joined: number; missed: number }
  /** who paid first in those days, and all who pay now */
  customers: { won: number; paying: number }
  /** taka before VAT of what was sold in those days; for those who run sales */
  revenue?: { monthly: number; once: number; isRecurring: boolean }
  people: PersonFigures[]
  /** of one person: how many leads they called, and their newest calls */
  worked?: number
  latest: { lead: string; name: string; when: string; outcome: string; note: string }[]
  /** what the company calls its meetings, and whether it has any */
  selling: Pick<LeadsSales, 'style' | 'word'>
  /** of the reader, whatever days are asked for */
  today: OwnDay
}

export interface OwnDay {
  target: number
  doneToday: number
  /** while a new seller's target grows */
  ramp?: { liveWeek: number; base: number } | undefined
}

export interface FiguresAsked {
  from: string
  to: string
  person?: string | undefined
  /** days to compare the calls with */
  before?: { from: string; to: string } | undefined
}

export const FUNNEL_KEYS = ['in', 'reached', 'booked', 'held', 'trial', 'paid'] as const
export type FunnelKey = (typeof FUNNEL_KEYS)[number]

export interface PersonFigures {
  /** both empty for leads that nobody works */
  id: string
  name: string
  calls: number
  answered: number
  /** leads that are theirs now, and how many of them wait too long */
  open: number
  late: number
  /** leads that came in during those days, how many of them paid since, and how many they found themselves */
  cameIn: number
  converted: number
  selfFound: number
  /** meetings in those days, and how many of theirs were ever held */
  demos: number
  demosDone: number
  /** who paid first in those days, and all who pay now */
  won: number
  paying: number
  lost: number
  /** moment of their last call, whenever that was */
  last: string
}
