/*
 * Draws one or more series as lines over the same periods, with an optional target and a tip for
 * the nearest period. The order of the sums matters: the values give the scale, its labels give
 * the gutter, and the gutter gives the width left for the plot. After that placeOf and levelOf
 * turn periods and values into pixels for all that is drawn. The pointer goes the opposite way,
 * from pixels to a period index, which is the one thing kept between renders.
 */
import type { PointerEvent } from 'react'
import { type NumberFormat, shortNumber } from '../../../model/numbers'
import { gutterFor, LABEL_BAND, labelStep, PeriodLabels, ValueAxis, ZeroLine } from './axis'
import { ChartTip } from './chart-tip'
import { Legend } from './legend'
import { Dot, Line, pathOf } from './line'
import { levelOn, niceScale } from './scale'
import { type ChartSeries, valueAt } from './series'
import { placeIn, usePointed } from './use-pointed'
import { useWidth } from './use-width'

interface TargetLine {
  value: number
  label: string
}

interface LineChartProps {
  /** the periods */
  labels: string[]
  /**
   * Names must differ, as they are the React keys of the lines as well as the words in the legend
   * and tip.
   */
  series: ChartSeries[]
  height?: number
  /** fills below a single line */
  area?: boolean
  yFormat?: NumberFormat
  target?: TargetLine
}

const MARGIN = 8

export function LineChart({
  labels,
  series,
  height = 200,
  area = false,
  yFormat = shortNumber,
  target,
}: LineChartProps) {
  const [box, width] = useWidth()
  const { pointed, point, leaving } = usePointed<number>(box)
  const last = labels.length - 1

  // Values are read by period through valueAt, so those beyond the last label don't stretch the
  // scale. The target is included so that its line stays within the plot; without one the 0
  // changes nothing.
  const shown = [target?.value ?? 0, ...series.flatMap(one => labels.map((_, index) => valueAt(one, index)))]
  // The range takes in at least 0 to 1, so zero is on the axis and a chart of nothing but zeros
  // still has a height to divide by.
  const scale = niceScale(Math.min(0, ...shown), Math.max(1, ...shown))
  const gutter = gutterFor(scale, yFormat, 34)
  // Held at 40 px or more, so a very narrow box can't give a plot of no or negative width, which
  // `follow` divides by.
  const plotWidth = Math.max(40, width - gutter - MARGIN)
  const plotHeight = height - LABEL_BAND - MARGIN
  const end = gutter + plotWidth
  const levelOf = levelOn(scale, plotHeight, MARGIN)
  // The first and last periods lie on the plot's edges, and a single one in its middle, which also
  // avoids 0 / 0. With a gutter of 40, a plot of 400 and 5 periods, index 1 is at 140.
  const placeOf = (index: number) => gutter + (last > 0 ? index / last : 0.5) * plotWidth

  // The reverse of placeOf: with those numbers a pointer at 195 gives 155 / 400 × 4 = 1.55, so
  // period 2 is chosen.
  const follow = (event: PointerEvent<HTMLElement>) => {
    const { x } = placeIn(event.currentTarget, event)
    const nearest = Math.round(((x - gutter) / plotWidth) * last)
    // Over the gutter or the right margin the nearest end is taken. Without labels `last` is −1
    // and nothing can be pointed at.
    if (last >= 0) point(Math.max(0, Math.min(last, nearest)))
  }
  // The pointed index can outlive a change of labels, so one past the new end counts as none
  // instead of reading a label and points that don't exist.
  const current = pointed === undefined || pointed > last ? undefined : pointed

  return (
    <div>
      {series.length > 1 && <Legend items={series} kind="line" className="mb-3" />}
      <div
        ref={box}
        className="relative touch-pan-y"
        onPointerDown={follow}
        onPointerMove={follow}
        {...leaving}
      >
        <svg
          role="img"
          aria-label={`${series.map(({ name }) => name).join(', ')} over ${labels.length} periods`}
          className="block w-full overflow-visible"
          height={height}
        >
          <ValueAxis
            scale={scale}
            levelOf={value => Math.round(levelOf(value))}
            from={gutter}
            to={end}
            format={yFormat}
          />
          {target && (
            <line
              x1={gutter}
              x2={end}
              y1={levelOf(target.value)}
              y2={levelOf(target.value)}
              stroke="var(--viz-ink-3)"
              opacity={0.7}
            />
          )}
          {scale.signed && <ZeroLine x1={gutter} x2={end} y={Math.round(levelOf(0)) + 0.5} />}
          {current !== undefined && (
            <line
              x1={placeOf(current)}
              x2={placeOf(current)}
              y1={MARGIN}
              y2={MARGIN + plotHeight}
              stroke="var(--viz-ink-3)"
              opacity={0.6}
            />
          )}
          {series.map(one => {
            // One point a period, in the order of the labels, so that the pointed index finds both
            // the dot here and the value in the tip. The area below closes at the level of 0 and
            // not at the bottom edge, so values below zero are filled up towards it.
            const points = labels.map((_, index) => [placeOf(index), levelOf(valueAt(one, index))] as const)
            return (
              <g key={one.name}>
                {area && series.length === 1 && last >= 0 && (
                  <path
                    d={`M${placeOf(0)} ${levelOf(0)}L${pathOf(points)}L${placeOf(last)} ${levelOf(0)}Z`}
                    fill={one.color}
                    opacity={0.1}
                  />
                )}
                <Line points={points} color={one.color} />
                <Dot at={points.at(-1)} color={one.color} />
                {current !== undefined && <Dot at={points[current]} color={one.color} />}
              </g>
            )
          })}
          {target && (
            <text
              x={width - 10}
              y={levelOf(target.value) - 5}
              textAnchor="end"
              className="viz-label viz-over"
            >
              {target.label}
            </text>
          )}
          <PeriodLabels
            labels={labels}
            every={labelStep(labels, plotWidth, 64)}
            centerOf={placeOf}
            height={height}
          />
        </svg>
        <ChartTip
          width={width}
          tip={
            current === undefined
              ? undefined
              : {
                  x: placeOf(current),
                  y: 8,
                  title: labels[current] as string,
                  rows: series.map(one => ({
                    color: one.color,
                    label: one.name,
                    value: yFormat(valueAt(one, current)),
                    line: true,
                  })),
                }
          }
        />
      </div>
    </div>
  )
}
