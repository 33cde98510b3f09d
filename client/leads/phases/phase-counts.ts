import type { Lead } from '../../../model/leads/lead'
import { type LeadJourney, phaseFor } from '../words/lead-journey'

/** By the ids of phases. */
export type PhaseCounts = Record<string, number>

/** How many leads stand in each phase; who pays is no open lead, and counted by the service. */
export function phaseCounts(journey: LeadJourney, open: Lead[], customers = 0): PhaseCounts {
  const counts = Object.fromEntries(journey.shape.phases.map(({ id }) => [id, 0]))
  for (const lead of open) {
    const { id } = phaseFor(journey, lead)
    if (id in counts) counts[id] = (counts[id] ?? 0) + 1
  }
  return { ...counts, customer: customers }
}

/** "3 in Trial now", of the last phase before the sale */
export function lastOpenPhaseText({ shape }: LeadJourney, counts: PhaseCounts) {
  const last = shape.phases.findLast(({ id }) => id !== 'customer')
  return last ? `${counts[last.id] ?? 0} in ${last.t} now` : ''
}
