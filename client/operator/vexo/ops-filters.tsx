/*
 * The toolbar that chooses which use is shown, by dates and by company. Both pickers write to the
 * one `view` of the shared state, and a new view makes that state load its report again, with a
 * spinner until the figures fit the view.
 */
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { Picker } from '../../ui/pickers/picker'
import { Spinner } from '../../ui/spinner'
import { ToolbarRow } from '../../ui/toolbar'
import { CompanyList } from './company-list'
import type { VexoOpsState } from './use-vexo-ops'

/**
 * Names of ranges that the date picker offers, in this order.
 */
const PRESETS = [
  ...['today', 'yesterday', 'week', 'lastweek', '30d'],
  ...['month', 'lastmonth', 'quarter', 'fy', 'all'],
]

interface OpsFiltersProps {
  state: VexoOpsState
  companies: { id: string; name: string }[]
}

export function OpsFilters({ state: { view, setView, isLoading }, companies }: OpsFiltersProps) {
  // None is found for the empty id, and the button then reads "All companies".
  const chosen = companies.find(({ id }) => id === view.company)
  return (
    <ToolbarRow
      end={
        isLoading && (
          <span role="status" aria-label="Loading">
            <Spinner />
          </span>
        )
      }
    >
      <DateRangePicker
        label="Dates"
        presets={PRESETS}
        value={view.dates}
        onChange={dates => setView({ ...view, dates })}
      />
      {companies.length > 1 && (
        <Picker label="Company" text={chosen?.name ?? 'All companies'}>
          {close => (
            <CompanyList
              companies={companies}
              value={view.company}
              all="All companies"
              onChoose={company => {
                // The view is replaced as a whole, so the dates are copied along. Choosing "All
                // companies" puts an empty string here.
                setView({ ...view, company })
                close()
              }}
            />
          )}
        </Picker>
      )}
    </ToolbarRow>
  )
}
