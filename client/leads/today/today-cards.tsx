/*
 * Turns the day's plan and the call counts into four tiles, each with a figure, a line of words
 * and mostly a ring for its share of a whole. The plan gives what is due and late, the leads data
 * gives calls and target, and the open leads are counted here for meetings. The fourth tile
 * depends on whether the journey has meetings; without them it shows the hot leads.
 */
import { parseBdDateTime } from '../../../model/dates'
import { nowBd } from '../../core/bd-clock'
import { RingChart } from '../../ui/charts/ring-chart'
import { MetricBand, type MetricCell } from '../../ui/metric-band'
import { useLeads } from '../data/leads-data'
import { useLeadsNav } from '../data/use-leads-nav'
import { useSheets } from '../sheets/use-sheets'
import { phaseFor } from '../words/lead-journey'
import type { Today } from './use-today'

const WEEK = 7 * 86_400_000

/** The day in four figures. */
export function TodayCards({ today: { open, hot, plan } }: { today: Today }) {
  const { boot, journey } = useLeads()
  const sheets = useSheets()
  const nav = useLeadsNav()
  const { doneToday: calls, target } = boot
  const { Ws, ws, w, meets } = journey
  const late = plan.late.length
  // Late leads are part of the day's work: 3 late and 4 still to come make 7, and the ring of the
  // late tile then shows 3 of 7.
  const due = late + plan.later.length

  const now = nowBd().getTime()
  // The week runs from this very moment for seven times 24 hours, both ends included, not from
  // Monday or midnight. A lead without a meeting time gets 0, which lies before now and so isn't
  // counted. Both times are on the Dhaka clock, which makes them comparable.
  const booked = open.filter(({ demoAt, demoStatus }) => {
    const at = parseBdDateTime(demoAt)?.getTime() ?? 0
    return at >= now && at <= now + WEEK && demoStatus !== 'No-show' && demoStatus !== 'Cancelled'
  }).length
  const meeting = open.filter(lead => phaseFor(journey, lead).id === 'demo').length

  // An empty whole gives an empty ring instead of NaN. The colour is left out when none is given,
  // so that the chart's own default applies.
  const ring = (part: number, whole: number, label: string, color?: string) => (
    <RingChart value={whole ? part / whole : 0} label={label} {...(color && { color })} />
  )
  const cells: MetricCell[] = [
    {
      label: 'To work today',
      value: due,
      sub: due ? `of ${open.length} open, ${plan.later.length} still to come` : 'Nothing else due today',
      art: ring(due, open.length, `${due} of ${open.length} open leads are due today`),
    },
    {
      label: 'Late',
      value: late,
      sub: late ? 'Chase these first' : 'Nothing late',
      art: ring(late, due, `${late} of ${due} due today are late`),
      ...(late > 0 && {
        tone: 'bad',
        // Hands over the ids in the plan's order, the longest waiting first. With nothing late the
        // tile has neither this link nor the bad tone.
        to: () => sheets.open({ k: 'late', ids: plan.late.map(({ id }) => id) }),
      }),
    },
    {
      label: 'Calls today',
      value: calls,
      sub: target ? `Target ${target} a day` : 'Logged today',
      art:
        target > 0 &&
        ring(calls, target, `${calls} of ${target} calls`, calls >= target ? 'var(--good)' : undefined),
    },
    meets
      ? {
          label: `${Ws}, next 7 days`,
          value: booked,
          sub: booked ? 'Booked, not cancelled' : `No ${ws} booked yet`,
          art: ring(booked, meeting, `${booked} of ${meeting} leads in the ${w} phase are booked this week`),
          to: () => nav.journey('demo'),
        }
      : {
          label: 'Hot leads',
          value: hot.length,
          sub: 'Most likely to buy',
          art: ring(hot.length, open.length, `${hot.length} of ${open.length} open leads are hot`),
        },
  ]
  return (
    <div data-tour="today-cards" className="mb-6">
      <MetricBand cells={cells} />
    </div>
  )
}
