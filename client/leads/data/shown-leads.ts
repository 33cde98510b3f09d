import { useSyncExternalStore } from 'react'
import type { Lead } from '../../../model/leads/lead'
import { listeners } from '../../core/listeners'

interface Shown {
  lead: Lead
  isHidden: boolean
}

/** What somebody just did, by the lead as the service sent it: once it sends one anew, that one stands. */
let shown: ReadonlyMap<Lead, Shown> = new Map()
const changes = listeners()

/** On all pages, also those opened while the service still answers. */
export function useShownLeads() {
  const now = useSyncExternalStore(changes.add, () => shown)
  return (lead: Lead): Shown => now.get(lead) ?? { lead, isHidden: false }
}

export const patchLead = (lead: Lead, fields: Partial<Lead>) =>
  show(lead, { lead: { ...(shown.get(lead)?.lead ?? lead), ...fields } })

/** Answers what brings it back. */
export function hideLead(lead: Lead) {
  show(lead, { isHidden: true })
  return () => show(lead, { isHidden: false })
}

function show(lead: Lead, change: Partial<Shown>) {
  shown = new Map(shown).set(lead, { isHidden: false, lead, ...shown.get(lead), ...change })
  changes.tell()
}
