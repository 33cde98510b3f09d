/*
 * Offers one person's days as CSV or PDF, through two icon buttons when compact and two labelled
 * ones otherwise. Both handlers run inside step under their own name, get a record from atHand,
 * and pass it to the builders in record-table. While busy is set both buttons are disabled, and
 * its value picks the one that shows progress.
 */
import { Download, Printer } from 'lucide-react'
import type { PersonRecord } from '../../../../model/time/hours'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { downloadCsv } from '../../../ui/export/download-csv'
import { exportPdf } from '../../../ui/export/export-pdf'
import { useStep } from '../../../ui/form/use-saving'
import { ICON_BUTTON } from '../../../ui/toolbar'
import { recordCsv, recordFileName, recordPdf, recordSubtitle, type WithPeriod } from './record-table'

/**
 * Dates are year-first strings, so comparing them with < follows the calendar.
 */
export interface Span {
  from: string
  to: string
}

interface RecordDownloadsProps {
  personId: string
  /**
   * Used just to request a record; the dates in the file come from the record itself, so a record
   * passed in should cover this same span.
   */
  period: Span
  /** one at hand saves asking for it */
  record?: PersonRecord
  compact?: boolean
}

/** One person's days as a file, to keep or to print. */
export function RecordDownloads({ personId, period, record, compact = false }: RecordDownloadsProps) {
  const { busy, step } = useStep()
  // A record passed in is used if it has a period; otherwise a request is made for one.
  const atHand = async () => {
    const found = record?.period ? record : await rpc('time.person.record', personId, period)
    if (!found.period) throw new Error('Refresh the page to download this.')
    // The cast holds because of the check just above, which TypeScript does not carry over to the
    // type of found.
    return found as WithPeriod
  }
  const download = () =>
    step('csv', async () => {
      const found = await atHand()
      downloadCsv(recordFileName(found), recordCsv(found))
    })
  const print = () =>
    step('pdf', async () => {
      const found = await atHand()
      // The end is cut at today: a month ending on the 31st, printed on the 12th, is headed as
      // running to the 12th.
      const { from, to } = found.period
      await exportPdf('time.attendance.person', recordPdf(found), {
        from,
        to: to < found.today ? to : found.today,
        subtitle: recordSubtitle(found),
      })
    })
  if (compact)
    return (
      <span className="flex shrink-0 justify-end">
        <button
          type="button"
          aria-label="Download their days as CSV"
          title="Download (CSV)"
          disabled={Boolean(busy)}
          onClick={download}
          className={ICON_BUTTON}
        >
          <Download aria-hidden="true" className={busy === 'csv' ? 'animate-pulse' : ''} />
        </button>
        <button
          type="button"
          aria-label="Print their days (PDF)"
          title="Print (PDF)"
          disabled={Boolean(busy)}
          onClick={print}
          className={ICON_BUTTON}
        >
          <Printer aria-hidden="true" className={busy === 'pdf' ? 'animate-pulse' : ''} />
        </button>
      </span>
    )
  return (
    <>
      <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={download}>
        <Download />
        {busy === 'csv' ? 'Preparing…' : 'Download'}
      </Button>
      <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={print}>
        <Printer />
        {busy === 'pdf' ? 'Preparing…' : 'Print'}
      </Button>
    </>
  )
}
