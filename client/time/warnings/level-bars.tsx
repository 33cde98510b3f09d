/*
 * Turns the levels of a warning into an order, colours, badge tones and a small bar chart, shared
 * by the other warning views.
 */
import { WARNING_LEVELS, type WarningLevel } from '../../../model/time/warnings'
import { mergeClasses } from '../../ui/merge-classes'
import type { Tone } from '../../ui/tones'

/**
 * Object.keys keeps the order in which the entries are written, so the order of WARNING_LEVELS is
 * the scale of seriousness here.
 */
export const LEVELS = Object.keys(WARNING_LEVELS) as WarningLevel[]
/**
 * One bar per level, lowest first. The second level has index 1, so bars 0 and 1 are coloured and
 * bar 2 stays plain. The class names are also the React keys and must differ.
 */
const HEIGHTS = ['h-2.5', 'h-3.5', 'h-4.5']
export const LEVEL_COLORS: Record<WarningLevel, string> = {
  notice: 'bg-muted',
  written: 'bg-warn',
  final: 'bg-bad',
}

/** Of badges. */
export const LEVEL_TONES: Record<WarningLevel, Tone> = { notice: 'neutral', written: 'warn', final: 'bad' }

/** How serious a warning is: as many bars as its level counts. */
export function LevelBars({ level, quiet }: { level: WarningLevel; quiet: boolean }) {
  return (
    <span aria-hidden="true" className={mergeClasses('flex items-end gap-0.5', quiet && 'opacity-70')}>
      {HEIGHTS.map((height, index) => (
        <span
          key={height}
          className={mergeClasses(
            'w-1 rounded-full',
            height,
            index <= LEVELS.indexOf(level) ? LEVEL_COLORS[level] : 'bg-line',
          )}
        />
      ))}
    </span>
  )
}
