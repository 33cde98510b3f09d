/*
 * Draws the pickers that narrow the task list by due date, area, owner and status. Area, owner and
 * status are written to the shared task filter, each changing only its own field, while the due
 * range goes through the setter of the list passed in. The chosen values come from that same list,
 * so nothing is kept here.
 */
import { TASK_STATES } from '../../../model/compliance/task'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { ToolbarRow } from '../../ui/toolbar'
import { setTaskFilter } from '../data/task-filter'
import { useCompliance } from '../data/use-compliance'
import type { ListedTasks } from './use-listed-tasks'

export function TaskFilters({ list: { filter, due, setDue } }: { list: ListedTasks }) {
  // The current person is taken out of the team options because "Mine" already stands for them. A
  // shortened label such as "Waiting" changes only the text; the id stays the full state.
  const { cats, team, me } = useCompliance().boot
  return (
    <ToolbarRow>
      <DateRangePicker label="Due" value={due} onChange={setDue} future />
      <FilterPicker
        label="Area"
        value={filter.cat}
        onChange={cat => setTaskFilter({ cat })}
        options={[{ id: 'all', label: 'All areas' }, ...cats.map(cat => ({ id: cat, label: cat }))]}
      />
      <FilterPicker
        label="Owner"
        value={filter.who}
        onChange={who => setTaskFilter({ who })}
        options={[
          { id: 'all', label: 'Everyone' },
          { id: 'me', label: 'Mine' },
          ...team.filter(({ id }) => id !== me.id).map(({ id, name }) => ({ id, label: name })),
          { id: 'none', label: 'No owner' },
        ]}
      />
      <FilterPicker
        label="Status"
        value={filter.st}
        onChange={st => setTaskFilter({ st }, 'st')}
        options={[
          { id: 'open', label: 'Any status' },
          ...TASK_STATES.map(state => ({
            id: state,
            label: state === 'Waiting on someone' ? 'Waiting' : state,
          })),
        ]}
      />
    </ToolbarRow>
  )
}
