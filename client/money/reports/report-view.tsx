/*
 * Shows a report that has been loaded: its header, any failed checks, then the statement or an
 * empty state, with extra blocks for some kinds. Lines are reshaped for StatementTable, which
 * reports a press as a line and a column; the line's key and that column go on to onPick. What
 * happens next is up to the caller.
 */
import { drillOf, isEmptyReport, type ReportDataset } from '../../../model/money/reports'
import { formatMoney } from '../../../model/money-text'
import type { Poisha } from '../../../model/poisha'
import { Badge } from '../../ui/badge'
import { StatementTable } from '../../ui/charts/statement-table'
import { NoteBox } from '../../ui/note-box'
import { EmptyState } from '../../ui/states'
import { AgeingBars } from './ageing-bars'
import { AgreedWithDirectors } from './agreed-with-directors'
import { daysText } from './days-text'
import { ProfitWaterfall } from './profit-waterfall'

interface ReportViewProps {
  report: ReportDataset
  /**
   * line is the line's key, not its label.
   */
  onPick(line: string, column: number): void
}

/**
 * The ageing bars go by the start of the kind's name, so a new kind beginning with 'owed' would
 * get them too.
 */
export function ReportView({ report, onPick }: ReportViewProps) {
  const { kind, title, company, basis, params, stamp, checks, columns, lines } = report
  // For other kinds a line's code is left out even where it has one.
  const hasCodes = kind === 'tb' || kind === 'gl'
  return (
    <div className="grid grid-cols-1 gap-6">
      {kind === 'pl' && <ProfitWaterfall report={report} />}
      <section className="rounded-lg border border-line bg-card p-4 sm:p-6">
        <header className="mb-4">
          <h2 className="font-semibold text-lg">{title}</h2>
          <p className="text-compact text-muted">{[company, basis, daysText(params)].join(' · ')}</p>
          {stamp && (
            <Badge tone="warn" className="mt-2">
              {stamp}
            </Badge>
          )}
          {kind === 'cash' && (
            <p className="mt-1 text-compact text-muted">
              A simple cash summary, not the formal cash-flow statement.
            </p>
          )}
        </header>
        {checks
          .filter(({ ok }) => !ok)
          .map(({ name, detail }) => (
            <NoteBox key={name} tone="bad" className="mb-4">
              {name}: {detail}
            </NoteBox>
          ))}
        {isEmptyReport(report) ? (
          <EmptyState
            compact
            title="Nothing in these books for this period yet"
            body="As money comes in and goes out, the figures appear here."
          />
        ) : (
          <StatementTable
            caption={title}
            columns={columns.map(({ label }) => label)}
            lines={lines.map(({ key, label, level, kind, values_p, code }) => ({
              ...{ key, label, level, kind, values: values_p },
              ...(hasCodes && code && { note: code }),
            }))}
            format={value => formatMoney(value as Poisha)}
            onPick={({ key }, column) => onPick(key, column)}
            canPick={({ key }, column) => {
              // The table hands back its own reshaped line, while drillOf needs the report's, so
              // it is looked up by key. Keys must be unique within a report, or the first match
              // would answer for the rest.
              const line = lines.find(line => line.key === key)
              // A cell can be pressed only if its line is found and drillOf gives something for
              // that column.
              return Boolean(line && drillOf(report, line, column))
            }}
          />
        )}
      </section>
      {kind === 'directors' && <AgreedWithDirectors lines={lines} />}
      {kind.startsWith('owed') && <AgeingBars report={report} />}
    </div>
  )
}
