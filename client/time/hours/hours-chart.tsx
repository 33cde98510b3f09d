/*
 * Draws columns of worked time with overtime on top and a line at the expected hours. The data is
 * in minutes while the chart's scale is in hours, so the scale, the levels and the tip each divide
 * by 60. ColumnChart calls back with an index for the name, the bar and the tip, and each callback
 * looks up its column from that.
 */
import { roundedTopPath } from '../../ui/charts/bar-outline'
import type { TipRow } from '../../ui/charts/chart-tip'
import { spreadColor } from '../../ui/charts/colors'
import { type Column, ColumnChart } from '../../ui/charts/column-chart'
import { niceScale } from '../../ui/charts/scale'
import { Swatch } from '../../ui/charts/swatch'
import { hoursText } from './hours-words'

interface HoursColumn {
  label: string
  /** minutes; what was overtime lies on top, and may have been worked in the period before */
  worked: number
  overtime: number
  expected: number
  people?: number
}

interface HoursChartProps {
  columns: HoursColumn[]
  height: number
  onPick?(index: number): void
}

const [REGULAR, OVERTIME] = [spreadColor(0), spreadColor(1)]
const RULE = 'var(--ink-2)'

/** Hours worked against a rule for the hours expected. */
export function HoursChart({ columns, height, onPick }: HoursChartProps) {
  // Expected time counts too, so that the rule fits above a short bar: 300 minutes worked of 480
  // expected give a tallest of 480, or 8 hours. At least one column is needed, as the maximum of
  // none is -Infinity.
  const tallest = Math.max(...columns.map(({ worked, expected }) => Math.max(worked, expected)))
  return (
    <div>
      <ul className="mb-3 flex flex-wrap gap-x-4 gap-y-1.5 text-compact text-muted">
        <Key color={REGULAR} label="Worked" />
        <Key color={OVERTIME} label="Overtime" />
        <Key color={RULE} label="Expected from shifts" line />
      </ul>
      <ColumnChart
        description={`Hours worked against hours expected, ${columns.length} periods`}
        labels={columns.map(({ label }) => label)}
        scale={niceScale(0, tallest / 60)}
        height={height}
        gutter={38}
        yFormat={hours => `${hours}h`}
        barWidth={{ share: 0.56, least: 4, most: 24 }}
        onPick={onPick}
        nameOf={index => nameOf(columns[index] as HoursColumn)}
        draw={(index, column, levelOf) => (
          <Bar
            hours={columns[index] as HoursColumn}
            column={column}
            levelOf={minutes => levelOf(minutes / 60)}
          />
        )}
        tipOf={index => tipOf(columns[index] as HoursColumn)}
      />
    </div>
  )
}

const Key = ({ color, label, line }: { color: string; label: string; line?: boolean }) => (
  <li className="flex items-center gap-1.5">
    <Swatch color={color} kind={line ? 'line' : 'rect'} />
    {label}
  </li>
)

interface BarProps {
  hours: HoursColumn
  column: Column
  /**
   * Takes minutes; HoursChart wraps the chart's own function, which takes hours.
   */
  levelOf(minutes: number): number
}

/**
 * Empty space between the regular part and the overtime above it.
 */
const GAP = 2
/**
 * How far the expected rule sticks out on either side of the bar.
 */
const REACH = 4

function Bar({ hours: { worked, overtime, expected }, column: { left, width }, levelOf }: BarProps) {
  // Overtime can exceed the time worked: 120 worked with 180 overtime leaves 0 regular instead of
  // a negative height.
  const regular = Math.max(0, worked - overtime)
  // Levels grow downwards, as in SVG, so a height is the lower edge less the upper one.
  const base = levelOf(0)
  const top = levelOf(regular)
  // The gap is cut from the foot of the overtime, so the bar still ends at the level of worked.
  // With no regular part below, there is nothing to part it from.
  const overtimeBase = regular ? top - GAP : top
  const rule = levelOf(expected)
  // The rule is two lines, a thick one in the card's colour and a thinner one over it, which sets
  // it off from the bar. SVG paints in document order, so the thick one has to come first. The
  // regular part has a rounded top only when no overtime sits on it.
  return (
    <>
      <path fill={REGULAR} d={roundedTopPath(left, top, width, base - top, overtime ? 0 : 4)} />
      <path
        fill={OVERTIME}
        d={roundedTopPath(left, levelOf(worked), width, overtimeBase - levelOf(worked), 4)}
      />
      {expected > 0 &&
        [
          { color: 'var(--card)', thick: 4 },
          { color: RULE, thick: 2 },
        ].map(({ color, thick }) => (
          <line
            key={thick}
            x1={left - REACH}
            x2={left + width + REACH}
            y1={rule}
            y2={rule}
            stroke={color}
            strokeWidth={thick}
          />
        ))}
    </>
  )
}

const nameOf = ({ label, worked, expected }: HoursColumn) =>
  `${label}: ${hoursText(worked)} worked of ${hoursText(expected)} expected`

/**
 * A missing people count is taken as 1, which leaves out the row for a person's average, as it
 * would repeat the first.
 */
function tipOf({ worked, overtime, expected, people = 1 }: HoursColumn) {
  const rows: (TipRow | false)[] = [
    { color: REGULAR, value: hoursText(worked), label: 'worked' },
    overtime > 0 && {
      color: OVERTIME,
      value: hoursText(overtime),
      label: overtime > worked ? 'overtime, also from before' : 'of it overtime',
    },
    { color: RULE, line: true, value: hoursText(expected), label: 'expected' },
    people > 1 && { value: hoursText(worked / people), label: 'a person' },
  ]
  // The level is the taller of bar and rule in hours, 8 for 300 worked of 480 expected. Rows that
  // didn't apply are false and drop out here.
  return { level: Math.max(worked, expected) / 60, rows: rows.filter(row => row !== false) }
}
