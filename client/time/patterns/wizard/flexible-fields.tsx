/*
 * Form for a number of hours a day on either ticked weekdays or any days. The number of days has
 * two sources: `daysPerWeek` when any days count, and the ticked days otherwise. The stepper, the
 * toggle and the weekday picker each write what is needed for the two to fit together.
 */
import { firstMinutes, workingDays } from '../../../../model/time/pattern-arithmetic'
import type { TimeSpan } from '../../../../model/time/work-pattern'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { DurationInput, NumberStepper } from '../../../ui/inputs/number-inputs'
import { TimeSpanInput } from '../../../ui/inputs/time-span-input'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { WeekdayPicker } from '../../../ui/inputs/weekday-picker'
import type { ArrangementFieldsProps } from './arrangement-fields-props'
import { toggleDay, withDayCount } from './working-days'

/**
 * Stored when core hours are switched on, and shown in the input while there are none.
 */
const CORE: TimeSpan = { start: '11:00', end: '15:00' }

/** So many hours a day, at any time of it. */
export function FlexibleFields({ board, body, set }: ArrangementFieldsProps) {
  // `anyDays` may be missing from a body, which counts as off.
  const { anyDays = false, daysPerWeek, core } = body
  const working = workingDays(body)
  // A new number of hours goes to all seven days, also those off, so a day ticked later has the
  // same hours; 480, eight hours, stands in when there are none yet. With set days the stepper
  // also rewrites `days`: going from 5 to 6 ticks one more day, so the picker agrees with the
  // number. With any days it leaves the ticks alone. Switching "Any days" carries the ticked count
  // into `daysPerWeek`, or 5 when no day is ticked.
  return (
    <>
      <div className="grid gap-5 sm:grid-cols-2">
        <LabelledField label="Hours a day">
          <DurationInput
            label="Hours a day"
            min={60}
            max={720}
            value={firstMinutes(body) || 480}
            onChange={minutes => set({ days: body.days.map(day => ({ ...day, minutes })) })}
          />
        </LabelledField>
        <LabelledField label="Days a week" hint="5 unless you change it.">
          <NumberStepper
            steppers
            label="Days a week"
            min={1}
            max={7}
            value={anyDays ? (daysPerWeek ?? 5) : working.length}
            onChange={count =>
              set({ daysPerWeek: count, ...(!anyDays && { days: withDayCount(body, count, board) }) })
            }
          />
        </LabelledField>
      </div>
      <ToggleRow
        label="Any days"
        hint="On: any days add up. Off: only the days ticked below."
        on={anyDays}
        onChange={on => set({ anyDays: on, daysPerWeek: working.length || 5 })}
      />
      {!anyDays && (
        <LabelledField label="Which days">
          <WeekdayPicker
            chosen={working}
            weekStart={board.weekStart}
            onToggle={weekday => set({ days: toggleDay(body, weekday) })}
          />
        </LabelledField>
      )}
      <ToggleRow
        label="Must be in at certain hours"
        hint="Core hours. Arriving after the start is late."
        on={Boolean(core)}
        onChange={on => set({ core: on ? CORE : null })}
      >
        <TimeSpanInput label="Core hours" value={core ?? CORE} onChange={hours => set({ core: hours })} />
      </ToggleRow>
    </>
  )
}
