export const OTHER_COLOR = 'var(--c-other)'

export const seriesColor = (i: number) => (i >= 0 && i < 8 ? `var(--c${i + 1})` : OTHER_COLOR)

/** For up to four series that must stay far apart. */
export const spreadColor = (i: number) => (i in FAR_APART ? `var(--c${FAR_APART[i]})` : OTHER_COLOR)

const FAR_APART = [1, 5, 7, 2]

/** The colour of step `i` of `n` that follow one another, such as the stages of a funnel. */
export function ordinalColor(n: number, i: number) {
  const ramp = RAMPS[Math.min(Math.max(n, 1), RAMPS.length) - 1] as number[]
  return `var(--o${ramp[Math.min(i, ramp.length - 1)]})`
}

const RAMPS = [[4], [3, 6], [2, 4, 6], [1, 3, 4, 6], [1, 2, 3, 5, 6], [1, 2, 3, 4, 5, 6]]

/** How strongly a cell is filled for a share of the most there is. */
export function shadeColor(share: number) {
  const isSome = Number.isFinite(share) && share > 0
  return `var(--s${isSome ? Math.min(6, Math.ceil(share * 6)) : 0})`
}

export type StatusTone = 'good' | 'warn' | 'serious' | 'critical' | 'info' | 'neutral' | 'quiet'

export const statusColor = (tone: StatusTone) => `var(--st-${tone})`
