/*
 * Puts together the scrolling grid: the day heads on top, then a line for each group heading or
 * person. Short lists are built whole, while long ones go through a virtualizer that builds the
 * lines in view and some around them. The scroller element is shared by the virtualizer, the hooks
 * that follow the scrolling and the arrow keys, which look for cells inside it. Data and folding
 * belong to the caller, who hears of them through the callbacks.
 */
import { useVirtualizer } from '@tanstack/react-virtual'
import { useEffect, useEffectEvent, useRef } from 'react'
import type { DayCoverage } from '../../../../model/time/day-coverage'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { useIsPrinted } from '../../../ui/use-is-printed'
import { withFocusedRow } from '../../../ui/with-focused-row'
import { useTodayInView } from '../../use-today-in-view'
import { DaysLine } from './days-line'
import type { GridItem } from './grid-items'
import { cellName, moveByKey } from './grid-keys'
import { GROUP_HEIGHT, type GridView, SIZES } from './grid-layout'
import { GroupLine } from './group-line'
import { PersonLine } from './person-line'
import { useCellTip } from './use-cell-tip'
import { useMoreDays } from './use-more-days'

/** From so many lines on only those in view are built. */
const WINDOWED_FROM = 60

interface PeopleGridProps {
  index: ScheduleIndex
  items: GridItem[]
  coverage: DayCoverage[]
  view: GridView
  maxHeight: number
  /** hears which people are in view, as some may not be here yet */
  onShowRows(rows: number[]): void
  /**
   * Cells and heads are reported by date, not by column, so the caller needn't know which days are
   * shown.
   */
  onOpenCell(row: number, date: string): void
  onOpenDay(date: string): void
  onToggleGroup(group: number): void
  onOpenPerson(person: string): void
}

/** One line a person and one column a day. */
export function PeopleGrid({
  index,
  items,
  coverage,
  view,
  maxHeight,
  onShowRows,
  onOpenCell,
  onOpenDay,
  onToggleGroup,
  onOpenPerson,
}: PeopleGridProps) {
  const { days, today } = index.data
  const size = SIZES[view]
  const scroller = useRef<HTMLDivElement>(null)
  const isPrinted = useIsPrinted()
  // On paper nothing can be scrolled into view, so printing builds all lines however long the list
  // is.
  const isWindowed = items.length >= WINDOWED_FROM && !isPrinted
  // Hooks must run on every render, so a short list gets a virtualizer with a count of 0 instead
  // of none.
  const lines = useVirtualizer({
    count: isWindowed ? items.length : 0,
    getScrollElement: () => scroller.current,
    // Only a first guess; measureElement reports the real height once a line is built.
    estimateSize: place => (items[place]?.kind === 'g' ? GROUP_HEIGHT : size.row),
    overscan: 20,
    rangeExtractor: withFocusedRow(scroller),
  })
  // An item's place in the list is not its row: headings take places too, and a person in two
  // groups has two.
  const inView = isWindowed ? lines.getVirtualItems().map(({ index: place }) => items[place]) : items
  const rows = inView.flatMap(item => (item?.kind === 'r' ? item.row : []))
  // True while someone in view has no data yet. It is among the effect's dependencies, so the
  // caller hears again when that changes, even if the same lines stay in view.
  const isMissing = rows.some(row => !index.data.rows[row])
  // An effect event sees the latest rows and callback without making the effect run on each
  // render.
  const showRows = useEffectEvent(() => void onShowRows(rows))
  // biome-ignore lint/correctness/useExhaustiveDependencies: told anew for each stretch of the list
  useEffect(() => showRows(), [rows[0], rows.at(-1), isMissing])
  const { tip, ...tipHandlers } = useCellTip(index)
  // Taken from the whole list rather than from what is in view, so the first person stays the same
  // while scrolling.
  const people = items.filter(item => item.kind === 'r')
  // The one cell Tab should reach: the first person's today, or the first day if today isn't
  // shown.
  const entry = cellName(people[0]?.key, index.dayOf.get(today) ?? 0)

  useTodayInView(scroller, days[0]?.d)
  const hasMore = useMoreDays(scroller)

  // Headings stick below the day heads only in a list built whole; in a windowed one each line is
  // placed by a transform in a box of its own.
  const line = (item: GridItem) =>
    item.kind === 'g' ? (
      <GroupLine
        key={`g${item.group}`}
        item={item}
        stickyAt={isWindowed ? undefined : size.head}
        onToggle={onToggleGroup}
      />
    ) : (
      <PersonLine
        key={item.key}
        index={index}
        item={item}
        view={view}
        entry={entry}
        onOpenCell={onOpenCell}
        onOpenPerson={onOpenPerson}
      />
    )

  // The scroll padding keeps a focused cell from ending up beneath the sticky heads and names. For
  // the arrow keys, a windowed list first scrolls to the line, as its cell may not be built yet.
  return (
    <div className="relative">
      <div
        ref={scroller}
        role="grid"
        aria-label={view === 'week' ? 'Week schedule' : 'Month schedule, people by days'}
        aria-rowcount={items.length}
        className="quiet-scroll relative overflow-auto rounded-lg border border-line bg-card"
        style={{ maxHeight, scrollPadding: `${size.head + GROUP_HEIGHT}px 0 0 ${size.name}px` }}
        onKeyDown={event => moveByKey(event, items, place => isWindowed && lines.scrollToIndex(place))}
        {...tipHandlers}
      >
        <div style={{ minWidth: size.name + days.length * size.day }}>
          <DaysLine
            index={index}
            coverage={coverage}
            view={view}
            people={people.length}
            onOpenDay={onOpenDay}
          />
          {isWindowed ? (
            <div className="relative" style={{ height: lines.getTotalSize() }}>
              {lines.getVirtualItems().map(({ index: place, start, key }) => (
                <div
                  key={key}
                  ref={lines.measureElement}
                  data-index={place}
                  className="absolute inset-x-0 top-0 *:border-b!"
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
      {hasMore && (
        <div
          aria-hidden="true"
          className="pointer-events-none absolute inset-y-px right-px z-20 w-16 rounded-r-lg bg-linear-to-l from-card to-transparent"
        />
      )}
    </div>
  )
}
