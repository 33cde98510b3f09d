/*
 * Offers the filters for the hiring figures and the downloads of what they show. The chosen
 * period, job and source live in the view that is passed in, so a change here goes through its
 * setters and nothing is kept locally. The downloads are built from the view's current figures:
 * the CSV as one stacked list, the PDF as separate tables together with the days.
 */
import { APPLICANT_SOURCES } from '../../../model/hiring/application'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { exportPdf } from '../../ui/export/export-pdf'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { ToolbarRow } from '../../ui/toolbar'
import { titleOf } from '../jobs/job-filters'
import { analyticsCsv, analyticsTables } from './analytics-tables'
import type { AnalyticsView } from './use-analytics'

/** Whom the figures are about, and the ways to take them along. */
export function AnalyticsToolbar({ view }: { view: AnalyticsView }) {
  // The download buttons are left out while there are no figures.
  const { began, setBegan, job, setJob, source, setSource, figures, days } = view
  // Until the jobs arrive the picker offers just "All jobs", whose empty id stands for no filter,
  // as it does for the sources.
  const { data: jobs = [] } = useLoaded(() => rpc('hiring.jobs'), [], { seenAs: 'hiring.jobs' })
  return (
    <ToolbarRow
      end={
        figures && (
          <DownloadButtons
            label="Download every table as CSV"
            onClick={() => downloadCsv('hiring-analytics', analyticsCsv(figures))}
            pdf={() => exportPdf('hiring.analytics', analyticsTables(figures), days)}
          />
        )
      }
    >
      <DateRangePicker label="Started" value={began} onChange={setBegan} />
      <FilterPicker
        label="Job"
        value={job}
        onChange={setJob}
        options={[{ id: '', label: 'All jobs' }, ...jobs.map(one => ({ id: one.id, label: titleOf(one) }))]}
      />
      <FilterPicker
        label="Source"
        value={source}
        onChange={setSource}
        options={[
          { id: '', label: 'All' },
          ...Object.entries(APPLICANT_SOURCES).map(([id, { label }]) => ({ id, label })),
        ]}
      />
    </ToolbarRow>
  )
}
