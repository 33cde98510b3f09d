/*
 * The wording of the Leads access levels and the call that sets one. The choice lists are built
 * from LEADS_LEVELS, so their order comes from the model, and the Record types make a new level
 * without a text a type error.
 */
import { LEADS_LEVELS, type LeadsLevel } from '../../../model/people/access-levels'
import { rpc } from '../../core/rpc'

export const LEADS_LABELS: Record<LeadsLevel, string> = {
  Off: 'Off',
  Caller: 'Own leads',
  Assigner: 'Own and unassigned',
  Manager: 'All leads',
}

export const LEADS_ABOUT: Record<LeadsLevel, string> = {
  Off: 'No Leads.',
  Caller: 'Their own leads only.',
  Assigner: 'Their own leads and the unassigned ones.',
  Manager: 'Every lead and how Leads is set up.',
}

const SHORT: Record<LeadsLevel, string> = {
  Off: 'Off',
  Caller: 'Own',
  Assigner: 'Unassigned too',
  Manager: 'All',
}

export const LEADS_CHOICES = LEADS_LEVELS.map(level => [level, LEADS_LABELS[level]] as const)
/**
 * Short text for the button, with the full label as its tooltip.
 */
export const LEADS_SEGMENTS = LEADS_LEVELS.map(level => [level, SHORT[level], LEADS_LABELS[level]] as const)

/** "Leads: own and unassigned", for a line about somebody or a role; empty without any. */
export const leadsWords = (level: LeadsLevel) =>
  level === 'Off' ? '' : `Leads: ${LEADS_LABELS[level].toLowerCase()}`

/**
 * Off is sent as an empty string; other levels go by their own name.
 */
export const setLeadsLevel = (person: string, level: LeadsLevel) =>
  rpc('people.access.leads', person, level === 'Off' ? '' : level)
