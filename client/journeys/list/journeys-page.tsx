/*
 * Loads the journeys, then shows them under filter tabs with a way to make a new one. The page
 * owns the loading states and the new-journey dialog, while the list owns the filter and the row
 * actions; both read from the same store. With no journeys at all, archived ones included, the
 * list gives way to an invitation to make the first.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import type { Journey } from '../../../model/journeys/journey'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { Card } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState, ErrorState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { useKeptState } from '../../ui/use-kept-state'
import { useJourneySteps } from '../journey-steps'
import { type JourneysStore, useJourneys } from '../use-journeys'
import { JourneyRow } from './journey-row'
import { NewJourneyDialog } from './new-journey-dialog'

/** What the company has its new people go through. */
export function JourneysPage() {
  const store = useJourneys()
  const { data, error, reload } = store
  const { go } = useApp()
  // Shared by the header's button and the empty state's button, so one dialog serves both.
  const [isNew, setIsNew] = useState(false)
  if (!data)
    return (
      <Page>
        {error ? <ErrorState error={error} retry={reload} /> : <Loading label="Loading journeys" />}
      </Page>
    )
  const { templates, canCreate } = data
  return (
    <Page>
      <PageHeader
        title="Journeys"
        desc={describe(templates.filter(({ archived }) => !archived))}
        primary={canCreate ? { icon: Plus, label: 'New journey', onClick: () => setIsNew(true) } : undefined}
      />
      {templates.length > 0 ? (
        <JourneyList journeys={templates} store={store} />
      ) : (
        <EmptyState
          title="No journeys yet"
          body="A journey is the steps a new joiner follows. Make one, then give it to a job in Hiring."
          action={canCreate && <Button onClick={() => setIsNew(true)}>New journey</Button>}
        />
      )}
      <NewJourneyDialog
        open={isNew}
        journeys={templates}
        onClose={() => setIsNew(false)}
        onMade={id => go('training.journey', { id })}
      />
    </Page>
  )
}

/**
 * Expects the archived journeys to be filtered out already. With three active journeys of which
 * two have jobs, the counts are 3 and 2. When all are archived the list is empty too, and the
 * general sentence is used.
 */
function describe(active: Journey[]) {
  const given = active.filter(({ jobs }) => jobs.length > 0).length
  return active.length
    ? `${plural(active.length, 'journey')}, ${given} given to jobs.`
    : 'The steps a new joiner follows, from before day one to the end of probation.'
}

/**
 * Drives the tabs, the filtering and the empty texts together. The order of the keys is the order
 * of the tabs, and each key is also the tab's id and the filter's stored value, so a new entry
 * needs nothing else.
 */
const FILTERS = {
  active: {
    label: 'All',
    empty: 'Every journey is archived',
    holds: ({ archived }: Journey) => !archived,
  },
  unassigned: {
    label: 'Not given to a job',
    empty: 'Every journey is given to a job',
    // The company default is left out even without jobs, because it still reaches joiners whose
    // job gives no journey. An unassigned journey is also counted under the first tab, so the tab
    // counts can add up to more than the number of journeys.
    holds: ({ archived, jobs, isDefault }: Journey) => !archived && !jobs.length && !isDefault,
  },
  archived: { label: 'Archived', empty: 'Nothing archived', holds: ({ archived }: Journey) => archived },
}
type JourneyFilter = keyof typeof FILTERS

function JourneyList({ journeys, store }: { journeys: Journey[]; store: JourneysStore }) {
  // Kept under its own key through `useKeptState`, unlike the dialog's plain state. The tabs hand
  // back an id as text, and the cast on it holds because the ids are made from the keys of
  // `FILTERS`.
  const [filter, setFilter] = useKeptState<JourneyFilter>('training.journeys.filter', 'active')
  // Deletion doesn't pass through the store's `write`, so the reload is what takes the deleted row
  // out of the list.
  const { dialog, ...steps } = useJourneySteps(store, store.reload)
  const { holds, empty } = FILTERS[filter]
  const shown = journeys.filter(holds)
  return (
    <>
      <Tabs
        id="journeys-filter"
        label="Show"
        className="mb-4"
        value={filter}
        onChange={id => setFilter(id as JourneyFilter)}
        tabs={Object.entries(FILTERS).map(([id, { label, holds }]) => ({
          ...{ id, label },
          count: journeys.filter(holds).length,
        }))}
      />
      {shown.length > 0 ? (
        <Card>
          {shown.map(journey => (
            <JourneyRow
              key={journey.id}
              journey={journey}
              canManage={Boolean(store.data?.canCreate)}
              steps={steps}
            />
          ))}
        </Card>
      ) : (
        <EmptyState compact title={empty} />
      )}
      {dialog}
    </>
  )
}
