/*
 * Lets somebody choose a span of days by a ready-made chip or by two date fields, and perhaps a
 * half of a single day. It keeps no state: each change goes to onChange as a whole span, and the
 * parent passes it back in as days. Moving the first day past the last pulls the last along, and
 * the second field takes the first day as its minimum, so the span isn't left running backwards by
 * the first field.
 */
import { addDays, dayMonthShort } from '../../../../model/dates'
import type { LeaveSpan } from '../../../../model/time/leave'
import { Field } from '../../../ui/form/field'
import { FilterChip } from '../../../ui/form/filter-chip'
import { DateInput } from '../../../ui/inputs/date-input'
import { Tabs } from '../../../ui/tabs'

interface DaysPickerProps {
  days: LeaveSpan
  onChange(days: LeaveSpan): void
  today: string
  /** the next day on which the company is open */
  nextOpen: string
  /**
   * The parent decides this. The half already chosen is passed on when the dates change, even
   * while the tabs are hidden.
   */
  offersHalf: boolean
}

/** From when to when; of a single day perhaps only half. */
export function DaysPicker({ days, onChange, today, nextOpen, offersHalf }: DaysPickerProps) {
  const { start, end, half } = days
  const tomorrow = addDays(today, 1)
  // Label, first day and last day. Both ends count, so six days are added for a week: from
  // 2025-03-10 it runs to 2025-03-16. The label is also the React key and has to differ between
  // chips.
  const chips = [
    [
      nextOpen === tomorrow ? 'Tomorrow' : `Next working day (${dayMonthShort(nextOpen)})`,
      nextOpen,
      nextOpen,
    ],
    ['Today', today, today],
    ['A week', nextOpen, addDays(nextOpen, 6)],
  ] as const
  return (
    <div className="grid gap-3">
      <div className="flex flex-wrap gap-2">
        {chips.map(([label, first, last]) => (
          <FilterChip
            key={label}
            on={start === first && end === last}
            onClick={() => onChange({ start: first, end: last, half })}
          >
            {label}
          </FilterChip>
        ))}
      </div>
      {/* one below the other where somebody reads bigger text */}
      <div className="grid grid-cols-[repeat(auto-fit,minmax(9rem,1fr))] gap-3">
        <Field label="From">
          <DateInput
            value={start}
            onChange={day => onChange({ start: day, end: end < day ? day : end, half })}
          />
        </Field>
        <Field label="To">
          <DateInput value={end} min={start} onChange={day => onChange({ ...days, end: day })} />
        </Field>
      </div>
      {offersHalf && (
        <Tabs
          role="radiogroup"
          label="How much of the day"
          stretch
          tabs={[
            { id: 'none', label: 'Full day' },
            { id: 'first', label: 'Morning' },
            { id: 'second', label: 'Afternoon' },
          ]}
          value={half}
          onChange={id => onChange({ ...days, half: id as typeof half })}
        />
      )}
    </div>
  )
}
