/*
 * Shows the leads register as tabs over one set of loaded leads. `LeadsData` wraps the list and
 * supplies, through `useLeads`, the person and the leads; those not closed go to the open tab, and
 * the ones among them without an owner to the assign tab. Closed leads aren't passed on from here:
 * only their total is asked for, for the tab's count and the description. The chosen tab and the
 * search text are kept state, and the open and closed tabs share that text.
 */
import './list-tour'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { pluralWord } from '../../../model/words'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { Tabs } from '../../ui/tabs'
import { useKeptState } from '../../ui/use-kept-state'
import { LeadsData, useLeads } from '../data/leads-data'
import { AddLeadDialog } from '../sheets/add-lead-dialog'
import { SheetsProvider } from '../sheets/sheets'
import { AllLeadsTab } from './all-leads-tab'
import { AssignTab } from './assign-tab'
import { ClosedTab } from './closed-tab'

/** The register of leads: those that wait for an owner, the open ones, and what was closed. */
export const LeadsListPage = ({ params }: PageProps) => (
  <Page>
    <LeadsData>
      <SheetsProvider>
        <LeadsList asked={params.tab} />
      </SheetsProvider>
    </LeadsData>
  </Page>
)

type Tab = 'assign' | 'all' | 'closed'

function LeadsList({ asked }: { asked: string | undefined }) {
  const { me, leads } = useLeads()
  const isManager = me.admin || me.assigner
  const open = leads.filter(({ closed }) => !closed)
  // Taken from the open leads, so a closed lead without an owner isn't offered for assigning.
  const unowned = open.filter(({ owner }) => !owner)
  // A link may ask for a tab, but `assign` is honoured for managers only. With nothing asked, a
  // manager starts there when at least one open lead lacks an owner; with 0 such leads, or for
  // anyone else, it is `all`.
  const [tab, setTab] = useKeptState<Tab>('leads.list.tab', () => {
    if (asked === 'all' || asked === 'closed') return asked
    return isManager && (asked === 'assign' || unowned.length) ? 'assign' : 'all'
  })
  const [typed, setTyped] = useKeptState('leads.list.q', '')
  const [isAdding, setAdding] = useState(false)
  const closed = useClosedCount()

  const show = (next: string) => {
    // Both searchable tabs read this text, so what was typed in one would otherwise narrow the
    // next.
    setTyped('')
    setTab(next as Tab)
  }
  return (
    <>
      <PageHeader
        title="All leads"
        desc={descriptionOf(tab, { isManager, unowned: unowned.length, closed })}
        primary={{
          ...{ icon: Plus, label: 'Add a lead', quiet: true, tour: 'list-add' },
          onClick: () => setAdding(true),
        }}
      />
      <div data-tour="list-tabs" className="mb-5">
        <Tabs
          label="Leads"
          variant="underline"
          value={tab}
          onChange={show}
          tabs={[
            ...(isManager ? [{ id: 'assign', label: 'Assign', count: unowned.length }] : []),
            { id: 'all', label: 'All leads', count: open.length },
            { id: 'closed', label: 'Closed', count: closed },
          ]}
        />
      </div>
      <AddLeadDialog open={isAdding} onClose={() => setAdding(false)} />
      {tab === 'assign' && <AssignTab leads={unowned} />}
      {tab === 'all' && <AllLeadsTab leads={open} typed={typed} onType={setTyped} />}
      {tab === 'closed' && <ClosedTab typed={typed} onType={setTyped} />}
    </>
  )
}

function useClosedCount() {
  // One row is enough, as only `total` is read; until it is there the description shows "…" in its
  // place.
  const { data } = useLoaded(() => rpc('leads.closed.list', { limit: 1 }), [], { seenAs: 'leads.closed' })
  return data?.total
}

function descriptionOf(
  tab: Tab,
  { isManager, unowned, closed }: { isManager: boolean; unowned: number; closed: number | undefined },
) {
  if (tab === 'all')
    return isManager
      ? 'Every open lead. Tap one to open it; tick several to reassign them.'
      : 'Every open lead of yours.'
  if (tab === 'closed')
    return closed === 0 ? 'Nothing closed yet.' : `${closed ?? '…'} closed, kept for the record.`
  if (!unowned) return 'Nothing waiting for an owner.'
  return `${unowned} new ${pluralWord(unowned, 'lead needs', 'leads need')} an owner.`
}
