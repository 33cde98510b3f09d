/*
 * Lets somebody choose the day and the half hour of a call, as two grids of radio buttons over the
 * shared plan. `DayStrip` goes through `chooseDay`, which also clears the time, and `TimeGrid`
 * then works out its slots for the new day. Booked calls and closed days only change how a choice
 * looks or add a caution; a time is disabled only when it is too soon.
 */
import { addDays, todayBd, WEEKDAY_ABBR, weekdayOf } from '../../../../model/dates'
import { DAYS_AHEAD } from '../../../../model/hiring/call-methods'
import { longDateText, timeOfText } from '../../../../model/hiring/call-times'
import { plural } from '../../../../model/words'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { mergeClasses } from '../../../ui/merge-classes'
import { callDayLabel } from '../call-day'
import { Caution } from './caution'
import { slotsOf } from './slots'
import type { CallDraft } from './use-call-draft'

/**
 * Shared by both grids. The chosen look hangs on `aria-checked`, so a button has to set that
 * attribute to appear selected.
 */
const CHOICE =
  'hit rounded-md border border-line text-center text-compact transition-colors hover:bg-hover aria-checked:border-violet aria-checked:bg-violet aria-checked:text-on-violet disabled:opacity-40'

/**
 * Compared with what `weekdayOf` returns, so it has to follow that function's numbering.
 */
const FRIDAY = 5

/** The next two weeks, with a dot where calls are booked. */
export function DayStrip({ plan: { draft, calls, closedDays, chooseDay } }: { plan: CallDraft }) {
  const today = todayBd()
  // Index 0 adds no days, so the strip begins with today. A moved call may lie beyond its end, and
  // then no day is checked.
  const days = Array.from({ length: DAYS_AHEAD }, (_, at) => addDays(today, at))
  // Quiet days get a dashed border but can still be chosen.
  const isQuiet = (day: string) => weekdayOf(day) === FRIDAY || closedDays.some(closed => closed.day === day)
  // Looks at the chosen day only, so the caution goes away with another choice.
  const closed = closedDays.find(({ day }) => day === draft.day)
  return (
    <LabelledField label="Day" isSmall>
      <div role="radiogroup" aria-label="Day" className="grid grid-cols-7 gap-1.5">
        {days.map(day => {
          // `startsAt` begins with its date, as in `2026-12-03T10:00`, so a prefix is enough to
          // match the day. With no calls `n` is 0, which the label's `filter(Boolean)` drops.
          const n = calls.filter(call => call.status !== 'cancelled' && call.startsAt.startsWith(day)).length
          const isChosen = day === draft.day
          return (
            <button
              key={day}
              type="button"
              role="radio"
              aria-checked={isChosen}
              aria-label={[callDayLabel(day), n && plural(n, 'call')].filter(Boolean).join(', ')}
              onClick={() => chooseDay(day)}
              className={mergeClasses(
                CHOICE,
                'relative py-2',
                !isChosen && isQuiet(day) && 'border-dashed text-muted',
              )}
            >
              <span className="block text-xs">{WEEKDAY_ABBR[weekdayOf(day)]}</span>
              <span className="num block font-semibold">{Number(day.slice(8))}</span>
              {n > 0 && (
                <span className="absolute bottom-1 left-1/2 size-1 -translate-x-1/2 rounded-full bg-current" />
              )}
            </button>
          )
        })}
      </div>
      {closed && (
        <Caution>
          The company is closed on {longDateText(closed.day)}
          {closed.holiday && ` (${closed.holiday})`}.
        </Caution>
      )}
    </LabelledField>
  )
}

export function TimeGrid({ plan: { draft, calls, moving, change } }: { plan: CallDraft }) {
  // The draft gives the day and the length, so a longer call can turn more slots into taken ones.
  // The clock is read on each render, not by a timer.
  const slots = slotsOf({ ...draft, calls, moving }, Date.now())
  // A taken slot is struck through and still works. The fixed date below only completes the text
  // that `timeOfText` gets, and whole hours lose their `:00`.
  return (
    <LabelledField label="Time (Dhaka)" isSmall>
      <div role="radiogroup" aria-label="Time" className="grid grid-cols-4 gap-1.5 sm:grid-cols-6">
        {slots.map(({ time, isTooSoon, isTaken }) => (
          <button
            key={time}
            type="button"
            role="radio"
            aria-checked={time === draft.time}
            disabled={isTooSoon}
            title={isTaken ? 'Another call is at this time' : undefined}
            onClick={() => change({ time })}
            className={mergeClasses(CHOICE, 'num py-2', isTaken && 'text-muted line-through')}
          >
            {timeOfText(`2000-01-01T${time}`).replace(':00', '')}
          </button>
        ))}
      </div>
    </LabelledField>
  )
}
