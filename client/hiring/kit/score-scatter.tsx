/*
 * Plots applicants as dots in an SVG drawn to the measured width of its box. Two small functions
 * turn scores into pixels, and the grid, the labels, the guide and the dots all go through them,
 * which keeps them aligned. Pointing at a dot stores it with its place in the box, and the tip is
 * drawn from that as HTML over the chart.
 */
import { ChartTip } from '../../ui/charts/chart-tip'
import { seriesColor } from '../../ui/charts/colors'
import { placeIn, usePointed } from '../../ui/charts/use-pointed'
import { useWidth } from '../../ui/charts/use-width'

interface Dot {
  id: string
  /**
   * From 0 to 100, as `y` is from 1 to 5. Neither is clamped, so a value beyond its range would be
   * drawn outside the plot.
   */
  x: number
  y: number
}

interface ScoreScatterProps {
  points: Dot[]
  xLabel: string
  yLabel: string
  /** a guide across the plot */
  xLine?: number | undefined
  /**
   * Without it a dot has no pointer cursor and a click does nothing, but the tip still shows.
   */
  onPick?(id: string): void
}

const HEIGHT = 220
/**
 * Margins in pixels around the plot. The left one holds the rubric's numbers; the bottom one holds
 * two lines of text, the tick labels and the axis title below them.
 */
const [LEFT, RIGHT, TOP, BOTTOM] = [34, 8, 8, 30]
const X_TICKS = [0, 25, 50, 75, 100]
/** The scale of the rubric. */
const Y_TICKS = [1, 2, 3, 4, 5]

/** One dot per applicant: a score of a hundred across, one of the rubric up. */
export function ScoreScatter({ points, xLabel, yLabel, xLine, onPick }: ScoreScatterProps) {
  const [box, width] = useWidth()
  const { pointed, point, leaving } = usePointed<Dot & { left: number; top: number }>(box)
  // Never less than 40, so a box narrower than 82 pixels, or not measured yet, doesn't give a zero
  // or negative width.
  const plotWidth = Math.max(40, width - LEFT - RIGHT)
  const bottom = HEIGHT - BOTTOM
  // With a width of 442 the plot is 400 wide, and a score of 50 lands at 34 + 200 = 234.
  const placeOf = (x: number) => LEFT + (x / 100) * plotWidth
  // SVG counts downward, hence the subtraction, and the rubric starts at 1, hence the shift by one
  // and the division by 4. With `bottom` at 190, a 1 lies at 190, a 3 at 99 and a 5 at 8.
  const levelOf = (y: number) => bottom - ((y - 1) / 4) * (bottom - TOP)

  return (
    <div ref={box} className="relative" {...leaving}>
      <svg
        role="img"
        aria-label={`${points.length} applicants: ${xLabel} against ${yLabel}`}
        width={width}
        height={HEIGHT}
        className="block overflow-visible"
      >
        {Y_TICKS.map(y => (
          <g key={y}>
            <line
              {...{ x1: LEFT, x2: LEFT + plotWidth, y1: levelOf(y), y2: levelOf(y) }}
              stroke={y === 1 ? 'var(--viz-axis)' : 'var(--viz-grid)'}
            />
            <text x={LEFT - 6} y={levelOf(y)} dy="0.32em" textAnchor="end" className="viz-label">
              {y}
            </text>
          </g>
        ))}
        {X_TICKS.map(x => (
          <text key={x} x={placeOf(x)} y={HEIGHT - 14} textAnchor="middle" className="viz-label">
            {x}
          </text>
        ))}
        <text x={placeOf(50)} y={HEIGHT - 1} textAnchor="middle" className="viz-label">
          {xLabel}
        </text>
        {xLine !== undefined && (
          <line
            {...{ x1: placeOf(xLine), x2: placeOf(xLine), y1: TOP, y2: bottom }}
            stroke="var(--viz-ink-2)"
            strokeDasharray="3 3"
            opacity={0.7}
          />
        )}
        {points.map(dot => (
          // biome-ignore lint/a11y/noStaticElementInteractions: the table beside the chart names the same applicants
          <circle
            key={dot.id}
            cx={placeOf(dot.x)}
            cy={levelOf(dot.y)}
            r={5}
            fill={seriesColor(0)}
            fillOpacity={0.55}
            stroke="var(--card)"
            strokeWidth={1.5}
            className={onPick && 'cursor-pointer'}
            onClick={() => onPick?.(dot.id)}
            onPointerEnter={event => {
              // The place is renamed to `left` and `top` because the dot's own `x` and `y` are
              // scores; spread together under the same names, one pair would overwrite the other,
              // and the tip needs both.
              const { x: left, y: top } = placeIn(box.current, event)
              point({ ...dot, left, top })
            }}
          />
        ))}
      </svg>
      <ChartTip
        width={width}
        tip={
          pointed && {
            x: pointed.left,
            y: pointed.top + 10,
            title: pointed.id,
            rows: [
              { label: xLabel, value: Math.round(pointed.x) },
              { label: yLabel, value: pointed.y.toFixed(1) },
            ],
          }
        }
      />
    </div>
  )
}
