/*
 * Puts the journey page together: the data and sheet providers outside, the board with its filters
 * inside. useBoard holds the filters and what they leave, and useBoardScroll moves the phases
 * sideways; both are called once in JourneyBoard and handed down, so that navigation, filters and
 * sections act on the same state. The first import is there for its effect: it registers the tour
 * of this page.
 */
import './journey-tour'
import { sumOf } from '../../../model/numbers'
import type { PageProps } from '../../core/client-module'
import { ChoiceTabs } from '../../ui/form/choice-tabs'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { EmptyState } from '../../ui/states'
import { LeadsData } from '../data/leads-data'
import { SheetsProvider } from '../sheets/sheets'
import { NotesView } from './notes-view'
import { PhaseNav } from './phase-nav'
import { PhaseSections } from './phase-sections'
import { type Board, NOTED, useBoard } from './use-board'
import { useBoardScroll } from './use-board-scroll'

/** Every lead where it stands on its way to the sale. */
export const JourneyBoardPage = ({ params }: PageProps) => (
  <Page width="full">
    <LeadsData>
      <SheetsProvider>
        <JourneyBoard phase={params.ph} />
      </SheetsProvider>
    </LeadsData>
  </Page>
)

/**
 * `phase` comes from the page's params. Without one the board isn't scrolled at the start.
 */
function JourneyBoard({ phase }: { phase: string | undefined }) {
  const board = useBoard()
  const scroll = useBoardScroll(phase)
  // The step filter has to go first. With a step chosen, PhaseSections leaves out phases that lack
  // it, and there would be no section to scroll to. `show` waits for the next frame before it
  // looks for the section.
  const pick = (id: string) => {
    board.setStep('')
    scroll.show(id)
  }
  // The notes are checked before emptiness, so that choice shows NotesView even when the board is
  // empty.
  return (
    <>
      <PageHeader title="Journey" />
      <PhaseNav counts={board.counts} onPick={pick} />
      <BoardFilters board={board} />
      {board.step === NOTED ? (
        <NotesView owner={board.owner} showsOwner={board.isManager} />
      ) : board.isEmpty ? (
        <EmptyState title="No open leads yet" body="New leads appear here as soon as they come in." />
      ) : (
        <PhaseSections board={board} scroll={scroll} />
      )}
    </>
  )
}

/**
 * `as const` keeps the ids as the literals "all" and "mine" instead of plain strings.
 */
const WHO = [
  { id: 'all', label: 'Everyone' },
  { id: 'mine', label: 'Mine' },
] as const

function BoardFilters({ board }: { board: Board }) {
  const { isManager, filled, noted, step, setStep, who, setWho } = board
  // With one filled step and no notes, "Every step" and that step would show the same leads, so
  // there is nothing to choose.
  const hasChoice = filled.length > 1 || noted > 0
  if (!hasChoice && !isManager) return null
  return (
    <div className="mb-4 flex flex-wrap items-center gap-3">
      {hasChoice && (
        <span data-tour="journey-show">
          <FilterPicker
            label="Show"
            value={step}
            options={[
              { id: '', label: 'Every step', n: sumOf(filled, ({ n }) => n) },
              ...(noted > 0 ? [{ id: NOTED, label: 'Leads with notes', n: noted }] : []),
              ...filled.map(({ id, t, n }) => ({ id, label: t, n })),
            ]}
            onChange={setStep}
          />
        </span>
      )}
      {isManager && (
        <ChoiceTabs label="Whose leads" tour="journey-who" options={WHO} value={who} onChange={setWho} />
      )}
    </div>
  )
}
