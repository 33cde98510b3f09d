/*
 * Draws a column for each period in which positive values stack upwards from zero and negative
 * ones downwards. The stacks are worked out once, in values; their outer ends set the scale, and
 * outlineOf turns their parts into shapes when ColumnChart asks for a column. The tip reads the
 * series directly, so it also lists those that are 0 and have no part in the stack.
 */
import { type NumberFormat, shortNumber } from '../../../model/numbers'
import { roundedBottomPath, roundedTopPath } from './bar-outline'
import { type Column, ColumnChart } from './column-chart'
import { Legend } from './legend'
import { niceScale } from './scale'
import { type ChartSeries, valueAt } from './series'

interface StackedBarsProps {
  /** the periods */
  labels: string[]
  /**
   * Names serve as React keys for the parts of a column, so they must differ.
   */
  series: ChartSeries[]
  height?: number
  onPick?(index: number): void
  yFormat?: NumberFormat
  /** shows each n-th period's name */
  ticksEvery?: number
  /** in place of a chart of nothing but zeros */
  emptyText?: string
}

export function StackedBars({
  labels,
  series,
  height = 200,
  onPick,
  yFormat = shortNumber,
  ticksEvery,
  emptyText,
}: StackedBarsProps) {
  const stacks = labels.map((_, index) => stackOf(series, index))
  // The 0 also covers a chart without periods, where the maximum of nothing would be -Infinity.
  const top = Math.max(0, ...stacks.map(({ above }) => above))
  const bottom = Math.min(0, ...stacks.map(({ below }) => below))

  // Since the sides are summed apart, 5 and -5 in one period don't cancel out and count as empty.
  // The text takes the height the chart would have had.
  if (emptyText && !top && !bottom)
    return (
      <p className="grid place-items-center text-center text-muted" style={{ height }}>
        {emptyText}
      </p>
    )
  return (
    <div>
      {series.length > 1 && <Legend items={series} className="mb-3" />}
      <ColumnChart
        description={`${series.map(({ name }) => name).join(', ')} by ${labels.length} periods`}
        labels={labels}
        scale={niceScale(bottom, top)}
        height={height}
        yFormat={yFormat}
        ticksEvery={ticksEvery}
        onPick={onPick}
        draw={(index, column, levelOf) =>
          stacks[index]?.parts.map(part => (
            <path key={part.name} fill={part.color} d={outlineOf(part, column, levelOf)} />
          ))
        }
        tipOf={index => ({
          level: stacks[index]?.above ?? 0,
          rows: series.map(one => ({
            color: one.color,
            label: one.name,
            value: yFormat(valueAt(one, index)),
          })),
        })}
      />
    </div>
  )
}

interface Part {
  name: string
  color: string
  /** nearer to zero */
  from: number
  /**
   * Farther from zero, so it is the smaller number in a part below the line.
   */
  to: number
  isFirst: boolean
  isLast: boolean
}

/** The parts of one column, stacked away from zero on either side. */
function stackOf(series: ChartSeries[], index: number) {
  // Values of 3, -2 and 4 give parts from 0 to 3 and 3 to 7 above, and one from 0 to -2 below.
  // Zeros are filtered out first, so that isLast, which brings the rounded corners, falls on a
  // part that is drawn.
  const side = (sign: 1 | -1) => {
    const shown = series.filter(one => valueAt(one, index) * sign > 0)
    let end = 0
    const parts = shown.map((one, place): Part => {
      const from = end
      end += valueAt(one, index)
      return {
        name: one.name,
        color: one.color,
        from,
        to: end,
        isFirst: place === 0,
        isLast: place === shown.length - 1,
      }
    })
    return { parts, end }
  }
  const [above, below] = [side(1), side(-1)]
  return { parts: [...above.parts, ...below.parts], above: above.end, below: below.end }
}

const PART_GAP = 2

function outlineOf(part: Part, { left, width }: Column, levelOf: (value: number) => number) {
  // The gap is cut from the edge nearer to zero, which leaves the outer end at its true level.
  // Between levels 100 and 80 an upper part that isn't the first is 18 px high.
  const gap = part.isFirst ? 0 : PART_GAP
  const radius = part.isLast ? 4 : 0
  const [from, to] = [levelOf(part.from), levelOf(part.to)]
  // The sign of the outer end tells the side, as it can't be 0 for a part that was kept.
  return part.to > 0
    ? roundedTopPath(left, to, width, from - to - gap, radius)
    : roundedBottomPath(left, from + gap, width, to - from - gap, radius)
}
