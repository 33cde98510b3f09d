/*
 * Lays the schedule out for a narrow screen in three ways: a week strip over one day's list, a
 * week as a stack of day lists, or a small month calendar over the chosen day. The top component
 * settles which day is chosen and hands it down, and pressing a day sends the date back through
 * pick. Rows and days travel as positions in the index, so a position only means something
 * together with the index it came from.
 */
import { addDays, daysIntoWeek, WEEKDAY_ABBR, weekdayOf } from '../../../model/dates'
import { dayCoverage } from '../../../model/time/day-coverage'
import { weekOrder } from '../../../model/time/pattern-arithmetic'
import type { ScheduleRequest } from '../../../model/time/schedule'
import type { ScheduleIndex } from '../../../model/time/schedule-index'
import { mergeClasses } from '../../ui/merge-classes'
import { ReadAs } from '../../ui/read-as'
import { ErrorState } from '../../ui/states'
import { DayList } from './day/day-list'
import { MonthDay } from './day/month-day'
import { dayWords } from './day-coverage'
import { longDay } from './long-day'
import { useCoverage } from './use-coverage'
import { useSwipeStep } from './use-swipe-step'
import type { ViewProps } from './view-props'

/** A day, a week or a month of lists. */
export function PhoneSchedule({ index, rows, shown, onOpenCell }: ViewProps) {
  // Week and month are handled by name; whatever else arrives gets the day layout at the end.
  const { view, date, pick, step } = shown
  const { today, from, to } = index.data
  if (view === 'week')
    return <PhoneWeekList index={index} rows={rows} onOpenCell={onOpenCell} onStep={step} />
  // The date asked for can lie outside the loaded days, for example while older data is still on
  // screen. Then today is tried, then the first day. With March loaded, a date of 2025-04-02 and a
  // today of 2025-03-10, the 10th is chosen. Comparing the strings works because year, month and
  // day stand in that order at fixed widths.
  const chosen = [date, today].find(day => from <= day && day <= to) ?? from
  if (view === 'month')
    return (
      <PhoneMonth
        index={index}
        rows={rows}
        request={shown.request}
        date={chosen}
        onPick={pick}
        onOpenCell={onOpenCell}
      />
    )
  // A swipe on the strip moves the date by seven days and so keeps the weekday, whereas the week
  // list passes the swipe to step. The key on DayList mounts a fresh list for each chosen day, so
  // nothing held inside it carries over to the next.
  return (
    <>
      <PhoneWeekStrip
        index={index}
        date={chosen}
        onPick={pick}
        onStep={steps => pick(addDays(date, 7 * steps))}
      />
      <DayList
        key={chosen}
        index={index}
        rows={rows}
        day={index.dayOf.get(chosen) ?? 0}
        onOpenCell={onOpenCell}
      />
    </>
  )
}

type PhoneProps = Pick<ViewProps, 'index' | 'rows' | 'onOpenCell'>

interface StripProps {
  index: ScheduleIndex
  date: string
  onPick(date: string): void
  /**
   * The sign gives the direction: the day layout turns -1 into seven days earlier and 1 into seven
   * days later.
   */
  onStep(steps: 1 | -1): void
}

/** The week's seven days to choose from; a swipe brings the next week. */
function PhoneWeekStrip({ index, date, onPick, onStep }: StripProps) {
  // Only the first seven days of the index are drawn, so the index must begin with the week to be
  // shown.
  const { days, today } = index.data
  return (
    <div className="mb-4 grid touch-pan-y grid-cols-7 gap-1" {...useSwipeStep(onStep)}>
      {days.slice(0, 7).map(({ d, off, hol }) => {
        const isChosen = d === date
        // Days off and holidays are only muted; they can still be chosen.
        const isQuiet = off || Boolean(hol)
        return (
          <button
            key={d}
            type="button"
            aria-pressed={isChosen}
            onClick={() => onPick(d)}
            className={mergeClasses(
              'no-hit flex h-16 flex-col items-center justify-center gap-0.5 rounded-md text-xs transition-colors',
              isQuiet && 'text-muted',
              d === today && 'bg-violet-soft text-violet-ink',
              isChosen && 'bg-primary text-on-primary',
            )}
          >
            <ReadAs text={`${longDay(d)}${hol ? `, ${hol}` : off ? ', day off' : ''}`}>
              {WEEKDAY_ABBR[weekdayOf(d)]}
              <span className="num font-semibold text-base">{Number(d.slice(8))}</span>
            </ReadAs>
          </button>
        )
      })}
    </div>
  )
}

/** The days of a week one under another. */
function PhoneWeekList({ index, rows, onOpenCell, onStep }: PhoneProps & Pick<StripProps, 'onStep'>) {
  // Coverage is read by the same position as days. A day off or holiday shrinks to one line only
  // when its n is 0 or missing; with an n of 2 it gets the full list, so people counted on a
  // holiday stay visible. A day that is both off and a holiday shows the holiday's name.
  const coverage = dayCoverage(index, rows)
  return (
    <div className="grid touch-pan-y gap-3" {...useSwipeStep(onStep)}>
      {index.data.days.map(({ d, off, hol }, day) =>
        (off || hol) && !coverage[day]?.n ? (
          <p key={d} className="num flex gap-3 rounded-lg bg-surface px-4 py-2.5 text-compact text-muted">
            <span className="w-12 shrink-0">
              {WEEKDAY_ABBR[weekdayOf(d)]} {Number(d.slice(8))}
            </span>
            {hol ? `Holiday: ${hol}` : 'Day off'}
          </p>
        ) : (
          <DayList key={d} index={index} rows={rows} day={day} onOpenCell={onOpenCell} />
        ),
      )}
    </div>
  )
}

/** A small calendar of the month over the chosen day's people. */
function PhoneMonth({
  index,
  rows,
  request,
  date,
  onPick,
  onOpenCell,
}: PhoneProps & Pick<StripProps, 'date' | 'onPick'> & { request: ScheduleRequest }) {
  const { days, weekStart, today } = index.data
  // Coverage may lack entries, so each cell reads it with fallbacks. An error appears above the
  // calendar and does not replace it: the days can still be pressed.
  const { coverage, error, retry } = useCoverage(index, rows, request)
  // A date that is not in the index falls back to the first day. MonthDay below takes its date
  // from this position too, so the highlighted cell and the list under it agree.
  const chosen = index.dayOf.get(date) ?? 0
  // Empty cells push the first day under its weekday: a month opening on a Wednesday, in weeks
  // that start on Monday, needs 2.
  const blanks = daysIntoWeek(days[0]?.d ?? date, weekStart)
  return (
    <>
      {error && retry && <ErrorState compact error={error} retry={retry} />}
      <div className="mb-4 grid grid-cols-7 text-center">
        {weekOrder(weekStart).map(weekday => (
          <span key={weekday} className="py-1 text-muted text-xs" aria-hidden="true">
            {WEEKDAY_ABBR[weekday]?.slice(0, 2)}
          </span>
        ))}
        {Array.from({ length: blanks }, (_, blank) => (
          <span key={blank} />
        ))}
        {days.map(({ d, off, hol }, day) => {
          const counted = coverage[day]
          // Two away and one absent read "3 out". The cell prints this only on a day that is
          // neither off nor a holiday, and prints nothing for 0.
          const out = (counted?.away ?? 0) + (counted?.absent ?? 0)
          // Spoken text for the cell: a holiday's name takes the place of the coverage words. An
          // empty string is filtered out below, so the date is read without a trailing comma.
          const words = hol ?? (counted ? dayWords(index, day, counted) : '')
          return (
            <button
              key={d}
              type="button"
              aria-pressed={day === chosen}
              onClick={() => onPick(d)}
              className={mergeClasses(
                'no-hit flex h-[58px] flex-col items-center gap-0.5 rounded-md pt-1.5 text-sm transition-colors',
                (off || hol) && !counted?.n && 'text-faint',
                day === chosen && 'bg-surface font-semibold text-foreground',
              )}
            >
              <ReadAs text={[longDay(d), words].filter(Boolean).join(', ')}>
                <span
                  className={mergeClasses(
                    'num grid size-7 place-items-center rounded-full',
                    d === today && 'bg-violet text-on-violet',
                  )}
                >
                  {Number(d.slice(8))}
                </span>
                <span
                  className={mergeClasses(
                    'num text-[10px] text-muted leading-3',
                    counted?.low && 'font-semibold text-warn',
                  )}
                >
                  {hol ? 'Hol' : !off && out > 0 && `${out} out`}
                </span>
              </ReadAs>
            </button>
          )
        })}
      </div>
      <MonthDay
        key={chosen}
        index={index}
        rows={rows}
        request={request}
        date={days[chosen]?.d ?? date}
        onOpenCell={onOpenCell}
      />
    </>
  )
}
