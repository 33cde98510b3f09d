/*
 * Lists rows with a horizontal bar and a figure each, and one tooltip for them all. A row's value,
 * be it one number or several, is first made a list by `partsOf`; totals, figures and tooltip rows
 * are built on that. `BarList` settles which value fills a bar and hands each `Bar` its share. The
 * bars report pointer events upwards, where the row pointed at is kept as the only state for the
 * tooltip.
 */
import type { PointerEvent, ReactNode } from 'react'
import { percentOf, shortNumber, sumOf } from '../../../model/numbers'
import { mergeClasses } from '../merge-classes'
import { ChartTip } from './chart-tip'
import { Legend, type LegendItem } from './legend'
import { Pickable } from './pickable'
import { placeIn, usePointed } from './use-pointed'
import { useWidth } from './use-width'

interface ChartRow {
  /**
   * Also the row's name for screen readers and in the tooltip when `label` isn't a plain string,
   * so it should be readable then.
   */
  key: string
  label: ReactNode
  /** or one number for each segment */
  value: number | number[]
  /**
   * Used for parts whose segment brings no colour; without either, the bar takes `--c1`.
   */
  color?: string
  /** the row's figure, where the bare number isn't what people read */
  display?: ReactNode
  aside?: string
  sub?: ReactNode
  onClick?(): void
}

interface BarListProps {
  rows: ChartRow[]
  /** the parts of each bar, in the order of the numbers in `value` */
  segments?: LegendItem[]
  /** the value that fills a bar */
  max?: number
  /**
   * `row` sets the label beside its bar on wider screens and above it on phones; `stack` keeps it
   * above on both.
   */
  layout?: 'row' | 'stack'
  legend?: boolean
  emptyText?: string
  className?: string
  barClass?: string
}

export function BarList({
  rows,
  segments = [],
  max,
  layout = 'row',
  legend = true,
  emptyText = 'Nothing to show yet.',
  className,
  barClass,
}: BarListProps) {
  // The hooks run before the return for an empty list, as React needs them in the same order on
  // each render.
  const [box, width] = useWidth()
  // Keeps the row itself with the pointer's place. `leaving` goes on the whole grid, and its leave
  // handler on each bar too, so the tooltip also ends when the pointer moves from a bar to the
  // label beside it.
  const { pointed, point, leaving } = usePointed<{ row: ChartRow; x: number; y: number }>(box)
  // Without `max` the greatest total fills its bar. The floor of 1 avoids dividing by zero when
  // all rows are 0, and leaves a lone total of 0.5 at half a bar. A given `max` may still be 0,
  // hence the test where the share is worked out; totals above `max` stop at a full bar.
  const top = max ?? Math.max(1, ...rows.map(totalOf))

  if (!rows.length) return <p className="py-6 text-center text-compact text-faint">{emptyText}</p>
  return (
    <div className={className}>
      {legend && segments.length > 1 && <Legend items={segments} className="mb-2" />}
      <div
        ref={box}
        className={mergeClasses(
          'relative grid gap-x-3 text-compact',
          layout === 'stack'
            ? 'grid-cols-[1fr_minmax(2rem,max-content)]'
            : 'grid-cols-[1fr_minmax(3rem,max-content)] sm:grid-cols-[38%_1fr_minmax(3rem,max-content)_auto]',
        )}
        {...leaving}
      >
        {rows.map(row => (
          <BarRow key={row.key} row={row} layout={layout}>
            <Bar
              row={row}
              share={top > 0 ? Math.min(1, totalOf(row) / top) : 0}
              segments={segments}
              className={barClass}
              onPoint={event => point({ row, ...placeIn(box.current, event) })}
              onLeave={leaving.onPointerLeave}
            />
          </BarRow>
        ))}
        <ChartTip
          width={width}
          tip={
            pointed && {
              x: pointed.x,
              y: pointed.y + 22,
              title: nameOf(pointed.row),
              rows: tipRows(pointed.row, segments),
            }
          }
        />
      </div>
    </div>
  )
}

/** One row on the list's columns, so that all bars and figures stand in line. */
function BarRow({ row, layout, children }: { row: ChartRow; layout: 'row' | 'stack'; children: ReactNode }) {
  // The row spans the list's grid and takes over its columns as a subgrid, so the order of the
  // children decides which column each lands in: label, bar, figure, aside.
  const { label, sub, aside, onClick } = row
  const figure = <b className="num whitespace-nowrap text-right font-semibold">{figureOf(row)}</b>
  return (
    <Pickable
      onClick={onClick}
      className="col-span-full grid grid-cols-subgrid items-center gap-y-1.5 border-line border-t py-2.5 first:border-t-0"
    >
      {layout === 'row' ? (
        <>
          <span className="col-span-full min-w-0 sm:col-span-1">
            <span className="block truncate">{label}</span>
            {sub && <span className="block truncate text-muted text-xs">{sub}</span>}
          </span>
          {children}
          {figure}
          {aside && (
            <span className="num text-muted text-xs max-sm:col-span-full sm:w-24 sm:text-right">{aside}</span>
          )}
        </>
      ) : (
        <>
          <span className="col-span-full flex items-baseline justify-between gap-3">
            <span className="min-w-0 truncate">{label}</span>
            {aside && <span className="num shrink-0 text-muted text-xs">{aside}</span>}
          </span>
          {children}
          {figure}
          {sub && <span className="col-span-full text-muted text-xs">{sub}</span>}
        </>
      )}
    </Pickable>
  )
}

interface BarProps {
  /**
   * For the accessible name and the parts; the length of the bar comes from `share`, as a row
   * doesn't know the others.
   */
  row: ChartRow
  /** how much of the track is filled */
  share: number
  segments: LegendItem[]
  className?: string
  /**
   * Called on entering and on each move, so that the tooltip follows the pointer along the bar.
   */
  onPoint(event: PointerEvent): void
  onLeave(event: PointerEvent): void
}

/**
 * The inner span is as wide as the share, and the parts divide it by flex growth. Values [3, 1]
 * with 8 as a full bar give a share of 0.5, split into 0.75 and 0.25. Parts of 0 or less aren't
 * drawn, but keep their index, so the colours of the others don't shift.
 */
function Bar({ row, share, segments, className, onPoint, onLeave }: BarProps) {
  return (
    <span
      role="img"
      aria-label={`${nameOf(row)}: ${typeof row.display === 'string' ? row.display : totalOf(row)}`}
      className={mergeClasses('viz-track block h-2.5 overflow-clip rounded-[3px]', className)}
      onPointerEnter={onPoint}
      onPointerMove={onPoint}
      onPointerLeave={onLeave}
    >
      <span className="vkx-grow-x flex h-full gap-0.5" style={{ width: `${share * 100}%` }}>
        {partsOf(row).map(
          (value, index) =>
            value > 0 && (
              <span
                key={index}
                className="h-full min-w-0"
                // shares, as growth below 1 in all would leave a part of the bar empty
                style={{ flex: `${value / totalOf(row)} 1 0`, background: colorOf(row, index, segments) }}
              />
            ),
        )}
      </span>
    </span>
  )
}

/**
 * Without segments there is a single "Total" row, even for a value of several numbers. With them
 * each part that isn't 0 gets a row; the filter comes after the mapping so that names and colours
 * are still found by the part's original index.
 */
function tipRows(row: ChartRow, segments: LegendItem[]) {
  if (!segments.length) return [{ color: colorOf(row, 0, segments), label: 'Total', value: figureOf(row) }]
  return partsOf(row)
    .map((value, index) => ({
      color: colorOf(row, index, segments),
      label: segments[index]?.name,
      // A figure of the row's own is in a unit that only its page can write.
      value: row.display === undefined ? value.toLocaleString('en-IN') : `${percentOf(value, totalOf(row))}%`,
      isShown: value !== 0,
    }))
    .filter(({ isShown }) => isShown)
}

/**
 * One number becomes a list of one, so the other helpers needn't tell the two forms apart.
 */
const partsOf = ({ value }: ChartRow) => (Array.isArray(value) ? value : [value])
const totalOf = (row: ChartRow) => sumOf(partsOf(row))
const nameOf = ({ label, key }: ChartRow) => (typeof label === 'string' ? label : key)
/**
 * Only a missing `display` falls back to the short total; an empty string or 0 given by the page
 * stands as it is.
 */
const figureOf = (row: ChartRow) => row.display ?? shortNumber(totalOf(row))
/**
 * The segment's colour goes before the row's. Without segments all parts of a row share one
 * colour.
 */
const colorOf = (row: ChartRow, index: number, segments: LegendItem[]) =>
  segments[index]?.color ?? row.color ?? 'var(--c1)'
