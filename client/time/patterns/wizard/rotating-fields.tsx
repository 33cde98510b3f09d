/*
 * Edits a rotating pattern: how many weeks the cycle has, which shift each week uses, and the day
 * week 1 begins. A week refers to one of the board's shifts by id, and its place in `cycle` is its
 * week number less one. Changes go out through `set`; nothing is kept here.
 */
import { FormSelect } from '../../../ui/form/form-entries'
import { DateInput } from '../../../ui/inputs/date-input'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { NumberStepper } from '../../../ui/inputs/number-inputs'
import type { ArrangementFieldsProps } from './arrangement-fields-props'

/** The shift of each week, and the day the cycle begins. */
export function RotatingFields({ board, body, set }: ArrangementFieldsProps) {
  // `cycle` may be missing or shorter than `cycleWeeks`; weeks without an entry show as not
  // chosen.
  const { cycle = [], cycleWeeks, anchor } = body
  const { shifts } = board
  const choose = (week: number, id: string) => {
    const shift = shifts.find(pattern => pattern.id === id)
    // Rebuilt to the full length so that a later week can be chosen first: with three weeks and
    // `['a']`, choosing `b` for week 3 gives `['a', '', 'b']`, without a hole in the array.
    const next = Array.from({ length: cycleWeeks }, (_, place) =>
      place === week ? id : (cycle[place] ?? ''),
    )
    // Week 1 also lends its days, break and grace to the pattern itself. Other weeks change the
    // cycle alone, as does an id that matches no shift.
    set({
      cycle: next,
      ...(week === 0 && shift && { days: shift.days, breakMin: shift.breakMin, graceMin: shift.graceMin }),
    })
  }
  // Shortening the cycle cuts the extra weeks off for good: going from 4 weeks to 2 and back
  // leaves weeks 3 and 4 to be chosen again. A cleared start day is stored as `null`.
  return (
    <>
      <LabelledField label="Weeks in the cycle">
        <NumberStepper
          steppers
          label="Weeks in the cycle"
          suffix="weeks"
          min={2}
          max={4}
          value={cycleWeeks}
          onChange={weeks => set({ cycleWeeks: weeks, cycle: cycle.slice(0, weeks) })}
        />
      </LabelledField>
      <LabelledField label="The shift each week" hint="Made from your fixed patterns.">
        <ul className="grid gap-2">
          {Array.from({ length: cycleWeeks }, (_, week) => (
            <li key={week} className="grid grid-cols-[5rem_1fr] items-center gap-3 text-sm">
              Week {week + 1}
              <FormSelect
                aria-label={`Week ${week + 1} shift`}
                placeholder="Choose a shift"
                value={cycle[week] ?? ''}
                onChange={id => choose(week, id)}
                options={shifts.map(({ id, name }) => [id, name] as const)}
              />
            </li>
          ))}
        </ul>
      </LabelledField>
      <LabelledField label="The cycle starts" hint="Week 1 begins on this day.">
        <DateInput
          aria-label="The cycle starts"
          className="w-48"
          value={anchor ?? ''}
          onChange={day => set({ anchor: day || null })}
        />
      </LabelledField>
    </>
  )
}
