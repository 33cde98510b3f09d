/*
 * Lets someone choose the day on which hours begin: today, the start of next week or a picked
 * date. The choice lives with the parent as a StartPick, and each change hands back a whole new
 * one with a single field replaced. startDayOf turns such a choice into the actual day, both for
 * callers and for the lower limit of the last day here.
 */
import { monthStart, weekdayDate } from '../../../model/dates'
import { changeStartDay, nextWeekStart } from '../../../model/time/pattern-arithmetic'
import { Field } from '../../ui/form/field'
import { DateInput } from '../../ui/inputs/date-input'
import { Tabs } from '../../ui/tabs'
import type { PatternsBoard } from './board'

export interface StartPick {
  /**
   * The ids of the tabs below must stay equal to these words, since the cast there hides a
   * mismatch from the type checker.
   */
  mode: 'today' | 'next' | 'pick'
  /**
   * Kept when the mode changes, so going back to picking shows the same date again.
   */
  date: string
  /** for temporary hours */
  until?: string
}

interface StartDatePickerProps {
  board: PatternsBoard
  start: StartPick
  onChange(start: StartPick): void
}

export const startDayOf = ({ today, weekStart }: PatternsBoard, { mode, date }: StartPick) =>
  changeStartDay(mode, date, today, weekStart)

/** The day on which new hours begin, and for temporary ones the last. */
export function StartDatePicker({ board, start, onChange }: StartDatePickerProps) {
  const { today, weekStart } = board
  const { mode, date, until } = start
  // When no first day comes out, the last day is limited by today instead.
  const first = startDayOf(board, start)
  return (
    <div className="grid gap-3">
      <Tabs
        role="radiogroup"
        label="Starts"
        size="sm"
        tabs={[
          { id: 'today', label: 'Today' },
          { id: 'next', label: `Next week, ${weekdayDate(nextWeekStart(today, weekStart))}` },
          { id: 'pick', label: 'Pick a date' },
        ]}
        value={mode}
        onChange={id => onChange({ ...start, mode: id as StartPick['mode'] })}
      />
      {mode === 'pick' && (
        <p className="text-compact text-muted">
          From the 1st of this month at the earliest; closed months are kept as they were.
        </p>
      )}
      <div className="grid gap-3 empty:hidden sm:grid-cols-2">
        {mode === 'pick' && (
          <Field label="From">
            <DateInput
              min={monthStart(today)}
              value={date}
              onChange={day => onChange({ ...start, date: day })}
            />
          </Field>
        )}
        {until !== undefined && (
          <Field label="Until">
            <DateInput
              min={first || today}
              value={until}
              onChange={day => onChange({ ...start, until: day })}
            />
          </Field>
        )}
      </div>
    </div>
  )
}
