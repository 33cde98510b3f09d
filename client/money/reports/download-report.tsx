/*
 * Offers the shown report as PDF, Excel or CSV. The first two are made by a call that gets the
 * report's kind, the params and the version, while the CSV is built here from the lines already
 * loaded.
 */
import { Download } from 'lucide-react'
import type { ReportDataset, ReportParams } from '../../../model/money/reports'
import { downloadFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { downloadCsv } from '../../ui/export/download-csv'
import { useStep } from '../../ui/form/use-saving'

interface DownloadReportProps {
  /** nothing until it is there */
  report: ReportDataset | undefined
  params: ReportParams
  /** the saved one that is shown */
  version: string | undefined
}

export function DownloadReport({ report, params, version }: DownloadReportProps) {
  const { busy, step } = useStep()
  // The method's name also serves as the name of the step. A missing version is sent as null, and
  // without a report no call is made.
  const save = (method: 'acc.export.pdf' | 'acc.export.report') =>
    step(
      method,
      async () => report && downloadFileData(await rpc(method, report.kind, params, version ?? null)),
    )
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button variant="outline" data-tour="rep-export" disabled={!report || Boolean(busy)}>
          <Download />
          {busy ? 'Making…' : 'Download'}
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuItem onSelect={() => save('acc.export.pdf')}>PDF</DropdownMenuItem>
        <DropdownMenuItem onSelect={() => save('acc.export.report')}>Excel</DropdownMenuItem>
        <DropdownMenuItem onSelect={() => report && saveCsv(report)}>CSV</DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * Headings are left out, and the first column's title is blank because it holds the labels.
 * Amounts go from poisha to taka: 123450 becomes 1234.5. An empty value is passed on as it is,
 * where dividing null would have turned it into 0.
 */
const saveCsv = ({ title, params, columns, lines }: ReportDataset) =>
  downloadCsv(`${title} ${params.to}`, [
    ['', ...columns.map(({ label }) => label)],
    ...lines
      .filter(({ kind }) => kind !== 'heading')
      .map(({ label, values_p }) => [label, ...values_p.map(value => value && value / 100)]),
  ])
