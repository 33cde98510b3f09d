import type { Lead } from '../../../model/leads/lead'
import { type LeadJourney, stepFor } from '../words/lead-journey'

/** Open leads in the order of the journey, a group for each step that holds some. */
export function leadsByStep(journey: LeadJourney, open: Lead[]) {
  const { phases, steps } = journey.shape
  return phases.flatMap(phase =>
    steps
      .filter(({ ph }) => ph === phase.id)
      .flatMap(({ id, t, hint }) => {
        const leads = open.filter(lead => stepFor(journey, lead).id === id)
        if (id === 'demo') leads.sort((one, other) => one.demoAt.localeCompare(other.demoAt))
        return leads.length ? { title: `${phase.t} · ${t}`, hint, leads } : []
      }),
  )
}
