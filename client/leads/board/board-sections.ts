import { parseBdDateTime } from '../../../model/dates'
import type { LeadPhase } from '../../../model/leads/journey'
import type { Lead } from '../../../model/leads/lead'
import type { BookedMeeting } from '../../../model/leads/methods'
import { nowBd } from '../../core/bd-clock'
import { type LeadJourney, stepFor } from '../words/lead-journey'

export interface BoardColumn {
  /** of its step, or `PAYING` */
  id: string
  t: string
  hint: string
  leads: Lead[]
  /** meetings of colleagues, whose leads the reader doesn't see */
  bookings: BookedMeeting[]
  /** of both */
  n: number
}

export interface BoardSection {
  phase: LeadPhase
  columns: BoardColumn[]
}

export const PAYING = 'paying'

/** So long after its beginning a meeting of somebody else still shows. */
const STILL_MEETING = 30 * 60_000

/** A section for each phase before the sale, with a column for each of its steps. */
export function boardSections(journey: LeadJourney, open: Lead[], bookings: BookedMeeting[]): BoardSection[] {
  const { phases, steps } = journey.shape
  const byStep = new Map<string, Lead[]>()
  for (const lead of open) {
    const { id } = stepFor(journey, lead)
    byStep.set(id, [...(byStep.get(id) ?? []), lead])
  }
  const columnOf = ({ id, t, hint }: (typeof steps)[number]): BoardColumn => {
    const leads = byStep.get(id) ?? []
    if (id !== 'demo') return { id, t, hint, leads, bookings: [], n: leads.length }
    const others = othersBookings(open, bookings)
    return {
      id,
      t,
      hint,
      leads: leads.toSorted(byMeeting),
      bookings: others,
      n: leads.length + others.length,
    }
  }
  return phases.flatMap(phase =>
    phase.id === 'customer'
      ? []
      : { phase, columns: steps.filter(({ ph }) => ph === phase.id).map(columnOf) },
  )
}

function othersBookings(open: Lead[], bookings: BookedMeeting[]) {
  const seen = new Set(open.map(({ id }) => id))
  const since = nowBd().getTime() - STILL_MEETING
  return bookings
    .filter(({ id, at }) => !seen.has(id) && (parseBdDateTime(at)?.getTime() ?? 0) >= since)
    .sort((one, other) => one.at.localeCompare(other.at))
}

/** One without a time comes first: somebody has to set it. */
const byMeeting = (one: Lead, other: Lead) => one.demoAt.localeCompare(other.demoAt)
