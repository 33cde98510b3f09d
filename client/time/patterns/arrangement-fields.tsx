/*
 * Shows the form fields that fit the arrangement of the work pattern being edited. The pattern
 * itself lives with the parent: each control reads from `body` and sends back only the fields it
 * changes through `set`, always as new arrays and objects. Lengths of time are in minutes, and
 * days are found by weekday index in `body.days`. Two arrangements have nothing to fill in and get
 * an explanation instead.
 */
import { Plus, X } from 'lucide-react'
import { WEEKDAY_NAMES } from '../../../model/dates'
import { firstMinutes, usualHours, weekOrder, workingDays } from '../../../model/time/pattern-arithmetic'
import { timeText } from '../../../model/time/pattern-words'
import type { EditedPattern, TimeSpan } from '../../../model/time/work-pattern'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { DurationInput, NumberStepper, TimeSpanInput, WeekdayPicker } from '../setup/inputs'
import { LabelledField, ToggleRow } from '../setup/pieces'
import type { PatternsBoard } from './board'
import { OFFICE_HOURS, toggleDay, withDayCount, withUsualHours } from './working-days'

interface FieldsProps {
  /**
   * Read here for the first day of the week and, in a rotation, for the patterns to choose shifts
   * from.
   */
  board: PatternsBoard
  body: EditedPattern
  /**
   * Receives only the fields that change, so the parent has to keep all the others as they were.
   */
  set(change: Partial<EditedPattern>): void
  /** each day has hours of its own */
  perDay: boolean
  /**
   * Changes the view only. Whoever calls it must first bring the days into line, as the link in
   * FixedFields does.
   */
  setPerDay(perDay: boolean): void
}

/**
 * What the break window starts with when it is switched on, and what its input falls back to while
 * the pattern has none.
 */
const LUNCH: TimeSpan = { start: '13:00', end: '14:30' }
/**
 * Plays the same part for core hours as LUNCH does for breaks.
 */
const CORE: TimeSpan = { start: '11:00', end: '15:00' }
/**
 * Added as it stands when somebody asks for a second block, and then edited in place.
 */
const SECOND_BLOCK: TimeSpan = { start: '18:00', end: '21:00' }

/** The numbers that matter for an arrangement, and no others. */
export function ArrangementFields(props: FieldsProps) {
  // Picks by the arrangement alone. Values belonging to another arrangement stay in `body`
  // untouched, since switching sends no change from here.
  switch (props.body.arrangement) {
    case 'fixed':
      return <FixedFields {...props} />
    case 'flex_day':
      return <FlexibleFields {...props} />
    case 'weekly':
      return <WeeklyFields {...props} />
    case 'rotating':
      return <RotatingFields {...props} />
    case 'output':
      return (
        <NothingToSet>
          They can check in to log visits and where they were, but they're never late, absent or short of
          hours. Pay follows their results.
        </NothingToSet>
      )
    // Catches whatever isn't named above. An arrangement added to the type would get this text
    // until it has a case of its own.
    default:
      return (
        <NothingToSet>
          The check-in button is hidden for them and no attendance is judged. Their leave still works.
        </NothingToSet>
      )
  }
}

function FixedFields({ board, body, set, perDay, setPerDay }: FieldsProps) {
  const working = workingDays(body)
  // A pattern may have no usual hours to offer. The office hours then fill the input and the
  // sentence about being late, but they are saved only once something sets them.
  const usual = usualHours(body) ?? OFFICE_HOURS
  // The two break options are hidden while the allowance is 0, yet setting it to 0 sends only
  // `breakMin`. The paid flag and the window therefore stay in the pattern and show again when the
  // allowance goes up.
  const { graceMin, breakMin, breakPaid, breakWindow } = body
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
            // Going back to the same hours every day first runs the days through withUsualHours,
            // because otherwise blocks set per day would remain in the data with no field showing
            // them. The other direction needs no change, as the per-day view starts from the
            // blocks already there.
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
          hint={`Checking in after ${timeText(usual.start)} plus this is late.`}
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

/**
 * Edits the blocks of each working day. Days that are off are filtered out, so they get no row.
 */
function DayBlocks({ board, body, set }: Pick<FieldsProps, 'board' | 'body' | 'set'>) {
  // Swaps the blocks of one weekday and passes the other days on as they are. `weekday` is the
  // index in `body.days`, not the row on screen.
  const change = (weekday: number, segments: TimeSpan[]) =>
    set({ days: body.days.map((day, place) => (place === weekday ? { ...day, segments } : day)) })
  // The rows follow the week start of the board, but the values remain weekday indexes, so sorting
  // the display never moves a day in the data.
  return (
    <ul className="grid gap-3">
      {weekOrder(board.weekStart)
        .filter(weekday => body.days[weekday]?.on)
        .map(weekday => {
          const day = WEEKDAY_NAMES[weekday] ?? ''
          // A day without blocks gets an empty list, which leaves just the button to add one.
          // `with` and `toSpliced` below return copies, so the pattern held by the parent isn't
          // altered. Only blocks after the first can be removed, and the add button goes away at
          // two.
          const segments = body.days[weekday]?.segments ?? []
          return (
            <li key={weekday} className="grid gap-2 sm:grid-cols-[7rem_1fr]">
              <span className="text-sm sm:pt-2.5">{day}</span>
              <div className="grid gap-2">
                {segments.map((segment, place) => (
                  <div key={place} className="flex items-center gap-1">
                    <TimeSpanInput
                      label={`${day} block ${place + 1}`}
                      value={segment}
                      onChange={changed => change(weekday, segments.with(place, changed))}
                    />
                    {place > 0 && (
                      <Button
                        variant="ghost"
                        size="icon"
                        aria-label="Remove the second block"
                        onClick={() => change(weekday, segments.toSpliced(place, 1))}
                      >
                        <X />
                      </Button>
                    )}
                  </div>
                ))}
                {segments.length < 2 && (
                  <Button
                    variant="ghost"
                    size="sm"
                    className="w-fit"
                    onClick={() => change(weekday, [...segments, SECOND_BLOCK])}
                  >
                    <Plus />
                    Add a second block
                  </Button>
                )}
              </div>
            </li>
          )
        })}
    </ul>
  )
}

function FlexibleFields({ board, body, set }: FieldsProps) {
  // A pattern that says nothing about any days is treated as having fixed ones.
  const { anyDays = false, daysPerWeek, core } = body
  // With fixed days the stepper shows how many are ticked, not `daysPerWeek`, because the weekday
  // picker changes only `days`.
  const working = workingDays(body)
  // No minutes yet, or 0, shows as 480, which is 8 hours; a change is written to all days, so one
  // ticked later already has it. With fixed days the stepper also adjusts the ticks, or the count
  // would spring back. Switching "Any days" carries the ticked number over: four ticked days give
  // 4, none gives 5.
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

/**
 * Has no weekday picker, because only totals matter: minutes in the week, and if wanted a least
 * number of days and a least time per day worked.
 */
function WeeklyFields({ body, set }: FieldsProps) {
  // The two optional minimums are switched off differently: `daysPerWeek` becomes 0 and `dailyMin`
  // becomes null. The toggles test both for truth, so 0 and null alike read as off. Switched on,
  // they start at 3 days and 240 minutes, which is 4 hours.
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

function RotatingFields({ board, body, set }: FieldsProps) {
  // Holds one pattern id per week, week 1 at index 0. It can be shorter than `cycleWeeks`, and an
  // empty string marks a week without a shift.
  const { cycle = [], cycleWeeks, anchor } = body
  // Only fixed patterns can serve as shifts, so a rotation can't be made out of other rotations.
  const shifts = board.patterns.filter(({ arrangement }) => arrangement === 'fixed')
  const choose = (week: number, id: string) => {
    const shift = shifts.find(pattern => pattern.id === id)
    // Fills the list to the full number of weeks so that an id can't land in the wrong one. With
    // three weeks, a cycle of ['a'] and 'c' chosen for week 3, it becomes ['a', '', 'c'].
    const next = Array.from({ length: cycleWeeks }, (_, place) =>
      place === week ? id : (cycle[place] ?? ''),
    )
    // The shift of week 1 also gives the pattern its own days, break and grace, as they are at the
    // moment of choosing. Other weeks add only their id, and so does an id that isn't among the
    // shifts.
    set({
      cycle: next,
      ...(week === 0 && shift && { days: shift.days, breakMin: shift.breakMin, graceMin: shift.graceMin }),
    })
  }
  // Fewer weeks cut the end off the cycle: going from 4 to 2 drops the last two shifts, and going
  // back to 4 shows those weeks as not chosen. More weeks leave the list short until `choose`
  // fills it. A cleared start date arrives as an empty string and is stored as null.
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
        <FormInput
          type="date"
          aria-label="The cycle starts"
          className="w-48"
          value={anchor ?? ''}
          onChange={day => set({ anchor: day || null })}
        />
      </LabelledField>
    </>
  )
}

/**
 * Takes plain text only, since it is set as a single paragraph under the heading.
 */
const NothingToSet = ({ children }: { children: string }) => (
  <div className="rounded-md bg-surface p-4 text-sm">
    <p className="font-medium">Nothing to set.</p>
    <p className="mt-1 text-muted">{children}</p>
  </div>
)
