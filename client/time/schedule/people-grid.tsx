/*
 * Draws the schedule as a grid with people down the side and days across the top. The items decide
 * which group headings and people appear, and long lists build only the lines near the view.
 * Header buttons, names and cells all carry a data-cell name made of a line key and a day number;
 * arrow keys compute the next name and focus that element. The header, groups and people share the
 * same sizes and column template, which keeps them aligned. Opening and folding are left to the
 * caller's callbacks.
 */
import { useVirtualizer } from '@tanstack/react-virtual'
import { ChevronRight, TriangleAlert } from 'lucide-react'
import { type KeyboardEvent, memo, useRef } from 'react'
import { parseIsoDate, WEEKDAY_ABBR } from '../../../model/dates'
import { plural } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { mergeClasses } from '../../ui/merge-classes'
import { useTodayInView } from '../use-today-in-view'
import { dayTitle } from './cell-wording'
import { type DayCoverage, dayWords } from './day-coverage'
import { GridCell } from './grid-cell'
import type { GridItem } from './grid-items'
import { LeaveBar } from './leave-bar'
import type { ScheduleIndex } from './schedule-index'
import { useCellTip } from './use-cell-tip'

/**
 * Pixel sizes for each view. They feed the columns, the sticky offsets and the scroll estimates
 * alike, so a change here reaches all of them.
 */
const SIZES = {
  week: { name: 236, head: 78, day: 118, row: 68, avatar: 34 },
  month: { name: 220, head: 64, day: 38, row: 48, avatar: 28 },
}
/**
 * Used for the heading's real height, the virtual list's estimate and the scroll padding, which
 * must agree.
 */
const GROUP_HEIGHT = 44
/** From so many lines on only those in view are built. */
const WINDOWED_FROM = 60

/** The arrow keys also reach the days above the people and the names before their days. */
const DAYS = 'days'
/**
 * Must be -1: findIndex gives -1 for the header's key, so moving down from there leads to person
 * 0, and up from person 0 leads back to the header.
 */
const ABOVE_PEOPLE = -1
/**
 * One step left of day 0, so plain subtraction reaches the name.
 */
const NAME = -1

interface PeopleGridProps {
  index: ScheduleIndex
  items: GridItem[]
  coverage: DayCoverage[]
  view: 'week' | 'month'
  maxHeight: number
  onOpenCell(row: number, date: string): void
  onOpenDay(date: string): void
  onToggleGroup(group: number): void
  onOpenPerson(person: string): void
}

/** One line a person and one column a day. */
export function PeopleGrid(props: PeopleGridProps) {
  const { index, items, view, maxHeight } = props
  const { days, today } = index.data
  const size = SIZES[view]
  const scroller = useRef<HTMLDivElement>(null)
  // Counts group headings as well as people.
  const isWindowed = items.length >= WINDOWED_FROM
  // Hooks must run on every render, so a short list passes a count of 0 instead of skipping the
  // call.
  const lines = useVirtualizer({
    count: isWindowed ? items.length : 0,
    getScrollElement: () => scroller.current,
    // A first guess only; each line built is then measured through measureElement.
    estimateSize: place => (items[place]?.kind === 'g' ? GROUP_HEIGHT : size.row),
    overscan: 10,
  })
  const { tip, ...tipHandlers } = useCellTip(index)
  // Days share spare width but never shrink below their minimum. A week needs at least 236 + 7 ×
  // 118 = 1062px, and scrolls sideways in less.
  const columns = `${size.name}px repeat(${days.length}, minmax(${size.day}px, 1fr))`
  // Keeps each person's place among all items. For heading, person, person, heading, person the
  // places are 1, 2 and 4; the keyboard steps through people, but the virtual list scrolls by
  // item.
  const people = items.flatMap((item, place) => (item.kind === 'r' ? [{ ...item, place }] : []))
  // Falls back to the first day when today is not among those shown.
  const firstDay = index.dayOf.get(today) ?? 0
  // The one cell that Tab reaches: the first person's, on today if shown. Without people there is
  // none.
  const entry = people[0] && `${people[0].key} ${firstDay}`

  useTodayInView(scroller, days[0]?.d)

  const move = (event: KeyboardEvent<HTMLElement>) => {
    // Focus may be on something without a cell name, such as a group heading; the key is then
    // empty and the press is left alone.
    const [key = '', day = ''] = ((event.target as HTMLElement).dataset.cell ?? '').split(' ')
    const steps = { ArrowUp: [-1, 0], ArrowDown: [1, 0], ArrowLeft: [0, -1], ArrowRight: [0, 1] }[event.key]
    if (!key || !steps) return
    // Stops the browser from scrolling the grid by itself as well.
    event.preventDefault()
    const [down = 0, aside = 0] = steps
    // The header's key is not among the people, so its search gives -1 before the step is added.
    const place = people.findIndex(one => one.key === key) + down
    // A step beyond the last person or above the header gives undefined. No element has that name,
    // so the focus stays where it is.
    const line = place === ABOVE_PEOPLE ? DAYS : people[place]?.key
    // The target line may not be built yet, and an element that is not in the page cannot take
    // focus.
    if (isWindowed && people[place]) lines.scrollToIndex(people[place].place)
    // Waits a frame so that lines brought in by the scroll can render before the search.
    requestAnimationFrame(() =>
      scroller.current?.querySelector<HTMLElement>(`[data-cell="${line} ${Number(day) + aside}"]`)?.focus(),
    )
  }

  // Headings stick only in a short list. In a windowed one each line sits in a wrapper of its own
  // height, which leaves a sticky heading no room to move.
  const line = (item: GridItem) =>
    item.kind === 'g' ? (
      <GroupLine key={`g${item.group}`} item={item} isSticky={!isWindowed} {...props} />
    ) : (
      <PersonLine key={item.key} item={item} columns={columns} entry={entry} {...props} />
    )

  // The scroll padding keeps a focused cell clear of the sticky parts: in the week view 78 + 44 =
  // 122px at the top and 236px at the left. The minimum width keeps row backgrounds as wide as the
  // scrolled content.
  return (
    <div
      ref={scroller}
      role="grid"
      aria-label={view === 'week' ? 'Week schedule' : 'Month schedule, people by days'}
      aria-rowcount={items.length}
      className="quiet-scroll relative overflow-auto rounded-lg border border-line bg-card"
      style={{ maxHeight, scrollPadding: `${size.head + GROUP_HEIGHT}px 0 0 ${size.name}px` }}
      onKeyDown={move}
      {...tipHandlers}
    >
      <div style={{ minWidth: size.name + days.length * size.day }}>
        <HeaderLine columns={columns} people={people.length} {...props} />
        {isWindowed ? (
          <div className="relative" style={{ height: lines.getTotalSize() }}>
            {lines.getVirtualItems().map(({ index: place, start, key }) => (
              <div
                key={key}
                ref={lines.measureElement}
                data-index={place}
                className="absolute inset-x-0 top-0"
                style={{ transform: `translateY(${start}px)` }}
              >
                {line(items[place] as GridItem)}
              </div>
            ))}
          </div>
        ) : (
          items.map(line)
        )}
      </div>
      {tip}
    </div>
  )
}

/**
 * Sticks above everything else in the grid: its z-index of 20 beats the headings' 10 and the
 * names' 5. Its corner cell also sticks to the left, so days slide beneath it.
 */
function HeaderLine({
  index,
  coverage,
  view,
  columns,
  people,
  onOpenDay,
}: PeopleGridProps & { columns: string; people: number }) {
  const { days, today } = index.data
  return (
    <div
      role="row"
      className="sticky top-0 z-20 grid border-line border-b bg-card"
      style={{ gridTemplateColumns: columns, height: SIZES[view].head }}
    >
      <div
        role="columnheader"
        className="sticky left-0 z-10 flex items-end border-line border-r bg-card px-4 pb-3 text-compact text-muted"
      >
        {plural(people, 'person', 'people')}
      </div>
      {days.map(({ d, off, hol }, day) => {
        // Coverage must have an entry for each day, in the same order, since low is read from it
        // without a check.
        const counted = coverage[day] as DayCoverage
        // A holiday's name takes the place of the planned words. The month view has no room for
        // them and leaves them to the button's title.
        const words = hol ?? dayWords(index, day, counted)
        // Read in UTC, so the viewer's time zone does not enter into it.
        const weekday = WEEKDAY_ABBR[parseIsoDate(d).getUTCDay()] ?? ''
        const isQuiet = off || Boolean(hol)
        // Many people out shows as a triangle in the week view and as a ring round the number in
        // the month view. Today's number gets no ring, as it is already filled.
        return (
          <div key={d} role="columnheader" aria-current={d === today && 'date'} className="grid min-w-0">
            <button
              type="button"
              data-cell={`${DAYS} ${day}`}
              tabIndex={-1}
              title={`${dayTitle(d)}${words && `: ${words}`}${counted.low ? '. Many people out' : ''}. Open the day`}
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
                    view === 'month' && counted.low && d !== today && 'ring-1 ring-warn',
                  )}
                >
                  {Number(d.slice(8))}
                </span>
              </span>{' '}
              {view === 'week' && (
                <span
                  className={mergeClasses(
                    'num flex max-w-full items-center gap-1 truncate px-1 text-muted text-xs',
                    counted.low && 'font-medium text-foreground',
                  )}
                >
                  {counted.low && (
                    <TriangleAlert className="size-3.5 shrink-0 text-warn" aria-label="Many people out" />
                  )}
                  <span className="truncate">{words}</span>
                </span>
              )}
            </button>
          </div>
        )
      })}
    </div>
  )
}

/**
 * The top offset equals the header's height, so a sticky heading stops right beneath it. The label
 * sticks to the left as well and stays readable while the days scroll.
 */
function GroupLine({
  item,
  isSticky,
  view,
  onToggleGroup,
}: PeopleGridProps & { item: Extract<GridItem, { kind: 'g' }>; isSticky: boolean }) {
  // The number shown is the length of rows, which does not depend on whether the group is open.
  const { group, label, rows, open } = item
  return (
    <div
      role="row"
      className={mergeClasses('border-line border-b bg-surface', isSticky && 'sticky z-10')}
      style={isSticky ? { top: SIZES[view].head } : undefined}
    >
      <div role="rowheader" className="sticky left-0 w-fit">
        <button
          type="button"
          aria-expanded={open}
          onClick={() => onToggleGroup(group)}
          className="no-hit flex items-center gap-2 px-4 font-medium text-sm"
          style={{ height: GROUP_HEIGHT }}
        >
          <ChevronRight
            className={mergeClasses('size-4 text-muted transition-transform', open && 'rotate-90')}
            aria-hidden="true"
          />
          {label} <span className="num font-normal text-muted">{rows.length}</span>
        </button>
      </div>
    </div>
  )
}

interface PersonLineProps extends PeopleGridProps {
  item: Extract<GridItem, { kind: 'r' }>
  columns: string
  entry?: string
}

/** Scrolling builds only the lines that come into view. */
const PersonLine = memo((props: PersonLineProps) => {
  // memo compares every prop, including those spread from the grid. A new callback, items or
  // coverage array on each render would therefore redraw all lines on view.
  const { item, columns, entry, index, view, onOpenPerson, onOpenCell } = props
  const { days, rows, today } = index.data
  const person = rows[item.row]
  const size = SIZES[view]
  // An item whose row is missing from the data draws nothing.
  if (!person) return null
  // Whole-day approved leave becomes a bar in the week view only. Cells from a to b, both ends
  // included, are told that they lie under it; ISO dates compare correctly as text.
  const bars = view === 'week' ? index.spansOf(item.row).filter(({ st, h }) => st === 'a' && !h) : []
  return (
    <div
      role="row"
      className="relative grid border-line border-b last:border-b-0"
      style={{ gridTemplateColumns: columns, height: size.row }}
    >
      <div
        role="rowheader"
        style={{ gridRow: 1, gridColumn: 1 }}
        className="sticky left-0 z-[5] grid min-w-0 border-line border-r bg-card"
      >
        <button
          type="button"
          data-cell={`${item.key} ${NAME}`}
          tabIndex={-1}
          title={`Open ${person.name}'s month`}
          onClick={() => onOpenPerson(person.id)}
          className="no-hit flex min-w-0 items-center gap-2.5 px-4 text-left transition-colors hover:bg-surface focus-visible:-outline-offset-2"
        >
          <Avatar id={person.id} name={person.name} size={size.avatar} />
          <span className="min-w-0">
            <span className="block truncate font-medium text-sm">{person.name}</span>{' '}
            {view === 'week' && <span className="block truncate text-muted text-xs">{person.title}</span>}
          </span>
        </button>
      </div>
      {days.map(({ d, off, hol }, day) => {
        // Must have the same form as entry and as the name that the arrow keys look up, with a
        // single space between key and day. The cell goes to column day + 2, as grid columns count
        // from 1 and the name takes the first.
        const cell = `${item.key} ${day}`
        return (
          <GridCell
            key={d}
            index={index}
            row={item.row}
            day={day}
            view={view}
            isUnderBar={bars.some(({ a, b }) => a <= d && d <= b)}
            data-cell={cell}
            style={{ gridRow: 1, gridColumn: day + 2 }}
            tabIndex={cell === entry ? 0 : -1}
            className={columnTint(d === today, off || Boolean(hol))}
            onClick={() => onOpenCell(item.row, d)}
          />
        )
      })}
      {bars.map(span => (
        <LeaveBar key={span.a} index={index} span={span} />
      ))}
    </div>
  )
})

/**
 * Today wins over a day off or holiday, so a holiday that falls today gets the violet tint. The
 * header and the cells both use this, which makes the tint run down the whole column.
 */
const columnTint = (isToday: boolean, isQuiet: boolean) =>
  isToday ? 'bg-violet/6' : isQuiet ? 'bg-foreground/3' : ''
