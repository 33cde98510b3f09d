/*
 * Shows suggestions in four tabs by state and opens one in a sheet, for readers whose boot carries
 * research state; others get a page saying whom to ask. The list comes from its own call, apart
 * from the compliance boot, and its reload is handed to the research bar so that an import can
 * refresh it. Tabs, counts and the open sheet are derived from that one loaded list.
 */
import { useState } from 'react'
import type { ResearchState, Suggestion } from '../../../model/compliance/suggestion'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { usePartTour } from '../../ui/tours'
import { useCompliance } from '../data/use-compliance'
import { NO_DISCOVER_TOUR } from '../part-tours'
import { ResearchBar } from './research-bar'
import { LastRun, ResearchRuns } from './research-runs'
import { SuggestionList } from './suggestion-list'
import { SuggestionSheet } from './suggestion-sheet'

/** What else the company should be doing, researched by an outside assistant. */
export function DiscoverPage() {
  // No ai in the boot means no access. Two components are used so that the service call and the
  // tour hook run just for the reader they belong to.
  const { ai } = useCompliance().boot
  return ai ? <Discover ai={ai} /> : <NoDiscover />
}

function NoDiscover() {
  usePartTour(NO_DISCOVER_TOUR)
  return (
    <Page width="read">
      <PageHeader
        title="Discover"
        desc="You don't have access to Discover. Ask an owner for “Run Claude research” or “Approve suggestions” in Roles and access."
      />
    </Page>
  )
}

type State = Suggestion['st']
const TABS: [State, string][] = [
  ['Pending', 'To decide'],
  ['Later', 'Later'],
  ['Approved', 'Approved'],
  ['Dismissed', 'Dismissed'],
]

function Discover({ ai }: { ai: ResearchState }) {
  const { data: all, error, reload } = useLoaded(() => rpc('legacy:apiKxSugg'))
  const [tab, setTab] = useState<State>('Pending')
  // The id is kept, not the suggestion, so the sheet reads the current entry after a reload and
  // closes if it's gone.
  const [opened, setOpened] = useState<string>()
  const inTab = (state: State) => all?.filter(({ st }) => st === state) ?? []
  // Impact weighs double: impact 4 with confidence 2 gives 10, ahead of impact 3 with confidence
  // 3, which gives 9.
  const score = ({ impact, confidence }: Suggestion) => impact * 2 + confidence
  // Sorting in place is fine here, as inTab filters into a new array and the loaded list keeps its
  // order.
  const shown = tab === 'Pending' ? inTab(tab).sort((one, other) => score(other) - score(one)) : inTab(tab)
  return (
    <Page width="read">
      <PageHeader title="Discover" desc="What else the company should be doing, researched by Claude." />
      {ai.canRun && <ResearchBar ai={ai} onFound={reload} />}
      <LastRun ai={ai} />
      <div data-tour="dis-tabs" className="my-5">
        <Tabs
          label="Suggestions"
          value={tab}
          onChange={id => setTab(id as State)}
          tabs={TABS.map(([id, label]) => ({ id, label, count: inTab(id).length || null }))}
        />
      </div>
      {!all && <NotLoaded error={error} retry={reload} rows={3} label="Loading suggestions" />}
      {all && shown.length === 0 && <NothingHere tab={tab} ai={ai} />}
      {shown.length > 0 && <SuggestionList key={tab} suggestions={shown} ai={ai} onOpen={setOpened} />}
      <ResearchRuns ai={ai} />
      <SuggestionSheet
        suggestion={all?.find(({ id }) => id === opened)}
        canApprove={ai.canApprove}
        onClose={() => setOpened(undefined)}
      />
    </Page>
  )
}

function NothingHere({ tab, ai }: { tab: State; ai: ResearchState }) {
  // Before the first run the reader is told how to start; the other tabs have nothing to explain.
  if (tab !== 'Pending') return <EmptyState compact title="Nothing here" />
  return ai.runs.length ? (
    <EmptyState title="No new suggestions" body="Only useful findings with an official source appear here." />
  ) : (
    <EmptyState title="No research yet" body="Press Research to run the first one." />
  )
}
