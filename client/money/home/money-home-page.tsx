/*
 * Decides what a person sees on opening Money, and lays out the overview once it is on. The setup
 * state comes first: without it there is a loading or error view, then the overview, the wizard
 * for an owner, or a plain notice for others. The overview loads its figures in one call and hands
 * the same object to its tiles and charts. They report a click through onDrill, which fills the
 * one piece of state that opens the detail sheet.
 */
import { Ellipsis } from 'lucide-react'
import { useState } from 'react'
import { shortDate, todayBd } from '../../../model/dates'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { Disclosure } from '../../ui/form/disclosure'
import { NotLoaded } from '../../ui/not-loaded'
import { NoteBox } from '../../ui/note-box'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { PageLink } from '../../ui/page-link'
import { EmptyState } from '../../ui/states'
import { DrillSheet, type DrillStart } from '../drill/drill-sheet'
import { openMoneyEntry } from '../entry/open-money-entry'
import { EvidenceStrip } from '../kit/evidence-strip'
import { useMoneyRights } from '../kit/money-section'
import { SetupNotice } from '../kit/setup-notice'
import { useSetup } from '../kit/use-setup'
import { FinishSetupBlock } from '../settings/finish-setup-block'
import { MoneySetupWizard } from '../setup/money-setup-wizard'
import { CashCharts } from './cash-charts'
import { CostsByKind } from './costs-by-kind'
import { DirectorsChart } from './directors-chart'
import { FilingsDue } from './filings-due'
import { GettingStarted } from './getting-started'
import { NeedsYou } from './needs-you'
import { StandingTiles } from './standing-tiles'

/** Where the company's money stands, and what waits for a person; before that, the way to switch Money on. */
export function MoneyHomePage() {
  // reload is passed on as the retry of the error view, so a failed load can be tried again from
  // there.
  const { data: setup, error, reload } = useSetup()
  const { owner } = useMoneyRights()
  // Covers both waiting and failure. Nothing may be decided before this, or an owner would see the
  // wizard flash up in books that are already running.
  if (!setup)
    return (
      <Page>
        <NotLoaded error={error} retry={reload} rows={8} label="Opening Money" />
      </Page>
    )
  // Comes before the owner test, so an owner meets the wizard only while Money is off.
  if (setup.on) return <MoneyOverview />
  if (owner) return <MoneySetupWizard today={todayBd()} setup={setup} />
  return (
    <Page>
      <PageHeader title={translate('money.nav')} />
      <EmptyState
        title="Money isn't switched on yet"
        body="An owner switches it on and answers a few questions about the company's dates."
      />
    </Page>
  )
}

function MoneyOverview() {
  // Read again here and not passed in, so it may be undefined as far as the types go; hence the
  // question marks below.
  const { data: setup } = useSetup()
  // The two rights do different work: records brings the buttons and links for entering money,
  // while finance decides whether the checklist can stand in for the first-run note.
  const { records, finance } = useMoneyRights()
  const { data, error, reload } = useLoaded(() => rpc('acc.overview.get'), [], { seenAs: 'money:overview' })
  // Holds where the detail sheet starts, set by a tile or a chart. Setting it back to undefined
  // closes the sheet.
  const [drill, setDrill] = useState<DrillStart>()
  // Two things shape the page: first_run, when there are no figures to show, and the state
  // "setup", when the books are on but not finished. On a first run the tiles, charts and filings
  // are left out. In setup a person with the finance right then gets the checklist; one without
  // it, for whom the checklist renders nothing, gets the note about the first statement. The
  // evidence strip also shows on a first run if there is something to sort, with 0 matches when
  // sort is missing. What is left before months can close stands last and folded.
  return (
    <Page width="dash">
      <PageHeader
        title={translate('money.home')}
        {...(setup?.state === 'setup' && { desc: `Your books start ${shortDate(setup.books_from)}.` })}
        actions={records && <RecordButtons />}
      />
      {/* as long as there are no figures, the next step says all */}
      {data && (!data.first_run || setup?.ask_reason) && <SetupNotice />}
      {!data && <NotLoaded error={error} retry={reload} rows={8} label="Adding up" />}
      {data && (
        <div data-vexo-money="" className="grid grid-cols-1 gap-10">
          {!data.first_run && (
            <>
              <NeedsYou figures={data} />
              <StandingTiles figures={data} onDrill={setDrill} />
            </>
          )}
          {setup?.state === 'setup' && <GettingStarted setup={setup} />}
          {(!data.first_run || data.sort) && <EvidenceStrip matches={data.sort?.to_approve ?? 0} />}
          {data.first_run ? (
            !(finance && setup?.state === 'setup') && (
              <NoteBox tone="violet">
                Upload your first bank statement to see your money here.{' '}
                {records && <PageLink page="money.import">{translate('money.bank.import')}</PageLink>}
              </NoteBox>
            )
          ) : (
            <>
              <CashCharts figures={data} onDrill={setDrill} />
              <CostsByKind figures={data} onDrill={setDrill} />
              <div className="grid gap-4 lg:grid-cols-2">
                <DirectorsChart />
                <FilingsDue figures={data} />
              </div>
            </>
          )}
        </div>
      )}
      {data && setup?.state === 'setup' && (
        <div data-tour="money-finish" className="mt-8">
          <Disclosure title="What's left before months can close">
            <FinishSetupBlock setup={setup} />
          </Disclosure>
        </div>
      )}
      <DrillSheet start={drill} onClose={() => setDrill(undefined)} />
    </Page>
  )
}

/**
 * Shown only to those with the records right. Each button and menu item opens the same entry
 * dialog and differs only in the mode it passes, so a new way of recording needs a mode that
 * openMoneyEntry knows. Money in and money out stand outside the menu, one click away.
 */
const RecordButtons = () => (
  <>
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button variant="ghost" size="icon" aria-label="More ways to record money" data-tour="money-vexo">
          <Ellipsis />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuItem onSelect={() => openMoneyEntry({ mode: 'vexo' })}>
          {translate('entry.vexo')}
        </DropdownMenuItem>
        <DropdownMenuItem onSelect={() => openMoneyEntry({ mode: 'move' })}>
          {translate('entry.move')}
        </DropdownMenuItem>
        <DropdownMenuItem onSelect={() => openMoneyEntry({ mode: 'snap' })}>
          {translate('entry.snap')}
        </DropdownMenuItem>
        <DropdownMenuItem onSelect={() => openMoneyEntry({ mode: 'founder' })}>
          Money a founder put in
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
    <Button variant="outline" onClick={() => openMoneyEntry({ mode: 'in' })}>
      {translate('money.in')}
    </Button>
    <Button data-tour="money-out" onClick={() => openMoneyEntry({ mode: 'out' })}>
      {translate('money.out')}
    </Button>
  </>
)
