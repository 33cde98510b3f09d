/*
 * Edits a weekly pattern: the hours to reach, and two optional minimums, for days worked and for
 * hours on such a day. Values are in minutes, come from `body` and leave through `set`.
 */
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { DurationInput, NumberStepper } from '../../../ui/inputs/number-inputs'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import type { ArrangementFieldsProps } from './arrangement-fields-props'

/** So many hours a week, on any days. */
export function WeeklyFields({ body, set }: ArrangementFieldsProps) {
  // The two minimums show "off" differently: `daysPerWeek` is 0 and `dailyMin` is `null`. That is
  // why the days fall back with `||`, which turns 0 into 3, while the hours use `??`. Switching
  // one on stores 3 days or 240 minutes (4 hours), the same values the inputs fall back to.
  const { weekMin, daysPerWeek, dailyMin } = body
  return (
    <>
      <LabelledField
        label="Hours a week"
        hint="However the days are split. Hours on days off and holidays count too."
      >
        <DurationInput
          label="Hours a week"
          max={4800}
          step={60}
          value={weekMin ?? 0}
          onChange={minutes => set({ weekMin: minutes })}
        />
      </LabelledField>
      <ToggleRow
        label="At least a number of days"
        hint="Days with an hour or more of work."
        on={Boolean(daysPerWeek)}
        onChange={on => set({ daysPerWeek: on ? 3 : 0 })}
      >
        <NumberStepper
          steppers
          label="Days at least"
          suffix="days"
          min={1}
          max={7}
          value={daysPerWeek || 3}
          onChange={days => set({ daysPerWeek: days })}
        />
      </ToggleRow>
      <ToggleRow
        label="At least a number of hours on a day worked"
        on={Boolean(dailyMin)}
        onChange={on => set({ dailyMin: on ? 240 : null })}
      >
        <DurationInput
          label="Hours on a day worked"
          min={30}
          max={600}
          value={dailyMin ?? 240}
          onChange={minutes => set({ dailyMin: minutes })}
        />
      </ToggleRow>
    </>
  )
}
