/*
 * Draws a month as 42 day buttons, between a header that moves through the months and a footer
 * that explains the shading. It keeps neither month nor choice: presses go out through `onPick`
 * and `onMove`, and the page hands new `y`, `m` and `sel` back. A day is a string such as
 * 2025-03-07 throughout, which serves as key, as index into `byDay` and `holidays`, and for
 * comparing with `today` and `sel`. `useDayKeys` adds movement by keys: its handlers sit on the
 * grid, its tab index on each day.
 */
import type { ReactNode } from 'react'
import {
  addDays,
  isoDate,
  longDayText,
  MONTH_NAMES,
  WEEKDAY_ABBR,
  weekdayOf,
  weekStart,
} from '../../model/dates'
import { plural } from '../../model/words'
import { Button } from './button'
import { mergeClasses } from './merge-classes'
import { StepButton } from './step-button'
import { useDayKeys } from './use-day-keys'

/** What stands on a day: a dot on narrow screens, a label on wide ones. */
export interface DayItem {
  /**
   * The key among a day's items, so two on the same day can't share one.
   */
  id: string
  label: string
  /** the classes of its dot and of its label */
  dot: string
  pill: string
}

interface MonthGridProps<Item extends DayItem> {
  y: number
  /** from 0 */
  m: number
  today: string
  /** the chosen day */
  sel: string
  onPick(day: string): void
  /** months on or back; 0 is back to today */
  onMove(step: -1 | 0 | 1): void
  /**
   * Looked up for all 42 days, so items of the neighbouring months' days show too if they are
   * given.
   */
  byDay: Record<string, Item[]>
  /** weekdays, 0 is Sunday */
  weekend: number[]
  /** the names of holidays by day */
  holidays?: Record<string, string>
  /** sums up a day's items for people who listen */
  say(items: Item[]): string
  legend?: ReactNode
  restLabel?: string
}

/**
 * Dots beyond the fourth are dropped without a sign; labels beyond the second are counted as "+n
 * more".
 */
const DOTS = 4
const PILLS = 2

/** Six weeks from Sunday with the work of each day; its page keeps what is shown and chosen (`moveMonth`). */
export function MonthGrid<Item extends DayItem>({
  y,
  m,
  today,
  sel,
  onPick,
  onMove,
  byDay,
  weekend,
  holidays = {},
  say,
  legend,
  restLabel = 'Weekend / holiday',
}: MonthGridProps<Item>) {
  // Date.UTC counts months from 0, as `m` does: 2025 and 2 make 1 March. UTC keeps the viewer's
  // time zone from shifting the day.
  const first = isoDate(new Date(Date.UTC(y, m)))
  const sunday = weekStart(first, 0)
  // Six weeks hold any month: at most 6 days before the 1st and 31 of its own make 37. The fixed
  // count also gives every month the same number of rows.
  const days = Array.from({ length: 42 }, (_, place) => addDays(sunday, place))
  // Keys start from the chosen day and turn months through `onMove`, but don't choose: `sel`
  // changes by a press on a day or by what the page does on a move.
  const keys = useDayKeys({ days, start: sel, onTurn: onMove })

  // The spoken name of a day, with absent parts dropped: "Wed 26 Mar 2025, 1 item: 1 due soon,
  // Independence Day". The visible number and labels are hidden from screen readers, so nothing is
  // read twice. `say` isn't called for a day without items.
  const nameOf = (day: string, items: Item[]) => {
    const work = items.length > 0 && `${plural(items.length, 'item')}: ${say(items)}`
    return [longDayText(day), work, holidays[day]].filter(Boolean).join(', ')
  }

  return (
    <div>
      {/* as high as a heading, so that what stands beside the grid begins level with it */}
      <header className="mb-2.5 flex h-6 items-center justify-between gap-2">
        <h2 className="font-semibold text-base">
          {MONTH_NAMES[m]} {y}
        </h2>
        <div data-tour="cal-nav" className="flex items-center">
          <StepButton back label="Previous month" onClick={() => onMove(-1)} />
          <Button variant="ghost" size="sm" onClick={() => onMove(0)}>
            Today
          </Button>
          <StepButton label="Next month" onClick={() => onMove(1)} />
        </div>
      </header>

      <div
        {...keys.events}
        data-tour="cal-grid"
        className="grid grid-cols-7 overflow-clip rounded-lg border border-line bg-card"
      >
        {WEEKDAY_ABBR.map((name, weekday) => (
          <span
            key={name}
            aria-hidden="true"
            className={mergeClasses('p-2 text-xs', weekend.includes(weekday) && 'text-muted')}
          >
            {name}
          </span>
        ))}
        {days.map(day => {
          const items = byDay[day] ?? []
          // Weekends and holidays share the shading, and a holiday is hatched as well. So 26 March
          // 2025, a Wednesday, gets both by its entry in `holidays`.
          const isFree = weekend.includes(weekdayOf(day)) || holidays[day]
          return (
            <button
              key={day}
              type="button"
              data-day={day}
              aria-pressed={day === sel}
              tabIndex={keys.tabIndexOf(day)}
              onClick={() => onPick(day)}
              className={mergeClasses(
                'no-hit flex min-h-14.5 min-w-0 flex-col items-start gap-1 border-line border-t border-r p-1 text-left transition-colors',
                'hover:bg-hover focus-visible:-outline-offset-2 md:min-h-24 md:p-1.5 [&:nth-child(7n)]:border-r-0',
                isFree && 'bg-surface/55',
                holidays[day] && 'vkx-hatch',
                day === sel && 'bg-violet-soft/60 ring-1 ring-violet/60 ring-inset',
                day.slice(0, 7) !== first.slice(0, 7) && 'text-muted',
              )}
            >
              <span className="sr-only">{nameOf(day, items)}</span>
              <span
                aria-hidden="true"
                className={mergeClasses(
                  'num grid size-6 place-items-center rounded-full text-compact',
                  day === today && 'bg-foreground font-semibold text-background',
                )}
              >
                {Number(day.slice(8))}
              </span>
              <DayItems items={items} />
            </button>
          )
        })}
      </div>

      <footer className="mt-3 flex flex-wrap items-center gap-x-4 gap-y-1.5 text-compact text-muted">
        {legend}
        <span className="flex items-center gap-1.5">
          <span className="size-2.5 rounded-[3px] border border-line-strong bg-surface" />
          {restLabel}
        </span>
      </footer>
    </div>
  )
}

function DayItems({ items }: { items: DayItem[] }) {
  // Five items give 3; with two or fewer this is 0 or less, and no count is shown. Dots and labels
  // are both rendered, and the screen's width decides by CSS which are seen.
  const more = items.length - PILLS
  return (
    <>
      <span className="flex gap-0.5 px-1 md:hidden">
        {items.slice(0, DOTS).map(({ id, dot }) => (
          <span key={id} className={mergeClasses('size-1.5 rounded-full', dot)} />
        ))}
      </span>
      <span aria-hidden="true" className="grid w-full gap-0.5 text-2xs leading-tight max-md:hidden">
        {items.slice(0, PILLS).map(({ id, label, pill }) => (
          <span key={id} className={mergeClasses('rounded-sm px-1.5 py-0.5', pill)}>
            <span className="line-clamp-2 break-words">{label}</span>
          </span>
        ))}
        {more > 0 && <span className="px-1.5 text-muted">+{more} more</span>}
      </span>
    </>
  )
}
