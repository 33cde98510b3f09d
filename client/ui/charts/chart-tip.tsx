import type { ReactNode } from 'react'
import { Swatch } from './swatch'

/** What a chart tells of the place pointed at; `x` and `y` in px within the chart's box. */
export interface TipData {
  x: number
  y: number
  /** how far that place reaches to either side of `x` */
  reach?: number
  title: string
  rows: TipRow[]
}

export interface TipRow {
  color?: string
  label?: string
  value: ReactNode
  /** drawn as a line in the chart, and so here */
  line?: boolean
}

/** Stands beside the place it tells of, so that it never covers it; its box must be `relative`. */
export function ChartTip({ tip, width }: { tip?: TipData; width: number }) {
  const hasColors = tip?.rows.some(({ color }) => color)
  return (
    <div role="status" className="pointer-events-none absolute top-0 left-0 z-10">
      {tip && (
        <div
          className="absolute rounded-md border border-line bg-card px-2.5 py-2 text-xs shadow-float"
          style={{ ...placeOf(tip, width), top: Math.max(0, tip.y - 8) }}
        >
          <p className="mb-1 text-faint">{tip.title}</p>
          {tip.rows.map((row, index) => (
            <p key={index} className="flex items-center gap-1.5 leading-5">
              {hasColors && (
                <span className="grid w-3 shrink-0 place-items-center">
                  {row.color && <Swatch color={row.color} kind={row.line ? 'line' : 'rect'} small />}
                </span>
              )}
              <b className="num shrink-0 font-semibold">{row.value}</b>
              {row.label && <span className="truncate text-muted">{row.label}</span>}
            </p>
          ))}
        </div>
      )}
    </div>
  )
}

const WIDEST = 188
const NARROWEST = 120
const GAP = 12
const EDGE = 4

/** On the right where it has room, else on the left; on phones it is narrower where neither side has enough. */
function placeOf({ x, reach = 0 }: TipData, chart: number) {
  const gap = Math.max(GAP, reach + 8)
  const onTheRight = chart - 2 * EDGE - (x + gap)
  const onTheLeft = x - gap - EDGE
  const width = Math.min(WIDEST, Math.max(NARROWEST, onTheRight, onTheLeft))
  if (onTheRight < width && onTheLeft >= width) return { width, left: x - gap - width }
  return { width, left: Math.max(EDGE, Math.min(chart - width - 2 * EDGE, x + gap)) }
}
