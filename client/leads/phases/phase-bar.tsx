/*
 * Draws how somebody's leads spread over the phases, as a card with a clickable bar or as a thin
 * bar for a table line. Both go through the journey's phases in their order and look the counts up
 * by phase id, so a phase without a count reads as 0.
 */
import { sumOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { ChartCard } from '../../ui/charts/chart-card'
import { ShareBar } from '../../ui/charts/share-bar'
import type { LeadJourney } from '../words/lead-journey'
import { phaseColor } from './phase-colors'
import type { PhaseCounts } from './phase-counts'

interface PhaseBarProps {
  journey: LeadJourney
  counts: PhaseCounts
}

/** Where somebody's leads stand; a phase opens on the board. */
export function PhaseCard({ title, journey, counts }: PhaseBarProps & { title: string }) {
  const { go } = useApp()
  return (
    <ChartCard
      title={title}
      desc="Open leads by phase. Tap one to see them."
      actions={
        <span className="num text-compact text-muted">{plural(sumOf(Object.values(counts)), 'lead')}</span>
      }
    >
      <ShareBar
        hideZero={false}
        segs={journey.shape.phases.map(({ id, t }) => ({
          ...{ key: id, label: t, count: counts[id] ?? 0, color: phaseColor(journey, id) },
          // `ph` carries the phase to the board.
          onClick: () => go('leads.journey', { ph: id }),
        }))}
      />
    </ChartCard>
  )
}

/** The same for a line of a table: a thin bar, and the counts in words. */
export function PhaseBar({ journey, counts }: PhaseBarProps) {
  const phases = journey.shape.phases.map(({ id, t }) => ({ id, t, count: counts[id] ?? 0 }))
  // Phases at 0 are left out because the minimum width would still draw them. Counts of 3, 0 and 1
  // give two pieces at about 3 to 1, while the text below still names all three.
  const drawn = phases.filter(({ count }) => count > 0)
  return (
    <div>
      <div
        role="img"
        aria-label={drawn.map(({ count, t }) => `${count} in ${t}`).join(', ') || 'Nothing yet'}
        className={`flex h-2 gap-0.5 overflow-clip rounded-full ${drawn.length ? '' : 'viz-track'}`}
      >
        {drawn.map(({ id, count }) => (
          <span
            key={id}
            className="min-w-1"
            style={{ flex: `${count} 1 0`, background: phaseColor(journey, id) }}
          />
        ))}
      </div>
      <p className="num mt-1 truncate text-muted text-xs">
        {phases.map(({ count, t }) => `${count} ${t.toLowerCase()}`).join(' · ')}
      </p>
    </div>
  )
}
