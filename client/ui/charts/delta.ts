/** A change against an earlier value. */
export interface Delta {
  text: string
  /** null when nothing changed */
  up: boolean | null
  /** null when it is neither good nor bad */
  good: boolean | null
  /** what it is compared with, such as "last month" */
  vs?: string
  /** under finance polarity, in place of "favourable" and "unfavourable" */
  words?: string
}

interface DeltaOptions {
  vs?: string
  lowerIsBetter?: boolean
  /** for what is a percentage already */
  asPoints?: boolean
  /** writes a change from nothing, which has no percentage */
  fmt?(change: number): string
}

/** How a value changed; nothing when the earlier one isn't known. */
export function deltaOf(
  now: number,
  before: number | null | undefined,
  { vs, lowerIsBetter = false, asPoints = false, fmt = String }: DeltaOptions = {},
): Delta | undefined {
  const base = before === null ? 0 : before
  if (base === undefined || !Number.isFinite(base)) return undefined
  if (now === base) return { text: '0', up: null, good: null, vs }

  const up = now > base
  const change = Math.abs(now - base)
  return { text: textOf(), up, good: up !== lowerIsBetter, vs }

  function textOf() {
    if (asPoints) return `${Number(change.toFixed(1))} pts`
    if (base) return `${Math.round((change / Math.abs(base)) * 100)}%`
    return (up ? '+' : '−') + fmt(change)
  }
}
