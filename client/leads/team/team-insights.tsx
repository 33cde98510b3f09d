/*
 * Holds the cards about a whole team: open leads by phase, calls by person, sources, reasons for
 * closing, and meetings with sales. JourneyNow reads the live leads and ignores any period, while
 * the others draw on figures or rows passed in and use the range for their wording alone.
 * Companies that sell directly hold no meetings, so the cards on sources and sales switch to won
 * leads and leave out attendance. Where there is nothing to draw, the cards for callers, sources
 * and reasons show a sentence instead of an empty chart.
 */
import type { LeadsFigures } from '../../../model/leads/figures'
import { meetingWords } from '../../../model/leads/journey'
import { percentOf } from '../../../model/numbers'
import { plural, pluralWord } from '../../../model/words'
import { useApp } from '../../core/app-context'
import type { DateRange } from '../../core/date-ranges'
import { ChartCard } from '../../ui/charts/chart-card'
import { spreadColor } from '../../ui/charts/colors'
import { Donut } from '../../ui/charts/donut'
import { Gauge } from '../../ui/charts/gauge'
import { RankedBars } from '../../ui/charts/ranked-bars'
import { useLeads } from '../data/leads-data'
import { phaseColor } from '../phases/phase-colors'
import { phaseCounts } from '../phases/phase-counts'
import { periodWords } from './period-words'
import type { TeamRow } from './use-team-rows'

interface CardProps {
  figures: LeadsFigures
  range: DateRange
}

/** of sources and reasons; the rest is rare */
const SLICES = 7

/** Of all open leads, also those of somebody who no longer sells. */
export function JourneyNow({ paying }: { paying: number }) {
  const { go } = useApp()
  const { journey, leads } = useLeads()
  // Filters on closed and not on the owner, or the leads of someone who has left would vanish from
  // the count.
  const open = leads.filter(({ closed }) => !closed)
  const counts = phaseCounts(journey, open, paying)
  // A phase without a count gets 0, so it remains in the list of slices.
  const slices = journey.shape.phases.map(({ id, t }) => ({
    ...{ key: id, label: t, value: counts[id] ?? 0, color: phaseColor(journey, id) },
    onClick: () => go('leads.journey', { ph: id }),
  }))
  // The two totals differ on purpose: with 2 open leads and 12 customers the corner says 14 leads
  // and the middle says 2.
  return (
    <ChartCard
      title="The journey right now"
      desc="Open leads by phase. Tap one to open it on the board."
      actions={<span className="num text-compact text-muted">{plural(open.length + paying, 'lead')}</span>}
    >
      <Donut slices={slices} center={open.length} centerLabel="open leads" />
    </ChartCard>
  )
}

interface WhoCallsProps {
  rows: TeamRow[]
  range: DateRange
  onOpen(person: string): void
}

export function WhoCalls({ rows, range, onOpen }: WhoCallsProps) {
  // Rows without an id are left out, as onOpen needs one to open a person.
  const people = rows.filter(({ id }) => id)
  const callers = people.filter(({ calls }) => calls > 0)
  // Named under the bars, but just when somebody else did call; if nobody did, one sentence stands
  // for the whole team.
  const others = people.filter(({ calls }) => calls === 0)
  return (
    <ChartCard title="Who's calling" desc={`Calls ${periodWords(range)}, person by person`}>
      {callers.length ? (
        <>
          <RankedBars
            unit="calls"
            rows={callers.map(({ id, name, calls, open, paying }) => ({
              ...{ key: id, name, value: calls, onClick: () => onOpen(id) },
              sub: `${open} open · ${plural(paying, 'customer')}`,
            }))}
          />
          {others.length > 0 && (
            <p className="mt-3 text-compact text-muted">
              No calls yet: {others.map(({ name }) => name).join(', ')}
            </p>
          )}
        </>
      ) : (
        <p className="py-6 text-center text-muted">No calls {periodWords(range)} yet.</p>
      )}
    </ChartCard>
  )
}

/**
 * Takes the first seven sources in the order they come, without sorting, so the caller's figures
 * decide which ones are shown. The line under a source counts booked meetings, or won leads where
 * the company sells directly.
 */
export function LeadSources({ figures: { sources, selling }, range }: CardProps) {
  const { w, ws } = meetingWords(selling)
  const meets = selling.style !== 'direct'
  return (
    <ChartCard
      title="Where leads come from"
      desc={`Came in ${periodWords(range)}; ${meets ? ws : 'sales'} ${meets ? 'booked ' : ''}from each`}
    >
      {sources.length ? (
        <Donut
          stack
          centerLabel="leads"
          slices={sources.slice(0, SLICES).map(({ source, count, meetings, won }, place) => ({
            ...{ key: source, label: source, value: count, color: spreadColor(place) },
            sub: meets ? `${meetings} ${pluralWord(meetings, w, ws)} booked` : `${won} won`,
          }))}
        />
      ) : (
        <p className="py-6 text-center text-muted">No leads came in {periodWords(range)}.</p>
      )}
    </ChartCard>
  )
}

export function ClosedReasons({ figures: { lost }, range }: CardProps) {
  // Swaps the dash for a colon at the start of a reason: "Unqualified – No budget" becomes
  // "Unqualified: No budget". Other reasons pass unchanged.
  const reasons = lost.map(({ reason, count }) => ({
    reason: reason.replace(/^Unqualified – /, 'Unqualified: '),
    count,
  }))
  // Two names are enough to tell the three cases apart: no reason gives the empty text, a single
  // one gives a sentence, since a ring of one slice would say nothing, and two or more give the
  // chart.
  const [first, second] = reasons
  return (
    <ChartCard title="Why leads closed" desc={`Lost or unqualified, came in ${periodWords(range)}`}>
      {!first && <p className="py-6 text-center text-muted">No leads closed {periodWords(range)}.</p>}
      {first && !second && (
        <p>
          {plural(first.count, 'lead')} closed, all for one reason:
          <span className="block font-medium">{first.reason}</span>
        </p>
      )}
      {second && (
        <Donut
          stack
          centerLabel="closed"
          slices={reasons.slice(0, SLICES).map(({ reason, count }, place) => ({
            ...{ key: reason, label: reason, value: count, color: spreadColor(place) },
          }))}
        />
      )}
    </ChartCard>
  )
}

export function MeetingsAndSales({ figures: { meetings, funnel, selling }, range }: CardProps) {
  const { Ws, ws } = meetingWords(selling)
  const meets = selling.style !== 'direct'
  // Meetings with a known result, whether the lead came or not. With 6 joined and 2 missed, the
  // gauge shows 75% and "6 of 8".
  const both = meetings.joined + meetings.missed
  // Win rate is measured against the leads that came in, not against meetings, so it also works
  // for a company without any: 5 paid of 20 gives 25%.
  return (
    <ChartCard
      title={meets ? `${Ws} and sales` : 'Sales'}
      desc={`New leads and ${meets ? ws : 'sales'} ${periodWords(range)}`}
    >
      <div className="flex flex-wrap justify-around gap-x-4 gap-y-6">
        {meets && (
          <Gauge
            size={148}
            label="Showed up"
            value={percentOf(meetings.joined, both)}
            sub={`${meetings.joined} of ${both} ${ws}`}
          />
        )}
        <Gauge
          size={148}
          label="Win rate"
          value={percentOf(funnel.paid, funnel.in)}
          sub={`${funnel.paid} of ${funnel.in} new leads paid`}
        />
      </div>
    </ChartCard>
  )
}
