/*
 * Draws the operator page: one overview is loaded here and handed to the tabs that need it, while
 * the others are drawn without it. What must outlast a single tab lives here: the chosen tab, the
 * company open in the sheet, the company open under Push, and the actions with their dialogs. The
 * actions are given reload, so that a change can bring the overview, and with it the counts on the
 * tabs, up to date. Importing the tour registers it as a side effect.
 */
import './ops-tour'
import { useState } from 'react'
import type { OpsOverview, PushCompany } from '../../model/operator/methods'
import { errorString } from '../core/error-texts'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { CountBadge } from '../ui/badge'
import { PagePart } from '../ui/entry-key'
import { FadeUp } from '../ui/motion'
import { NotLoaded } from '../ui/not-loaded'
import { Page } from '../ui/page'
import { PageHeader } from '../ui/page-header'
import { Tabs } from '../ui/tabs'
import { CellLinks } from './cell-links'
import { CompaniesTab } from './companies/companies-tab'
import { CompanySheet } from './companies/company-sheet'
import { useCompanyActions } from './companies/use-company-actions'
import { DeletionsTab } from './deletions-tab'
import { AppErrorsTab } from './errors/app-errors-tab'
import { PushTab } from './push/push-tab'
import { RulesTab } from './rules/rules-tab'
import { SignupsTab } from './sign-ups/signups-tab'
import { VersionsTab } from './versions/versions-tab'
import { VexoOpsTab } from './vexo/vexo-ops-tab'

/** For those who run VexoKX: the companies on it, and what holds for all of them. */
export function OpsPage() {
  // An error without an overview puts NotLoaded in place of the page. If an overview is held, the
  // error stands above the tabs and the page stays usable.
  const { data: overview, error, reload } = useLoaded(() => rpc('ops.overview'), [], { live: false })
  const [tab, setTab] = useState('signups')
  // An id and not the company itself: the sheet looks it up in the current overview at each draw,
  // so after a reload it shows the new state. With '' or an id that is gone it gets undefined.
  const [open, setOpen] = useState('')
  // Kept here and not in PushTab, because PagePart takes its id as well and a change of tab has to
  // clear it.
  const [reached, setReached] = useState<PushCompany>()
  const actions = useCompanyActions(reload)
  // Used by the tabs and by the link from Sign-ups to the rules. Without the reset, coming back to
  // Push would open the last company's people instead of the list.
  const choose = (next: string) => {
    setTab(next)
    setReached(undefined)
  }
  return (
    <PagePart value={reached?.id ?? ''}>
      <Page width="dash">
        <PageHeader title="Belvane admin" info="Only Belvane staff (OPERATOR_EMAILS) can see this page." />
        {!overview && <NotLoaded error={error && errorString(error)} retry={reload} />}
        {overview && (
          <>
            {error && (
              <p role="alert" className="mb-3 text-bad text-sm">
                {errorString(error)}
              </p>
            )}
            {overview.cells && <CellLinks cells={overview.cells} />}
            <div data-tour="ops-tabs" className="mb-6">
              <Tabs
                id="ops-tabs"
                label="Belvane admin"
                variant="underline"
                tabs={tabsOf(overview)}
                value={tab}
                onChange={choose}
              />
            </div>
            <FadeUp key={tab}>
              {tab === 'signups' && (
                <SignupsTab {...{ overview, actions }} onOpen={setOpen} onRules={() => choose('rules')} />
              )}
              {tab === 'companies' && <CompaniesTab {...{ overview, actions }} onOpen={setOpen} />}
              {tab === 'deletions' && <DeletionsTab />}
              {tab === 'rules' && <RulesTab {...{ overview, reload }} />}
              {tab === 'vexo' && <VexoOpsTab />}
              {tab === 'errors' && <AppErrorsTab />}
              {tab === 'push' && <PushTab opened={reached} onOpen={setReached} />}
              {tab === 'versions' && <VersionsTab />}
            </FadeUp>
            <CompanySheet
              company={overview.companies.find(({ id }) => id === open)}
              actions={actions}
              onClose={() => setOpen('')}
            />
          </>
        )}
        {actions.dialogs}
      </Page>
    </PagePart>
  )
}

function tabsOf({ companies }: OpsOverview) {
  // Two pending companies and a suspended one give a badge of 2 on Sign-ups and a count of 3 on
  // Companies. With none pending the badge is left out.
  const waiting = companies.filter(({ status }) => status === 'pending').length
  return [
    {
      id: 'signups',
      label: (
        <span className="flex items-center gap-1.5">
          Sign-ups {waiting > 0 && <CountBadge n={waiting} />}
        </span>
      ),
    },
    { id: 'companies', label: 'Companies', count: companies.length },
    { id: 'deletions', label: 'Deletions' },
    { id: 'rules', label: 'Sign-up rules and banner' },
    { id: 'vexo', label: 'Vexo' },
    { id: 'errors', label: 'App errors' },
    { id: 'push', label: 'Push' },
    { id: 'versions', label: 'App versions' },
  ]
}
