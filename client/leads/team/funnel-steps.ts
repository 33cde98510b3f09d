/*
 * Turns the funnel counts into labelled, coloured steps for a chart, leaving out those that the
 * company's way of selling doesn't have.
 */
import type { FunnelKey, LeadsFigures } from '../../../model/leads/figures'
import { meetingWords } from '../../../model/leads/journey'
import { seriesColor } from '../../ui/charts/colors'

/**
 * Mixed with the card's own colour, so the paler shade follows the theme.
 */
const lighter = (place: number) => `color-mix(in srgb, ${seriesColor(place)} 65%, var(--card))`

/**
 * Reached and held are paler shades of the step before them.
 */
const COLORS: Record<FunnelKey, string> = {
  in: seriesColor(0),
  reached: lighter(0),
  booked: seriesColor(4),
  held: lighter(4),
  trial: seriesColor(6),
  paid: seriesColor(2),
}

/** How far the leads that came in got, on the steps that the company has. */
export function funnelSteps({ funnel, selling }: Pick<LeadsFigures, 'funnel' | 'selling'>) {
  const { W } = meetingWords(selling)
  const meets = selling.style !== 'direct'
  // Array order is the funnel's order; a false label drops its step below.
  const labels: [FunnelKey, string | false][] = [
    ['in', 'Came in'],
    ['reached', 'Reached'],
    ['booked', meets && `${W} booked`],
    ['held', meets && `${W} held`],
    ['trial', selling.style === 'demo' && 'Trial'],
    ['paid', 'Paid'],
  ]
  return labels.flatMap(([key, label]) =>
    label ? { key, label, value: funnel[key], color: COLORS[key] } : [],
  )
}
