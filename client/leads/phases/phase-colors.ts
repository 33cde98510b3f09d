import { OTHER_COLOR, seriesColor, statusColor } from '../../ui/charts/colors'
import type { LeadJourney } from '../words/lead-journey'

/** The phases of the usual journeys; of a company's own ones the first gets a colour as well. */
const KNOWN: Record<string, string> = {
  reach: seriesColor(0),
  demo: seriesColor(4),
  trial: seriesColor(6),
  customer: seriesColor(2),
}

export function phaseColor({ shape }: LeadJourney, id: string) {
  const own = shape.phases.filter(phase => !KNOWN[phase.id])
  if (KNOWN[id]) return KNOWN[id]
  if (own[0]?.id === id) return seriesColor(1)
  return own.some(phase => phase.id === id) ? OTHER_COLOR : statusColor('quiet')
}
