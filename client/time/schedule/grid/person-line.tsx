/*
 * Draws one person's row in the schedule grid: a name button that stays at the left edge, one cell
 * for each day, and bars for approved leave. The row number in the item picks the person from the
 * index; a row that has not arrived gets a grey placeholder instead. Clicks go up through the two
 * callbacks, and cell names tie each cell to the grid's keyboard focus.
 */
import { memo } from 'react'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { Avatar } from '../../../ui/avatar'
import { Skeleton } from '../../../ui/skeletons'
import { GridCell } from './grid-cell'
import type { GridItem } from './grid-items'
import { cellName, NAME } from './grid-keys'
import { columnsOf, columnTint, type GridView, SIZES } from './grid-layout'
import { LeaveBar } from './leave-bar'

interface PersonLineProps {
  index: ScheduleIndex
  /**
   * Only person items fit here, as the kind is narrowed to 'r'.
   */
  item: Extract<GridItem, { kind: 'r' }>
  view: GridView
  /** the cell that Tab leads to */
  entry: string
  /**
   * The row is the place in data.rows, not the place on screen.
   */
  onOpenCell(row: number, date: string): void
  onOpenPerson(person: string): void
}

/** Scrolling builds only the lines that come into view. */
export const PersonLine = memo(({ index, item, view, entry, onOpenCell, onOpenPerson }: PersonLineProps) => {
  const { days, rows, today } = index.data
  const person = rows[item.row]
  const size = SIZES[view]
  // The placeholder takes the full row height, so the lines below do not move when the person
  // arrives.
  if (!person) return <ComingLine height={size.row} />
  // Only the week view has bars, and only for spans with st 'a' and no h. The month view leaves
  // the list empty, so no cell there counts as under a bar.
  const bars = view === 'week' ? index.spansOf(item.row).filter(({ st, h }) => st === 'a' && !h) : []
  return (
    <div
      role="row"
      className="relative grid border-line border-b last:border-b-0"
      style={{ gridTemplateColumns: columnsOf(view, days.length), height: size.row }}
    >
      <div
        role="rowheader"
        style={{ gridRow: 1, gridColumn: 1 }}
        className="sticky left-0 z-[5] grid min-w-0 border-line border-r bg-card"
      >
        <button
          type="button"
          data-cell={cellName(item.key, NAME)}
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
        // The same naming builds the entry, so a plain comparison gives one cell tabIndex 0 and
        // the others -1. Day 0 sits in grid column 2, because column 1 holds the name.
        const cell = cellName(item.key, day)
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

const ComingLine = ({ height }: { height: number }) => (
  <div
    role="row"
    aria-busy="true"
    className="flex items-center gap-2.5 border-line border-b px-4 last:border-b-0"
    style={{ height }}
  >
    <Skeleton className="size-8 rounded-full" />
    <Skeleton className="h-3 w-32" />
  </div>
)
