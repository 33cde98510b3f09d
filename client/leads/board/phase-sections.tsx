/*
 * Lays out the phases in one sideways scroller, each with its step columns. The step filter from
 * the board is applied here, just before drawing. The scroller's ref goes to useBoardScroll, which
 * finds a section by its data-phase and tells whether the arrow button is needed.
 */
import { ChevronRight } from 'lucide-react'
import { HScroll } from '../../ui/hscroll'
import { ICON_BUTTON } from '../../ui/toolbar'
import { useLeads } from '../data/leads-data'
import { phaseColor } from '../phases/phase-colors'
import { PhaseRing } from '../phases/phase-ring'
import type { BoardSection } from './board-sections'
import { tint } from './phase-nav'
import { StepColumn } from './step-column'
import type { Board } from './use-board'
import type { BoardScroll } from './use-board-scroll'

/** The phases side by side, each as wide as the screen; the next one shows at the edge. */
export function PhaseSections({ board, scroll }: { board: Board; scroll: BoardScroll }) {
  const { sections, step } = board
  // An empty step lets every column through. With "demo" chosen, columns of other ids go, and then
  // the phases left without a column go too.
  const shown = sections
    .map(({ phase, columns }) => ({ phase, columns: columns.filter(({ id }) => !step || id === step) }))
    .filter(({ columns }) => columns.length > 0)
  // The container is what the cqw widths of sections and columns are measured against. `relative`
  // on the scroller makes the sections' offsetLeft count from it, and its scroll padding is what
  // goTo subtracts, so a phase lands in line with the page's edge.
  return (
    <div className="@container relative -mx-4 md:-mx-8">
      <HScroll
        ref={scroll.ref}
        fade={[0, 28]}
        className="relative flex scroll-px-4 items-start gap-4 px-4 pb-3 md:scroll-px-8 md:px-8"
      >
        {shown.map((section, place) => (
          <PhaseSection key={section.phase.id} section={section} board={board} isFirst={place === 0} />
        ))}
      </HScroll>
      {scroll.hasMore && (
        <button
          type="button"
          aria-label="Scroll the board right"
          onClick={scroll.on}
          className={`${ICON_BUTTON} absolute top-0 right-4 rounded-full border border-line bg-card shadow-float max-md:hidden`}
        >
          <ChevronRight />
        </button>
      )}
    </div>
  )
}

interface PhaseSectionProps {
  section: BoardSection
  board: Board
  /**
   * Puts the tour mark on one section only, the first of those shown.
   */
  isFirst: boolean
}

/**
 * The least width is the container less the padding on both sides: at 390px that is 390 - 32 =
 * 358px. Wider columns can stretch a section beyond it.
 */
function PhaseSection({ section: { phase, columns }, board, isFirst }: PhaseSectionProps) {
  const { journey } = useLeads()
  const { id, t, goal } = phase
  // The number in the header is read from board.counts, as in PhaseNav, and isn't summed from the
  // columns below. With a step chosen it can therefore differ from what they show.
  return (
    <section
      data-phase={id}
      data-tour={isFirst ? 'lead-group' : undefined}
      aria-label={t}
      className="min-w-[calc(100cqw-32px)] shrink-0 md:min-w-[calc(100cqw-64px)] print:shrink"
    >
      <header className="mb-3 flex min-h-9 items-center gap-2">
        <PhaseRing journey={journey} phase={id} size={16} />
        <h2 className="font-semibold">{t}</h2>
        <span
          className="num rounded-full px-2 text-compact leading-6"
          style={{ background: tint(phaseColor(journey, id), 12) }}
        >
          {board.counts[id]}
        </span>
        {goal && <p className="truncate text-compact text-muted max-md:hidden">{goal}</p>}
      </header>
      <div className="flex items-start gap-3 print:flex-wrap">
        {columns.map(column => (
          <StepColumn key={column.id} column={column} board={board} />
        ))}
      </div>
    </section>
  )
}
