import { useState } from 'react'
import { drillOf, isReportKind, type ReportKind } from '../../../model/money/reports'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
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
import { FinancialStatements } from './statements/financial-statements'

export const StatementsPage = () => <Reports page="money.fs" first="fs" />

export const ReportsPage = ({ params: { kind } }: PageProps) => (
  <Reports key={kind} page="money.reports" first={isReportKind(kind) ? kind : 'pl'} />
)

/** A report of the books; every amount opens the entries behind it. */
function Reports({ page, first }: { page: 'money.fs' | 'money.reports'; first: ReportKind }) {
  const { finance } = useMoneyRights()
  const { choice, params, choose } = useReportChoice(first)
  const { kind } = choice
  const asked = JSON.stringify([kind, params])
  const { data, error, reload } = useLoaded(
    async () => ({ asked, report: await rpc('acc.report.get', kind, params) }),
    [asked],
    { seenAs: `money:report:${asked}` },
  )
  const [drill, setDrill] = useState<DrillStart>()
  // the figures of another report never stand under this one's name
  const report = data?.report.kind === kind ? data.report : undefined
  const isLate = data?.asked !== asked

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
          title="Reports"
          desc={
            page === 'money.fs'
              ? 'Your year-end accounts: financial position, profit or loss, changes in equity, cash flows and notes (IAS 1).'
              : 'Profit and loss, the balance sheet, cash, what is owed, and the ledger. Every amount opens the entries behind it.'
          }
          actions={finance && <DownloadReport report={isLate ? undefined : report} params={params} />}
        />
        <SetupNotice />
        <ReportFilters choice={choice} choose={choose} />
        {!report || (isLate && error) ? (
          <NotLoaded error={error} retry={reload} rows={10} label="Adding up" />
        ) : (
          <div
            data-tour="rep-view"
            data-vexo-money=""
            className={`transition-opacity ${isLate ? 'opacity-50' : ''}`}
          >
            {report.extra ? (
              <FinancialStatements report={report} extra={report.extra} onPick={open} />
            ) : (
              <ReportView report={report} onPick={open} />
            )}
          </div>
        )}
        {!finance && report && (
          <p className="mt-6 text-muted text-sm">Only people with Finance access can download.</p>
        )}
        <DrillSheet start={drill} onClose={() => setDrill(undefined)} />
      </Page>
    </MoneySection>
  )
}
