import type { Heat, Lead } from '../../../model/leads/lead'

const HEATS: Heat[] = ['Hot', 'Warm', 'Cold']

/** Deals leads out in turn, the hottest first, so that everybody gets a fair share of the best. Answers owners by lead. */
export function splitLeads(leads: Pick<Lead, 'id' | 'heat'>[], people: string[]): Record<string, string> {
  const byHeat = leads.toSorted((one, other) => HEATS.indexOf(one.heat) - HEATS.indexOf(other.heat))
  return Object.fromEntries(byHeat.map(({ id }, turn) => [id, people[turn % people.length] as string]))
}
