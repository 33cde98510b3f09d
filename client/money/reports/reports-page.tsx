/*
 * Shows one money report at a time, either worked out from the books as they stand or read back
 * from a saved version. The chosen kind and params, or the version id when there is one, form a
 * single question that drives the load, and the answer carries that question back so that late
 * figures can be recognised. Filters, the version banner and the saved list all change which
 * question is asked. Picking an amount leads through drillOf to the sheet of entries behind it.
 */
import { useState } from 'react'
import { drillOf, isReportKind, type ReportKind } from '../../../model/money/reports'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { DrillSheet, type DrillStart } from '../drill/drill-sheet'
import { MoneySection, useMoneyRights } from '../kit/money-section'
import { SetupNotice } from '../kit/setup-notice'
import { DownloadReport } from './download-report'
import { useReportChoice } from './report-choice'
import { ReportFilters } from './report-filters'
import { ReportView } from './report-view'
import { SaveVersion } from './save-version'
import { SavedVersionsList, VersionBanner } from './saved-versions'
import { FinancialStatementsView } from './statements/financial-statements-view'

export const StatementsPage = ({ params: { snapshot } }: PageProps) => (
  <Reports page="money.fs" first="fs" saved={snapshot} />
)

/**
 * The key remounts the whole page when the kind in the route changes, so the version, the open
 * drill and the choice start afresh. A kind that isn't known falls back to 'pl'.
 */
export const ReportsPage = ({ params: { kind, snapshot } }: PageProps) => (
  <Reports key={kind} page="money.reports" first={isReportKind(kind) ? kind : 'pl'} saved={snapshot} />
)

interface ReportsProps {
  page: 'money.fs' | 'money.reports'
  first: ReportKind
  /** the version to open */
  saved: string | undefined
}

/** A report of the books; every amount opens the entries behind it. */
function Reports({ page, first, saved }: ReportsProps) {
  const { finance } = useMoneyRights()
  const { choice, isFirstYear, params, choose } = useReportChoice(first)
  const { kind } = choice
  // The prop only seeds this state. After that the saved list sets it, and the banner or a filter
  // change clears it.
  const [version, setVersion] = useState(saved)
  // One string stands for the whole question, so the load reruns when its content changes and not
  // when params is merely a new object. A version gives an array of one item and a live report an
  // array of two, so the two can't be mistaken for each other.
  const asked = JSON.stringify(version ? [version] : [kind, params])
  const { data, error, reload } = useLoaded(
    async () => ({
      asked,
      ...(version
        ? await rpc('acc.snapshot.get', version)
        : { report: await rpc('acc.report.get', kind, params), version: undefined }),
    }),
    [asked],
    { seenAs: `money:report:${asked}` },
  )
  const [drill, setDrill] = useState<DrillStart>()
  // the figures of another report never stand under this one's name
  const isOwn = version ? data?.version?.id === version : !data?.version && data?.report.kind === kind
  // Figures that belong elsewhere are dropped, which brings up the loading state. Figures of the
  // same kind but other params stay, so a change of period dims the old table instead of emptying
  // the page.
  const report = isOwn ? data?.report : undefined
  // While this is true the figures answer an earlier question: they are dimmed, can't be
  // downloaded and can't be saved as a version.
  const isLate = data?.asked !== asked

  // Does nothing when the key has no line in the report or drillOf finds no entries to show for
  // that cell. Kinds that start with 'owed' open grouped by month.
  const open = (key: string, column: number) => {
    const line = report?.lines.find(line => line.key === key)
    const spec = report && line && drillOf(report, line, column)
    if (!spec) return
    setDrill({
      title: line.label,
      spec,
      ...(kind.startsWith('owed') && { by: 'month' as const }),
    })
  }
  return (
    <MoneySection page={page}>
      <Page>
        <PageHeader
          title={translate('money.reports')}
          desc={
            page === 'money.fs'
              ? 'Your year-end accounts: financial position, profit or loss, changes in equity, cash flows and notes (IAS 1).'
              : 'Profit and loss, the balance sheet, cash, what is owed, and the ledger. Every amount opens the entries behind it.'
          }
          actions={
            finance && (
              <>
                <DownloadReport report={isLate ? undefined : report} params={params} version={version} />
                {!version && <SaveVersion kind={kind} params={params} disabled={isLate || !report} />}
              </>
            )
          }
        />
        <SetupNotice />
        {data?.version && isOwn ? (
          <VersionBanner version={data.version} onBack={() => setVersion(undefined)} />
        ) : (
          <ReportFilters
            choice={choice}
            isFirstYear={isFirstYear}
            choose={change => {
              // The filters also show while a version is still loading. Without this step the
              // question would stay on that version and the new choice would change nothing.
              setVersion(undefined)
              choose(change)
            }}
          />
        )}
        {!report || (isLate && error) ? (
          <NotLoaded error={error} retry={reload} rows={10} label="Adding up" />
        ) : (
          <div
            data-tour="rep-view"
            data-vexo-money=""
            className={`transition-opacity ${isLate ? 'opacity-50' : ''}`}
          >
            {report.extra ? (
              <FinancialStatementsView
                report={report}
                extra={report.extra}
                version={data?.version}
                onPick={open}
              />
            ) : (
              <ReportView report={report} onPick={open} />
            )}
          </div>
        )}
        {!version && <SavedVersionsList kind={kind} onShow={setVersion} />}
        {!finance && report && (
          <p className="mt-6 text-muted text-sm">
            Only people with Finance access can save versions or download.
          </p>
        )}
        <DrillSheet start={drill} onClose={() => setDrill(undefined)} />
      </Page>
    </MoneySection>
  )
}
