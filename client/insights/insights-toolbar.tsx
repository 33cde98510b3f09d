/*
 * Holds the filters of the insights page and the buttons to refresh and download. It keeps no
 * state: the pickers write to the view it is given, and the page's sections follow from there. The
 * downloads are made from the insights already loaded, so they need no request for the numbers.
 */
import { RefreshCw } from 'lucide-react'
import { periodText } from '../../model/dates'
import { DownloadButtons } from '../ui/export/download-buttons'
import { downloadCsv } from '../ui/export/download-csv'
import { exportPdf } from '../ui/export/export-pdf'
import { mergeClasses } from '../ui/merge-classes'
import { FilterPicker } from '../ui/pickers/filter-picker'
import { ICON_BUTTON, ToolbarRow } from '../ui/toolbar'
import { insightsCsv, insightsTables } from './insights-tables'
import type { InsightsView } from './use-insights'

/**
 * In months. The picker works with text ids, so a choice goes out as "6" and comes back through
 * `Number`.
 */
const PERIODS = [3, 6, 12, 24]

/** What the numbers are about, and the ways to take them along; it stays in view. */
export function InsightsToolbar({ view }: { view: InsightsView }) {
  // An empty `team` means everyone, the id of the first option. Team names serve as their own ids,
  // and until the insights arrive "Everyone" is the only choice. The refresh icon stops turning on
  // an error, even if the numbers are still stale.
  const { months, setMonths, team, setTeam, insights, isStale, error, reload } = view
  return (
    <div data-tour="in-filters" className="sticky top-0 z-10 -mx-2 mb-5 bg-background px-2 py-2">
      <ToolbarRow
        end={
          <>
            <button
              type="button"
              title="Refresh"
              aria-label="Refresh"
              className={ICON_BUTTON}
              onClick={reload}
            >
              <RefreshCw className={mergeClasses(isStale && !error && 'animate-spin')} />
            </button>
            <Downloads view={view} />
          </>
        }
      >
        <FilterPicker
          label="Period"
          value={String(months)}
          onChange={id => setMonths(Number(id))}
          options={PERIODS.map(count => ({ id: String(count), label: `${count} months` }))}
        />
        <FilterPicker
          label="Team"
          value={team}
          onChange={setTeam}
          options={[
            { id: '', label: 'Everyone' },
            ...(insights?.teams ?? []).map(name => ({ id: name, label: name })),
          ]}
        />
      </ToolbarRow>
    </div>
  )
}

/**
 * Nothing can be downloaded before the first numbers are there. The subtitle names `shownTeam` and
 * not the picker's `team`, and is left out when that is empty.
 */
function Downloads({ view: { insights, shownTeam, spans } }: { view: InsightsView }) {
  if (!insights) return null
  // The day the numbers belong to, not the device's date, so the file name and the period match
  // the content.
  const { today } = insights
  return (
    <DownloadButtons
      label="Download the numbers as CSV"
      onClick={() => downloadCsv(`people-insights-${today}`, insightsCsv(insights, spans?.people))}
      pdf={() =>
        exportPdf('insights.people', insightsTables(insights), {
          period: periodText(today),
          subtitle: shownTeam && `Team: ${shownTeam}`,
        })
      }
    />
  )
}
