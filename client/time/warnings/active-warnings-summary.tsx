/*
 * Draws a tally of warnings, one column per level, with a coloured bar where the level has any and
 * a plain one where it has none. It counts whatever it is given, so the caller has to leave out
 * the withdrawn ones.
 */
import { WARNING_LEVELS, type Warning, type WarningLevel } from '../../../model/time/warnings'
import { mergeClasses } from '../../ui/merge-classes'
import { LEVEL_COLORS, LEVELS } from './level-bars'

/** How many warnings of each level stand, where there is more than one. */
export function ActiveWarningsSummary({ warnings }: { warnings: Warning[] }) {
  if (warnings.length < 2) return null
  const countOf = (level: WarningLevel) => warnings.filter(warning => warning.level === level).length
  // The count serves as the test, as 0 is falsy. This needs LEVELS to run from mildest to gravest:
  // with two notices and one written warning, final gives 0 and written gives 1, so written is set
  // in bold.
  const highest = LEVELS.findLast(countOf)
  return (
    <div
      role="group"
      aria-label={`${warnings.length} active warnings`}
      className="mb-4 grid grid-cols-3 gap-2"
    >
      {LEVELS.map(level => (
        <div key={level} className="num text-compact">
          <div
            className={mergeClasses(
              'mb-1.5 h-1.5 rounded-full',
              countOf(level) ? LEVEL_COLORS[level] : 'bg-line',
            )}
          />
          <p className={level === highest ? 'font-semibold' : 'text-muted'}>
            {countOf(level)} {WARNING_LEVELS[level].label.toLowerCase()}
          </p>
        </div>
      ))}
    </div>
  )
}
