/*
 * Draws a row of buttons, one for each phase of the journey, with its colour, ring and count. A
 * press hands the phase id to onPick; the page then clears the step filter and scrolls to the
 * section with that id. `tint` is shared with the section headers.
 */
import { AnimatedNumber } from '../../ui/animated-number'
import { HScroll } from '../../ui/hscroll'
import { useLeads } from '../data/leads-data'
import { phaseColor } from '../phases/phase-colors'
import type { PhaseCounts } from '../phases/phase-counts'
import { PhaseRing } from '../phases/phase-ring'

/** Leads to a phase of the board, and says how many stand in it. */
export function PhaseNav({ counts, onPick }: { counts: PhaseCounts; onPick(phase: string): void }) {
  // The buttons follow the journey and not the counts, so a phase missing from `counts` keeps its
  // button and shows 0.
  const { journey } = useLeads()
  return (
    <HScroll
      as="nav"
      snap={false}
      aria-label="Phases"
      data-tour="journey-phases"
      className="-mx-4 mb-4 flex gap-2 px-4 py-1 md:mx-0 md:px-0"
    >
      {journey.shape.phases.map(({ id, t }) => (
        <button
          key={id}
          type="button"
          onClick={() => onPick(id)}
          className="hit inline-flex h-10 shrink-0 items-center gap-2 rounded-full px-4 font-medium text-sm transition-[filter] hover:brightness-95"
          style={{ background: tint(phaseColor(journey, id), 9) }}
        >
          <PhaseRing journey={journey} phase={id} />
          {t}
          <AnimatedNumber value={counts[id] ?? 0} className="num" />
          <span className="sr-only">open</span>
        </button>
      ))}
    </HScroll>
  )
}

/** A colour over whatever lies below, so many per cent strong. */
export const tint = (color: string, strength: number) =>
  `color-mix(in srgb, ${color} ${strength}%, transparent)`
