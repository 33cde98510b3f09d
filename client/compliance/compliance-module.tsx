/*
 * Decides what a person gets to see of Compliance: a note without access, the state of loading,
 * the setup while that is needed, or else the page with a task sheet and forms over it. `Frame`
 * holds the open task and the open form, and the pages change them through the context. The
 * address is the second way in: once the data is there, its parameters can lead to another page,
 * set the task filter or open a task. Closing a task therefore clears both the state and the
 * address.
 */
import './compliance.css'
import './tours'
import { useEffect, useEffectEvent, useState } from 'react'
import { TASK_VIEWS, type TaskView } from '../../model/compliance/task-views'
import { useApp } from '../core/app-context'
import type { PageProps } from '../core/client-module'
import { PagePart } from '../ui/entry-key'
import { Loading } from '../ui/loading'
import { MessagePage } from '../ui/message-page'
import { Page } from '../ui/page'
import { ErrorState } from '../ui/states'
import { complianceStore } from './data/compliance-store'
import { showTasks } from './data/task-filter'
import {
  ComplianceContext,
  nameIn,
  TASK_SHEET_TABS,
  type TaskTab,
  useComplianceData,
} from './data/use-compliance'
import { DiscoverPage } from './discover/discover-page'
import { useFileDrops } from './files/file-drops'
import { ComplianceOverlayHost } from './overlays/compliance-overlay-host'
import type { ComplianceOverlay } from './overlays/overlay'
import { CalendarPage } from './pages/calendar-page'
import { CompanyRecordsPage } from './pages/company-records-page'
import { OverviewPage } from './pages/overview-page'
import { TasksPage } from './pages/tasks-page'
import { ComplianceSetupGate } from './setup/compliance-setup-gate'
import { TaskSheet } from './sheet/task-sheet'
import { ToolsPage } from './tools/tools-page'
import { VatRegistersPage } from './vat/vat-registers-page'

/** Every page of Compliance; a task or a form can lie open over each of them. */
export function ComplianceModule(props: PageProps) {
  const { user } = useApp()
  if (!user.compliance?.length)
    return (
      <Page width="read">
        <MessagePage
          title="Compliance"
          body="You don't have access to Compliance. Ask an owner to switch it on for you in Roles and access."
        />
      </Page>
    )
  // `Frame` is a component of its own so that its hooks, which read the data and take file drops,
  // run only for somebody with access.
  return <Frame {...props} />
}

/** Links in mails that went out long ago still lead where they did. */
const LEGACY_VIEWS: Record<string, string> = {
  kx: 'compliance.overview',
  kxcal: 'compliance.calendar',
  kxlist: 'compliance.tasks',
  kxdocs: 'compliance.documents',
  kxtools: 'compliance.tools',
  kxdisc: 'compliance.discover',
}

interface OpenTask {
  id: string
  tab: TaskTab
}

function Frame({ page, params }: PageProps) {
  useFileDrops()
  const { boot, error } = useComplianceData()
  const { go } = useApp()
  const [task, setTask] = useState<OpenTask>()
  const [overlay, setOverlay] = useState<ComplianceOverlay>()
  // Without a tab, a task that is already open stays on the one it shows, and any other starts at
  // 'steps'.
  const openTask = (id: string, tab?: TaskTab) =>
    setTask(open => ({ id, tab: tab ?? (open?.id === id ? open.tab : 'steps') }))

  const isReady = Boolean(boot && !boot.setup.needed)
  // Sees the current page, parameters and `boot` without being run again when they change. If it
  // ran for each new `boot`, a refresh would carry out the address once more and could move
  // somebody off the tab they had chosen.
  const follow = useEffectEvent(() => {
    const { view = '', f, task: id, tab } = params
    const meant = LEGACY_VIEWS[view]
    // An old view is turned into its page and the rest waits for the new address: `kxlist` with
    // task 'a' becomes 'compliance.tasks' with task 'a', and the effect then runs again and opens
    // it. Replacing keeps the old address out of the history, where going back would only redirect
    // once more.
    if (meant && meant !== page) return go(meant, { ...(id && { task: id }) }, { replace: true })
    if (page === 'compliance.tools' && tab === 'access' && boot?.me.admin)
      return go('access', {}, { replace: true })
    // Names that aren't task views are ignored. 'noowner' sets the person to 'none' as well as the
    // view.
    if (f && f in TASK_VIEWS) showTasks({ time: f as TaskView, ...(f === 'noowner' && { who: 'none' }) })
    // A tab that the sheet doesn't have counts as none, so `openTask` picks one.
    if (id) openTask(id, tab && tab in TASK_SHEET_TABS ? (tab as TaskTab) : undefined)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each address
  useEffect(() => {
    // `isReady` is among the dependencies so that a link opened before the data has arrived, or
    // before setup is done, is followed as soon as it can be.
    if (isReady) follow()
  }, [isReady, params.view, params.f, params.task, params.tab])

  const closeTask = () => {
    setTask(undefined)
    // If the task stayed in the address, following the same link again would change no parameter,
    // and the effect wouldn't open it a second time.
    if (params.task) go(page, { ...params, task: undefined, tab: undefined }, { replace: true })
  }

  // An error takes the page's place only while nothing was ever read; with data there, a later
  // failure leaves the page standing.
  if (!boot)
    return (
      <Page>
        {error ? (
          <ErrorState title="Couldn’t open Compliance" error={error} retry={complianceStore.reload} />
        ) : (
          <Loading label="Loading the compliance calendar" />
        )}
      </Page>
    )
  if (boot.setup.needed)
    return (
      <PagePart value="setup">
        <ComplianceSetupGate boot={boot} />
      </PagePart>
    )
  return (
    <ComplianceContext value={{ boot, nameOf: nameIn(boot), openTask, setOverlay }}>
      <CompliancePages page={page} params={params} />
      <TaskSheet
        // a form over it hides it until that is closed
        open={overlay ? undefined : task}
        onTab={tab => setTask(open => open && { ...open, tab })}
        onClose={closeTask}
      />
      <ComplianceOverlayHost overlay={overlay} onClose={() => setOverlay(undefined)} />
    </ComplianceContext>
  )
}

/**
 * Pages without a case of their own, the overview among them, end at the default.
 */
function CompliancePages({ page, params }: PageProps) {
  switch (page) {
    case 'compliance.tasks':
      return <TasksPage />
    case 'compliance.calendar':
      return <CalendarPage />
    case 'compliance.documents':
      return <CompanyRecordsPage />
    case 'compliance.discover':
      return <DiscoverPage />
    case 'compliance.tools':
      return <ToolsPage params={params} />
    case 'compliance.vat':
      return <VatRegistersPage />
    default:
      return <OverviewPage showsAccess={params.access === '1'} />
  }
}
