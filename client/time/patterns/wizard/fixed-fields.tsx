/*
 * Form for set hours on set weekdays, with lateness and breaks. The hours are edited in one of two
 * views over the same `body.days`: one input for all days, or `DayBlocks` for each day. Which view
 * is open is the one thing held here; all values go through `set`.
 */
import { useState } from 'react'
import { daysDiffer, hasSplitShift, usualHours, workingDays } from '../../../../model/time/pattern-arithmetic'
import { timeText } from '../../../../model/time/pattern-words'
import type { TimeSpan } from '../../../../model/time/work-pattern'
import { plural } from '../../../../model/words'
import { onClock } from '../../../core/own-clock'
import { Button } from '../../../ui/button'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { DurationInput } from '../../../ui/inputs/number-inputs'
import { TimeSpanInput } from '../../../ui/inputs/time-span-input'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { WeekdayPicker } from '../../../ui/inputs/weekday-picker'
import type { ArrangementFieldsProps } from './arrangement-fields-props'
import { DayBlocks } from './day-blocks'
import { OFFICE_HOURS, toggleDay, withUsualHours } from './working-days'

/**
 * Used twice: as the window stored when the toggle is switched on, and as the value the input
 * falls back to while `breakWindow` is null.
 */
const LUNCH: TimeSpan = { start: '13:00', end: '14:30' }

/** Set hours on set weekdays: the same each day, or each day its own. */
export function FixedFields({ board, body, set }: ArrangementFieldsProps) {
  // Read once, when the form mounts. It opens by day if the days differ or one has a split shift,
  // because a single input couldn't show that. Later edits don't switch the view, so making all
  // days equal won't close the list under somebody's hands.
  const [perDay, setPerDay] = useState(daysDiffer(body) || hasSplitShift(body))
  const working = workingDays(body)
  // Falls back to office hours when `usualHours` finds none. The result fills the single input, is
  // what all days receive on the way back to one input, and gives the start time in the hint on
  // lateness.
  const usual = usualHours(body) ?? OFFICE_HOURS
  const { graceMin, breakMin, breakPaid, breakWindow } = body
  // The break settings are drawn while `breakMin` is above 0. Setting it to 0 hides them but
  // changes neither `breakPaid` nor `breakWindow`, so both are back as they were when a break is
  // allowed again.
  return (
    <>
      <LabelledField
        label="Working days"
        hint={`${plural(working.length, 'day')} a week. The rest are days off.`}
      >
        <WeekdayPicker
          chosen={working}
          weekStart={board.weekStart}
          onToggle={weekday => set({ days: toggleDay(body, weekday) })}
        />
      </LabelledField>
      <LabelledField label="Hours" hint={perDay && 'Each day below has its own hours.'}>
        {perDay ? (
          <DayBlocks board={board} body={body} set={set} />
        ) : (
          <TimeSpanInput
            label="Hours"
            value={usual}
            onChange={hours => set({ days: withUsualHours(body.days, hours) })}
          />
        )}
        <Button
          variant="link"
          className="mt-2 h-auto p-0 text-compact"
          onClick={() => {
            // Going back to one input writes the usual hours into the days first; otherwise the
            // input would show hours that some days don't have. Going the other way writes
            // nothing, so each day starts from the hours it already has.
            if (perDay) set({ days: withUsualHours(body.days, usual) })
            setPerDay(!perDay)
          }}
        >
          {perDay ? 'Same hours every day' : 'Different hours on some days, or a split shift'}
        </Button>
      </LabelledField>
      <div className="grid gap-5 sm:grid-cols-2">
        <LabelledField
          label="Late after"
          hint={onClock(`Checking in after ${timeText(usual.start)} plus this is late.`)}
        >
          <DurationInput
            label="Late after"
            unit="minutes"
            max={60}
            step={5}
            value={graceMin}
            onChange={minutes => set({ graceMin: minutes })}
          />
        </LabelledField>
        <LabelledField
          label="Break allowed"
          hint="Judged each day. Over the allowance (plus 5 min) is flagged."
        >
          <DurationInput
            label="Break allowed"
            unit="minutes"
            max={180}
            step={15}
            value={breakMin}
            onChange={minutes => set({ breakMin: minutes })}
          />
        </LabelledField>
      </div>
      {breakMin > 0 && (
        <>
          <ToggleRow label="Paid break" on={breakPaid} onChange={on => set({ breakPaid: on })} />
          <ToggleRow
            label="Breaks only between"
            hint="A break that starts before or ends after this is flagged."
            on={Boolean(breakWindow)}
            onChange={on => set({ breakWindow: on ? LUNCH : null })}
          >
            <TimeSpanInput
              label="Break window"
              value={breakWindow ?? LUNCH}
              onChange={window => set({ breakWindow: window })}
            />
          </ToggleRow>
        </>
      )}
    </>
  )
}
