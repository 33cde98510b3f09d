/*
 * Turns a list of changes and totals into floating bars and hands them to ColumnChart with the
 * drawing and the tip of each. barsOf gives every step a start and an end level; from these come
 * the scale, the rectangles, the dashed connectors and the texts. Bars and labels are both made
 * from the steps in order, so one index serves for all of them, onPick included.
 */
import { type NumberFormat, shortNumber, signedFormat, trueMinus } from '../../../model/numbers'
import { ColumnChart } from './column-chart'
import { Legend } from './legend'
import { niceScale } from './scale'

interface WaterfallStep {
  label: string
  /** the change; for a total the level reached */
  value: number
  /**
   * Makes the bar stand on zero instead of on the level before it.
   */
  total?: boolean
}

interface WaterfallProps {
  steps: WaterfallStep[]
  height?: number
  yFormat?: NumberFormat
  onPick?(index: number): void
}

/** How a level came about, change by change. */
export function Waterfall({ steps, height = 220, yFormat = shortNumber, onPick }: WaterfallProps) {
  const bars = barsOf(steps)
  const levels = bars.flatMap(({ start, end }) => [start, end])
  // Zero is kept within the scale and its top is at least 1, so that no steps at all still give a
  // range, from 0 to 1.
  const lowest = Math.min(0, ...levels)
  const highest = Math.max(1, ...levels)
  // A label may stand under a bar that goes below zero, so the scale is extended downward by 12
  // percent of its span: levels from -50 to 100 add 18, and the scale is asked to begin at -68.
  const room = lowest < 0 ? 0.12 * (highest - lowest) : 0
  const level = (value: number) => trueMinus(yFormat(value))
  const change = signedFormat(yFormat)
  // Used for both the labels and the spoken description, so the two agree.
  const textOf = ({ value, kind }: Bar) => (kind === 'total' ? level(value) : change(value))

  return (
    <div>
      <Legend
        className="mb-3"
        items={(['total', 'increase', 'decrease'] as const).map(kind => LOOKS[kind])}
      />
      <ColumnChart
        description={`Waterfall: ${bars.map(bar => `${bar.label} ${textOf(bar)}`).join(', ')}`}
        labels={steps.map(({ label }) => label)}
        scale={niceScale(lowest - room, highest)}
        height={height}
        yFormat={yFormat}
        gutter={40}
        margin={16}
        barWidth={{ share: 0.6, least: 6, most: 40 }}
        everyLabel
        money
        onPick={onPick}
        draw={(index, { center, left, width, slot }, levelOf) => {
          const bar = bars[index] as Bar
          // Undefined after the last bar, which therefore gets no connector. None leads to a total
          // either, since that starts from zero and not from this bar's end.
          const next = bars[index + 1]
          // A decrease ends below its start, so the levels are ordered first. In SVG y grows
          // downward, so the higher level gives the top edge and the height comes out positive.
          const [top, bottom] = [levelOf(Math.max(bar.start, bar.end)), levelOf(Math.min(bar.start, bar.end))]
          const isBelow = bar.kind === 'decrease' || (bar.kind === 'total' && bar.end < 0)
          return (
            <g data-step={bar.kind}>
              <rect
                x={left}
                y={top}
                width={width}
                height={Math.max(1, bottom - top)}
                rx={2}
                fill={LOOKS[bar.kind].color}
              />
              {next && next.kind !== 'total' && (
                <line
                  x1={left + width}
                  x2={left + slot}
                  y1={levelOf(bar.end) + 0.5}
                  y2={levelOf(bar.end) + 0.5}
                  stroke="var(--viz-ink-3)"
                  strokeDasharray="2 2"
                />
              )}
              <text
                x={center}
                y={isBelow ? Math.max(bottom, top + 1) + 13 : top - 5}
                textAnchor="middle"
                className="viz-label viz-over"
                style={
                  bar.kind === 'total'
                    ? { fontWeight: 600, fill: 'var(--viz-ink)' }
                    : { fontWeight: 500, fill: 'var(--viz-ink-2)' }
                }
              >
                {textOf(bar)}
              </text>
            </g>
          )
        }}
        tipOf={index => {
          // For a bar from 100 to 130 the tip tells the change of 30 and the running level of 130;
          // a total has only its level to tell.
          const bar = bars[index] as Bar
          return {
            level: Math.max(bar.start, bar.end),
            rows:
              bar.kind === 'total'
                ? [{ label: 'Level', value: level(bar.end) }]
                : [
                    { label: 'Change', value: change(bar.value) },
                    { label: 'Running', value: level(bar.end) },
                  ],
          }
        }}
      />
    </div>
  )
}

/**
 * The legend and the bars both take their colours from here, and the keys are the kinds a bar can
 * have.
 */
const LOOKS = {
  total: { name: 'Total', color: 'var(--viz-ink)' },
  increase: { name: 'Increase', color: 'var(--viz-ink-2)' },
  decrease: { name: 'Decrease', color: 'var(--viz-ink-3)' },
}

interface Bar extends WaterfallStep {
  kind: keyof typeof LOOKS
  start: number
  end: number
}

/**
 * Steps of 100 as a total, 30, -50 and 80 as a total become bars from 0 to 100, 100 to 130, 130 to
 * 80 and 0 to 80.
 */
function barsOf(steps: WaterfallStep[]) {
  let running = 0
  return steps.map((step): Bar => {
    const start = step.total ? 0 : running
    // A total sets the running level to its own value, and later changes go on from there; it is
    // not compared with the sum of the steps before it. A change of zero counts as an increase.
    running = start + step.value
    return {
      ...step,
      kind: step.total ? 'total' : step.value < 0 ? 'decrease' : 'increase',
      start,
      end: running,
    }
  })
}
