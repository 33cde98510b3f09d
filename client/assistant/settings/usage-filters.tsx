/*
 * Narrows the usage figures by dates, level and person. Each picker puts a whole new view into the
 * shared settings state, and that change of view makes the state's hook load the figures again.
 * The pickers show the new choice at once, while the figures on the page may still be those of the
 * former view.
 */
import type { Role } from '../../../model/access'
import type { VexoUsage } from '../../../model/assistant/settings'
import { Button } from '../../ui/button'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { PersonPicker } from '../../ui/pickers/person-picker'
import { Spinner } from '../../ui/spinner'
import { ToolbarRow } from '../../ui/toolbar'
import { LEVEL_LABELS, LEVELS } from './levels'
import { isFirstView, type VexoSettingsState } from './use-vexo-settings'

const PRESETS = [
  'today',
  'yesterday',
  'week',
  'lastweek',
  '30d',
  'month',
  'lastmonth',
  'quarter',
  'fy',
  'all',
]

interface UsageFiltersProps {
  state: VexoSettingsState
  /**
   * The person picker shows only when there are at least two of them.
   */
  users: VexoUsage['users']
}

/**
 * Picking a level also clears the person, who may not be at that level; picking dates or a person
 * leaves the other choices alone. The cast of the level holds because the options are built from
 * LEVELS and the one entry for all levels.
 */
export function UsageFilters({ state, users }: UsageFiltersProps) {
  // No spinner shows once loading has failed: the usage section then shows the error with a way to
  // retry.
  const { view, setView, resetView, isStale, error } = state
  return (
    <div data-tour="vexo-usage">
      <ToolbarRow
        end={
          !isFirstView(view) && (
            <Button variant="ghost" size="sm" onClick={resetView}>
              Reset
            </Button>
          )
        }
      >
        <DateRangePicker
          label="Dates"
          presets={PRESETS}
          value={view.dates}
          onChange={dates => setView({ ...view, dates })}
        />
        <FilterPicker
          label="Level"
          value={view.role}
          onChange={role => setView({ ...view, role: role as Role | '', person: '' })}
          options={[
            { id: '', label: 'All levels' },
            ...LEVELS.map(level => ({ id: level, label: LEVEL_LABELS[level] })),
          ]}
        />
        {users.length > 1 && (
          <PersonPicker
            people={users}
            everyone="Everyone"
            value={view.person}
            onChange={person => setView({ ...view, person })}
          />
        )}
        {isStale && !error && (
          <span role="status" aria-label="Loading" className="flex text-muted">
            <Spinner />
          </span>
        )}
      </ToolbarRow>
    </div>
  )
}
