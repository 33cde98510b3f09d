/*
 * Shows a level's code in a bordered chip, shaded by rank unless `muted` gives it a dashed outline
 * instead.
 */
import { mergeClasses } from '../../ui/merge-classes'

interface LevelChipProps {
  code: string
  /** its place in its track, from the most junior */
  rank?: number
  /**
   * How many levels the track has; it counts only together with `rank`.
   */
  of?: number
  size?: keyof typeof SIZES
  /** still to be completed */
  muted?: boolean
  title?: string
  className?: string
}

/** A level's code, the darker the more senior it is. */
export function LevelChip({ code, rank, of, size = 'md', muted = false, title, className }: LevelChipProps) {
  return (
    <span
      title={title}
      className={mergeClasses(
        'num inline-grid shrink-0 place-items-center whitespace-nowrap rounded-sm border px-1.5',
        SIZES[size],
        muted ? 'border-line-strong border-dashed font-medium text-muted' : SHADES[rankShade(rank, of)],
        className,
      )}
    >
      {code || '…'}
    </span>
  )
}

const SIZES = {
  xs: 'h-5 min-w-7 text-2xs',
  sm: 'h-6 min-w-8 text-xs',
  md: 'h-8 min-w-11 text-compact',
  lg: 'h-10 min-w-12 text-sm',
  xl: 'h-14 min-w-14 rounded-md text-lg',
}

/**
 * Ordered from light to dark, as `rankShade` returns an index into this list.
 */
const SHADES = [
  'border-line-strong bg-card font-medium text-foreground/75',
  'border-foreground/30 bg-card font-semibold',
  'border-foreground bg-foreground font-semibold text-background',
] as const

/**
 * Of 5 levels, rank 2 is at 1/4 and gives 0, rank 3 at 2/4 gives 1 and rank 4 at 3/4 gives 2. A
 * missing rank or count gets the middle shade, and so does a lone level, which would otherwise
 * divide 0 by 0.
 */
export function rankShade(rank?: number, count?: number) {
  if (!rank || !count || count < 2) return 1
  const place = (rank - 1) / (count - 1)
  return place >= 0.67 ? 2 : place >= 0.34 ? 1 : 0
}
