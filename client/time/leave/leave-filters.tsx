import type { LeaveRequest, LeaveStatus, TimePerson } from '../../../model/time/leave-request'
import { Button } from '../../ui/button'
import { FormSelect } from '../../ui/form/form-entries'
import { ToolbarRow } from '../../ui/toolbar'
import { useTime } from '../use-time-boot'

export const NO_FILTERS = { status: '' as LeaveStatus | '', typeId: '', personId: '' }
type Filters = typeof NO_FILTERS

interface LeaveFiltersProps {
  filters: Filters
  onChange(filters: Filters): void
  people: TimePerson[]
  requests: LeaveRequest[]
  subtitle: string
}

export function LeaveFilters({ filters, onChange, people }: LeaveFiltersProps) {
  const { types } = useTime().boot
  const isSet = Object.values(filters).some(Boolean)
  const set = (change: Partial<Filters>) => onChange({ ...filters, ...change })
  return (
    <ToolbarRow
      end={
        isSet && (
          <Button variant="ghost" size="sm" onClick={() => onChange(NO_FILTERS)}>
            Reset
          </Button>
        )
      }
    >
      {people.length > 1 && (
        <FormSelect
          aria-label="Person"
          placeholder="Everyone"
          value={filters.personId}
          onChange={personId => set({ personId })}
          options={people.map(({ id, name }) => [id, name] as const)}
        />
      )}
      {types.length > 1 && (
        <FormSelect
          aria-label="Kind"
          placeholder="Any kind"
          value={filters.typeId}
          onChange={typeId => set({ typeId })}
          options={types.map(({ id, name }) => [id, name] as const)}
        />
      )}
      <FormSelect
        aria-label="Status"
        placeholder="Any status"
        value={filters.status}
        onChange={status => set({ status: status as Filters['status'] })}
        options={[
          ['pending', 'Waiting'],
          ['approved', 'Approved'],
          ['rejected', 'Declined'],
          ['cancelled', 'Cancelled'],
        ]}
      />
    </ToolbarRow>
  )
}
