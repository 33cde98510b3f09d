/*
 * Lists questions about statements, filtered by waiting, answered or all. The choice is kept
 * state, and a change of it loads the list again. After an answer the row calls `reload`, so the
 * list is read afresh rather than patched here.
 */
import './tour'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Card } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { useKeptState } from '../../ui/use-kept-state'
import { VirtualList } from '../../ui/virtual-list'
import { QuestionRow } from './question-row'

type Shown = 'open' | 'answered' | 'all'

/** What people ask about their statements, for those who answer for them. */
export function IncentiveQuestions() {
  const [shown, setShown] = useKeptState<Shown>('inc.disputes.status', 'open')
  // The result is stamped with the filter it was loaded for, because the data held can still
  // belong to the previous choice while the next one loads.
  const { data, error, reload } = useLoaded(
    async () => ({ ...(await rpc('inc.disputes', shown)), shown }),
    [shown],
    { seenAs: `inc.disputes.${shown}` },
  )
  // A stale list stays on screen, dimmed. If the new load fails it gives way to the error, so old
  // rows never stand under the wrong filter. The rows and the empty text go by `data.shown` for
  // the same reason.
  const isStale = data?.shown !== shown
  return (
    <Page width="read">
      <PageHeader title="Questions" desc="Questions about statements. Answer within 7 days." />
      <div data-tour="q-filter" className="mb-5">
        <Tabs
          label="Show"
          role="radiogroup"
          value={shown}
          onChange={id => setShown(id as Shown)}
          tabs={[
            { id: 'open', label: 'Waiting' },
            { id: 'answered', label: 'Answered' },
            { id: 'all', label: 'All' },
          ]}
        />
      </div>
      {!data || (isStale && error) ? (
        <NotLoaded label="Loading questions" error={error} retry={reload} />
      ) : data.questions.length ? (
        <div aria-busy={isStale} className="transition-opacity aria-busy:opacity-60">
          <Card tour="q-list">
            <VirtualList
              divided
              estimate={120}
              items={data.questions}
              keyOf={({ id }) => id}
              render={question => (
                <QuestionRow
                  question={question}
                  canAnswer={data.canResolve}
                  onAnswered={reload}
                  showsName
                  showsState={data.shown === 'all'}
                />
              )}
            />
          </Card>
        </div>
      ) : (
        <EmptyState
          title={data.shown === 'open' ? 'No questions waiting' : 'No questions'}
          body="Questions about statement lines show up here."
        />
      )}
    </Page>
  )
}
