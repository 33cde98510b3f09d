/*
 * Puts the candidates page together from the filters, one of two views, the bar for ticked
 * applications and the decision dialog. One list state and one set of ticks are made here and
 * handed down, which is how a drop on the board can open the dialog that is rendered here. The
 * first import is there for its side effects alone and binds no name.
 */
import '../tours'
import { plural } from '../../../model/words'
import type { PageProps } from '../../core/client-module'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FoundStatus } from '../../ui/found-status'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState, ErrorState } from '../../ui/states'
import { DecisionDialog } from '../applications/decision-dialog'
import { Board } from './board'
import { CandidateFilters } from './candidate-filters'
import { CandidateTable } from './candidate-table'
import { TickedBar } from './ticked-bar'
import { type CandidateList, useCandidates } from './use-candidates'
import { useTicks } from './use-ticks'

/** Everybody who applied, by where they stand or as a table. */
export const CandidatesPage = ({ params }: PageProps) => (
  // other parameters are another question
  <Candidates key={JSON.stringify(params)} params={params} />
)

/**
 * Until the counts arrive, the total is undefined and so not 0: the board or table is already
 * mounted and loads alongside. Just a known total of 0 replaces it with the empty state.
 */
function Candidates({ params }: Pick<PageProps, 'params'>) {
  const list = useCandidates(params)
  const ticks = useTicks()
  const { view, setView, counts, error, reload } = list
  // Ticks do not carry over to the other view, where the same rows may not be loaded.
  const show = (next: typeof view) => {
    ticks.clear()
    setView(next)
  }
  return (
    <Page width="full">
      <PageHeader
        title="Candidates"
        desc={descriptionOf(list)}
        actions={
          <span data-tour="hc-view">
            <ChoicePills label="View" items={VIEWS} value={view} onChange={show} />
          </span>
        }
      />
      <CandidateFilters list={list} />
      <FoundStatus typed={list.query} count={counts?.total} />
      <div className="mt-4">
        {!counts && error && <ErrorState error={error} retry={reload} />}
        {counts?.total === 0 && (
          <EmptyState
            title="No applications here"
            body="Share a job's link from its Links tab, or clear the filters."
          />
        )}
        {counts?.total !== 0 &&
          (view === 'board' ? (
            <Board list={list} ticks={ticks} />
          ) : (
            <CandidateTable list={list} ticks={ticks} />
          ))}
      </div>
      <TickedBar ticks={ticks} />
      <DecisionDialog
        ask={ticks.asked}
        onClose={() => ticks.ask(undefined)}
        onDone={() => {
          // Closes the question and then drops the ticks, as the decision is made. Closing the
          // dialog without deciding leaves the ticks for another try.
          ticks.ask(undefined)
          ticks.clear()
        }}
      />
    </Page>
  )
}

const VIEWS = [
  ['board', 'Board'],
  ['table', 'Table'],
] as const

/**
 * Names the job when the chosen id is among the loaded jobs. With 12 applications and a job titled
 * Cook, the count is followed by "for Cook" and a full stop; otherwise the full stop comes right
 * after the count.
 */
function descriptionOf({ counts, job, jobs }: CandidateList) {
  if (!counts) return 'Every application, by status.'
  const title = jobs.find(({ id }) => id === job)?.title
  return `${plural(counts.total, 'application')}${title ? ` for ${title}` : ''}.`
}
