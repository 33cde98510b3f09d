/*
 * Draws the head of the grid, which stays on top while people scroll: a corner with the number of
 * people, then a button for each day that hands its date to onOpenDay. Days and coverage are read
 * by the same position, so both lists must start on the same date. The buttons are left out of the
 * Tab order and carry a cell name, by which moveByKey finds them.
 */
import { TriangleAlert } from 'lucide-react'
import { WEEKDAY_ABBR, weekdayOf } from '../../../../model/dates'
import type { DayCoverage } from '../../../../model/time/day-coverage'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { plural } from '../../../../model/words'
import { mergeClasses } from '../../../ui/merge-classes'
import { dayTitle } from '../cell-wording'
import { dayWords } from '../day-coverage'
import { cellName, DAYS } from './grid-keys'
import { columnsOf, columnTint, type GridView, SIZES } from './grid-layout'

interface DaysLineProps {
  index: ScheduleIndex
  coverage: DayCoverage[]
  view: GridView
  people: number
  onOpenDay(date: string): void
}

/** The days above the people, with how many work on each. */
export function DaysLine({ index, coverage, view, people, onOpenDay }: DaysLineProps) {
  // Dates are compared as plain strings, so today must have the same form as each day's d.
  const { days, today } = index.data
  return (
    <div
      role="row"
      className="sticky top-0 z-20 grid border-line border-b bg-card"
      style={{ gridTemplateColumns: columnsOf(view, days.length), height: SIZES[view].head }}
    >
      <div
        role="columnheader"
        className="sticky left-0 z-10 flex items-end border-line border-r bg-card px-4 pb-3 text-compact text-muted"
      >
        {plural(people, 'person', 'people')}
      </div>
      {days.map(({ d, off, hol }, day) => {
        // A day without coverage still gets its button, just without the count and the warning.
        const counted = coverage[day]
        // A holiday's name comes before the words for a day off, and both before the count, so a
        // holiday that is also off shows its name.
        const words = hol ?? (off ? 'Day off' : counted ? dayWords(index, day, counted) : '')
        // Week view shows the whole abbreviation, as in Wed, and month view its first two letters,
        // We.
        const weekday = WEEKDAY_ABBR[weekdayOf(d)] ?? ''
        // Quiet days get muted text and a faint tint, but columnTint lets today's colour win.
        const isQuiet = off || Boolean(hol)
        // The words are visible in week view only; in month view they remain in the title, and a
        // low count shows as a ring round the date, except on today, which is already filled.
        // Number drops the leading zero of the date, so 2026-12-09 gives 9. The explicit spaces
        // keep the parts apart when read as text.
        return (
          <div key={d} role="columnheader" aria-current={d === today && 'date'} className="grid min-w-0">
            <button
              type="button"
              data-cell={cellName(DAYS, day)}
              tabIndex={-1}
              title={`${dayTitle(d)}${words && `: ${words}`}${counted?.low ? '. Many people out' : ''}. Open the day`}
              onClick={() => onOpenDay(d)}
              className={mergeClasses(
                'no-hit flex min-w-0 flex-col items-center justify-center gap-1 transition-colors hover:bg-hover focus-visible:-outline-offset-2',
                columnTint(d === today, isQuiet),
              )}
            >
              <span
                className={mergeClasses(
                  'flex items-center gap-1.5 font-medium text-sm',
                  isQuiet && 'text-muted',
                  view === 'month' && 'flex-col gap-0.5 text-xs',
                )}
              >
                {view === 'week' ? weekday : weekday.slice(0, 2)}{' '}
                <span
                  className={mergeClasses(
                    'num grid min-w-6 place-items-center rounded-full px-1 leading-6',
                    d === today && 'bg-violet text-on-violet',
                    view === 'month' && counted?.low && d !== today && 'ring-1 ring-warn',
                  )}
                >
                  {Number(d.slice(8))}
                </span>
              </span>{' '}
              {view === 'week' && (
                <span
                  className={mergeClasses(
                    'num flex max-w-full items-center gap-1 px-1 text-muted text-xs leading-4',
                    counted?.low && 'font-medium text-foreground',
                  )}
                >
                  {counted?.low && (
                    <TriangleAlert className="size-3.5 shrink-0 text-warn" aria-label="Many people out" />
                  )}
                  <span className="line-clamp-2">{words}</span>
                </span>
              )}
            </button>
          </div>
        )
      })}
    </div>
  )
}
