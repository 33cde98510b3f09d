/*
 * Turns the period's figures per person into table rows, adding how each one's open leads spread
 * over the phases. Calls follow the chosen period, while the phases come from the leads as now
 * loaded.
 */
import type { LeadsFigures, PersonFigures } from '../../../model/leads/figures'
import type { Lead } from '../../../model/leads/lead'
import { useLeads } from '../data/leads-data'
import { type PhaseCounts, phaseCounts } from '../phases/phase-counts'

export interface TeamRow extends PersonFigures {
  counts: PhaseCounts
}

/** Everybody who sells, and last what nobody works as long as some of it is open. */
export function useTeamRows(figures: LeadsFigures | undefined): TeamRow[] {
  const { leads, journey } = useLeads()
  // Leads without an owner are gathered under their empty owner id, which the row without an id
  // looks up below.
  const byOwner = new Map<string, Lead[]>()
  for (const lead of leads)
    if (!lead.closed) byOwner.set(lead.owner, [...(byOwner.get(lead.owner) ?? []), lead])
  return (figures?.people ?? []).flatMap(person => {
    const { id, open, paying } = person
    if (!id && !open) return []
    return {
      ...person,
      name: person.name || 'No owner',
      counts: phaseCounts(journey, byOwner.get(id) ?? [], paying),
    }
  })
}
