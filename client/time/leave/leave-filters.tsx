import type { LeaveRequest, LeaveStatus, TimePerson } from '../../../model/time/leave-request'
import { type DateRange, rangeFromPreset } from '../../core/date-ranges'
import { Button } from '../../ui/button'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { exportPdf } from '../../ui/export/export-pdf'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { PersonPicker } from '../../ui/pickers/person-picker'
import { ToolbarRow } from '../../ui/toolbar'
import { useTime } from '../use-time-boot'
import { leaveStatusWord } from './leave-status'
import { leaveTable } from './leave-table'

export const NO_FILTERS = {
  status: '' as LeaveStatus | '',
  typeId: '',
  personId: '',
  range: rangeFromPreset('all', undefined, true) as DateRange,
}
export type LeaveFilter = typeof NO_FILTERS

const RANGES = ['all', 'week', 'month', 'next30', 'lastmonth', 'quarter', 'fy']
export const STATUSES: LeaveStatus[] = ['pending', 'approved', 'rejected', 'cancelled']

interface LeaveFiltersProps {
  filters: LeaveFilter
  onChange(filters: LeaveFilter): void
  people: TimePerson[]
  /** the requests that match, to hand out */
  loadAll(): Promise<LeaveRequest[]>
  subtitle: string
}

export function LeaveFilters({ filters, onChange, people, loadAll, subtitle }: LeaveFiltersProps) {
  const { types, today } = useTime().boot
  const { status, typeId, personId, range } = filters
  const set = (change: Partial<LeaveFilter>) => onChange({ ...filters, ...change })
  return (
    <ToolbarRow
      end={
        <>
          {isFiltered(filters) && (
            <Button variant="ghost" size="sm" onClick={() => onChange(NO_FILTERS)}>
              Reset
            </Button>
          )}
          <DownloadButtons
            onClick={async () => downloadCsv(`leave-${today}`, leaveTable(await loadAll()))}
            pdf={async () =>
              exportPdf('time.leave', leaveTable(await loadAll()), { subtitle, ...daysOf(filters) })
            }
          />
        </>
      }
    >
      <DateRangePicker
        future
        label="Dates"
        presets={RANGES}
        value={range}
        onChange={chosen => set({ range: chosen })}
      />
      {people.length > 1 && (
        <PersonPicker
          everyone="Everyone"
          people={people}
          value={personId}
          onChange={id => set({ personId: id })}
        />
      )}
      {types.length > 1 && (
        <FilterPicker
          label="Kind"
          value={typeId}
          onChange={id => set({ typeId: id })}
          options={[{ id: '', label: 'Any kind' }, ...types.map(({ id, name }) => ({ id, label: name }))]}
        />
      )}
      <FilterPicker
        label="Status"
        value={status}
        onChange={id => set({ status: id as LeaveFilter['status'] })}
        options={[{ id: '', label: 'Any' }, ...STATUSES.map(id => ({ id, label: leaveStatusWord(id) }))]}
      />
    </ToolbarRow>
  )
}

/** The days asked for, if any. */
export const daysOf = ({ range: { preset, from, to } }: LeaveFilter) => (preset === 'all' ? {} : { from, to })

export const isFiltered = ({ status, typeId, personId, range }: LeaveFilter) =>
  Boolean(status || typeId || personId) || range.preset !== 'all'
