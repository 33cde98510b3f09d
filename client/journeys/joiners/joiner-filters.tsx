/*
 * Shows the three pickers of the joiners board, each reporting just its own field so that the
 * other two stay as chosen.
 */
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { ToolbarRow } from '../../ui/toolbar'
import { RISKS } from '../status-badges'
import type { BoardFigures, JoinerFilter } from './board-figures'

interface JoinerFiltersProps {
  figures: BoardFigures
  filter: JoinerFilter
  onChange(part: Partial<JoinerFilter>): void
}

/**
 * The id of each first option must match `EVERY_JOINER`: 'any' for the role, 'all' for stage and
 * risk. Otherwise `shownPlans` would look for plans with that very value. Counts come from the
 * unfiltered figures, so they don't shrink with a choice.
 */
export const JoinerFilters = ({ figures, filter, onChange }: JoinerFiltersProps) => (
  <div data-tour="board-filters" className="mb-3">
    <ToolbarRow>
      <FilterPicker
        label="Role"
        value={filter.track}
        options={[{ id: 'any', label: 'All' }, ...figures.tracks]}
        onChange={track => onChange({ track })}
      />
      <FilterPicker
        label="Stage"
        value={filter.stage}
        options={[{ id: 'all', label: 'All' }, ...figures.stages]}
        onChange={stage => onChange({ stage })}
      />
      <FilterPicker
        label="Risk"
        value={filter.risk}
        options={[
          { id: 'all', label: 'All' },
          { id: 'red', label: RISKS.red.text, n: figures.risks.red },
          { id: 'amber', label: RISKS.amber.text, n: figures.risks.amber },
          { id: 'green', label: RISKS.green.text },
        ]}
        onChange={risk => onChange({ risk: risk as JoinerFilter['risk'] })}
      />
    </ToolbarRow>
  </div>
)
