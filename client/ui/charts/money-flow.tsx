/*
 * Turns the money of each period into a column that reaches up for what came in and down for what
 * went out, with a line across it for the net. The amounts are first brought into one list of
 * flows, which feeds the scale, the drawing and the tips, so these agree on signs and gaps.
 * ColumnChart calls back with an index into that list and, for drawing, with a function that turns
 * a value into a level.
 */
import { type NumberFormat, shortNumber, signedFormat, trueMinus } from '../../../model/numbers'
import { BalancePanel, type BalanceSeries } from './balance-panel'
import { roundedBottomPath, roundedTopPath } from './bar-outline'
import { ColumnChart } from './column-chart'
import { Legend } from './legend'
import { niceScale } from './scale'

interface MoneyFlowProps {
  /** the periods */
  labels: string[]
  /**
   * Read by the index of the label, so entries past the last label are ignored. A gap counts as 0,
   * and so does a negative amount.
   */
  inflow: (number | null | undefined)[]
  /** with or without a minus */
  outflow: (number | null | undefined)[]
  /** where it isn't simply what came in less what went out */
  net?: number[]
  balance?: BalanceSeries
  height?: number
  yFormat?: NumberFormat
  onPick?(index: number): void
  names?: { in: string; out: string; net: string }
  /** shows each n-th period's name */
  ticksEvery?: number
}

/** What came in and went out, the net of both, and on a scale of its own the balance. */
export function MoneyFlow({
  labels,
  inflow,
  outflow,
  net,
  balance,
  height = 200,
  yFormat = shortNumber,
  onPick,
  names = { in: 'Money in', out: 'Money out', net: 'Net' },
  ticksEvery,
}: MoneyFlowProps) {
  const flows = labels.map((_, index) => {
    const into = Math.max(0, inflow[index] ?? 0)
    // Either sign ends up below zero: 300 and -300 both give -300.
    const out = -Math.abs(outflow[index] ?? 0)
    // Only a missing net falls back to the sum, so a given 0 is kept. With 500 in and 300 out the
    // fallback is 200.
    return { into, out, net: net?.[index] ?? into + out }
  })
  // The net belongs here too, since a given one may lie beyond both bars. The scale adds 0 and 1
  // to these, so it has a range even without periods.
  const amounts = flows.flatMap(flow => [flow.into, flow.out, flow.net])
  const amount = (value: number) => trueMinus(yFormat(value))

  return (
    <div>
      <div className="mb-3 flex flex-wrap gap-x-4 gap-y-1.5">
        <Legend
          items={[
            { name: names.in, color: IN },
            { name: names.out, color: OUT },
          ]}
        />
        <Legend items={[{ name: names.net, color: NET }]} kind="line" />
      </div>
      <ColumnChart
        description={`${names.in} and ${names.out} by ${labels.length} periods, with ${names.net.toLowerCase()}`}
        labels={labels}
        scale={niceScale(Math.min(0, ...amounts), Math.max(1, ...amounts))}
        height={height}
        yFormat={yFormat}
        gutter={40}
        ticksEvery={ticksEvery}
        money
        onPick={onPick}
        draw={(index, { left, width }, levelOf) => {
          const flow = flows[index] as (typeof flows)[number]
          // Levels grow downwards, so the height of the upper bar is zero less its level, and that
          // of the lower bar is its level less zero.
          const [zero, level] = [levelOf(0), levelOf(flow.net)]
          // Both ends share one level, which makes the line flat. It is drawn twice, first thicker
          // and 1 px longer at each end in the surface colour, so that the net stands out from the
          // bars it crosses.
          const mark = (reach: number) => ({
            x1: left - reach,
            x2: left + width + reach,
            y1: level,
            y2: level,
          })
          return (
            <>
              <path
                fill={IN}
                d={roundedTopPath(left, levelOf(flow.into), width, zero - levelOf(flow.into), 4)}
              />
              <path fill={OUT} d={roundedBottomPath(left, zero, width, levelOf(flow.out) - zero, 4)} />
              <g data-net={flow.net} strokeLinecap="round">
                <line {...mark(4)} stroke="var(--viz-surface)" strokeWidth={5} />
                <line {...mark(3)} stroke={NET} strokeWidth={2.25} />
              </g>
            </>
          )
        }}
        tipOf={index => {
          const flow = flows[index] as (typeof flows)[number]
          // The tip goes by the higher of inflow and net, as a given net can rise above the bar.
          return {
            level: Math.max(flow.into, flow.net),
            rows: [
              { color: IN, label: names.in, value: amount(flow.into) },
              { color: OUT, label: names.out, value: amount(flow.out) },
              { color: NET, label: names.net, value: signedFormat(yFormat)(flow.net), line: true },
              ...(balance ? [{ label: balance.name, value: amount(balance.values[index] ?? 0) }] : []),
            ],
          }
        }}
        below={shared =>
          balance && balance.values.length > 0 && <BalancePanel {...balance} {...shared} format={amount} />
        }
      />
    </div>
  )
}

const IN = 'var(--viz-ink-2)'
const OUT = 'var(--viz-ink-3)'
const NET = 'var(--viz-ink)'
