/*
 * Shows the total of the weeks in view and offers them as a CSV or a PDF, both built from the same
 * table so that they hold the same rows.
 */
import type { RowTable } from '../../../model/csv'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import type { DateRange } from '../../core/date-ranges'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { exportPdf } from '../../ui/export/export-pdf'
import type { SpendWeek } from './spend-figures'

interface SpendDownloadsProps {
  weeks: SpendWeek[]
  range: DateRange
  source: string
}

/**
 * Relies on weeks being sorted newest first: for the preset "all", the last one gives the start
 * and the first one the end. Other presets use the dates of the range itself.
 */
export function SpendDownloads({ weeks, range, source }: SpendDownloadsProps) {
  // of all time, what is there says from when until when
  const [from = '', to = ''] =
    range.preset === 'all' ? [weeks.at(-1)?.week, weeks[0]?.week] : [range.from, range.to]
  return (
    <>
      <span className="num text-compact text-muted max-sm:hidden">
        {formatTaka(sumOf(weeks, ({ total }) => total))} over {plural(weeks.length, 'week')}
      </span>
      <DownloadButtons
        onClick={() => downloadCsv(`ad-spend-${from}-${to}`, tableOf(weeks))}
        pdf={() =>
          exportPdf('leads.adspend', tableOf(weeks), {
            ...{ from, to, ...(source && { subtitle: `Source: ${source}` }) },
          })
        }
      />
    </>
  )
}

/**
 * Gives one row to each line, not to each week. Lines with a from value name Meta Ads in place of
 * a person.
 */
const tableOf = (weeks: SpendWeek[]): RowTable => [
  ['Week starting', 'Source', 'Ad or campaign', 'Spend (BDT)', 'Entered by'],
  ...weeks.flatMap(({ lines }) =>
    lines.map(({ week, source, adform, spend, by, from }) => [
      ...[week, source, adform, spend, from ? 'Meta Ads' : by],
    ]),
  ),
]
