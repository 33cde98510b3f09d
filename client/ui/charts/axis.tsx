import type { NumberFormat } from '../../../model/numbers'
import { trueMinus } from '../../../model/numbers'
import type { AxisScale } from './scale'

/** Below every plot, for the names of its periods. */
export const LABEL_BAND = 22

/** The room beside a plot; a value such as "−৳15,000" takes more than usual. */
export const gutterFor = ({ ticks }: AxisScale, format: NumberFormat, usual: number) =>
  Math.ceil(Math.max(usual, ...ticks.map(tick => GAP + trueMinus(format(tick)).length * DIGIT)))

/** Between a value and the plot. */
const GAP = 6
/** A digit's width. */
const DIGIT = 6.5

interface ValueAxisProps {
  scale: AxisScale
  levelOf(value: number): number
  from: number
  to: number
  format: NumberFormat
  /** leaves zero to a line drawn on top */
  even?: boolean
}

export function ValueAxis({ scale, levelOf, from, to, format, even = false }: ValueAxisProps) {
  return scale.ticks.map(tick => (
    <g key={tick}>
      <line
        x1={from}
        x2={to}
        y1={levelOf(tick) + 0.5}
        y2={levelOf(tick) + 0.5}
        stroke={tick || even ? 'var(--viz-grid)' : 'var(--viz-axis)'}
        shapeRendering="crispEdges"
      />
      <text x={from - GAP} y={levelOf(tick)} dy="0.32em" textAnchor="end" className="viz-label">
        {trueMinus(format(tick))}
      </text>
    </g>
  ))
}

interface PeriodLabelsProps {
  labels: string[]
  /** shows each n-th */
  every: number
  centerOf(index: number): number
  /** of the whole drawing */
  height: number
  /** puts every second one lower, where they'd run into each other */
  staggered?: boolean
}

export function PeriodLabels({ labels, every, centerOf, height, staggered = false }: PeriodLabelsProps) {
  return labels.map(
    (label, index) =>
      index % every === 0 && (
        <text
          key={index}
          x={centerOf(index)}
          y={height - 6 + (staggered && index % 2 ? STAGGER : 0)}
          textAnchor="middle"
          className="viz-label"
        >
          {label}
        </text>
      ),
  )
}

export const STAGGER = 12

/** How many labels to go on from one that shows, so that each has `room` px, or what the longest takes. */
export function labelStep(labels: string[], plotWidth: number, room: number) {
  const longest = Math.max(...labels.map(({ length }) => length), 0)
  const each = Math.max(room, longest * LETTER + 10)
  return Math.max(1, Math.ceil(labels.length / Math.max(2, Math.floor(plotWidth / each))))
}

/** Px that one takes, on average. */
const LETTER = 6

export const ZeroLine = ({ x1, x2, y }: { x1: number; x2: number; y: number }) => (
  <line
    data-zero=""
    x1={x1}
    x2={x2}
    y1={y}
    y2={y}
    stroke="var(--viz-ink-2)"
    strokeWidth={1.25}
    shapeRendering="crispEdges"
  />
)
