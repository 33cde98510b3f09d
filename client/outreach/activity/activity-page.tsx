/*
 * Shows the outreach activity page and owns what its two lists share: the open tab, the filters
 * and the settled search text. Importing the tour registers it as a side effect. Tabs, filters and
 * list wait for the outreach data, since the plan picker needs its plans.
 */
import './tour'
import { useState } from 'react'
import type { PageProps } from '../../core/client-module'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { Tabs } from '../../ui/tabs'
import { useSettled } from '../../ui/use-settled'
import { useOutreach } from '../use-outreach'
import { ActivityFilters } from './activity-filters'
import { AttemptList } from './attempt-list'
import { RunList } from './run-list'
import { useFilters } from './use-filters'

export type ActivityTab = 'log' | 'people'

/** What the plans did: each call and message, and everybody who is in one. */
export function OutreachActivity({ params }: PageProps) {
  const { data: boot, error, reload } = useOutreach()
  const [tab, setTab] = useState<ActivityTab>('log')
  // The result from the link only seeds the first render; later changes go through the filters.
  const filters = useFilters(params.result)
  // Trimming comes before settling, so a trailing space doesn't lead to another search.
  const search = useSettled(filters.chosen.typed.trim(), 250)
  // Both lists take the same props. Switching unmounts the old one, so its opened row is
  // forgotten, while the filters live up here and survive.
  const List = tab === 'log' ? AttemptList : RunList
  return (
    <Page>
      <PageHeader
        title="Outreach activity"
        desc="Every AI call and message, with what came of it. Also noted on each lead and applicant."
      />
      {boot ? (
        <>
          <div data-tour="out-tabs" className="mb-4">
            <Tabs
              variant="underline"
              label="Show"
              value={tab}
              onChange={id => setTab(id as ActivityTab)}
              tabs={[
                { id: 'log', label: 'Calls and messages' },
                { id: 'people', label: 'People in plans' },
              ]}
            />
          </div>
          <div data-tour="out-filters" className="mb-4">
            <ActivityFilters tab={tab} filters={filters} plans={boot.plans} />
          </div>
          <List filters={filters} search={search} />
        </>
      ) : (
        <NotLoaded rows={5} label="Loading the activity" error={error} retry={reload} />
      )}
    </Page>
  )
}
