/*
 * Decides which leads pass the filter, how many filters are on and how many leads share a value.
 * The same keys serve for counting and for filtering, so a choice in the toolbar finds the leads
 * it counted.
 */
import type { Lead } from '../../../model/leads/lead'
import { type DateRange, inRange, rangeFromPreset } from '../../core/date-ranges'
import { type LeadJourney, phaseFor } from '../words/lead-journey'
import { leadMatches } from './lead-search-box'

export interface LeadFilter {
  /** a person's id, or one of `OWNERS` */
  owner: string
  cameIn: DateRange
  hot: boolean
  source: string
  phase: string
}

export const ALL = 'all'
/**
 * Values of the filter, not of a lead: a lead without an owner has an empty text, which
 * `filterLeads` puts in place of `nobody`.
 */
export const OWNERS = { everyone: 'open', nobody: 'unassigned' }

/**
 * A function, so each call gives a new object with a newly made range.
 */
export const noFilter = (): LeadFilter => ({
  ...{ owner: OWNERS.everyone, cameIn: rangeFromPreset('all'), hot: false, source: ALL, phase: ALL },
})

export const sourceOf = ({ cameFrom }: Lead) => cameFrom || 'Not recorded'

export function filterLeads(journey: LeadJourney, leads: Lead[], filter: LeadFilter, typed: string) {
  const { owner, cameIn, hot, source, phase } = filter
  // Made once for the whole list, then asked for each lead.
  const isMeant = leadMatches(typed)
  // A lead has to pass every test, and a filter that is off passes all.
  return leads.filter(
    lead =>
      (source === ALL || sourceOf(lead) === source) &&
      (owner === OWNERS.everyone || lead.owner === (owner === OWNERS.nobody ? '' : owner)) &&
      (cameIn.preset === 'all' || inRange(lead.cameIn, cameIn)) &&
      (!hot || lead.heat === 'Hot') &&
      isMeant(lead) &&
      (phase === ALL || phaseFor(journey, lead).id === phase),
  )
}

/** How many filters are on; what is typed is none. */
export const activeFilters = ({ owner, cameIn, hot, source, phase }: LeadFilter) =>
  [owner !== OWNERS.everyone, cameIn.preset !== 'all', hot, source !== ALL, phase !== ALL].filter(Boolean)
    .length

/** How many leads share each of something, such as a source. */
export function countBy(leads: Lead[], keyOf: (lead: Lead) => string) {
  const counts = new Map<string, number>()
  // The first lead of a key finds nothing and starts from 0; two leads from one source end at 2.
  for (const lead of leads) counts.set(keyOf(lead), (counts.get(keyOf(lead)) ?? 0) + 1)
  return counts
}
