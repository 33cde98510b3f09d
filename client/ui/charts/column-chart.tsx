import type { ReactNode } from 'react'
import type { NumberFormat } from '../../../model/numbers'
import { mergeClasses } from '../merge-classes'
import { gutterFor, LABEL_BAND, labelStep, PeriodLabels, STAGGER, ValueAxis, ZeroLine } from './axis'
import { ChartTip, type TipRow } from './chart-tip'
import { type AxisScale, levelOn } from './scale'
import { usePlaces, usePointed } from './use-pointed'
import { useWidth } from './use-width'

export interface Column {
  center: number
  left: number
  width: number
  /** from one column to the next */
  slot: number
}

interface ColumnChartProps {
  /** what the drawing shows, for those who can't see it */
  description: string
  labels: string[]
  scale: AxisScale
  height: number
  yFormat: NumberFormat
  /** the usual room for the values beside the plot */
  gutter?: number
  /** the room above the plot */
  margin?: number
  /** of a slot, within px */
  barWidth?: { share: number; least: number; most: number }
  ticksEvery?: number
  /** leaves no name out, on two lines if it must */
  everyLabel?: boolean
  /** draws zero on top of the bars also when nothing lies below it */
  money?: boolean
  onPick?(index: number): void
  /** what a column says to those who can't see it; with it the keyboard reaches each */
  nameOf?(index: number): string
  draw(index: number, column: Column, levelOf: (value: number) => number): ReactNode
  tipOf(index: number): { level: number; rows: TipRow[] }
  /** shares the columns and what is pointed at */
  below?(shared: ColumnsBelow): ReactNode
}

export interface ColumnsBelow {
  width: number
  columnAt(index: number): Column
  pointed?: number
  point(index: number): void
}

const LABEL_ROOM = 56

/** What all charts with a column for each period share; they only draw the columns. */
export function ColumnChart({
  description,
  labels,
  scale,
  height,
  yFormat,
  gutter: usualGutter = 34,
  margin = 0,
  barWidth = { share: 0.62, least: 3, most: 24 },
  ticksEvery,
  everyLabel = false,
  money = false,
  onPick,
  nameOf,
  draw,
  tipOf,
  below,
}: ColumnChartProps) {
  const [box, width] = useWidth()
  const { pointed, point, leaving } = usePointed<number>(box)
  const placeAt = usePlaces()

  const gutter = gutterFor(scale, yFormat, usualGutter)
  const plotWidth = Math.max(40, width - gutter)
  const plotHeight = height - LABEL_BAND - margin
  const slot = plotWidth / Math.max(1, labels.length)
  const wide = Math.round(Math.min(barWidth.most, Math.max(barWidth.least, barWidth.share * slot)))
  // Whole pixels keep the edges sharp.
  const levelOf = (value: number) => Math.round(levelOn(scale, plotHeight, margin)(value))
  const columnAt = (index: number) => {
    const center = gutter + slot * (index + 0.5)
    return { center, left: Math.round(center - wide / 2), width: wide, slot }
  }
  const staggered = everyLabel && slot < LABEL_ROOM

  const tip = () => {
    if (pointed === undefined || pointed >= labels.length) return undefined
    const { level, rows } = tipOf(pointed)
    return {
      x: columnAt(pointed).center,
      y: levelOf(level) - 10,
      reach: wide / 2,
      title: labels[pointed] as string,
      rows,
    }
  }

  return (
    <div ref={box} className="relative" {...leaving}>
      <svg
        role="img"
        aria-label={description}
        className="block w-full overflow-visible"
        height={height}
        style={{ marginBottom: staggered ? STAGGER : 0 }}
      >
        <ValueAxis
          scale={scale}
          levelOf={levelOf}
          from={gutter}
          to={gutter + plotWidth}
          format={yFormat}
          even={money}
        />
        {labels.map((_, index) => (
          <g
            key={index}
            className={mergeClasses(
              'transition-opacity duration-150',
              pointed !== undefined && pointed !== index && 'opacity-55',
            )}
          >
            {draw(index, columnAt(index), levelOf)}
          </g>
        ))}
        {(money || scale.signed) && <ZeroLine x1={gutter} x2={gutter + plotWidth} y={levelOf(0) + 0.5} />}
        <PeriodLabels
          labels={labels}
          every={everyLabel ? 1 : (ticksEvery ?? labelStep(labels, plotWidth, LABEL_ROOM))}
          staggered={staggered}
          centerOf={index => columnAt(index).center}
          height={height}
        />
      </svg>
      {labels.map((label, index) => {
        const Slot = onPick ? 'button' : 'div'
        return (
          <Slot
            key={index}
            {...((onPick || nameOf) && {
              'aria-label': nameOf?.(index) ?? label,
              onFocus: () => point(index),
            })}
            {...(onPick ? { type: 'button' } : nameOf && { role: 'img', tabIndex: 0 })}
            {...placeAt(pointed === index, () => point(index), onPick && (() => onPick(index)))}
            className="no-hit absolute top-0 rounded-sm"
            style={{ left: gutter + slot * index, width: slot, height: margin + plotHeight }}
          />
        )
      })}
      {below?.({ width, columnAt, pointed, point })}
      <ChartTip tip={tip()} width={width} />
    </div>
  )
}
