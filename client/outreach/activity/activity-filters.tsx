/*
 * Draws the toolbar that narrows down whichever activity list is open. It holds no state: each
 * control reads its value from the filters object and hands back just the part that changed, which
 * choose merges into the rest. The tab decides which controls appear, and Clear shows only while
 * something is set.
 */
import type { SeenPlan } from '../../../model/outreach/plan'
import { Button } from '../../ui/button'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { SearchInput } from '../../ui/search-input'
import { ToolbarRow } from '../../ui/toolbar'
import { RESULT_FILTERS, RUN_STATE_FILTERS } from '../attempt-words'
import type { ActivityTab } from './activity-page'
import type { Filters } from './use-filters'

/**
 * The first id must stay an empty string, because isSet counts any non-empty value as a filter in
 * use.
 */
const CHANNELS = [
  { id: '', label: 'All' },
  { id: 'call', label: 'AI calls' },
  { id: 'whatsapp', label: 'WhatsApp' },
  { id: 'email', label: 'Email' },
]
/**
 * The filters begin with 'all', and AttemptList turns that preset into a request without dates.
 */
const PRESETS = ['all', 'today', 'yesterday', 'week', 'lastweek', '30d', 'month', 'lastmonth']

interface ActivityFiltersProps {
  tab: ActivityTab
  filters: Filters
  /**
   * The plan picker needs at least two of these; with one plan there is nothing to choose between.
   */
  plans: SeenPlan[]
}

export function ActivityFilters({ tab, filters, plans }: ActivityFiltersProps) {
  const { range, setRange, chosen, choose, isSet, clear } = filters
  // Dates and channel are used by the log alone, and result gives way to state for people. Hidden
  // values stay in the filters, so they are back when the tab is.
  const isLog = tab === 'log'
  return (
    <ToolbarRow
      end={
        isSet && (
          <Button variant="ghost" size="sm" onClick={clear}>
            Clear
          </Button>
        )
      }
    >
      <SearchInput
        aria-label="Search by name"
        placeholder="Name"
        className="w-40 shrink-0"
        value={chosen.typed}
        onChange={typed => choose({ typed })}
      />
      {isLog && <DateRangePicker label="When" value={range} onChange={setRange} presets={PRESETS} />}
      {isLog && (
        <FilterPicker
          label="Channel"
          value={chosen.channel}
          options={CHANNELS}
          onChange={channel => choose({ channel })}
        />
      )}
      {plans.length > 1 && (
        <FilterPicker
          label="Plan"
          value={chosen.planId}
          options={[{ id: '', label: 'Every plan' }, ...plans.map(({ id, name }) => ({ id, label: name }))]}
          onChange={planId => choose({ planId })}
        />
      )}
      {isLog ? (
        <FilterPicker
          label="Result"
          value={chosen.result}
          options={RESULT_FILTERS}
          onChange={result => choose({ result })}
        />
      ) : (
        <FilterPicker
          label="State"
          value={chosen.state}
          options={RUN_STATE_FILTERS}
          onChange={state => choose({ state })}
        />
      )}
    </ToolbarRow>
  )
}
