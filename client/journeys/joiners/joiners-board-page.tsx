/*
 * Loads the joiners board and shows it as tiles, two cards and a filtered list. `JoinersBoardPage`
 * handles loading and failure, and mounts `Board` once there is data. `Board` holds the shared
 * state, the filter: tiles, cards and pickers change it through `choose`, and the list and both
 * downloads follow from it. The tours module is imported for its effect on loading, as no name is
 * taken from it.
 */
import '../tours'
import type { JoinerBoard } from '../../../model/journeys/plan'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { exportPdf } from '../../ui/export/export-pdf'
import { Section } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState, ErrorState } from '../../ui/states'
import { useKeptState } from '../../ui/use-kept-state'
import { boardFigures, EVERY_JOINER, type JoinerFilter, joinersTable, shownPlans } from './board-figures'
import { JoinerFilters } from './joiner-filters'
import { joinerTiles } from './joiner-tiles'
import { JoinersList } from './joiners-table'
import { RiskCard } from './risk-card'
import { StagesCard } from './stages-card'

/** Everybody who is joining: where they are, and who needs somebody to act. */
export function JoinersBoardPage() {
  const { data: board, error, reload } = useLoaded(() => rpc('onb.board'), [], { seenAs: 'onb.board' })
  // Data wins over an error, so a board already at hand stays on screen if `error` is set too.
  if (board) return <Board board={board} />
  return (
    <Page>
      {error ? <ErrorState error={error} retry={reload} /> : <Loading label="Loading the joiners" />}
    </Page>
  )
}

/**
 * Being a component of its own lets its hooks come after the check for data; React forbids hooks
 * after a conditional return within one component.
 */
function Board({ board }: { board: JoinerBoard }) {
  // A kept choice may name a track or stage that no active joiner has now. The list is then empty
  // although the tiles still count people.
  const [filter, setFilter] = useKeptState<JoinerFilter>('training.board.f', EVERY_JOINER)
  const { go } = useApp()
  const figures = boardFigures(board)
  const { active } = figures
  // Both downloads take these rows, not all active ones.
  const shown = shownPlans(active, filter)
  const openReviews = () => go('training.reviews')
  // Merges into the latest filter rather than the one of this render, so two quick changes don't
  // undo each other.
  const choose = (part: Partial<JoinerFilter>) => setFilter(filter => ({ ...filter, ...part }))
  return (
    <Page>
      <PageHeader
        title="Joiners"
        desc="Everyone joining: where they are and who needs to act."
        actions={
          <DownloadButtons
            onClick={() => downloadCsv('onboarding', joinersTable(shown))}
            pdf={() => exportPdf('training.board', joinersTable(shown))}
          />
        }
      />
      {active.length === 0 ? (
        <div data-tour="board-empty">
          <EmptyState
            title="Nobody is onboarding"
            body="Approving a joiner in People starts their plan here."
          />
        </div>
      ) : (
        <>
          <div data-tour="board-kpis" className="mb-4">
            <StatTiles items={joinerTiles(board, figures, { choose, openReviews })} />
          </div>
          <div className="mb-10 grid gap-4 lg:grid-cols-2">
            <StagesCard stages={figures.stages} value={filter.stage} onChoose={stage => choose({ stage })} />
            <RiskCard figures={figures} value={filter.risk} onChoose={risk => choose({ risk })} />
          </div>
          <Section title="All joiners" aside={`${shown.length} of ${active.length}`}>
            <JoinerFilters figures={figures} filter={filter} onChange={choose} />
            <div data-tour="board-list">
              {shown.length > 0 ? (
                <JoinersList plans={shown} />
              ) : (
                <EmptyState compact title="Nobody matches" body="Change the filters above." />
              )}
            </div>
          </Section>
        </>
      )}
    </Page>
  )
}
