/*
 * Turns a track's place and a level's rank into CSS colours, and maps salary parts and band
 * positions to fixed colours, labels and classes.
 */
import type { SplitPartCode } from '../../../model/grades/framework'
import type { BandPosition } from '../../../model/grades/levels'

/** Four that stay apart; a fifth track begins again with the first. */
const TRACKS = ['var(--c1)', 'var(--c3)', 'var(--c6)', 'var(--c7)'] as const

/**
 * A tone of -1, which `indexOf` gives for a track it can't find, is raised to 0.
 */
const trackColour = (tone: number) => TRACKS[Math.max(0, tone) % TRACKS.length]

/**
 * `opacity` runs from 0 to 1 and is rounded to a whole per cent.
 */
export const gradeColour = (tone: number, opacity = 1) =>
  `color-mix(in srgb, ${trackColour(tone)} ${Math.round(opacity * 100)}%, transparent)`

/** Dark enough to be read on the track's colour. */
export const gradeInk = (tone: number) => `color-mix(in srgb, ${trackColour(tone)} 45%, var(--ink))`

/** The more senior a level, the stronger its colour. */
export const levelStrength = (rank: number, count: number) =>
  count > 1 ? 0.3 + (0.5 * (rank - 1)) / (count - 1) : 0.55

/**
 * The left end has 62% of the right end's strength. The top of 5 levels has 0.3 + 0.5 = 0.8, so it
 * runs from 50% to 80%.
 */
export function levelGradient(tone: number, rank: number, count: number) {
  const strength = levelStrength(rank, count)
  return `linear-gradient(to right, ${gradeColour(tone, strength * 0.62)}, ${gradeColour(tone, strength)})`
}

/**
 * `Record` makes the type checker ask for a colour when a part code is added.
 */
export const SPLIT_COLOURS: Record<SplitPartCode, string> = {
  basic: 'var(--c1)',
  hra: 'var(--c3)',
  medical: 'var(--c6)',
  conveyance: 'var(--c7)',
  food: 'var(--c5)',
  other: 'color-mix(in srgb, var(--c5) 60%, transparent)',
}

export const BAND_LABELS: Record<BandPosition, string> = {
  below: 'Below band',
  in: 'Within band',
  above: 'Above band',
}
export const BAND_TEXT: Record<BandPosition, string> = {
  below: 'text-warn',
  in: 'text-good',
  above: 'text-info',
}
export const BAND_DOT: Record<BandPosition, string> = {
  below: 'bg-(--st-warn)',
  in: 'bg-(--st-good)',
  above: 'bg-(--st-info)',
}
/**
 * Gives tone names, not classes as the two maps above do.
 */
export const BAND_CHIP = { below: 'warn', in: 'good', above: 'info' } as const
