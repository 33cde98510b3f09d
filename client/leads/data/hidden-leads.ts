import { useSyncExternalStore } from 'react'
import type { Lead } from '../../../model/leads/lead'
import { listeners } from '../../core/listeners'

/** As they were when they were hidden: once the service sends one anew, it shows again. */
let hidden = new Set<Lead>()
const changes = listeners()

/** On all pages, also those opened while the service still answers. */
export const useHiddenLeads = () => useSyncExternalStore(changes.add, () => hidden)

/** Answers what brings it back. */
export function hideLead(lead: Lead) {
  change(new Set([...hidden, lead]))
  return () => change(new Set([...hidden].filter(other => other !== lead)))
}

function change(next: Set<Lead>) {
  hidden = next
  changes.tell()
}
