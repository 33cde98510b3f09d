/*
 * Puts a block's options into one line for the footer of the folded editor, and turns seconds into
 * minutes for that line and for the time limit field.
 */
import { blockType, type CourseBlock, HIGHEST_SCORE, LONGEST_RECORDING } from '../../../model/training/blocks'
import { isRequired } from '../../../model/training/lessons'
import { plural } from '../../../model/words'

/** What is set of a block's options, in a line. */
export function blockOptionsSummary(block: CourseBlock) {
  // Defaults stand in for unset fields, so the line tells what applies, not just what was changed.
  const {
    points = 1,
    mustKnow,
    minutes,
    max = HIGHEST_SCORE,
    maxSec = LONGEST_RECORDING,
    ...rest
  } = block.data
  const { timeSec, levels, reviewLesson, watchPct } = rest
  const type = blockType(block.type)
  const isChoice = type === 'quiz' || type === 'scenario'
  const isSpoken = type === 'voice'
  // Parts that don't apply come out falsy and are filtered away. A required voice block with max 5
  // and maxSec 120 gives "Required · scored out of 5 · up to 2 min".
  return [
    isRequired(block) ? 'Required' : 'Optional',
    isChoice && mustKnow && 'must know',
    isChoice && plural(points, 'point'),
    type === 'reading' && minutes && `${minutes} min read`,
    (isSpoken || type === 'written') && `scored out of ${max}`,
    isSpoken && `up to ${Math.round(maxSec / 60)} min`,
    timeSec && `${inMinutes(timeSec)} min to answer`,
    levels?.length && 'levels described',
    reviewLesson && 'points to a lesson',
    watchPct && (watchPct >= 100 ? 'watch to the end' : `watch ${watchPct}%`),
  ]
    .filter(Boolean)
    .join(' · ')
}

/**
 * Rounds to a tenth of a minute: 90 seconds give 15 / 10 = 1.5, and 100 give 17 / 10 = 1.7.
 */
export const inMinutes = (seconds: number) => Math.round(seconds / 6) / 10
