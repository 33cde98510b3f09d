/** What a value axis spans, and the values it names. */
export interface AxisScale {
  lo: number
  hi: number
  ticks: number[]
  /** reaches below zero */
  signed: boolean
}

/** A round step not below `raw`; never less than 1, as what we count is whole. */
export function niceStep(raw: number) {
  if (raw <= 5) return Math.max(1, Math.ceil(raw))
  const magnitude = 10 ** Math.floor(Math.log10(raw))
  return magnitude * (STEPS.find(step => raw / magnitude <= step) ?? 10)
}

const STEPS = [1, 2, 2.5, 5]

/** The round scale over a range that includes zero. */
export function niceScale(lo: number, hi: number): AxisScale {
  const top = Math.max(lo < 0 ? 0 : 1, hi)
  const step = niceStep(lo < 0 ? (top - lo) / 4 : top / 3)
  const first = lo < 0 ? Math.floor(lo / step) : 0
  const last = Math.ceil(top / step)
  // Counted from below, so that no tick carries an error on, and no zero a minus.
  const ticks = Array.from({ length: last - first + 1 }, (_, index) => (first + index) * step || 0)
  return { lo: ticks[0] as number, hi: ticks.at(-1) as number, ticks, signed: lo < 0 }
}

/** Where a value lies, in px from the top, on a plot of this height. */
export const levelOn =
  ({ lo, hi }: Pick<AxisScale, 'lo' | 'hi'>, height: number, margin = 0) =>
  (value: number) =>
    margin + height - ((value - lo) / (hi - lo || 1)) * height
